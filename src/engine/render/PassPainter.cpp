#include "engine/render/PassPainter.h"

#include "engine/platform/Log.h"
#include "engine/render/Rehearsal.h"
#include "engine/render/ScreenPainter.h"
#include "engine/render/TextureStore.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"

namespace engine {

const char* const PassPainter::vertexSource = R"(#version 300 es
out vec2 passedUv;
void main() {
    passedUv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(passedUv * 2.0 - 1.0, 0.0, 1.0);
})";

void PassPainter::CoverViewport() {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// Without any code: a copy.
static std::string SourceOf(const Material* material) {
    std::string source = "#version 300 es\nprecision highp float;\nuniform sampler2D _MainTex;\n";
    if (material != nullptr && material->shader && !material->shader->code.empty()) {
        for (const std::string& keyword : material->keywords) source += "#define " + keyword + "\n";
        for (const std::string& line : material->shader->code) source += line + "\n";
    } else {
        source += "vec4 Shade(vec2 uv) { return texture(_MainTex, uv); }\n";
    }
    return source + "in vec2 passedUv;\nout vec4 result;\nvoid main() { result = Shade(passedUv); }";
}

PassPainter::Built::Built(const std::string& source)
    : program(std::make_unique<gl::Program>(vertexSource, source)), inputs(program->GetInputs()) {}

const PassPainter::Built& PassPainter::Build(const Material* material) {
    const auto [entry, isNew] = built.try_emplace(SourceOf(material));
    Built& made = entry->second;
    if (isNew) {
        const bool isCopy = material == nullptr || !material->shader;
        Log::Guarded(isCopy ? "a copy" : material->shader->name, [&] { made = Built(entry->first); });
    }
    return made.program || material == nullptr ? made : Build(nullptr);
}

void PassPainter::Paint(const PictureStep& step, std::span<const Rect> parts, GLuint depths) {
    const Built& made = Build(step.material.Get());
    if (!made.program) return;
    const Surface& surface = textures.GetSurface(step.destination);
    surface.Begin();
    Use(made, step, depths);
    surface.DrawIn(parts, &CoverViewport);
}

void PassPainter::Prepare(const Ref<Material>& material, Rehearsal& rehearsal) {
    if (!prepared.insert(material.GetId()).second) return;
    const std::string source = SourceOf(material.Get());
    for (const bool isInWindow : {false, true})
        rehearsal.Add([=](ScreenPainter& painter) { painter.Rehearse(source, isInWindow); });
}

void PassPainter::Rehearse(const std::string& source, const Surface& from, const Surface* to) {
    const auto [entry, isNew] = built.try_emplace(source);
    Built& made = entry->second;
    if (isNew) made = Built(source);
    if (!made.program) return;
    made.program->Use();
    GLint unit = 0;
    for (const auto& [name, type, place] : made.inputs) {
        if (type != GL_SAMPLER_2D) continue;
        glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + unit));
        glUniform1i(place, unit++);
        glBindTexture(GL_TEXTURE_2D, name == "_Depth" ? from.GetDepth() : from.GetTexture());
        const GLint filter = source == SourceOf(nullptr) ? GL_NEAREST : GL_LINEAR;
        if (name != "_Depth") gl::SetSampling(filter, filter, GL_CLAMP_TO_EDGE);
    }
    glActiveTexture(GL_TEXTURE0);
    glDisable(GL_BLEND);
    to != nullptr ? to->Begin() : Surface::BeginUnseen();
    CoverViewport();
}

void PassPainter::Use(const Built& made, const PictureStep& step, GLuint depths) {
    const Material* const material = step.material.Get();
    made.program->Use();
    GLint unit = 0;
    for (const auto& [name, type, place] : made.inputs) {
        if (type == GL_FLOAT) glUniform1f(place, material->GetFloat(name));
        if (type == GL_FLOAT_VEC4) {
            const Color color = material->GetColor(name);
            glUniform4f(place, color.r, color.g, color.b, color.a);
        }
        if (type != GL_SAMPLER_2D) continue;
        glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + unit));
        glUniform1i(place, unit++);
        if (name == "_Depth")
            glBindTexture(GL_TEXTURE_2D, depths);
        else
            textures.Bind(name == "_MainTex" ? step.source : material->GetTexture(name));
    }
    glActiveTexture(GL_TEXTURE0);
    // A plain copy has nothing to smooth.
    if (material == nullptr && step.source->GetWidth() == step.destination->GetWidth() &&
        step.source->GetHeight() == step.destination->GetHeight())
        gl::SetSampling(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE);
    glDisable(GL_BLEND);
}

}  // namespace engine
