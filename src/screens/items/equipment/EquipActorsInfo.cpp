/*
 * Fills and shows a question about a piece that a hero already wears, and carries out the answer.
 * InitEquipActorInfo stores the piece, the hero who would get it and the windows behind, then
 * binds the one button to one of three handlers. Each handler asks RefuseWhileWaiting first and
 * then passes the piece's serial ID on: to the server, to the list of the tab or to EquipItemMgr.
 * OnCancel drops the piece and the hero and hides the object.
 */
#include "screens/items/equipment/EquipActorsInfo.h"

#include "core/managers/GameMgr.h"
#include "engine/ui/Button.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/UIEquipItem.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/UIInven.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(EquipActorsInfo, Component, FIELDS(_equipItemSlot, _equipActors, button, confirmMsg),
                   OPERATIONS(OnCancel))

static GDE_SkillTalentType StyleOfPreset(const ActorData& wearer, int32_t preset) {
    using enum GDE_SkillTalentType;
    // Preset 0 counts as Spec1 only once the hero has left Basic: a Basic hero gets Basic for it,
    // a Spec2 hero gets Spec1. Presets 1 and 2 give Spec2 and Spec3 whatever he has now.
    switch (preset) {
        case 0: return wearer.talent_type == Basic ? Basic : Spec1;
        case 1: return Spec2;
        case 2: return Spec3;
        default: return None;
    }
}

void EquipActorsInfo::InitEquipActorInfo(const Shared<ActorData>& actor, const Shared<EquipItem>& item,
                                         const Ref<HeroInfoWindow_Item>& heroInfoWindowItem,
                                         bool IsDisassemble, bool IsForge, const Ref<UIItemDetail>& detail) {
    if (!actor || !item) return;
    _actor = actor;
    _itemData = item;
    _heroInfoWindowItem = heroInfoWindowItem;
    _detail = detail;
    // The slots show the owner of the piece, who may be another hero than `actor`.
    const Shared<ActorData> wearer = ActorDataMgr::Instance()->FindActor(item->GetOwner());
    if (!wearer) return;
    GetObject()->SetActive(true);
    _equipItemSlot->SetItem(item, nullptr, true);
    // The position in _equipActors is the preset number, so the counter goes up for hidden slots
    // too. A piece worn in presets 0 and 2 leaves the middle slot hidden.
    for (int32_t preset = 0; const Ref<ActorSlot> slot : _equipActors) {
        const bool isWorn = wearer->IsEquipedItemPreset(item->_serialID, preset);
        Helper_UI::SetActive(slot, isWorn);
        if (isWorn) slot->Init(wearer, StyleOfPreset(*wearer, preset));
        ++preset;
    }
    Helper_UI::SetKey(confirmMsg,
                      IsDisassemble ? "ui_equip_notice_btn_salvage" : "ui_equip_notice_btn_replace");
    // The same button serves each kind of question, so the handler of the last one has to go, or
    // one tap would run both.
    button->clicked.Clear();
    if (!IsDisassemble)
        button->clicked.Add(Bind<&EquipActorsInfo::OnClickEquip>(this));
    else if (IsForge)
        button->clicked.Add(Bind<&EquipActorsInfo::OnClickForgeDisassemble>(this));
    else
        button->clicked.Add(Bind<&EquipActorsInfo::OnClickDisassemble>(this));
}

// The escape handler is there while the object is active; OnDisable has to pop the same binding.
void EquipActorsInfo::OnEnable() { GameMgr::PushEscapeFunc(Bind<&EquipActorsInfo::OnCancel>(this)); }

void EquipActorsInfo::OnDisable() { GameMgr::PopEscapeFunc(Bind<&EquipActorsInfo::OnCancel>(this)); }

// The tab hears of the change by itself.
void EquipActorsInfo::OnClickEquip() {
    if (RefuseWhileWaiting()) return;
    const Ref<HeroInfoWindow_Item> tab = _heroInfoWindowItem;
    if (!tab) return;
    // The slot type comes from the tab's panel, so it is read before closeDetailWindow releases
    // that panel.
    QWNetworkMgr::Instance()->SendHeroEquipItem(IndexOf(_actor->actorSerialID()), _actor->presetSlot,
                                                ToInt(tab->_detailWindow->_slotType), _itemData->_serialID);
    tab->closeDetailWindow();
}

void EquipActorsInfo::OnClickDisassemble() {
    if (RefuseWhileWaiting()) return;
    if (!_heroInfoWindowItem) return;
    // OnCancel clears _itemData, so the serial ID has to be passed on before it runs.
    _heroInfoWindowItem->inven()->UnEquipDisassemble(_itemData->_serialID);
    OnCancel();
}

void EquipActorsInfo::OnClickForgeDisassemble() {
    if (RefuseWhileWaiting()) return;
    EquipItemMgr::Instance()->SetDisassembList(
        MakeShared<std::vector<uint64_t>>(std::vector{_itemData->_serialID}));
    if (_detail) _detail->CloseForgeMenu();
    OnCancel();
}

// Runs on escape and at the end of both ways of taking apart; after it, _itemData and _actor are
// null until the next question.
void EquipActorsInfo::OnCancel() {
    _itemData = nullptr;
    _actor = nullptr;
    _heroInfoWindowItem = nullptr;
    GetObject()->SetActive(false);
}
