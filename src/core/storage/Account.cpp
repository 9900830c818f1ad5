#include "core/storage/Account.h"

#include "core/util/ExtendUtility.h"
#include "engine/platform/Preferences.h"

namespace DataStorage {

void Account::SaveLoginType(LoginType type) { Preferences::SetText(KEY_LOGIN_TYPE, EnumName(type)); }

LoginType Account::GetLoginType() {
    return ExtendUtility::ParseEnum(Preferences::GetText(KEY_LOGIN_TYPE), LoginType::None);
}

void Account::SaveID(const std::string& id) { Preferences::SetSecret(KEY_USER_ID, id); }

std::string Account::LoadID() { return Preferences::GetSecret(KEY_USER_ID); }

void Account::SaveFirstPlay() { Preferences::SetInt(KEY_FIRST_PLAY, 1); }

bool Account::IsFirstPlay() { return Preferences::GetInt(KEY_FIRST_PLAY) < 1; }

void Account::ResetFirstPlay() { Preferences::SetInt(KEY_FIRST_PLAY, 0); }

}  // namespace DataStorage
