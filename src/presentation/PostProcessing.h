#pragma once

#include "core/Game.h"
#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"

namespace engine {
class Texture;
}

// What is done to a finished picture, effect by effect.
struct BloomEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    float intensity = 0.5f;
    float threshold = 1.1f;
    float softKnee = 0.5f;
    float radius = 4;
    bool antiFlicker = false;
    Ref<Texture> lensDirt;
    float lensDirtIntensity = 3;
};

struct ColorGradingEffect {
    DESCRIBED_RECORD
    bool enabled = false;
};

struct MotionBlurEffect {
    DESCRIBED_RECORD
    bool enabled = false;
};

struct VignetteEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    engine::Color color{0, 0, 0, 1};
    Vector2 center{0.5f, 0.5f};
    float intensity = 0.45f;
    float smoothness = 0.2f;
    float roundness = 1;
    bool rounded = false;
};

struct ChromaticAberrationEffect {
    DESCRIBED_RECORD
    bool enabled = false;
    Ref<Texture> spectralTexture;
    float intensity = 0.1f;
};

// The effects of a camera, shared by all cameras that name it.
class PostProcessingProfile final : public Asset {
    DESCRIBED_OBJECT
public:
    BloomEffect bloom;
    ColorGradingEffect colorGrading;
    VignetteEffect vignette;
    ChromaticAberrationEffect chromaticAberration;
    MotionBlurEffect motionBlur;
};

// Stands beside a camera whose picture gets the effects.
class PostProcessing : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<PostProcessingProfile> profile;
};
