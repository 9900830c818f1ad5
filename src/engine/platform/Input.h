#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/math/Vector2.h"
#include "engine/world/Type.h"

namespace engine {

DESCRIBED_ENUM(TouchPhase, int32_t, Began, Moved, Stationary, Ended, Cancelled)

struct Touch {
    int32_t fingerId = 0;  // 0..4
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;  // in pixels from the bottom left corner
    Vector2 delta;     // since the last frame
};

DESCRIBED_ENUM(Key, int32_t, None, Escape, Return, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home,
               End, PageUp, PageDown, Shift, Control, Alt, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5,
               Digit6, Digit7, Digit8, Digit9, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U,
               V, W, X, Y, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Count)

// What fingers and keys do in this frame. The first mouse button is finger 0, and the pointer follows it.
class Input {
public:
    static constexpr int32_t maxTouches = 5;

    static std::span<const Touch> Touches();
    static Vector2 PointerPosition();  // of the mouse, or where finger 0 touched last

    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    static bool AnyWentDown();                 // a key, a button or a finger
    static bool IsButtonHeld(int32_t button);  // 0 left, 1 right, 2 middle
    static float GetWheel();                   // up is positive
    static const std::string& TypedText();
    static const std::string& Composition();  // what an input method has not finished yet

    // ---- What the window, scripts and tests put in. It shows from the next frame on; a touch that begins
    // and ends within one frame is spread over two. ----

    static void PutDown(int32_t finger, Vector2 position);
    static void PutMove(int32_t finger, Vector2 position);
    static void PutUp(int32_t finger, Vector2 position);
    static void PutCancel(int32_t finger);
    static void PutPointer(Vector2 position);  // the mouse moves without a button
    static void PutButton(int32_t button, bool down);
    static void PutKey(Key key, bool down);
    static void PutText(std::string_view utf8);
    static void PutComposition(std::string_view utf8);  // replaces the last one at once
    static void PutWheel(float steps);

    // First in each frame: makes what was put in current.
    static void BeginFrame();
    // Forgets everything, for tests.
    static void Reset();
};

}  // namespace engine
