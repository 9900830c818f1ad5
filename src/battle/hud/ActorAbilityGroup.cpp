#include "battle/hud/ActorAbilityGroup.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "data/tables/SkillTables.h"

DESCRIBE_COMPONENT(ActorAbilityGroup, Component, FIELDS(_bShowBuff, _bShowDeBuff, atteckerIconTime))

namespace {

bool HasCondition(const Shared<Affect>& affect) {
    return affect && affect->IsAlive() &&
           affect->attackInfo->GetAffectConditionType() != GDE_ConditionType::None;
}

}  // namespace

void ActorAbilityGroup::Init(const Ref<Actor>& owner) {
    Clear(true);
    if (owner && !owner->isDie()) _owner = owner;
    RegEventListener();
    if (GetObject()->IsActive()) ChangeActorSlot();  // a boss keeps his affects when a lost battle goes on
}

void ActorAbilityGroup::Clear(bool resetOwner) {
    _following.End();
    _affectInfoList.clear();
    ChangeAffectIconState();
    if (resetOwner) _owner = nullptr;
}

void ActorAbilityGroup::OnEnable() {
    RegEventListener();
    ChangeActorSlot();
}

void ActorAbilityGroup::RegEventListener() {
    _following.End();
    if (!_owner) return;
    ActorEventHandle& events = _owner->eventHandle();
    _following.Add(events.eventChangedSkillAffect, Bind(this, [this](const Shared<AttackInfoAffect>&,
                                                                     uint32_t, bool) { ChangeActorSlot(); }));
    _following.Add(events.eventChangedShieldEnergy,
                   Bind(this, [this](const Ref<Actor>&, int32_t, int32_t, bool) { ChangeActorSlot(); }));
}

void ActorAbilityGroup::ChangeActorSlot() {
    RefreshAffectList();
    ChangeAffectIconState();
}

bool ActorAbilityGroup::Shows(const Shared<Affect>& affect) const {
    if (!HasCondition(affect) || !affect->affect_script->ShowUI) return false;
    const GDE_AffectType type = affect->attackInfo->GetAffectType();
    return (_bShowBuff && (Helper_Affect::IsBuffAffect(affect) || Helper_Affect::IsShieldAffect(type))) ||
           (_bShowDeBuff && (Helper_Affect::IsDebuffAffect(affect) || Helper_Affect::IsDOTAffect(type)));
}

void ActorAbilityGroup::RefreshAffectList() {
    _affectInfoList.clear();
    if (!_owner) return;
    for (const Shared<Affect>& affect : _owner->actorAffect().affectList()) {
        if (!Shows(affect)) continue;
        SkillAffectInfo& info = _affectInfoList.emplace_back(SkillAffectInfo::Of(affect));
        const float duration = affect->attackInfo->GetDuration();
        if (duration >= 5 && duration - affect->remainDurationTime() <= atteckerIconTime)
            info.attackerIconPath = affect->AttckerIconPath();
    }
}

// An icon whose affect stays is kept: a finger may be on it.
void ActorAbilityGroup::ChangeAffectIconState() {
    std::vector<Ref<ActorAbilityIcon>> before = std::exchange(abilityIconList, {});
    std::ranges::stable_partition(_affectInfoList, &SkillAffectInfo::isBuff);
    for (const SkillAffectInfo& info : _affectInfoList) {
        if (info.isOnBoss && !_owner->isPlayerType()) continue;
        Ref<ActorAbilityIcon> icon = ActorAbilityIcon::TakeFrom(before, info.affect->SerialID);
        if (!icon) icon = ResourceMgr::Instance()->LoadActorAbilityIcon(GetObject());
        if (!icon) {
            Log::DebugError("failed : ResourceMgr.Instance.LoadActorAbilityIcon.");
            continue;
        }
        icon->Init(info, _owner->isPlayerType());
        icon->GetObject()->SetSiblingIndex(abilityIconList.size());
        icon->GetObject()->SetActive(true);
        abilityIconList.push_back(icon);
    }
    for (const Ref<ActorAbilityIcon>& icon : before)
        if (icon) ResourceMgr::Instance()->UnloadActorAbilityIcon(icon);
}
