#pragma once

#include "core/Game.h"
#include "engine/world/Object.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

// How a piece of equipment would change one of a hero's two ratings, as the list and the panels show it.
struct CombatChange {
    static float Percent(float before, float after);  // 0 when he had nothing before
    // With one decimal: green with the arrow up, red with the arrow down, or a white 0 without one.
    static void Show(float percent, const Ref<Text>& text, const Ref<Image>& arrow, const Ref<Sprite>& up,
                     const Ref<Sprite>& down);
};
