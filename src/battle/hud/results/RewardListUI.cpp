/*
 * Lists what a battle paid: gold, item experience, a gold bonus and the reward icons. Init takes
 * one of two ways: if BattleData_Reward has a Rewards object, its icons are built at once and
 * revealed one after another by a routine; if not, they are added directly from `rewardList`,
 * filtered by HasIcon. The gold text is reckoned from `rewardList` and the stage in both cases.
 * ResetRewards refreshes texts and icons, but neither updates the bonus nor starts the reveal
 * again.
 */
#include "battle/hud/results/RewardListUI.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/Helper_BattleStage.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardGroup.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(RewardListUI, Component, FIELDS(RewardslotGroup, goldText, weaponExpText, bonusText))

namespace {

BattleData_Reward& Paid() { return *BattleDataMgr::Instance()->reward; }

int32_t GoldOf(const BattleStage& stage) {
    // In the gold dungeon the sector's gold is the dropped gold.
    const bool isCounted = BattleDataMgr::Instance()->selectedMapType() == GDE_MapType::DailyGold;
    // With 300 dropped and 200 from the sector this gives 500, but 300 in the gold dungeon, where
    // adding both would count the same gold twice.
    return RewardListUI::GetDroppedGold() + (isCounted ? 0 : stage.sectorResult.rewardGold);
}

bool HasIcon(const BattleRewardInfo& entry) {
    using enum RewardCreateType;
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (entry.rewardType == GDE_RewardType::Actor) return false;
    // Outside chapters, the arena and daily maps every entry but an Actor gets an icon; in those
    // three, experience and the other create types are left out.
    if (!battle->isChapterMap() && !battle->isArenaMap() && !battle->isDailyBattleMap()) return true;
    return entry.rewardType != GDE_RewardType::TeamExp && entry.rewardType != GDE_RewardType::EquipExp &&
           (entry.createType == Default || entry.createType == MapRandomDrop ||
            entry.createType == MapFirstClear);
}

}  // namespace

void RewardListUI::Init() {
    InitText();
    if (Paid().GetRewards())
        InitRewards(Paid().GetRewards());
    else
        InitReward();
}

void RewardListUI::InitText() {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!goldText || !stage) return;
    const std::string gold = Helper_Account::ConvertGoodsNumber(GoldOf(*stage));
    goldText->SetText(gold);
    goldText->SetRich(gold.find("color") != std::string::npos);
    Helper_UI::Write(weaponExpText, std::to_string(stage->sectorResult.itemExp));
}

int32_t RewardListUI::GetDroppedGold() {
    int32_t gold = 0;
    for (const BattleRewardInfo& entry : Paid().rewardList)
        if (entry.rewardType == GDE_RewardType::Gold) gold += entry.value;
    return gold;
}

void RewardListUI::InitRewards(const Shared<Rewards>& rewards) {
    // Comes before the check, as the bonus has its own text and does not need the slots.
    InitBonus();
    if (!RewardslotGroup) return;
    Clear();
    RewardslotGroup->InitRewardsAnim(rewards);
    RewardslotGroup->SetGrownUp();
    StartRoutine(OnProcessStepByStepReward());
}

Routine RewardListUI::OnProcessStepByStepReward() {
    // A copy, so that the loop keeps its own list across the waits if the group's list changes
    // meanwhile.
    const std::vector<Ref<RewardItemAnimation>> items = RewardslotGroup->rewardAnimList;
    co_await WaitSeconds(0.25f);
    for (const Ref<RewardItemAnimation>& item : items) {
        // The first icon appears after about 0.35 s, the third after 0.55 s; an empty entry still
        // takes its turn.
        co_await WaitSeconds(0.1f);
        if (item) Helper_UI::SetActive(item->animObj, true);
    }
}

void RewardListUI::InitReward() {
    InitBonus();
    if (!RewardslotGroup) return;
    // Advances only for entries that are shown, so hidden ones leave no gap in the numbering.
    int32_t index = 0;
    for (const BattleRewardInfo& entry : Paid().rewardList) {
        if (!HasIcon(entry)) continue;
        if (entry.rewardType == GDE_RewardType::ItemEquip || entry.rewardType == GDE_RewardType::Material)
            RewardslotGroup->AddRewardItem(index++, entry.value, static_cast<int32_t>(entry.param), false,
                                           entry.rewardType);
        else
            RewardslotGroup->AddRewardDefault(index++, entry.rewardType, entry.value);
    }
}

void RewardListUI::InitBonus() {
    if (!bonusText) return;
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    const int32_t bonus = stage && GoldOf(*stage) > 0 ? Helper_BattleStage::GetBonusValue() : 0;
    // The parent is switched, so whatever surrounds the text goes with it when there is no bonus.
    Helper_UI::SetActive(bonusText->GetObject()->GetParent(), bonus > 0);
    bonusText->SetText(FormatText("+{0}%", bonus));
}

void RewardListUI::ResetRewards() {
    InitText();
    ResetRewards(Paid().GetRewards());
}

void RewardListUI::ResetRewards(const Shared<Rewards>& rewards) {
    if (RewardslotGroup) RewardslotGroup->ResetRewardItem(rewards);
}

void RewardListUI::Clear() {
    if (RewardslotGroup) RewardslotGroup->ClearReward();
}
