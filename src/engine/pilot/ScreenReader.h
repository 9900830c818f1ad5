#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector2.h"
#include "engine/world/Object.h"

namespace engine {

class Graphic;
class SceneObject;

// What a player sees and can touch at this moment, read from the scenes without drawing them.
class ScreenReader {
public:
    // Not transparent, and at least partly inside of the screen and of its masks. Whatever covers it does not
    // count.
    static bool IsVisible(const Graphic& graphic);

    // The objects of visible texts, without their tags, that contain `part`; those that say just that come
    // first.
    static std::vector<Ref<SceneObject>> FindTexts(std::string_view part);
    // Active objects of that name, or whose path ends like that: "list/row".
    static std::vector<Ref<SceneObject>> FindObjects(std::string_view nameOrPath);
    // Objects with an active component of that described type.
    static std::vector<Ref<SceneObject>> FindComponents(std::string_view typeName);

    // Where a finger reaches the object, or why none does.
    struct TouchPoint {
        std::optional<Vector2> position;  // in pixels from the bottom left corner
        std::string obstacle;
    };
    static TouchPoint FindTouchPoint(const Ref<SceneObject>& target);

    // The scenes, and the visible texts and controls as an indented tree.
    static std::string Describe();
};

}  // namespace engine
