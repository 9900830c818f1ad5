#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorAttack.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/effects/UltimateSkillActionMgr.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/stages/BattleSector.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTargets.h"
#include "battle/flow/stages/BattleTeam.h"
#include "battle/flow/stages/BattleTriggerSpawn.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Spawn.h"
#include "battle/states/macros/MacroDefenseSkillMgr.h"
#include "battle/states/macros/MacroMgr.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameConst.h"
#include "data/GameDB.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/TeamMgr.h"

// A stage's units: how they come and go, how they are found, and what is done to a whole side.
namespace {

void RemoveInfluences(Actor& unit) {
    if (unit.acotrInfluenceContainer()) unit.acotrInfluenceContainer()->RemoveAllToPool();
}

// The camera of the victory looks along z at the main hero, so close that it would cut the others in two. An ally
// takes a place that is left, or looks on from behind the end of the row.
void GatherHeroes(const BattleStage& stage) {
    constexpr Vector3 places[] = {{-1.3f, 0, 0}, {1.3f, 0, 0}, {2.6f, 0, 1}};
    const Ref<Actor> main = stage.GetMainActor();
    BattleStage::Actors others = stage.GetActorList(ActorType::Player);
    std::erase_if(others, [&](const Ref<Actor>& unit) {
        return unit == main || !Stands(unit) || !BattleStage::IsHero(*unit);
    });
    std::ranges::stable_sort(others, {}, [](const Ref<Actor>& unit) { return unit->position().x; });
    if (const Ref<Actor> ally = stage.GetAlly()) others.push_back(ally);
    if (!main || others.empty()) return;
    const Vector3 center = main->position();
    size_t place = others.size() > 1 || others[0]->position().x < center.x ? 0 : 1;
    for (const Ref<Actor>& unit : others) unit->actorMove().SetActorWorldPos(center + places[place++], true);
}

}  // namespace

// ---- Coming and going ----

FSMState<Actor>* BattleStage::startActorState() const { return ActorFSM_Spawn_Ready::Instance(); }

Ref<Actor> BattleStage::CreateActorInField(const Ref<BattleStage>& _battle_stage, ActorType _actor_type,
                                           const BattleActorData& _actor_data,
                                           FSMState<Actor>* _default_state, ActorFlag _add_flag) {
    if (!_battle_stage || !_actor_data.IsValidActor() || _actor_data.defaultHealth <= 0) return nullptr;
    const Ref<Actor> actor = ResourceMgr::Instance()->LoadActorBase();
    if (!actor) {
        Log::Error(" failed to load actor base : type " + EnumText(_actor_type) + ", id " +
                   std::to_string(_actor_data.actorID));
        return nullptr;
    }
    actor->_presetIndex = _actor_data.presetIndex;
    actor->AddActorFlag(_add_flag);
    if (_actor_type == ActorType::Enemy &&
        (_actor_data.isBoss || _actor_data.actorID == SelectedBattle().GetBossActorID()))
        actor->AddActorFlag(ActorFlag::Boss);
    if (actor->IsActorFlag(ActorFlag::Boss)) _battle_stage->bossActor = actor;
    if (!actor->Init(_battle_stage, _actor_type, _actor_data, _default_state)) {
        ResourceMgr::Instance()->UnloadActorBase(actor);
        return nullptr;
    }
    _battle_stage->AddedActor(*actor, _actor_data);
    return actor;
}

void BattleStage::AddedActor(Actor& actor, const BattleActorData& data) {
    (actor.isPlayerType() ? _playerList : _enemyList).emplace_back(&actor);
    actor._spawnedBattleTime = GetPlayTime();
    actor.eventHandle().eventDie.Add(Bind<&BattleStage::OnEvent_DieActor>(this));
    actor.eventHandle().eventFireSkill.Add(Bind<&BattleMsgMgr::OnFireSkill>(BattleMsgMgr::Instance().Get()));
    actor.eventHandle().eventFireSkill.Add(
        Bind<&UltimateSkillActionMgr::OnFireSkill>(UltimateSkillActionMgr::Instance().Get()));
    if (actor.isBossActor())
        actor.eventHandle().eventChangedActorState.Add(Bind<&BattleStage::OnChangedBossState>(this));
    actor.actorAbility().InitAbility(data.defaultHealth);
    BattleDataMgr::Instance()->score->AddActor(actor);
    eventCreatedActor.Raise(&actor);

    ActorSkill& skills = actor.actorSkill();
    for (const Shared<SkillInfo>& skill : skills.ActiveSkillList()) skill->InitDefaultActiveCool();
    const Shared<SkillInfo> ultimate = skills.GetCurUltimateSkill();
    if (ultimate && data.defaultActiveSkillCooltime > 0)
        ultimate->SetCool(static_cast<float>(data.defaultActiveSkillCooltime));
    if (actor.isPlayerType()) skills._isAuto = BattleDataMgr::Instance()->control->isAutoBattle();
}

void BattleStage::OnEvent_DieActor(const Ref<Actor>& actor) {
    eventDieActor.Raise(actor);
    BattleMsgMgr::Instance()->OnDieActor(*actor);
    if (actor == selectedTarget()) setSelectedTarget(nullptr, false, false);
    if (actor == GetMainActor()) SetMainPlayer(_team->FirstStandingHero(), false, false, true);
}

void BattleStage::RemoveActor(const Ref<Actor>& _actor) {
    const Ref<Actor> actor = _actor;  // it may be the list's own entry
    if (!actor) return;
    if (IsHero(*actor)) _team->RememberPlaceOf(*actor);
    std::erase(_playerList, actor);
    std::erase(_enemyList, actor);
    ResourceMgr::Instance()->UnloadActorBase(actor);
}

void BattleStage::ClearActors(ActorType type, bool keepAlly) {
    for (const Ref<Actor>& unit : Actors(GetActorList(type)))
        if (!(keepAlly && unit == GetAlly())) RemoveActor(unit);
}

void BattleStage::UpdateActor(float _delta_time) {
    if (!IsReadyForPlay()) return;
    for (Actors* side : {&_playerList, &_enemyList}) {
        std::erase(*side, nullptr);  // a scene change takes the units back without asking
        for (size_t i = 0; i < side->size(); ++i) (*side)[i]->UpdateActor(_delta_time);
    }
    ProjectileMgr::Instance()->UpdateProjectileMgr(_delta_time);
}

// ---- Finding them ----

const BattleStage::Actors& BattleStage::GetActorList(ActorType _actor_type) const {
    static const Actors none;
    return _actor_type == ActorType::Player  ? _playerList
           : _actor_type == ActorType::Enemy ? _enemyList
                                             : none;
}

const BattleStage::Actors& BattleStage::GetTargetActorList(ActorType _actor_type) const {
    return GetActorList(_actor_type == ActorType::Player  ? ActorType::Enemy
                        : _actor_type == ActorType::Enemy ? ActorType::Player
                                                          : ActorType::Unknown);
}

int32_t BattleStage::GetValidActorCount(ActorType actorType) const {
    return static_cast<int32_t>(std::ranges::distance(GetStandingActors(actorType)));
}

Ref<Actor> BattleStage::GetActorFromActorID(ActorType type, int32_t actorId) const {
    return GetStandingActors(type).First([&](const Actor& unit) { return unit.actorID() == actorId; });
}

Ref<Actor> BattleStage::GetBossActor(ActorType type) const {
    return GetStandingActors(type).First(std::mem_fn(&Actor::isBossActor));
}

Ref<Actor> BattleStage::GetAlly() const {
    return GetStandingActors(ActorType::Player).First(std::mem_fn(&Actor::isEventActor));
}

Ref<Actor> BattleStage::FindPlayerBySerialID(uint64_t serial) const {
    for (const Ref<Actor>& unit : _playerList)
        if (serial != 0 && unit && unit->actorServerSerial == serial) return unit;
    return nullptr;
}

bool BattleStage::IsHero(const Actor& actor) { return actor.isPlayerType() && actor.actorServerSerial != 0; }
Ref<Actor> BattleStage::GetLeader() const { return FindPlayerBySerialID(TeamMgr::Instance()->GetLeader()); }

// ---- For a whole side ----

void BattleStage::SetFirstAttackCoolTimes(Actors units) {
    std::erase_if(units, std::not_fn(Stands));
    std::ranges::stable_sort(units, std::greater(), [](const Ref<Actor>& unit) {
        return unit->actorAbility().GetAbil(GDE_AbilityType::RatioHaste);
    });
    float seconds = GameConst::FIRST_ATTACK_COOL_TIME;
    for (const Ref<Actor>& unit : units) {
        unit->actorAttack().SetFirstAttackCoolTime(seconds);
        unit->actorAttack().ResetAttackCooltime();
        seconds += GameConst::FIRST_ATTACK_COOL_INTERVAL;
    }
}

void BattleStage::ApplyVictoryPose(ActorType actor_type) {
    if (actor_type == ActorType::Player) GatherHeroes(*this);
    for (const Ref<Actor>& unit : GetStandingActors(actor_type))
        unit->ChangeState(ActorFSM_Victory::Instance());
}

void BattleStage::ApplyIdle(ActorType actor_type) {
    for (const Ref<Actor>& unit : GetStandingActors(actor_type)) {
        unit->actorMove().Stop();
        unit->ChangeState(ActorFSM_Idle::Instance());
    }
}

void BattleStage::KillZombies() {
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : GetStandingActors(side))
            if (unit->actorStatus().GetCurHP() < 1) unit->ChangeState(ActorFSM_Die::Instance());
}

void BattleStage::Clear_Affect_Player() {
    for (const Ref<Actor>& unit : _playerList) {
        unit->actorAffect().RemoveAffectAll();
        RemoveInfluences(*unit);
    }
}

void BattleStage::UpdateActorsShadow(ActorType type) {
    for (const Ref<Actor>& unit : GetStandingActors(type)) unit->actorModel().UpdateShadow();
}

void BattleStage::ShowActorHUD(ActorType _actor_type, bool bReleaseForceHide) {
    for (const Ref<Actor>& unit : GetStandingActors(_actor_type)) unit->ShowHUD(bReleaseForceHide);
}

void BattleStage::HideActorHUD(ActorType _actor_type, bool bForceHide, bool removeInfluences) {
    for (const Ref<Actor>& unit : GetActorList(_actor_type)) {
        if (!unit) continue;
        unit->HideHUD(bForceHide);
        if (removeInfluences) RemoveInfluences(*unit);
    }
}

void BattleStage::ShowActorsHPBar(bool show) {
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        show ? ShowActorHUD(side, true) : HideActorHUD(side, true, false);
}

// ---- The player's team ----

BattleActorDataGroup BattleStage::GetPlayerBattleActorDataGroup() {
    BattleActorDataGroup group;
    group.actorList.resize(std::tuple_size_v<HeroStates>);
    for (const Shared<ActorData>& hero : TeamMgr::Instance()->GetCurTeamActors())
        group.actorList.at(static_cast<size_t>(hero->SlotIndex())) =
            BattleActorData::OfHero(*hero, hero->SlotIndex());
    return group;
}

// In a resumed battle, the one who had joined in an earlier sector.
void BattleStage::BringBackAlly() {
    if (!SelectedBattle().useHeroStatus || SelectedBattle().npcHP <= 0) return;
    for (int32_t index = SelectedBattle().curSectorIndex - 1; index >= 0; --index) {
        const Ref<BattleSector> sector = FindSector(index);
        const Ref<BattleTriggerNPC> trigger =
            sector ? sector->GetObject()->GetComponentInChildren<BattleTriggerNPC>() : nullptr;
        if (!trigger) continue;
        if (const Ref<Actor> ally = trigger->Spawn(*this, SelectedBattle().npcHP))
            ally->actorSkill().SetSkillEnergy(static_cast<float>(SelectedBattle().npcMP));
        return;
    }
}

int32_t BattleStage::GetHealByRest(Actor& unit) {
    ActorStatus& status = unit.actorStatus();
    const float share = static_cast<float>(GameDB::HealByRest) * 0.01f;
    const float bonus = status.GetAbil(GDE_AbilityType::RatioHealByRest) * 0.01f;
    return static_cast<int32_t>(static_cast<float>(status.GetMaxHP()) * share * (1 + bonus));
}

void BattleStage::OnChangedAutoBattle() {
    for (const Ref<Actor>& unit : _playerList)
        if (unit) unit->actorSkill()._isAuto = BattleDataMgr::Instance()->control->isAutoBattle();
}

void BattleStage::ActiveSkillMacro() {
    MacroMgr::Instance()->InitPlayerListRegister(this);
    if (BattleDataMgr::Instance()->isArenaMap()) MacroDefenseSkillMgr::Instance()->LoadEnemyTeamSetting(this);
}

void BattleStage::FillPlayerSkillEnergy(float _breakGainResource) {
    for (const Ref<Actor>& unit : GetStandingActors(ActorType::Player))
        if (!unit->isEventActor()) unit->actorSkill().IncreaseSkillEnergy(_breakGainResource);
}

void BattleStage::SetPlayer_Energy(float energy) {
    _playerEnergy = std::clamp(energy, 0.0f, static_cast<float>(GameDB::TeamMaxEnergy));
    eventChangedTeamEnergy.Raise(ActorType::Player, _playerEnergy);
}

void BattleStage::SetEnemy_Energy(float energy) {
    _enemyEnergy = std::clamp(energy, 0.0f, static_cast<float>(GameDB::TeamMaxEnergy));
    eventChangedTeamEnergy.Raise(ActorType::Enemy, _enemyEnergy);
}

float BattleStage::GetTeamEnergy(const Ref<Actor>& actor) const {
    return !actor ? 0 : actor->isPlayerType() ? _playerEnergy : _enemyEnergy;
}
