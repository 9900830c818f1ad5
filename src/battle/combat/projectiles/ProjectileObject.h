#pragma once

#include <optional>
#include <vector>

#include "battle/combat/ProjectileTypes.h"
#include "battle/combat/effects/FXElement.h"
#include "battle/combat/projectiles/FireProjectileInfo.h"
#include "core/FiniteStateMachine.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

namespace engine {
class BoxCollider;
}
class AttackInfoProjectile;
struct FireSoundInfo;

// One projectile in the air; pooled, and stepped by ProjectileMgr. Its states run from Ready over Shoot and one
// kind of flight to Remove. The flight decides when it meets whom, this class whether that unit may be hit and
// what follows.
class ProjectileObject : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr float MAX_LIFE_TIME = 10;

    // False when it must not fly: no design, no models, a shooter that is dead or a target that is gone.
    bool Init(const DataRef<ProjectileData>& data, const DataRef<AnimEvent>& animEvent,
              const FireProjectileInfo& fireInfo);
    void StartFSM(float scale);  // it is in flight when this returns
    void UpdateProjectile(float dt);
    void ChangeState(FSMState<ProjectileObject>* state) { _FSM.ChangeState(state); }
    void OnChangedPause(bool pause);
    void OnProcess_Remove(float dt) { _RemoveDelay -= dt; }
    bool IsAlive() const;  // false once the manager may take it back
    void Clear();

    bool SetHitTarget(const Ref<Actor>& actor);  // false when it may not be hit
    void HitTarget(Ref<Actor> actor);
    void HitTargets_Penetrate();
    void HitDamage(const Ref<Actor>& actor);
    void FireEffect(const Ref<Actor>& victim);
    void FireSound(const Ref<Actor>& victim);
    void FireSecondEffect(const Ref<Actor>& victim);
    void ShowMiss();  // the effects and the sound of a hit, at the aim point
    void HideBodyEffect();

    const Vector3& GetStartOffset() const { return _data->info.vShooterOffsetPos; }
    const Vector3& GetEndOffset() const { return _data->info.vVictimOffsetPos; }
    Vector3 GetDirection() const { return (_TargetPos - _CurrentPos).Normalized(); }
    float GetMoveLength(float dt) const { return _data->info.fFlySpeed * dt; }
    Vector3 GetTargetBoneTR() const { return _fireInfo.GetTargetBonePosition(_data->eVictimBoneType); }
    // `v` is the square of a distance.
    static bool IsTargetInRange(const Vector3& vCur, const Vector3& vTar, float v) {
        return (vTar - vCur).SqrLength() < v;
    }
    bool IsBigTarget(const Ref<Actor>& unit) const;  // it hits such a one on its box

    const Shared<AttackInfoProjectile>& GetAttackInfo() const { return _attackInfo; }
    PROJECTILE_LOAD_RESULT LoadProjectileData();  // the design that is named like its object
    bool SetProjectileData(const DataRef<ProjectileData>& data);

    DataRef<ProjectileData> _data;
    FireProjectileInfo _fireInfo;
    PROJECTILE_STATE curState = PROJECTILE_STATE::READY;
    Ref<BoxCollider> _box_collider;
    Vector3 _original_collider_size;
    Vector3 _StartPos;
    Vector3 _BezierViaPos;
    Vector3 _CurrentPos;  // on the straight line, also while a curve is shown
    Vector3 _TargetPos;
    Ref<Actor> _HitTarget;                   // met in this step
    std::vector<Ref<Actor>> _HitTargets;     // pierced in this step
    std::vector<Ref<Actor>> _HittedTargets;  // pierced so far
    std::optional<Vector3> _sweepStart;  // the shooter's place, until a piercing shot has made its first step
    float _RemoveDelay = 0;
    float _FireDelay = 0;
    Vector3 _vHoldOnOffsetRot;
    float _elapseLifeTime = 0;
    int32_t TargetHitCount = 0;
    Callback<void(Ref<ProjectileObject>)> _func_hit_for_tool;

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    FireSoundInfo HitSound() const;

    FiniteStateMachine<ProjectileObject> _FSM;
    Shared<AttackInfoProjectile> _attackInfo;
    bool _needFindBody = true;
    Ref<SceneObject> _bodyEffect;  // hidden while the rest fades
    bool _bPause = false;
    FXElement _fxElement;
};
