#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/math/Color.h"

namespace engine {

// How meshes are drawn. All kinds show "_Color" and "_MainTex", and with the keyword "_DISSOLVE_ON" they
// crumble away as "_Dissolve" goes from 0 to 1. Colours that are not solid let through what lies behind.
//   Lit     scenery; "_AlphaValue", where the material has it, fades it
//   Figure  has a dark outline and light along its rim ("_RimColor"). By keywords it flashes ("_IS_ACTOR_STRUCK":
//           "_StruckAmount", "_StruckColor"), burns away ("_IS_ACTOR_ASH": "_AshVal"), is dyed ("_COLOR_VARIATION":
//           "_VarColor") and dimmed ("_ACTOR_COLOR_FACTOR_": "_ActorColorFactor"). Without "_IS_ACTOR_AMBIENT" it
//           stays bright when the scene goes dark. A "_Color" other than white dyes it, over any other dye.
//   Unlit   see-through, from both sides, and without light; "_TintColor" and "_ShadowColor" count too
//   Glow    the same, but it adds light to what lies behind
DESCRIBED_ENUM(ShaderKind, uint8_t, Lit, Figure, Unlit, Glow)

// A way to draw. It says which properties its materials have. Keywords and the level of detail for all
// shaders together are kept here too.
class Shader final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<Shader> Create(std::string name, std::vector<std::string> properties = {});

    std::vector<std::string> properties;
    ShaderKind kind = ShaderKind::Lit;
    Color outline = Color::clear;  // of figures: in place of the dark one
    float rim = 0;                 // of figures: how much more light lies along the rim
    // For passes over a camera's picture: lines of GLSL ES 3 that declare the properties which they use as
    // uniforms (float, vec4, sampler2D) and define `vec4 Shade(vec2 uv)`. "_MainTex" is already declared,
    // `_Depth` may be for the camera's depths, and the material's keywords are defined.
    std::vector<std::string> code;
    int32_t levelOfDetail = 0;  // not drawn, or drawn by a simpler one, above the maximum
    bool isSupported = true;

    bool HasProperty(std::string_view property) const;

    // Numbers that stand for property names for the whole run of the program.
    static int32_t PropertyId(std::string_view property);
    static const std::string& PropertyName(int32_t id);

    // For all materials, besides their own keywords.
    static void EnableKeyword(const std::string& keyword);
    static void DisableKeyword(const std::string& keyword);
    static bool IsKeywordEnabled(std::string_view keyword);
    static int32_t GetMaximumLevelOfDetail();
    static void SetMaximumLevelOfDetail(int32_t level);
};

}  // namespace engine
