/*
 * Lists the fields by which the effects, their profile and the component are described. A field
 * added to one of these types in the header needs its name here to be described too.
 */
#include "presentation/PostProcessing.h"

#include "engine/space/Texture.h"

DESCRIBE(BloomEffect, enabled, intensity, threshold, softKnee, radius, antiFlicker, lensDirt,
         lensDirtIntensity)
DESCRIBE(ColorGradingEffect, enabled)
DESCRIBE(MotionBlurEffect, enabled)
DESCRIBE(VignetteEffect, enabled, color, center, intensity, smoothness, roundness, rounded)
DESCRIBE(ChromaticAberrationEffect, enabled, spectralTexture, intensity)
DESCRIBE_OBJECT(PostProcessingProfile, Asset, bloom, colorGrading, vignette, chromaticAberration, motionBlur)
DESCRIBE_COMPONENT(PostProcessing, Component, FIELDS(profile))
