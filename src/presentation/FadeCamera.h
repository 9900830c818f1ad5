#pragma once

#include "core/Game.h"
#include "engine/Component.h"
#include "engine/math/Color.h"

namespace engine {
class Image;
}

// Blends the picture of its camera toward a colour; the interface in front of it stays as it is.
class FadeCamera : public Component {
    DESCRIBED_COMPONENT
public:
    float getOpacity() const { return opacity; }
    void setOpacity(float value);  // 1 shows the picture untouched, 0 only the colour
    void setColor(const engine::Color& value);

protected:
    void OnEnable() override { Refresh(); }
    void OnDisable() override { Refresh(); }

private:
    void Refresh();

    float opacity = 1;
    engine::Color color = engine::Color::black;
    Ref<Image> sheet;  // lies over the picture, once it was needed
};
