/*
 * Gives a post-processing component a private copy of its profile and keeps that copy in step with
 * the public fields here. UpdateCurSettings makes the copy and reads the fields from it; OnUpdate
 * then writes the fields back each frame. Effects therefore change the fields, since a value
 * written straight to the copy is overwritten while its effect is on.
 */
#include "presentation/effects/Custom_PostProcessingProfile.h"

DESCRIBE_COMPONENT(Custom_PostProcessingProfile, Component, FIELDS())

void Custom_PostProcessingProfile::OnEnable() {
    postfx = GetComponent<PostProcessing>();
    if (postfx && !postfx->profile) {
        postfx->profile = Ref<PostProcessingProfile>(new PostProcessingProfile());
        postfx->profile->name = "Custom";
        return;
    }
    UpdateCurSettings();
}

void Custom_PostProcessingProfile::UpdateCurSettings() {
    postfx = GetComponent<PostProcessing>();
    if (!postfx || !postfx->profile) return;
    // The copy is made once. Later calls read the copy again, while _shared keeps the original for
    // RestoreStrengths.
    if (!_profile) {
        _shared = postfx->profile;
        postfx->profile = _profile = PostProcessingProfile::Copy(_shared);
    }
    _vignette = _profile->vignette;
    enableVignette = _vignette.enabled;
    _bloom = _profile->bloom;
    enableBloom = _bloom.enabled;
    _depthOfField = _profile->depthOfField;
    enableDepthOfField = _depthOfField.enabled;
    _chromaticAberration = _profile->chromaticAberration;
    enableChromaticAberration = _chromaticAberration.enabled;
    _motionBlur = _profile->motionBlur;
    enableMotionBlur = _motionBlur.enabled;
}

// Sets both the copy and the field, because OnUpdate would otherwise push the old field value over
// the restored one.
void Custom_PostProcessingProfile::RestoreStrengths() {
    if (!_profile || !_shared) return;
    _profile->vignette.intensity = _vignette.intensity = _shared->vignette.intensity;
    _profile->chromaticAberration.intensity = _chromaticAberration.intensity =
        _shared->chromaticAberration.intensity;
}

// The settings of an effect that is off stay as they were.
void Custom_PostProcessingProfile::OnUpdate() {
    if (!_profile) return;
    const auto push = [](auto& effect, const auto& settings, bool isOn) {
        if (isOn) effect = settings;
        effect.enabled = isOn;
    };
    push(_profile->vignette, _vignette, enableVignette);
    push(_profile->bloom, _bloom, enableBloom);
    push(_profile->depthOfField, _depthOfField, enableDepthOfField);
    push(_profile->chromaticAberration, _chromaticAberration, enableChromaticAberration);
    push(_profile->motionBlur, _motionBlur, enableMotionBlur);
}

void Custom_PostProcessingProfile::OnDestroy() {
    // Destroys the private copy; the shared profile belongs to others.
    if (_profile) Destroy(_profile);
}
