/*
 * Runs the equipment tab and keeps the slots, the list and the two panels in step with the
 * selected hero. Opening subscribes to three events and fills slots and list; each of the events
 * leads back to Refresh, which reads the selection anew. A tap on a piece ends in
 * OnSelectEquipSlotItem, openDetailWindow or both, and closeDetailWindow undoes them.
 * SetCombatValue has to run before SetCompareStatus, which measures against the ratings it stored.
 * The helmet's picture waits for the reply to its request.
 */
#include "screens/items/equipment/HeroInfoWindow_Item.h"

#include "core/managers/GameMgr.h"
#include "data/ProgramItemScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/items/equipment/CombatChange.h"
#include "screens/items/equipment/HeroInfoEquipSlots.h"
#include "screens/items/equipment/UIInven.h"
#include "screens/items/equipment/UIInvenEquipItem.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"

DESCRIBE_COMPONENT(HeroInfoWindow_Item, SubWindow,
                   FIELDS(_equipSlots, _inven, _detailWindow, _equip_datailWindow, itemDetailObj,
                          _layoutGroup, _datailItemBg, showHelmetImg, showSprite, disableSprite, _helpList),
                   OPERATIONS(OnShowHelmet, closeDetailWindow))

static void ShowHeroMenu(bool show) {
    // Without a hero window the camera is left alone too.
    const Ref<HeroInfoWindow> window = ActorDataMgr::Instance()->actorInfoWindow;
    if (!window) return;
    window->ShowMenu(show);
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby())
        lobby->SetCurActorCamera(show ? Lobby::LobbyCameraType::Zoom : Lobby::LobbyCameraType::Default);
}

Routine HeroInfoWindow_Item::OnProcess_Open() {
    // The listeners are set before the check for a hero, so a tab opened with nobody selected can
    // still be filled by a later event.
    ListenWhileOpen(ActorData::eventChangeEquipItem, Bind<&HeroInfoWindow_Item::OnChangeEquipItem>(this));
    ListenWhileOpen(HeroInfoWindow::eventChagneTalentType, Bind<&HeroInfoWindow_Item::notifyRefresh>(this));
    // It does not matter which piece changed: everything is read again and the list returns to its
    // top.
    ListenWhileOpen(EquipItemMgr::eventChangeItemData, Bind(this, [this](uint64_t) { Refresh(true); }));
    closeDetailWindow();
    selectedData = ActorDataMgr::Instance()->SelectedActorData();
    if (!selectedData) co_return;
    // Stores the ratings against which a tapped piece will be compared.
    SetCombatValue();
    _inven->OnProcess_Open(this, true, selectedData);
    RefreshEquipSlot(false);
    SetShowHelmet();
    ShowHeroMenu(false);
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    co_await NextFrame();
}

Routine HeroInfoWindow_Item::OnProcess_Close() {
    _inven->OnProcess_Close();
    closeDetailWindow();
    // Gives back the menu and the camera that opening took away.
    ShowHeroMenu(true);
    co_await NextFrame();
}

void HeroInfoWindow_Item::Refresh(bool resetInven) {
    selectedData = ActorDataMgr::Instance()->SelectedActorData();
    // SetShowHelmet uses the hero without a check, so it has to stop here when nobody is selected.
    if (!selectedData) return;
    SetShowHelmet();
    SetCombatValue();
    _inven->RefreshInven(resetInven, selectedData);
    RefreshEquipSlot(resetInven);
}

void HeroInfoWindow_Item::RefreshEquipSlot(bool) { _equipSlots->onprocessOpen(this, false, selectedData); }

void HeroInfoWindow_Item::RefreshEquipInven() { _inven->TryListUpdate(); }

void HeroInfoWindow_Item::OnChangeEquipItem(Shared<ActorData> actor, int32_t presetSlot, uint64_t equipItemID,
                                            uint64_t unequipItemID) {
    // The event brings its own hero, who need not be the selected one. The lobby gets that hero,
    // while Refresh reads the selection.
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->UpdateActorStat(actor);
    Refresh(false);
    _inven->OnChangeEquipItem(actor, presetSlot, equipItemID, unequipItemID);
    _equipSlots->OnChangeEquipItem(actor, presetSlot, equipItemID, unequipItemID);
    // The piece of the other panel may have been taken apart.
    const Shared<EquipItem>& worn = _equip_datailWindow->GetItem();
    // A piece of the list was compared with what was worn before the change, so its panel closes,
    // and the other one with it. A worn piece shown alone stays as long as IsOwner holds for it.
    if (_detailWindow->GetItem() || (worn && !worn->IsOwner())) closeDetailWindow();
}

// ---- What a piece would change ----

void HeroInfoWindow_Item::SetCombatValue() {
    LobbyActor_Status current;
    // No piece and slot None: the status describes the hero with what he wears now.
    current.Init(selectedData, nullptr, false, false, GDE_ItemSlotType::None);
    _curCombatDmg = current.GetCombatDamage(0);
    _curCombatArmor = current.GetCombatArmor(0);
}

void HeroInfoWindow_Item::SetCompareStatus(const Shared<EquipItem>& item, bool isSlotChange,
                                           GDE_ItemSlotType slotType, bool isMax) {
    LobbyActor_Status changed;
    changed.Init(selectedData, item, isMax, isSlotChange, slotType);
    // The change is relative to the stored rating: 200 now and 230 with the piece give 15, while
    // 200 and 150 give -25.
    _compareCombatDmg = CombatChange::Percent(_curCombatDmg, changed.GetCombatDamage(0));
    _compareCombatArmor = CombatChange::Percent(_curCombatArmor, changed.GetCombatArmor(0));
}

// ---- The panels ----

void HeroInfoWindow_Item::ShowPanels() {
    Helper_UI::SetActive(itemDetailObj, true);
    Helper_UI::SetActive(_datailItemBg, true);
    // While the panels are up, escape runs closeDetailWindow, which takes this binding off again.
    GameMgr::PushEscapeFunc(Bind<&HeroInfoWindow_Item::closeDetailWindow>(this));
}

void HeroInfoWindow_Item::OnSelectEquipSlotItem(const Shared<EquipItem>& item, bool isforge, bool showUnEquip,
                                                GDE_ItemSlotType slottype) {
    // An empty slot or a default item opens nothing, so callers may pass null.
    if (!item || item->_script->IsDefaultItem()) return;
    ShowPanels();
    _equip_datailWindow->onprocessOpen(this);
    // The first flag, for the equip button, is false because the piece is already worn.
    _equip_datailWindow->SetItem(selectedData, item, false, showUnEquip, isforge, true, slottype, false);
    _equip_datailWindow->CloseJewelInven();
}

void HeroInfoWindow_Item::OnSelectInvenItem(const Ref<UIInvenEquipItem>& uiItem, bool ShowEquipBtn,
                                            bool showUnEquipBtn) {
    // Both panels are released first. The worn panel is not filled again when the slot turns out
    // to be empty, and would keep the piece of the last tap.
    closeDetailWindow();
    selectedData = ActorDataMgr::Instance()->SelectedActorData();
    const Shared<EquipItem> item = uiItem->GetItem();
    const GDE_ItemSlotType slot = uiItem->_slotType;
    // A piece worn in the current preset would be compared with itself, so it goes to the worn
    // panel alone, with the forge flag set.
    if (selectedData->IsEquipedItemCurPreset(item->_serialID))
        return OnSelectEquipSlotItem(item, true, showUnEquipBtn, slot);
    const Shared<EquipItem> worn = EquipItemMgr::Instance()->GetEquipItem(selectedData, slot);
    // Here the worn piece is only there to compare with, so it gets neither the forge nor the
    // unequip flag. If the slot is empty, the piece of the list stands alone.
    OnSelectEquipSlotItem(worn, false, false, slot);
    openDetailWindow(item, selectedData, ShowEquipBtn, showUnEquipBtn, false, slot);
    if (worn) _equip_datailWindow->SetRingSlotChange(item);
}

void HeroInfoWindow_Item::openDetailWindow(const Shared<EquipItem>& item, const Shared<ActorData>& hero,
                                           bool ShowEquipBtn, bool showUnEquipBtn, bool isSlotChange,
                                           GDE_ItemSlotType slotType) {
    ShowPanels();
    _detailWindow->onprocessOpen(this);
    // The toggle for the highest level counts only with isSlotChange. OnSelectInvenItem passes
    // false, so a piece tapped in the list is compared without it, even if the toggle was left on.
    const bool isMax = isSlotChange && Helper_UI::IsToggleOn(_detailWindow->MaxLevelToggle, false);
    // Worked out before SetItem, so that _compareCombatDmg and _compareCombatArmor already belong
    // to this piece when the panel is filled.
    SetCompareStatus(item, isSlotChange, slotType, isMax);
    _detailWindow->SetItem(hero, item, ShowEquipBtn, showUnEquipBtn, true, false, slotType, isMax);
    _detailWindow->CloseJewelInven();
}

// Also called when no panel is open, for example from OnProcess_Open and before each new piece of
// the list, so each step here has to bear that.
void HeroInfoWindow_Item::closeDetailWindow() {
    _detailWindow->Realse();
    _equip_datailWindow->Realse();
    Helper_UI::SetActive(_datailItemBg, false);
    Helper_UI::SetActive(itemDetailObj, false);
    GameMgr::PopEscapeFunc(Bind<&HeroInfoWindow_Item::closeDetailWindow>(this));
}

// ---- The helmet ----

void HeroInfoWindow_Item::SetShowHelmet() {
    // Needs a selected hero. isHelmetShow remembers the state on show, from which OnShowHelmet
    // works out its request.
    isHelmetShow = selectedData->IsShowHelmet();
    if (showHelmetImg) showHelmetImg->SetSprite(isHelmetShow ? showSprite : disableSprite);
}

void HeroInfoWindow_Item::OnShowHelmet() {
    if (!selectedData) return;
    // A second tap before the reply would ask for the same state again, since isHelmetShow is
    // still the old one.
    if (RefuseWhileWaiting()) return;
    const auto send = [&] {
        QWNetworkMgr::Instance()->SendHeroHelmetOff(IndexOf(selectedData->actorSerialID()),
                                                    selectedData->presetSlot, !isHelmetShow);
    };
    AwaitReply(*this, send, Bind<&HeroInfoWindow_Item::RecvPacket>(this));
}

void HeroInfoWindow_Item::RecvPacket(const ReplyOutcome& reply) {
    // The picture is read from the hero again after an accepted reply; a refused one leaves it as
    // it was.
    if (reply.IsAccepted()) SetShowHelmet();
}
