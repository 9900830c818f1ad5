#pragma once

#include "engine/math/Rect.h"
#include "engine/ui/Graphic.h"

namespace engine {

class Texture;

// A texture as it is: pictures that are no sprites, and what cameras draw into.
class RawImage : public Graphic {
    DESCRIBED_COMPONENT
public:
    Ref<Texture> GetTexture() const;
    void SetTexture(const Ref<Texture>& value);
    // The part of the texture that shows; (0, 0, 1, 1) is all of it, and more than that repeats it.
    const Rect& GetPart() const { return part; }
    void SetPart(const Rect& value);

protected:
    void Draw(MeshBuilder& into) const override;

private:
    Ref<Texture> texture;
    Rect part{0, 0, 1, 1};
};

}  // namespace engine
