#include "engine/render/FlatPainter.h"

#include "engine/math/Math.h"
#include "engine/render/BlotSheet.h"
#include "engine/render/DrawCollector.h"
#include "engine/render/TextureStore.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

namespace engine {

static constexpr const char* flatVertexSource = R"(#version 300 es
uniform mat4 toClip;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 coverAndHeat;
out vec2 passedUv;
out vec4 ink;
out float white;
void main() {
    gl_Position = toClip * vec4(position, 1.0);
    passedUv = uv;
    ink = vec4(color.rgb, coverAndHeat.x) * color.a;
    white = coverAndHeat.y * color.a;
})";

static std::string FragmentSource(const char* color) {
    return std::string(R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 passedUv;
in vec4 ink;
in float white;
out vec4 result;
void main() {
    vec4 texel = texture(picture, passedUv);
    result = vec4()") +
           color + ", ink.a) * texel.a;\n}";
}

FlatPainter::FlatPainter(TextureStore& textures)
    : textures(textures), blotProgram(flatVertexSource, FragmentSource("ink.rgb + white * texel.r")),
      textureProgram(flatVertexSource, FragmentSource("ink.rgb * texel.rgb")),
      blotToClip(blotProgram.Uniform("toClip")), textureToClip(textureProgram.Uniform("toClip")),
      layout(gl::VertexArray::Make()), vertexBuffer(gl::Buffer::Make()), indexBuffer(gl::Buffer::Make()) {
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    gl::SetVertexField(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, corner.position));
    gl::SetVertexField(1, 2, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, corner.uv));
    gl::SetVertexField(2, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, corner.color));
    gl::SetVertexField(3, 2, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, cover));
}

void FlatPainter::Begin(const Camera& camera) {
    const Transform& place = camera.GetTransform();
    // To an orthographic camera everything looks as from far away.
    const Vector3 eye = place.GetPosition() - place.GetForward() * (camera.orthographic ? 1000.0f : 0.0f);
    view = {eye, place.GetRight(), place.GetUp(), place.GetForward()};
    toClip = camera.GetProjection() * camera.GetWorldToCamera();
}

void FlatPainter::Add(const DrawPart& part) {
    const Look& look = part.look;
    if (look.texture != texture) Flush();
    texture = look.texture;
    corners.clear();
    part.flat->AddQuads(view, corners);
    const float glow = Math::Clamp01(part.flat->glow);
    const Color tint = look.color.WithAlpha(look.color.a * (1 - look.crumbled));
    for (FlatVertex& corner : corners) {
        corner.uv = texture ? Vector2::Scale(corner.uv, look.uvScale) + look.uvOffset
                            : BlotSheet::Place(part.flat->blot, corner.uv);
        if (tint != Color::white) corner.color = tint * corner.color;
        vertices.push_back({corner, Math::Lerp(1, coverOfGlow, glow), std::min(glow * 1.4f, 1.0f)});
    }
}

void FlatPainter::AddShadowBlot(const Vector3& middle, float radius) {
    if (texture) Flush();
    texture = nullptr;
    for (const Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(1, 1)}) {
        const Vector3 position = middle + Vector3(corner.x * 2 - 1, 0, corner.y * 2 - 1) * radius;
        vertices.push_back({{position, BlotSheet::Place(Blot::Glow, corner), Color32(8, 10, 20, 170)}, 1, 0});
    }
}

void FlatPainter::AddNothing(const Ref<Texture>& ofTexture) {
    texture = ofTexture;
    vertices.resize(4);
}

void FlatPainter::Flush() {
    const size_t quads = vertices.size() / 4;
    if (quads == 0) return;
    glBindVertexArray(layout);
    gl::Fill(GL_ARRAY_BUFFER, vertexBuffer, vertices, GL_STREAM_DRAW);
    vertices.clear();
    if (quads > indexedQuads) {
        indexedQuads = quads * 2;
        std::vector<uint32_t> indices;
        for (uint32_t first = 0; first < indexedQuads * 4; first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 2, first + 1, first + 3, first + 2});
        gl::Fill(GL_ELEMENT_ARRAY_BUFFER, indexBuffer, indices, GL_STATIC_DRAW);
    }

    if (!texture && sheet == 0) SendSheet();
    texture ? textures.Bind(texture) : glBindTexture(GL_TEXTURE_2D, sheet);
    (texture ? textureProgram : blotProgram).Use();
    glUniformMatrix4fv(texture ? textureToClip : blotToClip, 1, GL_FALSE, toClip.m.data());
    glDisable(GL_CULL_FACE);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(quads * 6), GL_UNSIGNED_INT, nullptr);
}

// Without smaller copies: the blots are soft, and reading two of them costs twice as much.
void FlatPainter::SendSheet() {
    sheet = gl::MakeTexture(GL_RGBA8, BlotSheet::size, BlotSheet::size, GL_LINEAR);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, BlotSheet::size, BlotSheet::size, GL_RGBA, GL_UNSIGNED_BYTE,
                    BlotSheet::Paint().data());
}

}  // namespace engine
