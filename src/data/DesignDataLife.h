#pragma once

// The design data outlive a restart of the game: their records would stay in memory anyway, and all of them be
// read once more. A patch makes them new.
struct DesignDataLife {
    static void StayThroughRestart();  // before the managers are released
    static void DropOutdated();        // once the bundles of the next start are there
};
