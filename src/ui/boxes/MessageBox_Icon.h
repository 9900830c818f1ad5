#pragma once

#include "ui/boxes/MessageBoxUI.h"

namespace engine {
class Image;
}

class SpriteList;
struct MessageBoxInfo_Icon;

// With an amount of some currency.
class MessageBox_Icon : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_Icon& info);
    void SetIconInfo(int32_t iconType, int32_t iconCount);

    Ref<Image> imgIcon;
    Ref<SpriteList> prefabsPriceList;  // by type
    Ref<Text> textIcon;
};
