#include "core/loading/LoadScene.h"
#include "core/managers/GameMgr.h"
#include "engine/platform/Device.h"
#include "lobby/LobbyMgr.h"
#include "net/ServerConfig.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/PlayerData.h"
#include "net/packets/LoginPackets.h"
#include "net/requests/Send.h"
#include "screens/login/LoginObserver.h"
#include "store/platform/PlatformSDKMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

// The way into the game: version check, account, session. What the login reply does to the stores is in
// QWNetworkMgr_LoginData.cpp.

namespace {

constexpr int32_t prologueTutorial = 3;

// Also an empty one counts: a prologue lost at its last boss has completed its tutorial on this side only.
void LoadTutorialList(const ServerList<ServerDefTutorial>& tutorials) {
    std::vector<int32_t> ids;
    for (const Shared<ServerDefTutorial>& tutorial : Entries(tutorials)) ids.push_back(tutorial->id);
    TutorialMgr::Instance()->InitCompletedTutorialList(ids);
}

}  // namespace

void QWNetworkMgr::SendVersionCheck(const std::string& version) {
    if (IsClientMode()) return;
    *ServerConfig::_hasMinClientVersion = false;  // after a restart the old answer is none
    Send<&QWNetworkMgr::OnRecvVersionCheck>(CS_VersionCheck{.version = version});
}

void QWNetworkMgr::OnRecvVersionCheck(const SC_VersionCheck& reply) {
    *ServerConfig::_hasMinClientVersion = true;
    *ServerConfig::_minClientVersion = reply.version;
    *ServerConfig::_forceUpdate = reply.forceupdate;
}

bool QWNetworkMgr::SendAccountConnect(const std::string& accesstoken, int32_t iPlatformLogin,
                                      const std::string& fbsource, const std::string& adflag) {
    CS_Connect request;
    request.userid = accesstoken;
    request.isguest = iPlatformLogin;
    request.fbsource = fbsource;
    request.adflag = adflag;
    request.agent = Device::Get().model;
    request.language = Device::Get().language;
    request.deviceid = Device::GetId();
    Send<&QWNetworkMgr::OnRecvConnect>(request);
    return true;
}

void QWNetworkMgr::OnRecvConnect(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_Connect> reply = AcceptedReply<SC_Connect>(errorCode, result);
    if (!reply) return;
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->AccountID = reply->userid;
    account->useridx = reply->useridx;
    account->userkey = reply->userkey;
    PlatformSDKMgr::Instance()->SetCurState(PlatformState::GameServerLogin_End);
}

void QWNetworkMgr::SendAccountLogin(const std::string& userid, const std::string& userkey, int32_t isguest) {
    CS_AccountLogin request;
    request.userid = userid;
    request.userkey = userkey;
    request.isguest = isguest;
    Send<&QWNetworkMgr::OnRecvAccountLogin>(request);
}

void QWNetworkMgr::OnRecvAccountLogin(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_AccountLogin> reply = AcceptedReply<SC_AccountLogin>(errorCode, result);
    if (!reply) return;
    sessionKey = reply->sessionkey;
    ServerTime::Instance()->SetServerTime(reply->servertime, 1);
    LobbyMgr::Instance()->_accoutLoginInfo = reply;
    LoadTutorialList(reply->tutoriallist);

    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    if (!tutorials->_bEnable || tutorials->IsCompletedTutorial(prologueTutorial))
        ProcessLogin(reply);
    else
        LoginObserver::StartPrologue();
    m_LoginStatus = loginReady;
}

void QWNetworkMgr::ProcessLogin(const Shared<SC_AccountLogin>& res) {
    std::string errRegion;
    if (!LoadServerData(res, errRegion))
        GameMgr::RestartGameForce("");
    else if (res->nickname.empty())
        UIMgr::Instance()->OpenWindow(WindowType::createNickName);
    else
        LoadScene::GotoLobby();
}

void QWNetworkMgr::SendAccountNickName(const std::string& nickname) {
    Send<&QWNetworkMgr::OnRecvAccountNickName>(CS_ChangeNickName{.nickname = nickname});
}

void QWNetworkMgr::OnRecvAccountNickName(const SC_ChangeNickName& reply) {
    // With its first name an account begins; another one may have heard the stories on this device.
    if (AccountMgr::Instance()->nickName().empty()) PlayerData::instance()->ForgetSeenCines();
    AccountMgr::Instance()->SetNickName(reply.nickname);
}

// A session simply ends; the server keeps no list of who is there.
void QWNetworkMgr::SendAccountLogout(bool) {}
void QWNetworkMgr::OnRecvAccountLogout(int32_t, std::string, std::string, std::string) {}
