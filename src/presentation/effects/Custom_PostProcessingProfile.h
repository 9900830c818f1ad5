#pragma once

#include "core/Game.h"
#include "engine/space/PostProcessing.h"

// Gives its camera a profile of its own, so that effects can be switched and changed there without touching
// the shared one. What is written here takes effect in the next frame.
class Custom_PostProcessingProfile : public Component {
    DESCRIBED_COMPONENT
public:
    bool enableBloom = false;
    BloomEffect _bloom;
    bool enableMotionBlur = false;
    MotionBlurEffect _motionBlur;
    bool enableVignette = false;
    VignetteEffect _vignette;
    bool enableDepthOfField = false;
    DepthOfFieldEffect _depthOfField;
    bool enableChromaticAberration = false;
    ChromaticAberrationEffect _chromaticAberration;

    void UpdateCurSettings();  // takes them from the profile again
    void RestoreStrengths();   // of vignette and colour fringes, as the shared profile has them

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    Ref<PostProcessing> postfx;
    Ref<PostProcessingProfile> _profile;  // the private copy
    Ref<PostProcessingProfile> _shared;   // of this one
};
