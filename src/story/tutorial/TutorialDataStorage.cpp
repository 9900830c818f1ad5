#include "story/tutorial/TutorialDataStorage.h"

#include <algorithm>

void TutorialDataStorage::InitCompleteTutorial(const std::vector<int32_t>& ids) {
    lastCompletedTutorialID = -1;
    _completedTutorialList.clear();
    for (const int32_t id : ids) Complete(id);
}

bool TutorialDataStorage::Complete(int32_t id) {
    return id >= 0 && (Complete(GetTutorialData(id)) || Record(id));
}

bool TutorialDataStorage::Complete(const Shared<TutorialData>& data) {
    if (!data) return false;
    data->IsFinished = true;
    Record(data->ID);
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
    return found == _sortedTotalDic.end() ? nullptr : found->second;
}

int32_t TutorialDataStorage::NextTutorialID(int32_t current) const {
    const Shared<TutorialData> data = GetTutorialData(current);
    if (data && !data->IsFinished) return current;
    const auto next = data ? _sortedTotalDic.upper_bound(current) : _sortedTotalDic.begin();
    return next == _sortedTotalDic.end() ? -1 : next->first;
}

int32_t TutorialDataStorage::remainTutorialCount() const {
    return static_cast<int32_t>(
        std::ranges::count_if(_sortedTotalDic, [](const auto& entry) { return !entry.second->IsFinished; }));
}
