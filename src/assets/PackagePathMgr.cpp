/*
 * Starts a store version check on the Java side, keeps its state and answer in two flags, and
 * turns the player's reply to the update box into going to the update or quitting.
 */
#include "assets/PackagePathMgr.h"

#include "core/managers/GameMgr.h"
#include "store/platform/AndroidMgr.h"
#include "ui/boxes/Helper_MsgBox.h"

void PackagePathMgr::Begin_StoreVersionCheck() {
    _storeVersionChecking = true;
    // Reset so that the answer of an earlier check is not taken for this one's.
    _isNeedNewVersionDownload = false;
    AndroidMgr::Instance()->CallJavaFuncASync("checkVer");
}

void PackagePathMgr::End_StoreVersionCheck(bool isNeedNewDownload) {
    if (!_storeVersionChecking) return;
    _storeVersionChecking = false;
    _isNeedNewVersionDownload = isNeedNewDownload;
}

void PackagePathMgr::Show_VersionUpdateMsgBox() {
    Helper_MsgBox::LocalizeDefault(Bind<&PackagePathMgr::OnCheckUpdatePackage>(Self()),
                                   "msgbox_gameversion_err_title", "msgbox_gameversion_err_desc");
}

void PackagePathMgr::OnCheckUpdatePackage(bool isOK) {
    if (isOK)
        GameMgr::MsgBoxNotify_GotoUpdate(true);
    else
        GameMgr::DoQuit();
}
