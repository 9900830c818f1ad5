/*
 * Hands out a unit's special actions one at a time, front first, from a working copy.
 * RemainSpecialSkill_Listup fills that copy from special_action_list, PopRemainSpecialSkillAction
 * takes from it, and FinishedSkillFire drops what is left, so a list-up has to come before the
 * first pop. The source list itself is not changed by popping.
 */
#include "battle/states/skills/ActorSpecialSkill.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/states/skills/ActorSkillState.h"

void ActorSpecialSkill::Init(const Ref<Actor>& owner, const ActorHasSkill&) {
    // Must come before the owner is set: Release() assigns a fresh object and so clears _owner as
    // well.
    Release();
    _owner = owner;
    if (!owner) Log::DebugError("ActorSpecialSkill::Init() invalid Actor");
}

void ActorSpecialSkill::Release() { *this = {}; }

void ActorSpecialSkill::SetFirstSkill(const ActorHasSkill&) {
    firstSkill = nullptr;
    if (special_action_list && !special_action_list->empty())
        Log::Error(
            "--tavi :fix skill script using skilldata or remove special skill : called  SetFirstSkill");
    else
        Log::DebugError(special_action_list ? "empty special_action_list" : "invalid special_action_list");
}

void ActorSpecialSkill::CheckSpecialSkillState() {
    const bool isAble = ActorSkillState::CheckSpecialSkillState(_owner);
    if (isAble == isActivatedSpecialSkill) return;
    // Stored before the call below, so a listener that reads the flag back sees the new value.
    isActivatedSpecialSkill = isAble;
    _owner->eventHandle().OnChangedCanuseSpecialSkill(isAble);
}

void ActorSpecialSkill::RemainSpecialSkill_Listup() {
    remain_special_action_list = special_action_list ? *special_action_list : DataRows<GDS_SpecialSkill>();
}

DataRef<GDS_SpecialSkill> ActorSpecialSkill::PopRemainSpecialSkillAction() {
    // An empty queue also clears cur_special_action, so the last action does not linger as the
    // current one.
    if (remain_special_action_list.empty()) return cur_special_action = nullptr;
    cur_special_action = remain_special_action_list.front();
    remain_special_action_list.erase(remain_special_action_list.begin());
    return cur_special_action;
}

void ActorSpecialSkill::FinishedSkillFire() {
    cur_special_action = nullptr;
    remain_special_action_list.clear();
}
