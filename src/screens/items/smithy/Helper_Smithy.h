#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Callback.h"

class EquipItem;
class LocalizeString;
class MenuSlot;
class StandardItemSlot;
struct ReplyOutcome;

// What the smithy's tabs do alike.
struct Helper_Smithy {
    static int32_t Gold();
    static int32_t Held(GDE_RewardType type, int32_t id);  // of a material or a jewel

    // Tells it in a box; false.
    static bool Refuse(const std::string& reasonKey, const std::vector<std::string>& args = {});
    // AwaitReply for what has been paid for: the answer comes although the player has left the tab meanwhile.
    static bool Ask(const std::function<void()>& send, const Callback<void(const ReplyOutcome&)>& answered);

    static void ShowNeed(const Ref<LocalizeString>& label, int32_t need, bool isShort);
    static void ShowItem(const Ref<StandardItemSlot>& slot, const EquipItem& item);

    // The six tabs above a list of equipment.
    static void SetMenuSlot(std::span<const Ref<MenuSlot>> tabs,
                            const Callback<void(GDE_ItemPartsType)>& filter);
    static void SelectPart(std::span<const Ref<MenuSlot>> tabs, GDE_ItemPartsType part);
};
