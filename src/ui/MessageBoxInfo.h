#pragma once

#include <string>

#include "core/Game.h"
#include "engine/Object.h"
#include "ui/MessageButtonType.h"

namespace engine {
class Sprite;
}

// What the kinds of message boxes are filled with. Texts are finished ones; `bundleType` is the
// AssetBundleType of an icon.

struct MessageBoxInfo_Default {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
};

struct MessageBoxInfo_DailyTicket {
    std::string title;
    std::string desc;
    std::string desc2;
    MessageButtonType btnType = MessageButtonType::OK;
    int32_t cost = 0;
    int32_t have = 0;
    int32_t buyCount = 0;  // that are left today
    bool isEnough = false;
};

struct MessageBoxInfo_Icon {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    int32_t iconType = 0;
    int32_t iconCount = 0;
};

struct MessageBoxInfo_ImgIcon {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    std::string iconName;  // unless there is a picture
    int32_t iconType = 0;
    int32_t iconCount = 0;
    int32_t bundleType = 0;
    Ref<Sprite> imageSprite;
};

struct MessageBoxInfo_BuyCurrency {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    std::string iconName;
    int32_t bundleType = 0;
    bool haveBonus = false;
};

struct MessageBoxInfo_BuyPackage {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    std::string iconName;
    int32_t bundleType = 0;
    bool longType = false;
};
