#pragma once

#include "data/DesignEnums.h"

// What is told: story steps, loading tips and help texts.

// One step of a story: a line of dialogue or a cinematic.
struct GDS_Story {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the story id; a step the player has seen is remembered by it
    std::string InName;                   // unused
    GDE_StoryType StoryType{};            // kind of step; only Dialog steps are shown
    std::string CinematicPrefab;  // name of the object template of a cinematic; shown in the debug text only
    bool IsRepeatable = false;            // unused
    std::string BG_Image;  // background picture of the dialogue (dialogue-background bundle); empty = none
    std::string Portrait_Left;            // portrait shown on the left (actor-icon bundle); empty = none
    std::string Portrait_Right;           // portrait shown on the right; empty = none
    std::string Portrait_Middle;          // portrait shown in the middle; empty = none
    GDE_DialogFocusType DialogFocusType{};  // which portrait is highlighted
    std::string DialogText1;              // localisation key of the speaker's name
    std::string DialogText2;              // localisation key of the spoken line
    std::string BGM;  // music played when the dialogue starts, unless the music "BGM_BattleBoss" is playing
    std::string SoundEffect;              // unused
    GDE_DialogEffectType DialogEffectType{};  // screen effect of the step
    int32_t NextStoryID = 0;              // the step that follows; 0 = the last step
};

// A hint shown while the game loads.
struct GDS_LoadingTip {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    // kind of tip (Common, Battle, Lore); only a Lore tip shows a title, whose key is LocalizeKey with
    // "_title" appended, and its text is aligned to the right
    GDE_LoadingTipType LoadingTipType{};
    GDE_MapType MapType{};                // kind of map the tip belongs to; 0 = any map
    int32_t Prob = 0;                     // weight of the tip in the random choice among the eligible tips
    std::string LocalizeKey;              // localisation key of the tip's text
    std::string ImagePath;                // picture shown with the tip; empty = none
};

// One entry of the help texts.
struct GDS_HelpTooltip {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // localisation key of the tooltip's text
    GDE_HelpTooltipType HelpTooltipType{};  // kind of tooltip (Main, Sub, Lock)
    // content unlock that must be open for the tooltip's feature; 0 = always open
    int32_t ContentsUnlockID = 0;
};

// A text of the server by its key; not loaded.
struct GDS_LocalizeServer {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // not the key
    std::string InName;
};
