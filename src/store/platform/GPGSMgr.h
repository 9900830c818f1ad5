#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonData.h"
#include "engine/world/StaticEvent.h"

// Leaderboards, achievements and automatic sign-in of the play services: kept as a choice, otherwise off.
class GPGSMgr : public SingletonData<GPGSMgr> {
public:
    static constexpr const char* PGS_AUTO_LOGIN_KEY = "USE_PGS_AUTO_LOGIN";

    inline static StaticEvent<bool> eventChangedLoginState;

    void SetUseAutoLogin(bool use);
    bool GetUseAutoLogin() const { return false; }
    bool isLogin() const { return false; }
    void SetLoginSucess(bool) {}
    void SignGPGS() {}
    void SignOutGPGS() {}
    void PGSAutoLogin() {}
    void AutoPreSignGPGS() {}
    void Call_GetPGSSignedState() {}

    void ShowallLeaderboard() {}
    void ShowLeaderBoard(const std::string& /*id*/) {}
    void SetLeaderBoardScore(const std::string& /*id*/, int64_t /*score*/) {}

    void ShowallAchievements() {}

    bool inAutoLoginProcess = false;
    std::vector<int32_t> GoogleAchviesList;

protected:
    void ReleaseInstance() override;
};
