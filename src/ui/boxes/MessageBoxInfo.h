/*
 * Plain data for the contents of the message box kinds, without any logic. The members have
 * defaults, so whatever is not filled in stays at zero, empty or a single OK button.
 * MessageBoxMgr.cpp passes some of these contents as braced lists by position, which makes the
 * order of the members matter to its calls.
 */
#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "ui/boxes/MessageButtonType.h"
#include "ui/widgets/ESlotBorderType.h"

namespace engine {
class Sprite;
}

// Forward declarations are enough, as the structs hold these types only through Ref and Shared.
class ActorData;
class ActorSlotUI;
class MaterialItem;
class RuneItem;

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
    // Has to be filled in; nothing here works it out from `cost` and `have`, so the three must
    // agree.
    bool isEnough = false;
};

struct MessageBoxInfo_ActorSkillInfo {
    // Stands before the title: ShowMessage_ActorSkillInfo lists slot, key, buttons and border in
    // this order.
    Ref<ActorSlotUI> actorslot;
    std::string title;  // a text key
    MessageButtonType btnType = MessageButtonType::OK;
    ESlotBorderType type{};
};

struct MessageBoxInfo_EquipCheck {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    std::vector<Shared<ActorData>> actorDataArray;
};

struct MessageBoxInfo_SliderMaterial {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    Shared<MaterialItem> item;
};

struct MessageBoxInfo_Actor {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    Shared<ActorData> actorData;
};

struct MessageBoxInfo_Rune {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    Shared<RuneItem> runeData;
};

struct MessageBoxInfo_Item {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    // Id, level and count are neighbours of one type, so a braced list with two of them swapped
    // still compiles.
    int32_t itemID = 0;
    int32_t itemLv = 0;
    int32_t itemCount = 0;
    std::string itemName;  // a text key
    // 64 bits wide, unlike the int32_t item id above, so it must not pass through a variable of
    // that type.
    uint64_t serialID = 0;
};

struct MessageBoxInfo_Img {
    std::string title;
    std::string desc;
    MessageButtonType btnType = MessageButtonType::OK;
    std::string iconName;  // empty: the reward is shown
    int32_t bundleType = 0;
    GDE_RewardType rewardType{};
    int32_t value = 0;  // the reward's id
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
