#pragma once

#include "engine/math/Vector2.h"
#include "engine/space/PicturePass.h"

namespace engine {

// Bright places shine beyond their edges.
struct BloomEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    float intensity = 0.5f;
    float threshold = 1.1f;
    float softKnee = 0.5f;  // the part of the threshold below it at which the shine sets in
    float radius = 4;
    bool antiFlicker = false;
    Ref<Texture> lensDirt;
    float lensDirtIntensity = 3;
};

// More contrast, warm lights and cool shadows.
struct ColorGradingEffect {
    DESCRIBED_RECORD
    bool enabled = false;
};

// Earlier pictures linger; the longer the shutter is open or the more frames blend, the longer.
struct MotionBlurEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    float shutterAngle = 270;
    int32_t sampleCount = 10;  // kept, without effect
    float frameBlending = 0;
};

DESCRIBED_ENUM(VignetteMode, uint8_t, Classic, Masked)

// A colour closes in from the edges; or, `Masked`, wherever the mask is not solid.
struct VignetteEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    VignetteMode mode = VignetteMode::Classic;
    Color color{0, 0, 0, 1};
    Vector2 center{0.5f, 0.5f};
    float intensity = 0.45f;
    float smoothness = 0.2f;
    float roundness = 1;
    Ref<Texture> mask;
    float opacity = 1;     // of the mask
    bool rounded = false;  // a circle, whatever the picture's shape
};

// What is far from the focus is blurred.
struct DepthOfFieldEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    float focusDistance = 10;
    float aperture = 5.6f;   // the smaller the number, the more blur
    float focalLength = 50;  // in millimetres
    bool useCameraFov = false;
    int32_t kernelSize = 1;  // 0 to 3: how wide the blur is at most
};

// Colour fringes towards the edges.
struct ChromaticAberrationEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    Ref<Texture> spectralTexture;  // the fringes' colours from left to right; none: red, green, blue
    float intensity = 0.1f;
};

// The effects of a camera, shared by all cameras that name it. Its files end in ".profile".
class PostProcessingProfile final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<PostProcessingProfile> Copy(const Ref<PostProcessingProfile>& source);  // of the same name

    BloomEffect bloom;
    ColorGradingEffect colorGrading;
    MotionBlurEffect motionBlur;
    VignetteEffect vignette;
    DepthOfFieldEffect depthOfField;
    ChromaticAberrationEffect chromaticAberration;
};

// Stands beside a camera whose picture gets the effects. All of them share one pass of full size; while none
// would show, there is none.
class PostProcessing final : public PicturePass {
    DESCRIBED_COMPONENT
public:
    Ref<PostProcessingProfile> profile;

    bool ChangesPicture() const override { return !KeywordsInUse().empty(); }
    void OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) override;

    // Such as it draws with in fights, for rehearsals.
    static std::vector<Ref<Material>> MakeUsualMaterials();

protected:
    void OnDestroy() override;

private:
    std::vector<std::string> KeywordsInUse() const;
    void MakeMaterials();
    // A borrowed picture of a quarter of the size. Without `bloom` all of the source counts.
    Ref<Texture> Blurred(const Ref<Texture>& source, float width, const BloomEffect* bloom);
    void SetVignette(float aspect);
    void SetFocus();
    void ComposeWithPast(const Ref<Texture>& source, const Ref<Texture>& destination);

    Ref<Material> shrink, blur, compose;
    Ref<Texture> past;  // the last picture, for the motion blur
    int64_t pastTicks = 0;
};

}  // namespace engine
