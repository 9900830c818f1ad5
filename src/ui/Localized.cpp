#include "ui/Localized.h"

#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"

std::string Localized(const std::string& key, const std::vector<std::string>& args) {
    return LocalizeMgr::Instance()->GetLocalizeStr(key, args);
}

void Tell(const std::string& key, const std::vector<std::string>& args) {
    MessageBoxMgr::Instance()->ShowPopup_SystemMsg(Localized(key, args));
}
