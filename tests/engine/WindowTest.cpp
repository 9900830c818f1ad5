#include "engine/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "Interface.h"
#include "engine/ui/InputField.h"

using namespace engine;

struct WindowTest : Interface {
    WindowTest() { EXPECT_TRUE(Window::Open("Tests", false)); }
    ~WindowTest() override { Window::Close(); }

    static void Press(int32_t x, int32_t y) {
        SDL_Event event{.type = SDL_MOUSEBUTTONDOWN};
        event.button.button = SDL_BUTTON_LEFT;
        event.button.state = SDL_PRESSED;
        event.button.x = x;
        event.button.y = y;
        SDL_PushEvent(&event);
        Testing::RunFrames(2);
    }

    // The SDL 2 that stands on SDL 3 crashes when a program sends it text.
    static bool TakesTextEvents() {
        SDL_version version;
        SDL_GetVersion(&version);
        return version.patch < 50;
    }
};

// A start of the game takes large screens down.
TEST_F(WindowTest, InFullScreenARestartKeepsTheSizeAndTapsHit) {
    SDL_SetWindowFullscreen(SDL_GL_GetCurrentWindow(), SDL_WINDOW_FULLSCREEN_DESKTOP);
    Testing::RunFrame();
    const int32_t width = Device::Get().screenWidth, height = Device::Get().screenHeight;
    Device::Get().screenWidth = width / 2;
    Device::Get().screenHeight = height / 2;
    Press(30, 10);
    EXPECT_EQ(Device::Get().screenWidth, width);
    EXPECT_EQ(Device::Get().screenHeight, height);
    EXPECT_EQ(Input::PointerPosition(), Vector2(30, static_cast<float>(height) - 10));
}

TEST_F(WindowTest, WhoeverLeavesTheWindowLetsGo) {
    Press(30, 10);
    EXPECT_TRUE(Input::IsButtonHeld(0));
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    event.window.windowID = SDL_GetWindowID(SDL_GL_GetCurrentWindow());
    SDL_PushEvent(&event);
    Testing::RunFrames(2);
    EXPECT_FALSE(Input::IsButtonHeld(0));
}

// Elsewhere an input method would take the keys from the game.
TEST_F(WindowTest, TextInputIsForTheFieldThatIsBeingEdited) {
    const Ref<InputField> field = AddImage("field", nullptr)->AddComponent<InputField>();
    Testing::RunFrame();
    EXPECT_FALSE(SDL_IsTextInputActive());
    Tap({0, 0});
    if (TakesTextEvents()) {
        SDL_Event late{.text = {.type = SDL_TEXTINPUT, .text = "ö"}};  // the last field has it already
        SDL_PushEvent(&late);
    }
    Testing::RunFrame();
    EXPECT_TRUE(SDL_IsTextInputActive());

    Input::PutComposition("é");
    SDL_Event key{.type = SDL_KEYDOWN};
    key.key.keysym.sym = SDLK_RETURN;
    SDL_PushEvent(&key);
    Testing::RunFrame();
    EXPECT_TRUE(field->IsEditing());  // the key is the input method's

    Input::PutDown(0, {});
    Testing::RunFrames(3);
    EXPECT_EQ(field->GetText(), "é");
    EXPECT_TRUE(SDL_IsTextInputActive());  // a keyboard on the screen would move what the finger is on
    Input::PutUp(0, {});
    Testing::RunFrames(3);
    EXPECT_FALSE(SDL_IsTextInputActive());
}
