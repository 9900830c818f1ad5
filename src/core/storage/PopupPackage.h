#pragma once

#include "core/storage/IDataStorage.h"
#include "engine/platform/Preferences.h"

namespace DataStorage {

// The day of the week on which each package was last offered; -1 for never.
class PopupPackage : public IDataStorage {
public:
    static constexpr const char* KEY_POPUP_SHOP_PACKAGE = "Popup_ShopPackage";
    static constexpr const char* KEY_POPUP_MAP_PACKAGE = "Popup_MapPackage";
    static constexpr const char* KEY_POPUP_ARENA_PACKAGE = "Popup_ArenaPackage";
    static constexpr const char* KEY_POPUP_RUNE_PACKAGE = "Popup_RunePackage";
    static constexpr const char* KEY_POPUP_LEVEL_UP_PACKAGE = "Popup_LevelUpPackage";

    static void SavePopupPackage(int32_t day) { Preferences::SetInt(KEY_POPUP_SHOP_PACKAGE, day); }
    static int32_t LoadPopupPackageTime() { return Preferences::GetInt(KEY_POPUP_SHOP_PACKAGE); }
    static void SaveMapPopupPackage(int32_t day) { Preferences::SetInt(KEY_POPUP_MAP_PACKAGE, day); }
    static int32_t LoadMapPopupPackageTime() { return Preferences::GetInt(KEY_POPUP_MAP_PACKAGE); }
    static void SaveArenaPopupPackageTime(int32_t day) { Preferences::SetInt(KEY_POPUP_ARENA_PACKAGE, day); }
    static int32_t LoadArenaPopupPackageTime() { return Preferences::GetInt(KEY_POPUP_ARENA_PACKAGE); }
    static void SaveRunePopupPackage(int32_t day) { Preferences::SetInt(KEY_POPUP_RUNE_PACKAGE, day); }
    static int32_t LoadRunePopupPackageTime() { return Preferences::GetInt(KEY_POPUP_RUNE_PACKAGE); }
    static void SaveLevelUpPackageTime(int32_t day) { Preferences::SetInt(KEY_POPUP_LEVEL_UP_PACKAGE, day); }
    static int32_t LoadLevelUpPackageTime() { return Preferences::GetInt(KEY_POPUP_LEVEL_UP_PACKAGE); }

    void Reset() override {
        for (const char* key : {KEY_POPUP_SHOP_PACKAGE, KEY_POPUP_MAP_PACKAGE, KEY_POPUP_ARENA_PACKAGE,
                                KEY_POPUP_RUNE_PACKAGE, KEY_POPUP_LEVEL_UP_PACKAGE})
            Preferences::SetInt(key, -1);
    }
    void Logout() override { Reset(); }
};

}  // namespace DataStorage
