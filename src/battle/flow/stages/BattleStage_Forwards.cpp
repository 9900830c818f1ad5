// What others ask of a stage, and its team, targets and bosses do.

#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleBosses.h"
#include "battle/flow/stages/BattleTargets.h"
#include "battle/flow/stages/BattleTeam.h"

BattleStage::BattleStage()
    : _team(std::make_unique<BattleTeam>(*this)), _targets(std::make_unique<BattleTargets>(*this)),
      _bosses(std::make_unique<BattleBosses>(*this)) {}

BattleStage::~BattleStage() = default;

// ---- The player's team ----

bool BattleStage::IsTeamBeaten() const { return _team->IsBeaten(); }
Ref<Actor> BattleStage::GetMainActor() const { return _team->mainActor(); }
float BattleStage::GetRemainedActorChangeCool() const { return _team->remainedChangeCool(); }
void BattleStage::FillSlotBar() { _team->FillSlotBar(); }
int32_t BattleStage::GetRestedHP(const Ref<Actor>& unit) const { return _team->GetRestedHP(unit); }

bool BattleStage::SetMainPlayer(Ref<Actor> actor, bool applyCool, bool reduceSkillCool, bool showSlotChange) {
    return _team->SetMainPlayer(actor, applyCool, reduceSkillCool, showSlotChange);
}

// ---- Targets ----

SelectTargetMode BattleStage::GetSelectTargetMode() const { return _targets->mode(); }
void BattleStage::SetSelectTargetMode(SelectTargetMode mode, bool store) {
    _targets->SetSelectTargetMode(mode, store);
}
void BattleStage::ToggleSelectTargetMode() { _targets->ToggleSelectTargetMode(); }
bool BattleStage::IsTeamTarget() const { return _targets->IsTeamTarget(); }
Ref<Actor> BattleStage::selectedTarget() const { return _targets->selected(); }
void BattleStage::UpdateMainActorTarget() { _targets->UpdateMainActorTarget(); }
void BattleStage::ReleaseTargetMark(ActorType type) { _targets->ReleaseTargetMark(type); }
void BattleStage::ReleaseSelectUI() { _targets->ReleaseSelectUI(); }

void BattleStage::setSelectedTarget(const Ref<Actor>& target, bool setForceTarget,
                                    bool forceShowMainActorTarget) {
    _targets->setSelectedTarget(target, setForceTarget, forceShowMainActorTarget);
}

void BattleStage::ReleaseOtherPlayerTargetMark(const Ref<Actor>& except) {
    _targets->ReleaseOtherPlayerTargetMark(except);
}

// ---- Bosses ----

BattleStage::Actors BattleStage::GetBossActors(ActorType type) const { return _bosses->GetBossActors(type); }
bool BattleStage::IsBossFighting() const { return _bosses->IsBossFighting(); }
bool BattleStage::IsBossEntering() const { return _bosses->IsEntering(); }
void BattleStage::UpdateBossUI() { _bosses->UpdateBossUI(); }
void BattleStage::OnBossDie(float fWaitBossDie) { _bosses->OnBossDie(fWaitBossDie); }
void BattleStage::setWaitBossDie(bool wait) { _bosses->setWaitBossDie(wait); }
bool BattleStage::IsWaitBossDie() const { return _bosses->IsWaitBossDie(); }
