#pragma once

#include "core/Game.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

// The tuning numbers of the game. GameDB copies them from the constants tables whenever it loads and is the
// name under which the game reads them: GameDB::BattleLimitTime, GameDB::CombatConst::MaxHP. They are there
// from the start of the program and keep their values when GameDB is released.
class DesignConstants {
public:
    // The names of all constants that the tables should have. A missing one reads 0 without a word.
    static std::vector<std::string_view> Keys();

    inline static float _Atk = 0;
    inline static float _Vit = 0;
    inline static float _Str = 0;
    inline static float _Int = 0;
    inline static float _Dex = 0;
    inline static float _NpcStr = 0;
    inline static float _NpcInt = 0;
    inline static float _NpcDex = 0;
    inline static float _CritPerLevel = 0;
    inline static float _AvoidDamage = 0;
    inline static float ActorMoveSpeed = 1;
    inline static float BattleLimitTime = 300;
    inline static float BattleLimitTimeRaid = 300;
    inline static float BattleLimitTimeArena = 300;
    inline static float PlayerMoveDelay = 0;
    inline static float MonsterMoveDelay = 0;
    inline static float PdefBase = 0;
    inline static float PdefRaise = 0;
    inline static float MdefBase = 0;
    inline static float MdefRaise = 0;
    inline static float CC_Diminishing_Duration = 0;
    inline static float CC_Diminishing_ResetTime = 0;
    inline static float BreakEnemyResourceReduction = 0;
    inline static float BreakGainResource = 0;
    inline static float CombineExpPerLevel = 0;
    inline static float HPBarOffset = 0;
    inline static float AvatarAwakenAdjust1 = 0;
    inline static float AvatarAwakenAdjust2 = 0;
    inline static float AvatarAwakenAdjust3 = 0;
    inline static float AvatarAwakenAdjust4 = 0;
    inline static float AvatarAwakenAdjust5 = 0;
    inline static float ShowTutorialMinDownload = 0;
    inline static float AutoSkillResource = 0;
    inline static float SkillGlobalCooltime = 0;
    inline static float ItemEquipExpInc = 0;
    inline static float ActorPositionColorOffset = 0;
    inline static float SkillChangeTargetDistance = 0;
    inline static float ExploreBigWinRatioRewardCount = 0;

    inline static int32_t RandomDamageRange = 0;
    inline static int32_t CC_Diminishing_MaxCount = 0;
    inline static int32_t BaseActorInventory = 0;
    inline static int32_t IncActorInventory = 0;
    inline static int32_t BaseEquipInventory = 0;
    inline static int32_t MaxEquipInventory = 0;
    inline static int32_t AddEquipInventory = 0;
    inline static int32_t TeamMaxEnergy = 0;
    inline static int32_t ActiveSkillEnergyCost = 0;
    inline static int32_t BreakStunSkillID = 0;
    inline static int32_t DefaultHeadItemID = 10001;
    inline static int32_t DefaultChestItemID = 10002;
    inline static int32_t HealByRest = 1;
    inline static int32_t ArenaBasePoint = 0;
    inline static int32_t ArenaTicketMax = 0;
    inline static int32_t TeamArenaBasePoint = 0;
    inline static int32_t TeamArenaTicketMax = 3;
    inline static int32_t ExploreAddTeam_Max = 0;
    inline static int32_t ExposureHPBar = 0;
    inline static int32_t CheckAttendeceMax = 0;
    inline static int32_t RandomShopListMax = 0;
    inline static int32_t ArenaRechargeTime = 30;
    inline static int32_t StaminaRecharge = 0;
    inline static int32_t FriendMaxCount = 0;
    inline static int32_t FriendRequestMaxCount = 0;
    inline static int32_t FriendPointMax = 0;
    inline static int32_t GiveFriendPoint = 0;
    inline static int32_t TakeFriendPoint = 0;
    inline static int32_t BaseSuccessProb = 0;
    inline static int32_t Account_Linked_Reward = 0;
    inline static int32_t AssestReportMaxCount = 0;
    inline static int32_t AssestDeleteCount = 0;
    inline static int32_t RuneGrade5UnequipCost = 0;
    inline static int32_t RuneGrade6UnequipCost = 0;
    inline static int32_t MapGoldBonus2Star = 0;
    inline static int32_t MapGoldBonus3Star = 0;
    inline static int32_t VordaAccountMapID = 0;
    inline static int32_t VordaAccountCooltimeDay = 0;
    inline static int32_t chatblockinterval = 0;
    inline static int32_t chatblockcount = 0;
    inline static int32_t chatblockduration = 0;
    inline static int32_t DailyFriendDeleteCount = 0;
    inline static int32_t DodgeMax = 0;
    inline static int32_t TeamMaxLevelExp = 0;
    inline static int32_t TeamLevelMax_MaxEXP_Reward = 0;
    inline static int32_t TeamArenaCash_limitcount = 0;
    inline static int32_t TutorialID_Promote = 0;
    inline static int32_t TutorialPromoteActor = 0;
    inline static int32_t TutorialID_Equip_Rune = 0;
    inline static int32_t TutorialRuneEquip1 = 0;
    inline static int32_t TutorialRuneEquip2 = 0;
    inline static int32_t TutorialRuneEquip3 = 0;
    inline static int32_t TutorialID_Stamina = 0;
    inline static int32_t BaseCraftSlot = 0;
    inline static int32_t CraftAddPercent = 0;
    inline static int32_t CraftRemovePercent = 0;
    inline static int32_t CraftMaxAddPercent = 0;
    inline static int32_t CraftMaxRemovePercent = 0;
    inline static int32_t MaxMultiDisassembleCount = 0;
    inline static int32_t DailyTicketMax = 0;
    inline static int32_t DailyTicketGainTick = 0;
    inline static int32_t DailyTicketMaxPurchase = 0;
    inline static int32_t DailyTicketPurchaseStack = 0;
    inline static int32_t ItemExpertiseBonusLevel = 0;
    inline static int32_t ItemExpertisePercent1 = 0;
    inline static int32_t ItemExpertisePercent2 = 0;
    inline static int32_t ItemExpertisePercent3 = 0;
    inline static int32_t ItemExpertisePercent4 = 0;
    inline static int32_t ItemExpertisePercent5 = 0;
    inline static int32_t ItemExpertiseMaxLevel = 0;
    inline static int32_t CorruiptionMax = 0;
    inline static int32_t ActorChangeCooltime = 0;
    inline static int32_t ActorChangeSkillCooltimeReduction = 0;
    inline static int32_t MaxAccountLevel = 0;
    inline static int32_t MaxAccountLevelDev = 0;
    inline static int32_t MaxChapterIDHard = 0;
    inline static int32_t MaxChapterIDHardDev = 0;
    inline static int32_t MaxReinforceLevel = 0;
    inline static int32_t MaxReinforceLevelDev = 0;
    inline static int32_t BaseExploreSlot = 0;
    inline static int32_t MaxExploreSlot = 0;
    inline static int32_t ExploreBonusMapRatioBigWin = 0;

    inline static float RecoverStaminaTime = 0;
    inline static float FatigueBattleLimit = 0;
    inline static float FatigueIconRange = 0;

    inline static int32_t MaxResetMission = 1;
    inline static int32_t MaxMissionCount = 3;
    inline static int32_t ActorID_Mark = 1;
    inline static int32_t ActorID_Lion = 2;
    inline static int32_t ActorID_Scarlet = 3;

    inline static int32_t MaxChapterID = 0;
    inline static int32_t MaxChapterIDDev = 0;

    static constexpr int32_t ActorMaxLevel = 60;

    static constexpr float FixedNextBattleFieldMoveSpeed = 2;

    static constexpr int32_t TeamArenaRechargeTime = 60;

    static constexpr float ChatAutoTipDelay = 600;

    static constexpr int32_t ActorID_John = 1112;
    static constexpr int32_t ActorID_NPC_Cart = 1111;

    static constexpr float shadowDistance_lobbyZoomIn = 4;

    static constexpr float shadowDistance_lobby = 8;

    static constexpr float shadowDistance_game = 44;

    static constexpr int32_t MaxBattleContinueCost = 3;

    inline static float PlayerInfluence = 0;
    inline static float EnemyInfluence = 0;

    struct CombatConst {
        inline static float BD_Avoid = 0;
        inline static float BD_Cooltime = 0;
        inline static float BD_Resource = 0;
        inline static float BA_Hit = 0;
        inline static float BA_Cooltime = 0;
        inline static float BA_Resource = 0;
        inline static float BA_Avoid = 0;
        inline static float AttackPower = 0;
        inline static float MagicPower = 0;
        inline static float RatioCritical = 0;
        inline static float RatioCritiDamage = 0;
        inline static float RatioHaste = 0;
        inline static float RatioHit = 0;
        inline static float Defense = 0;
        inline static float Resist = 0;
        inline static float MaxHP = 0;
        inline static float RatioDodge = 0;
        inline static float RatioHeal = 0;
        inline static float RatioEnergyRegen = 0;
        inline static float RatioLifeSteal = 0;
        inline static float AdjustBattlePower = 0;
        inline static float DifficultyMax = 0;
        inline static float DifficultyDanger = 0;
        inline static float DifficultyModerate = 0;
    };

    struct Guild {
        inline static int32_t MaxMember = 0;
        inline static int32_t CreateLevel = 0;
        inline static int32_t CreateGold = 0;
        inline static int32_t MaxJoin = 0;
        inline static int32_t GuildWarMinMember = 0;
        inline static int32_t GuildWarMaxMember = 0;
        inline static int32_t AttackChance = 0;
        inline static int32_t MatchMemberDiff = 0;
        inline static int32_t MatchPointDiff = 0;
        inline static int32_t BattleWinCP = 0;
        inline static int32_t BattleKill5CP = 0;
        inline static int32_t BattleLoseCP = 0;
        inline static int32_t BattleDefenseCP = 0;
        inline static int32_t AreaBonusCP = 0;
        inline static int32_t GuildWarWinCP = 0;
        inline static int32_t GuildWarDefenseCP = 0;

        inline static int32_t WildCard = 0;

        inline static float DisbandTime = 0;
        inline static float LimitRejoinHour = 0;
        inline static float KillDamageRate = 0;
        inline static float WinDamageRate = 0;
        inline static float Kill5MinDamage = 0;
        inline static float WinMinDamage = 0;
        inline static float BaseWinPercent = 0;
        inline static float AddWinPercentPerMember = 0;
    };

    struct ShopConst {
        inline static int32_t ArenaCashCost = 0;
        inline static int32_t DailyDungeonReset = 0;
        inline static int32_t ScenarioContinue = 0;
        inline static int32_t SpecialDungeonContinue = 0;
        inline static int32_t TeamArenaCashCost = 0;
        inline static int32_t IncActorInventoryCost = 0;
        inline static int32_t IncItemInventoryCost = 0;
        inline static int32_t ExpeditionContinueCost = 0;
        inline static int32_t ExpeditionContinueCostInc = 0;
        inline static int32_t ExploreAddTeam = 0;
        inline static int32_t RandomShopRefresh = 0;

        static constexpr int32_t ArenaReflashMatchCashCost = 5;
    };

protected:
    // Sets every field that has a key. `find` answers the value of a key, or nothing when there is none.
    static void CopyConstants(const std::function<std::optional<float>(std::string_view key)>& find);
};
