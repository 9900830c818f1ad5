#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Graphic;
class Material;
}  // namespace engine

// Takes the colours away from pictures and labels of what cannot be used.
class GrayUI : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* SHADER_GRAY_UI = "K2/UI/GrayUI";

    void SetGrayMaterial(bool on);
    void InitGrayMaterial();  // unless the scene gave it one

    std::vector<Ref<Graphic>> grayShaderImageList;

protected:
    void OnCreate() override { InitGrayMaterial(); }

private:
    Ref<Material> grayMaterial;
};
