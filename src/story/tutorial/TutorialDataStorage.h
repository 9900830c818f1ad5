#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "story/tutorial/TutorialData.h"

// The entries of the script, and the ids that the player has completed; such an id needs no entry. TutorialMgr
// owns it.
class TutorialDataStorage {
public:
    using List = std::vector<Shared<TutorialData>>;
    using ByTrigger = std::map<TutorialTriggerType, List>;
    using ByID = std::map<int32_t, Shared<TutorialData>>;

    // Both throw when the script is faulty.
    void Init();  // with the game's own
    void Init(std::string_view script);
    void Clear() { *this = {}; }
    void Release() { Clear(); }

    // The server's list replaces this one: what it lacks is to do again.
    void InitCompleteTutorial(const std::vector<int32_t>& ids);
    bool Complete(int32_t id);  // false when it is below 0, or neither new nor in the script
    bool Complete(const Shared<TutorialData>& data);

    bool hasCompleteTutorial(int32_t id) const;
    const std::vector<int32_t>& GetCompleteTutorials() const { return _completedTutorialList; }
    int32_t compelteCount() const { return static_cast<int32_t>(_completedTutorialList.size()); }
    Shared<TutorialData> GetTutorialData(int32_t id) const;
    // Itself while it is not finished; the first for an id that the script lacks; -1 after the last.
    int32_t NextTutorialID(int32_t current) const;
    const ByTrigger& totalDic() const { return _totalDic; }    // in the order of the script
    const ByTrigger& remainDic() const { return _remainDic; }  // the unfinished ones, by id
    int32_t totalTutorialCount() const { return static_cast<int32_t>(_sortedTotalDic.size()); }
    int32_t remainTutorialCount() const { return _remainTutorialCount; }
    bool hasRemainTutorial() const { return _remainTutorialCount > 0; }
    void PrintTutorialCount() const {}

    int32_t lastCompletedTutorialID = -1;  // the highest
    ByID _sortedTotalDic;

private:
    bool Record(int32_t id);  // true when it is new
    void UpdateRemainTutorial();

    ByTrigger _totalDic;
    ByTrigger _remainDic;
    int32_t _remainTutorialCount = 0;
    std::vector<int32_t> _completedTutorialList;  // in the order of completion
};
