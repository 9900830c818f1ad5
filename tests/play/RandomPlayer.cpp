#include "RandomPlayer.h"

#include "Findings.h"
#include "core/loading/LoadTaskMgr.h"
#include "engine/Engine.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Http.h"
#include "engine/space/BoxCollider.h"
#include "engine/text/Format.h"
#include "engine/ui/InputField.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Scene.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"

using Trouble = GameHost::Trouble;

static constexpr int32_t firstDay = 1798413000;  // a Sunday, 50 minutes before the day and the week end

void RandomPlayer::PlayFor(int32_t minutes, NewAccount::Kind account) {
    Random::Seed(seed);
    rules.SetSeed(seed);
    rules.newAccounts = account;
    while (played < minutes * 60.0) {
        if (!HttpExchange::IsAnyUnderWay()) rules.SetNow(firstDay + static_cast<int32_t>(played));
        if (Engine::IsQuitting()) Restart();
        KeepLanguage();
        const int64_t before = Time::MonotonicTicks();
        Act();
        played +=
            static_cast<double>(std::max<int64_t>(Time::MonotonicTicks() - before, 0)) / Time::ticksPerSecond;
        const std::string found = Engine::IsQuitting() ? "" : Findings();
        if (found.empty()) continue;
        std::string story;
        for (const std::string& act : acts) story += act + "\n";
        FAIL() << found << "after " << played << " s, the last of them:\n"
               << story << ScreenReader::Describe();
    }
}

// ---- What he does ----

std::string RandomPlayer::Somewhere() { return FormatText("{0} {1}", Roll(1280), Roll(720)); }

void RandomPlayer::Note(const std::string& act) {
    acts.push_back(act);
    if (acts.size() > 60) acts.pop_front();
}

void RandomPlayer::Do(const std::string& command, const std::string& what) {
    Note(command + "  " + what);
    Play(command);
}

void RandomPlayer::Act() {
    const int32_t roll = Roll(1000);
    if (meetsTroubles && Roll(40) == 0) OrderTrouble();
    if (InputField::Current() && roll < 500)
        Do(FormatText("type {0}\nenter", Roll(3) == 0 ? "7" : "Ingrid"));
    else if (roll < 2)
        Restart();
    else if (roll < 80)
        Do("back");
    else if (roll < 130)
        Do("drag " + Somewhere() + " " + Somewhere());
    else if (roll < 160)
        Do("tap " + Somewhere());
    else if (roll < (stage() ? 400 : 175))
        Do(FormatText("run {0}", 1 + Roll(10)));
    else
        TapSomething();
    if (Roll(4) != 0) Do(FormatText("run {0} frames", Roll(40)));
}

// What he has seldom tapped tempts him more, or he would never get past the close buttons.
void RandomPlayer::TapSomething() {
    const std::vector<Target> targets = Reachable();
    if (targets.empty()) return Do("run 0.5");
    std::vector<double> weights;
    for (const Target& target : targets) weights.push_back(1.0 / (1 + taps[target.path]));
    const Target& target = targets[std::discrete_distribution<size_t>(weights.begin(), weights.end())(dice)];
    ++taps[target.path];
    Tap(target);
}

void RandomPlayer::Tap(const Target& target) {
    for (int32_t times = Roll(8) == 0 ? 2 : 1; times > 0; --times)
        Do(FormatText("tap {0} {1}", target.position.x, target.position.y), target.path);
}

std::vector<RandomPlayer::Target> RandomPlayer::Reachable() {
    std::vector<Target> targets;
    for (const Ref<Component>& component : Scenes::FindComponents<Component>()) {
        Component* const raw = component.Get();
        if (!dynamic_cast<PointerClickHandler*>(raw) && !dynamic_cast<PointerDownHandler*>(raw) &&
            !dynamic_cast<BoxCollider*>(raw))
            continue;
        const Ref<SceneObject> object = component->GetObject();
        const std::optional<Vector2> position = ScreenReader::FindTouchPoint(object).position;
        if (!position) continue;
        std::string path = object->name;
        for (Ref<SceneObject> above = object->GetParent(); above; above = above->GetParent())
            path = above->name + "/" + path;
        targets.push_back({path, *position});
    }
    return targets;
}

void RandomPlayer::OrderTrouble() {
    const Trouble lost{.kind = Trouble::CutsOff, .isCarriedOut = true};
    const std::vector<Trouble> troubles[] = {
        {{Trouble::Expires}},
        {{Trouble::Fails, "", 503}},
        {{Trouble::IsSlow, "", 60}},
        {{.kind = Trouble::Says, .text = "<html>", .isCarriedOut = true}},
        {GameHost::Refusal(3, "network_err_server")},
        {GameHost::Refusal(500, "network_err_server")},
        {lost},
        std::vector(5, lost)};
    const size_t which = dice() % std::size(troubles);
    Note("# trouble " + std::to_string(which));
    for (const Trouble& trouble : troubles[which]) host->Order(trouble);
    host->Order({});  // no server refuses the repeat of what it has carried out
}

void RandomPlayer::Restart() {
    Note("# the game is started again");
    host->ForgetRequests();
    Start();
    Random::Seed(seed);
    Errors();  // of tearing the old one down wherever it was
}

// ---- What he finds ----

std::string RandomPlayer::Findings() {
    std::string found = Errors() + KeysOnScreen() + TextsWithoutRoom();
    if (IsStuck()) found += "Nothing has changed for five minutes\n";
    if (LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading && !QWNetworkMgr::IsWaitingRecv())
        found += DifferencesTo(player()) + LateExperience();
    else
        lastSameExperience = played;
    return found;
}

// That of a reward comes only as the reward is shown.
std::string RandomPlayer::LateExperience() {
    if (AccountMgr::Instance()->accountExp() == account().exp) lastSameExperience = played;
    if (played - lastSameExperience < 15) return "";
    return FormatText("experience: the server has {0}, the game {1}\n", account().exp,
                      AccountMgr::Instance()->accountExp());
}

bool RandomPlayer::IsStuck() {
    if (played < nextLook) return false;
    nextLook = played + 3;
    std::string screen = ScreenReader::Describe();
    std::erase_if(screen, [](char letter) { return letter >= '0' && letter <= '9'; });  // clocks run anyway
    if (std::exchange(lastScreen, screen) != screen) lastChange = played;
    return played - lastChange > 300;  // he may leave a battle paused for a while
}
