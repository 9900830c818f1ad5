#pragma once

#include "core/managers/SingletonData.h"

// Asks the app store, through the phone's activity, whether a newer version of the game must be installed.
class PackagePathMgr : public SingletonData<PackagePathMgr> {
public:
    void Begin_StoreVersionCheck();
    void End_StoreVersionCheck(bool isNeedNewDownload);  // ignored unless a check runs
    bool storeVersionChecking() const { return _storeVersionChecking; }
    bool isNeedNewVersionDownload() const { return _isNeedNewVersionDownload; }

    void Show_VersionUpdateMsgBox();  // either answer quits the game
    void OnCheckUpdatePackage(bool isOK);
    void Ios_VersionCheck() {}

private:
    bool _storeVersionChecking = false;
    bool _isNeedNewVersionDownload = false;
};
