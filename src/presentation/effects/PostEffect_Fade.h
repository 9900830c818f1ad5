#pragma once

#include "core/Game.h"
#include "engine/space/PicturePass.h"

namespace engine {
class Shader;
}

// Tints the picture of its camera with a colour. Without a shader that works it switches itself off.
class PostEffect_Fade final : public PicturePass {
    DESCRIBED_COMPONENT
public:
    Ref<Shader> shader;
    Color fadeColor;
    float intensity = 0;

    void OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) override;

protected:
    void OnStart() override;
    void OnDisable() override;

private:
    Ref<Material> material;  // made when it is first needed
};
