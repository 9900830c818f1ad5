#pragma once

#include <deque>
#include <map>
#include <random>
#include <string>

#include "BattleRun.h"
#include "support/Asked.h"

// A player who knows no screen by name. From a seed he taps whatever he reaches; a test fails with the first error,
// dead end or difference between what game and server hold. For a long run:
//
//     SEED=7 MINUTES=600 LANGUAGE=FR build/release/play_tests --gtest_filter='*RandomPlayer*'
class RandomPlayer : public BattleRun {
protected:
    void PlayFor(int32_t minutes, NewAccount::Kind account);

    struct Target {
        std::string path;
        Vector2 position;
    };
    virtual void Tap(const Target& target);
    virtual std::string Findings();  // a line each

    void Do(const std::string& command,
            const std::string& what = {});  // and notes it for who reads of a failure
    std::string Somewhere();                // a place on the screen
    int32_t Roll(int32_t end) { return static_cast<int32_t>(dice() % static_cast<uint32_t>(end)); }

    bool meetsTroubles = false;  // of the wire

private:
    void Act();
    void TapSomething();
    static std::vector<Target> Reachable();
    void OrderTrouble();
    void Restart();
    void Note(const std::string& act);
    std::string LateExperience();
    bool IsStuck();

    const uint32_t seed = static_cast<uint32_t>(Setting("SEED", 1));
    std::mt19937 dice{seed};
    double played = 0;  // seconds
    double nextLook = 0;
    double lastChange = 0;
    double lastSameExperience = 0;
    std::string lastScreen;
    std::deque<std::string> acts;
    std::map<std::string, int32_t> taps;
};
