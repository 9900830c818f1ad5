#pragma once

#include "ui/boxes/MessageBoxUI.h"

namespace engine {
class Slider;
}

class LocalizeString;
class MaterialItem;
class StandardItemSlot;
struct MessageBoxInfo_SliderMaterial;

// Asks how many of a stack of materials to use. The answer lies in MaterialItemMgr.
class MessageBox_SliderMaterial : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_SliderMaterial& info, const std::string& okKey = {},
              const std::string& cancelKey = {}, const std::string& thirdKey = {});
    void InitMaterial(const Shared<MaterialItem>& item);

    // Bound in the layout.
    void OnChangedSliderValue();
    void OnIncreaseCount();
    void OnDecreaseCount();
    void OnMaxCount();

    Ref<Slider> _slider;
    Ref<Text> count;
    Ref<StandardItemSlot> _itemSlot;
    Ref<LocalizeString> itemName;

private:
    void SetSliderValue();

    int32_t maxValue = 0;
    int32_t minValue = 0;
    int32_t curValue = 0;
    uint64_t itemidx = 0;  // the stack's serial
};
