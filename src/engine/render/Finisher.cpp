#include "engine/render/Finisher.h"

#include "engine/render/DrawCollector.h"
#include "engine/render/PassPainter.h"
#include "engine/render/Surface.h"

namespace engine {

// Marks, in 255ths: 1 scenery, 16 to 191 figures, 192 and above those with an outline of their own colour.
static constexpr const char* finishFragmentSource = R"(#version 300 es
precision highp float;
uniform sampler2D draft;
uniform vec2 pixel;
uniform float emptyAlpha;
uniform vec3 highlight;
out vec4 result;
const vec3 brightness = vec3(0.3, 0.59, 0.11);
vec4 At(int x, int y) {
    return texelFetch(draft, clamp(ivec2(gl_FragCoord.xy) + ivec2(x, y), ivec2(0), textureSize(draft, 0) - 1), 0);
}
void main() {
    vec4 here = At(0, 0), left = At(-1, 0), right = At(1, 0), below = At(0, -1), above = At(0, 1);
    vec4 marks = vec4(left.a, right.a, below.a, above.a);
    vec3 color = here.rgb;
    float drawn = sign(here.a);

    // The stairs of an edge are smoothed along it, which leaves it sharp.
    vec2 across = vec2(dot(abs(right.rgb - left.rgb), vec3(1.0)), dot(abs(above.rgb - below.rgb), vec3(1.0)));
    if (across.x + across.y > 0.08) {
        float slant = dot(right.rgb - left.rgb, above.rgb - below.rgb) > 0.0 ? -1.0 : 1.0;
        vec2 along = normalize(vec2(across.y, across.x * slant));
        along *= mix(1.5, 0.7, 2.0 * abs(along.x * along.y)) * pixel;
        vec2 at = gl_FragCoord.xy * pixel;
        vec4 first = textureLod(draft, at + along, 0.0), second = textureLod(draft, at - along, 0.0);
        color = here.rgb * 0.3 + (first.rgb + second.rgb) * 0.35;
        drawn = drawn * 0.3 + dot(min(vec2(first.a, second.a) * 255.0, 1.0), vec2(0.35));
    }

    float highest = max(max(max(marks.x, marks.y), max(marks.z, marks.w)), here.a);
    float edge = min(dot(abs(sign(marks - here.a)), vec4(0.65)), 1.0) * step(0.05, highest);
    float isHighlight = step(0.75, highest);
    edge = min(edge * mix(here.a == highest ? 0.35 : 0.75, 1.3, isHighlight), 1.0);
    color = mix(color, mix(color * 0.12, highlight, isHighlight), edge);

    color = mix(vec3(dot(color, brightness)), color, 1.0 + 0.12 * drawn);
    result = vec4(color, mix(emptyAlpha, 1.0, max(drawn, edge)));
})";

Finisher::Finisher()
    : program(PassPainter::vertexSource, finishFragmentSource), pixelUniform(program.Uniform("pixel")),
      emptyAlphaUniform(program.Uniform("emptyAlpha")), highlightUniform(program.Uniform("highlight")) {}

float Finisher::MarkOf(const Look& look, int32_t number) {
    // What crumbles would be all outline.
    const bool isOutlined = look.kind == ShaderKind::Figure && look.crumbled < 0.3f;
    const int32_t mark = !isOutlined ? 1 : look.outline.a > 0 ? 192 + number % 64 : 16 + number % 176;
    return static_cast<float>(mark) / 255;
}

void Finisher::Finish(const Surface& surface, float emptyAlpha, const Color& highlight) {
    program.Use();
    glUniform2f(pixelUniform, 1 / static_cast<float>(surface.GetWidth()),
                1 / static_cast<float>(surface.GetHeight()));
    glUniform1f(emptyAlphaUniform, emptyAlpha);
    glUniform3f(highlightUniform, highlight.r, highlight.g, highlight.b);
    glBindTexture(GL_TEXTURE_2D, surface.GetDraft());
    PassPainter::CoverViewport();
}

}  // namespace engine
