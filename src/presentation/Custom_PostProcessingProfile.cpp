/*
 * Lets one camera change its vignette, bloom and chromatic aberration without touching the profile
 * it shares with others. UpdateCurSettings puts a private copy in place and reads the working
 * settings from it, and OnUpdate writes them back each time it runs. Until that copy exists,
 * OnUpdate does nothing.
 */
#include "presentation/Custom_PostProcessingProfile.h"

DESCRIBE_COMPONENT(Custom_PostProcessingProfile, Component, FIELDS())

void Custom_PostProcessingProfile::OnEnable() {
    postfx = GetComponent<PostProcessing>();
    if (postfx && !postfx->profile) {
        postfx->profile = Ref<PostProcessingProfile>(new PostProcessingProfile());
        postfx->profile->name = "Custom";
        // A fresh profile is not copied here, so the pushing starts only after a later call of
        // UpdateCurSettings.
        return;
    }
    UpdateCurSettings();
}

void Custom_PostProcessingProfile::UpdateCurSettings() {
    postfx = GetComponent<PostProcessing>();
    if (!postfx || !postfx->profile) return;
    // The copy is made once. Later calls only read the settings again from it, which drops working
    // values that were not yet pushed.
    if (!_profile) {
        const PostProcessingProfile& shared = *postfx->profile;
        _profile = Ref<PostProcessingProfile>(new PostProcessingProfile());
        _profile->name = shared.name;
        _profile->bloom = shared.bloom;
        _profile->colorGrading = shared.colorGrading;
        _profile->vignette = shared.vignette;
        _profile->chromaticAberration = shared.chromaticAberration;
        postfx->profile = _profile;
    }
    enableVignette = (_vignette = _profile->vignette).enabled;
    enableBloom = (_bloom = _profile->bloom).enabled;
    enableChromaticAberration = (_chromaticAberration = _profile->chromaticAberration).enabled;
}

// The settings of an effect that is off stay as they were.
void Custom_PostProcessingProfile::OnUpdate() {
    if (!_profile) return;
    const auto push = [](auto& effect, const auto& settings, bool isOn) {
        if (isOn) effect = settings;
        // The flag is written last because the copied settings carry their own: bloom read as off
        // and then switched on would otherwise stay off.
        effect.enabled = isOn;
    };
    push(_profile->vignette, _vignette, enableVignette);
    push(_profile->bloom, _bloom, enableBloom);
    push(_profile->chromaticAberration, _chromaticAberration, enableChromaticAberration);
}

void Custom_PostProcessingProfile::OnDestroy() {
    if (_profile) Destroy(_profile);
}
