#include "engine/space/PostProcessing.h"

#include <algorithm>

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Clock.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"

namespace engine {

DESCRIBE(BloomEffect, enabled, intensity, threshold, softKnee, radius, antiFlicker, lensDirt,
         lensDirtIntensity)
DESCRIBE(ColorGradingEffect, enabled)
DESCRIBE(MotionBlurEffect, enabled, shutterAngle, sampleCount, frameBlending)
DESCRIBE(VignetteEffect, enabled, mode, color, center, intensity, smoothness, roundness, mask, opacity,
         rounded)
DESCRIBE(DepthOfFieldEffect, enabled, focusDistance, aperture, focalLength, useCameraFov, kernelSize)
DESCRIBE(ChromaticAberrationEffect, enabled, spectralTexture, intensity)
DESCRIBE_OBJECT(PostProcessingProfile, Asset, bloom, colorGrading, motionBlur, vignette, depthOfField,
                chromaticAberration)
DESCRIBE_COMPONENT(PostProcessing, PicturePass, FIELDS(profile))

namespace {

constexpr const char* shrinkCode = R"(
uniform vec4 reach;  // to the side, upwards, threshold, knee
vec4 Shade(vec2 uv) {
    vec2 other = vec2(reach.x, -reach.y);
    vec4 color = (texture(_MainTex, uv + reach.xy) + texture(_MainTex, uv - reach.xy) +
                  texture(_MainTex, uv + other) + texture(_MainTex, uv - other)) / 4.0;
    float brightness = max(max(color.r, color.g), max(color.b, 0.001));
    float soft = clamp(brightness - reach.z + reach.w, 0.0, 2.0 * reach.w);
    return color * max(soft * soft / (4.0 * reach.w), brightness - reach.z) / brightness;
})";

// How much of the picture a vignette leaves.
constexpr const char* vignetteCode = R"(
#ifdef VIGNETTE
uniform vec4 vignettePlace;  // centre, scale
uniform float squareness, vignetteSmoothness;
float Vignette(vec2 uv) {
    vec2 off = abs(uv - vignettePlace.xy) * vignettePlace.zw;
    off *= mix(off, off * off * off, squareness);
    return pow(max(1.0 - off.x - off.y, 0.0001), vignetteSmoothness);
}
#endif
)";

// The small picture's alpha is free to carry the vignette, which so costs a sixteenth.
constexpr const char* blurCode = R"(
uniform vec4 reach;
vec4 Shade(vec2 uv) {
    vec4 color = texture(_MainTex, uv) * 0.28 +
                 (texture(_MainTex, uv + reach.xy) + texture(_MainTex, uv - reach.xy)) * 0.23 +
                 (texture(_MainTex, uv + 2.0 * reach.xy) + texture(_MainTex, uv - 2.0 * reach.xy)) * 0.13;
#ifdef VIGNETTE
    color.a = Vignette(uv);
#endif
    return color;
})";

constexpr const char* composeCode = R"(
uniform sampler2D shine, dirt, blurred, spectrum, mask, past;
uniform highp sampler2D _Depth;
uniform float shineAmount, dirtAmount, fringe, maskAmount, pastAmount;
uniform vec4 focus;          // near, far, distance, blur
uniform float orthographic;
uniform vec4 vignetteColor;
vec4 Shade(vec2 uv) {
    vec4 color = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
#ifdef FRINGES
    vec2 shift = (uv - 0.5) * dot(uv - 0.5, uv - 0.5) * fringe;
#ifdef SPECTRUM
    mat3 parts = mat3(texture(spectrum, vec2(0.17, 0.5)).rgb, texture(spectrum, vec2(0.5)).rgb,
                      texture(spectrum, vec2(0.83, 0.5)).rgb);
    color.rgb = (color.rgb * parts[0] + texture(_MainTex, uv - shift).rgb * parts[1] +
                 texture(_MainTex, uv - 2.0 * shift).rgb * parts[2]) / max(parts * vec3(1.0), 0.001);
#else
    // Green would lie half way, which over a pixel or two looks like the mean of both ends. Whole pixels do: reading
    // between them costs a driver that draws on the processor a quarter of all this.
    vec4 shifted = texelFetch(_MainTex, ivec2((uv - 2.0 * shift) * vec2(textureSize(_MainTex, 0))), 0);
    color.gb = vec2((color.g + shifted.g) * 0.5, shifted.b);
#endif
#endif
#ifdef FOCUS
    float depth = texture(_Depth, uv).r;
    float away = mix(focus.x * focus.y / mix(focus.y, focus.x, depth), mix(focus.x, focus.y, depth), orthographic);
    color = mix(color, texture(blurred, uv), min(abs(away - focus.z) / away * focus.w, 1.0));
#endif
#ifdef BLOOM
    vec3 amount = vec3(shineAmount);
#ifdef DIRT
    amount *= 1.0 + texture(dirt, uv).rgb * dirtAmount;
#endif
    vec4 shining = texture(shine, uv);
    color.rgb += shining.rgb * amount;
#endif
#ifdef GRADING
    vec3 held = min(color.rgb, 1.0);
    color.rgb = mix(held, held * held * (3.0 - 2.0 * held), 0.25) + (held.g - 0.45) * vec3(0.04, 0.01, -0.04);
#endif
#ifdef VIGNETTE
#ifdef BLOOM
    color.rgb = mix(vignetteColor.rgb, color.rgb, shining.a);
#else
    color.rgb = mix(vignetteColor.rgb, color.rgb, Vignette(uv));
#endif
#endif
#ifdef MASK
    color.rgb = mix(color.rgb, vignetteColor.rgb, (1.0 - texture(mask, uv).a) * maskAmount);
#endif
#ifdef MOTION
    color = mix(color, texture(past, uv), pastAmount);
#endif
    return color;
})";

Ref<Material> MaterialOf(const char* code) {
    const Ref<Shader> shader = Shader::Create("PostProcessing");
    shader->code = {vignetteCode, code};
    return Material::Create(shader);
}

}  // namespace

Ref<PostProcessingProfile> PostProcessingProfile::Copy(const Ref<PostProcessingProfile>& source) {
    PostProcessingProfile* const copy = new PostProcessingProfile();
    copy->name = source->name;
    copy->bloom = source->bloom;
    copy->colorGrading = source->colorGrading;
    copy->motionBlur = source->motionBlur;
    copy->vignette = source->vignette;
    copy->depthOfField = source->depthOfField;
    copy->chromaticAberration = source->chromaticAberration;
    return copy;
}

std::vector<std::string> PostProcessing::KeywordsInUse() const {
    std::vector<std::string> keywords;
    if (!profile) return keywords;
    const auto use = [&](const char* keyword, bool shows) {
        if (shows) keywords.emplace_back(keyword);
        return shows;
    };
    const VignetteEffect& vignette = profile->vignette;
    const ChromaticAberrationEffect& fringes = profile->chromaticAberration;
    if (use("BLOOM", profile->bloom.enabled && profile->bloom.intensity > 0))
        use("DIRT", profile->bloom.lensDirt != nullptr);
    if (use("FRINGES", fringes.enabled && fringes.intensity > 0))
        use("SPECTRUM", fringes.spectralTexture != nullptr);
    use("GRADING", profile->colorGrading.enabled);
    use("MOTION", profile->motionBlur.enabled);
    use("FOCUS", profile->depthOfField.enabled);
    use("VIGNETTE", vignette.enabled && vignette.mode == VignetteMode::Classic && vignette.intensity > 0);
    use("MASK", vignette.enabled && vignette.mode == VignetteMode::Masked);
    return keywords;
}

void PostProcessing::OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) {
    if (!compose) MakeMaterials();
    compose->keywords = KeywordsInUse();
    const BloomEffect& bloom = profile->bloom;
    SetVignette(static_cast<float>(source->GetWidth()) / static_cast<float>(source->GetHeight()));
    Ref<Texture> shine, blurred;
    if (compose->IsKeywordEnabled("BLOOM")) shine = Blurred(source, bloom.radius / 2, &bloom);
    if (profile->depthOfField.enabled) {
        blurred =
            Blurred(source, 0.4f + 0.3f * static_cast<float>(profile->depthOfField.kernelSize), nullptr);
        SetFocus();
    }
    compose->SetTexture("shine", shine);
    compose->SetFloat("shineAmount", bloom.intensity);
    compose->SetTexture("dirt", bloom.lensDirt);
    compose->SetFloat("dirtAmount", bloom.lensDirtIntensity);
    compose->SetTexture("blurred", blurred);
    compose->SetTexture("spectrum", profile->chromaticAberration.spectralTexture);
    compose->SetFloat("fringe", profile->chromaticAberration.intensity * 0.05f);

    if (profile->motionBlur.enabled)
        ComposeWithPast(source, destination);
    else
        Pictures::Draw(source, destination, compose);
    Pictures::GiveBack(shine);
    Pictures::GiveBack(blurred);
}

std::vector<Ref<Material>> PostProcessing::MakeUsualMaterials() {
    struct Kind {
        const char* code;
        std::vector<std::string> keywords;
    };
    std::vector<Ref<Material>> all;
    for (const auto& [code, keywords] :
         {Kind{shrinkCode, {}}, Kind{blurCode, {}}, Kind{blurCode, {"VIGNETTE"}},
          Kind{composeCode, {"BLOOM", "FRINGES", "GRADING", "VIGNETTE"}},
          Kind{composeCode, {"BLOOM", "GRADING", "VIGNETTE"}}})
        all.emplace_back(MaterialOf(code))->keywords = keywords;
    return all;
}

void PostProcessing::MakeMaterials() {
    shrink = MaterialOf(shrinkCode);
    blur = MaterialOf(blurCode);
    compose = MaterialOf(composeCode);
}

Ref<Texture> PostProcessing::Blurred(const Ref<Texture>& source, float width, const BloomEffect* bloom) {
    // What shines is soft enough for an eighth of the size.
    const int32_t shrinking = bloom != nullptr && !bloom->antiFlicker ? 8 : 4;
    const Ref<Texture> small =
        Pictures::Borrow(source->GetWidth() / shrinking, source->GetHeight() / shrinking);
    const Ref<Texture> between = Pictures::BorrowLike(small);
    const Vector2 pixel{1 / static_cast<float>(source->GetWidth()),
                        1 / static_cast<float>(source->GetHeight())};
    const float threshold = bloom != nullptr ? bloom->threshold : 0;
    const float knee = std::max(bloom != nullptr ? threshold * bloom->softKnee : 0, 0.0001f);
    const float reach = static_cast<float>(shrinking) / 4;
    shrink->SetColor("reach", {pixel.x * reach, pixel.y * reach, threshold, knee});
    Pictures::Draw(source, small, shrink);

    const float step = width / 180;  // the same part of the picture on every screen
    blur->SetColor("reach", {step * pixel.x / pixel.y, 0});
    Pictures::Draw(small, between, blur);
    blur->SetColor("reach", {0, step});
    blur->SetKeyword("VIGNETTE", bloom != nullptr && compose->IsKeywordEnabled("VIGNETTE"));
    Pictures::Draw(between, small, blur);
    blur->SetKeyword("VIGNETTE", false);
    Pictures::GiveBack(between);
    return small;
}

void PostProcessing::SetVignette(float aspect) {
    const VignetteEffect& vignette = profile->vignette;
    const float scale = vignette.intensity * 3;
    for (const Ref<Material>& material : {blur, compose}) {
        material->SetColor("vignettePlace", {vignette.center.x, vignette.center.y,
                                             vignette.rounded ? scale * aspect : scale, scale});
        material->SetFloat("squareness", 1 - Math::Clamp01(vignette.roundness));
        material->SetFloat("vignetteSmoothness", std::max(vignette.smoothness * 5, 0.01f));
    }
    compose->SetColor("vignetteColor", vignette.color);
    compose->SetTexture("mask", vignette.mask);
    compose->SetFloat("maskAmount", vignette.opacity);
}

void PostProcessing::SetFocus() {
    constexpr float filmHeight = 24, usualLength = 50, usualAperture = 5.6f;
    const DepthOfFieldEffect& lens = profile->depthOfField;
    const Camera& camera = *GetComponent<Camera>();
    const float length = lens.useCameraFov
                             ? filmHeight / 2 / std::tan(camera.GetFieldOfView() / 2 * Math::degreesToRadians)
                             : lens.focalLength;
    const float amount =
        length * length / (usualLength * usualLength) * usualAperture / std::max(lens.aperture, 0.1f);
    compose->SetColor("focus", {camera.nearClip, camera.farClip, lens.focusDistance, 2 * amount});
    compose->SetFloat("orthographic", camera.orthographic ? 1 : 0);
}

void PostProcessing::ComposeWithPast(const Ref<Texture>& source, const Ref<Texture>& destination) {
    const MotionBlurEffect& motion = profile->motionBlur;
    const float keptIn30th =
        Math::Clamp(std::max(motion.shutterAngle / 720, motion.frameBlending), 0.0f, 0.9f);
    const int64_t now = Clock::FrameMonotonicTicks();
    const float seconds = static_cast<float>(now - std::exchange(pastTicks, now)) / Time::ticksPerSecond;
    compose->SetTexture("past", past);
    compose->SetFloat("pastAmount", past && seconds > 0 ? std::pow(keptIn30th, seconds * 30) : 0);
    const Ref<Texture> present = Pictures::BorrowLike(source);
    Pictures::Draw(source, present, compose);
    Pictures::Copy(present, destination);
    Pictures::GiveBack(std::exchange(past, present));
}

void PostProcessing::OnDestroy() {
    Pictures::GiveBack(past);
    for (const Ref<Material>& material : {shrink, blur, compose}) {
        if (material) DestroyNow(material->shader);
        DestroyNow(material);
    }
}

}  // namespace engine
