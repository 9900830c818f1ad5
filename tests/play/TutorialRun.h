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
    void PlayUntilStep(int32_t step);                 // is the guide's current one, and the lobby is bare
    void Tap(const std::vector<std::string>& names);  // in turn; a lesson that comes between is followed

    static Ref<TutorialMgr> tutorials() { return TutorialMgr::Instance(); }
    static Ref<TutorialWindow> overlay();
    static bool IsShown(const std::string& path);
    static bool IsLobbyBare();
    static int32_t GuideStep();

    bool skipsLessons = false;
    bool winsAtOnce = false;           // his enemies fall by themselves, unless a lesson needs them
    std::set<int32_t> played;          // the entries that he has seen a task of
    std::map<int32_t, int32_t> tries;  // by map; the tower's by the guide's step, negative

private:
    void Act();
    void FollowLesson();
    bool AnswerPopup();
    void Fight();
    void FollowGuide();
    void ChooseMap(int32_t goal);
    void RaiseStyle(GDE_SkillTalentType style);
    void DoInWindow();
    void SetServersClock();
    bool TapFirst(std::initializer_list<const char*> names);  // that a finger reaches

    uint32_t seed = 0;
    std::string lastPicture;
};
