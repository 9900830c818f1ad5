#include "battle/combat/effects/Helper_FSMSkill_Effect.h"

#include "battle/actor/Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "presentation/effects/ScreenEffectMgr.h"

constexpr ActorPropertyFlag struckMark = ActorPropertyFlag::ApplyMaterial_ForStruck_of_SpecialSkill;

static void PauseAll(const Ref<Actor>& owner, bool pause) {
    if (!owner || !owner->battleStage()) return;
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : owner->battleStage()->GetActorList(side))
            Helper_FSMSkill_Effect::PauseActor(owner, unit, pause);
}

bool Helper_FSMSkill_Effect::IsValidActor(const Ref<Actor>& actor) {
    return actor && actor->GetObject()->IsActive();
}

bool Helper_FSMSkill_Effect::IsAbleStruckOfSkillEffect(const Ref<Actor>& victim) {
    return ScreenEffectMgr::useScreenEffect && IsValidActor(victim) &&
           victim->IsUsableStruckOfActiveSkillEffect();
}

void Helper_FSMSkill_Effect::Reserve_Material_Stop_ForStruck_of_SpecialSkill(const Ref<Actor>& victim) {
    if (IsAbleStruckOfSkillEffect(victim)) victim->AddPropertyFlag(struckMark);
}

void Helper_FSMSkill_Effect::Material_Stop_ForStruck_of_SpecialSkill(const Ref<Actor>& victim) {
    if (IsAbleStruckOfSkillEffect(victim)) victim->RemovePropertyFlag(struckMark);
}

void Helper_FSMSkill_Effect::Material_Stop_ForStruck_of_SpecialSkill(const std::vector<Ref<Actor>>& victims) {
    for (const Ref<Actor>& victim : victims) Material_Stop_ForStruck_of_SpecialSkill(victim);
}

void Helper_FSMSkill_Effect::Clear_Material_Stop_ForStruck(const Ref<Actor>& victim) {
    if (!IsAbleStruckOfSkillEffect(victim) || !victim->battleStage()) return;
    for (const ActorType side : {ActorType::Enemy, ActorType::Player})
        Material_Stop_ForStruck_of_SpecialSkill(victim->battleStage()->GetActorList(side));
}

void Helper_FSMSkill_Effect::Pause_Start(const Ref<Actor>& owner) { PauseAll(owner, true); }
void Helper_FSMSkill_Effect::Pause_Stop(const Ref<Actor>& owner) { PauseAll(owner, false); }

void Helper_FSMSkill_Effect::PauseActor(const Ref<Actor>& cause, const Ref<Actor>& target, bool pause) {
    if (!target || (pause && !IsValidActor(target))) return;
    if (target == cause || target->curState == ActorStateType::ActiveSkill ||
        target->curState == ActorStateType::SpecialSkill)
        target->ClearPauseList();
    else if (pause)
        target->PauseInc(cause);
    else
        target->PauseDec(cause);
}
