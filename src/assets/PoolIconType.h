#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The icon caches.
DESCRIBED_ENUM(PoolIconType, int32_t, None = -1, UI_Icon_Actor, UI_Icon_Skill, UI_Icon_Item, UI_Icon_Rune,
               UI_Icon_Shop, UI_Icon_Common_First, UI_Icon_Star, UI_Icon_Tutorial, UI_Icon_Condition,
               UI_Icon_SpecialDungeon, UI_Icon_Etc, UI_Dialog_BG, UI_Icon_Talent, UI_ChapterBanner, End)
