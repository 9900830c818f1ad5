#include "engine/render/Finisher.h"

#include "engine/render/DrawCollector.h"
#include "engine/render/PassPainter.h"
#include "engine/render/Surface.h"

namespace engine {

// Marks, in 255ths: 1 scenery, 16 to 191 figures, 192 and above those with an outline of their own colour.
// Drivers that draw on the processor are several times slower with a comparison or the larger of two values for
// each pixel than with sums that are cut off at a constant.
static constexpr const char* finishFragmentSource = R"(#version 300 es
precision highp float;
uniform sampler2D draft;
uniform vec2 pixel;
uniform float emptyAlpha;
uniform vec3 highlight;
out vec4 result;
const vec4 ones = vec4(1.0);
void main() {
    vec2 at = gl_FragCoord.xy * pixel;
    vec4 here = textureLod(draft, at, 0.0);
    vec4 left = textureLodOffset(draft, at, 0.0, ivec2(-1, 0));
    vec4 right = textureLodOffset(draft, at, 0.0, ivec2(1, 0));
    vec4 below = textureLodOffset(draft, at, 0.0, ivec2(0, -1));
    vec4 above = textureLodOffset(draft, at, 0.0, ivec2(0, 1));
    vec4 marks = vec4(left.a, right.a, below.a, above.a) * 255.0;
    float mark = here.a * 255.0;

    // The stairs of an edge are smoothed along it, which leaves it sharp.
    vec2 across = vec2(dot(abs(right.rgb - left.rgb), ones.rgb), dot(abs(above.rgb - below.rgb), ones.rgb));
    float change = across.x + across.y;
    vec2 part = across.yx * (change > 0.08 ? 0.3 / change : 0.0);
    float rest = 1.0 - 2.0 * (part.x + part.y);
    vec3 color = here.rgb * rest + (left.rgb + right.rgb) * part.x + (below.rgb + above.rgb) * part.y;
    vec4 solids = min(marks, 1.0);
    float solid = min(mark, 1.0) * rest + (solids.x + solids.y) * part.x + (solids.z + solids.w) * part.y;

    vec4 steps = marks - mark;
    float outside = dot(steps, ones);
    float isFigure = clamp(outside + 5.0 * mark - 14.0, 0.0, 1.0);  // one of the five is
    float isHighlight = min(dot(clamp(marks - 191.0, 0.0, 1.0), ones) + clamp(mark - 191.0, 0.0, 1.0), 1.0);
    float edge = min(dot(min(abs(steps), 1.0), ones * 0.65), 1.0) * isFigure;
    edge = min(edge * mix(outside < 0.0 ? 0.35 : 0.75, 1.3, isHighlight), 1.0);
    color = mix(color, mix(color * 0.12, highlight, isHighlight), edge);

    color = mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, 1.0 + 0.12 * solid);
    result = vec4(color, mix(emptyAlpha, 1.0, min(solid + edge, 1.0)));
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
