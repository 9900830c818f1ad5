#pragma once

#include <set>

#include "BattleRun.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialTypes.h"

class TutorialWindow;

// A new player, who does as he is told: in a lesson he taps only what it points at, and else he follows the guide.
// With the variable PICTURES set to a folder, a picture of each step of each lesson goes there; SCREEN ("960 720")
// gives their size, and ENTRIES (" 1 12 ") picks the lessons. SEED gives him other luck.
class TutorialRun : public BattleRun {
protected:
    TutorialRun();

    void SetSeed(uint32_t usual);  // of the server's rolls and of the battles
    void Install();                // until the prologue plays
    void Restart();                // the game is killed, and started again
    // He begins in the lobby instead: level 1, at that step of the guide with the rewards of the earlier ones, and
    // with all lessons behind him but these.
    void BeginAtStep(int32_t step, const std::set<int32_t>& lessons);

    // Plays on; throws when it does not come.
    void PlayUntil(const std::function<bool()>& isThere);
    void PlayUntilTask(int32_t entry, TutorialTaskType kind);
    void PlayUntilStep(int32_t step);  // is the guide's current one, or its end for 0, and the lobby is bare
    void Tap(const std::vector<std::string>& names);  // in turn; a lesson that comes between is followed

    static Ref<TutorialMgr> tutorials() { return TutorialMgr::Instance(); }
    static Ref<TutorialWindow> overlay();
    static bool IsShown(const std::string& path);
    static bool IsLobbyBare();
    static int32_t GuideStep();  // 0 when the guide is over

    // From a bare lobby: what he does of his own accord, true when there was something, and how he comes to the place
    // of the guide's step, false when it is not to be reached.
    virtual bool DoAsHeLikes(const GDS_GuideMission&) { return false; }
    virtual bool GoToPlace(const GDS_GuideMission&) { return TapFirst({"_onProgressing"}); }
    void DoStep(const GDS_GuideMission& step);  // at its place; a lesson that begins there may do it for him
    virtual bool AnswerPopup();                 // false when there is none
    virtual bool AnswerBox() { return false; }  // a message box that he expects; others end the test
    bool TapFirst(std::initializer_list<const char*> names);  // that a finger reaches
    bool TapLast(const char* name);                           // of several
    void ChooseMap(int32_t goal);

    bool skipsLessons = false;
    bool winsAtOnce = false;   // his enemies fall by themselves, unless a lesson needs them
    std::set<int32_t> played;  // the entries that he has seen a task of

    struct FightNote {
        GDE_MapType kind;
        int32_t place, level;    // map or floor; his level at the start
        float minutes;           // since he began
        float lowestHealth = 1;  // of any hero
        float lowestTeam = 1;    // of all together
        int32_t winsBefore;
        bool isWon = false;
    };
    std::vector<FightNote> fights;  // all that the server knows of

private:
    void Act();
    void FollowLesson();
    bool StandsStill();
    void Fight();
    int32_t CountWins(const FightNote& fight);
    void WatchFight();
    void FollowGuide();
    void RaiseStyle(GDE_SkillTalentType style);
    void DoInWindow();
    void SetServersClock();
    bool TapAny(const std::vector<Ref<SceneObject>>& objects);

    uint32_t seed = 0;
    std::string lastPicture;
    float lastReach = 0;
    Shared<ServerDefCurrentBattle> watchedBattle;
};
