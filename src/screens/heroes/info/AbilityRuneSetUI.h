#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "ui/widgets/UIAssetIcon.h"

namespace engine {
class Text;
}

class AlignUI_IconText;
struct ProgramSkillScript;

// A line that tells what a set of runes gives: a skill, or an ability, or nothing while none is worn.
class AbilityRuneSetUI : public Component {
    DESCRIBED_COMPONENT
public:
    void InitRuneAbility();  // none is worn
    void SetAbilityRune(const std::string& skillName, const DataRef<ProgramSkillScript>& skill,
                        const std::string& iconPath);
    void SetAbilityText(GDE_AbilityType type, float bonus);
    void LoadAssetIcon(UIAssetIcon::IconType type, const std::string& path);

    Ref<Text> AbilityUnEquipText;  // the scene writes a text key into it
    Ref<Text> AbilityEquipText;
    Ref<UIAssetIcon> assetIcon;
    Ref<AlignUI_IconText> alignIconText;
    std::vector<Ref<SceneObject>> TypeAbility;  // the looks without a rune and with one
    DataRef<ProgramSkillScript> skillInfo;

protected:
    void OnCreate() override;

private:
    void ShowLook(bool isWorn);

    std::string InitTypeOneText;
};
