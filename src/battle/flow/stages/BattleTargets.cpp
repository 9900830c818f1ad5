#include "battle/flow/stages/BattleTargets.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BossBreakBar.h"
#include "core/storage/GameOption.h"
#include "engine/space/Camera.h"
#include "engine/space/RayCast.h"
#include "engine/world/Scene.h"
#include "ui/TouchEvent.h"

namespace {

void Mark(Actor& unit, TargetMark mark) {
    if (const Ref<ActorModelController>& model = unit.actorModel().modelController())
        model->InitActorPosColor(unit.GetObject(), mark);
}

void Unmark(Actor& unit) {
    if (const Ref<ActorModelController>& model = unit.actorModel().modelController())
        model->ReleaseActorPositionColor();
    if (!unit.hpBarUI) return;
    unit.hpBarUI->SetTargetFrame(true, false);
    unit.hpBarUI->SetTargetFrame(false, false);
}

std::vector<Ref<BossBreakBar>> BossBarsOf(const Ref<BattleUI>& ui) {
    if (!ui) return {};
    std::vector<Ref<BossBreakBar>> bars = ui->kingTreasureBoss;
    bars.push_back(ui->bossBreak);
    std::erase(bars, nullptr);
    return bars;
}

// Bodies behind a fallen monster or a hero can be tapped through them.
Ref<Actor> FindEnemyAt(const Camera& camera, const Vector3& onScreen) {
    const int32_t bodies = 1 << Layers::Find("Actor");
    for (const RayHit& hit : RayCast::All(camera.ScreenPointToRay(onScreen), RayCast::unlimited, bodies)) {
        const Ref<Actor> unit = hit.GetObject()->GetComponentInParents<Actor>();
        if (unit && unit->isEnemyType() && unit->IsValidTarget(true, true)) return unit;
    }
    return nullptr;
}

}  // namespace

void BattleTargets::SetSelectTargetMode(SelectTargetMode mode, bool store) {
    _selectTargetMode = mode;
    if (store) DataStorage::GameOption::SaveBattleSelectTargetMode(mode);
    _stage.eventOnChangeSelectTargetMode.Raise(mode);
    _isTeamTarget = false;
    if (_selectedTarget) setSelectedTarget(_selectedTarget, false, true);
}

void BattleTargets::ToggleSelectTargetMode() {
    const bool wasAll = _selectTargetMode == SelectTargetMode::TargetOfAll;
    SetSelectTargetMode(wasAll ? SelectTargetMode::TargetOfMainActor : SelectTargetMode::TargetOfAll, true);
}

void BattleTargets::setSelectedTarget(const Ref<Actor>& target, bool setForceTarget,
                                      bool forceShowMainActorTarget) {
    _selectedTarget = target;
    _isTeamTarget = target && _selectTargetMode == SelectTargetMode::TargetOfAll && !forceShowMainActorTarget;
    ReleaseSelectUI();
    ReleaseTargetMark(ActorType::Enemy);
    ReleaseOtherPlayerTargetMark(_stage.GetMainActor());
    if (!target) return;

    Mark(*target, _isTeamTarget ? TargetMark::WholeTarget : TargetMark::MainTarget);
    if (target->hpBarUI) target->hpBarUI->SetTargetFrame(_isTeamTarget, true);
    for (const Ref<BossBreakBar>& bar : BossBarsOf(_stage.CurBattleUI))
        if (bar->CurActor() == target) bar->SetTargetFrame(_isTeamTarget, true);
    if (!setForceTarget) return;
    for (const Ref<Actor>& unit : _stage.GetActorList(ActorType::Player))
        if (unit == _stage.GetMainActor() || (_isTeamTarget && BattleStage::IsHero(*unit)))
            unit->SetForceTarget(target);
}

void BattleTargets::SelectAt(const Vector2& onScreen) {
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera || TouchEvent::IsPointerOverUI()) return;
    if (const Ref<Actor> enemy = FindEnemyAt(*camera, {onScreen.x, onScreen.y, 0}))
        setSelectedTarget(enemy, true, false);
}

void BattleTargets::UpdateMainActorTarget() {
    const Ref<Actor> main = _stage.GetMainActor();
    if (_isTeamTarget || !main) return;
    const Ref<Actor> target = main->GetCurTarget(true);
    if (target && target != _selectedTarget && target->isEnemyType() && target->IsStanding())
        setSelectedTarget(target, false, true);
}

void BattleTargets::MarkMainActor() {
    ReleaseOtherPlayerTargetMark(_stage.GetMainActor());
    Mark(*_stage.GetMainActor(), TargetMark::MainPlayer);
    UpdateMainActorTarget();
}

void BattleTargets::ReleaseTargetMark(ActorType type) {
    for (const Ref<Actor>& unit : _stage.GetActorList(type))
        if (unit) Unmark(*unit);
}

void BattleTargets::ReleaseOtherPlayerTargetMark(const Ref<Actor>& except) {
    for (const Ref<Actor>& unit : _stage.GetActorList(ActorType::Player))
        if (unit && unit != except) Unmark(*unit);
}

void BattleTargets::ReleaseSelectUI() {
    for (const Ref<BossBreakBar>& bar : BossBarsOf(_stage.CurBattleUI)) {
        bar->SetTargetFrame(true, false);
        bar->SetTargetFrame(false, false);
    }
}
