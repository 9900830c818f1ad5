#pragma once

#include "battle/states/SkillTypes.h"
#include "data/tables/DataRef.h"

class ActorHasSkill;
struct GDS_SpecialSkill;

// The queue of a unit's special actions. Part of ActorSkill; no unit is given any at present.
class ActorSpecialSkill {
public:
    void Init(const Ref<Actor>& owner, const ActorHasSkill& hasSkill);
    void Release();

    void SetFirstSkill(const ActorHasSkill& hasSkill);
    void CheckSpecialSkillState();  // tells the unit's listeners when it changed
    void RemainSpecialSkill_Listup();
    DataRef<GDS_SpecialSkill> PopRemainSpecialSkillAction();
    void FinishedSkillFire();

    bool isActivatedSpecialSkill = false;
    DataRef<GDS_SpecialSkill> cur_special_action;
    DataRef<DataRows<GDS_SpecialSkill>> special_action_list;
    DataRef<ProgramSkillScript> firstSkill;

private:
    Ref<Actor> _owner;
    DataRows<GDS_SpecialSkill> remain_special_action_list;
};
