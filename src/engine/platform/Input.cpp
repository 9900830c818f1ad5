#include "engine/platform/Input.h"

#include <bitset>
#include <deque>
#include <vector>

#include "engine/Engine.h"
#include "engine/world/Lasting.h"

namespace engine {

namespace {

struct FingerEvent {
    TouchPhase phase;
    Vector2 position;
};

using KeySet = std::bitset<static_cast<size_t>(Key::Count)>;

struct InputState {
    std::array<std::deque<FingerEvent>, Input::maxTouches> waiting;
    std::vector<Touch> touches;  // in the order in which they began
    Vector2 pointer;

    KeySet held, down;
    KeySet nextHeld, nextDown;
    std::array<bool, 3> buttons{};
    bool buttonWentDown = false, nextButtonWentDown = false;
    float wheel = 0, nextWheel = 0;
    std::string text, nextText;
    std::string composition, afterComposition;
};

Lasting<InputState> state;

const bool readsInput = Engine::OnPhase(Phase::Input, &Input::BeginFrame, -1);

std::deque<FingerEvent>* WaitingOf(int32_t finger) {
    return finger >= 0 && finger < Input::maxTouches ? &state->waiting[static_cast<size_t>(finger)] : nullptr;
}

void Put(int32_t finger, TouchPhase phase, Vector2 position) {
    if (auto* waiting = WaitingOf(finger)) waiting->push_back({phase, position});
}

bool IsOver(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

// Takes as much of what waits as fits into one frame: all moves, or else one end.
void Advance(Touch& touch) {
    auto& waiting = *WaitingOf(touch.fingerId);
    const Vector2 before = touch.position;
    touch.phase = TouchPhase::Stationary;
    while (!waiting.empty() && waiting.front().phase != TouchPhase::Ended &&
           waiting.front().phase != TouchPhase::Cancelled) {
        touch.position = waiting.front().position;
        waiting.pop_front();
    }
    touch.delta = touch.position - before;
    if (touch.delta != Vector2()) {
        touch.phase = TouchPhase::Moved;
    } else if (!waiting.empty()) {
        touch.phase = waiting.front().phase;
        if (touch.phase == TouchPhase::Ended) touch.position = waiting.front().position;
        touch.delta = touch.position - before;
        waiting.pop_front();
    }
}

void BeginTouches() {
    for (int32_t finger = 0; finger < Input::maxTouches; ++finger) {
        const bool isTouching = std::any_of(state->touches.begin(), state->touches.end(),
                                            [&](const Touch& touch) { return touch.fingerId == finger; });
        if (isTouching) continue;
        auto& waiting = *WaitingOf(finger);
        while (!waiting.empty() && waiting.front().phase != TouchPhase::Began) waiting.pop_front();
        if (waiting.empty()) continue;
        state->touches.push_back({finger, TouchPhase::Began, waiting.front().position, {}});
        waiting.pop_front();
    }
}

size_t IndexOf(Key key) { return static_cast<size_t>(key) % static_cast<size_t>(Key::Count); }

}  // namespace

std::span<const Touch> Input::Touches() { return state->touches; }

Vector2 Input::PointerPosition() { return state->pointer; }

bool Input::IsHeld(Key key) { return state->held[IndexOf(key)]; }

bool Input::WentDown(Key key) { return state->down[IndexOf(key)]; }

bool Input::AnyWentDown() {
    return state->down.any() || state->buttonWentDown ||
           std::any_of(state->touches.begin(), state->touches.end(),
                       [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
}

bool Input::IsButtonHeld(int32_t button) {
    if (button != 0) return button > 0 && button < 3 && state->buttons[static_cast<size_t>(button)];
    return std::any_of(state->touches.begin(), state->touches.end(),
                       [](const Touch& touch) { return touch.fingerId == 0 && !IsOver(touch); });
}

float Input::GetWheel() { return state->wheel; }

const std::string& Input::TypedText() { return state->text; }

const std::string& Input::Composition() { return state->composition; }

void Input::PutDown(int32_t finger, Vector2 position) { Put(finger, TouchPhase::Began, position); }

void Input::PutMove(int32_t finger, Vector2 position) { Put(finger, TouchPhase::Moved, position); }

void Input::PutUp(int32_t finger, Vector2 position) { Put(finger, TouchPhase::Ended, position); }

void Input::PutCancel(int32_t finger) { Put(finger, TouchPhase::Cancelled, {}); }

void Input::PutPointer(Vector2 position) { state->pointer = position; }

void Input::PutButton(int32_t button, bool down) {
    if (button < 1 || button > 2) return;
    state->buttons[static_cast<size_t>(button)] = down;
    state->nextButtonWentDown |= down;
}

void Input::PutKey(Key key, bool down) {
    if (down) state->nextDown[IndexOf(key)] = true;
    state->nextHeld[IndexOf(key)] = down;
    if (down && key == Key::Backspace)
        state->nextText += '\b';  // each stroke counts, in its place among the letters
}

// The letter of a key that ends a composition may be reported before the composed text, and belongs behind it.
void Input::PutText(std::string_view utf8) {
    const bool isLater = !state->composition.empty() && utf8 != state->composition;
    (isLater ? state->afterComposition : state->nextText) += utf8;
}

void Input::PutComposition(std::string_view utf8) {
    state->composition = utf8;
    state->nextText += std::exchange(state->afterComposition, {});
}

void Input::PutWheel(float steps) { state->nextWheel += steps; }

void Input::BeginFrame() {
    std::erase_if(state->touches, &IsOver);
    for (Touch& touch : state->touches) Advance(touch);
    BeginTouches();
    for (const Touch& touch : state->touches)
        if (touch.fingerId == 0) state->pointer = touch.position;

    state->down = std::exchange(state->nextDown, {}) & ~state->held;  // held keys repeat
    state->held = state->nextHeld;
    state->buttonWentDown = std::exchange(state->nextButtonWentDown, false);
    state->wheel = std::exchange(state->nextWheel, 0.0f);
    state->text = std::exchange(state->nextText, {});
}

void Input::Reset() { *state = {}; }

}  // namespace engine
