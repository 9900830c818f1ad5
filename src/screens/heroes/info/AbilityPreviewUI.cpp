#include "screens/heroes/info/AbilityPreviewUI.h"

#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyActor.h"
#include "net/account/Helper_Account.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"

DESCRIBE_COMPONENT(AbilityPreviewUI, Component,
                   FIELDS(prevAbilType, numberViewType, IsPercentType, ShowPlus, ShowMinus, txtAbilityName,
                          txtCurrentAbility, txtPreviewAbility, mainAbilityColor, tooltipData))
DESCRIBE_COMPONENT(AbilityPreviewGroup, Component, FIELDS(_abilityPreviewArray))
DESCRIBE_COMPONENT(AbilityPreview, Component, FIELDS(txtAbilityName, txtCurrentAbility, txtPreviewAbility))
DESCRIBE_COMPONENT(AbilityTypeValue, Component, FIELDS(abilityType))

static DataRef<GDS_ActorClassDefine> ClassInFocus() {
    const Ref<LobbyActor> hero =
        LobbyMgr::IsInLobby() ? LobbyMgr::Instance()->curLobby()->curSelectActor : nullptr;
    if (!hero || !hero->actorScript) return nullptr;
    return GameDB::Instance()->GetActorClassDefine(hero->actorScript->ActorClassType);
}

void AbilityPreviewUI::SetAbility(float curr, float prev) {
    InitAblityType();
    Helper_UI::Write(txtCurrentAbility, ConvertToString(curr));
    Helper_UI::Write(txtPreviewAbility, ConvertToString(prev));
}

void AbilityPreviewUI::SetAbilityWithDetail(float total, int32_t added) {
    std::string text = ConvertToString(total);
    if (added != 0) text += " <color=#D1FF00FF>(+" + ConvertToString(static_cast<float>(added)) + ")</color>";
    Helper_UI::Write(txtCurrentAbility, text);
}

void AbilityPreviewUI::InitAblityType() {
    if (!txtAbilityName) return;
    txtAbilityName->SetColor(Color::white);
    const Ref<LocalizeString> label = txtAbilityName->GetComponent<LocalizeString>();
    if (!label) return;

    std::string key;
    if (const DataRef<GDS_ActorClassDefine> heroClass = ClassInFocus()) {
        const std::string resource = EnumText(heroClass->SkillResourceType);
        key = prevAbilType == PreviewAbilType::SkillResource ? resource : GetAbilityNameKey();
        if (prevAbilType == PreviewAbilType::RatioResourceReduction) param = resource;
        if (key == EnumText(heroClass->PrimaryAbilityType)) txtAbilityName->SetColor(mainAbilityColor);
    }
    Helper_UI::SetKey(label, key);
    if (tooltipData)
        tooltipData->SetData(key + "_desc", key, nullptr, {param.empty() ? param : Localized(param)});
}

std::string AbilityPreviewUI::ConvertToString(float value) const {
    std::string text;
    switch (numberViewType) {
        case NumberViewType::Integer:
            text = Helper_Account::ConvertGoodsNumber(Math::RoundToInt(value));
            break;
        case NumberViewType::One_decimal_point: text = FormatFloat(value, "0.0"); break;
        case NumberViewType::Two_decimal_point: text = FormatFloat(value, "0.00"); break;
        case NumberViewType::Three_decimal_point: text = FormatFloat(value, "0.000"); break;
    }
    if (IsPercentType) text += "%";
    if (ShowPlus && value != 0) text = "+" + text;
    if (ShowMinus && value != 0) text = "-" + text;
    return text;
}

void AbilityPreviewGroup::Fill(const Lines& lines, const Ref<LobbyActor>& actor) {
    if (!actor || !actor->status()) return;
    for (const Ref<AbilityPreviewUI>& line : lines)
        if (line) line->SetAbility(actor->status()->GetPreviewAbility(line->prevAbilType, 0), 0);
}

void AbilityPreview::SetAbility(const std::string& name, int32_t curr, int32_t prev) {
    Helper_UI::Write(txtAbilityName, name);
    Helper_UI::Write(txtCurrentAbility, std::to_string(curr));
    Helper_UI::Write(txtPreviewAbility, std::to_string(prev));
}
