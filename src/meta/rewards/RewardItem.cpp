#include "meta/rewards/RewardItem.h"

#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardProcessor.h"
#include "meta/rewards/RewardTypeUI.h"
#include "roster/display/ItemSlotUI.h"
#include "roster/display/StandardItemSlot.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(RewardItem, Component,
                   FIELDS(_standardItemSlot, actorSlot, itemSlot, rewardImage, firstRewardObj, _markReceived))

void RewardItem::SetRewardInfo(std::optional<RewardInfo> info) {
    if (!info) return CloseAllSlot();
    const GDE_RewardType type = info->_rewardType;
    const bool isItem = info->_rewardItemID != 0 && RewardProcessor::IsItemReward(type);
    SetRewardItem(info->_rewardItemID, info->_rewardItemLevel, info->_num, false, type,
                  isItem ? info->_rewardItemSerialID : 0, info->_isReceived);
    if (!_standardItemSlot && itemSlot && RewardProcessor::IsCountableReward(type))
        itemSlot->Init(type, info->_rewardItemID, info->_rewardItemLevel, info->_num, true);
    if (!isItem && !_standardItemSlot && rewardImage) {
        rewardImage->Init(type, info->_num);
        Helper_UI::SetActive(rewardImage, true);
    }
    Helper_UI::SetActive(firstRewardObj, info->_isFirstReward);
    _data = info;
}

void RewardItem::SetRewardItem(int32_t itemID, int32_t level, int32_t count, bool, GDE_RewardType type,
                               uint64_t serverSerial, bool isReceived) {
    CloseAllSlot();
    Helper_UI::SetActive(_markReceived, isReceived);
    if (_standardItemSlot) {
        _standardItemSlot->InitRewardItem(type, itemID, level, count, serverSerial);
        Helper_UI::SetActive(_standardItemSlot, true);
    } else if (itemSlot) {
        itemSlot->Init(type, itemID, level, count, false);
        Helper_UI::SetActive(itemSlot, true);
    }
}

void RewardItem::SetRewardActor(int32_t actorID) { SetRewardActor(GameDB::Instance()->FindActor(actorID)); }

void RewardItem::SetRewardActor(const DataRef<GDS_Actor>& script) {
    CloseAllSlot();
    if (!actorSlot || !script) return;
    actorSlot->Init(script, 1, 0, false, 1);
    actorSlot->SetActorName(Localized(script->InName));
    Helper_UI::SetActive(actorSlot, true);
}

void RewardItem::SetRewardActor(const Shared<ActorData>& hero) {
    CloseAllSlot();
    if (actorSlot) actorSlot->Init(hero, false, 0);
    Helper_UI::SetActive(actorSlot, true);
}

void RewardItem::HideCount() {
    if (_standardItemSlot) _standardItemSlot->HideCount();
}

void RewardItem::SetCountTextColor(Color32 color) {
    if (!_standardItemSlot) return;
    for (const Ref<Text>& text : {_standardItemSlot->_txtCount, _standardItemSlot->_txtLevel})
        if (text) text->SetColor(color);
}

void RewardItem::CloseAllSlot() {
    if (_standardItemSlot) _standardItemSlot->SetNewMark(false);
    Helper_UI::SetActive(_standardItemSlot, false);
    Helper_UI::SetActive(_markReceived, false);
    Helper_UI::SetActive(firstRewardObj, false);
    Helper_UI::SetActive(actorSlot, false);
    Helper_UI::SetActive(itemSlot, false);
    Helper_UI::SetActive(rewardImage, false);
    _data.reset();
}

void RewardItem::Clear() {
    if (actorSlot) actorSlot->Clear();
    if (itemSlot) itemSlot->Clear();
    if (rewardImage) rewardImage->Clear();
    CloseAllSlot();
}

int32_t RewardItem::GetScriptID() const { return _standardItemSlot ? _standardItemSlot->GetScriptID() : 0; }

int32_t RewardItem::Count() const { return _standardItemSlot ? _standardItemSlot->Count() : 0; }

void RewardItem::SetCount(int32_t count) {
    if (_standardItemSlot) _standardItemSlot->SetCount(count);
}
