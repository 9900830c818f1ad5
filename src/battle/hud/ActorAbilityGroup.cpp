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
    RemoveEventListener();
    CloseActiveIconList();
    _affectInfoList.clear();
    if (resetOwner) _owner = nullptr;
}

void ActorAbilityGroup::OnEnable() {
    RegEventListener();
    ChangeActorSlot();
}

void ActorAbilityGroup::RegEventListener() {
    if (_owner && !std::exchange(_bRegisteredListener, true))
        _owner->eventHandle().eventChangedSkillAffect.Add(Bind<&ActorAbilityGroup::OnChangedAffect>(this));
}

void ActorAbilityGroup::RemoveEventListener() {
    if (std::exchange(_bRegisteredListener, false) && _owner)
        _owner->eventHandle().eventChangedSkillAffect.Remove(Bind<&ActorAbilityGroup::OnChangedAffect>(this));
}

// The others are read anew also when one goes: as they were recorded, their clocks would jump back, and icons
// that have run out would return.
void ActorAbilityGroup::OnChangedAffect(const Shared<AttackInfoAffect>& info, uint32_t serial, bool isAdd) {
    if (!info) return;
    RefreshAffectList();
    if (!isAdd)
        std::erase_if(_affectInfoList, [&](const SkillAffectInfo& at) { return at.serialID == serial; });
    ChangeAffectIconState();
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

void ActorAbilityGroup::ChangeAffectIconState() {
    CloseActiveIconList();
    std::ranges::stable_partition(_affectInfoList, &SkillAffectInfo::isBuff);
    for (const SkillAffectInfo& info : _affectInfoList) {
        if (info.isOnBoss && !_owner->isPlayerType()) continue;
        const Ref<ActorAbilityIcon> icon = ResourceMgr::Instance()->LoadActorAbilityIcon(GetObject());
        if (!icon) {
            Log::DebugError("failed : ResourceMgr.Instance.LoadActorAbilityIcon.");
            continue;
        }
        abilityIconList.push_back(icon);
        icon->Init(info, _owner->isPlayerType());
        icon->GetObject()->SetActive(true);
    }
}

void ActorAbilityGroup::CloseActiveIconList() {
    for (const Ref<ActorAbilityIcon>& icon : std::exchange(abilityIconList, {}))
        if (icon) ResourceMgr::Instance()->UnloadActorAbilityIcon(icon);
}
