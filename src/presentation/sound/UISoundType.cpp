/*
 * Turns a UISoundType into the name of its clip by using the enum value as a position in a fixed
 * table.
 */
#include "presentation/sound/UISoundType.h"

const char* UISound::GetName(UISoundType type) {
    // The order must follow the enum from Btn_Normal = 0: Stamp is 24 and finds names[24],
    // "ui_stamp". A value added in the middle of the enum needs an entry at the same place here,
    // or the sounds after it shift.
    static constexpr const char* names[] = {
        "ui_btn_normal",
        "ui_btn_back",
        "ui_btn_skip",
        "ui_btn_skill_levelup",
        "ui_btn_start_battle",
        "ui_btn_pause",
        "ui_btn_close",
        "ui_rune_enchant_fail01",
        "ui_rune_enchant_success01",
        "ui_rune_enchant_process01",
        "ui_btn_tab",
        "ui_btn_help_tab",
        "ui_levelup_window",
        "ui_sector_start",
        "ui_box_open",
        "ui_guide_clear",
        "ui_mission_clear",
        "ui_get_item_1",
        "ui_get_item_2",
        "ui_craft_start",
        "ui_craft_finish",
        "ui_equip_item",
        "ui_unequip_item",
        "ui_rune_equip",
        "ui_stamp",
        "ui_toggle_slide",
        "ui_focus_actor_Zoom",
        "ui_switch_actor",
        "ui_switch_leader",
        "ui_status_page",
        "ui_status_slide",
        "ui_btn_nox_next",
        "ui_btn_nox_prev",
        "ui_use_skill_item",
        "ui_tutorial_push",
        "",
        "ui_boss_ready",
        "ui_reserve_skill",
    };
    // Its value of 100 lies far beyond the table's 38 entries, so it is answered before the
    // lookup.
    if (type == UISoundType::MsgBox_Error) return "ui_error_msgbox";
    // None is -1 and becomes a huge unsigned number here, so the one upper bound check also
    // catches negative values.
    const auto index = static_cast<size_t>(ToInt(type));
    return index < std::size(names) ? names[index] : "";
}
