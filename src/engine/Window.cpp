#include "engine/Window.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <memory>
#include <stdexcept>

#include <SDL.h>

#include "engine/Engine.h"
#include "engine/assets/Resources.h"
#include "engine/math/Math.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "engine/platform/Input.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/render/Rehearsal.h"
#include "engine/render/ScreenPainter.h"
#include "engine/sound/SoundDevice.h"
#include "engine/space/Quality.h"
#include "engine/space/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

struct WindowDeleter {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};

struct ContextDeleter {
    void operator()(void* context) const { SDL_GL_DeleteContext(context); }
};

[[noreturn]] void ThrowSdlError(const std::string& what) {
    throw std::runtime_error(what + ": " + SDL_GetError());
}

// There is a display, but its driver lacks what the game draws with.
struct NoGraphics final : std::runtime_error {
    NoGraphics()
        : runtime_error(std::string("This display has no OpenGL ES 3, which the game needs: ") +
                        SDL_GetError()) {}
};

// X11 ends a program whose request it refuses, as it does on the usual way to the driver of a remote display. SDL tells
// what fails by that.
void OutliveRefusals() {
    using Listener = int (*)(void* display, void* error);
    void* const setListener = SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSetErrorHandler");
    if (setListener != nullptr)
        reinterpret_cast<Listener (*)(Listener)>(setListener)([](void*, void*) { return 0; });
}

// The display driver, for as long as a window needs it.
struct Display {
    explicit Display(bool visible) {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");         // a touch is not reported once more as a mouse
        SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // a long composition comes in one piece
        if (!visible) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (visible) OutliveRefusals();
        if (SDL_VideoInit(visible ? nullptr : "offscreen") != 0) ThrowSdlError("no display driver");
    }
    ~Display() { SDL_VideoQuit(); }
    Display(const Display&) = delete;
};

// Whether it is worth trying the drivers one by one, which complain loudly.
bool MayHaveDisplay() {
    const auto isSet = [](const char* variable) { return std::getenv(variable) != nullptr; };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY") || isSet("SDL_VIDEODRIVER");
}

// The size of the device's screen.
struct Size {
    int32_t width;
    int32_t height;
    bool operator==(const Size&) const = default;

    static Size OfScreen() { return {Device::Get().screenWidth, Device::Get().screenHeight}; }
    void TellDevice() const {
        Device::Get().screenWidth = width;
        Device::Get().screenHeight = height;
    }
};

// Everything that exists while the window is open, in the order in which it is made.
class OpenWindow {
public:
    OpenWindow(const std::string& title, bool wantsVisible);

    bool IsVisible() const { return isVisible; }

    ScreenPainter& GetPainter() const { return *painter; }

    void ReadInput();
    void Show();

private:
    SDL_Point FitDisplay();  // answers the place for the frame's corner
    void SetIcon();
    void OpenBackstage();
    void FollowDevice();
    void FollowField();
    void PlaceSuggestions();
    void Read(const SDL_Event& event);
    void ReadWindow(const SDL_WindowEvent& event);
    void ReadMouseButton(const SDL_MouseButtonEvent& event);
    void ReadFinger(const SDL_TouchFingerEvent& event);
    void ReadKey(const SDL_KeyboardEvent& event, bool down);
    void WaitForNextFrame();
    Vector2 ToScreen(float x, float y) const;

    Display display;
    bool isVisible;
    std::unique_ptr<SDL_Window, WindowDeleter> window;
    std::unique_ptr<void, ContextDeleter> context;
    std::unique_ptr<SDL_Window, WindowDeleter> backstage;  // hidden, for rehearsals
    std::unique_ptr<void, ContextDeleter> backstageContext;
    std::unique_ptr<Rehearsal> rehearsal;
    std::unique_ptr<ScreenPainter> painter;

    Size size;  // as window and device last agreed
    bool isFullScreen = false;
    bool wasMaximized = false;  // before it filled the display
    bool isMinimized = false;
    bool isMouseDown = false;
    Ref<InputField> field;  // the last that text input was for
    SDL_Rect fieldPlace{};
    std::array<SDL_FingerID, Input::maxTouches> fingers;  // by our number
    std::array<bool, Input::maxTouches> isTouching{};
    bool waitsForScreen = false;
    uint64_t lastShown = 0;
};

std::unique_ptr<OpenWindow> opened;

OpenWindow::OpenWindow(const std::string& title, bool wantsVisible)
    : display(wantsVisible), isVisible(Device::IsOnDisplay()), size(Size::OfScreen()) {
    const SDL_Point place = isVisible ? FitDisplay() : SDL_Point{};
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window.reset(SDL_CreateWindow(title.c_str(), place.x, place.y, size.width, size.height,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE));
    if (window && isVisible) SetIcon();
    if (window) context.reset(SDL_GL_CreateContext(window.get()));
    if (!context && isVisible) throw NoGraphics();
    if (!context) ThrowSdlError("no OpenGL ES 3");
    if (isVisible) OpenBackstage();
    painter = std::make_unique<ScreenPainter>(rehearsal.get());
    Show();  // the first picture takes a while, even an empty one
}

SDL_Point OpenWindow::FitDisplay() {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {};
    room.h -= 48;  // for the frame, whose height nobody knows before the window is there
    size = {std::min(size.width, room.w), std::min(size.height, room.h)};
    size.TellDevice();
    return {room.x + (room.w - size.width) / 2, room.y + (room.h - size.height) / 2};
}

void OpenWindow::SetIcon() {
    const Ref<Texture> icon = Resources::Load<Texture>("icon");
    if (!icon) return;
    const int width = icon->GetWidth(), height = icon->GetHeight();
    std::vector<Color32> pixels;  // a texture begins with its lowest row
    for (int y = height; y-- > 0;)
        pixels.insert(pixels.end(), &icon->GetPixels()[y * width], &icon->GetPixels()[y * width] + width);
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32,
                                                                    width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window.get(), surface);
    SDL_FreeSurface(surface);
}

void OpenWindow::OpenBackstage() {
    backstage.reset(SDL_CreateWindow("", 0, 0, 8, 8, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN));
    if (backstage) backstageContext.reset(SDL_GL_CreateContext(backstage.get()));
    SDL_GL_MakeCurrent(window.get(), context.get());
    if (!backstageContext) return;
    rehearsal =
        std::make_unique<Rehearsal>([this] { SDL_GL_MakeCurrent(backstage.get(), backstageContext.get()); },
                                    [this] { SDL_GL_MakeCurrent(backstage.get(), nullptr); });
}

// ---- Input ----

void OpenWindow::ReadInput() {
    FollowDevice();
    FollowField();
    SDL_Event event;
    while (SDL_PollEvent(&event) != 0) Read(event);
    if (!isMinimized) return;
    // The game stands still while nobody can see it. Only what the network owes still arrives.
    while (isMinimized && !Engine::IsQuitting()) {
        constexpr int forever = -1, milliseconds = 10;
        if (SDL_WaitEventTimeout(&event, HttpExchange::IsAnyUnderWay() ? milliseconds : forever) != 0)
            Read(event);
        HttpExchange::MoveAll();
    }
    Clock::BeginFrameAnew();
}

// Code may ask for another screen size by writing it to the device.
void OpenWindow::FollowDevice() {
    const bool fillsDisplay = (SDL_GetWindowFlags(window.get()) & SDL_WINDOW_FULLSCREEN) != 0;
    if (fillsDisplay) size.TellDevice();  // no other can be had
    if (const Size wanted = Size::OfScreen(); wanted != size) {
        size = wanted;
        SDL_SetWindowSize(window.get(), size.width, size.height);
    }
    if (const bool wanted = Device::Get().isFullScreen; isVisible && wanted != isFullScreen) {
        isFullScreen = wanted;
        if (wanted) wasMaximized = (SDL_GetWindowFlags(window.get()) & SDL_WINDOW_MAXIMIZED) != 0;
        SDL_SetWindowFullscreen(window.get(), wanted ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
        if (!wanted && wasMaximized) SDL_MaximizeWindow(window.get());  // SDL brings it back small
    }
}

// Text input is for the field that is being edited. Elsewhere the keys are the game's, and no input method takes them.
void OpenWindow::FollowField() {
    const Ref<InputField> current = InputField::Current();
    const std::span<const Touch> touches = Input::Touches();
    const bool isWriting = SDL_IsTextInputActive() == SDL_TRUE;
    if (isWriting && (!current || current != field)) {
        // A keyboard on the screen closes with it. The window then grows, and what a finger is on would move away.
        if (!touches.empty()) return;
        SDL_StopTextInput();
        Input::PutComposition("");
    } else if (current) {
        // The player may have closed a keyboard on the screen. It comes back when he taps the field again.
        const bool isTapped = !touches.empty() && touches.front().phase == TouchPhase::Ended;
        if (!isWriting || (isTapped && SDL_HasScreenKeyboardSupport() == SDL_TRUE)) SDL_StartTextInput();
        if (!isWriting) {
            // What was being composed when text input ended is reported only now. Its field has it already.
            SDL_PumpEvents();
            SDL_FlushEvent(SDL_TEXTINPUT);
        }
        field = current;
        PlaceSuggestions();
    }
}

// An input method shows them below the field.
void OpenWindow::PlaceSuggestions() {
    const Ref<Camera> camera = field->GetObject()->GetComponentInParents<Canvas>()->GetDrawingCamera();
    const Rect area = field->GetRect().GetAreaOnScreen(camera);
    const Vector2 corner = ToScreen(area.XMin(), area.YMax());
    const SDL_Rect place{Math::RoundToInt(corner.x), Math::RoundToInt(corner.y), Math::RoundToInt(area.width),
                         Math::RoundToInt(area.height)};
    if (SDL_RectEquals(&place, &fieldPlace) == SDL_TRUE) return;
    fieldPlace = place;
    SDL_SetTextInputRect(&place);
}

void OpenWindow::Read(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: Engine::Quit(); break;
        case SDL_WINDOWEVENT: ReadWindow(event.window); break;
        case SDL_MOUSEMOTION: {
            const Vector2 position =
                ToScreen(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
            if (isMouseDown)
                Input::PutMove(0, position);
            else
                Input::PutPointer(position);
            break;
        }
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: ReadMouseButton(event.button); break;
        case SDL_MOUSEWHEEL: Input::PutWheel(event.wheel.preciseY); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: ReadFinger(event.tfinger); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: ReadKey(event.key, event.type == SDL_KEYDOWN); break;
        case SDL_TEXTINPUT: Input::PutText(event.text.text); break;
        case SDL_TEXTEDITING: Input::PutComposition(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:
            Input::PutComposition(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        default: break;
    }
}

void OpenWindow::ReadWindow(const SDL_WindowEvent& event) {
    if (event.windowID != SDL_GetWindowID(window.get())) return;
    switch (event.event) {
        case SDL_WINDOWEVENT_CLOSE: Engine::Quit(); break;  // SDL asks for it only with the last window
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            size = {std::max(event.data1, 1), std::max(event.data2, 1)};
            size.TellDevice();
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:  // the release may go to another window
            if (std::exchange(isMouseDown, false)) Input::PutCancel(0);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_RESTORED:
            isMinimized = event.event == SDL_WINDOWEVENT_MINIMIZED;
            Engine::SetPaused(isMinimized);
            SoundDevice::SetPaused(isMinimized);
            if (isMinimized)
                SDL_EnableScreenSaver();  // whatever the game wants: nobody looks at it
            else
                Device::SetSleepTimeout(Device::GetSleepTimeout());
            break;
        default: break;
    }
}

// The window counts from the top.
Vector2 OpenWindow::ToScreen(float x, float y) const { return {x, static_cast<float>(size.height) - y}; }

void OpenWindow::ReadMouseButton(const SDL_MouseButtonEvent& event) {
    const bool down = event.state == SDL_PRESSED;
    const Vector2 position = ToScreen(static_cast<float>(event.x), static_cast<float>(event.y));
    if (event.button == SDL_BUTTON_RIGHT) Input::PutButton(1, down);
    if (event.button == SDL_BUTTON_MIDDLE) Input::PutButton(2, down);
    if (event.button != SDL_BUTTON_LEFT) return;
    isMouseDown = down;
    if (down)
        Input::PutDown(0, position);
    else
        Input::PutUp(0, position);
}

void OpenWindow::ReadFinger(const SDL_TouchFingerEvent& event) {
    const Vector2 position =
        ToScreen(event.x * static_cast<float>(size.width), event.y * static_cast<float>(size.height));
    for (int32_t finger = 0; finger < Input::maxTouches; ++finger) {
        if (event.type == SDL_FINGERDOWN && !isTouching[finger]) {
            isTouching[finger] = true;
            fingers[finger] = event.fingerId;
            Input::PutDown(finger, position);
            return;
        }
        if (event.type == SDL_FINGERDOWN || !isTouching[finger] || fingers[finger] != event.fingerId)
            continue;
        if (event.type == SDL_FINGERMOTION) {
            Input::PutMove(finger, position);
        } else {
            isTouching[finger] = false;
            Input::PutUp(finger, position);
        }
        return;
    }
}

Key KeyOf(SDL_Keycode code) {
    struct Named {
        SDL_Keycode code;
        Key key;
    };

    static constexpr Named named[] = {
        {SDLK_ESCAPE, Key::Escape},
        {SDLK_AC_BACK, Key::Escape},
        {SDLK_RETURN, Key::Return},
        {SDLK_KP_ENTER, Key::Return},
        {SDLK_TAB, Key::Tab},
        {SDLK_SPACE, Key::Space},
        {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_DELETE, Key::Delete},
        {SDLK_LEFT, Key::Left},
        {SDLK_RIGHT, Key::Right},
        {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down},
        {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},
        {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown},
        {SDLK_LSHIFT, Key::Shift},
        {SDLK_RSHIFT, Key::Shift},
        {SDLK_LCTRL, Key::Control},
        {SDLK_RCTRL, Key::Control},
        {SDLK_LALT, Key::Alt},
        {SDLK_RALT, Key::Alt},
    };
    for (const Named& each : named)
        if (each.code == code) return each.key;

    const auto inRow = [code](SDL_Keycode first, int32_t count, Key firstKey) {
        const bool isInRow = code >= first && code < first + count;
        return isInRow ? static_cast<Key>(ToInt(firstKey) + code - first) : Key::None;
    };
    for (const Key key :
         {inRow(SDLK_0, 10, Key::Digit0), inRow(SDLK_a, 26, Key::A), inRow(SDLK_F1, 12, Key::F1)})
        if (key != Key::None) return key;
    return Key::None;
}

void OpenWindow::ReadKey(const SDL_KeyboardEvent& event, bool down) {
    if (down && !Input::Composition().empty()) return;  // it only ends what is being composed
    Key key = KeyOf(event.keysym.sym);
    // Where a keyboard has other letters, a Russian one for example, the place of the key counts.
    const int32_t letter = event.keysym.scancode - SDL_SCANCODE_A;
    if (key == Key::None && letter >= 0 && letter < 26) key = static_cast<Key>(ToInt(Key::A) + letter);
    if (key == Key::None) return;
    Input::PutKey(key, down);
    if (key == Key::F11 && down && event.repeat == 0) Device::Get().isFullScreen = !isFullScreen;
    if (key == Key::Escape && down && event.repeat == 0) Device::PressBack();
}

// ---- Drawing ----

void OpenWindow::Show() {
    if (!isVisible) return;
    painter->Paint(size.width, size.height, true);
    if (rehearsal) rehearsal->PerformNext(*painter);
    if (Quality::GetVerticalSync() != waitsForScreen) {
        waitsForScreen = Quality::GetVerticalSync();
        SDL_GL_SetSwapInterval(waitsForScreen ? 1 : 0);
    }
    SDL_GL_SwapWindow(window.get());
    WaitForNextFrame();
}

// Where showing a picture has already waited for the screen, nothing is left to wait for.
void OpenWindow::WaitForNextFrame() {
    SDL_DisplayMode screen{};
    SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(window.get()), 0), &screen);
    int32_t framesPerSecond = Quality::GetTargetFrameRate();
    if (framesPerSecond <= 0) framesPerSecond = screen.refresh_rate > 0 ? screen.refresh_rate : 60;
    const uint64_t next = lastShown + 1000 / static_cast<uint64_t>(std::min(framesPerSecond, 1000));
    if (const uint64_t now = SDL_GetTicks64(); now < next) SDL_Delay(static_cast<uint32_t>(next - now));
    lastShown = SDL_GetTicks64();
}

void ReadInput() {
    if (opened) opened->ReadInput();
}

void Show() {
    if (opened) opened->Show();
}

// A display server that ends takes the program along, out of the middle of a call. Nothing that draws could be taken
// down then: it would wait for that call to return.
void LeaveWithDisplay() {
    if (!Window::IsVisible()) return;
    Preferences::Save();
    std::_Exit(EXIT_FAILURE);
}

// X11 has two ways to a driver, and the usual one may lack what the other has.
std::unique_ptr<OpenWindow> OpenEitherWay(const std::string& title, bool visible) try {
    return std::make_unique<OpenWindow>(title, visible);
} catch (const NoGraphics&) {
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    return std::make_unique<OpenWindow>(title, visible);
}

const bool readsWindowEvents = Engine::OnPhase(Phase::Input, &ReadInput, -100);
const bool shows = Engine::OnPhase(Phase::Draw, &Show);

}  // namespace

bool Window::HasDisplay() try {
    if (!MayHaveDisplay()) return false;
    const Display display(true);
    return Device::IsOnDisplay();
} catch (const std::exception&) {
    return false;
}

bool Window::Open(const std::string& title, bool visible) {
    opened = nullptr;
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());              // for volume controls
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), false);  // for docks
    try {
        opened = OpenEitherWay(title, visible && MayHaveDisplay());
        if (opened->IsVisible()) std::atexit(&LeaveWithDisplay);
        return true;
    } catch (const NoGraphics&) {
        throw;
    } catch (const std::exception& error) {
        Log::Warning(std::string("Nothing can be drawn: ") + error.what());
        return false;
    }
}

void Window::Close() { opened = nullptr; }

bool Window::IsOpen() { return opened != nullptr; }

bool Window::IsVisible() { return opened && opened->IsVisible(); }

Picture Window::TakePicture() {
    if (!opened) return {};
    const Size size = Size::OfScreen();
    return opened->GetPainter().Paint(size.width, size.height).Read();
}

}  // namespace engine
