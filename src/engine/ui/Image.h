#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

class Sprite;

DESCRIBED_ENUM(ImageKind, uint8_t, Simple,
               Sliced,  // the sprite's border keeps its size
               Tiled, Filled,
               Cover)  // fills the rectangle without distorting the sprite, whose edges are cut off
DESCRIBED_ENUM(FillMethod, uint8_t, Horizontal, Vertical, Radial)

// A sprite, or a plain rectangle without one.
class Image : public Graphic {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetSprite() const;
    void SetSprite(const Ref<Sprite>& value);

    ImageKind GetKind() const { return kind; }
    void SetKind(ImageKind value);
    // Fits the sprite into the rectangle without distorting it.
    void SetKeepsAspect(bool on);

    // How much of a filled image shows, 0..1.
    float GetFill() const { return fill; }
    void SetFill(float value);  // clamped

    float GetPreferredWidth() const override;
    float GetPreferredHeight(float width) const override;

protected:
    void Draw(MeshBuilder& into) const override;

private:
    Ref<Sprite> sprite;
    ImageKind kind = ImageKind::Simple;
    bool keepsAspect = false;
    FillMethod fillMethod = FillMethod::Horizontal;
    bool fillReversed = false;  // from the right, from the top, or counter-clockwise
    float fill = 1;
};

}  // namespace engine
