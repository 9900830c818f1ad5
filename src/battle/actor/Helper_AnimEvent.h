/*
 * Gives stateless helpers for events: ClearAnimEvent first empties the event's info and then
 * rebuilds the event as idle around what is left, and the clamps return the nearest value within a
 * fixed range.
 */
#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "data/sync/AnimEvent.h"

// Resets and fills animation events, and keeps the values of effects within what can be shown.
struct Helper_AnimEvent {
    using EventCounts =
        std::array<std::array<int32_t, ToInt(ANIMEVENT_TYPE::Unknown)>, ToInt(ANIM_STATE::END)>;

    static void ClearAnimEventSaveInfo(AnimEventSaveInfo& info);  // all but the hit ratio
    static void SetSaveInfo(std::string_view charName, AnimEvent& event, ANIM_STATE state,
                            const AnimEventSaveInfo& info);
    static void ClearAnimEvent(std::string_view charName, AnimEvent& event);
    // ANIM_STATE::END and ANIMEVENT_TYPE::Unknown set the sizes of the table, so neither has a
    // slot in it.
    static void ClearEventCount(EventCounts& counts) { counts = {}; }
    static std::string_view IgnoreCloneString(std::string_view name);

    // Values within the range come back unchanged; 4 becomes 3 and -2 becomes -1.
    static float ClampAdjustmentPosition(float value) { return std::clamp(value, -1.f, 3.f); }
    static float ClampScreenEffect_ExecuteTransTime(float value) { return std::clamp(value, 0.f, 5.f); }
    static float ClampScreenEffect_UndoTransTime(float value) { return std::clamp(value, 0.f, 5.f); }
    // Unlike the two transition times, this one may be negative, down to -1.
    static float ClampScreenEffect_KeepTime(float value) { return std::clamp(value, -1.f, 5.f); }
    // The lower bound is above 0, so a speed of 0 or less becomes 0.1.
    static float ClampScreenEffect_Speed(float value) { return std::clamp(value, 0.1f, 5.f); }
    static float ClampTeleportHitOffset(float value) { return std::clamp(value, 0.f, 3.f); }
    // The range is symmetric and keeps the sign: -75 becomes -60.
    static float ClampScreenEffect_ZoomSize(float value) { return std::clamp(value, -60.f, 60.f); }
    static float ClampScreenEffect_ShakePoer(float value) { return std::clamp(value, 0.f, 0.5f); }
    static float ClampScreenEffect_DarkIntensity(float value) { return std::clamp(value, 0.f, 1.f); }
};
