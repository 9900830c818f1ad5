#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/localize/WordFilter.h"

// Masks words of a list that ships with the program. Names of players are checked by LocalizeMgr instead.
class SlangFinder : public Component {
    DESCRIBED_COMPONENT
public:
    void InitExceptStrings();  // reads the list anew
    void AddFilter(const std::string& slang) { filterDB.AddFilter(slang); }
    std::string Replace(const std::string& inputString);

protected:
    void OnCreate() override { InitExceptStrings(); }
    void OnStart() override;

private:
    WordFilter filterDB;
};
