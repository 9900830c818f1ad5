#include "meta/rewards/RewardGroup.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RewardTables.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/rewards/RewardItem.h"
#include "meta/rewards/RewardProcessor.h"
#include "roster/display/StandardItemSlot.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(RewardItemAnimation, Component, FIELDS(animObj, parentTr, effectparentTr))
DESCRIBE_COMPONENT(RewardGroup, Component,
                   FIELDS(rewardList, firstitem, temprewardItem, tempRewardItemReward, parentTr))

void RewardGroup::OnCreate() { Helper_UI::SetActive(temprewardItem, false); }

// ---- What a map or an expedition can give ----

void RewardGroup::Init(int32_t map_id) {
    StartAnew();
    Helper_UI::SetActive(firstitem, false);
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(map_id);
    if (!map) return;
    ShowFirstReward(*map);
    for (const int32_t listID :
         {map->RewardListS, map->RewardListA != 0 ? map->RewardListA : map->RewardListB}) {
        if (listID == 0) continue;
        for (const DataRef<GDS_RewardList>& row : GameDB::Instance()->FindRewardList(listID))
            if (row->DropProb != 0) ShowMapReward(*map, *row);
    }
    if (map->MapType == GDE_MapType::DailyEquipExp)
        ShowMapReward(*map, {.RewardType = GDE_RewardType::EquipExp});
}

void RewardGroup::ShowFirstReward(const GDS_BattleMap& map) {
    if (!firstitem || map.FirstRewardType == GDE_RewardType::None) return;
    const bool isEquipment = map.FirstRewardType == GDE_RewardType::ItemEquip;
    firstitem->SetRewardInfo(RewardInfo{._rewardType = map.FirstRewardType,
                                        ._num = isEquipment ? 0 : map.FirstRewardCount,
                                        ._rewardItemID = map.FirstRewardID,
                                        ._rewardItemLevel = isEquipment ? map.RewardLevel : 0,
                                        ._isFirstReward = true,
                                        ._isReceived = MapDataMgr::Instance()->IsClearedMap(map.ID)});
    Helper_UI::SetActive(firstitem, true);
}

void RewardGroup::ShowMapReward(const GDS_BattleMap& map, const GDS_RewardList& row) {
    RewardInfo info{._rewardType = row.RewardType, ._rewardItemID = row.Reward};
    if (row.RewardType == GDE_RewardType::ItemEquip) {
        info._num = 0;
        info._rewardItemLevel = map.RewardLevel + row.ItemLevelRangePlus;
    } else if (RewardProcessor::IsCountableReward(row.RewardType)) {
        info._num = row.Count;
        for (const Ref<RewardItem>& shown : rewardList)
            if (shown->RewardType() == row.RewardType && shown->GetScriptID() == row.Reward)
                return shown->SetCount(std::max(shown->Count(), row.Count));
    }
    const Ref<RewardItem> item = AddCopy(info);
    // How much these dungeons give depends on how the battle goes.
    const bool isEarned =
        (map.MapType == GDE_MapType::DailyTalentPoint && row.RewardType == GDE_RewardType::Material) ||
        (map.MapType == GDE_MapType::DailyGold && row.RewardType == GDE_RewardType::Gold);
    if (item && isEarned) item->HideCount();
}

void RewardGroup::Init(const DataRef<GDS_Explore>& script) {
    StartAnew();
    if (!script) return;
    const auto addMaterial = [this](int32_t id, int32_t count, bool isRare) {
        if (GameDB::Instance()->FindMaterialItem(id))
            AddCopy({._rewardType = GDE_RewardType::Material,
                     ._num = count,
                     ._rewardItemID = id,
                     ._isExploreRare = isRare});
    };
    addMaterial(script->RewardID1, script->RewardCount1, false);
    addMaterial(script->RewardID2, script->RewardCount2, false);
    addMaterial(script->RewardID3, script->RewardCount3, false);
    if (script->RewardRareType == GDE_RewardType::MissionToken)
        AddCopy({._rewardType = GDE_RewardType::MissionToken,
                 ._num = script->RewardRareCount,
                 ._isExploreRare = true});
    else if (script->RewardRareType != GDE_RewardType::None)
        addMaterial(script->RewardRareID, script->RewardRareCount, true);
    SetExploreRare();
}

Ref<RewardItem> RewardGroup::AddCopy(const RewardInfo& info) {
    const Ref<RewardItem> item = Helper_UI::ShowCopy<RewardItem>(temprewardItem, parentTr);
    if (!item) return nullptr;
    item->SetRewardInfo(info);
    objList.push_back(item->GetObject());
    return rewardList.emplace_back(item);
}

// ---- What was given ----

void RewardGroup::InitRewards(const Shared<Rewards>& rewards) {
    ClearReward();
    if (!rewards) return;
    for (const RewardInfo& info : rewards->_rewards)
        if (const Ref<RewardItem> item = GetEmptyRewardItem()) item->SetRewardInfo(info);
}

void RewardGroup::InitRewardsAnim(const Shared<Rewards>& rewards) {
    StartAnew();
    if (!rewards) return;
    for (const RewardInfo& info : rewards->_rewards)
        if (const Ref<RewardItem> item = GetEmptyRewardItemAnim(info._isExploreRare))
            item->SetRewardInfo(info);
}

void RewardGroup::ResetRewardItem(const Shared<Rewards>& rewards) {
    if (!rewards) return;
    for (size_t i = 0; i < std::min(rewards->_rewards.size(), rewardList.size()); ++i)
        rewardList[i]->SetRewardInfo(rewards->_rewards[i]);
    SetGrownUp();
}

Ref<RewardItem> RewardGroup::GetEmptyRewardItem() {
    return Helper_UI::ShowFreeOrCopy(rewardList, temprewardItem, parentTr);
}

Ref<RewardItem> RewardGroup::GetEmptyRewardItemAnim(bool isBonus) {
    if (const Ref<RewardItem> free = Helper_UI::ShowFreeOrCopy(rewardList, nullptr, nullptr)) return free;
    const auto holder = Helper_UI::ShowCopy<RewardItemAnimation>(tempRewardItemReward, parentTr);
    if (!holder) return nullptr;
    (isBonus ? holder->parentTr : holder->effectparentTr)->SetAsLastSibling();
    ResourceMgr::Instance()->LoadRewardEffect(holder->effectparentTr, isBonus ? "reward_bonus" : "reward_FX");
    rewardAnimList.push_back(holder);
    objList.push_back(holder->GetObject());
    return Helper_UI::ShowFreeOrCopy(rewardList, temprewardItem, holder->parentTr);
}

void RewardGroup::SetGrownUp() {
    for (const Ref<RewardItem>& item : rewardList)
        if (item->_standardItemSlot) item->_standardItemSlot->SetGrownUp();
}

void RewardGroup::SetExploreRare() {
    for (const Ref<RewardItem>& item : rewardList) {
        if (!item->GetExploreRare() || !item->_standardItemSlot) continue;
        item->_standardItemSlot->SetExploreBonusItem();
        item->_standardItemSlot->SetNormaFrame(false);
    }
}

// ---- Single places ----

Ref<RewardItem> RewardGroup::ShowAt(int32_t index) {
    if (static_cast<size_t>(index) >= rewardList.size()) return nullptr;
    const Ref<RewardItem> item = rewardList[static_cast<size_t>(index)];
    Helper_UI::SetActive(item, true);
    return item;
}

void RewardGroup::AddRewardItem(int32_t index, int32_t itemID, int32_t count, bool isCount,
                                GDE_RewardType type) {
    if (const Ref<RewardItem> item = ShowAt(index))
        item->SetRewardItem(itemID, 0, count, isCount, type, 0, false);
}

void RewardGroup::AddRewardDefault(int32_t index, GDE_RewardType type, int32_t count) {
    AddRewardItem(index, 0, count, true, type);
}

void RewardGroup::AddRewardActor(int32_t index, int32_t actorID) {
    if (const Ref<RewardItem> item = ShowAt(index)) item->SetRewardActor(actorID);
}

void RewardGroup::AddRewardActor(int32_t index, const Shared<ActorData>& hero) {
    if (const Ref<RewardItem> item = ShowAt(index)) item->SetRewardActor(hero);
}

// ---- Clearing ----

void RewardGroup::ClearReward() {
    for (const Ref<RewardItem>& item : rewardList) {
        item->Clear();
        Helper_UI::SetActive(item, false);
    }
}

void RewardGroup::ClearRewardObject() {
    for (const Ref<SceneObject>& copy : std::exchange(objList, {})) DestroyNow(copy);
    std::erase(rewardList, nullptr);
    rewardAnimList.clear();
}

void RewardGroup::StartAnew() {
    ClearReward();
    ClearRewardObject();
    rewardList.clear();
}
