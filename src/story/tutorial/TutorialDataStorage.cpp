/*
 * Holds the entries by trigger and by id, with a derived list of the unfinished ones and a list of
 * completed ids. Init empties it all, lets the loader fill the two maps and derives the rest.
 * Completing ends in Record, which keeps the ids unique. The unfinished lists are built from
 * IsFinished, so UpdateRemainTutorial must follow a change of that flag.
 */
#include "story/tutorial/TutorialDataStorage.h"

#include <algorithm>

#include "story/tutorial/TutorialDataLoader.h"

void TutorialDataStorage::Init() { Init(TutorialDataLoader::ReadScript()); }

void TutorialDataStorage::Init(std::string_view script) {
    Clear();
    // Gives each trigger from 0 up to End a list, so that one the script does not use has an empty
    // list and not a missing one.
    for (int32_t i = 0; i < ToInt(TutorialTriggerType::End); ++i)
        _totalDic[TutorialTriggerType(i)] = _remainDic[TutorialTriggerType(i)] = {};
    TutorialDataLoader::LoadJsonTutorialData(script, _totalDic, _sortedTotalDic);
    UpdateRemainTutorial();
}

void TutorialDataStorage::UpdateRemainTutorial() {
    for (auto& [trigger, list] : _remainDic) list.clear();
    _remainTutorialCount = 0;
    for (const auto& [id, data] : _sortedTotalDic) {
        if (data->IsFinished) continue;
        _remainDic[data->triggerType].push_back(data);
        ++_remainTutorialCount;
    }
}

void TutorialDataStorage::InitCompleteTutorial(const std::vector<int32_t>& ids) {
    lastCompletedTutorialID = -1;
    _completedTutorialList.clear();
    for (const auto& [id, data] : _sortedTotalDic) data->IsFinished = false;
    UpdateRemainTutorial();
    for (const int32_t id : ids) Complete(id);
}

bool TutorialDataStorage::Complete(int32_t id) {
    // With an entry the answer is true even if it was completed before; without one, only the
    // first time.
    return id >= 0 && (Complete(GetTutorialData(id)) || Record(id));
}

bool TutorialDataStorage::Complete(const Shared<TutorialData>& data) {
    if (!data) return false;
    data->IsFinished = true;
    Record(data->ID);
    UpdateRemainTutorial();
    return true;
}

bool TutorialDataStorage::Record(int32_t id) {
    if (hasCompleteTutorial(id)) return false;
    _completedTutorialList.push_back(id);
    lastCompletedTutorialID = std::max(lastCompletedTutorialID, id);
    return true;
}

bool TutorialDataStorage::hasCompleteTutorial(int32_t id) const {
    return std::ranges::count(_completedTutorialList, id) != 0;
}

Shared<TutorialData> TutorialDataStorage::GetTutorialData(int32_t id) const {
    const auto found = _sortedTotalDic.find(id);
    return found != _sortedTotalDic.end() ? found->second : nullptr;
}

int32_t TutorialDataStorage::NextTutorialID(int32_t current) const {
    const Shared<TutorialData> data = GetTutorialData(current);
    if (data && !data->IsFinished) return current;
    // With entries 3, 5 and 9, a finished 5 gives 9 whether or not 9 is finished, and an unknown 4
    // gives 3.
    const auto next = data ? _sortedTotalDic.upper_bound(current) : _sortedTotalDic.begin();
    return next != _sortedTotalDic.end() ? next->first : -1;
}
