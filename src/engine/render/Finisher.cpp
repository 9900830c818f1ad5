#include "engine/render/Finisher.h"

#include "engine/render/DrawCollector.h"
#include "engine/render/PassPainter.h"
#include "engine/render/Surface.h"

namespace engine {

// Marks, in 255ths: 1 scenery, 16 to 191 figures, 192 and above those with an outline of their own colour.
static constexpr const char* fragmentSource = R"(#version 300 es
precision highp float;
uniform sampler2D draft;
uniform vec2 pixel;
uniform float emptyAlpha;
uniform vec3 highlight;
out vec4 result;
void main() {
    vec2 at = gl_FragCoord.xy * pixel;
    vec4 here = textureLod(draft, at, 0.0);
    vec4 left = textureLod(draft, at - vec2(pixel.x, 0.0), 0.0), right = textureLod(draft, at + vec2(pixel.x, 0.0), 0.0);
    vec4 below = textureLod(draft, at - vec2(0.0, pixel.y), 0.0), above = textureLod(draft, at + vec2(0.0, pixel.y), 0.0);
    vec4 marks = vec4(left.a, right.a, below.a, above.a);

    vec3 around = (left.rgb + right.rgb + below.rgb + above.rgb) * 0.25;
    float contrast = dot(abs(around - here.rgb), vec3(1.0));
    float blend = min(contrast * 8.0, 0.55);
    vec3 color = mix(here.rgb, around, blend);
    float drawn = mix(sign(here.a), dot(sign(marks), vec4(0.25)), blend);

    float highest = max(max(max(marks.x, marks.y), max(marks.z, marks.w)), here.a);
    float edge = min(dot(abs(sign(marks - here.a)), vec4(0.6)), 1.0) * step(0.05, highest);
    float isHighlight = step(0.75, highest);
    edge *= mix(here.a == highest ? 0.3 : 0.75, 1.3, isHighlight);
    color = mix(color, mix(color * 0.12, highlight, isHighlight), min(edge, 1.0));

    color = mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, 1.0 + 0.12 * drawn);
    result = vec4(color, mix(emptyAlpha, 1.0, max(drawn, edge)));
})";

Finisher::Finisher()
    : program(PassPainter::vertexSource, fragmentSource), pixelUniform(program.Uniform("pixel")),
      emptyAlphaUniform(program.Uniform("emptyAlpha")), highlightUniform(program.Uniform("highlight")) {}

float Finisher::MarkOf(const Look& look, int32_t number) {
    // What crumbles would be all outline.
    const bool isOutlined = look.kind == ShaderKind::Figure && look.crumbled < 0.3f;
    const int32_t mark = !isOutlined ? 1 : look.outline.a > 0 ? 192 + number % 64 : 16 + number % 176;
    return static_cast<float>(mark) / 255;
}

void Finisher::Finish(const Surface& surface, float emptyAlpha, const Color& highlight) {
    program.Use();
    glUniform2f(pixelUniform, 1 / static_cast<float>(surface.GetWidth()), 1 / static_cast<float>(surface.GetHeight()));
    glUniform1f(emptyAlphaUniform, emptyAlpha);
    glUniform3f(highlightUniform, highlight.r, highlight.g, highlight.b);
    glBindTexture(GL_TEXTURE_2D, surface.GetDraft());
    PassPainter::CoverViewport();
}

}  // namespace engine
