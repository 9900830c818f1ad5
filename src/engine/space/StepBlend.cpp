#include "engine/space/StepBlend.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Window.h"
#include "engine/platform/Clock.h"
#include "engine/world/Lasting.h"
#include "engine/world/Transform.h"

namespace engine {

namespace {

constexpr float longestStride = 3;  // what is farther was a jump

struct Pose {
    Vector3 position;
    Quaternion rotation;
};

struct Tracked {
    Ref<Transform> transform;
    bool hasBefore = false, isBlended = false;
    Pose before, after;
    Vector3 shift, shownPosition;
};

Lasting<std::vector<Tracked>> tracked;
Lasting<bool> hasCut;  // since the last step

Pose PoseOf(const Transform& transform) {
    return {transform.GetLocalPosition(), transform.GetLocalRotation()};
}

void BeforeStep() {
    if (!Window::IsOpen()) return;
    *hasCut = false;
    for (Tracked& item : *tracked) {
        item.hasBefore = item.transform && item.transform->GetObject()->IsActive();
        if (item.hasBefore) item.before = PoseOf(*item.transform);
    }
}

void Blend() {
    if (!Window::IsOpen()) return;
    const float partOfStep = Clock::PartOfNextStep();
    for (Tracked& item : *tracked) {
        if (!item.hasBefore || !item.transform) continue;
        item.after = PoseOf(*item.transform);
        const bool isJump =
            *hasCut || Vector3::Distance(item.before.position, item.after.position) > longestStride;
        const float part = isJump ? 1 : partOfStep;
        item.shownPosition = Vector3::Lerp(item.before.position, item.after.position, part) + item.shift;
        item.isBlended = true;
        item.transform->SetLocalPosition(item.shownPosition);
        item.transform->SetLocalRotation(Quaternion::Lerp(item.before.rotation, item.after.rotation, part));
    }
}

void PutBack() {
    if (!Window::IsOpen()) return;
    for (Tracked& item : *tracked)
        if (std::exchange(item.isBlended, false) && item.transform &&
            item.transform->GetLocalPosition() == item.shownPosition)  // unless a late update placed it anew
            item.transform->RestoreLocal(item.after.position, item.after.rotation);
}

const bool blendsSteps = Engine::OnPhase(Phase::FixedStep, &BeforeStep, -1) &&
                         Engine::OnPhase(Phase::LateUpdate, &Blend, -1) &&
                         Engine::OnPhase(Phase::EndOfFrame, &PutBack, -1);

}  // namespace

void StepBlend::Track(Transform& transform) {
    std::erase_if(*tracked, [](const Tracked& item) { return !item.transform; });
    if (std::none_of(tracked->begin(), tracked->end(),
                     [&](const Tracked& item) { return item.transform == &transform; }))
        tracked->push_back({.transform = &transform});
}

void StepBlend::Shift(const Transform& transform, const Vector3& offset) {
    const auto found =
        std::ranges::find(*tracked, &transform, [](const Tracked& item) { return item.transform.Get(); });
    if (found != tracked->end()) found->shift = offset;
}

void StepBlend::Cut() { *hasCut = true; }

}  // namespace engine
