#include "assets/ResourceMgr.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorStatus.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorInfluence.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "battle/states/ActorFSM_Mes.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/storage/GameOption.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/text/Format.h"
#include "meta/missions/MissionMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "ui/Localized.h"

namespace {

using Condition = GDE_ConditionType;
using Proc = GDE_PassiveProcType;

constexpr int32_t diminishingLimit = 3;  // so many in a row, and the unit is immune for the rest of its life

// Where a skill keeps one of its affects.
struct Slot {
    GDE_AffectProcType (ActorSkillData::*procType)() const;
    float (ActorSkillData::*chance)() const;
    int32_t (ActorSkillData::*id)() const;
    ActorSkillData::UpgradeIDs (ActorSkillData::*upgrades)() const;
    int32_t (ActorSkillData::*level)() const;
};
using S = ActorSkillData;
constexpr Slot selfSlots[] = {{&S::GetSelfAffectProcType, &S::GetSelfAffectProb, &S::GetSelfAffectSkillID,
                               &S::GetSelfAffectUpgradeID, &S::GetSelfAffectLevel}};
constexpr Slot victimSlots[] = {{&S::GetAffectProcType1, &S::GetAffectProb1, &S::GetAffectSkillID1,
                                 &S::GetAffectUpgradeID1, &S::GetAffect1Level},
                                {&S::GetAffectProcType2, &S::GetAffectProb2, &S::GetAffectSkillID2,
                                 &S::GetAffectUpgradeID2, &S::GetAffect2Level},
                                {&S::GetAffectProcType3, &S::GetAffectProb3, &S::GetAffectSkillID3,
                                 &S::GetAffectUpgradeID3, &S::GetAffect3Level}};

DataRef<GDS_SkillAffect> FindRow(int32_t affectID,
                                 const char* complaint = "Not found affect script! affect_id: ") {
    const DataRef<GDS_SkillAffect> row = GameDB::Instance()->FindSkillAffect(affectID);
    if (!row) Log::DebugError(complaint + std::to_string(affectID));
    return row;
}

DataRows<GDS_SkillAffect> FindUpgrades(const std::vector<int32_t>& ids) {
    DataRows<GDS_SkillAffect> rows;
    for (const int32_t id : ids)
        if (const DataRef<GDS_SkillAffect> row = GameDB::Instance()->FindSkillAffect(id)) rows.push_back(row);
    return rows;
}

// An attacker who has gone is no fault.
void LogFailedDescriptor(const Shared<AttackInfoBase>& source, const Shared<ActorSkillData>& skilldata) {
    if (source && Stands(source->attacker()) && source->attacker()->IsPlaying())
        Log::Error(FormatText("--Failed AttackInfoAffect : curAttackInfo valid : {0}",
                              source->IsValidInfo(false, true)));
    if (!skilldata) Log::Error("--Failed AttackInfoAffect : skilldata is null ");
}

void ShowOver(Actor& unit, const Ref<ActorInfluence>& influence, const std::string& text) {
    if (!influence) return;
    influence->Init(&unit, false, false, {text});
    unit.acotrInfluenceContainer()->Init(influence);
}

}  // namespace

Shared<Affect> ActorAffect::AddAffect(const Attack& curattackInfo, bool isCounterCasting,
                                      const Skill& skilldata, bool isSelfTarget, HitType hittype,
                                      bool deadVictim) {
    if (!_owner.IsPlaying()) {
        Log::DebugWarning("failed! try AddAffect() not in playing");
        return nullptr;
    }
    if (!curattackInfo || !curattackInfo->IsValidInfo(false, false) || !skilldata) return nullptr;

    const ActorSkillData& skill = *skilldata;
    Shared<Affect> last;
    bool anyTried = false;
    for (const Slot& slot :
         isSelfTarget ? std::span<const Slot>(selfSlots) : std::span<const Slot>(victimSlots)) {
        if (!CheckAffectProc(*curattackInfo, (skill.*slot.procType)(), isSelfTarget, hittype, deadVictim) ||
            !GameCalculation::IsApplyAffect((skill.*slot.chance)()))
            continue;
        last = AddAffect(curattackInfo, isCounterCasting, skilldata, (skill.*slot.id)(),
                         (skill.*slot.upgrades)(), (skill.*slot.level)());
        anyTried = true;
    }
    if (anyTried) _owner.actorSkill().CheckSkillState();
    return last;
}

Shared<Affect> ActorAffect::AddAffect(const Attack& curattackInfo, bool isCounterCasting,
                                      const Skill& skilldata, int32_t affectID,
                                      const std::vector<int32_t>& upgradeAffectID, int32_t affectLevel) {
    const DataRef<GDS_SkillAffect> row = affectID > 0 ? FindRow(affectID) : nullptr;
    if (!row || !CanTakeAffects()) return nullptr;

    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const Shared<AttackInfoAffect> offer = pools->LoadAttackInfoAffect(
        curattackInfo, &_owner, skilldata, row, FindUpgrades(upgradeAffectID), affectLevel);
    if (!offer) {
        LogFailedDescriptor(curattackInfo, skilldata);
        return nullptr;
    }

    const GDE_AffectType type = offer->GetAffectType();
    float ratio = 1;
    Shared<Affect> affect;
    const bool isAccepted = PassesDefences(*curattackInfo, *offer, ratio) &&
                            PassesTenacity(*curattackInfo, *offer, ratio) &&
                            FindsRoom(*offer, ratio, affect) && CanTakeAffects();
    const bool isNew = !affect;
    if (!isAccepted || !isNew) pools->UnloadAttackInfoAffect(offer);
    if (!isAccepted) return nullptr;

    if (isNew) {
        affect = MakeShared<Affect>(offer, &_owner, false, ratio);
        _affectList.push_back(affect);
    } else {
        affect->IncStack(false, ratio);
    }
    if (_diminishingCC && _diminishingCC->_affectType == type && _owner.battleStage())
        _diminishingCC->_lastUpdateTime = _owner.battleStage()->GetPlayTime();
    if (isNew) ReserveTriggerAffect(*affect, curattackInfo, skilldata);
    curattackInfo->ResistType = ResistType::CantResist;
    TakeEffect(affect, curattackInfo->attacker(), isNew, isCounterCasting);
    return affect;
}

bool ActorAffect::AddAffect(const Shared<Affect>& affect, bool isCounterCasting) {
    if (!affect || !affect->attackInfo) return false;
    _affectList.push_back(affect);
    affect->CreateEffectAndDot();
    TakeEffect(affect, affect->attackInfo->attacker(), true, isCounterCasting);
    return true;
}

Shared<Affect> ActorAffect::AddOnWorkAffect(const Shared<AttackInfoAffect>& src) {
    const int32_t id = src->GetOnWorkAffectID();
    if (id == 0 || !FindRow(id, "Not found affect script! CreateAffect :  id: ")) return nullptr;
    if (!GameCalculation::IsApplyAffect(static_cast<float>(src->GetOnWorkAffectProb()))) return nullptr;
    const Shared<Affect> affect = AddAffect(src, false, src->_skilldata, id, std::vector<int32_t>(), 1);
    _owner.actorSkill().CheckSkillState();
    return affect;
}

bool ActorAffect::CheckAffectProc(const AttackInfoBase& attackInfo, GDE_AffectProcType procType, bool,
                                  HitType hittype, bool deadVictim) {
    switch (procType) {
        case GDE_AffectProcType::None: return attackInfo.isFirstHit;
        case GDE_AffectProcType::HitCritical: return hittype == HitType::Critical;
        case GDE_AffectProcType::Kill: return deadVictim;
        default: return true;
    }
}

// Asked again after every step that can fire a skill: making room starts follow-ups, and the answer to one may kill.
bool ActorAffect::CanTakeAffects() const {
    return !_owner.isDie() && _owner.curState != ActorStateType::Revive;
}

// Nothing guards against a break. `ratio` is what is left of the duration.
bool ActorAffect::PassesDefences(AttackInfoBase& source, const AttackInfoAffect& info, float& ratio) {
    const GDE_AffectType type = info.GetAffectType();
    const Condition condition = info.GetAffectConditionType();
    if (condition == Condition::CC_Break) return true;

    if (IsImmune_CC(type, condition) || (condition == Condition::CC_KnockDown &&
                                         _owner.actorSkill().FirePassiveProcSkill(
                                             Proc::KnockBackDownBlock, nullptr, info.isFromPassiveProc))) {
        source.ResistType = ResistType::ImmuneCC;
    } else if (IsResistBadCondition(type)) {
        PrintInfluence("resist_affect");
        source.ResistType = ResistType::ResistBadCondition;
    } else if (condition == Condition::Debuff_Frostbite &&
               HasConditionByConditionType(Condition::CC_Freezing)) {
        source.ResistType = ResistType::ResistCC;
    } else if (ProcessDiminishing(type, ratio) && ratio == 0) {
        PrintInfluence("hit_immune_cc");
        source.ResistType = ResistType::ImmuneCC;
    } else {
        return true;
    }
    return false;
}

// `stacked` becomes the affect that takes the offer as one more stack, if there is one.
bool ActorAffect::FindsRoom(const AttackInfoAffect& info, float ratio, Shared<Affect>& stacked) {
    if (info.GetMaxStack() > 1) stacked = GetAffect(info);
    return stacked || info.IsSeperate() ||
           !HasSameConditionTypeAffect(info.GetAffectType(), info.GetAffectConditionType(),
                                       Affect::FindDuration(info, _owner, ratio));
}

bool ActorAffect::PassesTenacity(AttackInfoBase& source, const AttackInfoAffect& info, float ratio) {
    if (!ProcessTenacityImmune(info, ratio)) return true;
    PrintInfluence("resist_affect");
    source.ResistType = ResistType::ImmuneCC;
    return false;
}

bool ActorAffect::IsImmune_CC(GDE_AffectType type, Condition condition) {
    if (!Helper_Affect::IsCondition_CC(type)) return false;
    const DataRef<GDS_Actor>& row = _owner.actorScript();
    if ((type == GDE_AffectType::CC_Taunt && row->ImmuneTaunt == GDE_SkillImmuneType::Immune) ||
        (type == GDE_AffectType::CC_Control && row->ImmuneControl == GDE_SkillImmuneType::Immune) ||
        (type == GDE_AffectType::CC_Stun && row->ImmuneStun == GDE_SkillImmuneType::Immune))
        return true;

    const bool isRoot = condition == Condition::CC_Root;
    if (!(isRoot ? Helper_Actor::HasImmuneForceMove(row) : Helper_Actor::HasImmuneCC(row))) return false;
    _owner.actorStatus().PrintInfluence(isRoot ? HitType::ImmuneForceMove : HitType::ImmuneCC, 0,
                                        InfluenceType::None);
    return true;
}

bool ActorAffect::IsResistBadCondition(GDE_AffectType type) {
    if (!Helper_Affect::IsBadCondition(type)) return false;
    return HasConditionByConditionType(Condition::Buff_ImmuneDebuff) ||
           HasConditionByConditionType(Condition::Buff_Immortal) ||
           HasConditionByConditionType(Condition::Buff_ImmuneAll) ||
           _owner.actorSkill().FirePassiveProcSkill(Proc::BadConditionBlock);
}

// False when this kind does not wear off on the unit.
bool ActorAffect::ProcessDiminishing(GDE_AffectType type, float& ratio) {
    ratio = 1;
    if (!_diminishingCC || _diminishingCC->_affectType != type) return false;
    DiminishingCC& record = *_diminishingCC;
    if (record._count >= diminishingLimit) {
        ratio = 0;
        return true;
    }
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if ((stage ? stage->GetPlayTime() : 0) >= record._lastUpdateTime + GameDB::CC_Diminishing_ResetTime)
        record._count = 0;
    for (int32_t i = 0; i < record._count; ++i) ratio *= GameDB::CC_Diminishing_Duration;
    ++record._count;
    return true;
}

// Asks the tenacity itself: a duration less a hundred hundredths of it is not always 0 in floats.
bool ActorAffect::ProcessTenacityImmune(const AttackInfoAffect& info, float ratio) const {
    return info.GetDuration() * ratio > 0 && Helper_Affect::IsBadCondition(info.GetAffectType()) &&
           GameCalculation::GetTenacity(_owner.actorScript(), _owner.actorLevel(),
                                        _owner.actorStatus().abil()) >= 100;
}

void ActorAffect::ReserveTriggerAffect(Affect& holder, const Attack& source, const Skill& skilldata) {
    const int32_t id = holder.attackInfo->GetTriggerAffect();
    const DataRef<GDS_SkillAffect> row = id != 0 ? FindRow(id) : nullptr;
    if (!row) return;
    if (const auto info =
            SelfPoolObjectMgr::Instance()->LoadAttackInfoAffect(source, &_owner, skilldata, row, {}, 1))
        holder._triggerAffect = MakeShared<Affect>(info, &_owner, true, 1.0f);
}

void ActorAffect::TakeEffect(const Shared<Affect>& affect, Ref<Actor> taunter, bool isNew,
                             bool isCounterCasting) {
    const Shared<AttackInfoAffect> info = affect->attackInfo;
    const Ref<Actor> caster = info->attacker();
    const GDE_AffectType type = info->GetAffectType();
    const Condition condition = info->GetAffectConditionType();

    if (Helper_Affect::IsShieldAffect(type)) RefreshShield(affect);
    if (!CanTakeAffects()) return;
    _owner.actorAbility().Execute_abil_of_affect_ability(caster, &_owner, affect);
    if (condition == Condition::CC_Taunt) _owner.SetTauntTarget(taunter);
    if (isNew) {
        if (condition > Condition::None && condition < Condition::End)
            ++_conditionCounter[static_cast<size_t>(condition)];
        _owner.actorModel().AddMaterialEffect_Affect(condition);
    }
    PrintInfluence(condition);
    _owner.eventHandle().OnChangedSkillAffect(info, affect->SerialID, true);
    CheckMesCondition(type, condition, isCounterCasting, caster);
}

void ActorAffect::CheckMesCondition(GDE_AffectType type, Condition condition, bool isCounterCasting,
                                    const Ref<Actor>& attacker) {
    if (Helper_Affect::IsBadCondition(type))
        _owner.actorSkill().FirePassiveProcSkill(Proc::BadCondition, attacker);
    if (!Helper_Affect::IsMesmerizationTypeCondition(condition)) return;
    MissionMgr::Instance()->OnTrophyTargetEnterMes(condition, _owner.actorScript());
    if (_owner.curState == ActorStateType::Mesmerization || _owner.isDie()) return;
    if (isCounterCasting) Helper_Skill::CancelActiveSkill(&_owner);
    _owner.ChangeState(ActorFSM_Mes::Instance());
}

void ActorAffect::PrintInfluence(const std::string& text) {
    if (!DataStorage::GameOption::LoadCombatText() || !_owner.acotrInfluenceContainer()) return;
    const std::string shown = Localized(text);
    if (!shown.empty()) ShowOver(_owner, ResourceMgr::Instance()->LoadAffectInfluence(&_owner), shown);
}

void ActorAffect::PrintInfluence(Condition condition) {
    if (condition == Condition::None || !_owner.IsStanding()) return;
    if (!DataStorage::GameOption::LoadCombatText() || !_owner.acotrInfluenceContainer()) return;
    const auto resources = ResourceMgr::Instance();
    ShowOver(_owner,
             condition == Condition::CC_Break ? resources->LoadBreakfluence(&_owner)
                                              : resources->LoadAffectInfluence(&_owner),
             std::string(EnumName(condition)));
}
