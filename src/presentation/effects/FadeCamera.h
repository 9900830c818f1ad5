#pragma once

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/space/PicturePass.h"

// Blends the picture of its camera toward a colour; the interface in front of it stays as it is.
class FadeCamera : public PicturePass {
    DESCRIBED_COMPONENT
public:
    float getOpacity() const { return opacity; }
    void setOpacity(float value) { opacity = value; }  // 1 shows the picture untouched, 0 only the colour
    void setColor(const engine::Color& value) { color = value; }
    // These only note the wish; the opacity is moved by whoever fades.
    void FadeIn(float seconds) { NoteFade(1, seconds); }
    void FadeOut(float seconds) { NoteFade(0, seconds); }

    bool ChangesPicture() const override { return opacity != 1 && material; }
    std::vector<Ref<Material>> GetMaterials() const override { return {material}; }
    void OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void NoteFade(int32_t end, float seconds);

    float opacity = 1;
    engine::Color color = engine::Color::black;
    Ref<Material> material;
    float startTime = 0;
    float startOpacity = 1;
    int32_t endOpacity = 1;
    float duration = 0;
    bool isFading = false;
};
