#include "screens/heroes/info/AbilityRuneSetUI.h"

#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/AlignUI.h"

DESCRIBE_COMPONENT(AbilityRuneSetUI, Component,
                   FIELDS(AbilityUnEquipText, AbilityEquipText, assetIcon, alignIconText, TypeAbility))

void AbilityRuneSetUI::OnCreate() {
    if (AbilityUnEquipText) InitTypeOneText = AbilityUnEquipText->GetText();
}

void AbilityRuneSetUI::InitRuneAbility() {
    if (!AbilityUnEquipText || InitTypeOneText.empty()) return;
    ShowLook(false);
    AbilityUnEquipText->SetText("<color=#8E7B6CFF>" + Localized(std::string(Trimmed(InitTypeOneText))) +
                                "</color>");
}

void AbilityRuneSetUI::SetAbilityRune(const std::string& skillName, const DataRef<ProgramSkillScript>& skill,
                                      const std::string& iconPath) {
    skillInfo = skill;
    ShowLook(true);
    Helper_UI::Write(AbilityEquipText, skillName);
    LoadAssetIcon(UIAssetIcon::IconType::Rune, iconPath);
    if (alignIconText && AbilityEquipText)
        alignIconText->AlignIconText(AbilityEquipText->GetPreferredWidth());
}

void AbilityRuneSetUI::SetAbilityText(GDE_AbilityType type, float bonus) {
    ShowLook(true);
    Helper_UI::Write(AbilityEquipText, FormatText("<color=#D1FF00FF>{0} +{1}%</color>",
                                                  Localized("ability_" + EnumText(type)), bonus));
}

void AbilityRuneSetUI::LoadAssetIcon(UIAssetIcon::IconType type, const std::string& path) {
    if (!assetIcon) return;
    assetIcon->iconType = type;
    assetIcon->LoadImage(path, true);
}

void AbilityRuneSetUI::ShowLook(bool isWorn) {
    for (size_t i = 0; i < TypeAbility.size(); ++i) Helper_UI::SetActive(TypeAbility[i], (i == 1) == isWorn);
}
