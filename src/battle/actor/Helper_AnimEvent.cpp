/*
 * Resets animation events by replacing whole structs instead of single fields.
 */
#include "battle/actor/Helper_AnimEvent.h"

#include "data/DataFiles.h"

void Helper_AnimEvent::ClearAnimEventSaveInfo(AnimEventSaveInfo& info) {
    // The old ratio is read before the assignment, and fields not named here return to their
    // defaults, including ones added later.
    info = {.normalHitRatio = info.normalHitRatio};
}

void Helper_AnimEvent::SetSaveInfo(std::string_view, AnimEvent& event, ANIM_STATE state,
                                   const AnimEventSaveInfo& info) {
    event = AnimEvent(state, info);
}

void Helper_AnimEvent::ClearAnimEvent(std::string_view charName, AnimEvent& event) {
    ClearAnimEventSaveInfo(event.info);
    SetSaveInfo(charName, event, ANIM_STATE::IDLE, event.info);
}

std::string_view Helper_AnimEvent::IgnoreCloneString(std::string_view name) {
    return DataFiles::IgnoreCloneString(name);
}
