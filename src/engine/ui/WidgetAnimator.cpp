#include "engine/ui/WidgetAnimator.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/ActiveList.h"
#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE(WidgetTrack, target, property, curve)
DESCRIBE(WidgetClipEvent, time, reached)
DESCRIBE(WidgetClip, name, length, loops, trigger, boolean, whenTrue, tracks, events)
DESCRIBE_COMPONENT(WidgetAnimator, Component, FIELDS(clips, speed), OPERATIONS(SetTrigger, PlayFromStart))

namespace {

const bool advancesWidgets = Engine::OnPhase(Phase::Animation, &WidgetAnimator::AdvanceAll);

ActiveList<WidgetAnimator> animators;

void SetColorPart(SceneObject& object, float Color::*part, float value) {
    const Ref<Graphic> graphic = object.GetComponent<Graphic>();
    if (!graphic) return;
    Color color = graphic->GetColor();
    color.*part = value;
    graphic->SetColor(color);
}

void Write(SceneObject& object, WidgetProperty property, float value) {
    Transform& transform = object.GetTransform();
    RectTransform* rect = object.HasRect() ? &object.GetRect() : nullptr;
    switch (property) {
        case WidgetProperty::PositionX:
            if (rect != nullptr) rect->SetAnchoredPosition({value, rect->GetAnchoredPosition().y});
            break;
        case WidgetProperty::PositionY:
            if (rect != nullptr) rect->SetAnchoredPosition({rect->GetAnchoredPosition().x, value});
            break;
        case WidgetProperty::Width:
            if (rect != nullptr) rect->SetWidth(value);
            break;
        case WidgetProperty::Height:
            if (rect != nullptr) rect->SetHeight(value);
            break;
        case WidgetProperty::Scale: transform.SetLocalScale({value, value, 1}); break;
        case WidgetProperty::ScaleX: transform.SetLocalScale({value, transform.GetLocalScale().y, 1}); break;
        case WidgetProperty::ScaleY: transform.SetLocalScale({transform.GetLocalScale().x, value, 1}); break;
        case WidgetProperty::Angle: transform.SetLocalAngles({0, 0, value}); break;
        case WidgetProperty::Red: SetColorPart(object, &Color::r, value); break;
        case WidgetProperty::Green: SetColorPart(object, &Color::g, value); break;
        case WidgetProperty::Blue: SetColorPart(object, &Color::b, value); break;
        case WidgetProperty::Alpha: SetColorPart(object, &Color::a, value); break;
        case WidgetProperty::GroupAlpha:
            if (const Ref<CanvasGroup> group = object.GetComponent<CanvasGroup>()) group->SetAlpha(value);
            break;
        case WidgetProperty::Fill:
            if (const Ref<Image> image = object.GetComponent<Image>()) image->SetFill(value);
            break;
        case WidgetProperty::Active: object.SetActive(value > 0.5f); break;
    }
}

}  // namespace

// ---- Parameters ----

void WidgetAnimator::SetTrigger(const std::string& name) {
    if (!IsActiveAndEnabled()) return;
    for (size_t i = 0; i < clips.size(); ++i)
        if (!name.empty() && clips[i].trigger == name) return Begin(i, 0);
}

void WidgetAnimator::SetBool(const std::string& name, bool value) {
    if (!IsActiveAndEnabled() || GetBool(name) == value) return;
    if (value)
        trueBooleans.push_back(name);
    else
        std::erase(trueBooleans, name);
    for (size_t i = 0; i < clips.size(); ++i)
        if (clips[i].boolean == name && clips[i].whenTrue == value) return Begin(i, 0);
}

bool WidgetAnimator::GetBool(std::string_view name) const {
    return std::find(trueBooleans.begin(), trueBooleans.end(), name) != trueBooleans.end();
}

// ---- Playing ----

void WidgetAnimator::Play(const std::string& clip, float normalizedTime) {
    if (!IsActiveAndEnabled()) return;
    for (size_t i = 0; i < clips.size(); ++i)
        if (clips[i].name == clip) return Begin(i, normalizedTime * clips[i].length);
    Log::Warning("\"" + GetName() + "\" has no clip \"" + clip + "\"");
}

const WidgetClip* WidgetAnimator::GetPlaying() const {
    return playing < clips.size() ? &clips[playing] : nullptr;
}

float WidgetAnimator::GetNormalizedTime() const {
    const WidgetClip* clip = GetPlaying();
    return clip == nullptr ? 0 : clip->length > 0 ? time / clip->length : 1;
}

void WidgetAnimator::Begin(size_t clip, float startTime) {
    playing = clip;
    time = startTime;
    isMoving = true;
    ++playCount;
    targets.clear();
    for (const WidgetTrack& track : clips[clip].tracks)
        targets.push_back(track.target.empty() ? GetObject() : GetObject()->FindChild(track.target));
    Apply();
}

void WidgetAnimator::Apply() {
    const WidgetClip& clip = clips[playing];
    const float at =
        clip.loops && clip.length > 0 ? std::fmod(time, clip.length) : std::min(time, clip.length);
    const uint32_t play = playCount;
    // Switching an object on or off may reach this animator again.
    for (size_t i = 0; i < clip.tracks.size() && play == playCount; ++i)
        if (const Ref<SceneObject> target = targets[i])
            Write(*target, clip.tracks[i].property, clip.tracks[i].curve.Evaluate(at));
}

void WidgetAnimator::Advance(float seconds) {
    if (!isMoving || playing >= clips.size()) return;
    const WidgetClip& clip = clips[playing];
    if (clip.loops) time = Math::KeepPrecise(time, clip.length);
    const float before = time;
    time += seconds * speed;
    if (!clip.loops && time >= clip.length) {
        time = clip.length;
        isMoving = false;
    }
    const uint32_t play = playCount;
    Apply();
    if (play == playCount) RaiseEvents(before, time);
}

// Events at the very start belong to the first step, those at the very end to the last.
void WidgetAnimator::RaiseEvents(float from, float to) {
    const uint32_t play = playCount;
    const float length = clips[playing].length;
    const bool loops = clips[playing].loops && length > 0;
    for (float round = loops ? std::floor(from / length) * length : 0; round <= to; round += length) {
        for (size_t i = 0; play == playCount && i < clips[playing].events.size(); ++i) {
            const float at = round + clips[playing].events[i].time;
            if ((at > from || (from == 0 && at == 0)) && at <= to) {
                // A copy: the handler may end this animator.
                const SceneEvent<> reached = clips[playing].events[i].reached;
                reached.Raise();
            }
        }
        if (!loops || play != playCount) return;
    }
}

void WidgetAnimator::AdvanceAll() {
    const float seconds = Time::DeltaTime();
    if (seconds <= 0) return;
    const std::vector<Ref<WidgetAnimator>> current = animators.All();
    for (const Ref<WidgetAnimator>& animator : current)
        if (animator) animator->Advance(seconds);
}

void WidgetAnimator::OnEnable() {
    animators.Add(this);
    if (!clips.empty() && clips.front().trigger.empty() && clips.front().boolean.empty()) Begin(0, 0);
}

void WidgetAnimator::OnDisable() {
    animators.Remove(this);
    playing = none;
    time = 0;
    isMoving = false;
    ++playCount;
    trueBooleans.clear();
}

}  // namespace engine
