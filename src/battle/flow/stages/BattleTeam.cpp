#include "battle/flow/stages/BattleTeam.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleSector.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTargets.h"
#include "battle/hud/BattleStageActorSlotScroll.h"
#include "battle/hud/BattleUI.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/GameDB.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/TeamMgr.h"

namespace {

const HeroState* FindCarriedStatus(const BattleHandle& handle, uint64_t serial) {
    const auto found = std::ranges::find(handle.heroStatus, IndexOf(serial), &HeroState::heroidx);
    return found == handle.heroStatus.end() ? nullptr : &*found;
}

}  // namespace

// ---- Onto the field, and on ----

void BattleTeam::TakePlacesIn(const Ref<BattleSector>& sector) {
    for (size_t i = 0; i < _heroPlaces.size(); ++i) {
        const Transform& place = sector ? sector->GetPlace(i) : _stage.GetTransform();
        _heroPlaces[i] = {place.GetPosition(), place.GetRotation()};
    }
}

void BattleTeam::RememberPlaceOf(const Actor& hero) {
    if (hero.slotIndex >= 0 && hero.slotIndex < std::ssize(_heroPlaces))
        _heroPlaces[static_cast<size_t>(hero.slotIndex)] = {hero.position(),
                                                            hero.GetTransform().GetRotation()};
}

void BattleTeam::CreateHeroes(FSMState<Actor>* state, bool useCarriedStatus) {
    std::vector<std::pair<Ref<Actor>, int32_t>> healths;
    for (BattleActorData& data : BattleStage::GetPlayerBattleActorDataGroup().actorList) {
        const HeroState* const carried =
            useCarriedStatus ? FindCarriedStatus(SelectedBattle(), data.actorSerial) : nullptr;
        if (carried != nullptr) {
            data.defaultHealth = carried->hp;
            data.defaultActiveSkillCooltime = static_cast<int32_t>(carried->cool);
        }
        data.spawnPos = _heroPlaces[static_cast<size_t>(data.slotIndex)].position;
        data.spawnRot = _heroPlaces[static_cast<size_t>(data.slotIndex)].rotation;
        const Ref<Actor> hero =
            BattleStage::CreateActorInField(&_stage, ActorType::Player, data, state, ActorFlag::None);
        if (!hero) continue;
        if (carried != nullptr) hero->actorSkill().SetSkillEnergy(static_cast<float>(carried->mp));
        if (const Ref<ActorModelController>& model = hero->actorModel().modelController())
            model->InitPlayerBattleCommonAni(hero->actorSkill().GetAllHasSkillAnis());
        healths.emplace_back(hero, data.defaultHealth);
    }
    // Only now are their maxima final: each may have raised those of the others.
    for (const auto& [hero, health] : healths) ApplyLeaderSkill(*hero, health);
}

void BattleTeam::ApplyLeaderSkill(Actor& hero, int32_t health) {
    const Shared<ActorData> leader = ActorDataMgr::Instance()->FindActor(TeamMgr::Instance()->GetLeader());
    hero.actorAbility().RefreshLeaderSkill(leader ? leader->GetLeaderSkill() : nullptr);
    hero.actorStatus().InitDefaultStatus(health);
}

void BattleTeam::MoveTo(const BattleSector& sector) {
    for (const Ref<Actor>& unit : _stage.GetActorList(ActorType::Player)) {
        if (unit->curState != ActorStateType::Event) unit->ChangeState(ActorFSM_Idle::Instance());
        unit->_delayToMoveFromAttack = 0;
        const Transform& place =
            sector.GetPlace(BattleStage::IsHero(*unit) ? static_cast<size_t>(unit->slotIndex) : SIZE_MAX);
        unit->actorMove().Stop();
        unit->actorMove().SetActorWorldPos(place.GetPosition(), true);
        unit->GetTransform().SetRotation(place.GetRotation());
        unit->RotateToDest(false, place.GetRotation());
    }
    const Ref<SmoothFollow> camera = SmoothFollow::OnMainCamera();
    if (!camera) return;
    camera->SetWarp(true);
    camera->isDistanceDamping = camera->isRotationDamping = false;  // until its next setting
}

void BattleTeam::Rest() {
    _stage.Clear_Affect_Player();
    _rested.clear();
    for (const Ref<Actor>& unit : _stage.GetStandingActors(ActorType::Player)) {
        // How far a skill would get depends on when the server answers.
        if (unit->actorSkill().CurUsingSkill()) unit->ChangeState(ActorFSM_Idle::Instance());
        ActorStatus& status = unit->actorStatus();
        const int32_t before = status.GetCurHP();
        status.SetCurHP(before + BattleStage::GetHealByRest(*unit), false, nullptr);
        _rested.emplace_back(unit, status.GetCurHP() - before);
    }
}

int32_t BattleTeam::GetRestedHP(const Ref<Actor>& unit) const {
    const auto found = std::ranges::find(_rested, unit, &std::pair<Ref<Actor>, int32_t>::first);
    return found == _rested.end() ? 0 : found->second;
}

// The fallen and the summoned stay behind.
void BattleTeam::LeaveSector() {
    for (const Ref<Actor>& unit : BattleStage::Actors(_stage.GetActorList(ActorType::Player)))
        if (!Stands(unit) || !(BattleStage::IsHero(*unit) || unit->isEventActor())) _stage.RemoveActor(unit);
    for (const Ref<Actor>& unit : _stage.GetActorList(ActorType::Player)) {
        const int32_t health = unit->actorStatus().GetCurHP();
        unit->actorAbility().InitAbility(health);
        if (BattleStage::IsHero(*unit)) ApplyLeaderSkill(*unit, health);
    }
}

// ---- The steered hero ----

Ref<Actor> BattleTeam::FirstStandingHero() const {
    return _stage.GetStandingActors(ActorType::Player).First(BattleStage::IsHero);
}

bool BattleTeam::IsBeaten() const {
    return !FirstStandingHero() &&
           std::ranges::any_of(_stage.GetActorList(ActorType::Player),
                               [](const Ref<Actor>& unit) { return unit && BattleStage::IsHero(*unit); });
}

bool BattleTeam::IsAnyFalling() const {
    return std::ranges::any_of(_stage.GetActorList(ActorType::Player), [](const Ref<Actor>& unit) {
        return unit && BattleStage::IsHero(*unit) && unit->CurrentState() == ActorFSM_Die::Instance() &&
               !unit->actorAnimation().IsAlmostEnd();
    });
}

bool BattleTeam::SetMainPlayer(Ref<Actor> actor, bool applyCool, bool reduceSkillCool, bool showSlotChange) {
    if (!Stands(actor) || !actor->isPlayerType() || actor->isEventActor() || actor == _mainActor)
        return false;
    if (applyCool && _remainedActorChangeCool > 0) return false;
    if (_mainActor && ScreenEffectMgr::_runOnlyForMainActor)
        ScreenEffectMgr::Instance()->UndoInfiniteScreenEffect(_mainActor);
    _mainActor = actor;
    // The skill under way goes on with the targets that it has.
    if (actor->curState != ActorStateType::Skill) actor->actorSkill().SelectAttackSkill();
    if (reduceSkillCool)
        actor->actorSkill().UpdateCoolTime_SkillCost(
            static_cast<float>(GameDB::ActorChangeSkillCooltimeReduction));
    if (_stage.CurBattleUI && _stage.CurBattleUI->battleStageActorGroup)
        _stage.CurBattleUI->battleStageActorGroup->mainActorLine(actor, showSlotChange);
    if (applyCool) {
        _remainedActorChangeCool = static_cast<float>(GameDB::ActorChangeCooltime);
        _stage.eventOnChangeActorCool.Raise(_remainedActorChangeCool, _remainedActorChangeCool);
    }
    _stage.targets().MarkMainActor();
    if (const Ref<SmoothFollow> camera = SmoothFollow::OnMainCamera()) camera->RefreshLookTarget();
    return true;
}

void BattleTeam::FillSlotBar() {
    if (_stage.CurBattleUI && _stage.CurBattleUI->battleStageActorGroup)
        _stage.CurBattleUI->battleStageActorGroup->Init(_stage.GetActorList(ActorType::Player), false);
    const Ref<Actor> main = Stands(_mainActor)           ? _mainActor
                            : Stands(_stage.GetLeader()) ? _stage.GetLeader()
                                                         : FirstStandingHero();
    _mainActor = nullptr;
    SetMainPlayer(main, false, false, false);
}

void BattleTeam::UpdateChangeCool(float _delta_time) {
    if (_remainedActorChangeCool <= 0) return;
    _remainedActorChangeCool = std::max(_remainedActorChangeCool - _delta_time, 0.0f);
    _stage.eventOnChangeActorCool.Raise(_remainedActorChangeCool,
                                        static_cast<float>(GameDB::ActorChangeCooltime));
}
