/*
 * Lets the player choose a number between two bounds with a slider and buttons. InitMaterial sets
 * the bounds from the stack, and every later change goes through SetSliderValue, which keeps
 * slider, text and MaterialItemMgr at the same number.
 */
#include "ui/boxes/MessageBox_SliderMaterial.h"

#include "data/tables/ItemTables.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(MessageBox_SliderMaterial, MessageBoxUI, FIELDS(_slider, count, _itemSlot, itemName),
                   OPERATIONS(OnChangedSliderValue, OnIncreaseCount, OnDecreaseCount, OnMaxCount))

void MessageBox_SliderMaterial::Init(const MessageBoxInfo_SliderMaterial& info, const std::string& okKey,
                                     const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    InitMaterial(info.item);
}

void MessageBox_SliderMaterial::InitMaterial(const Shared<MaterialItem>& item) {
    // Without an item the range and count of the stack before stay as they are.
    if (!item) return;
    if (_itemSlot && item->_script)
        _itemSlot->InitRewardItem(GDE_RewardType::Material, item->_script->ID, 0, item->_count, 0);
    if (itemName && item->_script) itemName->SetLocaleKey(item->_script->InName);
    itemidx = item->_serialID;
    maxValue = item->_count;
    // A stack of 20 slides from 1 to 20, a stack of one from 0 to 1.
    minValue = maxValue == 1 ? 0 : 1;  // else there would be nothing to slide
    // The slider tells of every change of its range, which writes the count.
    const int32_t wanted = maxValue == 1 ? 1 : MaterialItemMgr::Instance()->GetUseCount();
    if (_slider) {
        _slider->SetMinimum(static_cast<float>(minValue));
        _slider->SetMaximum(static_cast<float>(maxValue));
    }
    // Set only after the range, since OnChangedSliderValue may have overwritten curValue
    // meanwhile.
    curValue = wanted;
    SetSliderValue();
}

void MessageBox_SliderMaterial::SetSliderValue() {
    if (_slider) {
        // Silently, or the slider would call OnChangedSliderValue, which calls this again. The
        // value is then read back, so that the text and the manager get what the slider really
        // holds.
        _slider->SetValueSilently(static_cast<float>(curValue));
        curValue = static_cast<int32_t>(_slider->GetValue());
    }
    SetText(count, std::to_string(curValue));
    MaterialItemMgr::Instance()->SetUseCount(curValue);
}

void MessageBox_SliderMaterial::OnChangedSliderValue() {
    if (!_slider) return;
    // The cast drops the fraction: a handle dragged to 7.6 gives 7, and SetSliderValue moves the
    // handle back to 7.
    curValue = static_cast<int32_t>(_slider->GetValue());
    SetSliderValue();
}

void MessageBox_SliderMaterial::OnIncreaseCount() {
    if (curValue >= maxValue) return;
    ++curValue;
    SetSliderValue();
}

void MessageBox_SliderMaterial::OnDecreaseCount() {
    // For a stack of one the lower bound is 0, so the answer can be none at all.
    if (curValue <= minValue) return;
    --curValue;
    SetSliderValue();
}

void MessageBox_SliderMaterial::OnMaxCount() {
    curValue = maxValue;
    SetSliderValue();
}
