/*
 * Runs a pooled tooltip window from filling to hiding. InitData checks the kind of the record,
 * passes it to the derived SetData and leaves the outcome in isValidData. Show reads that flag, so
 * InitData has to come first. The static helpers measure text and turn a record into a
 * StandardItem for the derived windows.
 */
#include "ui/tooltips/TooltipUIBase.h"

#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "roster/display/StandardItem.h"
#include "roster/items/EquipItem.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"

DESCRIBE_COMPONENT(TooltipUIBase, Component, FIELDS())

// A window is filled before it is first shown, and filling may change its size.
void TooltipUIBase::Prepare() {
    // A stored size also marks the window as prepared, so Initialize runs once, whether OnCreate
    // or InitData gets here first.
    if (_defaultSize) return;
    _defaultSize = GetRect().GetSize();
    Initialize();
}

bool TooltipUIBase::IsValidData(const Ref<TooltipDataBase>& data) const {
    return data &&
           (data->GetTooltipType() == TooltipType::Standard || data->GetTooltipType() == GetTooltipType());
}

bool TooltipUIBase::InitData(const Ref<TooltipDataBase>& _input) {
    Prepare();
    isValidData = IsValidData(_input);
    if (isValidData)
        SetData(_input);
    else
        Log::DebugError(FormatText("invalid toolTipDataType. ui = {0}, data = {1}", GetTooltipType(),
                                   _input ? EnumText(_input->GetTooltipType()) : "null"));
    // Read again after SetData, which may have cleared the flag because the record names nothing
    // it can show.
    return isValidData;
}

void TooltipUIBase::Show(bool IsDefalut) {
    if (!isValidData) return;
    GetObject()->SetActive(true);
    if (!IsDefalut) Align();
}

void TooltipUIBase::Hide() {
    if (!GetObject()->IsActiveSelf()) return;
    Clear();
    GetObject()->SetActive(false);
}

void TooltipUIBase::SetFont(const Ref<LocalizeString>& label) {
    if (label) label->RefreshFont();
}

float TooltipUIBase::MeasureHeight(const Ref<LocalizeString>& label) {
    // The font goes first because the preferred height depends on it.
    SetFont(label);
    const Ref<Text> text = LocalizeString::TextOf(label);
    return text ? text->GetPreferredHeight() : 0;
}

Shared<StandardItem> TooltipUIBase::ItemOf(const Ref<TooltipDataBase>& data) {
    if (const auto standard = RefCast<TooltipData_Standard>(data)) return standard->GetItemData();
    // From here on the result is never null, but it may have had no Init, so callers also test for
    // the script they need.
    const Shared<StandardItem> item = MakeShared<StandardItem>();
    if (const auto plain = RefCast<TooltipData_Item>(data))
        item->InitReward(plain->kitemType, plain->itemID, 0, 0, 0);
    if (const auto equip = RefCast<TooltipData_ItemEquip>(data); equip && equip->kEquipitem)
        item->Init(equip->kEquipitem->_script, equip->kEquipitem->_serialID, equip->kEquipitem->baseLevel(),
                   0);
    return item;
}
