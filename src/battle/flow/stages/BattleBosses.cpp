#include "battle/flow/stages/BattleBosses.h"

#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BossBreakBar.h"
#include "data/GameConst.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/effects/ScreenEffectProcess.h"
#include "presentation/sound/SoundMgr.h"

namespace {

constexpr float bossSequenceTime = 0.6f;  // to begin, and to end
constexpr float bossSequenceZoom = 2.3f;
constexpr float bossSequenceLight = 0.6f;
constexpr float untilStopped = -1;

bool IsAwake(const Actor& unit) {
    return unit.curState != ActorStateType::IdleReady && !unit._isEntranceDue && !unit.IsEventProcessing();
}

}  // namespace

void BattleBosses::EnterSector() {
    _presentedBosses.clear();
    _barOwners.clear();
    _waitBossDie = false;
}

std::vector<Ref<Actor>> BattleBosses::GetBossActors(ActorType type) const {
    std::vector<Ref<Actor>> bosses;
    for (const Ref<Actor>& unit : _stage.GetStandingActors(type))
        if (unit->isBossActor()) bosses.push_back(unit);
    return bosses;
}

bool BattleBosses::IsBossFighting() const {
    return std::ranges::any_of(GetBossActors(ActorType::Enemy),
                               [](const Ref<Actor>& boss) { return IsAwake(*boss); });
}

void BattleBosses::UpdateBossUI() {
    const Ref<BattleUI> ui = _stage.CurBattleUI;
    if (!ui) return;
    const std::vector<Ref<Actor>> bosses = GetBossActors(ActorType::Enemy);
    if (BattleDataMgr::Instance()->IsKingsTreasureMap()) {
        for (const Ref<Actor>& boss : bosses)
            if (const size_t bar = TakeBar(*boss); bar < ui->kingTreasureBoss.size())
                ui->kingTreasureBoss[bar]->InitSlot(boss, true, true);
    } else if (!bosses.empty() && ui->bossBreak) {
        ui->bossBreak->InitSlot(bosses.front(), false, true);
    }
}

size_t BattleBosses::TakeBar(const Actor& boss) {
    const auto index =
        static_cast<size_t>(std::ranges::find(_barOwners, boss.battleActorUniqueID()) - _barOwners.begin());
    if (index == _barOwners.size()) _barOwners.push_back(boss.battleActorUniqueID());
    return index;
}

// ---- The entrance ----

bool BattleBosses::IsPresenting() const {
    return _presentingBoss && _presentingBoss->curState == ActorStateType::Wakeup;
}

bool BattleBosses::IsEntering() const { return IsPresenting() && _presentingBoss->bStartedAni; }

Ref<Actor> BattleBosses::FindUnpresented() const {
    return _stage.GetStandingActors(ActorType::Enemy).First([this](const Actor& unit) {
        return unit.isBossActor() && unit.curState == ActorStateType::Wakeup && unit._playWakeupCine &&
               !WasPresented(unit);
    });
}

// The boss's own state has paused the battle, and lets it go on.
void BattleBosses::BeginBossSequence(const Ref<Actor>& boss) {
    _presentingBoss = boss;
    SoundMgr::Instance()->PlayBGM(GameConst::BGM_Battle_Boss, true);
    _stage.HideActorHUD(ActorType::Player, true, true);
    _stage.HideActorHUD(ActorType::Enemy, true, true);
}

void BattleBosses::AimCamera(const Camera& camera) const {
    const Ref<ScreenEffectMgr> effects = ScreenEffectMgr::Instance();
    const Vector3 place = camera.GetTransform().GetPosition();
    ScreenEffectProcess::SetDefaultCameraPos(place);  // it comes back here, not to where the battle began
    effects->ApplyEffect_LookAtTarget(place, _presentingBoss->GetObject(), bossSequenceTime, bossSequenceTime,
                                      untilStopped);
    effects->ApplyEffect_Zoom(bossSequenceZoom, bossSequenceTime, bossSequenceTime, untilStopped, nullptr,
                              false, _presentingBoss);
    effects->ApplyEffect_DarkChange(bossSequenceLight, bossSequenceTime, bossSequenceTime, untilStopped,
                                    _presentingBoss);
}

void BattleBosses::EndBossSequence() {
    const Ref<Actor> boss = std::exchange(_presentingBoss, nullptr);
    if (!boss) return;
    const Ref<ScreenEffectMgr> effects = ScreenEffectMgr::Instance();
    effects->StopEffect_LookAtTarget();
    effects->StopEffect_Zoom();
    effects->StopEffect_DarkChange(boss, true);
    _stage.ShowActorsHPBar(true);
}

bool BattleBosses::WasPresented(const Actor& boss) const {
    return std::ranges::count(_presentedBosses, boss.battleActorUniqueID()) > 0;
}

bool BattleBosses::PresentAwake() {
    const size_t before = _presentedBosses.size();
    for (const Ref<Actor>& boss : GetBossActors(ActorType::Enemy))
        if (IsAwake(*boss) && !WasPresented(*boss)) _presentedBosses.push_back(boss->battleActorUniqueID());
    if (_presentedBosses.size() == before) return false;
    EndBossSequence();
    UpdateBossUI();
    BattleMsgMgr::Instance()->OnBossCineEnd();
    return true;
}

// ---- The death ----

void BattleBosses::OnBossDie(float fWaitBossDie) {
    if (!GetBossActors(ActorType::Enemy).empty()) return;
    _waitBossDie = true;
    _waitBossDieTime = fWaitBossDie;
}

void BattleBosses::UpdateWaitBossDie(float _delta_time) {
    _waitBossDieTime -= _delta_time;
    _waitBossDie = _waitBossDieTime > 0;
}
