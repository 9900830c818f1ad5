#include "meta/RewardTypeUI.h"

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
