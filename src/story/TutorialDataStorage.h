#pragma once

#include <vector>

#include "core/Game.h"

// The tutorials that the player has completed, as TutorialMgr keeps them. An id needs no entry in a script.
class TutorialDataStorage {
public:
    void Clear();
    void Release() { Clear(); }
    void InitCompleteTutorial(const std::vector<int32_t>& ids);  // the server's list replaces this one
    bool Complete(int32_t id);                                   // false when it is below 0, or not new

    bool hasCompleteTutorial(int32_t id) const;
    const std::vector<int32_t>& GetCompleteTutorials() const { return _completedTutorialList; }
    int32_t compelteCount() const { return static_cast<int32_t>(_completedTutorialList.size()); }

    int32_t lastCompletedTutorialID = -1;  // the highest
    bool hasRemainTutorial = false;        // a script has one that is not completed

private:
    std::vector<int32_t> _completedTutorialList;  // in the order of completion
};
