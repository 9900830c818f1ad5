#pragma once

#include <map>
#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"
#include "story/tutorial/TutorialTypes.h"

// One tutorial of the script.
class TutorialData {
public:
    TutorialTriggerType triggerType = TutorialTriggerType::None;
    int32_t ID = 0;
    bool IsFinished = false;  // stays so, whatever list the server sends later
    bool SkipSave = false;    // the server is not told that it was completed
};

// The tutorials of the script, and the ids that the player has completed; such an id needs no tutorial in the
// script. TutorialMgr owns it.
class TutorialDataStorage {
public:
    void Clear() { *this = {}; }
    void Release() { Clear(); }
    void InitCompleteTutorial(const std::vector<int32_t>& ids);  // the server's list replaces this one
    bool Complete(int32_t id);  // false when it is below 0, or neither new nor in the script
    bool Complete(const Shared<TutorialData>& data);

    bool hasCompleteTutorial(int32_t id) const;
    const std::vector<int32_t>& GetCompleteTutorials() const { return _completedTutorialList; }
    int32_t compelteCount() const { return static_cast<int32_t>(_completedTutorialList.size()); }
    Shared<TutorialData> GetTutorialData(int32_t id) const;
    // Itself while it is not finished; the first for an id that the script lacks; -1 after the last.
    int32_t NextTutorialID(int32_t current) const;
    int32_t totalTutorialCount() const { return static_cast<int32_t>(_sortedTotalDic.size()); }
    int32_t remainTutorialCount() const;
    bool hasRemainTutorial() const { return remainTutorialCount() > 0; }

    int32_t lastCompletedTutorialID = -1;  // the highest
    std::map<int32_t, Shared<TutorialData>> _sortedTotalDic;

private:
    bool Record(int32_t id);  // true when it is new

    std::vector<int32_t> _completedTutorialList;  // in the order of completion
};
