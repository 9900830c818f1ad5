#include "battle/flow/BattleMsgMgr.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/BattleTables.h"
#include "net/account/PlayerData.h"

DESCRIBE_COMPONENT(BattleMsgMgr, SingletonComponent<BattleMsgMgr>, FIELDS())

namespace {

using Trigger = GDE_BDTriggerType;

bool IsUltimateReady(Actor& hero) {
    const Shared<SkillInfo> ultimate = hero.actorSkill().GetCurUltimateSkill();
    return ultimate && !ultimate->isCool &&
           hero.actorSkill().GetCurSkillEnergy() >= hero.actorSkill().GetMaxSkillEnergy();
}

bool Holds(const GDS_BattleDialogue& line, Actor& unit, int32_t wave) {
    if (line.BDTriggerType == Trigger::FirstHit)
        return line.Param1 == wave && unit.isEnemyType() && unit.actorStatus().GetCurHPRatio() < 1;
    if (unit.actorID() != line.Param1) return false;
    switch (line.BDTriggerType) {
        case Trigger::EncountEnemy:
            return unit.IsValidTarget(false, true) && unit.curState != ActorStateType::IdleReady &&
                   unit.curState != ActorStateType::Wakeup;
        case Trigger::UltimatePowerFull: return IsUltimateReady(unit);
        case Trigger::ActorBreak:
            return unit.actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Break);
        case Trigger::AffectStack: {
            const Shared<Affect> affect = unit.actorAffect().GetAffect(line.Param2);
            return affect && affect->stack() >= line.Param3;
        }
        case Trigger::ChangeBossPhase: return unit.actorStatus().GetPhase() == line.Param2;
        default: return false;
    }
}

}  // namespace

template <class IsDue> void BattleMsgMgr::Say(const IsDue& isDue) {
    for (size_t i = 0; i < _waiting.size();) {
        const DataRef<GDS_BattleDialogue> line = _waiting[i];
        if (!isDue(*line)) {
            ++i;
            continue;
        }
        _waiting.erase(_waiting.begin() + static_cast<ptrdiff_t>(i));
        if (!line->Loop) PlayerData::instance()->AddGuideMsg(line->ID);
        eventBattleMsg.Raise(line->InName, line->Portrait);
    }
}

void BattleMsgMgr::StartSector(int32_t mapID, int32_t sectorID) {
    _waiting = GameDB::Instance()->BattleDialogues(mapID, sectorID);
}

void BattleMsgMgr::CheckField(const BattleStage& stage, int32_t wave) {
    _wave = wave;
    Say([&](const GDS_BattleDialogue& line) {
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : stage.GetStandingActors(side))
                if (Holds(line, *unit, wave)) return true;
        return false;
    });
}

void BattleMsgMgr::OnWaveEnd(int32_t wave) {
    Say([&](const GDS_BattleDialogue& line) {
        return line.BDTriggerType == Trigger::WaveEnd && line.Param1 == wave;
    });
}

void BattleMsgMgr::OnBossCineEnd() {
    Say([](const GDS_BattleDialogue& line) { return line.BDTriggerType == Trigger::BossCineEnd; });
}

void BattleMsgMgr::OnDieActor(const Actor& actor) {
    Say([&](const GDS_BattleDialogue& line) {
        if (line.BDTriggerType == Trigger::FirstHit)  // one that kills leaves nobody wounded
            return line.Param1 == _wave && actor.isEnemyType();
        return line.BDTriggerType == Trigger::Kill && line.Param1 == actor.actorID();
    });
}

void BattleMsgMgr::OnFireSkill(const Ref<Actor>& owner, const Shared<SkillInfo>& skill) {
    const ProgramSkillScript& row = *skill->Script;
    Say([&](const GDS_BattleDialogue& line) {
        if (line.BDTriggerType == Trigger::UseSkill) return row.ID == line.Param1 || row.ID == line.Param2;
        return line.BDTriggerType == Trigger::ActorUseSkill && line.Param1 == owner->actorID() &&
               row.SkillType != GDE_SkillType::Attack;
    });
}
