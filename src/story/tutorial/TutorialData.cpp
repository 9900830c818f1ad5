/*
 * Tells whether an entry has a usable trigger, requirements and tasks, and reads the number out of
 * the first requirement of a given kind.
 */
#include "story/tutorial/TutorialData.h"

#include "core/util/ExtendUtility.h"

bool TutorialData::IsValidData() const {
    return triggerType != TutorialTriggerType::None && triggerType != TutorialTriggerType::End &&
           !RequireType.empty() && !taskList.empty();
}

int32_t TutorialData::FindNumber(TutorialRequireType kind) const {
    for (const auto& [each, value] : RequireType)
        if (each == kind) return ExtendUtility::TryParseInt(value, -1);
    return -1;
}
