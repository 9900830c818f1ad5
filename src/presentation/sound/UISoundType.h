/*
 * Numbers the interface sounds and declares the lookup that names their clips; the values from
 * Btn_Normal on double as positions in that lookup's table, so the two must change together.
 */
#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The sounds of the interface.
DESCRIBED_ENUM(UISoundType, int32_t, None = -1, Btn_Normal, Btn_Back, Btn_Skip, Btn_Skill_LevelUp,
               Btn_Start_Battle, Btn_Pause, Btn_Close, Rune_Enchant_Fail, Rune_Enchant_Success,
               Rune_Enchant_Process, Btn_Tab, Btn_Help_Tab, LevelUP, Sector_Start, Reward_Box_Open,
               Guide_Quest_Clear, Mission_Clear, Get_Item_1, Get_Item_2, Craft_Start, Craft_Finish,
               Equip_Item, UnEquip_item, Rune_Equip, Stamp, Toggle_Slide, Focus_Actor, Switch_Arctor,
               Switch_Learder, Status_Page, Status_Slide, Btn_Nox_Next, Btn_Nox_Prev, Use_Skill_Item,
               Tutorial_Push, Disassemble_Start, Boss_Ready, Reserve_Skill, MsgBox_Error = 100)

struct UISound {
    // The pointer leads to a string literal, so it stays valid for the whole run and callers must
    // not free it.
    static const char* GetName(UISoundType type);  // of the clip; empty for those without a sound
};
