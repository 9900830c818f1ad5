#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BossBreakBar.h"
#include "data/GameConst.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"
#include "net/account/storage/GameOption.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/sound/SoundMgr.h"

// Whom the player has picked on a stage, and its bosses.
namespace {

constexpr float bossSequenceTime = 0.6f;  // to begin, and to end
constexpr float bossSequenceZoom = 2.3f;
constexpr float bossSequenceLight = 0.6f;
constexpr float untilStopped = -1;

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

bool IsAwake(const Actor& unit) {
    return unit.curState != ActorStateType::IdleReady && !unit.IsEventProcessing();
}

}  // namespace

// ---- Targets ----

void BattleStage::SetSelectTargetMode(SelectTargetMode mode, bool store) {
    _selectTargetMode = mode;
    if (store) DataStorage::GameOption::SaveBattleSelectTargetMode(mode);
    eventOnChangeSelectTargetMode.Raise(mode);
    _isTeamTarget = false;
    if (_selectedTarget) setSelectedTarget(_selectedTarget, false, true);
}

void BattleStage::ToggleSelectTargetMode() {
    const bool wasAll = _selectTargetMode == SelectTargetMode::TargetOfAll;
    SetSelectTargetMode(wasAll ? SelectTargetMode::TargetOfMainActor : SelectTargetMode::TargetOfAll, true);
}

void BattleStage::setSelectedTarget(const Ref<Actor>& target, bool setForceTarget,
                                    bool forceShowMainActorTarget) {
    _selectedTarget = target;
    _isTeamTarget = target && _selectTargetMode == SelectTargetMode::TargetOfAll && !forceShowMainActorTarget;
    ReleaseSelectUI();
    ReleaseTargetMark(ActorType::Enemy);
    ReleaseOtherPlayerTargetMark(_mainActor);
    if (!target) return;

    Mark(*target, _isTeamTarget ? TargetMark::WholeTarget : TargetMark::MainTarget);
    if (target->hpBarUI) target->hpBarUI->SetTargetFrame(_isTeamTarget, true);
    for (const Ref<BossBreakBar>& bar : BossBarsOf(CurBattleUI))
        if (bar->CurActor() == target) bar->SetTargetFrame(_isTeamTarget, true);
    if (!setForceTarget) return;
    for (const Ref<Actor>& unit : _playerList)
        if (unit == _mainActor || (_isTeamTarget && IsHero(*unit))) unit->SetForceTarget(target);
}

void BattleStage::UpdateMainActorTarget() {
    if (_isTeamTarget || !_mainActor) return;
    const Ref<Actor> target = _mainActor->GetCurTarget(true);
    if (target && target != _selectedTarget && target->isEnemyType() && target->IsStanding())
        setSelectedTarget(target, false, true);
}

void BattleStage::MarkMainActor() {
    ReleaseOtherPlayerTargetMark(_mainActor);
    Mark(*_mainActor, TargetMark::MainPlayer);
    UpdateMainActorTarget();
}

void BattleStage::ReleaseTargetMark(ActorType type) {
    for (const Ref<Actor>& unit : GetActorList(type))
        if (unit) Unmark(*unit);
}

void BattleStage::ReleaseOtherPlayerTargetMark(const Ref<Actor>& except) {
    for (const Ref<Actor>& unit : _playerList)
        if (unit && unit != except) Unmark(*unit);
}

void BattleStage::ReleaseSelectUI() {
    for (const Ref<BossBreakBar>& bar : BossBarsOf(CurBattleUI)) {
        bar->SetTargetFrame(true, false);
        bar->SetTargetFrame(false, false);
    }
}

// ---- Bosses ----

BattleStage::Actors BattleStage::GetBossActors(ActorType type) const {
    Actors bosses;
    for (const Ref<Actor>& unit : GetActorList(type))
        if (unit && unit->isBossActor() && unit->IsStanding()) bosses.push_back(unit);
    return bosses;
}

Ref<Actor> BattleStage::GetBossActor(ActorType type) const {
    const Actors bosses = GetBossActors(type);
    return bosses.empty() ? nullptr : bosses.front();
}

bool BattleStage::IsBossFighting() const {
    return std::ranges::any_of(GetBossActors(ActorType::Enemy),
                               [](const Ref<Actor>& boss) { return IsAwake(*boss); });
}

void BattleStage::OnChangedBossState(ActorStateType) {
    if (_presentingBoss && _presentingBoss->curState == ActorStateType::Wakeup) return;
    EndBossSequence();
    for (const Ref<Actor>& boss : GetBossActors(ActorType::Enemy))
        if (boss->curState == ActorStateType::Wakeup && boss->_playWakeupCine && !WasPresented(*boss))
            return BeginBossSequence(boss);
}

// The boss's own state has paused the battle, and lets it go on.
void BattleStage::BeginBossSequence(const Ref<Actor>& boss) {
    _presentingBoss = boss;
    SoundMgr::Instance()->PlayBGM(GameConst::BGM_Battle_Boss, true);
    HideActorHUD(ActorType::Player, true, true);
    HideActorHUD(ActorType::Enemy, true, true);
    OnBossEntrance();
    if (!_mainCamera) return;
    const Ref<ScreenEffectMgr> effects = ScreenEffectMgr::Instance();
    effects->ApplyEffect_LookAtTarget(_mainCamera->GetTransform().GetPosition(), boss->GetObject(),
                                      bossSequenceTime, bossSequenceTime, untilStopped);
    effects->ApplyEffect_Zoom(bossSequenceZoom, bossSequenceTime, bossSequenceTime, untilStopped, nullptr,
                              false, boss);
    effects->ApplyEffect_DarkChange(bossSequenceLight, bossSequenceTime, bossSequenceTime, untilStopped,
                                    boss);
}

void BattleStage::EndBossSequence() {
    const Ref<Actor> boss = std::exchange(_presentingBoss, nullptr);
    if (!boss) return;
    const Ref<ScreenEffectMgr> effects = ScreenEffectMgr::Instance();
    effects->StopEffect_LookAtTarget();
    effects->StopEffect_Zoom();
    effects->StopEffect_DarkChange(boss, true);
    ShowActorsHPBar(true);
}

bool BattleStage::WasPresented(const Actor& boss) const {
    return std::ranges::count(_presentedBosses, boss.battleActorUniqueID()) > 0;
}

void BattleStage::OnAfterBoss() {
    if (_isEndedSector) return;
    const size_t before = _presentedBosses.size();
    for (const Ref<Actor>& boss : GetBossActors(ActorType::Enemy))
        if (IsAwake(*boss) && !WasPresented(*boss)) _presentedBosses.push_back(boss->battleActorUniqueID());
    if (_presentedBosses.size() == before) return;
    EndBossSequence();
    UpdateBossUI();
    BattleMsgMgr::Instance()->OnBossCineEnd();
    if (before == 0) StartRoutine(PlayCine(CineType::AfterBossScene));
}

void BattleStage::UpdateBossUI() {
    if (!CurBattleUI) return;
    const Actors bosses = GetBossActors(ActorType::Enemy);
    if (BattleDataMgr::Instance()->IsKingsTreasureMap()) {
        for (size_t i = 0; i < std::min(bosses.size(), CurBattleUI->kingTreasureBoss.size()); ++i)
            CurBattleUI->kingTreasureBoss[i]->InitSlot(bosses[i], true, true);
    } else if (!bosses.empty() && CurBattleUI->bossBreak) {
        CurBattleUI->bossBreak->InitSlot(bosses.front(), false, true);
    }
}

void BattleStage::OnBossDie(float fWaitBossDie) {
    if (GetBossActor(ActorType::Enemy)) return;
    _waitBossDie = true;
    _waitBossDieTime = fWaitBossDie;
}
