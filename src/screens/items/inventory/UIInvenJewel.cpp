#include "screens/items/inventory/UIInvenJewel.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/CUIJewelSlot.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "screens/items/inventory/EquipJewelPopUp.h"
#include "screens/items/smithy/SmithyCraftJewelWindow.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIInvenJewel, Component, FIELDS(_jewelTabList, tempSlot, equipjewelPopUp, _empty),
                   OPERATIONS(OnClickJewelTab, OnOpenSmithyJewelTab, closeJewelInven))

void UIInvenJewel::OnEnable() {
    Listen(equipjewelPopUp->eventEquipJewel, Bind<&UIInvenJewel::OnEquipJwel>(this));
    Listen(SubWindow_Reward::eventClosed, Bind<&UIInvenJewel::RefreshJewelInfo>(this));
}

void UIInvenJewel::Init(Shared<EquipItem> parent, Ref<UIItemDetail> parentUI, int32_t slotidx) {
    if (!parent) return;
    Release();
    _parentItem = parent;
    _parentUI = parentUI;
    _jewelSlotidx = slotidx;
    const Ref<SceneObject> model = tempSlot->GetObject();
    model->SetActive(false);

    const auto owned = JewelItemMgr::Instance()->GetJewelListByType(GDE_ItemJewelType::None);
    auto bestFirst = owned;
    std::ranges::stable_sort(bestFirst, std::greater(), [](const auto& jewel) { return jewel->_script->ID; });
    for (const Shared<JewelItem>& jewel : bestFirst) {
        const Ref<CUIJewelSlot> row =
            SceneObject::Copy(model, model->GetParent())->GetComponent<CUIJewelSlot>();
        row->GetObject()->name =
            "JewelSlot_" + std::to_string(std::ranges::find(owned, jewel) - owned.begin());
        row->SetJewel(jewel, parent, this);
        row->jewelSlotIndex = slotidx;
        _allJewelList.push_back(row);
        if (Rows* const rows = GetTablJewelList(jewel->_script->ItemJewelType)) rows->push_back(row);
    }
    OnProcessJewelTab(_currentTapType);
    GetObject()->SetActive(true);
}

void UIInvenJewel::Release() {
    for (const Ref<CUIJewelSlot>& row : _allJewelList) DestroyNow(row->GetObject());
    for (Rows* const rows : {&_allJewelList, &_rubyList, &_EmeraldList, &_sapphireList, &_topazList})
        rows->clear();
}

void UIInvenJewel::RefreshJewelInfo() {
    if (_parentUI) _parentUI->InitJewelSocket(_parentItem);
    Init(_parentItem, _parentUI, _jewelSlotidx);
}

void UIInvenJewel::CloseJewelPopUp() {
    equipjewelPopUp->ClosePopUp();
    if (!_parentUI) return;
    if (const Ref<HeroInfoWindow_Item> tab = _parentUI->_heroInfoWindowItem) {
        tab->closeDetailWindow();
        tab->Refresh(true);
    }
    closeJewelInven();
}

void UIInvenJewel::closeJewelInven() {
    GameMgr::PopEscapeFunc(Bind<&UIInvenJewel::closeJewelInven>(this));
    if (equipjewelPopUp) equipjewelPopUp->ClosePopUp();
    GetObject()->SetActive(false);
}

// ---- Colours ----

void UIInvenJewel::OnClickJewelTab(Ref<CUIJewelSlot> tab) { OnProcessJewelTab(tab->_JewelType); }

void UIInvenJewel::OnProcessJewelTab(GDE_ItemJewelType type) {
    JewelTabActive(GetTablJewelList(type), type);
    RefreshTab();
}

void UIInvenJewel::JewelTabActive(const Rows* activeList, GDE_ItemJewelType type) {
    for (const Ref<CUIJewelSlot>& row : _allJewelList)
        Helper_UI::SetActive(row, activeList && row->_JewelType == type);
    Helper_UI::SetActive(_empty, !activeList || activeList->empty());
    _currentTapType = type;
}

void UIInvenJewel::RefreshTab() {
    for (size_t i = 0; i < _jewelTabList.size(); ++i) {
        const auto type = static_cast<GDE_ItemJewelType>(i + 1);
        _jewelTabList[i]->SetJewelTab(type, type == _currentTapType);
    }
}

UIInvenJewel::Rows* UIInvenJewel::GetTablJewelList(GDE_ItemJewelType type) {
    switch (type) {
        case GDE_ItemJewelType::Ruby: return &_rubyList;
        case GDE_ItemJewelType::Emerald: return &_EmeraldList;
        case GDE_ItemJewelType::Sapphire: return &_sapphireList;
        case GDE_ItemJewelType::Topaz: return &_topazList;
        default: return nullptr;
    }
}

// ---- Setting one, and making more ----

void UIInvenJewel::OnEquipJwel(Shared<JewelItem> item) {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    if (RefuseWhileWaiting()) return;
    AwaitReply(
        *this, [&] { network->SendHeroJewelEquip(_parentItem->_serialID, _jewelSlotidx, item->_serialID); },
        Bind<&UIInvenJewel::RecvPacket>(this));
}

void UIInvenJewel::RecvPacket(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    RefreshJewelInfo();
    CloseJewelPopUp();
}

void UIInvenJewel::OnOpenSmithyJewelTab() {
    closeJewelInven();
    *SmithyWindow::_reservedTab = GDE_Smithy_Menu::JewelCraft;
    *SmithyCraftJewelWindow::_jewelType = _currentTapType;
    if (_parentUI && _parentUI->_heroInfoWindowItem) *HeroInfoWindow::IsActiveEquipWindow = true;
    UIMgr::Instance()->iOpenWindow(WindowType::smithyWindow, true);
}
