#include "meta/rewards/RewardTypeUI.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(RewardTypeUI, Component, FIELDS(rewardTypeImage, rewardText, rewardTypeSpriteList))

void RewardTypeUI::Init(GDE_RewardType type, int32_t value) {
    if (rewardTypeImage && rewardTypeSpriteList)
        rewardTypeImage->SetSprite(rewardTypeSpriteList->GetSprite(ToInt(type)));
    Helper_UI::SetActive(rewardText, value >= 0);
    if (rewardText && value >= 0) {
        rewardText->SetText(Helper_Account::ConvertGoodsNumber(value));
        rewardText->SetRich(rewardText->GetText().find("color") != std::string::npos);
    }
    SetTooltip(type);
}

void RewardTypeUI::SetTooltip(GDE_RewardType type) {
    if (const Ref<TooltipData_Desc> data = GetComponent<TooltipData_Desc>())
        data->SetData(EnumText(type), GetRewardTooltipKey(type), nullptr, {});
}

void RewardTypeUI::Clear() {
    if (rewardTypeImage) rewardTypeImage->SetSprite(nullptr);
    Helper_UI::Write(rewardText, "");
}

std::string RewardTypeUI::GetRewardTooltipKey(GDE_RewardType type) {
    switch (type) {
        case GDE_RewardType::Gold: return "currency_gold";
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: return "currency_gem";
        case GDE_RewardType::TeamExp: return "teamexp";
        case GDE_RewardType::MarkTalentPoint:
        case GDE_RewardType::LionTalentPoint:
        case GDE_RewardType::ScarletTalentPoint: return "currency_talentpoint";
        case GDE_RewardType::MissionToken: return "currency_missioncoin";
        case GDE_RewardType::TicketDailiyDungeon: return "currency_dailyticket";
        case GDE_RewardType::EquipExp: return "equipexp";
        default: return "type_none : " + EnumText(type);
    }
}

std::string RewardTypeUI::GetRewardNameKey(GDE_RewardType type) {
    switch (type) {
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: return "ui_money_dia";
        case GDE_RewardType::Gold: return "ui_money_gold";
        default: return "type_none : " + EnumText(type);
    }
}
