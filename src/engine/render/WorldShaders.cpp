/*
 * Holds the GLSL source for meshes and chooses a program for each part. UseFor turns the part's
 * look into a mask of needs, and Use finds the program under that mask or builds it, with one
 * #define for each bit in front of the shared source. The vertex stage places points by their bone
 * and computes light and fog; the fragment stage adds what must be decided for each pixel, which
 * is shadow, picture and crumbling. The numbers arrive in two uniform blocks, whose layout has to
 * match what FrameRecords sends.
 */
#include "engine/render/WorldShaders.h"

#include "engine/render/FrameRecords.h"
#include "engine/space/Renderer.h"
#include "engine/space/Texture.h"

namespace engine {

// In the order of the bits in WorldShaders::Need: TEXTURED has index 3 and Textured is 1 << 3. A
// new need must be added at the same place in both.
static constexpr const char* needNames[] = {"LIT",      "FIGURE",      "SHADOWED",  "TEXTURED",
                                            "CRUMBLES", "SEE_THROUGH", "DEPTH_ONLY"};

// Compiled into both stages, with PASSED as out in one and in in the other, so the two always
// agree on what is passed. Under std140, Part takes 7 * 16 + 256 * 48 = 12400 bytes, which stays
// below the 16384 that OpenGL ES 3.0 guarantees for a block; more bones have little room.
static constexpr const char* commonSource = R"(
precision highp float;
struct Light {
    vec4 position;   // w: range; 0 for a directional one
    vec4 direction;  // w: cosine of half its cone
    vec4 color;
};
layout(std140) uniform View {
    mat4 toClip;       // these matrices stand behind their vector
    mat3x4 toShadow;
    vec4 eye;          // w: offset of shadows
    vec4 forward;      // w: 1 for an orthographic camera
    vec4 fogPlane;
    vec4 fogColor;     // w: the number of lights; the first throws the shadows
    vec4 ambient;      // w: how bright the lights are
    Light lights[8];
};
layout(std140) uniform Part {
    vec4 surfaceColor;
    vec4 uvPlace;
    vec4 flash;
    vec4 dye;
    vec4 rim;
    vec4 traits;       // mark, ignores the dark, cover
    vec4 crumbling;    // how far, burns, height of the foot, 1 / height
    mat3x4 bones[256];
};
PASSED vec4 shade;     // the colour in shadow; w: alpha
#ifdef SHADOWED
PASSED vec3 sunshine;  // what the sun adds to it
PASSED vec3 shadowPosition;
#endif
#ifdef TEXTURED
PASSED vec2 passedUv;
#endif
#ifdef CRUMBLES
PASSED vec4 grain;     // w: height in the figure
#endif
)";

// FIGURE and SHADOWED do their work inside LIT, so they need it too. A lamp's strength is squared:
// at distance 5 of range 10 it is 0.75 * 0.75 = 0.5625. The cross products turn normals correctly
// under uneven scaling, and the sign keeps them outwards in mirrored parts. With SHADOWED, 0.8 of
// the sun travels apart in sunshine, for the fragment stage to withhold, and 0.2 stays even in
// shadow; fog has to weaken both. For the map, depth is held at -1, so things nearer to the sun
// than the map still throw shadows.
static constexpr const char* worldVertexSource = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;
layout(location = 4) in float bone;

vec3 Shine(Light light, vec3 world, vec3 outwards) {
    vec3 toLight = -light.direction.xyz;
    float strength = 1.0;
    if (light.position.w > 0.0) {
        vec3 way = light.position.xyz - world;
        toLight = normalize(way);
        strength = clamp(1.0 - dot(way, way) / (light.position.w * light.position.w), 0.0, 1.0);
        float cone = light.direction.w;
        strength *= strength * smoothstep(cone, mix(cone, 1.0, 0.3) + 0.0001, -dot(toLight, light.direction.xyz));
    }
    // Light bends a little round the edges, which keeps simple shapes soft.
    return light.color.rgb * strength * clamp((dot(outwards, toLight) + 0.25) / 1.25, 0.0, 1.0);
}

void main() {
    mat3x4 toWorld = bones[min(int(bone), 255)];
    vec4 world = vec4(vec4(position, 1.0) * toWorld, 1.0);
#ifdef DEPTH_ONLY
    vec3 inMap = world * toShadow;
    gl_Position = vec4(inMap.xy, max(inMap.z, -1.0), 1.0);
#else
    gl_Position = world * toClip;
    shade = color * surfaceColor;
#endif
#ifdef TEXTURED
    passedUv = uv * uvPlace.xy + uvPlace.zw;
#endif
#ifdef CRUMBLES
    grain = vec4(position * 9.0 + bone, (world.y - crumbling.z) * crumbling.w);
#endif
#ifdef LIT
    vec3 x = toWorld[0].xyz, y = toWorld[1].xyz, z = toWorld[2].xyz;
    vec3 outwards = normalize(normal * mat3(cross(y, z), cross(z, x), cross(x, y)) * sign(dot(x, cross(y, z))));
    float lamps = mix(ambient.w, 1.0, traits.y);
    // Warm from above, cool from below.
    vec3 light = max(ambient.rgb, 0.5 * traits.y) *
                 mix(vec3(0.66, 0.72, 0.9), vec3(1.14, 1.14, 1.16), outwards.y * 0.5 + 0.5);
    vec3 sun = fogColor.w > 0.0 ? Shine(lights[0], world.xyz, outwards) * lamps : vec3(0.0);
    for (int i = 1; i < int(fogColor.w); ++i) light += Shine(lights[i], world.xyz, outwards) * lamps;
    vec3 base = shade.rgb;
#ifdef FIGURE
    base = mix(base, dye.rgb * (0.35 + dot(base, vec3(0.3, 0.6, 0.1))), dye.a);
    vec3 toEye = forward.w > 0.0 ? -forward.xyz : normalize(eye.xyz - world.xyz);
    float edge = 1.0 - max(dot(outwards, toEye), 0.0);
    // A figure is never as dark as the scenery on its shady side.
    light += 0.22 * (1.0 - edge) * lamps;
    // Nor does strong light wash its colours out.
    float glare = 1.0 + 0.8 * max(light.r + sun.r - 0.95, 0.0);
    light /= glare;
    sun /= glare;
    shade.rgb = base * light + rim.rgb * (base * 0.6 + 0.4) * rim.a * edge * edge * edge * lamps;
    // Under fire a figure flashes most of the time, so only its edge does much, and its own colours brighten.
    float flashed = flash.a * (0.04 + 0.4 * edge * edge * edge);
    shade.rgb += base * flash.rgb * flash.a * 0.22;
    shade.rgb = mix(shade.rgb, flash.rgb, flashed);
    base *= 1.0 - flashed;
#else
    shade.rgb = base * light;
#endif
#ifdef SHADOWED
    sunshine = base * sun * 0.8;
    shade.rgb += base * sun * 0.2;
    // A little above the surface, or it would shade itself.
    shadowPosition = vec4(world.xyz + outwards * eye.w, 1.0) * toShadow * 0.5 + 0.5;
#else
    shade.rgb += base * sun;
#endif
    float fog = clamp(dot(world, fogPlane), 0.0, 1.0);
    shade.rgb = mix(shade.rgb, fogColor.rgb, fog);
#ifdef SHADOWED
    sunshine *= 1.0 - fog;
#endif
#endif
})";

// Beyond the map's edge the step gives 1, so everything there is in the sun. When crumbling
// without burning, a pixel with blotch 0.5 has left = 0.6 - crumbling.x: it glows as that nears 0
// and is gone once crumbling.x passes 0.6. Blotches lie between 0.002 and 0.998, so at 0 nothing
// glows yet and at 1 nothing remains. See-through colours leave multiplied by alpha; a cover of 1
// hides what is behind, 0 only adds light. In solid parts alpha carries the mark for the finishing
// pass.
static constexpr const char* worldFragmentSource = R"(
uniform sampler2D picture;
uniform highp sampler2DShadow shadow;
out vec4 result;

void main() {
#ifndef DEPTH_ONLY
    result = shade;
#ifdef SHADOWED
    vec2 fromMiddle = abs(shadowPosition.xy - 0.5);
    result.rgb += sunshine * max(textureLod(shadow, shadowPosition, 0.0), step(0.5, max(fromMiddle.x, fromMiddle.y)));
#endif
#ifdef TEXTURED
    result *= texture(picture, passedUv);
#endif
#ifdef CRUMBLES
    float blotch = 0.5 + dot(sin(grain.xyz * 1.7 + 1.8 * sin(grain.yzx * 2.3)), vec3(0.166));
    float left = mix(blotch, 1.0 - grain.w, 0.5 * crumbling.y) * 0.8 + 0.2 - crumbling.x;
    if (left < 0.0) discard;
    vec3 fire = mix(vec3(1.0, 0.85, 0.3), vec3(1.0, 0.25, 0.02), left * 12.0);
    vec3 ember = mix(vec3(0.75, 0.95, 1.0), fire, crumbling.y);
    result.rgb *= mix(1.0, smoothstep(0.05, 0.2, left) * (1.0 - crumbling.x), crumbling.y);
    result.rgb = mix(ember, result.rgb, smoothstep(0.04, 0.08, left));
#endif
#ifdef SEE_THROUGH
    result = vec4(result.rgb, traits.z) * result.a;
#else
    result.a = traits.x;
#endif
#endif
})";

// A solid part of kind Lit, with a texture, that receives shadows while there is a map needs 1 + 4
// + 8 = 13. Parts with equal needs share a program, whatever their colours.
void WorldShaders::UseFor(const DrawPart& part, bool hasShadowMap) {
    const Look& look = part.look;
    uint32_t needs = 0;
    if (look.IsLit()) needs |= Lit;
    if (look.kind == ShaderKind::Figure) needs |= Figure;
    // Shadows on figures would only be speckles at this size.
    if (look.kind == ShaderKind::Lit && hasShadowMap && part.renderer->receivesShadows) needs |= Shadowed;
    if (look.texture) needs |= Textured;
    if (look.crumbled > 0) needs |= Crumbles;
    if (!part.isSolid) needs |= SeeThrough;
    Use(needs);
}

void WorldShaders::Use(uint32_t needs) {
    // The mask is the index itself, and the array ends at DepthOnly. The other bits combine freely
    // up to 63, but DepthOnly must stand alone, or the index lies past the end.
    std::unique_ptr<gl::Program>& program = programs[needs];
    if (program) return program->Use();

    // GLSL wants the version before everything else, so the defines follow it.
    std::string head = "#version 300 es\n";
    for (size_t bit = 0; bit < std::size(needNames); ++bit)
        if ((needs >> bit & 1) != 0) head += std::string("#define ") + needNames[bit] + "\n";
    // The line break that ends each PASSED define is the first character of commonSource.
    program = std::make_unique<gl::Program>(head + "#define PASSED out" + commonSource + worldVertexSource,
                                            head + "#define PASSED in" + commonSource + worldFragmentSource);
    program->Use();
    program->BindBlock("View", FrameRecords::viewBlock);
    program->BindBlock("Part", FrameRecords::partBlock);
    // Needs the program in use, and is done once because a program keeps its uniforms. The picture
    // stays at the default unit 0; two samplers of different kinds on one unit would make drawing
    // fail.
    glUniform1i(program->Uniform("shadow"), 1);
}

}  // namespace engine
