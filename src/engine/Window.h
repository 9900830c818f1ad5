#pragma once

#include <cstdint>
#include <string>

#include "engine/render/Picture.h"

namespace engine {

// The one window of the program: it shows what the loaded scenes look like and hands fingers, keys and typed
// text on to Input. Where there is no display it stays invisible and still draws, so that pictures can be
// taken; where nothing can be drawn at all it stays closed and the game runs on without it.
class Window {
public:
    static bool HasDisplay();  // a person could see it; opens nothing

    // In the size of the device's screen; the two follow each other from then on. `visible` false draws for
    // pictures only, even where there is a display. False when nothing can be drawn; the log says why. Throws when
    // there is a display whose driver lacks what the game needs. The resource "icon" is the window's icon.
    static bool Open(const std::string& title, bool visible = true);
    static void Close();

    static bool IsOpen();
    static bool IsVisible();  // a person can see it

    // What the cameras and canvases show at this moment, in the size of the device's screen. Empty while the
    // window is closed. For other sizes set the device's screen size first.
    static Picture TakePicture();
};

}  // namespace engine
