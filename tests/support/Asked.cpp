#include "support/Asked.h"

#include <cstdlib>

#include "engine/Window.h"

int32_t Setting(const char* name, int32_t usual) {
    const char* const value = std::getenv(name);
    return value != nullptr ? std::stoi(value) : usual;
}

engine::Picture TakePicture(const std::string& name) {
    engine::Picture picture = engine::Window::TakePicture();
    if (const char* const folder = std::getenv("PICTURES"))
        picture.WritePng(std::string(folder) + "/" + name + ".png");
    return picture;
}
