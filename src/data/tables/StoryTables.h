#pragma once

#include "data/tables/DesignEnums.h"

// What is told: story steps, loading tips and help texts.

// One step of a story: a line of dialogue or a cinematic.
struct GDS_Story {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_StoryType StoryType{};
    std::string CinematicPrefab;
    bool IsRepeatable = false;
    std::string BG_Image;
    std::string Portrait_Left;
    std::string Portrait_Right;
    std::string Portrait_Middle;
    GDE_DialogFocusType DialogFocusType{};
    std::string DialogText1;  // who speaks
    std::string DialogText2;  // what is said
    std::string BGM;          // music, unless that of a boss is playing
    std::string SoundEffect;
    GDE_DialogEffectType DialogEffectType{};
    int32_t NextStoryID = 0;  // 0: the end
};

// A hint shown while the game loads.
struct GDS_LoadingTip {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_LoadingTipType LoadingTipType{};  // Lore has a title: LocalizeKey with "_title" behind it
    GDE_MapType MapType{};                // None: for all
    int32_t Prob = 0;                     // weight
    std::string LocalizeKey;
    std::string ImagePath;  // empty: any picture
};

// One entry of the help texts.
struct GDS_HelpTooltip {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_HelpTooltipType HelpTooltipType{};
    int32_t ContentsUnlockID = 0;  // shown once that is open; 0: always
};

// A text of the server by its key; not loaded.
struct GDS_LocalizeServer {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
};
