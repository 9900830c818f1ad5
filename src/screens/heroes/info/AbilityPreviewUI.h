#pragma once

#include <string>
#include <vector>

#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "roster/AbilityTypes.h"
#include "screens/heroes/HeroScreenTypes.h"

namespace engine {
class Text;
}

class LobbyActor;
class TooltipData_Desc;

// A line of a hero's status: the name of an ability, its value, and perhaps a value to come. The scene says which
// ability, and how its number is written. The name depends on the class of the hero whom the lobby has in focus.
class AbilityPreviewUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetAbility(float curr, float prev);
    void SetAbilityWithDetail(float total, int32_t added);
    void InitAblityType();  // name, colour and tooltip
    std::string GetAbilityNameKey() const { return EnumText(prevAbilType); }
    std::string ConvertToString(float value) const;

    PreviewAbilType prevAbilType{};
    NumberViewType numberViewType{};
    bool IsPercentType = false;
    bool ShowPlus = false;
    bool ShowMinus = false;
    Ref<Text> txtAbilityName;
    Ref<Text> txtCurrentAbility;
    Ref<Text> txtPreviewAbility;
    Color mainAbilityColor = Color::white;
    Ref<TooltipData_Desc> tooltipData;
    std::string param;  // of the tooltip's text
};

// A page of such lines.
class AbilityPreviewGroup : public Component {
    DESCRIBED_COMPONENT
public:
    using Lines = std::vector<Ref<AbilityPreviewUI>>;

    void InitAbility(const Ref<LobbyActor>& actor) { Fill(_abilityPreviewArray, actor); }
    static void Fill(const Lines& lines, const Ref<LobbyActor>& actor);

    Lines _abilityPreviewArray;
};

// A name and two whole numbers, as they are given.
class AbilityPreview : public Component {
    DESCRIBED_COMPONENT
public:
    void SetAbility(const std::string& name, int32_t curr, int32_t prev);

    Ref<Text> txtAbilityName;
    Ref<Text> txtCurrentAbility;
    Ref<Text> txtPreviewAbility;
};

// Tells which ability its object stands for.
class AbilityTypeValue : public Component {
    DESCRIBED_COMPONENT
public:
    static bool IsValid(GDE_AbilityType type) {
        return type > GDE_AbilityType::None && type < GDE_AbilityType::End;
    }

    GDE_AbilityType abilityType{};
};
