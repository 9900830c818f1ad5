#include <algorithm>

#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "Holdings.h"
#include "Mailbox.h"
#include "Recovery.h"
#include "Talents.h"
#include "engine/text/Utf.h"
#include "net/packets/LoginPackets.h"
#include "net/packets/ShopPackets.h"

// The player comes in.
namespace {

constexpr int32_t oldestClient = 34;  // a client asks for an update when it reads 35 or more
constexpr size_t shortestName = 2, longestName = 16;
constexpr uint16_t prologue = 3;  // the tutorial at its end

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

void Complete(SC_AccountLogin& state, uint16_t tutorial) {
    if (!Find(state.tutoriallist, &ServerDefTutorial::id, tutorial)) Add(state.tutoriallist).id = tutorial;
}

bool IsThere(const ServerDefCurrentBattle& battle, const GameDB& tables) {
    const bool hasMap = battle.mapType == ToInt(GDE_MapType::Tower)
                            ? tables.FindBattleTower(battle.mapID) != nullptr
                            : tables.FindBattleMap(battle.mapID) != nullptr;
    return hasMap && std::ranges::all_of(Entries(battle.sectorList),
                                         [&](int32_t id) { return tables.FindBattleSector(id) != nullptr; });
}

// What an update has removed could neither be finished nor given up, and would keep its place for ever.
void EndWhatIsGone(SC_AccountLogin& state, const GameDB& tables) {
    if (state.currentbattle && !IsThere(*state.currentbattle, tables)) state.currentbattle = nullptr;
    if (state.craftlist)
        std::erase_if(*state.craftlist, [&](const auto& craft) {
            return !tables.FindItemCraft(craft->craftid) || !tables.FindItem(craft->rewardid);
        });
    if (state.explorelist)
        std::erase_if(*state.explorelist,
                      [&](const auto& explore) { return !tables.GetExplore(explore->id); });
}

// The tables may have changed since he was last here, or while his game was running.
void BringUpToDate(Call& call) {
    SC_AccountLogin& state = call.player().state;
    const GameDB& tables = call.rules.tables;
    // There may be fewer levels than when he reached his, or they may ask for more or less. The game reads the level from
    // the experience.
    state.level = std::min(state.level, tables.FindLastAccountExpScript()->Level);
    state.exp = std::max(state.exp, tables.FindAccountExpScript(state.level)->ReqExp);
    Holdings(call).GiveExp(0);
    // Everybody may begin with more places by now, and the price of more counts from there.
    state.maxcraftslot = std::max(state.maxcraftslot, static_cast<uint8_t>(GameDB::BaseCraftSlot));
    state.maxexplore = std::max(state.maxexplore, GameDB::BaseExploreSlot);
    UpdateTalents(call);
    EndWhatIsGone(state, tables);
}

void CommonSession(Call& call, const CS_CommonSession& request, SC_CommonSession& reply) {
    const Player& player = call.Open(Identify(call, request.userid, request.userkey));
    BringUpToDate(call);
    reply.sessionkey = call.rules.BeginSession(player);
    reply.servertime = call.rules.Now();
}

// Is not answered with the words of the first time when it is repeated: session and clock must be new.
void Login(Call& call, const CS_AccountLogin& request, SC_AccountLogin& reply) {
    Player& player = call.Open(Identify(call, request.userid, request.userkey));
    BringUpToDate(call);
    Recover(player, call.rules);
    VisitShop(player, call.rules);
    Attend(player, call.rules);
    // Who has a name has finished the prologue, even if that was never reported.
    if (!player.state.nickname.empty()) Complete(player.state, prologue);
    ResumeGuide(call);
    Holdings(call).missions().BeginWeek(call.rules.Today());
    player.state.isHaveMail = Mailbox(player, call.rules).IsAnyWaiting();
    reply = player.state;
    reply.sessionkey = call.rules.BeginSession(player);
    reply.servertime = call.rules.Now();
}

void AccountNickname(Call& call, const CS_ChangeNickName& request, SC_ChangeNickName& reply) {
    const size_t length = Utf16Length(request.nickname);
    if (length < shortestName || length > longestName) throw Refusal{"network_err_nickname"};
    reply.nickname = call.player().state.nickname = request.nickname;
}

void TutorialUpdate(Call& call, const CS_TutorialUpdate& request, SC_TutorialUpdate& reply) {
    for (const int32_t id : Entries(request.idlist)) Complete(call.player().state, static_cast<uint16_t>(id));
    reply.idlist = request.idlist;
}

const CommandTable loginCommands{
    Command::For<&TutorialUpdate>(),          Command::For<&VersionCheck>(Command::Anybody),
    Command::For<&Connect>(Command::Anybody), Command::For<&CommonSession>(Command::Anybody),
    Command::For<&Login>(Command::Anybody),   Command::For<&AccountNickname>(),
};

}  // namespace
