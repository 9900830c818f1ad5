#pragma once

#include "core/FSMState.h"
#include "engine/math/Vector3.h"

class ProjectileObject;

// The states of a projectile. All projectiles share the one object of each.
using ProjectileState = FSMState<ProjectileObject>;

template <class State, class Base = ProjectileState> class ProjectileFSM : public Base {
public:
    static State* Instance() {
        static State instance;
        return &instance;
    }
    void Exit(ProjectileObject&) final {}
};

class ProjectileFSM_Ready final : public ProjectileFSM<ProjectileFSM_Ready> {
public:
    void Enter(ProjectileObject& owner) override;
    void Execute(ProjectileObject& owner, float dt) override;
    static bool IsvalidProjectile(const ProjectileObject& owner);
};

// Picks the flight.
class ProjectileFSM_Shoot final : public ProjectileFSM<ProjectileFSM_Shoot> {
public:
    void Enter(ProjectileObject& owner) override;
    void Execute(ProjectileObject& owner, float dt) override;
};

// Lingers while its trail fades. One that never hit anybody shows its hit where it ended.
class ProjectileFSM_Remove final : public ProjectileFSM<ProjectileFSM_Remove> {
public:
    void Enter(ProjectileObject& owner) override;
    void Execute(ProjectileObject& owner, float dt) override;
};

// What all flights share. A projectile waits out its fire delay at the shooter, still aiming; from then on its aim
// point is fixed. It hits by distance, never by collision.
class ProjectileFlight : public ProjectileState {
public:
    void Enter(ProjectileObject& owner) override;
    void Execute(ProjectileObject& owner, float dt) final;

protected:
    virtual void InitPosition(ProjectileObject& owner) const = 0;
    virtual bool UpdateFly(ProjectileObject& owner, float dt) const = 0;  // true: it has arrived, or hit
    // One step under way, with its hits. True when the flight is over.
    virtual bool Fly(ProjectileObject& owner, float dt) const;
    virtual const Vector3& StartAim(const ProjectileObject& owner) const;

    static void SetStartPositionAndDirection(ProjectileObject& owner, const Vector3& aim, bool holdOnRot);
};

// Straight to the target, whom it hits wherever he has gone meanwhile.
class ProjectileFSM_Fly_Direct final : public ProjectileFSM<ProjectileFSM_Fly_Direct, ProjectileFlight> {
    void InitPosition(ProjectileObject& owner) const override;
    bool UpdateFly(ProjectileObject& owner, float dt) const override;
};

// Falls on the place where the target stood.
class ProjectileFSM_Fly_TopDown final : public ProjectileFSM<ProjectileFSM_Fly_TopDown, ProjectileFlight> {
    void InitPosition(ProjectileObject& owner) const override;
    bool UpdateFly(ProjectileObject& owner, float dt) const override;
};

// Takes as long as the straight line; the curve is only shown.
class ProjectileCurvedFlight : public ProjectileFlight {
    bool UpdateFly(ProjectileObject& owner, float dt) const final;
    const Vector3& StartAim(const ProjectileObject& owner) const final;
};

// A high arc.
class ProjectileFSM_Fly_Bezier final
    : public ProjectileFSM<ProjectileFSM_Fly_Bezier, ProjectileCurvedFlight> {
    void InitPosition(ProjectileObject& owner) const override;
};

// A curve of the shape that its design gives.
class ProjectileFSM_Fly_BezierCurve final
    : public ProjectileFSM<ProjectileFSM_Fly_BezierCurve, ProjectileCurvedFlight> {
    void InitPosition(ProjectileObject& owner) const override;
};

// Level, through the target and on. It hits whom it passes within 2 units.
class ProjectileFSM_Fly_Penetration final
    : public ProjectileFSM<ProjectileFSM_Fly_Penetration, ProjectileFlight> {
public:
    void Enter(ProjectileObject& owner) override;

private:
    void InitPosition(ProjectileObject& owner) const override;
    bool UpdateFly(ProjectileObject& owner, float dt) const override;
    bool Fly(ProjectileObject& owner, float dt) const override;
    static void ResizeCollider(ProjectileObject& owner);
    static void CheckTargets(ProjectileObject& owner, const Vector3& beforePos);
};

// From victim to victim; the first is visited twice.
class ProjectileFSM_Fly_SteppingTarget final
    : public ProjectileFSM<ProjectileFSM_Fly_SteppingTarget, ProjectileFlight> {
    void InitPosition(ProjectileObject& owner) const override;
    bool UpdateFly(ProjectileObject& owner, float dt) const override;
    bool Fly(ProjectileObject& owner, float dt) const override;
    static bool GetNextTarget(ProjectileObject& owner);
};
