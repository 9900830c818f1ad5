#include "data/tables/StoryTables.h"

DESCRIBE(GDS_Story, ID, InName, StoryType, CinematicPrefab, IsRepeatable, BG_Image, Portrait_Left,
         Portrait_Right, Portrait_Middle, DialogFocusType, DialogText1, DialogText2, BGM, SoundEffect,
         DialogEffectType, NextStoryID)

DESCRIBE(GDS_LoadingTip, ID, InName, LoadingTipType, MapType, Prob, LocalizeKey, ImagePath)

DESCRIBE(GDS_HelpTooltip, ID, InName, HelpTooltipType, ContentsUnlockID)

DESCRIBE(GDS_LocalizeServer, ID, InName)
