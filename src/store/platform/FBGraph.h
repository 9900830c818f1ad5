#pragma once

// Questions to the social network.
struct FBGraph {
    // The player's name and face, for PlatformSDKMgr. They come a little later; whoever shows them hears of each.
    static void GetPlayerInfo();
    static void GetScores();
};
