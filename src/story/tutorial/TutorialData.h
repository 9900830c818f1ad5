#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"
#include "story/tutorial/TutorialTypes.h"

class BaseTutorialTask;

// One entry of the script: a lesson, and when it is given.
class TutorialData {
public:
    template <class Kind> using Conditions = std::vector<std::pair<Kind, std::string>>;  // in script order

    bool IsValidData() const;  // otherwise it never begins
    int32_t FindNumber(
        TutorialRequireType kind) const;  // of that requirement; -1 without one, or when it is none

    TutorialTriggerType triggerType = TutorialTriggerType::None;
    int32_t ID = 0;
    bool IsFinished = false;
    bool IsStartComplete = false;                             // it counts as completed as soon as it begins
    bool TutorialSkip = false;                                // the player is asked whether he wants it
    bool SkipSave = false;                                    // the server is not told that it was completed
    Conditions<TutorialRequireType> RequireType;              // all must hold
    Conditions<TutorialForceCompleteType> ForceCompleteType;  // any one writes it off
    std::vector<Shared<BaseTutorialTask>> taskList;
};
