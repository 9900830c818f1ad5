#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Material;
}

// Moves the texture of its object's renderer: by itself, or by the clock of the effect that it is part of.
class TextureAnimation : public Component {
    DESCRIBED_COMPONENT
public:
    virtual void Update_Impl(float time) = 0;  // shows that moment
    void SetSelfUpdate(bool selfUpdate) { _selfUpdate = selfUpdate; }

    bool _selfUpdate = true;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void Step();

    Ref<Material> _material;

private:
    float m_ElapsedTime = 0;
};

class AnimationScrollTexture final : public TextureAnimation {
    DESCRIBED_COMPONENT
public:
    void Update_Impl(float time) override;

    float _fSpeed = 0.25f;  // lengths of the texture a second

protected:
    void OnFixedUpdate() override { Step(); }
};

// Shows the cells of a sheet row by row from the top. Beyond the last row the texture's wrapping decides.
class AnimationSpriteSheet final : public TextureAnimation {
    DESCRIBED_COMPONENT
public:
    void Update_Impl(float time) override;

    int32_t _uvX = 4;
    int32_t _uvY = 2;
    float _fps = 24;

protected:
    void OnUpdate() override { Step(); }
};
