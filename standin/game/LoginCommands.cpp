#include <algorithm>

#include "data/GameDB.h"
#include "Holdings.h"
#include "Mailbox.h"
#include "Recovery.h"
#include "data/tables/RewardTables.h"
#include "engine/text/Utf.h"
#include "net/packets/LoginPackets.h"
#include "net/packets/ShopPackets.h"

// The player comes in.
namespace {

constexpr int32_t oldestClient = 34;  // a client asks for an update when it reads 35 or more
constexpr int32_t daysOfBoard = 28;
constexpr size_t shortestName = 2, longestName = 16;

void VersionCheck(Call&, const CS_VersionCheck&, SC_VersionCheck& reply) { reply.version = oldestClient; }

void Connect(Call& call, const CS_Connect& request, SC_Connect& reply) {
    if (request.userid.empty()) throw Refusal{"network_err_userid"};
    const Player& player = call.rules.AccountOf(request.userid);
    reply.userid = player.userid;
    reply.useridx = player.state.useridx;
    reply.userkey = player.userkey;
}

Player& Identify(Call& call, const std::string& userid, const std::string& userkey) {
    Player* const player = call.rules.FindAccount(userid, userkey);
    if (player == nullptr) throw Refusal{"network_err_userkey"};
    return *player;
}

void CommonSession(Call& call, const CS_CommonSession& request, SC_CommonSession& reply) {
    reply.sessionkey = call.rules.BeginSession(Identify(call, request.userid, request.userkey));
    reply.servertime = call.rules.Now();
}

// The first login of a day stamps the next day of the board, whose gift comes by mail.
void Attend(Player& player, GameRules& rules) {
    ServerDefAttendance& attendance = *player.state.attendance;
    const int32_t today = rules.Now() / 86400;
    attendance.attendanceState = attendance.attendanceDate != today;
    if (!attendance.attendanceState) return;
    attendance.attendanceDate = today;
    attendance.attendanceDay = attendance.attendanceDay % daysOfBoard + 1;
    if (const DataRef<GDS_Check_Attendance> row =
            rules.tables.FindCheckAttendanceMgr(attendance.attendanceDay))
        Mailbox(player, rules)
            .Send(GDE_MailType::Mail_Check_Attendance, {{row->RewardType, row->RewardID, row->RewardCount}},
                  row->ID);
}

void Login(Call& call, const CS_AccountLogin& request, SC_AccountLogin& reply) {
    Player& player = call.Open(Identify(call, request.userid, request.userkey));
    const int32_t now = call.rules.Now();
    Recover(player, call.rules);
    VisitShop(player, call.rules);
    Attend(player, call.rules);
    MissionProgress(player, call.rules.tables).BeginWeek(now);
    player.state.isHaveMail = Mailbox(player, call.rules).IsAnyWaiting();
    reply = player.state;
    reply.sessionkey = call.rules.BeginSession(player);
    reply.servertime = now;
}

void AccountNickname(Call& call, const CS_ChangeNickName& request, SC_ChangeNickName& reply) {
    const size_t length = Utf16Length(request.nickname);
    if (length < shortestName || length > longestName) throw Refusal{"network_err_nickname"};
    reply.nickname = call.player().state.nickname = request.nickname;
}

void TutorialUpdate(Call& call, const CS_TutorialUpdate& request, SC_TutorialUpdate& reply) {
    ServerList<ServerDefTutorial>& completed = call.player().state.tutoriallist;
    for (const int32_t id : Entries(request.idlist))
        if (!Find(completed, &ServerDefTutorial::id, id)) Add(completed).id = static_cast<uint16_t>(id);
    reply.idlist = request.idlist;
}

const CommandTable loginCommands{
    Command::For<&TutorialUpdate>("tutorial_update"),
    Command::For<&VersionCheck>("common_version", Command::Anybody),
    Command::For<&Connect>("connect", Command::Anybody),
    Command::For<&CommonSession>("common_session", Command::Anybody),
    Command::For<&Login>("login", Command::Anybody),
    Command::For<&AccountNickname>("account_nickname"),
};

}  // namespace
