#include "screens/items/equipment/UIItemDetail.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/packets/ServerRecords.h"
#include "roster/display/CUIJewelSlot.h"
#include "roster/display/CUISetItemInfo.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/UIEquipItem.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/Expertise.h"
#include "roster/items/Helper_Item.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/items/equipment/CombatChange.h"
#include "screens/items/equipment/EquipActorsInfo.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/SubWindow_CompareItem.h"
#include "screens/items/equipment/UIInvenEquipItem.h"
#include "screens/items/inventory/UIInvenJewel.h"
#include "screens/items/smithy/SmithyCraftEnchantInven.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIItemDetail, Component,
                   FIELDS(_compareWindow, equipActors, _jewelInven, _UIEquipItem, _gradeBg, _gradeLineBg,
                          _Title, _grade, _level, _expGauge, _expValue, _mainSlot, _primarySlot, _AbilityList,
                          _description, _setItemInfo, legendaryItemInfo, itemSkillName, itemSkillDesc,
                          _equipInfo, _equipActorinfo, jewelGroup, _TempJewel, _BtnEquip, _BtnUnEquip,
                          closeEvent, ringSlotChange, forgeObj, forgeToggle, forgeMenu, enchantImg,
                          reinforceImg, socketImg, equipJewelImg, lockImg, lockSprite, unlocksprite,
                          _compareCombatDmg, _compareCombatArmor, compareDmgStatImg, compareArmorStatImg,
                          upSprite, downSprite, compareObj, CompareMaxLevelToggle, jewelToggleObj,
                          JewelToggle, maxLevelObj, MaxLevelToggle),
                   OPERATIONS(OnClickEquip, OnClickUnEquip, OnLockEquipItem, OpenForgeMenu, CloseForgeMenu,
                              OnEnchantWindow, OnReinForce, OnSocketing, OnClickJewelInven, OnClickDiassemble,
                              OnToggleItemMaxLevel, OnCompareItemMaxLevel, OnIgnoreJewel, OnRingSlotChange,
                              ReleaseJewelSocket, UnloadItem))

namespace {

using Slot = GDE_ItemSlotType;

bool IsPart(const EquipItem& item, GDE_ItemPartsType part) { return item._script->ItemPartsType == part; }

bool CanBeEnchanted(const EquipItem& item) {
    return item._info && (item._info->primaryAbilityType != 0 || item._info->randomAbilityCount > 0);
}

}  // namespace

// ---- Coming and going ----

void UIItemDetail::OnEnable() {
    Listen(EquipItemMgr::eventChangeItemData, Bind<&UIItemDetail::OnRefreshItem>(this));
    Listen(UIMgr::eventOpenWindow, Bind<&UIItemDetail::OnChangedWindow>(this));
    Listen(UIMgr::eventCloseWindow, Bind<&UIItemDetail::OnChangedWindow>(this));
}

void UIItemDetail::OnDisable() {
    GameMgr::PopEscapeFunc(Bind<&UIItemDetail::UnloadItem>(this));
    GameMgr::PopEscapeFunc(Bind<&UIItemDetail::CloseForgeMenu>(this));
}

// A pooled panel lies on the canvas and would stay above the next window.
void UIItemDetail::OnChangedWindow(WindowType) {
    if (IsinvenItem) UnloadItem();
}

void UIItemDetail::onprocessOpen(const Ref<HeroInfoWindow_Item>& herowin) {
    if (herowin) _heroInfoWindowItem = herowin;
    GetObject()->SetActive(true);
}

void UIItemDetail::Realse() {
    _itemData = nullptr;
    _actor = nullptr;
    CloseJewelInven();
    if (equipActors) equipActors->OnCancel();
    GetObject()->SetActive(false);
}

void UIItemDetail::UnloadItem() { ResourceMgr::Instance()->UnloadItemDatail(this); }

// ---- Filling ----

void UIItemDetail::SetItem(const Shared<ActorData>& actor, const Shared<EquipItem>& item, bool showEquipBtn,
                           bool showUnEquipBtn, bool showForge, bool IsSetEffect, Slot slotType,
                           bool isMaxToggleOn) {
    _slotType = slotType;
    if (!ShowItem(actor, item, showForge, IsSetEffect)) return;
    if (slotType == Slot::None && !IsPart(*item, GDE_ItemPartsType::Ring))
        _slotType = ProgramItemScript::GetSlotType(item->_script->ItemPartsType);
    ResetToggles(isMaxToggleOn);
    const Shared<ActorData> wearer = ActorDataMgr::Instance()->FindActor(item->GetOwner());
    ShowWearer(wearer);
    Helper_UI::SetActive(_BtnEquip, OffersEquip(showEquipBtn, wearer));
    Helper_UI::SetActive(_BtnUnEquip, showUnEquipBtn && !IsPart(*item, GDE_ItemPartsType::Weapon) &&
                                          !item->_script->IsDefaultItem());
    Helper_UI::SetActive(ringSlotChange, false);
    if (const Ref<UIItemDetail> detail = DetailPanel())
        detail->SetCombatValue(true, ShowsMax(EquippedPanel()), ShowsMax(detail));
}

void UIItemDetail::SetItem(const Shared<ActorData>& actor, const Shared<EquipItem>& item, bool showForge,
                           bool IsSetEffect) {
    IsinvenItem = true;
    if (closeEvent) {
        closeEvent->clicked.Clear();
        closeEvent->clicked.Add(Bind<&UIItemDetail::UnloadItem>(this));
    }
    if (ShowItem(actor, item, showForge, IsSetEffect)) ShowWearer(actor);
}

bool UIItemDetail::ShowItem(const Shared<ActorData>& actor, const Shared<EquipItem>& item, bool showForge,
                            bool IsSetEffect) {
    _itemData = item;
    _actor = actor;
    if (!item || !item->_script) return false;
    ShowChangingParts();
    ShowJewelGroup(true);
    const std::string grade = EnumText(item->_script->ItemGradeType);
    Helper_UI::Write(_Title, Helper_Item::ColoredName(*item));
    Helper_UI::Write(_grade, LocalizeMgr::Instance()->GetItemColorLocalizeStr(grade, grade));
    SetGradeColor(item->_script->ItemGradeType);
    SetLegendaryItemSkillInfo();
    const std::string description = Localized(item->_script->InName + "_desc");
    Helper_UI::Write(_description, description);
    Helper_UI::SetActive(_description, !description.empty());
    if (_setItemInfo) {
        _setItemInfo->SetItem(item, actor ? actor->actorSerialID() : 0, actor ? actor->presetSlot : 0,
                              IsSetEffect);
        _setItemInfo->TooltipSetInfo();
    }
    Helper_UI::SetActive(forgeObj, showForge && ContentsUnlockChecker::Instance()->IsContentUnlock(
                                                    GDE_ContentsType::Disassemble));
    return true;
}

// All that can change while the piece is on show.
void UIItemDetail::ShowChangingParts() {
    if (_UIEquipItem) _UIEquipItem->SetItem(_itemData, nullptr, false);
    const std::pair<Ref<GrayUI>, bool> offers[] = {{equipJewelImg, _itemData->IsOpenJewelSocket()},
                                                   {socketImg, !_itemData->IsOpenJewelSocket()},
                                                   {enchantImg, CanBeEnchanted(*_itemData)},
                                                   {reinforceImg, Expertise::Of(*_itemData).IsMax()}};
    for (const auto& [button, isOffered] : offers)
        if (button) button->SetGrayMaterial(!isOffered);
    SetItemAbility(false);
    InitJewelSocket(_itemData);
    SetLockState();
    CloseForgeMenu();
}

void UIItemDetail::ResetToggles(bool isMaxToggleOn) {
    const bool canGrow = !Expertise::Of(*_itemData).IsMax();
    isMaxLevel = false;
    Helper_UI::SetEnabled(JewelToggle, true);
    if (JewelToggle) JewelToggle->SetOnSilently(true);
    if (CompareMaxLevelToggle) CompareMaxLevelToggle->SetOnSilently(false);
    if (MaxLevelToggle) MaxLevelToggle->SetOnSilently(isMaxToggleOn && canGrow);
    Helper_UI::SetActive(maxLevelObj, canGrow);
    Helper_UI::SetActive(compareObj, false);
    Helper_UI::SetActive(jewelToggleObj, false);
    if (ShowsMax(this)) SetItemAbility(true);
}

void UIItemDetail::ShowWearer(const Shared<ActorData>& wearer) {
    isEquip = static_cast<bool>(wearer);
    Helper_UI::Write(_equipActorinfo, wearer ? wearer->actorLocalizedName() : "");
    Helper_UI::SetActive(_equipInfo, isEquip);
}

bool UIItemDetail::OffersEquip(bool showEquipBtn, const Shared<ActorData>& wearer) const {
    if (wearer && wearer != _actor) return true;
    if (!showEquipBtn || !_actor || _actor->IsEquipedItemCurPreset(_itemData->_serialID)) return false;
    return !IsPart(*_itemData, GDE_ItemPartsType::Weapon) ||
           _itemData->_script->CheckActorClassType(_actor->actorClass());
}

void UIItemDetail::SetGradeColor(GDE_ItemGradeType type) {
    for (const Ref<Image>& image : {_gradeBg, _gradeLineBg})
        if (image) image->SetColor(Helper_UI::GetGradeColor(type));
}

void UIItemDetail::SetItemAbility(bool isMax) {
    if (!_itemData) return;
    const int32_t highest = _itemData->baseLevel() + GameDB::ItemExpertiseMaxLevel;
    const std::string level = std::to_string(isMax ? highest : _itemData->CurLevel());
    Helper_UI::Write(_level, FormatText("{0} / {1}", Localized("ui_common_level", {level}), highest));
    ItemExpertise(isMax);
    ItemAbilitySlotUI::SetItemAbilities(_itemData, _mainSlot, _primarySlot, _AbilityList, isMax);
}

void UIItemDetail::ItemExpertise(bool isMax) {
    const float fill = isMax ? 1 : Expertise::Of(*_itemData).fill;
    if (_expGauge) _expGauge->SetFill(fill);
    Helper_UI::Write(_expValue, FormatText("{0}%", Math::ToInt(fill * 100)));
}

void UIItemDetail::SetLegendaryItemSkillInfo() {
    const ProgramItemScript& row = *_itemData->_script;
    const DataRef<ProgramSkillScript> skill = row.ItemGradeType == GDE_ItemGradeType::Legendary
                                                  ? GameDB::Instance()->FindProgramSkill(row.PassiveSkillID)
                                                  : nullptr;
    Helper_UI::SetActive(legendaryItemInfo, skill != nullptr);
    if (!skill) return;
    Helper_UI::SetKey(itemSkillName, "ui_equip_passive");
    Helper_UI::Write(itemSkillDesc, ActorSkillData::GetSkillDesc(skill));
}

void UIItemDetail::SetLockState() {
    isLock = _itemData->IsLock();
    if (lockImg) lockImg->SetSprite(isLock ? lockSprite : unlocksprite);
}

// One line serves all sockets, and ends as the last of them.
void UIItemDetail::InitJewelSocket(const Shared<EquipItem>& item) {
    if (!item || !_itemData || !_TempJewel) return;
    Helper_UI::SetActive(_TempJewel, item->IsOpenJewelSocket());
    for (int32_t socket = 1; socket <= item->GetNumOpeneSocket(); ++socket) {
        _TempJewel->jewelSlotIndex = socket;
        _TempJewel->SetJewel(item->GetEquipJewel(socket), item, nullptr);
    }
}

void UIItemDetail::ShowJewelGroup(bool active) {
    isJewel = active;
    Helper_UI::SetActive(jewelGroup, active && _itemData && _itemData->IsOpenJewelSocket());
}

void UIItemDetail::OnRefreshItem(uint64_t itemidx) {
    if (_itemData && _itemData->_serialID == itemidx) RefreshItemInfo();
}

void UIItemDetail::RefreshItemInfo() {
    ShowChangingParts();
    ShowJewelGroup(true);
    if (IsinvenItem) return;
    // The comparison begins anew, on both panels.
    for (const Ref<UIItemDetail>& panel : {DetailPanel(), EquippedPanel()})
        if (panel && panel->_itemData) panel->ResetToggles(false);
    OnIgnoreJewel();
}

// ---- Comparing ----

Ref<UIItemDetail> UIItemDetail::DetailPanel() const {
    if (_heroInfoWindowItem) return _heroInfoWindowItem->_detailWindow;
    return _compareWindow ? _compareWindow->_rewardItem : nullptr;
}

Ref<UIItemDetail> UIItemDetail::EquippedPanel() const {
    if (_heroInfoWindowItem) return _heroInfoWindowItem->_equip_datailWindow;
    return _compareWindow ? _compareWindow->_equipItem : nullptr;
}

bool UIItemDetail::ShowsMax(const Ref<UIItemDetail>& panel) {
    return panel && panel->_itemData && Helper_UI::IsToggleOn(panel->MaxLevelToggle, false);
}

void UIItemDetail::SetCombatValue(bool withJewels, bool isMaxEquip, bool isMaxDetail) {
    const Ref<UIItemDetail> detail = DetailPanel();
    const Shared<EquipItem> candidate = detail ? detail->_itemData : nullptr;
    const Shared<ActorData> hero = _actor ? _actor : EquipItemMgr::Instance()->_compareActor;
    if (!candidate || !hero) return;
    const Slot slot = _slotType != Slot::None
                          ? _slotType
                          : ProgramItemScript::GetSlotType(candidate->_script->ItemPartsType);
    const Shared<EquipItem> worn = EquipItemMgr::Instance()->GetEquipItem(hero, slot);
    LobbyActor_Status before, after;
    before.Init(hero, worn, isMaxEquip, false, slot);
    after.Init(hero, candidate, isMaxDetail, false, slot);
    if (!withJewels) {
        before.UnEquipJewel(worn, slot);
        after.UnEquipJewel(candidate, slot);
    }
    CombatChange::Show(CombatChange::Percent(before.GetCombatDamage(0), after.GetCombatDamage(0)),
                       detail->_compareCombatDmg, detail->compareDmgStatImg, upSprite, downSprite);
    CombatChange::Show(CombatChange::Percent(before.GetCombatArmor(0), after.GetCombatArmor(0)),
                       detail->_compareCombatArmor, detail->compareArmorStatImg, upSprite, downSprite);
    OfferCompareOptions(worn, *candidate);
}

void UIItemDetail::OfferCompareOptions(const Shared<EquipItem>& worn, const EquipItem& candidate) {
    const bool canGrow = !Expertise::Of(candidate).IsMax();
    if (!worn && canGrow) Helper_UI::SetActive(DetailPanel()->maxLevelObj, true);
    const Ref<UIItemDetail> equipped = EquippedPanel();
    if (!worn || !equipped) return;
    Helper_UI::SetActive(equipped->jewelToggleObj, worn->GetEquipJewel(1) || candidate.GetEquipJewel(1));
    Helper_UI::SetActive(equipped->compareObj, canGrow || !Expertise::Of(*worn).IsMax());
}

// Brings the lines of both panels and the comparison in step with all their toggles.
void UIItemDetail::ApplyToggles() {
    const Ref<UIItemDetail> detail = DetailPanel(), equipped = EquippedPanel();
    if (!detail || !equipped) return SetItemAbility(ShowsMax(this));
    const bool isBothMax = equipped->_itemData && equipped->isMaxLevel;
    const bool isMaxEquip = isBothMax || ShowsMax(equipped), isMaxDetail = isBothMax || ShowsMax(detail);
    equipped->SetItemAbility(isMaxEquip);
    detail->SetItemAbility(isMaxDetail);
    detail->SetCombatValue(isJewel, isMaxEquip, isMaxDetail);
}

void UIItemDetail::OnToggleItemMaxLevel() {
    if (MaxLevelToggle && _itemData && !Expertise::Of(*_itemData).IsMax()) ApplyToggles();
}

void UIItemDetail::OnCompareItemMaxLevel() {
    if (!CompareMaxLevelToggle) return;
    isMaxLevel = CompareMaxLevelToggle->IsOn();
    ApplyToggles();
}

void UIItemDetail::OnIgnoreJewel() {
    isJewel = Helper_UI::IsToggleOn(JewelToggle, true);
    for (const Ref<UIItemDetail>& panel : {DetailPanel(), EquippedPanel()})
        if (panel) panel->ShowJewelGroup(isJewel);
    ApplyToggles();
}

void UIItemDetail::ActiveCompareObject(bool isActive) {
    Helper_UI::SetEnabled(JewelToggle, isActive);
    Helper_UI::SetEnabled(CompareMaxLevelToggle, isActive);
    Helper_UI::SetActive(compareObj, isActive);
}

void UIItemDetail::SetRingSlotChange(const Shared<EquipItem>& selectedItem) {
    const bool isFinger = _slotType == Slot::Ring1 || _slotType == Slot::Ring2;
    const Shared<EquipItem> worn =
        isFinger ? EquipItemMgr::Instance()->GetEquipItem(_actor, _slotType) : nullptr;
    Helper_UI::SetActive(ringSlotChange,
                         selectedItem && worn && !UIInvenEquipItem::IsTwin(*selectedItem, worn));
}

void UIItemDetail::OnRingSlotChange() {
    const Ref<UIItemDetail> detail = DetailPanel();
    const Shared<EquipItem> candidate = detail ? detail->_itemData : nullptr;
    const Shared<ActorData> hero = _actor;
    const Slot other = _slotType == Slot::Ring2 ? Slot::Ring1 : Slot::Ring2;
    const Shared<EquipItem> worn = EquipItemMgr::Instance()->GetEquipItem(hero, other);
    if (!candidate || !worn) return;
    SetItem(hero, worn, false, false, false, true, other, false);
    if (_heroInfoWindowItem)
        _heroInfoWindowItem->openDetailWindow(candidate, hero, true, false, true, other);
    else
        _compareWindow->OpenRewardItem(candidate, hero, true, false, true, other);
    SetRingSlotChange(candidate);
}

// ---- Wearing and locking ----

void UIItemDetail::OnClickEquip() {
    if (RefuseWhileWaiting()) return;
    if (!_itemData || !_actor) return;
    if (!_itemData->IsOwner() || _itemData->GetOwner() == _actor->actorSerialID())
        return SendEquip(_itemData->_serialID);
    if (equipActors)
        equipActors->InitEquipActorInfo(_actor, _itemData, _heroInfoWindowItem, false, false, nullptr);
}

void UIItemDetail::OnClickUnEquip() {
    if (!_itemData) return Log::Error("--tavi : OnClickUnEquip : no item data : just return ");
    if (RefuseWhileWaiting()) return;
    SendEquip(0);
}

void UIItemDetail::SendEquip(uint64_t itemSerial) {
    const auto send = [&] {
        QWNetworkMgr::Instance()->SendHeroEquipItem(IndexOf(_actor->actorSerialID()), _actor->presetSlot,
                                                    ToInt(_slotType), itemSerial);
    };
    AwaitReply(*this, send, Bind<&UIItemDetail::RecvPacket>(this));
}

void UIItemDetail::RecvPacket(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    if (_heroInfoWindowItem) _heroInfoWindowItem->closeDetailWindow();
    if (UIMgr::Instance()->IsOpenSubWindowList(SubWindowType::compareItem))
        UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::compareItem);
}

void UIItemDetail::OnLockEquipItem() {
    if (!_itemData) return;
    if (RefuseWhileWaiting()) return;
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendHeroEquipItemLock(_itemData->_serialID, isLock); },
        Bind<&UIItemDetail::RecvLockPacket>(this));
}

// The item's own event has redrawn the panel and the hero's tab.
void UIItemDetail::RecvLockPacket(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    Tell(isLock ? "ui_msg_equip_lock" : "ui_msg_equip_unlock", {Helper_Item::ColoredName(*_itemData)});
}

// ---- The smith's work ----

void UIItemDetail::OpenForgeMenu() {
    if (!forgeToggle) return;
    Helper_UI::SetActive(forgeMenu, true);
    GameMgr::PushEscapeFunc(Bind<&UIItemDetail::CloseForgeMenu>(this));
}

void UIItemDetail::CloseForgeMenu() {
    Helper_UI::SetActive(forgeMenu, false);
    GameMgr::PopEscapeFunc(Bind<&UIItemDetail::CloseForgeMenu>(this));
}

void UIItemDetail::OnEnchantWindow() {
    if (!_itemData) return;
    if (!CanBeEnchanted(*_itemData)) return Tell("ui_msg_equip_enchant_none");
    *SmithyWindow::_reservedTab = GDE_Smithy_Menu::Enchant;
    *SmithyCraftEnchantInven::_partsType = _itemData->_script->ItemPartsType;
    *SmithyWindow::_reservedEnchant = _itemData;
    if (_heroInfoWindowItem) *HeroInfoWindow::IsActiveEquipWindow = true;
    UIMgr::Instance()->iOpenWindow(WindowType::smithyWindow, true);
    if (_heroInfoWindowItem) _heroInfoWindowItem->closeDetailWindow();
}

void UIItemDetail::OnReinForce() {
    if (!_itemData) return;
    if (!Helper_Item::CanReinforce(*_itemData)) return Tell("ui_msg_reinforce_lack_level");
    CloseForgeMenu();
    EquipItemMgr::Instance()->ReinforceEquipitem(_itemData);
}

void UIItemDetail::OnSocketing() {
    if (_itemData) EquipItemMgr::Instance()->SocketingEquipItem(_itemData);
}

void UIItemDetail::OnClickJewelInven(Ref<CUIJewelSlot> slot) {
    if (!_itemData || !_jewelInven) return;
    if (!_itemData->IsOpenJewelSocket()) return Tell("ui_msg_equip_socket_none");
    CloseForgeMenu();
    GameMgr::PushEscapeFunc(Bind<&UIInvenJewel::closeJewelInven>(_jewelInven));
    _jewelInven->Init(_itemData, this, slot->jewelSlotIndex);
}

void UIItemDetail::CloseJewelInven() {
    if (_jewelInven) _jewelInven->closeJewelInven();
}

void UIItemDetail::OnClickDiassemble() {
    if (!_itemData) return;
    if (_itemData->IsLock()) return Tell("ui_msg_disassemble_locked");
    if (!_itemData->IsOwner()) {
        CloseForgeMenu();
        return EquipItemMgr::Instance()->SetDisassembList(
            MakeShared<std::vector<uint64_t>>(std::vector{_itemData->_serialID}));
    }
    if (IsPart(*_itemData, GDE_ItemPartsType::Weapon)) return Tell("ui_msg_disassemble_equiped_weapon");
    if (equipActors)
        equipActors->InitEquipActorInfo(_actor, _itemData, _heroInfoWindowItem, true, true, this);
}
