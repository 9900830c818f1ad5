#pragma once

#include "core/storage/IDataStorage.h"
#include "store/platform/PlatformTypes.h"

namespace DataStorage {

// How the player logged in last.
class Account : public IDataStorage {
public:
    static constexpr const char* KEY_LOGIN_TYPE = "login_type";
    static constexpr const char* KEY_USER_ID = "user_id";
    static constexpr const char* KEY_FIRST_PLAY = "first_play";

    static void SaveLoginType(LoginType type);
    static LoginType GetLoginType();  // None when there is none

    // What the platform's login gave. It can open an account elsewhere, so it is kept with the secrets.
    static void SaveID(const std::string& id);
    static std::string LoadID();

    static void SaveFirstPlay();  // the login window has been shown
    static bool IsFirstPlay();
    static void ResetFirstPlay();
};

}  // namespace DataStorage
