/*
 * Draws a rune row either from an owned rune, with its level and marks, or from a bare table row,
 * in grey and with the marks hidden. Both go through ShowIcon, which sets or lifts the grey along
 * with the picture.
 */
#include "roster/display/UI_RuneItem.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "roster/items/RuneItem.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(UI_RuneItem, UIItemBase,
                   FIELDS(_itemImage, _levelTxt, _selectedMark, _markNew, _EquipMark, _MaxMark, _rateZeroMark,
                          _levelMark, _btn))

void UI_RuneItem::SetItem(const Shared<RuneItem>& data, bool showNewMark) {
    _data = data;
    // A rune without a table row gets no new picture or level, and no maximum mark. The marks that
    // need only the rune itself are still set.
    const bool isKnown = data && data->_script;
    if (isKnown) ShowIcon(*data->_script, false);
    if (isKnown && _levelTxt) {
        _levelTxt->SetText(Localized("ui_common_level", {std::to_string(data->_level)}));
        Helper_UI::SetActive(_levelMark, true);
    }
    SelectMark(false);
    Helper_UI::SetActive(_EquipMark, data && data->IsOwner());
    // A worn rune shows the equip mark instead: with a maximum of 10, a rune at level 10 gets this
    // mark only while nobody wears it.
    Helper_UI::SetActive(_MaxMark, isKnown && data->_level >= data->_script->MaxLevel && !data->IsOwner());
    // The chance is asked for the map level of the account, so it is not a matter of the rune
    // alone.
    Helper_UI::SetActive(_rateZeroMark, data && data->GetUpgradeProbability(
                                                    AccountMgr::Instance()->_runeUpgradeMapLevel) == 0);
    Helper_UI::SetActive(_markNew, data && showNewMark && data->isNew);
}

void UI_RuneItem::SetItem(const DataRef<GDS_ItemRune>& script) {
    if (script) ShowIcon(*script, true);
    for (const Ref<SceneObject>& mark :
         {_levelMark, _selectedMark, _rateZeroMark, _markNew, _EquipMark, _MaxMark})
        Helper_UI::SetActive(mark, false);
}

void UI_RuneItem::ShowIcon(const GDS_ItemRune& script, bool isGray) {
    if (!_itemImage || script.IconPath.empty()) return;
    _itemImage->iconType = UIAssetIcon::IconType::Rune;
    _itemImage->LoadImage(script.IconPath);
    SetGrayUI(isGray);
}

void UI_RuneItem::SetGrayUI(bool on) {
    if (_itemImage) _itemImage->SetGrayUI(on);
}

void UI_RuneItem::SelectMark(bool on) { Helper_UI::SetActive(_selectedMark, on); }
