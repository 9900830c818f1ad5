/*
 * Stores a material's values in vectors of named entries, one vector each for numbers, colours and
 * textures, and searches them from the front. Getters use Find and fall back to a default without
 * storing it; setters use FindOrAdd, so the first write makes the entry. The overloads that take a
 * number look up its name and then do the same.
 */
#include "engine/space/Material.h"

#include <algorithm>

#include "engine/space/Shader.h"
#include "engine/space/Texture.h"

namespace engine {

DESCRIBE(MaterialNumber, property, value)
DESCRIBE(MaterialColor, property, value)
DESCRIBE(MaterialTexture, property, value, offset, scale)
DESCRIBE_OBJECT(Material, Asset, shader, keywords, numbers, colors, textures)

namespace {

// The pointer goes into the vector, so it holds only until entries are added or removed. If a name
// occurs twice, the first entry counts, here and in FindOrAdd.
template <class Entry> const Entry* Find(const std::vector<Entry>& entries, std::string_view property) {
    for (const Entry& entry : entries)
        if (entry.property == property) return &entry;
    return nullptr;
}

template <class Entry> Entry& FindOrAdd(std::vector<Entry>& entries, std::string_view property) {
    for (Entry& entry : entries)
        if (entry.property == property) return entry;
    // The other fields keep their defaults: an entry made by SetTextureOffset has no texture yet
    // and a scale of 1.
    Entry& entry = entries.emplace_back();
    entry.property = property;
    return entry;
}

}  // namespace

Ref<Material> Material::Create(const Ref<Shader>& shader) {
    Material* material = new Material();
    material->shader = shader;
    return material;
}

// The entries are copied, so setting a value on the copy leaves the source as it was; the shader
// and the textures themselves are shared. The source must not be null.
Ref<Material> Material::Copy(const Ref<Material>& source) {
    Material* copy = new Material();
    copy->name = source->name;
    copy->shader = source->shader;
    copy->keywords = source->keywords;
    copy->numbers = source->numbers;
    copy->colors = source->colors;
    copy->textures = source->textures;
    return copy;
}

void Material::EnableKeyword(const std::string& keyword) {
    if (!IsKeywordEnabled(keyword)) keywords.push_back(keyword);
}
// Removes every equal entry, so it also works if the public list was filled with duplicates.
void Material::DisableKeyword(std::string_view keyword) { std::erase(keywords, keyword); }
void Material::SetKeyword(const std::string& keyword, bool on) {
    if (on)
        EnableKeyword(keyword);
    else
        DisableKeyword(keyword);
}
bool Material::IsKeywordEnabled(std::string_view keyword) const {
    return std::find(keywords.begin(), keywords.end(), keyword) != keywords.end();
}

// Can be true while a getter still returns its default: if the shader names a colour that nobody
// set, GetColor gives white. An entry that holds a null texture counts, too.
bool Material::HasProperty(std::string_view property) const {
    return (shader && shader->HasProperty(property)) || Find(numbers, property) != nullptr ||
           Find(colors, property) != nullptr || Find(textures, property) != nullptr;
}

// Looks among the numbers only; a colour stored under the same name is not found and the result is
// 0.
float Material::GetFloat(std::string_view property) const {
    const MaterialNumber* entry = Find(numbers, property);
    return entry == nullptr ? 0 : entry->value;
}
void Material::SetFloat(std::string_view property, float value) {
    FindOrAdd(numbers, property).value = value;
}

Color Material::GetColor(std::string_view property) const {
    const MaterialColor* entry = Find(colors, property);
    return entry == nullptr ? Color::white : entry->value;
}
void Material::SetColor(std::string_view property, const Color& value) {
    FindOrAdd(colors, property).value = value;
}

// Null means either that there is no entry or that the entry has no texture.
Ref<Texture> Material::GetTexture(std::string_view property) const {
    const MaterialTexture* entry = Find(textures, property);
    return entry == nullptr ? nullptr : entry->value;
}
void Material::SetTexture(std::string_view property, const Ref<Texture>& value) {
    FindOrAdd(textures, property).value = value;
}

Vector2 Material::GetTextureOffset(std::string_view property) const {
    const MaterialTexture* entry = Find(textures, property);
    return entry == nullptr ? Vector2::zero : entry->offset;
}
void Material::SetTextureOffset(std::string_view property, Vector2 offset) {
    FindOrAdd(textures, property).offset = offset;
}
Vector2 Material::GetTextureScale(std::string_view property) const {
    const MaterialTexture* entry = Find(textures, property);
    return entry == nullptr ? Vector2::one : entry->scale;
}
void Material::SetTextureScale(std::string_view property, Vector2 scale) {
    FindOrAdd(textures, property).scale = scale;
}

bool Material::HasProperty(int32_t id) const { return HasProperty(Shader::PropertyName(id)); }
float Material::GetFloat(int32_t id) const { return GetFloat(Shader::PropertyName(id)); }
void Material::SetFloat(int32_t id, float value) { SetFloat(Shader::PropertyName(id), value); }
Color Material::GetColor(int32_t id) const { return GetColor(Shader::PropertyName(id)); }
void Material::SetColor(int32_t id, const Color& value) { SetColor(Shader::PropertyName(id), value); }
void Material::SetTexture(int32_t id, const Ref<Texture>& value) {
    SetTexture(Shader::PropertyName(id), value);
}

}  // namespace engine
