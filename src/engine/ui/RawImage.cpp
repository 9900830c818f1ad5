#include "engine/ui/RawImage.h"

#include "engine/math/Color32.h"
#include "engine/space/Texture.h"
#include "engine/ui/MeshBuilder.h"

namespace engine {

DESCRIBE_COMPONENT(RawImage, Graphic, FIELDS(texture, part))

Ref<Texture> RawImage::GetTexture() const { return texture; }

void RawImage::SetTexture(const Ref<Texture>& value) {
    if (texture == value) return;
    texture = value;
    MarkChanged();
}

void RawImage::SetPart(const Rect& value) {
    if (part == value) return;
    part = value;
    MarkChanged();
}

void RawImage::Draw(MeshBuilder& into) const {
    into.UseTexture(texture);
    into.AddQuad(into.area, part, GetColor());
}

}  // namespace engine
