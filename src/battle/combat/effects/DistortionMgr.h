#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/space/PicturePass.h"
#include "engine/world/Lasting.h"

namespace engine {
class Shader;
}

// On a scene's camera: bends its picture for the effects that ask for it, and lets shock waves run over it. It is
// switched on only while one of them does. A scene may do without.
class DistortionMgr final : public PicturePass {
    DESCRIBED_COMPONENT
public:
    static Ref<DistortionMgr> Instance() { return *_instance; }  // of the scene; may be empty

    static void UseDistortion(bool use);
    // Lends one of ten materials, or takes it back. False without a manager or a free one.
    static bool UseShockWave(bool use, Ref<Material>& material);

    bool ChangesPicture() const override { return _numDistortionRef > 0 || !_usingShockWaves.empty(); }
    std::vector<Ref<Material>> GetMaterials() const override;
    void OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) override;

    Ref<Camera> _mainCam;
    // Draws what bends the picture; a child of the main one, whose zoom it follows.
    Ref<Camera> _distortionCam;
    Ref<Material> _distortionMaterial;
    Ref<Shader> _shockwaveShader;

protected:
    void OnCreate() override;
    void OnEnable() override { PrepareTarget(); }
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    static constexpr size_t shockWaveCount = 10;

    void PrepareTarget();

    inline static Lasting<Ref<DistortionMgr>> _instance;

    int32_t _numDistortionRef = 0;
    Ref<Texture> _distortionRT;
    std::vector<Ref<Material>> _usingShockWaves;  // in the order in which they were taken
    std::vector<Ref<Material>> _emptyShockWaves;
};
