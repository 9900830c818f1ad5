/*
 * Holds the connection and login methods of QWNetworkMgr. The version check is a full exchange:
 * SendVersionCheck binds OnRecvVersionCheck, which stores the answer in ServerConfig for others to
 * read. The account methods only call NotBuilt().
 */
#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerConfig.h"
#include "net/packets/LoginPackets.h"
#include "net/requests/AcceptedReply.h"

void QWNetworkMgr::SendVersionCheck(const std::string& version) {
    const Shared<CS_VersionCheck> request = MakeShared<CS_VersionCheck>();
    request->version = version;
    // In client mode no check is sent, so ServerConfig keeps the values it had.
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvVersionCheck>(this));
}

bool QWNetworkMgr::SendAccountConnect(const std::string&, int32_t, const std::string&, const std::string&) {
    NotBuilt();
    return false;
}

void QWNetworkMgr::SendAccountLogin(const std::string&, const std::string&, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendAccountNickName(const std::string&) { NotBuilt(); }

void QWNetworkMgr::SendAccountLogout(bool) { NotBuilt(); }

void QWNetworkMgr::ProcessLogin(const Shared<SC_AccountLogin>&) { NotBuilt(); }

bool QWNetworkMgr::LoadServerData(const Shared<SC_AccountLogin>&, std::string&) {
    // The string reference is left unwritten, so a caller finds in it whatever it held before.
    NotBuilt();
    return false;
}

void QWNetworkMgr::OnRecvAccountNickName(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvVersionCheck(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_VersionCheck> reply = AcceptedReply<SC_VersionCheck>(errorCode, result);
    // A refused or unreadable reply leaves all three ServerConfig values alone, so
    // _hasMinClientVersion becomes true only together with a version from the server.
    if (!reply) return;
    *ServerConfig::_hasMinClientVersion = true;
    *ServerConfig::_minClientVersion = reply->version;
    *ServerConfig::_forceUpdate = reply->forceupdate;
}

void QWNetworkMgr::OnRecvConnect(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAccountLogin(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAccountLogout(int32_t, std::string, std::string, std::string) { NotBuilt(); }
