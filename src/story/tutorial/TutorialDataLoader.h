#pragma once

#include <string>
#include <string_view>

#include "story/tutorial/TutorialDataStorage.h"

namespace engine {
class JsonNode;
}

// Reads the script, a JSON text; content/README.md tells its form. What is switched off, has no id or no trigger,
// and whatever has an empty value is left out. Any other fault throws.
struct TutorialDataLoader {
    static std::string ReadScript();
    static void LoadJsonTutorialData(std::string_view script, TutorialDataStorage::ByTrigger& byTrigger,
                                     TutorialDataStorage::ByID& byID);

    // An unknown name is kept as None, which never holds.
    static TutorialData::Conditions<TutorialRequireType> getRequireDictionary(const JsonNode& node);
    static TutorialData::Conditions<TutorialForceCompleteType> getForceCompleteDictionary(
        const JsonNode& node);
    static std::vector<Shared<BaseTutorialTask>> getEventDictionary(const JsonNode& node);
};
