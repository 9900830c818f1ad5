/*
 * Shows a reward piece and the worn piece of the same slot side by side for one hero. Opening
 * takes the pieces and the hero from EquipItemMgr, works out the slot and lets OnComapreItme fill
 * the panels. Closing empties that hand-over and has the reward windows renew their entries.
 * Whoever opens the window must therefore fill EquipItemMgr first.
 */
#include "screens/items/equipment/SubWindow_CompareItem.h"

#include "battle/hud/results/RewardListUI.h"
#include "battle/hud/results/RewardWindow.h"
#include "data/ProgramItemScript.h"
#include "engine/ui/Layout.h"
#include "meta/rewards/RewardGroup.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/equipment/UIInvenEquipItem.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/UIAssetIcon.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_CompareItem, SubWindow, FIELDS(_rewardItem, _equipItem, _layoutGroup, _actorImg))

Routine SubWindow_CompareItem::OnProcess_Open() {
    const Shared<EquipItemMgr> store = EquipItemMgr::Instance();
    _isCompare = store->_isCompare;
    _compareEquipItem = store->_compareItem;
    _rewardEquipItem = store->_rewarditem;
    _compareActor = store->_compareActor;
    // Both panels are released before the check, so that a missing piece or hero leaves them empty
    // and not with the last comparison.
    _rewardItem->Realse();
    _equipItem->Realse();
    if (!_rewardEquipItem || !_compareActor) co_return;
    // The slot has to be known before OnComapreItme, which looks up the worn piece by it.
    slotType = UIInvenEquipItem::SlotFor(_compareActor, *_rewardEquipItem);
    OnComapreItme(true, false);
    if (_actorImg) _actorImg->LoadImage(GetPortrait(_compareActor->actorClass()), true);
    // Comes after the panels are filled, because OnComapreItme passes the forge flag for a piece
    // that is already worn.
    Helper_UI::SetActive(_equipItem->forgeObj, false);
    co_await NextFrame();
}

// The marks of the rewards behind it may be out of date now.
Routine SubWindow_CompareItem::OnProcess_Close() {
    const Shared<EquipItemMgr> store = EquipItemMgr::Instance();
    // The pieces and the hero are let go in the store as well as here, so the next opening cannot
    // pick up old ones.
    store->_isCompare = _isCompare = false;
    store->_compareItem = store->_rewarditem = _compareEquipItem = _rewardEquipItem = nullptr;
    store->_compareActor = _compareActor = nullptr;
    const Ref<UIMgr> windows = UIMgr::Instance();
    // Either reward window may be absent, so each is looked up and renewed on its own.
    if (const auto window = RefCast<RewardWindow>(windows->GetWindowUI(WindowType::winReward)))
        window->rewardListUI->ResetRewards();
    if (const auto window = RefCast<SubWindow_Reward>(windows->GetSubWindowUI(SubWindowType::reward)))
        window->RenewRewards();
    co_await NextFrame();
}

// It waits for the server, or the marks would be set before the piece is worn.
void SubWindow_CompareItem::OnEscapeProcess() {
    if (!QWNetworkMgr::IsWaitingRecv()) SubWindow::OnEscapeProcess();
}

void SubWindow_CompareItem::OnComapreItme(bool ShowEquipBtn, bool showUnEquipBtn) {
    // If the hero already wears the reward in his current preset, there is nothing to compare, and
    // it is shown in the worn panel alone.
    if (_compareActor->IsEquipedItemCurPreset(_rewardEquipItem->_serialID))
        return OnSelectEquipSlotItem(_rewardEquipItem, true, showUnEquipBtn, slotType);
    const Shared<EquipItem> worn = EquipItemMgr::Instance()->GetEquipItem(_compareActor, slotType);
    // With an empty slot or a default item this fills nothing, and the reward stands alone.
    OnSelectEquipSlotItem(worn, false, false, slotType);
    OpenRewardItem(_rewardEquipItem, _compareActor, ShowEquipBtn, showUnEquipBtn, false, slotType);
    if (worn) _equipItem->SetRingSlotChange(_rewardEquipItem);
}

void SubWindow_CompareItem::OpenRewardItem(const Shared<EquipItem>& item,
                                           const Shared<ActorData>& selectedData, bool ShowEquipBtn,
                                           bool showUnEquipBtn, bool, GDE_ItemSlotType slot) {
    // The equipment tab passes itself here; this window has no such tab behind it, so the panel
    // gets null.
    _rewardItem->onprocessOpen(nullptr);
    _rewardItem->SetItem(selectedData, item, ShowEquipBtn, showUnEquipBtn, false, false, slot, false);
}

void SubWindow_CompareItem::OnSelectEquipSlotItem(const Shared<EquipItem>& item, bool isforge,
                                                  bool showUnEquip, GDE_ItemSlotType slottype) {
    if (!item || item->_script->IsDefaultItem()) return;
    _equipItem->onprocessOpen(nullptr);
    // The equip flag is false here; only the panel of the reward can offer to put a piece on.
    _equipItem->SetItem(_compareActor, item, false, showUnEquip, isforge, true, slottype, false);
}

std::string SubWindow_CompareItem::GetPortrait(GDE_ActorClassType classType) {
    // Three classes have a portrait; any other gets an empty name until it has a case here.
    switch (classType) {
        case GDE_ActorClassType::Warrior: return "Portrait_Mark_Normal";
        case GDE_ActorClassType::Cleric: return "Portrait_Lion_Normal";
        case GDE_ActorClassType::Ranger: return "Portrait_Scarlet_Normal";
        default: return "";
    }
}
