#include "battle/combat/effects/UltimateSkillActionMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(UltimateSkillActionMgr, SingletonComponent<UltimateSkillActionMgr>, FIELDS())

bool UltimateSkillActionMgr::CreateUltimateSkillAction(const Ref<Actor>&, const std::string&) {
    NotBuilt();
    return false;
}

void UltimateSkillActionMgr::ReleaseCurUltimateSkillAction() { NotBuilt(); }

void UltimateSkillActionMgr::PauseAllActor(bool) { NotBuilt(); }

void UltimateSkillActionMgr::ReleaseInstance() {}
