#pragma once

#include "engine/assets/Asset.h"
#include "engine/math/Rect.h"

namespace engine {

class Texture;

// How much of each side of a sprite keeps its size when the sprite is stretched, in pixels.
struct SpriteBorder {
    DESCRIBED_RECORD
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;
};

// A part of a texture, for images of the interface.
class Sprite final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<Sprite> Create(const Ref<Texture>& texture);  // all of it
    static Ref<Sprite> Create(const Ref<Texture>& texture, const Rect& rect, Vector2 pivot = {0.5f, 0.5f});

    Ref<Texture> texture;
    Rect rect;                  // in pixels, from the lower left corner
    Vector2 pivot{0.5f, 0.5f};  // 0..1 of the rectangle
    SpriteBorder border;
    float pixelsPerUnit = 100;

    // The rectangle as 0..1 of the texture.
    Rect GetTextureRect() const;
};

}  // namespace engine
