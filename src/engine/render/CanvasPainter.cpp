#include "engine/render/CanvasPainter.h"

#include <cstddef>
#include <string>
#include <utility>

#include "engine/render/TextureStore.h"
#include "engine/space/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"

namespace engine {

static constexpr const char* canvasVertexSource = R"(#version 300 es
uniform mat4 toClip;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 passedUv;
out vec4 passedColor;
void main() {
    gl_Position = toClip * vec4(position, 1.0);
    passedUv = uv;
    passedColor = color;
})";

static std::string FragmentSource(const std::string& steps) {
    return R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
in highp vec2 passedUv;
in vec4 passedColor;
out vec4 result;
void main() {
)" + steps +
           "}";
}

// No more steps than each look needs: a driver without a graphics card takes them for every pixel.
static constexpr const char* plainSteps = "result = passedColor;";
static constexpr const char* picturedSteps = "result = passedColor * texture(picture, passedUv);";
static constexpr const char* graySteps =
    "result = passedColor * texture(picture, passedUv);"
    "result.rgb = result.rgb * 0.1375 + dot(result.rgb, vec3(0.299, 0.587, 0.114)) * 0.4125;";

CanvasPainter::Look::Look(const char* steps)
    : program(canvasVertexSource, FragmentSource(steps)), toClip(program.Uniform("toClip")) {}

CanvasPainter::CanvasPainter(TextureStore& textures)
    : textures(textures), plain(plainSteps), pictured(picturedSteps), gray(graySteps) {}

void CanvasPainter::Send(const DrawList& list, Copy& copy) {
    const bool isNew = copy.layout == 0;
    if (isNew) {
        copy.layout = gl::VertexArray::Make();
        copy.vertices = gl::Buffer::Make();
        copy.indices = gl::Buffer::Make();
    }
    glBindVertexArray(copy.layout);
    if (!isNew && copy.version == list.version) return;

    copy.version = list.version;
    glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.vertices.size() * sizeof(DrawVertex)),
                 list.vertices.data(), GL_DYNAMIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.indices.size() * sizeof(uint32_t)),
                 list.indices.data(), GL_DYNAMIC_DRAW);
    if (isNew) {
        gl::SetVertexField(0, 3, GL_FLOAT, sizeof(DrawVertex), offsetof(DrawVertex, position));
        gl::SetVertexField(1, 2, GL_FLOAT, sizeof(DrawVertex), offsetof(DrawVertex, uv));
        gl::SetVertexField(2, 4, GL_UNSIGNED_BYTE, sizeof(DrawVertex), offsetof(DrawVertex, color));
    }
}

void CanvasPainter::Paint(const Ref<Canvas>& canvas, const Matrix4& toClip) {
    const DrawList& list = canvas->GetDrawList();
    if (list.batches.empty()) return;
    Copy& copy = copies[canvas.GetId()];
    copy.source = canvas;
    Send(list, copy);
    Paint(list, toClip);
}

void CanvasPainter::Rehearse(const DrawList& list) {
    Send(list, rehearsed);
    Paint(list, Matrix4::identity);
}

// The list's copy is bound.
void CanvasPainter::Paint(const DrawList& list, const Matrix4& toClip) {
    glEnable(GL_BLEND);
    // Solid stays solid when something transparent is drawn on it.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    const Matrix4 listToClip = toClip * list.toWorld;
    const Look* used = nullptr;
    for (const DrawBatch& batch : list.batches) {
        if (batch.glyphs != nullptr)
            textures.Bind(*batch.glyphs);
        else
            textures.Bind(batch.texture);
        const bool isPlain = batch.glyphs == nullptr && !batch.texture;
        const Look& look = batch.effect == DrawEffect::Gray ? gray : isPlain ? plain : pictured;
        if (std::exchange(used, &look) != &look) {
            look.program.Use();
            glUniformMatrix4fv(look.toClip, 1, GL_FALSE, listToClip.m.data());
        }
        BindSampler(batch);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint32_t)));
    }
    glBindSampler(0, 0);
    glBindVertexArray(0);
}

void CanvasPainter::BindSampler(const DrawBatch& batch) {
    const Ref<Texture>& texture = batch.texture;
    if (batch.halvings < 0 || !texture || texture->IsTarget() || !texture->smooth ||
        texture->wrap != TextureWrap::Clamp) {
        glBindSampler(0, 0);
        return;
    }
    while (std::ssize(halved) <= batch.halvings) {
        const auto times = static_cast<GLfloat>(halved.size());
        const gl::Sampler& sampler = halved.emplace_back(gl::Sampler::Make());
        glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
        glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glSamplerParameterf(sampler, GL_TEXTURE_MIN_LOD, times);
        glSamplerParameterf(sampler, GL_TEXTURE_MAX_LOD, times);
    }
    glBindSampler(0, halved[static_cast<size_t>(batch.halvings)]);
}

void CanvasPainter::DropUnused() {
    std::erase_if(copies, [](const auto& entry) { return !entry.second.source; });
}

}  // namespace engine
