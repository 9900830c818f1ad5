#include "engine/render/WorldPainter.h"

#include <algorithm>
#include <cstddef>

#include "engine/SceneObject.h"
#include "engine/Transform.h"
#include "engine/render/TextureStore.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Lighting.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/Quality.h"
#include "engine/space/Renderer.h"
#include "engine/space/Shader.h"
#include "engine/space/SkinnedMeshRenderer.h"

namespace engine {

static constexpr size_t maxBones = 256;  // what every driver has room for in one block
static constexpr int32_t maxLights = 8;

static constexpr const char* vertexSource = R"(#version 300 es
layout(std140) uniform Bones { mat4 bones[256]; };
uniform mat4 toClip;
uniform mat4 toShadow;
uniform float shadowOffset;
uniform vec2 uvOffset;
uniform vec2 uvScale;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;
layout(location = 4) in uint bone;
out vec3 worldPosition;
out vec3 worldNormal;
out vec3 shadowPosition;
out vec2 passedUv;
out vec4 passedColor;
void main() {
    mat4 toWorld = bones[min(bone, 255u)];
    vec4 world = toWorld * vec4(position, 1.0);
    worldPosition = world.xyz;
    worldNormal = transpose(inverse(mat3(toWorld))) * normal;
    // A little above the surface, or it would shade itself.
    vec3 shaded = world.xyz + normalize(worldNormal) * shadowOffset;
    shadowPosition = (toShadow * vec4(shaded, 1.0)).xyz * 0.5 + 0.5;
    passedUv = uv * uvScale + uvOffset;
    passedColor = color;
    gl_Position = toClip * world;
})";

static constexpr const char* fragmentSource = R"(#version 300 es
precision highp float;
precision highp sampler2DShadow;
struct Light {
    vec3 position;
    vec3 direction;    // in which it shines
    vec3 color;
    float range;       // 0: directional
    float coneCosine;  // -1: all round
};
uniform Light lights[8];
uniform int lightCount;
uniform vec3 ambient;
uniform vec3 eye;
uniform vec4 surfaceColor;
uniform sampler2D picture;
uniform sampler2DShadow shadow;
uniform float shadowStrength;
uniform int shadowLight;
uniform bool isLit;
in vec3 worldPosition;
in vec3 worldNormal;
in vec3 shadowPosition;
in vec2 passedUv;
in vec4 passedColor;
out vec4 result;

float LitPart() {
    if (any(lessThan(shadowPosition, vec3(0.0))) || any(greaterThan(shadowPosition, vec3(1.0)))) return 1.0;
    vec2 texel = 1.0 / vec2(textureSize(shadow, 0));
    float sum = 0.0;
    for (int y = -2; y <= 2; ++y)
        for (int x = -2; x <= 2; ++x)
            sum += texture(shadow, vec3(shadowPosition.xy + vec2(x, y) * texel, shadowPosition.z));
    return mix(1.0, sum / 25.0, shadowStrength);
}

void main() {
    vec4 base = texture(picture, passedUv) * passedColor * surfaceColor;
    if (!isLit) {
        result = base;
        return;
    }
    vec3 normal = normalize(worldNormal);
    vec3 toEye = normalize(eye - worldPosition);
    // The sky gives more than the ground.
    vec3 light = ambient * mix(0.7, 1.2, normal.y * 0.5 + 0.5);
    vec3 gloss = vec3(0.0);
    for (int i = 0; i < lightCount; ++i) {
        vec3 toLight = -lights[i].direction;
        float strength = 1.0;
        if (lights[i].range > 0.0) {
            vec3 way = lights[i].position - worldPosition;
            float part = length(way) / lights[i].range;
            toLight = normalize(way);
            strength = pow(clamp(1.0 - part * part, 0.0, 1.0), 2.0);
            float cosine = dot(-toLight, lights[i].direction);
            strength *= smoothstep(lights[i].coneCosine, mix(lights[i].coneCosine, 1.0, 0.3) + 0.0001, cosine + 0.0001);
        }
        if (i == shadowLight) strength *= LitPart();
        // Light bends a little round the edges, which keeps simple shapes soft.
        float facing = clamp((dot(normal, toLight) + 0.25) / 1.25, 0.0, 1.0);
        light += lights[i].color * strength * facing;
        gloss += lights[i].color * strength * 0.12 * pow(max(dot(normal, normalize(toLight + toEye)), 0.0), 32.0);
    }
    result = vec4(base.rgb * light + gloss, base.a);
})";

static constexpr const char* shadowVertexSource = R"(#version 300 es
layout(std140) uniform Bones { mat4 bones[256]; };
uniform mat4 toShadow;
layout(location = 0) in vec3 position;
layout(location = 4) in uint bone;
void main() { gl_Position = toShadow * bones[min(bone, 255u)] * vec4(position, 1.0); })";

static constexpr const char* shadowFragmentSource = R"(#version 300 es
void main() {})";

WorldPainter::WorldPainter(TextureStore& textures)
    : textures(textures), program(vertexSource, fragmentSource),
      shadowProgram(shadowVertexSource, shadowFragmentSource), bones(gl::Buffer::Make()) {
    glBindBuffer(GL_UNIFORM_BUFFER, bones);
    glBufferData(GL_UNIFORM_BUFFER, maxBones * sizeof(Matrix4), nullptr, GL_DYNAMIC_DRAW);
    program.Use();
    glUniform1i(program.Uniform("shadow"), 1);
}

static bool IsUnlit(const Ref<Material>& material) {
    return material && material->shader && material->shader->name.find("Unlit") != std::string::npos;
}

static bool IsInMask(const Component& component, int32_t layerMask) {
    const int32_t layer = component.GetObject()->layer;
    return layer < 0 || layer > 31 || (static_cast<uint32_t>(layerMask) >> layer & 1) != 0;
}

std::vector<WorldPainter::Part> WorldPainter::CollectParts(const Camera& camera) const {
    std::vector<Part> parts;
    const Vector3 eye = camera.GetTransform().GetPosition();
    const Vector3 forward = camera.GetTransform().GetForward();
    for (const Ref<Renderer>& renderer : Renderer::AllActive()) {
        if (!renderer || !renderer->mesh || !IsInMask(*renderer, camera.layerMask)) continue;
        const std::vector<Ref<Material>>& materials = renderer->GetSharedMaterials();
        const float distance = Vector3::Dot(renderer->GetWorldBounds().center - eye, forward);
        for (int32_t slot = 0; slot < renderer->mesh->GetSlotCount(); ++slot) {
            Ref<Material> material = static_cast<size_t>(slot) < materials.size() ? materials[slot] : nullptr;
            const bool isSolid = !material || material->GetColor().a >= 1;
            parts.push_back({renderer, material, slot, distance, isSolid});
        }
    }
    // Solid ones first; the others from back to front.
    std::stable_sort(parts.begin(), parts.end(), [](const Part& a, const Part& b) {
        if (a.isSolid != b.isSolid) return a.isSolid;
        return !a.isSolid && a.distance > b.distance;
    });
    return parts;
}

// ---- Shadows ----

static Ref<Light> FindShadowLight(const Camera& camera) {
    if (Quality::GetShadows() == ShadowMode::None) return nullptr;
    for (const Ref<Light>& light : Light::AllActive())
        if (light && light->kind == LightKind::Directional && light->castsShadows &&
            (light->layerMask & camera.layerMask))
            return light;
    return nullptr;
}

static int32_t PixelsOf(ShadowResolution resolution) { return 512 << static_cast<int32_t>(resolution); }

std::optional<WorldPainter::Shadow> WorldPainter::PaintShadows(const std::vector<Part>& parts,
                                                               const Camera& camera) {
    const Ref<Light> light = FindShadowLight(camera);
    if (!light) return std::nullopt;

    // The shadow's picture just holds everything near that can throw or catch one, as the light sees it.
    const Matrix4 toLight =
        Matrix4::Placement(Vector3::zero, light->GetTransform().GetRotation(), Vector3::one).Inverse();
    const Vector3 eye = camera.GetTransform().GetPosition();
    const float reach = Quality::GetShadowDistance();
    std::optional<Bounds> seen;
    for (const Part& part : parts) {
        const Bounds bounds = part.renderer->GetWorldBounds();
        if (Vector3::Distance(bounds.ClosestPoint(eye), eye) > reach) continue;
        const Vector3 min = Vector3::Max(bounds.Min(), eye - Vector3::one * reach);
        const Vector3 max = Vector3::Min(bounds.Max(), eye + Vector3::one * reach);
        for (int corner = 0; corner < 8; ++corner) {
            const Vector3 point = toLight.MultiplyPoint(
                Vector3(corner & 1 ? min.x : max.x, corner & 2 ? min.y : max.y, corner & 4 ? min.z : max.z));
            if (seen)
                seen->Encapsulate(point);
            else
                seen = Bounds{point, Vector3::one * 0.01f};
        }
    }
    if (!seen) return std::nullopt;
    const Vector3 min = seen->Min();
    const Vector3 max = seen->Max();
    const Matrix4 toShadow = Matrix4::Orthographic(min.x, max.x, min.y, max.y, min.z, max.z) * toLight;

    GLint surface = 0;
    GLint viewport[4];
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &surface);
    glGetIntegerv(GL_VIEWPORT, viewport);
    glActiveTexture(GL_TEXTURE1);
    if (const int32_t size = PixelsOf(Quality::GetShadowResolution()); size != shadowSize) {
        shadowSize = size;
        shadow = gl::Texture::Make();
        glBindTexture(GL_TEXTURE_2D, shadow);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, size, size);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        shadowSurface = gl::Framebuffer::Make();
        glBindFramebuffer(GL_FRAMEBUFFER, shadowSurface);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadow, 0);
    }
    glBindTexture(GL_TEXTURE_2D, 0);  // it cannot be read while it is drawn
    glActiveTexture(GL_TEXTURE0);

    glBindFramebuffer(GL_FRAMEBUFFER, shadowSurface);
    glViewport(0, 0, shadowSize, shadowSize);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1, 1);
    shadowProgram.Use();
    glUniformMatrix4fv(shadowProgram.Uniform("toShadow"), 1, GL_FALSE, toShadow.m.data());
    for (const Part& part : parts)
        if (part.isSolid && part.renderer->castsShadows && !IsUnlit(part.material)) DrawPart(part);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(surface));
    glViewport(viewport[0], viewport[1], viewport[2], viewport[3]);
    const float pixel = std::max(max.x - min.x, max.y - min.y) / static_cast<float>(shadowSize);
    return Shadow{toShadow, pixel * 2};
}

// ---- Light ----

static void SetColor(GLint uniform, const Color& color, float factor) {
    glUniform3f(uniform, color.r * factor, color.g * factor, color.b * factor);
}

static void SetVector(GLint uniform, const Vector3& value) {
    glUniform3f(uniform, value.x, value.y, value.z);
}

void WorldPainter::SetLights(const Camera& camera, bool hasShadows) {
    const Ref<Light> shadowLight = hasShadows ? FindShadowLight(camera) : nullptr;
    int32_t count = 0;
    int32_t shadowIndex = -1;
    for (const Ref<Light>& light : Light::AllActive()) {
        if (!light || (light->layerMask & camera.layerMask) == 0 || count == maxLights) continue;
        const auto uniform = [&](const char* field) {
            return program.Uniform(("lights[" + std::to_string(count) + "]." + field).c_str());
        };
        SetVector(uniform("position"), light->GetTransform().GetPosition());
        SetVector(uniform("direction"), light->GetTransform().GetForward());
        SetColor(uniform("color"), light->color, light->intensity);
        glUniform1f(uniform("range"),
                    light->kind == LightKind::Directional ? 0 : std::max(light->range, 0.001f));
        const float halfCone = light->spotAngle * 0.5f * 3.14159265f / 180;
        glUniform1f(uniform("coneCosine"), light->kind == LightKind::Spot ? std::cos(halfCone) : -2.0f);
        if (light == shadowLight) shadowIndex = count;
        ++count;
    }
    glUniform1i(program.Uniform("lightCount"), count);
    glUniform1i(program.Uniform("shadowLight"), shadowIndex);
    SetColor(program.Uniform("ambient"), Lighting::GetAmbientColor(), Lighting::GetAmbientIntensity());
    SetVector(program.Uniform("eye"), camera.GetTransform().GetPosition());
}

// ---- Meshes ----

void WorldPainter::Paint(const Camera& camera) {
    const std::vector<Part> parts = CollectParts(camera);
    if (parts.empty()) return;
    glDisable(GL_BLEND);
    const std::optional<Shadow> shadows = PaintShadows(parts, camera);

    const Matrix4 toClip = camera.GetProjection() * camera.GetWorldToCamera();
    program.Use();
    glUniformMatrix4fv(program.Uniform("toClip"), 1, GL_FALSE, toClip.m.data());
    SetLights(camera, shadows.has_value());
    if (shadows) {
        glUniformMatrix4fv(program.Uniform("toShadow"), 1, GL_FALSE, shadows->fromWorld.m.data());
        glUniform1f(program.Uniform("shadowOffset"), shadows->offset);
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, shadow);
        glActiveTexture(GL_TEXTURE0);
    }

    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    for (const Part& part : parts) {
        const Ref<Material>& material = part.material;
        const Color color = material ? material->GetColor() : Color::white;
        const Vector2 offset = material ? material->GetTextureOffset() : Vector2(0, 0);
        const Vector2 scale = material ? material->GetTextureScale() : Vector2(1, 1);
        glUniform4f(program.Uniform("surfaceColor"), color.r, color.g, color.b, color.a);
        glUniform2f(program.Uniform("uvOffset"), offset.x, offset.y);
        glUniform2f(program.Uniform("uvScale"), scale.x, scale.y);
        glUniform1i(program.Uniform("isLit"), !IsUnlit(material));
        glUniform1f(program.Uniform("shadowStrength"), part.renderer->receivesShadows ? 0.75f : 0.0f);
        textures.Bind(material ? material->GetTexture() : nullptr);
        glDepthMask(part.isSolid);
        if (part.isSolid)
            glDisable(GL_BLEND);
        else
            glEnable(GL_BLEND);
        DrawPart(part);
    }
    glDepthMask(GL_TRUE);
    glBindVertexArray(0);
}

void WorldPainter::DrawPart(const Part& part) {
    const MeshCopy& copy = CopyOf(part.renderer->mesh);
    const GLsizei begin = part.slot == 0 ? 0 : copy.slotEnds[part.slot - 1];
    const GLsizei count = copy.slotEnds[part.slot] - begin;
    if (count == 0) return;
    PlaceBones(*part.renderer);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(begin * sizeof(uint32_t)));
}

// A rigid mesh has one bone: its renderer's own place.
void WorldPainter::PlaceBones(Renderer& renderer) {
    const size_t count = std::clamp<size_t>(renderer.mesh->GetBones().size(), 1, maxBones);
    std::vector<Matrix4> places(count, renderer.GetTransform().GetLocalToWorld());
    if (auto* skinned = dynamic_cast<SkinnedMeshRenderer*>(&renderer); skinned != nullptr) {
        const std::vector<Ref<Transform>>& found = skinned->GetBones();
        for (size_t i = 0; i < std::min(count, found.size()); ++i)
            if (found[i]) places[i] = found[i]->GetLocalToWorld();
    }
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, bones);
    glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(count * sizeof(Matrix4)), places.data());
    // A mirrored object turns its triangles round.
    const Matrix4& place = places.front();
    const bool isMirrored =
        Vector3::Dot(Vector3::Cross(place.Column(0), place.Column(1)), place.Column(2)) < 0;
    glFrontFace(isMirrored ? GL_CCW : GL_CW);
}

WorldPainter::MeshCopy& WorldPainter::CopyOf(const Ref<Mesh>& mesh) {
    MeshCopy& copy = meshes[mesh.GetId()];
    const bool isNew = copy.layout == 0;
    if (isNew) {
        copy.source = mesh;
        copy.layout = gl::VertexArray::Make();
        copy.vertices = gl::Buffer::Make();
        copy.indices = gl::Buffer::Make();
    }
    glBindVertexArray(copy.layout);
    if (!isNew && copy.revision == mesh->GetRevision()) return copy;
    copy.revision = mesh->GetRevision();

    const std::vector<MeshVertex>& vertices = mesh->GetVertices();
    glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(MeshVertex)),
                 vertices.data(), GL_STATIC_DRAW);
    std::vector<uint32_t> indices;
    copy.slotEnds.clear();
    for (int32_t slot = 0; slot < mesh->GetSlotCount(); ++slot) {
        const std::vector<uint32_t>& more = mesh->GetIndices(slot);
        indices.insert(indices.end(), more.begin(), more.end());
        copy.slotEnds.push_back(static_cast<GLsizei>(indices.size()));
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)),
                 indices.data(), GL_STATIC_DRAW);
    if (!isNew) return copy;

    const auto field = [](GLuint index, GLint count, GLenum type, GLboolean normalized, size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, count, type, normalized, sizeof(MeshVertex),
                              reinterpret_cast<const void*>(offset));
    };
    field(0, 3, GL_FLOAT, GL_FALSE, offsetof(MeshVertex, position));
    field(1, 3, GL_FLOAT, GL_FALSE, offsetof(MeshVertex, normal));
    field(2, 2, GL_FLOAT, GL_FALSE, offsetof(MeshVertex, uv));
    field(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(MeshVertex, color));
    glEnableVertexAttribArray(4);
    glVertexAttribIPointer(4, 1, GL_UNSIGNED_INT, sizeof(MeshVertex),
                           reinterpret_cast<const void*>(offsetof(MeshVertex, bone)));
    return copy;
}

void WorldPainter::DropUnused() {
    std::erase_if(meshes, [](const auto& entry) { return !entry.second.source; });
}

}  // namespace engine
