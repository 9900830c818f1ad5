#include <deque>
#include <map>
#include <random>

#include "BattleRun.h"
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
#include "support/Asked.h"

// A player who knows no screen by name. For a long run:
//
//     SEED=7 MINUTES=600 LANGUAGE=FR build/release/play_tests --gtest_filter='*RandomPlayer*'
namespace {

using Trouble = GameHost::Trouble;

struct Kind {
    const char* name;
    NewAccount::Kind account;
    bool hasTroubles;
};
void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }

class RandomPlayerTest : public BattleRun, public testing::WithParamInterface<Kind> {
protected:
    void PlayFor(double seconds) {
        while (played < seconds) {
            if (!HttpExchange::IsAnyUnderWay()) rules.SetNow(firstDay + static_cast<int32_t>(played));
            if (Engine::IsQuitting()) Restart();
            KeepLanguage();
            const int64_t before = Time::MonotonicTicks();
            Act();
            played += static_cast<double>(std::max<int64_t>(Time::MonotonicTicks() - before, 0)) /
                      Time::ticksPerSecond;
            const std::string found = Engine::IsQuitting() ? "" : Findings();
            if (found.empty()) continue;
            std::string story;
            for (const std::string& act : acts) story += act + "\n";
            FAIL() << found << "after " << played << " s, the last of them:\n"
                   << story << ScreenReader::Describe();
        }
    }

    const uint32_t seed = static_cast<uint32_t>(Setting("SEED", 1));
    std::mt19937 dice{seed};

private:
    struct Target {
        std::string path;
        Vector2 position;
    };

    int32_t Roll(int32_t end) { return static_cast<int32_t>(dice() % static_cast<uint32_t>(end)); }
    std::string Somewhere() { return FormatText("{0} {1}", Roll(1280), Roll(720)); }

    void Note(const std::string& act) {
        acts.push_back(act);
        if (acts.size() > 60) acts.pop_front();
    }
    void Do(const std::string& command, const std::string& what = {}) {
        Note(command + "  " + what);
        Play(command);
    }

    void Act() {
        const int32_t roll = Roll(1000);
        if (GetParam().hasTroubles && Roll(40) == 0) OrderTrouble();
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
    void TapSomething() {
        const std::vector<Target> targets = Reachable();
        if (targets.empty()) return Do("run 0.5");
        std::vector<double> weights;
        for (const Target& target : targets) weights.push_back(1.0 / (1 + taps[target.path]));
        const Target& target =
            targets[std::discrete_distribution<size_t>(weights.begin(), weights.end())(dice)];
        ++taps[target.path];
        for (int32_t times = Roll(8) == 0 ? 2 : 1; times > 0; --times)
            Do(FormatText("tap {0} {1}", target.position.x, target.position.y), target.path);
    }

    static std::vector<Target> Reachable() {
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

    void OrderTrouble() {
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

    void Restart() {
        Note("# the game is started again");
        host->ForgetRequests();
        Start();
        Random::Seed(seed);
        Errors();  // of tearing the old one down wherever it was
    }

    std::string Findings() {
        std::string found = Errors() + KeysOnScreen() + TextsWithoutRoom();
        if (IsStuck()) found += "Nothing has changed for two minutes\n";
        if (LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading && !QWNetworkMgr::IsWaitingRecv())
            found += DifferencesTo(player()) + LateExperience();
        else
            lastSameExperience = played;
        return found;
    }

    // That of a reward comes only as the reward is shown.
    std::string LateExperience() {
        if (AccountMgr::Instance()->accountExp() == account().exp) lastSameExperience = played;
        if (played - lastSameExperience < 15) return "";
        return FormatText("experience: the server has {0}, the game {1}\n", account().exp,
                          AccountMgr::Instance()->accountExp());
    }

    bool IsStuck() {
        if (played < nextLook) return false;
        nextLook = played + 3;
        std::string screen = ScreenReader::Describe();
        std::erase_if(screen,
                      [](char letter) { return letter >= '0' && letter <= '9'; });  // clocks run anyway
        if (std::exchange(lastScreen, screen) != screen) lastChange = played;
        return played - lastChange > 120;
    }

    static constexpr int32_t firstDay = 1798413000;  // a Sunday, 50 minutes before the day and the week end

    double played = 0;  // seconds
    double nextLook = 0;
    double lastChange = 0;
    double lastSameExperience = 0;
    std::string lastScreen;
    std::deque<std::string> acts;
    std::map<std::string, int32_t> taps;
};

}  // namespace

TEST_P(RandomPlayerTest, MeetsNoErrorNoDeadEndAndLosesNothing) {
    Random::Seed(seed);
    rules.SetSeed(seed);
    rules.newAccounts = GetParam().account;
    PlayFor(Setting("MINUTES", 20) * 60.0);
}

INSTANTIATE_TEST_SUITE_P(, RandomPlayerTest,
                         testing::Values(Kind{"New", NewAccount::Fresh, false},
                                         Kind{"NewOnABadWire", NewAccount::Fresh, true},
                                         Kind{"Prepared", NewAccount::Prepared, false},
                                         Kind{"PreparedOnABadWire", NewAccount::Prepared, true}),
                         testing::PrintToStringParamName());
