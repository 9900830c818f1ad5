#include "data/DesignConstants.h"

#include <variant>

#include "engine/math/Math.h"

namespace {

// Without one, integers lose their fraction and floats are taken as stored.
enum Conversion { Plain, Truncate, Round, RoundUp, RoundOrKeep };

struct Constant {
    std::string_view key;
    std::variant<int32_t*, float*> field;
    Conversion conversion = Plain;
};

using C = DesignConstants;
const Constant constants[] = {
    {"Atk", &C::_Atk},
    {"Vit", &C::_Vit},
    {"Str", &C::_Str},
    {"Int", &C::_Int},
    {"Dex", &C::_Dex},
    {"NpcStr", &C::_NpcStr},
    {"NpcInt", &C::_NpcInt},
    {"NpcDex", &C::_NpcDex},
    {"CritPerLevel", &C::_CritPerLevel},
    {"AvoidDamage", &C::_AvoidDamage},
    {"ActorMoveSpeed", &C::ActorMoveSpeed},
    {"BattleLimitTime", &C::BattleLimitTime},
    {"BattleLimitTimeRaid", &C::BattleLimitTimeRaid},
    {"BattleLimitTimeArena", &C::BattleLimitTimeArena},
    {"PlayerMoveDelay", &C::PlayerMoveDelay},
    {"MonsterMoveDelay", &C::MonsterMoveDelay},
    {"PdefBase", &C::PdefBase},
    {"PdefRaise", &C::PdefRaise},
    {"MdefBase", &C::MdefBase},
    {"MdefRaise", &C::MdefRaise},
    {"CC_Diminishing_Duration", &C::CC_Diminishing_Duration},
    {"CC_Diminishing_ResetTime", &C::CC_Diminishing_ResetTime},
    {"BreakEnemyResourceReduction", &C::BreakEnemyResourceReduction},
    {"BreakGainResource", &C::BreakGainResource},
    {"CombineExpPerLevel", &C::CombineExpPerLevel},
    {"HPBarOffset", &C::HPBarOffset},
    {"AvatarAwakenAdjust1", &C::AvatarAwakenAdjust1},
    {"AvatarAwakenAdjust2", &C::AvatarAwakenAdjust2},
    {"AvatarAwakenAdjust3", &C::AvatarAwakenAdjust3},
    {"AvatarAwakenAdjust4", &C::AvatarAwakenAdjust4},
    {"AvatarAwakenAdjust5", &C::AvatarAwakenAdjust5},
    {"ShowTutorialMinDownload", &C::ShowTutorialMinDownload},
    {"AutoSkillResource", &C::AutoSkillResource},
    {"SkillGlobalCooltime", &C::SkillGlobalCooltime},
    {"ItemEquipExpInc", &C::ItemEquipExpInc},
    {"ActorPositionColorOffset", &C::ActorPositionColorOffset},
    {"SkillChangeTargetDistance", &C::SkillChangeTargetDistance},
    {"ExploreBigWinRatioRewardCount", &C::ExploreBigWinRatioRewardCount},
    {"RandomDamageRange", &C::RandomDamageRange},
    {"CC_Diminishing_MaxCount", &C::CC_Diminishing_MaxCount},
    {"BaseActorInventory", &C::BaseActorInventory},
    {"IncActorInventory", &C::IncActorInventory},
    {"BaseEquipInventory", &C::BaseEquipInventory},
    {"MaxEquipInventory", &C::MaxEquipInventory},
    {"AddEquipInventory", &C::AddEquipInventory},
    {"TeamMaxEnergy", &C::TeamMaxEnergy},
    {"ActiveSkillEnergyCost", &C::ActiveSkillEnergyCost},
    {"BreakStunSkillID", &C::BreakStunSkillID},
    {"DefaultHeadID", &C::DefaultHeadItemID},
    {"DefaultChestID", &C::DefaultChestItemID},
    {"HealByRest", &C::HealByRest},
    {"ArenaBasePoint", &C::ArenaBasePoint},
    {"ArenaTicketMax", &C::ArenaTicketMax},
    {"TeamArenaBasePoint", &C::TeamArenaBasePoint},
    {"TeamArenaTicketMax", &C::TeamArenaTicketMax},
    {"Explore_Add_Team_Max", &C::ExploreAddTeam_Max},
    {"Exposure_HP_Bar", &C::ExposureHPBar},
    {"Check_Attendece_Max", &C::CheckAttendeceMax},
    {"RandomShop_List_Max", &C::RandomShopListMax},
    {"ArenaRechargeTime", &C::ArenaRechargeTime},
    {"StaminaRecharge", &C::StaminaRecharge},
    {"MaxFriendCount", &C::FriendMaxCount},
    {"Friend_request_max", &C::FriendRequestMaxCount},
    {"FriendPointMax", &C::FriendPointMax},
    {"GiveFriendPoint", &C::GiveFriendPoint},
    {"TakeFriendPoint", &C::TakeFriendPoint},
    {"BaseSuccessProb", &C::BaseSuccessProb},
    {"Account_Linked_Reward", &C::Account_Linked_Reward},
    {"assetment_report_count", &C::AssestReportMaxCount},
    {"assetment_report_delete_count", &C::AssestDeleteCount},
    {"rune_Release_Wearing_Grade_5", &C::RuneGrade5UnequipCost},
    {"rune_Release_Wearing_Grade_6", &C::RuneGrade6UnequipCost},
    {"MapGoldBonus2Star", &C::MapGoldBonus2Star},
    {"MapGoldBonus3Star", &C::MapGoldBonus3Star},
    {"SwitchVordaAccountMapID", &C::VordaAccountMapID},
    {"SwitchVordaAccountCooltimeDay", &C::VordaAccountCooltimeDay},
    {"ChatBlockInterval", &C::chatblockinterval},
    {"ChatBlockCount", &C::chatblockcount},
    {"ChatBlockDuration", &C::chatblockduration},
    {"Daily_Friend_Delete_Count", &C::DailyFriendDeleteCount},
    {"MaxAvoidRate", &C::DodgeMax},
    {"TeamMaxLevelExp", &C::TeamMaxLevelExp},
    {"TeamLevelMax_MaxEXP_Reward", &C::TeamLevelMax_MaxEXP_Reward},
    {"TeamArenaCash_limitcount", &C::TeamArenaCash_limitcount},
    {"TutorialID_Promote", &C::TutorialID_Promote},
    {"Tutorial_Promote_Actor", &C::TutorialPromoteActor},
    {"TutorialID_Equip_Rune", &C::TutorialID_Equip_Rune},
    {"Tutorial_Equip_Rune_1", &C::TutorialRuneEquip1},
    {"Tutorial_Equip_Rune_2", &C::TutorialRuneEquip2},
    {"Tutorial_Equip_Rune_3", &C::TutorialRuneEquip3},
    {"TutorialID_Stamina", &C::TutorialID_Stamina},
    {"BaseCraftSlot", &C::BaseCraftSlot},
    {"CraftAddPercent", &C::CraftAddPercent},
    {"CraftRemovePercent", &C::CraftRemovePercent},
    {"CraftMaxAddPercent", &C::CraftMaxAddPercent},
    {"CraftMaxRemovePercent", &C::CraftMaxRemovePercent},
    {"MaxMultiDisassembleCount", &C::MaxMultiDisassembleCount},
    {"DailyTicketMax", &C::DailyTicketMax},
    {"DailyTicketGainTick", &C::DailyTicketGainTick},
    {"DailyTicketMaxPurchase", &C::DailyTicketMaxPurchase},
    {"DailyTicketPurchaseStack", &C::DailyTicketPurchaseStack},
    {"ItemExpertiseBonusLevel", &C::ItemExpertiseBonusLevel},
    {"ItemExpertisePercent1", &C::ItemExpertisePercent1},
    {"ItemExpertisePercent2", &C::ItemExpertisePercent2},
    {"ItemExpertisePercent3", &C::ItemExpertisePercent3},
    {"ItemExpertisePercent4", &C::ItemExpertisePercent4},
    {"ItemExpertisePercent5", &C::ItemExpertisePercent5},
    {"ItemExpertiseMaxLevel", &C::ItemExpertiseMaxLevel},
    {"CorruiptionMax", &C::CorruiptionMax},
    {"ActorChangeCooltime", &C::ActorChangeCooltime},
    {"ActorChangeSkillCooltimeReduction", &C::ActorChangeSkillCooltimeReduction},
    {"MaxAccountLevel", &C::MaxAccountLevel},
    {"MaxAccountLevelDev", &C::MaxAccountLevelDev},
    {"MaxChapterIDHard", &C::MaxChapterIDHard},
    {"MaxChapterIDHardDev", &C::MaxChapterIDHardDev},
    {"MaxReinforceLevel", &C::MaxReinforceLevel},
    {"MaxReinforceLevelDev", &C::MaxReinforceLevelDev},
    {"BaseExploreSlot", &C::BaseExploreSlot},
    {"MaxExploreSlot", &C::MaxExploreSlot},
    {"ExploreBonusMapRatioBigWin", &C::ExploreBonusMapRatioBigWin},
    {"FatigueRecoverTick", &C::RecoverStaminaTime, Truncate},
    {"FatigueBattleLimit", &C::FatigueBattleLimit, Truncate},
    {"FatigueIconRange", &C::FatigueIconRange, Truncate},
    {"MaxResetMission", &C::MaxResetMission, RoundOrKeep},
    {"MaxMissionCount", &C::MaxMissionCount, RoundOrKeep},
    {"ActorID_Mark", &C::ActorID_Mark, RoundOrKeep},
    {"ActorID_Lion", &C::ActorID_Lion, RoundOrKeep},
    {"ActorID_Scarlet", &C::ActorID_Scarlet, RoundOrKeep},
    {"MaxChapterID", &C::MaxChapterID, Round},
    {"MaxChapterIDDev", &C::MaxChapterIDDev, Round},

    {"ArenaCashCost", &C::ShopConst::ArenaCashCost},
    {"DailyDungeonReset", &C::ShopConst::DailyDungeonReset},
    {"ScenarioContinue", &C::ShopConst::ScenarioContinue},
    {"SpecialDungeonContinue", &C::ShopConst::SpecialDungeonContinue},
    {"TeamArenaCashCost", &C::ShopConst::TeamArenaCashCost},
    {"IncActorInventoryCost", &C::ShopConst::IncActorInventoryCost},
    {"IncItemInventoryCost", &C::ShopConst::IncItemInventoryCost},
    {"ExpeditionContinueCost", &C::ShopConst::ExpeditionContinueCost},
    {"ExpeditionContinueCostInc", &C::ShopConst::ExpeditionContinueCostInc},
    {"Explore_add_team", &C::ShopConst::ExploreAddTeam},
    {"RandomShop_Refresh", &C::ShopConst::RandomShopRefresh},

    {"BD_Avoid", &C::CombatConst::BD_Avoid},
    {"BD_Cooltime", &C::CombatConst::BD_Cooltime},
    {"BD_Resource", &C::CombatConst::BD_Resource},
    {"BA_Hit", &C::CombatConst::BA_Hit},
    {"BA_Cooltime", &C::CombatConst::BA_Cooltime},
    {"BA_Resource", &C::CombatConst::BA_Resource},
    {"BA_Avoid", &C::CombatConst::BA_Avoid},
    {"AttackPower", &C::CombatConst::AttackPower},
    {"MagicPower", &C::CombatConst::MagicPower},
    {"RatioCritical", &C::CombatConst::RatioCritical},
    {"RatioCritiDamage", &C::CombatConst::RatioCritiDamage},
    {"RatioHaste", &C::CombatConst::RatioHaste},
    {"RatioHit", &C::CombatConst::RatioHit},
    {"Defense", &C::CombatConst::Defense},
    {"Resist", &C::CombatConst::Resist},
    {"MaxHP", &C::CombatConst::MaxHP},
    {"RatioDodge", &C::CombatConst::RatioDodge},
    {"RatioHeal", &C::CombatConst::RatioHeal},
    {"RatioEnergyRegen", &C::CombatConst::RatioEnergyRegen},
    {"RatioLifeSteal", &C::CombatConst::RatioLifeSteal},
    {"AdjustBattlePower", &C::CombatConst::AdjustBattlePower},
    {"DifficultyMax", &C::CombatConst::DifficultyMax},
    {"DifficultyDanger", &C::CombatConst::DifficultyDanger},
    {"DifficultyModerate", &C::CombatConst::DifficultyModerate},

    {"MaxMember", &C::Guild::MaxMember, RoundUp},
    {"CreateLevel", &C::Guild::CreateLevel, RoundUp},
    {"CreateGold", &C::Guild::CreateGold, RoundUp},
    {"MaxJoin", &C::Guild::MaxJoin, RoundUp},
    {"GuildWarMinMember", &C::Guild::GuildWarMinMember, RoundUp},
    {"GuildWarMaxMember", &C::Guild::GuildWarMaxMember, RoundUp},
    {"AttackChance", &C::Guild::AttackChance, RoundUp},
    {"MatchMemberDiff", &C::Guild::MatchMemberDiff, RoundUp},
    {"MatchPointDiff", &C::Guild::MatchPointDiff, RoundUp},
    {"BattleWinCP", &C::Guild::BattleWinCP, RoundUp},
    {"BattleKill5CP", &C::Guild::BattleKill5CP, RoundUp},
    {"BattleLoseCP", &C::Guild::BattleLoseCP, RoundUp},
    {"BattleDefenseCP", &C::Guild::BattleDefenseCP, RoundUp},
    {"AreaBonusCP", &C::Guild::AreaBonusCP, RoundUp},
    {"GuildWarWinCP", &C::Guild::GuildWarWinCP, RoundUp},
    {"GuildWarDefenseCP", &C::Guild::GuildWarDefenseCP, RoundUp},
    {"WildCard", &C::Guild::WildCard, Round},
    {"DisbandTime", &C::Guild::DisbandTime},
    {"LimitRejoinHour", &C::Guild::LimitRejoinHour},
    {"KillDamageRate", &C::Guild::KillDamageRate},
    {"WinDamageRate", &C::Guild::WinDamageRate},
    {"Kill5MinDamage", &C::Guild::Kill5MinDamage},
    {"WinMinDamage", &C::Guild::WinMinDamage},
    {"BaseWinPercent", &C::Guild::BaseWinPercent},
    {"AddWinPercentPerMember", &C::Guild::AddWinPercentPerMember},
};

int32_t ToInteger(float value, Conversion conversion) {
    switch (conversion) {
        case Round:
        case RoundOrKeep: return Math::RoundToInt(value);
        case RoundUp: return Math::CeilToInt(value);
        default: return Math::ToInt(value);
    }
}

}  // namespace

std::vector<std::string_view> DesignConstants::Keys() {
    std::vector<std::string_view> keys;
    for (const Constant& constant : constants) keys.push_back(constant.key);
    return keys;
}

void DesignConstants::CopyConstants(const std::function<std::optional<float>(std::string_view key)>& find) {
    for (const Constant& constant : constants) {
        const std::optional<float> found = find(constant.key);
        if (!found && constant.conversion == RoundOrKeep) continue;

        // A missing constant reads 0, whatever the field held before.
        const float value = found.value_or(0.0f);
        if (auto* integer = std::get_if<int32_t*>(&constant.field))
            **integer = ToInteger(value, constant.conversion);
        else
            *std::get<float*>(constant.field) =
                constant.conversion == Truncate ? static_cast<float>(Math::ToInt(value)) : value;
    }
}
