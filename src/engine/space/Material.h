#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"

namespace engine {

class Shader;
class Texture;

struct MaterialNumber {
    DESCRIBED_RECORD
    std::string property;
    float value = 0;
};
struct MaterialColor {
    DESCRIBED_RECORD
    std::string property;
    Color value;
};
struct MaterialTexture {
    DESCRIBED_RECORD
    std::string property;
    Ref<Texture> value;
    Vector2 offset;
    Vector2 scale{1, 1};
};

// How a surface looks: a shader, its switched-on keywords, and values by the shader's property names. The
// usual ones are "_Color" and "_MainTex". Values that nobody set read as 0, white, or no texture. Properties
// can also be named by the numbers of Shader::PropertyId.
class Material final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<Material> Create(const Ref<Shader>& shader);
    static Ref<Material> Copy(const Ref<Material>& source);  // of the same name

    // The material keeps its values and keywords.
    Ref<Shader> shader;
    std::vector<std::string> keywords;
    std::vector<MaterialNumber> numbers;
    std::vector<MaterialColor> colors;
    std::vector<MaterialTexture> textures;

    void EnableKeyword(const std::string& keyword);
    void DisableKeyword(std::string_view keyword);
    void SetKeyword(const std::string& keyword, bool on);
    bool IsKeywordEnabled(std::string_view keyword) const;  // its own

    // Whether the shader names it, or the material holds a value for it.
    bool HasProperty(std::string_view property) const;
    float GetFloat(std::string_view property) const;
    void SetFloat(std::string_view property, float value);
    Color GetColor(std::string_view property = "_Color") const;
    void SetColor(std::string_view property, const Color& value);
    Ref<Texture> GetTexture(std::string_view property = "_MainTex") const;
    void SetTexture(std::string_view property, const Ref<Texture>& value);
    Vector2 GetTextureOffset(std::string_view property = "_MainTex") const;
    void SetTextureOffset(std::string_view property, Vector2 offset);
    Vector2 GetTextureScale(std::string_view property = "_MainTex") const;
    void SetTextureScale(std::string_view property, Vector2 scale);

    bool HasProperty(int32_t id) const;
    float GetFloat(int32_t id) const;
    void SetFloat(int32_t id, float value);
    Color GetColor(int32_t id) const;
    void SetColor(int32_t id, const Color& value);
    void SetTexture(int32_t id, const Ref<Texture>& value);
};

}  // namespace engine
