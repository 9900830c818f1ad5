#include "meta/rewards/RewardProcessor.h"

#include "data/GameDB.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/Rewards.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"

namespace {

Shared<EquipItem> AddEquipItem(const ServerDefReward& reward) {
    const Shared<ServerDefItem> record = MakeShared<ServerDefItem>();
    record->itemidx = reward.itemidx;
    record->itemid = reward.itemid;
    record->level = reward.level;
    record->randomColorR = reward.randomColorR;
    record->randomColorG = reward.randomColorG;
    record->randomColorB = reward.randomColorB;
    record->mainAbilityType = reward.mainAbilityType;
    record->mainAbilityValue = reward.mainAbilityValue;
    record->primaryAbilityType = reward.primaryAbilityType;
    record->primaryAbilityValue = reward.primaryAbilityValue;
    record->randomAbilityCount = reward.randomAbilityCount;
    record->randomAbilityType1 = reward.randomAbilityType1;
    record->randomAbilityValue1 = reward.randomAbilityValue1;
    record->randomAbilityType2 = reward.randomAbilityType2;
    record->randomAbilityValue2 = reward.randomAbilityValue2;
    record->randomAbilityType3 = reward.randomAbilityType3;
    record->randomAbilityValue3 = reward.randomAbilityValue3;
    record->jewelSlotCount = reward.jewelSlotCount;
    const Shared<EquipItem> item =
        EquipItemMgr::Instance()->AddItem(reward.itemid, reward.itemidx, 0, GDE_ItemSlotType::None, record);
    if (item) item->isNew = true;
    return item;
}

Shared<RuneItem> AddRune(const ServerDefReward& reward) {
    const Shared<ServerDefItemRune> record = MakeShared<ServerDefItemRune>();
    record->runeidx = reward.itemidx;
    record->runeid = reward.itemid;
    record->level = reward.level;
    const Shared<RuneItem> rune = RuneItemMgr::Instance()->AddItem(reward.itemid, reward.itemidx, record);
    if (rune) rune->isNew = true;
    return rune;
}

// The owned stack, or a new one that is still empty; none of a kind without a row.
Shared<JewelItem> FindJewel(const ServerDefReward& reward) {
    if (!GameDB::Instance()->FindJewelItem(reward.itemid)) return nullptr;
    const Shared<JewelItemMgr> jewels = JewelItemMgr::Instance();
    const Shared<JewelItem> owned = jewels->GetJewelItem(reward.itemidx);
    return owned ? owned : jewels->AddItem(reward.itemid, reward.itemidx, MakeShared<ServerDefItemJewel>());
}

Shared<MaterialItem> FindMaterial(const ServerDefReward& reward) {
    if (!GameDB::Instance()->FindMaterialItem(reward.itemid)) return nullptr;
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    const Shared<MaterialItem> owned = materials->GetMaterialItem(reward.itemidx);
    return owned ? owned
                 : materials->AddItem(reward.itemid, reward.itemidx, MakeShared<ServerDefItemMaterial>());
}

// Turns the new total into the gain.
void SetTotal(int32_t& count, ServerDefReward& reward) {
    const int32_t total = reward.param;
    reward.param = total - count;
    count = total;
}

void AddTeamExp(const ServerDefReward& reward, bool isDelayed) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (isDelayed)
        account->AddDelayExp(reward.value);
    else
        account->SetAccountExp(account->accountExp() + reward.value);
    account->UpdateStamina(reward.param);
}

void AddTalentPoints(int32_t actorID, int32_t points) {
    if (const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActorDataByActorID(actorID))
        hero->SetTalent_point(hero->talent_point() + points);
}

}  // namespace

void RewardProcessor::Process_reward(ServerDefReward& reward, const Shared<Rewards>& rewards, bool firstclear,
                                     bool useDealyTeamExp) {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    RewardInfo line{._rewardType = GDE_RewardType(reward.type), ._num = reward.value};
    line._isFirstReward = firstclear;
    const auto showItem = [&](int32_t count, int32_t level) {
        line._num = count;
        line._rewardItemID = reward.itemid;
        line._rewardItemSerialID = count != 0 ? reward.itemidx : 0;  // else the whole stack would be shown
        line._rewardItemLevel = level;
    };

    switch (line._rewardType) {
        case GDE_RewardType::Gold:
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem:
        case GDE_RewardType::MissionToken:
            CurrencyMgr::Instance()->Increase(GetPriceType(line._rewardType), reward.value);
            break;
        case GDE_RewardType::ItemEquip: {
            const Shared<EquipItem> item = AddEquipItem(reward);
            if (!item) return;
            showItem(1, reward.level);
            missions->OnGainEquipItem(item, 1, true);
            break;
        }
        case GDE_RewardType::Rune: {
            const Shared<RuneItem> rune = AddRune(reward);
            if (!rune) return;
            showItem(1, reward.level);
            missions->OnGainRune(rune, 1);
            missions->OnRuneLevel(rune);
            break;
        }
        case GDE_RewardType::Jewel: {
            const Shared<JewelItem> jewel = FindJewel(reward);
            if (!jewel) return;
            SetTotal(jewel->_count, reward);
            showItem(reward.param, 0);
            missions->OnGainJewel(jewel, reward.param);
            break;
        }
        case GDE_RewardType::Material: {
            const Shared<MaterialItem> material = FindMaterial(reward);
            if (!material) return;
            SetTotal(material->_count, reward);
            showItem(reward.param, 0);
            missions->OnGainMaterialItem(material, reward.param);
            break;
        }
        case GDE_RewardType::TeamExp:
            AddTeamExp(reward, useDealyTeamExp);
            if (reward.value < 1) return;
            break;
        case GDE_RewardType::MarkTalentPoint: AddTalentPoints(GameDB::ActorID_Mark, reward.value); break;
        case GDE_RewardType::LionTalentPoint: AddTalentPoints(GameDB::ActorID_Lion, reward.value); break;
        case GDE_RewardType::ScarletTalentPoint:
            AddTalentPoints(GameDB::ActorID_Scarlet, reward.value);
            break;
        default: return;
    }
    if (rewards) rewards->_rewards.push_back(line);
}

void RewardProcessor::Process_Explore(ServerDefReward& reward, const Shared<Rewards>& rewards, bool isRare) {
    const GDE_RewardType type{reward.type};
    if (type != GDE_RewardType::MissionToken && type != GDE_RewardType::Material) return;
    const size_t before = rewards ? rewards->_rewards.size() : 0;
    Process_reward(reward, rewards, false, false);
    if (rewards && rewards->_rewards.size() > before) rewards->_rewards.back()._isExploreRare = isRare;
}

bool RewardProcessor::Process_reward_Currency(GDE_RewardType type, int32_t addValue,
                                              const Shared<Rewards>& rewardRecoder) {
    const GDE_PriceType currency = GetPriceType(type);
    if (currency == GDE_PriceType::None) return false;
    CurrencyMgr::Instance()->Increase(currency, addValue);
    if (rewardRecoder) rewardRecoder->_rewards.push_back({._rewardType = type, ._num = addValue});
    return true;
}

void RewardProcessor::Process_Craft(const Shared<ServerDefItem>& reward, const Shared<Rewards>& rewards) {
    const Shared<EquipItem> item =
        EquipItemMgr::Instance()->AddItem(reward->itemid, reward->itemidx, 0, GDE_ItemSlotType::None, reward);
    if (!item) return;
    item->isNew = true;
    if (rewards)
        rewards->_rewards.push_back({._rewardType = GDE_RewardType::ItemEquip,
                                     ._rewardItemID = reward->itemid,
                                     ._rewardItemSerialID = reward->itemidx,
                                     ._rewardItemLevel = reward->level});
    SubWindow_Reward::SetParamReward(rewards);
    SubWindow_Reward::Show();
    MissionMgr::Instance()->OnMakeCraft(item, !rewards);
    MissionMgr::Instance()->OnGainEquipItem(item, 1, !rewards);
}

void RewardProcessor::Process_rewardDisassemble(const ServerDefRewardDisaaemble& reward,
                                                const Shared<Rewards>& rewards) {
    if (reward.type != ToInt(GDE_RewardType::Jewel) && reward.type != ToInt(GDE_RewardType::Material)) return;
    ServerDefReward stack;
    stack.type = reward.type;
    stack.itemidx = reward.itemidx;
    stack.itemid = reward.itemid;
    stack.param = reward.param;
    Process_reward(stack, rewards, false, false);
}

bool RewardProcessor::IsCountableReward(GDE_RewardType type) {
    using enum GDE_RewardType;
    return (type >= Gold && type <= PaidGem) || type == TeamExp || (type >= Jewel && type <= MissionToken) ||
           type == EquipExp;
}

bool RewardProcessor::IsItemReward(GDE_RewardType type) {
    using enum GDE_RewardType;
    return type == ItemEquip || type == Rune || type == Jewel || type == Material;
}

GDE_PriceType RewardProcessor::GetPriceType(GDE_RewardType type) {
    switch (type) {
        case GDE_RewardType::Gold: return GDE_PriceType::Gold;
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: return GDE_PriceType::Gem;
        case GDE_RewardType::MissionToken: return GDE_PriceType::MissionToken;
        default: return GDE_PriceType::None;
    }
}

bool RewardProcessor::IsSame_PriceType_And_RewardType(GDE_PriceType priceType, GDE_RewardType rewardType) {
    if (priceType == GDE_PriceType::PaidGem) priceType = GDE_PriceType::Gem;
    return (priceType == GDE_PriceType::Gem || priceType == GDE_PriceType::Gold) &&
           priceType == GetPriceType(rewardType);
}

int32_t RewardProcessor::Find_Currency(const ServerList<ServerDefReward>& list, GDE_PriceType priceType) {
    int32_t sum = 0;
    for (const Shared<ServerDefReward>& reward : Entries(list))
        if (IsSame_PriceType_And_RewardType(priceType, GDE_RewardType(reward->type))) sum += reward->value;
    return sum;
}

int32_t RewardProcessor::Find_ByRewardType(const ServerList<ServerDefReward>& list, GDE_RewardType type) {
    for (const Shared<ServerDefReward>& reward : Entries(list))
        if (reward->type == ToInt(type)) return reward->value;
    return 0;
}
