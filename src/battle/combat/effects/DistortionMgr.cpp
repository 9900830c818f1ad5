/*
 * Runs a camera's finished picture through a distortion material and any shock waves in use.
 * Effects ask through the static functions, which switch the scene's manager on; OnUpdate switches
 * it off when nothing needs it. Shock wave materials move between a free and a used list, so none
 * is created after the start.
 */
#include "battle/combat/effects/DistortionMgr.h"

#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"

DESCRIBE_COMPONENT(DistortionMgr, PicturePass,
                   FIELDS(_mainCam, _distortionCam, _distortionMaterial, _shockwaveShader))

void DistortionMgr::OnCreate() {
    *_instance = this;
    PrepareTarget();
    SetEnabled(false);
    // Without a shader the free list stays empty, and each request for a shock wave fails.
    while (_shockwaveShader && _emptyShockWaves.size() < shockWaveCount)
        _emptyShockWaves.push_back(Material::Create(_shockwaveShader));
}

// Called at creation and at each enabling, but the target is made once. It has a quarter of the
// screen's width and height: 480 by 270 for 1920 by 1080.
void DistortionMgr::PrepareTarget() {
    if (!_distortionCam || _distortionRT) return;
    const auto& device = Device::Get();
    _distortionRT =
        Texture::CreateTarget(device.screenWidth / 4, device.screenHeight / 4, TextureFormat::HalfFloats);
    _distortionRT->wrap = TextureWrap::Repeat;
    _distortionCam->target = _distortionRT;
    if (_distortionMaterial) _distortionMaterial->SetTexture("_DistortionTex", _distortionRT);
}

// Switching off waits for the update, so a release followed at once by a new request leaves the
// manager on.
void DistortionMgr::OnUpdate() {
    if (!ChangesPicture()) SetEnabled(false);
}

void DistortionMgr::OnLateUpdate() {
    if (_mainCam && _distortionCam) _distortionCam->fieldOfView = _mainCam->fieldOfView;
}

void DistortionMgr::OnDisable() {
    if (_mainCam) _mainCam->target = nullptr;
}

void DistortionMgr::OnDestroy() {
    Destroy(_distortionRT);
    for (const Ref<Material>& material : _usingShockWaves) Destroy(material);
    for (const Ref<Material>& material : _emptyShockWaves) Destroy(material);
}

void DistortionMgr::UseDistortion(bool use) {
    const Ref<DistortionMgr> self = Instance();
    if (!self) return;
    // With two users, one release leaves 1 and the distortion stays. The floor of 0 keeps a
    // surplus release from cancelling out the next request.
    self->_numDistortionRef = std::max(0, self->_numDistortionRef + (use ? 1 : -1));
    const bool isUsed = self->_numDistortionRef > 0;
    if (isUsed) self->SetEnabled(true);
    if (self->_distortionCam) self->_distortionCam->GetObject()->SetActive(isUsed);
}

bool DistortionMgr::UseShockWave(bool use, Ref<Material>& material) {
    const Ref<DistortionMgr> self = Instance();
    if (!self) return false;
    if (!use) {
        // One of the last scene's manager has gone with it.
        if (std::erase(self->_usingShockWaves, material) > 0) self->_emptyShockWaves.push_back(material);
        return true;
    }
    // Emptied first, so a failed request leaves the caller without a material.
    material = nullptr;
    if (self->_emptyShockWaves.empty()) return false;
    material = self->_usingShockWaves.emplace_back(self->_emptyShockWaves.back());
    self->_emptyShockWaves.pop_back();
    self->SetEnabled(true);
    return true;
}

std::vector<Ref<Material>> DistortionMgr::GetMaterials() const {
    std::vector<Ref<Material>> materials = _emptyShockWaves;
    materials.push_back(_distortionMaterial);
    return materials;
}

void DistortionMgr::OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) {
    std::vector<Ref<Material>> steps = _usingShockWaves;
    // The distortion goes first, so the waves bend a picture that is already distorted.
    if (_numDistortionRef > 0 && _distortionMaterial) steps.insert(steps.begin(), _distortionMaterial);
    if (steps.empty()) return Pictures::Copy(source, destination);

    Ref<Texture> from = source;
    for (const Ref<Material>& step : steps) {
        // With three steps the picture goes from the source to one borrowed texture, to a second,
        // then to the destination. Each borrowed one is given back once the next step has read it;
        // the source is the caller's and is not.
        const Ref<Texture> to = &step == &steps.back() ? destination : Pictures::BorrowLike(source);
        Pictures::Draw(from, to, step);
        if (from != source) Pictures::GiveBack(from);
        from = to;
    }
}
