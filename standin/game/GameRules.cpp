#include "GameRules.h"

#include <ctime>
#include <filesystem>

#include "core/util/Crypt.h"
#include "data/GameDB.h"
#include "engine/platform/Files.h"
#include "engine/text/Json.h"
#include "engine/platform/Log.h"
#include "Command.h"
#include "NewAccount.h"

namespace {

constexpr int32_t unknownSession = 100;
constexpr size_t rememberedRuns = 8;  // of the game, on all the player's devices

std::vector<Command>& AllCommands() {
    static std::vector<Command> commands;
    return commands;
}

std::string Refused(int32_t status, const std::string& reason, const std::string& subreason = {}) {
    SC_Base reply;
    reply.packet_status = status;
    reply.packet_reason = reason;
    reply.packet_subreason = subreason;
    return Json::Write(reply);
}

// A number is made of the run of the game and its count of requests: "4711-12".
auto IsOfRun(const std::string& number) {
    return [run = number.substr(0, number.find('-') + 1)](const Player::Answer& answer) {
        return answer.number.starts_with(run);
    };
}

// The latest of the same run; null for a request without a number, and for the first one.
const Player::Answer* FindLatest(const Player& player, const std::string& number) {
    const auto found = std::find_if(player.answers.rbegin(), player.answers.rend(), IsOfRun(number));
    return number.empty() || found == player.answers.rend() ? nullptr : &*found;
}

bool IsLower(const std::string& number, const std::string& other) {
    return std::pair(number.size(), number) < std::pair(other.size(), other);
}

// In the account, so that it is written together with the change that it reports.
void Remember(Call& call, const std::string& reply) {
    if (call.number.empty()) return;
    std::vector<Player::Answer>& answers = call.player().answers;
    std::erase_if(answers, IsOfRun(call.number));
    if (answers.size() >= rememberedRuns) answers.erase(answers.begin());
    answers.push_back({call.number, reply});
}

std::unique_ptr<Player> ReadAccount(const std::string& path) {
    auto player = std::make_unique<Player>();
    try {
        Json::Read(Files::ReadAnywhere(path).value_or(""), *player);
    } catch (const JsonError& error) {
        throw std::runtime_error("the account " + path + " is damaged: " + error.what());
    }
    if (player->userid.empty())
        throw std::runtime_error("the account " + path + " is damaged: it has no userid");
    return player;
}

}  // namespace

CommandTable::CommandTable(std::initializer_list<Command> commands) {
    AllCommands().insert(AllCommands().end(), commands);
}

// Through the form in which it is stored, so that no field can be forgotten.
Player& Call::Open(Player& player) {
    before = Json::Write(player);
    account = &player;
    return player;
}

void Call::Undo() {
    if (account == nullptr) return;
    *account = {};
    Json::Read(before, *account);
}

const Command* Command::Find(std::string_view word) {
    for (const Command& command : AllCommands())
        if (command.word == word) return &command;
    return nullptr;
}

GameRules::GameRules(const GameDB& tables, std::string folder)
    : tables(tables), store(*this, folder.empty() ? "" : folder + "/store.orders"),
      folder(std::move(folder)) {
    if (this->folder.empty() || !std::filesystem::exists(this->folder)) return;
    for (const auto& entry : std::filesystem::directory_iterator(this->folder)) {
        if (entry.path().extension() != ".json") continue;
        auto player = ReadAccount(entry.path());
        const std::string userid = player->userid;
        players[userid] = std::move(player);
    }
}

std::string GameRules::Answer(const std::string& request, const std::string& number) {
    Call call{*this, number};
    try {
        CS_Base header;
        Json::Read(request, header);
        const Command* const command = Command::Find(header.cmd);
        if (command == nullptr) return Refused(2, "network_err_command", header.cmd);
        if (command->access == Command::Player) {
            Player* const player = PlayerOf(header.sessionkey);
            if (player == nullptr) return Refused(unknownSession, "network_err_session");
            if (const Player::Answer* const latest = FindLatest(*player, number)) {
                if (latest->number == number) return latest->reply;
                // The game has had its answer: this copy was held back by a dead connection, perhaps for minutes.
                if (IsLower(number, latest->number)) return Refused(2, "network_err_command", header.cmd);
            }
            call.Open(*player);
            // Who asks on has had the reply that told of the day's stamp.
            player->state.attendance->attendanceState = false;
        }
        std::string reply = command->answer(call, request);
        if (command->access == Command::Player) Remember(call, reply);
        if (call.account != nullptr) Keep(*call.account);
        return reply;
    } catch (const Refusal& refusal) {
        call.Undo();
        return Refused(refusal.status, refusal.reason, refusal.subreason);
    } catch (const std::exception& error) {
        call.Undo();
        return Refused(500, "network_err_server", error.what());
    }
}

int32_t GameRules::Now() const { return static_cast<int32_t>(std::time(nullptr) + clockShift); }

int32_t GameRules::Today() const { return Now() / secondsPerDay; }
void GameRules::SetNow(int32_t unixSeconds) { clockShift = unixSeconds - std::time(nullptr); }

int32_t GameRules::Roll(int32_t end) {
    return end > 0 ? static_cast<int32_t>(dice() % static_cast<uint32_t>(end)) : 0;
}

Player& GameRules::AccountOf(const std::string& platformId) {
    // The platform's id can be the key to an account elsewhere: only its trace is kept.
    const std::string trace = Crypt::EncodeMd5(platformId);
    for (const auto& [userid, player] : players)
        if (player->platformTrace == trace) return *player;

    int32_t useridx = 1001;
    for (const auto& [userid, player] : players) useridx = std::max(useridx, player->state.useridx + 1);
    auto player = std::make_unique<Player>();
    player->userid = "player" + std::to_string(useridx);
    player->userkey = RandomKey();
    player->platformTrace = trace;
    player->state.useridx = useridx;
    NewAccount::Fill(*player, *this, newAccounts);
    Keep(*player);
    const std::string userid = player->userid;
    players[userid] = std::move(player);
    return *players[userid];
}

Player* GameRules::FindAccount(const std::string& userid, const std::string& userkey) const {
    const auto found = players.find(userid);
    return found != players.end() && found->second->userkey == userkey ? found->second.get() : nullptr;
}

Player* GameRules::FindAccount(const std::function<bool(const Player&)>& fits) const {
    for (const auto& [userid, player] : players)
        if (fits(*player)) return player.get();
    return nullptr;
}

std::string GameRules::BeginSession(const Player& player) {
    Player* const account = players.at(player.userid).get();
    std::erase_if(sessions, [account](const auto& session) { return session.second == account; });
    const std::string key = RandomKey();
    sessions[key] = account;
    return key;
}

void GameRules::Keep(const Player& player) {
    if (folder.empty()) return;
    if (!Files::WriteAnywhere(folder + "/" + player.userid + ".json", Json::Write(player),
                              Files::Access::UserOnly))
        throw std::runtime_error("the account cannot be written");
}

Player* GameRules::PlayerOf(const std::string& sessionkey) {
    const auto found = sessions.find(sessionkey);
    return found == sessions.end() ? nullptr : found->second;
}

std::string GameRules::RandomKey() {
    constexpr char digits[] = "0123456789abcdef";
    std::string key;
    while (key.size() < 32) key += digits[random() % 16];
    return key;
}
