#pragma once

#include "engine/pilot/Pilot.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/world/SceneObject.h"

// The rune upgrade that follows a floor of the tower does not take the back key before its tries are spent.
inline void SpendRuneTries(engine::Pilot& pilot) {
    const auto shown = [](const char* path) { return engine::ScreenReader::FindObjects(path); };
    while (!shown("RuneEnhance").empty() && shown("RuneEnhance/Panel/Close").empty()) {
        for (const auto& rune : shown("Rune(Clone)"))
            rune->name = rune->FindInSubtree("_rateZeroMark")->IsActive() ? "Rune(Clone)" : "Hopeful";
        pilot.Run("tap Hopeful\ntap _btnUpgrade\ntap btnResult");
        for (const auto& rune : shown("Hopeful")) rune->name = "Rune(Clone)";
    }
}
