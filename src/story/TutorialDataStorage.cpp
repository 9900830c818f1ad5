/*
 * Keeps a list of non-negative ids without duplicates, along with the highest id; bulk loading and
 * single completions both go through Complete, which enforces this.
 */
#include "story/TutorialDataStorage.h"

#include <algorithm>

void TutorialDataStorage::Clear() { *this = {}; }

// Leaves hasRemainTutorial as it was, whereas Clear resets it too.
void TutorialDataStorage::InitCompleteTutorial(const std::vector<int32_t>& ids) {
    lastCompletedTutorialID = -1;
    _completedTutorialList.clear();
    for (const int32_t id : ids) Complete(id);
}

bool TutorialDataStorage::Complete(int32_t id) {
    if (id < 0 || hasCompleteTutorial(id)) return false;
    _completedTutorialList.push_back(id);
    lastCompletedTutorialID = std::max(lastCompletedTutorialID, id);
    return true;
}

bool TutorialDataStorage::hasCompleteTutorial(int32_t id) const {
    return std::ranges::count(_completedTutorialList, id) != 0;
}
