#include "engine/space/Sprite.h"

#include "engine/space/Texture.h"

namespace engine {

DESCRIBE(SpriteBorder, left, bottom, right, top)
DESCRIBE_OBJECT(Sprite, Asset, texture, rect, pivot, border, pixelsPerUnit)

Ref<Sprite> Sprite::Create(const Ref<Texture>& texture) {
    return Create(texture,
                  {0, 0, static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight())});
}

Ref<Sprite> Sprite::Create(const Ref<Texture>& texture, const Rect& rect, Vector2 pivot) {
    Sprite* sprite = new Sprite();
    sprite->name = texture->name;
    sprite->texture = texture;
    sprite->rect = rect;
    sprite->pivot = pivot;
    return sprite;
}

Rect Sprite::GetTextureRect() const {
    if (!texture) return {0, 0, 1, 1};
    const float width = static_cast<float>(texture->GetWidth());
    const float height = static_cast<float>(texture->GetHeight());
    return {rect.x / width, rect.y / height, rect.width / width, rect.height / height};
}

}  // namespace engine
