#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The vocabulary of the design tables. Member names are data: text keys, file names and stored values are
// built from them, odd spellings included. Tables store the values in 16 bits, and nothing checks a stored
// value against the members.

DESCRIBED_ENUM(GDE_AbilityType, int32_t, None = 0, AddStr, AddDex, AddInt, AddVit, AddAtk, RatioAtk, RatioHP,
               AddPdef, RatioPdef, AddPdefByInt, AddAtkByInt, AddMdef, RatioMdef, AddCritValue, RatioCritRate,
               RatioCritDmg, RatioBleedCritDmg, RatioHaste, AddHit, RatioHit, AddAvd, RatioAvd,
               RatioTenacityReduction, RatioCooltimeReduction, RatioResourceReduction, RatioDmgReduction,
               RatioPDmgReduction, RatioMDmgReduction, RatioDmg, RatioSkillDmg, RatioPDmg, RatioMDmg,
               RatioBreakDmg, RatioBreakPower, RatioRegenBreak, RatioLightDmg, RatioMediumDmg, RatioHeavyDmg,
               RatioPoisonDmg, AddMaxResource, AddSkillCost, RatioStruckCritRate, RatioMoveSpeedReduction,
               RatioHealByRest, AddSkillRange, AddAlldef, RatioAlldef, RatioMeleeDmg, RatioRangedDmg,
               RatioMeleeDmgReduction, RatioRangedDmgReduction, RatioDragonDmg, RatioDragonDmgRediction,
               RatioBreakPowerElemantal, RatioBadConditionDmg, RatioCCDmg, RatioTenacityReductionMinus,
               RatioCooltimeReductionMinus, RatioDmgReductionMinus, RatioPDmgReductionMinus,
               RatioMDmgReductionMinus, RatioMeleeDmgReductionMinus, RatioRangedDmgReductionMinus,
               RatioDragonDmgRedictionMinus, RatioMoveSpeedReductionMinus, RatioResourceReductionMinus,
               RatioStr, RatioDex, RatioInt, End)

DESCRIBED_ENUM(GDE_ActionType, int32_t, None = -1, Attack, Skill1, Skill2, Skill3, End)

DESCRIBED_ENUM(GDE_ActorClass, int32_t, None = -1, Defense, Melee, Range, Magic, Support, Material, End)

DESCRIBED_ENUM(GDE_ActorClassType, int32_t, None = 0, Warrior, Cleric, Ranger, Witch, Rogue, Fighter, Archer,
               Mage, Ogre, Elemental, Dragon, Totem, Shielder, End)

DESCRIBED_ENUM(GDE_ActorElement, int32_t, None = -1, Fire, Water, Earth, Light, Dark, End)

DESCRIBED_ENUM(GDE_ActorGradeType, int32_t, None = 0, Normal, Elite, Boss, Player, End)

DESCRIBED_ENUM(GDE_ActorMaterialType, int32_t, None = -1, AvatarAwaken, AvatarResetAwaken, AvatarMaxLevel,
               AvatarLeaderSkill, End)

DESCRIBED_ENUM(GDE_ActorSizeType, int32_t, None = 0, Light, Medium, Heavy, End)

DESCRIBED_ENUM(GDE_AddDamageType, int32_t, None = 0,
               TargetCurHP,    // by the victim's current share of its maximum HP
               TargetLostHP,   // by the victim's lost share of its maximum HP
               Berserk,        // when the attacker has Buff_Berserk
               Bleed,          // by the number of the victim's DoT_Bleed affects
               BadCondition,   // when the victim has a bad condition
               CC,             // when the victim has a crowd-control condition
               ConsumeEnergy,  // by the energy used
               Light,          // when the victim is of size Light
               Medium,         // when the victim is of size Medium
               Heavy,          // when the victim is of size Heavy
               Stack,
               Distance,        // by the distance between attacker and victim
               PrevDmgPercent,  // replaces the damage by a share of the previous damage
               SelfCurHP,       // by the attacker's current share of its maximum HP
               SelfLostHP,      // by the attacker's lost share of its maximum HP
               End)

DESCRIBED_ENUM(GDE_AffectCountType, int32_t,
               None = 0,        // not counted
               UseAttack,       // each attack the carrier makes
               UseSkillAttack,  // each attack with a skill that is not the normal attack
               Struck,          // each damage the carrier takes
               Move,            // each counted move
               End)

DESCRIBED_ENUM(GDE_AffectProcType, int32_t, None = -1, HitCritical, Kill, MultiProc, End)

DESCRIBED_ENUM(GDE_AffectType, int32_t, None = 0,
               DoT,         // damage over time
               CC_Stun,     // crowd control of the stun kind
               CC_Control,  // crowd control of the control kind
               CC_Taunt,    // crowd control of the taunt kind
               CC_Break,    // crowd control without a diminishing kind
               Heal,        // heal over time
               Shield,      // installed as the unit's one shield
               Buff,        // dispellable as a buff
               Debuff,      // dispellable as a debuff
               TimeBomb,    // ticks at the interval of the second condition parameter
               ForceTarget, Upgrade, Heal_Energy, End)

DESCRIBED_ENUM(GDE_AIActionType, int32_t, None = 0, UseSkill, ChangePhase, RegisterSkill, PauseSkill,
               RegisterAttack, AlarmMsg, UnregisterSkill, End)

DESCRIBED_ENUM(GDE_AIConditionType, int32_t,
               None = 0,   // always
               BelowHP,    // HP percent at or below the parameter
               SpawnTime,  // seconds of battle time since the spawn at or above the parameter
               Chain,
               OnRageFull,  // skill energy at or above the parameter
               OnBreak, End)

DESCRIBED_ENUM(GDE_AreaEffectType, int32_t, None = 0, Circle, Front, Line, Arc, End)

DESCRIBED_ENUM(GDE_BDTriggerType, int32_t, None = 0,
               WaveEnd,   // Param1 wave id
               FirstHit,  // Param1 wave id
               BossCineEnd,
               EncountEnemy,       // Param1 actor id
               UseSkill,           // Param1 skill id, Param2 second skill id
               UltimatePowerFull,  // Param1 actor id
               ActorBreak,         // Param1 actor id
               AffectStack,        // Param1 actor id, Param2 affect id, Param3 stack count
               Kill,               // Param1 actor id
               ActorUseSkill,      // Param1 actor id
               ChangeBossPhase,    // Param1 actor id, Param2 phase
               End)

DESCRIBED_ENUM(GDE_ChapterType, int32_t, None = -1, Normal, Hard, Event, End)

DESCRIBED_ENUM(GDE_CollectionType, int32_t, None = -1, CT_Fire, CT_Water, CT_Earth, CT_Material, End)

DESCRIBED_ENUM(GDE_CombatResultType, int32_t, None = -1, Victory, Defeat, End)

DESCRIBED_ENUM(GDE_ConditionType, int32_t, None = 0, DoT_Poison, DoT_Bleed, DoT_Burn, DoT_TimeBomb, CC_Stun,
               CC_Airborne, CC_Silence, CC_Sleep, CC_Charm, CC_Root, CC_Polymorph, CC_Stone, CC_Freezing,
               CC_Taunt, CC_KnockDown, CC_Break, Shield_All, Shield_Physic, Shield_Magic, Shield_All_HitCount,
               Buff_Berserk, Buff_RageOfSlain, Buff_Atk, Buff_SkillAtk, Buff_Pdef, Buff_Mdef, Buff_Alldef,
               Buff_CritRate, Buff_CritDmg, Buff_Haste, Buff_Hit, Buff_Avd, Buff_Tenacity, Buff_Cooltime,
               Buff_Resource, Buff_DmgReduction, Buff_Protect, Buff_PDmgReduction, Buff_MDmgReduction,
               Buff_Dmg, Buff_PDmg, Buff_MDmg, Buff_MoveSpeed, Buff_Immortal, Buff_ImmuneAll, Buff_SkillCost,
               Buff_ImmuneDebuff, Buff_DragonDmg, Heal_Energy, Debuff_Atk, Debuff_Pdef, Debuff_Mdef,
               Debuff_Alldef, Debuff_CritRate, Debuff_CritDmg, Debuff_Haste, Debuff_Hit, Debuff_Avd,
               Debuff_Tenacity, Debuff_Cooltime, Debuff_Resource, Debuff_DmgReduction, Debuff_PDmgReduction,
               Debuff_MDmgReduction, Debuff_Dmg, Debuff_PDmg, Debuff_MDmg, Debuff_Frostbite, Debuff_SkillCost,
               Debuff_Exhaustion, Debuff_MoveSpeed, Buff_Stack, Debuff_Mark, Shield_All_Stack, DoT_Area_Stack,
               Proc_Attack_Dmg, Buff_SummonElemental, Buff_PerfectAvd, Buff_MaxHP, Buff_PrimaryAbility,
               HealByMaxHP, Buff_OverCharge, DoT_Static, Debuff_Totem, Buff_DMGReflection, End)

// What can be bought again and again. GDS_ContentsCost::Param counts the purchases from 1: slots beyond the
// free ones, continues of one battle, tickets of one day. It is 0 for EquipInventory and ResetTalent, whose
// price stays.
DESCRIBED_ENUM(GDE_ContentsCostType, int32_t, None = 0, CraftSlot, EquipInventory, ContinueAdventure,
               ContinueAdventureHard, GainDailyTicket, ResetTalent, ExploreSlot, End)

DESCRIBED_ENUM(GDE_ContentsType, int32_t, None = 0, Adventure, AdventureHard, PersonalStory, Chapter,
               DailyDungeon, Raid, Arena, Tower, Disassemble, Craft, CraftSuperior, Jewel, CraftMaterial,
               StyleChange, PartyPreset, Enchant, DailyMission, AchieveMission, GuideQuest, Rune, Skill, Mail,
               WeeklyMission, ItemUpgrade, ShopGamble, CraftJewel, KingsTreasure, Explore, End)

DESCRIBED_ENUM(GDE_DailyRewardType, int32_t, None = -1, EvolutionFirstGrade5, EvolutionFirstFireGrade6,
               EvolutionFirstWaterGrade6, EvolutionFirstEarthGrade6, EvolutionRepeatGrade6, End)

DESCRIBED_ENUM(GDE_DamageType, int32_t, None = -1, Physic, Magic, End)

DESCRIBED_ENUM(GDE_DialogEffectType, int32_t, None = 0, Shake, Shake2, Flash, VignetteBlack, VignetteRed, End)

DESCRIBED_ENUM(GDE_DialogFocusType, int32_t, None = 0, Left, Right, Middle, All, SubTitle, Clear, End)

DESCRIBED_ENUM(GDE_DialogType, int32_t, None = -1, Player, Actor, EventOwner, End)

DESCRIBED_ENUM(GDE_DieAniType, int32_t, None = 0, RemainCorpse, StunWhenDialog, End)

DESCRIBED_ENUM(GDE_DifficultyType, int32_t, None = -1, Normal, Hard, Event, End)

DESCRIBED_ENUM(GDE_EventType, int32_t, None = -1, EventMapExpUp, EventMapGoldUp, EventHeroDungeon,
               EventDiscountStaminaScenario, EventDiscountStaminaRaid, EventDiscountStaminaHeroDungeon,
               EventGachaActor, EventDiscountStaminaAll, EventDiscountStaminaDaily,
               EventDiscountStaminaEndless, End)

DESCRIBED_ENUM(GDE_ExpeditionMapType, int32_t, None = -1, Grassland, Forest, Sea, Desert, Temple, Volcano,
               End)

DESCRIBED_ENUM(GDE_GachaType, int32_t, None = -1, ActorGacha, ItemGacha, End)

DESCRIBED_ENUM(GDE_GenActorType, int32_t, None = -1, Friend, Enemy, End)

DESCRIBED_ENUM(GDE_GuildMemberType, int32_t, None = -1, GuildMaster, SubMaster, Officer, Member, End)

DESCRIBED_ENUM(GDE_HelpTooltipType, int32_t, None = 0, Main, Sub, Lock, End)

DESCRIBED_ENUM(GDE_InvenMaterialType, int32_t, None = 0, Craft, Consumables, PackageBox, Etc, End)

DESCRIBED_ENUM(GDE_Inventory_Menu, int32_t, None = 0, Equip, Material, Rune, Jewel, End)

DESCRIBED_ENUM(GDE_ItemCraftType, int32_t, None = 0, Normal, Superior, Jewel, Material, End)

DESCRIBED_ENUM(GDE_ItemGradeType, int32_t, None = 0, Common, Uncommon, Rare, Epic, Legendary, Set, End)

DESCRIBED_ENUM(GDE_ItemJewelType, int32_t, None = 0, Ruby, Emerald, Sapphire, Topaz, End)

DESCRIBED_ENUM(GDE_ItemMaterialType, int32_t, None = 0, Gold, Gem, TalentPoint, Package, Upgrade, Craft,
               InstantComplete, Jewel, ResetTalent, TicketDailyDungeon, TicketDailyDungeonExtra, TicketTower,
               TicketRaid, RecoverFatigue, RecoverCorruption, End)

DESCRIBED_ENUM(GDE_ItemPartsType, int32_t, None = 0, Helmet, Chest, Legs, Back, Head, Weapon, Neck, Ring,
               Rune, Jewel, Material, Costume, End)

DESCRIBED_ENUM(GDE_ItemSlotType, int32_t, None = 0, Helmet, Chest, Legs, Back, Head, Weapon, Neck, Ring1,
               Ring2, Rune1, Rune2, Rune3, Rune4, Costume, End)

DESCRIBED_ENUM(GDE_ItemType, int32_t, None = -1, ActorFragment, RuneJewel, RuneDust, ActorSummon, ActorSelect,
               Essence, ActorSummonFragment, End)

DESCRIBED_ENUM(GDE_LoadingTipType, int32_t, None = 0, Common, Battle, Lore, End)

DESCRIBED_ENUM(GDE_LogType, int32_t, None = 0, CompleteMap, CompleteSector, ShopBuy, Mail, GuideMission,
               DailyMission, WeeklyMission, Achievement, MapContinue, LearnSkill, UseItem, UsePackage,
               Disassemble, Craft, Reinforce, RuneUpgrade, Socketing, CombineJewel, CombineMaterial,
               PersonalMission, GambleShopBuy, Enchant, ExtendCraftSlot, ExtendInventory, BuyDailyTicket,
               ResetStyle, NoxEnter, Explore, End)

DESCRIBED_ENUM(GDE_MailCategoryType, int32_t, None = 0, Notice = 0, Event, Shop, Attendance, End)

DESCRIBED_ENUM(GDE_MailType, int32_t, None = 0, Mail_Package, Mail_GM, Mail_Event_Push, Mail_Check_Attendance,
               Mail_DailyGem1, Mail_DailyGem2, End)

DESCRIBED_ENUM(GDE_MapType, int32_t, None = 0, Adventure, AdventureHard, PersonalStory, DailyEquipExp, Raid,
               Arena, Tower, DailyTalentPoint, DailyGold, Daily, Intro, KingsTreasure, End)

DESCRIBED_ENUM(GDE_MasterSkillType, int32_t, None = -1, Harmful, Beneficial, Control, Counter, End)

DESCRIBED_ENUM(GDE_MissionEventType, int32_t, None = 0, Once, Repeat, End)

DESCRIBED_ENUM(GDE_MissionType, int32_t, None = 0, Map_Aventure, Map_AventureHard, Map_Daily, Map_Raid,
               Map_Arena, Map_Tower, Map_PersonalStory, CompleteMap, Kill, KillGrade_Normal, KillGrade_Elite,
               KillGrade_Boss, KillClass_Fighter, KillClass_Archer, KillClass_Mage, KillSize_Light,
               KillSize_Medium, KillSize_Heavy, KillwithActor, KillwithSkill, GainEquipExp, Enchant,
               CraftBegin, CraftUncommon, CraftRare, CraftEpic, CraftLegendary, CraftWeapon, CraftArmor,
               CraftAccessory, CollectCraftMaterial, Disassemble, CollectGold, CollectGem, CollectWeapon,
               CollectArmor, CollectAccessory, CollectJewel, CollectRune, MarkBasicTalentLevel,
               MarkSpec1TalentLevel, MarkSpec2TalentLevel, LionBasicTalentLevel, LionSpec1TalentLevel,
               LionSpec2TalentLevel, ScarletBasicTalentLevel, ScarletSpec1TalentLevel,
               ScarletSpec2TalentLevel, LearnSkill, EquipItem, CraftComplete, KillAllMonster, ClearTimeBelow,
               UseSkillBelow, BossUseUltimateUnder, BossUseUltimateOver, AllHeroHPOver, AllHeroHPUnder,
               AnyHeroHPUnder, GetRankS, DontUseUltimate, RuneLevelOver, CombineJewel, CombineMaterial,
               RuneUpgrade, MarkTotalTalentLevel, LionTotalTalentLevel, ScarletTotalTalentLevel,
               MarkStyleKill, LionStyleKill, ScarletStyleKill, DontBreakElemental, MarkSpec3TalentLevel,
               LionSpec3TalentLevel, ScarletSpec3TalentLevel, EquipJewel, DailyMissionChange, ShopGambleBuy,
               DontKillTotem, Map_Daily_Try, Map_Tower_Try, Map_Treasure, Map_Treasure_Try, ExploreBegin,
               ExploreComplete, End)

DESCRIBED_ENUM(GDE_PackageBonusType, int32_t, None = -1, BonusExp, BonusGold, End)

DESCRIBED_ENUM(GDE_PassiveProcType, int32_t, None = -1, Attack, Struck, StruckDamageBlock, NormalHit,
               NormalHitDamageBlock, AttackDodge, SkillFire, BadCondition, BadConditionBlock, Kill, Death,
               DeathFriend, DeathTotem, StruckMovementBlock, StruckPhysic, StrucKMagic, UnderHP, HitCritical,
               StruckCritical, StruckDodge, StruckNormalHitBlock, Revive, BossBreak, DmgBlockAbove,
               SpecificSkillCritical, SkillHit, NormalHitCritical, OnStartSector, Stay, OnBreak, UseAttack,
               OnApplyAffect, UseUltimateSkill, SkillHitTargetUnderHP, KnockBackDownBlock, StruckRangedBlock,
               LoopStart, End)

DESCRIBED_ENUM(GDE_PriceType, int32_t, None = 0, Cash, PaidGem, Gem, Gold, MissionToken, End)

DESCRIBED_ENUM(GDE_ProjectileFireType, int32_t, None = -1, SingleTagetSingleFire, SingleTargetMultiFire,
               MultiTargetSingleFire, MultiTargetMultiFire, End)

DESCRIBED_ENUM(GDE_RareType, int32_t, None = -1, Common, Rare, Boss, End)

DESCRIBED_ENUM(GDE_ReqContents, int32_t, None = -1, Scenario, Arena, Daily, Expedition, EndlessTower,
               GuildRaid, GuildSiege, SpecialDungeon, HeroDungeon, End)

DESCRIBED_ENUM(GDE_ReqElement, int32_t, None = -1, Fire, Water, Earth, End)

DESCRIBED_ENUM(GDE_RewardType, int32_t, None = 0, Gold, FreeGem, PaidGem, ItemEquip, Rune, TeamExp, Actor,
               Jewel, Material, MarkTalentPoint, LionTalentPoint, ScarletTalentPoint, MissionToken,
               TicketDailiyDungeon, ShopPackage, DailyGemPackage, EquipExp, End)

DESCRIBED_ENUM(GDE_RuneType, int32_t, None = -1, Rune1, Rune2, Rune3, Rune4, End)

DESCRIBED_ENUM(GDE_ShopCategoryType, int32_t, None = 0, Special, Gem, Item, Event, Package, Gold, Craft, End)

DESCRIBED_ENUM(GDE_ShopGoodsType, int32_t, None = -1, GachaActor, GachaMultipleActor, GachaItem, Gold,
               FreeGem, DailyGemPackage, ShopPackage, ItemEquip, ChangeName, ActorSelect, Actor, Rune,
               PaidGem, LevelUpPackage, OfferWall, Stamina, ArenaTicket, RuneDust, End)

DESCRIBED_ENUM(GDE_ShopRandomTriggerType, int32_t, None = -1, OpenShop, ClearScenario, OpenRuneCraft,
               OpenArena, End)

DESCRIBED_ENUM(GDE_ShopSaleType, int32_t, None = -1, Hot, NewArrival, Sale, Limit, End)

DESCRIBED_ENUM(GDE_ShopSeasonType, int32_t, None = -1, SpecialPack, MonthlyPack, HolidayPack, End)

DESCRIBED_ENUM(GDE_SkillCastType, int32_t, None = -1, Cast, Focus, LeaderSkill, End)

DESCRIBED_ENUM(GDE_SkillFireType, int32_t, None = -1, Melee, Projectile, InstantRange, TeleportHit, End)

DESCRIBED_ENUM(GDE_SkillHitType, int32_t, None = -1, IgnoreDefense, IgnoreElement, MustHit, MustCritical, End)

DESCRIBED_ENUM(GDE_SkillImmuneType, int32_t, None = 0,
               Diminishing,  // each one lasts shorter than the one before
               Immune, End)

DESCRIBED_ENUM(GDE_SkillOrientType, int32_t, None = 0, Talent, Rune, Equip, Set, End)

DESCRIBED_ENUM(GDE_SkillResourceType, int32_t, None = -1, Rage, Mana, Energy, End)

DESCRIBED_ENUM(GDE_SkillResultProcType, int32_t, None = 0,
               FirstHit,  // the result runs on the first hit of a use
               LastHit,   // on the last hit
               EveryHit,  // on every hit
               End)

DESCRIBED_ENUM(GDE_SkillResultType, int32_t, None = -1, Heal, Dispell, DispellAll, Summon, Pull, KnockBack,
               Rush, RushKnockBack, RushKnockBackAlone, LifeSteal, LifeStealHealOther, HealByMaxHP,
               LifeStealByMaxHP, DispellNHeal, EnergyRegen, AddSkillCooltime, HealByMyMaxHP,
               GoodConditionSteal, RandomTeleport, ConsumeEnergy, GainEnergy, ConsumeStackDmg,
               ConsumeStackAffect, ConsumeStackBreakPower, ReduceBreak, BackStepShot, MoveToTarget,
               EventTrigger, SelfHealByMaxHP, ReduceSkillCooltime, Suicide, Teleport, ResetTarget,
               UnregisterSkill, TeleportNResetTarget, UnregisterSkillNSuicide, RushLoop, Kill, End)

DESCRIBED_ENUM(GDE_SkillTalentType, int32_t, None = 0, Basic, Spec1, Spec2, Spec3, End)

DESCRIBED_ENUM(GDE_SkillType, int32_t, None = -1, Active, Auto, Passive, PassiveProc, Leader, Attack,
               Ultimate, Upgrade, Master, End)

DESCRIBED_ENUM(GDE_Smithy_Menu, int32_t, None = 0, EquipCraft, JewelCraft, MaterialCraft, Enchant, Socketing,
               End)

DESCRIBED_ENUM(GDE_SoundType, int32_t, None = 0, BGM, Attack, ActiveSkill, UltimateSkill, Ready, Death,
               Struck, End)

DESCRIBED_ENUM(GDE_StoryType, int32_t, None = 0, Cinematic, Dialog, End)

DESCRIBED_ENUM(GDE_SupplyType, int32_t, None = -1, FirstAid, StunGrenade, Flare, End)

DESCRIBED_ENUM(GDE_TargetPriorityType, int32_t,
               None = 0,               // no order: empty result
               Random,                 // a random permutation of the candidates
               Distance,               // nearest first
               DistanceDesc,           // farthest first
               TargetDefense,          // lowest physical defence first
               TargetDefenseDesc,      // highest physical defence first
               TargetHP,               // lowest HP ratio first
               TargetHPDesc,           // highest HP ratio first
               PrevTarget,             // empty result
               TargetAttackPower,      // lowest attack power first
               TargetAttackPowerDesc,  // highest attack power first
               RandomRepeatable,       // nearest first
               TargetRange,            // empty result
               TargetRangeDesc,        // empty result
               Element,                // empty result
               ElementDesc,            // empty result
               DistanceElement,        // empty result
               TargetMagicPower,       // lowest magic power first
               TargetMagicPowerDesc,   // highest magic power first
               TargetMoveSpeed,        // lowest move speed first
               TargetMoveSpeedDesc,    // highest move speed first
               End)                    // empty result

DESCRIBED_ENUM(GDE_TargetType, int32_t, None = -1, Self, Friend, Enemy, All, Boss, OtherFriend,
               ExceptMainEnemy, ExceptSplashMain, End)

DESCRIBED_ENUM(GDE_WebMissionType, int32_t, None = -1, AttendCount, AttendRewardInfo, CountPointTotalRemain,
               CountPointSumClear, CountPointCompleteReward, RewardCountClearAll, RewardCountRewardAll,
               RewardPointUse, RewardPointReq, EventDropItem, EventDBTeamLevel, EventDBMapClear,
               EventRuneEnchant, EventRuneEquipSet, EventHeroLevelUp, EventHeroPromote, EventHeroSummon,
               EventTeamLevelUp, EventMapClear, EventMapStart, EventFriendPointGift, RewardCountReq,
               EventFriendPointUse, EventGoldUse, EventStaminaUse, CountSumReward, EventGuildCreateReward,
               EventGuildJoinReward, QuizRewardPoint, RewardTotalPointUse, EventBattlePoint, GuildWarWin,
               GuildWarLose, CountSumPoint, CountReq, EventItemUse, EventMissionClear, EventHeroCombine, End)

DESCRIBED_ENUM(GDE_WeekType, int32_t, None = 0, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday,
               Saturday, End)

DESCRIBED_ENUM(GDE_WorldMapType, int32_t, None = -1, Decain, Trillion, Aita, Shaha, HolyGround, Bellasia, End)
