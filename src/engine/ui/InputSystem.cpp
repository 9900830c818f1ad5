#include "engine/ui/InputSystem.h"

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/world/ActiveList.h"
#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE_COMPONENT(InputSystem, Component, FIELDS(dragThreshold))

namespace {

const bool dispatchesTouches = Engine::OnPhase(Phase::PointerEvents, &InputSystem::DispatchAll);
const bool watchesTargets = Engine::OnPhase(Phase::EndOfFrame, &InputSystem::WatchTargets);

constexpr int64_t timeToSee = Time::ticksPerSecond * 2 / 5;

ActiveList<InputSystem> systems;

template <class Handler> bool Handles(const SceneObject& object) {
    for (const Ref<Component>& component : object.GetComponents<Component>())
        if (dynamic_cast<Handler*>(component.Get()) != nullptr && component->IsActiveAndEnabled())
            return true;
    return false;
}

template <class Handler> Ref<SceneObject> FindHandler(const Ref<SceneObject>& hit) {
    for (Ref<SceneObject> at = hit; at; at = at->GetParent())
        if (Handles<Handler>(*at)) return at;
    return nullptr;
}

// What takes a tap, if only by lying over everything else. Nothing behind the interface does: the bars over the
// heads there move with the world, and can be seen coming.
Ref<SceneObject> FindTapTarget(const Ref<SceneObject>& hit) {
    const Ref<Canvas> canvas = hit ? hit->GetComponentInParents<Canvas>() : nullptr;
    if (canvas && canvas->GetOrder() < 0) return nullptr;
    for (Ref<SceneObject> at = hit; at; at = at->GetParent())
        if (Handles<PointerClickHandler>(*at) || Handles<PointerDownHandler>(*at)) return at;
    return hit;
}

// Calls every component that takes that kind of event. Each may destroy the others, and itself; one that is
// only hidden meanwhile still hears of it, as does the sound of a button that closes its window.
template <class Handler>
void Tell(const Ref<SceneObject>& target, void (Handler::*operation)(const PointerEvent&),
          const PointerEvent& event) {
    if (!target) return;
    std::vector<Ref<Component>> components = target->GetComponents<Component>();
    std::erase_if(components, [](const Ref<Component>& each) { return !each->IsActiveAndEnabled(); });
    for (const Ref<Component>& component : components) {
        Handler* handler = dynamic_cast<Handler*>(component.Get());
        if (handler == nullptr) continue;
        Log::Guarded("pointer event", [&] { (handler->*operation)(event); });
    }
}

bool Any(const Ref<SceneObject>& target, bool (DragHandler::*question)(const PointerEvent&) const,
         const PointerEvent& event) {
    for (const Ref<Component>& component : target->GetComponents<Component>())
        if (const DragHandler* handler = dynamic_cast<DragHandler*>(component.Get());
            handler != nullptr && component->IsActiveAndEnabled() && (handler->*question)(event))
            return true;
    return false;
}

Ref<Camera> CameraOf(const Ref<SceneObject>& object) {
    const Ref<Canvas> canvas = object ? object->GetComponentInParents<Canvas>() : nullptr;
    return canvas ? canvas->GetDrawingCamera() : nullptr;
}

}  // namespace

Ref<InputSystem> InputSystem::Current() { return systems.All().empty() ? nullptr : systems.All().front(); }

void InputSystem::OnEnable() { systems.Add(this); }

void InputSystem::OnDisable() {
    systems.Remove(this);
    fingers = {};
    taps.clear();
}

bool InputSystem::IsSamePlace(Vector2 a, Vector2 b) {
    const float fingersBreadth = static_cast<float>(Device::Get().screenHeight) / 14;
    return (a - b).Length() <= fingersBreadth;
}

std::vector<Ref<SceneObject>> InputSystem::HitAll(Vector2 screenPoint) const {
    std::vector<Ref<SceneObject>> hits;
    const std::vector<Ref<Canvas>> canvases = Canvas::Shown();
    for (size_t i = canvases.size(); i-- > 0;) canvases[i]->AddHits(screenPoint, hits);
    return hits;
}

Ref<SceneObject> InputSystem::Hit(Vector2 screenPoint) const {
    const std::vector<Ref<SceneObject>> hits = HitAll(screenPoint);
    return hits.empty() ? nullptr : hits.front();
}

bool InputSystem::CanPress(Vector2 screenPoint) const {
    return std::ranges::all_of(taps, [&](const Tap& tap) {
        if (!IsSamePlace(tap.position, screenPoint)) return true;
        const uint64_t target = FindTapTarget(Hit(tap.position)).GetId();
        return (target == tap.target.GetId() && !tap.hasGone) || (target == tap.shown && tap.isSeen);
    });
}

void InputSystem::WatchTargets() {
    const Ref<InputSystem> system = Current();
    if (!system) return;
    // A button that goes away under a finger comes back with another question.
    for (Finger& finger : system->fingers)
        if (finger.clickTarget && !finger.clickTarget->IsActive()) finger.clickTarget = nullptr;

    // Fingers that fall while a long frame lasts are heard of only after it.
    const int64_t now = Clock::FrameMonotonicTicks();
    for (Tap& tap : system->taps) {
        tap.hasGone = tap.hasGone || (tap.target && !tap.target->IsActive());
        const uint64_t target = FindTapTarget(system->Hit(tap.position)).GetId();
        if (std::exchange(tap.shown, target) != target) tap.shownSince = Time::MonotonicTicks();
        tap.isSeen = now - tap.shownSince >= timeToSee;
    }
}

bool InputSystem::Click(const Ref<SceneObject>& target) {
    const Ref<SceneObject> handler = FindHandler<PointerClickHandler>(target);
    if (!handler) return false;
    PointerEvent event;
    event.hit = event.pressed = target;
    event.camera = CameraOf(target);
    event.position = event.pressPosition = Input::PointerPosition();
    Tell(handler, &PointerClickHandler::OnPointerClick, event);
    return true;
}

void InputSystem::DispatchAll() {
    // A handler may replace the system; the new one begins with the next frame.
    const Ref<InputSystem> system = Current();
    if (!system) return;
    const std::vector<Touch> touches(Input::Touches().begin(), Input::Touches().end());
    for (const Touch& touch : touches)
        if (system && system->IsActiveAndEnabled()) system->Dispatch(touch);
    if (system && Input::GetWheel() != 0) system->Scroll();
}

void InputSystem::Dispatch(const Touch& touch) {
    Finger& finger = fingers[static_cast<size_t>(touch.fingerId)];
    if (touch.phase == TouchPhase::Began) {
        finger = {};
        finger.isDown = true;
        finger.event.fingerId = touch.fingerId;
        finger.event.position = finger.event.pressPosition = touch.position;
        Press(finger);
        return;
    }
    if (!finger.isDown || touch.phase == TouchPhase::Stationary) return;
    finger.event.delta = touch.position - finger.event.position;
    finger.event.position = touch.position;
    if (touch.phase == TouchPhase::Moved)
        Move(finger);
    else
        Release(finger, touch.phase == TouchPhase::Ended);
}

void InputSystem::Press(Finger& finger) {
    const Ref<SceneObject> hit = Hit(finger.event.position);
    const bool isTap = CanPress(finger.event.position);
    if (isTap) {
        const Ref<SceneObject> target = FindTapTarget(hit);
        std::erase_if(taps, [&](const Tap& tap) {
            return tap.isSeen || IsSamePlace(tap.position, finger.event.position);
        });
        taps.push_back({.position = finger.event.position,
                        .target = target,
                        .shown = target.GetId(),
                        .shownSince = Time::MonotonicTicks()});
        if (const Ref<InputField> field = InputField::Current();
            field && (!hit || !hit->IsChildOf(field->GetObject())))
            field->EndEditing();
    }
    if (!hit) return;
    finger.event.hit = finger.event.pressed = hit;
    finger.event.camera = CameraOf(hit);
    finger.dragTarget = FindHandler<DragHandler>(hit);
    if (!isTap) return;
    finger.clickTarget = FindHandler<PointerClickHandler>(hit);
    finger.pressTarget = FindHandler<PointerDownHandler>(hit);
    if (!finger.pressTarget) finger.pressTarget = finger.clickTarget;
    if (finger.dragTarget && Any(finger.dragTarget, &DragHandler::TakesPress, finger.event)) {
        finger.pressTarget = finger.dragTarget;
        finger.clickTarget = nullptr;
    }
    const PointerEvent event = finger.event;
    Tell(finger.pressTarget, &PointerDownHandler::OnPointerDown, event);
}

bool InputSystem::IsDragged(const Ref<SceneObject>& target) const {
    return std::ranges::any_of(fingers, [&](const Finger& finger) {
        return finger.event.isDragging && finger.dragTarget == target;
    });
}

void InputSystem::Move(Finger& finger) {
    if (!finger.dragTarget) return;
    const bool begins = !finger.event.isDragging;
    PointerEvent event = finger.event;
    if (begins) {
        const Vector2 way = event.position - event.pressPosition;
        const auto threshold = static_cast<float>(dragThreshold);
        if (way.Length() < threshold) return;
        event.position = event.pressPosition + way.Normalized() * threshold;
        event.isDragging = finger.event.isDragging = !IsDragged(finger.dragTarget);
    }
    const bool takesClick = Any(finger.dragTarget, &DragHandler::TakesClick, finger.event);
    if (takesClick) {
        taps.clear();
        if (finger.clickTarget != finger.dragTarget) finger.clickTarget = nullptr;
        if (finger.pressTarget != finger.dragTarget)
            Tell(std::exchange(finger.pressTarget, nullptr), &PointerUpHandler::OnPointerUp, event);
    }
    if (!event.isDragging) {  // another finger drags it
        if (takesClick) finger.dragTarget = nullptr;
        return;
    }
    if (begins) Tell(finger.dragTarget, &DragHandler::OnBeginDrag, event);
    event = finger.event;
    Tell(finger.dragTarget, &DragHandler::OnDrag, event);
}

void InputSystem::Release(Finger& finger, bool clicks) {
    finger.event.hit = Hit(finger.event.position);
    const Finger last = std::exchange(finger, {});
    Tell(last.pressTarget, &PointerUpHandler::OnPointerUp, last.event);
    if (clicks && last.clickTarget && last.clickTarget == FindHandler<PointerClickHandler>(last.event.hit)) {
        // The palm beside the finger means the same click, and nothing that this one brings.
        for (Finger& other : fingers)
            if (other.clickTarget == last.clickTarget) other.clickTarget = nullptr;
        Tell(last.clickTarget, &PointerClickHandler::OnPointerClick, last.event);
    }
    if (last.event.isDragging) Tell(last.dragTarget, &DragHandler::OnEndDrag, last.event);
}

void InputSystem::Scroll() {
    const Ref<SceneObject> hit = Hit(Input::PointerPosition());
    const Ref<ScrollView> view = hit ? hit->GetComponentInParents<ScrollView>() : nullptr;
    if (!view) return;
    taps.clear();
    view->Scroll(Input::GetWheel());
}

}  // namespace engine
