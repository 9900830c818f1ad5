#pragma once

#include <vector>

#include "core/SingletonComponent.h"

class Actor;
class ActorSkillData;
class AnimEvent;
class ProjectileData;
class ProjectileObject;
struct FireProjectileInfo;

// Fires projectiles and moves those that fly.
class ProjectileMgr : public SingletonComponent<ProjectileMgr> {
    DESCRIBED_COMPONENT
public:
    // Empty when nothing was fired.
    Ref<ProjectileObject> FireProjectile(const FireProjectileInfo& info, const Shared<AnimEvent>& animEvent,
                                         const Shared<ProjectileData>& _isFromToolData);
    Ref<ProjectileObject> FireProjectile_Impl(const FireProjectileInfo& info,
                                              const Shared<AnimEvent>& animEvent,
                                              const Shared<ProjectileData>& data);
    bool FirePassiveProj(const Ref<Actor>& owner, const Ref<Actor>& target,
                         const Shared<ActorSkillData>& skill, float prevDmg);
    bool FireTargetGuideProj(const Ref<Actor>& target, const std::vector<Ref<Actor>>& attackers);

    bool AddProjectile(const Ref<ProjectileObject>& projectile);
    void RemoveProjectile(const Ref<ProjectileObject>& projectile);
    void UpdateProjectileMgr(float dt);
    void RemoveProjectileList();
    void ReleaseProjectileAll();
    bool IsHaveProjectile(const Ref<Actor>& shooter);
    Ref<SceneObject> ProjectileContainerTR();

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
