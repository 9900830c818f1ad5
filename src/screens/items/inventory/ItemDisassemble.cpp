#include "screens/items/inventory/ItemDisassemble.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/ui/Toggle.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ItemDisassemble, Component,
                   FIELDS(_weponTooggle, _armorTooggle, _helmetTooggle, _capeTooggle, _ringTooggle,
                          _neckTooggle, _commonTooggle, _uncomonTooggle, _rareTooggle, _epicToggle,
                          _legendaryTooggle, _setTooggle, _batchDisassembleDesc, _grayUI),
                   OPERATIONS(OnToggleChageValue, OnUnSelectAll, OnClickDisassemble, CloseBatchDisassemble))

template <class Kind>
static bool IsChosen(const std::vector<std::pair<Kind, Ref<Toggle>>>& toggles, Kind kind) {
    return std::ranges::any_of(
        toggles, [kind](const auto& each) { return each.first == kind && each.second->IsOn(); });
}

std::vector<std::pair<GDE_ItemPartsType, Ref<Toggle>>> ItemDisassemble::PartToggles() const {
    using enum GDE_ItemPartsType;
    return {{Weapon, _weponTooggle}, {Chest, _armorTooggle}, {Helmet, _helmetTooggle},
            {Back, _capeTooggle},    {Ring, _ringTooggle},   {Neck, _neckTooggle}};
}

std::vector<std::pair<GDE_ItemGradeType, Ref<Toggle>>> ItemDisassemble::GradeToggles() const {
    using enum GDE_ItemGradeType;
    return {{Common, _commonTooggle}, {Uncommon, _uncomonTooggle},    {Rare, _rareTooggle},
            {Epic, _epicToggle},      {Legendary, _legendaryTooggle}, {Set, _setTooggle}};
}

void ItemDisassemble::InitBatchDisassemble(GDE_ItemPartsType partsType) {
    if (!_grayUI) _grayUI = GetComponent<GrayUI>();
    GetObject()->SetActive(true);
    FilterAllRelease(partsType);
    Listen(UIMgr::eventClosedSubWindow, Bind<&ItemDisassemble::OnCloseSubWindow>(this));
    GameMgr::PushEscapeFunc(Bind<&ItemDisassemble::CloseBatchDisassemble>(this));
}

void ItemDisassemble::FilterAllRelease(GDE_ItemPartsType partsType) {
    for (const auto& [part, toggle] : PartToggles())
        toggle->SetOnSilently(partsType == GDE_ItemPartsType::None || partsType == part);
    for (const auto& [grade, toggle] : GradeToggles()) toggle->SetOnSilently(false);
    SetDisassembleList();
}

void ItemDisassemble::SetDisassembleList() {
    itemidxlist.clear();
    const auto parts = PartToggles();
    // Not the default helmets and chests: the server does not know them.
    for (const Shared<EquipItem>& item : EquipItemMgr::Instance()->GetPartsTypeEquipList(
             GDE_ItemPartsType::None, false, GDE_ActorClassType::None, 0, false, false))
        if (!item->IsLock() && IsChosen(parts, item->_script->ItemPartsType)) SetFilterItemGrade(*item);
    ShowCount();
}

void ItemDisassemble::SetFilterItemGrade(const EquipItem& item) {
    if (!IsChosen(GradeToggles(), item._script->ItemGradeType) || item.IsOwner()) return;
    if (std::ssize(itemidxlist) < GameDB::MaxMultiDisassembleCount)
        itemidxlist.push_back(item._serialID);
    else
        Tell("ui_disassemble_maxlimit", {std::to_string(GameDB::MaxMultiDisassembleCount)});
}

void ItemDisassemble::ShowCount() {
    if (_grayUI) _grayUI->SetGrayMaterial(itemidxlist.empty());
    Helper_UI::SetKey(_batchDisassembleDesc, "ui_inventory_disassemble_number",
                      {std::to_string(itemidxlist.size()), std::to_string(GameDB::MaxMultiDisassembleCount)});
}

void ItemDisassemble::OnClickDisassemble() {
    EquipItemMgr::Instance()->SetDisassembList(MakeShared<std::vector<uint64_t>>(itemidxlist));
}

// What the player kept in that window stays out.
void ItemDisassemble::OnCloseSubWindow(SubWindowType type) {
    const EquipItemMgr::SerialList& left = EquipItemMgr::Instance()->GetDisassembleList();
    if (type != SubWindowType::dissassemble || !left) return;
    itemidxlist = *left;
    ShowCount();
}

void ItemDisassemble::CloseBatchDisassemble() {
    if (!GetObject()->IsActiveSelf()) return;
    OnUnSelectAll();
    ResourceMgr::Instance()->UnloadItemBatchDisasseble(this);
}

void ItemDisassemble::OnDisable() {
    GameMgr::PopEscapeFunc(Bind<&ItemDisassemble::CloseBatchDisassemble>(this));
}
