// What a unit does over several frames: dying, coming back to life, and trembling.

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEffect.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorSound.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/FireSoundInfo.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Mes.h"
#include "core/util/ExtendMath.h"
#include "data/tables/ActorTables.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/walk/WalkAgent.h"
#include "engine/world/Transform.h"

void Actor::StartProcess_Die() {
    if (!isDie()) return;
    if (_NavAgent) _NavAgent->SetEnabled(false);
    eventHandle().OnDie();
    if (_battleStage && isBossActor()) _battleStage->OnBossDie(_bPlayDeathAni ? 11 : 4);
}

Routine Actor::AshAndRemove(float ashDuration) {
    actorModel().ApplyMaterial_Die();
    if (isBossActor()) {
        co_await WaitSteps(1);
        if (_battleStage) _battleStage->setWaitBossDie(false);
    }
    co_await WaitSteps(ashDuration);
    if (_battleStage) _battleStage->RemoveActor(this);
}

Routine Actor::OnProcess_Die(float _remove_delay_time) {
    if (_remove_delay_time > 0) {
        co_await WaitSteps(_remove_delay_time);
        actorModel().ApplyMaterial_Die();
        co_await WaitSteps(2);
    }
    if (_battleStage) _battleStage->RemoveActor(this);
}

float Actor::GetRemoveDelayTime() const {
    if (!_battleStage) return 2;
    return isBossActor() ? _battleStage->bossRemoveDelayTime : _battleStage->actorRemoveDelayTime;
}

void Actor::StartProcess_Revive(bool reviveNow) {
    if (reviveNow || curState == ActorStateType::Revive) StartRoutine(OnProcess_Revive(reviveNow ? 0 : 3));
}

Routine Actor::OnProcess_Revive(float _revive_wait_time) {
    if (_revive_wait_time > 0) co_await WaitSteps(_revive_wait_time);
    actorEffect().OnFireEffect({.sEffectName = "resurrection",
                                .eBoneType = BONE_TYPE::Bip001_Footsteps,
                                .eEffectAttachType = EFFECT_ATTACH_TYPE::ONCE_POSITION,
                                .eEffectForwardType = EFFECT_FORWARD_TYPE::TEAM,
                                .isInheritOwnerScale = true,
                                .fAdjustmentPosition = 1,
                                .fModelRadius = _actor_script->ActorRadius,
                                .fModelScale = _actor_script->ModelScale,
                                .eEventType = ANIMEVENT_TYPE::EFFECT});
    actorSound().OnFireSound(FireSoundInfo::GetInfo(AssetBundleType::SoundCommon, "m_spell_hit_light03",
                                                    _actor_script->Bundle, GDE_SoundType::ActiveSkill,
                                                    _actor_script->ActorGradeType, 1));
    actorStatus().Revive();
    // Who gets up at once keeps his affects: a statue or a toad stays one.
    if (actorAffect().HasMesCondition())
        ChangeState(ActorFSM_Mes::Instance());
    else
        ChangeState(ActorFSM_Idle::Instance());
}

void Actor::OnPauseStruck() { StartRoutine(PauseStruckShake()); }

Routine Actor::PauseStruckShake() {
    constexpr float speed = 3, amount = 0.15f;
    const auto place = [this](const Vector3& position) {
        if (const Ref<SceneObject> model = actorModel().modelTransform())
            model->GetTransform().SetLocalPosition(position);
    };
    const float signX = Random::Range(0, 2) == 0 ? 1 : -1;
    const float signZ = Random::Range(0, 2) == 0 ? 1 : -1;
    for (float elapsed = 0; _pause && elapsed < 1;) {
        elapsed += Time::DeltaTime() * speed;
        const float swing =
            ExtendMath::EaseOutBounce(0, 1, Math::Clamp01(std::abs(std::sin(elapsed * Math::pi))));
        place({swing * signX * amount, 0, swing * signZ * amount});
        co_await NextFrame();
    }
    place(Vector3::zero);
}
