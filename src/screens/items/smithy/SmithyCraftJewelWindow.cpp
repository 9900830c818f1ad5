#include "screens/items/smithy/SmithyCraftJewelWindow.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/ui/Toggle.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "screens/items/smithy/SmithyCraftJewelSlot.h"
#include "screens/items/smithy/SmithyCraftRecipeSlot.h"
#include "screens/items/smithy/SmithyMenuSlot.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCraftJewelWindow, Component,
                   FIELDS(_title, _craftSynthesisSlot, tempSlot, _craftJewelTab, _craftMaterialTab,
                          _craftJewelParent, _craftMaterialParent, _ableCraftJewel, _ableCraftMaterial,
                          jewelTabList, jewelAbilityObj, jewelAbilityEmptyObj, _jewelAbilityList, _emptyNote),
                   OPERATIONS(SetJewelList, OnFilterEnableRecipe))

void SmithyCraftJewelWindow::OpenWindow(GDE_ItemCraftType type) {
    _craftSynthesisSlot->Release();
    _crafttype = type;
    Helper_UI::SetKey(_title, IsJewels() ? "ui_smithy_craft_jewel_title" : "ui_smithy_craft_material_title");
    Helper_UI::SetActive(IsJewels() ? _craftJewelTab : _craftMaterialTab, true);
    Helper_UI::SetActive(tempSlot, false);
    Init(type);
    Listen(SubWindow_Reward::eventClosed, Bind<&SmithyCraftJewelWindow::RefreshData>(this));
}

void SmithyCraftJewelWindow::CloseWindow() {
    _craftSynthesisSlot->SendConfirmed();
    Release(_crafttype);
    for (const Ref<SceneObject>& part : {GetObject(), _craftJewelTab, _craftMaterialTab})
        Helper_UI::SetActive(part, false);
}

SmithyCraftJewelWindow::Cells& SmithyCraftJewelWindow::CellsOf(GDE_ItemCraftType type) {
    return type == GDE_ItemCraftType::Jewel ? _jewelRecipeList : _materialRecipeList;
}

// The finest first: jewels by the one that goes in, materials by the level they need.
void SmithyCraftJewelWindow::Init(GDE_ItemCraftType type) {
    DataRows<GDS_ItemCraftMaterial> rows;
    for (const auto& [id, row] : GameDB::Instance()->DB_ItemCraftMaterialMgr.DataList)
        if (row->ItemCraftType == type) rows.push_back(row);
    const auto rank = IsJewels() ? &GDS_ItemCraftMaterial::Material1 : &GDS_ItemCraftMaterial::ReqLevel;
    std::ranges::stable_sort(
        rows, [rank](const auto& left, const auto& right) { return (*right).*rank < (*left).*rank; });

    for (const DataRef<GDS_ItemCraftMaterial>& row : rows) {
        const Ref<SmithyCraftRecipeSlot> cell = Helper_UI::ShowCopy<SmithyCraftRecipeSlot>(
            tempSlot->GetObject(), IsJewels() ? _craftJewelParent : _craftMaterialParent);
        cell->GetObject()->name = "SmithyCraftRecipeSlot_" + std::to_string(row->ID);
        cell->InitSynthesisSlot(row, _craftSynthesisSlot);
        CellsOf(type).push_back(cell);
    }
    if (IsJewels()) {
        SetJewelTab();
        return SetJewelList(*_jewelType);
    }
    FilterRecipe();
    Helper_UI::SetActive(jewelAbilityObj, false);
    Helper_UI::SetActive(jewelAbilityEmptyObj, false);
}

void SmithyCraftJewelWindow::Release(GDE_ItemCraftType type) {
    for (const Ref<SmithyCraftRecipeSlot>& cell : std::exchange(CellsOf(type), {}))
        DestroyNow(cell->GetObject());
}

void SmithyCraftJewelWindow::SetJewelTab() {
    for (size_t i = 0; i < jewelTabList.size(); ++i)
        jewelTabList[i]->Init(static_cast<GDE_ItemJewelType>(i + 1));
}

void SmithyCraftJewelWindow::SetJewelList(GDE_ItemJewelType type) {
    _craftSynthesisSlot->Release();
    Helper_UI::SetActive(jewelAbilityObj, false);
    Helper_UI::SetActive(jewelAbilityEmptyObj, true);
    *_jewelType = type;
    for (const Ref<SmithyMenuSlot>& tab : jewelTabList) tab->SelectMenu(tab->_jewelType == type);
    FilterRecipe();
}

void SmithyCraftJewelWindow::FilterRecipe() {
    const bool onlyAble = Helper_UI::IsToggleOn(IsJewels() ? _ableCraftJewel : _ableCraftMaterial, false);
    bool isEmpty = true;
    for (const Ref<SmithyCraftRecipeSlot>& cell : CellsOf(_crafttype)) {
        const bool shows =
            (!IsJewels() || cell->_jewelType == *_jewelType) && (!onlyAble || cell->_isAbleCraft);
        Helper_UI::SetActive(cell, shows);
        isEmpty = isEmpty && !shows;
    }
    Helper_UI::SetActive(_emptyNote, isEmpty);
}

void SmithyCraftJewelWindow::OnFilterEnableRecipe() {
    if (IsJewels())
        SetJewelList(*_jewelType);
    else
        FilterRecipe();
}

void SmithyCraftJewelWindow::RefreshData() {
    _craftSynthesisSlot->RefreshData();
    for (const Ref<SmithyCraftRecipeSlot>& cell : CellsOf(_crafttype))
        cell->InitSynthesisSlot(cell->_materialScript, _craftSynthesisSlot);
    FilterRecipe();
}

void SmithyCraftJewelWindow::SetJewelAbility(const DataRef<GDS_ItemJewel>& script) {
    if (!script) return;
    ItemAbilitySlotUI::SetJewelAbilities(_jewelAbilityList, *script);
    Helper_UI::SetActive(jewelAbilityObj, true);
    Helper_UI::SetActive(jewelAbilityEmptyObj, false);
}
