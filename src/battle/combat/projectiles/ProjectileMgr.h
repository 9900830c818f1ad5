#pragma once

#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "core/managers/SingletonComponent.h"
#include "data/tables/DataRef.h"

class Actor;
class ActorSkillData;
class ProjectileDuplicator;
class ProjectileObject;
struct AnimEvent;
struct FireProjectileInfo;
struct ProjectileData;

// Fires projectiles, moves them with the stage's step and gives them back to their pool: when they are over, when
// the battle ends and when the scene changes.
class ProjectileMgr : public SingletonComponent<ProjectileMgr> {
    DESCRIBED_COMPONENT
public:
    // With its copies. Empty when nothing was fired; the design is only read for an order from the tool.
    Ref<ProjectileObject> FireProjectile(const FireProjectileInfo& info, const DataRef<AnimEvent>& animEvent,
                                         const DataRef<ProjectileData>& _isFromToolData);
    Ref<ProjectileObject> FireProjectile_Impl(const FireProjectileInfo& info,
                                              const DataRef<AnimEvent>& animEvent,
                                              const DataRef<ProjectileData>& data);
    // The skill's text names the projectile. Hits at once when that cannot be fired. Always true.
    bool FirePassiveProj(const Ref<Actor>& owner, const Ref<Actor>& target,
                         const Shared<ActorSkillData>& fired_skill_data, float prevDmg);
    // Harmless arcs that show whom the attackers are sent against. Always true.
    bool FireTargetGuideProj(const Ref<Actor>& target, const std::vector<Ref<Actor>>& attackers);

    bool AddProjectile(const Ref<ProjectileObject>& projectile);  // false when it flies already
    void RemoveProjectile(Ref<ProjectileObject> projectile);
    void UpdateProjectileMgr(float dt);  // those that are fired meanwhile start with the next step
    void RemoveProjectileList();
    void ReleaseProjectileAll();  // from within a projectile's hit: when that step is over

    bool IsHaveProjectile(const Ref<Actor>& shooter) const;
    const std::vector<Ref<ProjectileObject>>& projectileList() const { return _projectileList; }
    Ref<SceneObject> ProjectileContainerTR();

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    void FireProjectile_for_duplicator(const FireProjectileInfo& info, const DataRef<AnimEvent>& animEvent,
                                       const DataRef<ProjectileData>& data);
    void OnFinishBattle(BattleFinishType, bool) { ReleaseProjectileAll(); }

    Ref<SceneObject> _ProjectileContainerTR;
    Ref<ProjectileDuplicator> duplicator;
    std::vector<Ref<ProjectileObject>> _projectileList;  // in the order of firing
    std::vector<Ref<ProjectileObject>> _projectileRemoveList;
    bool _isStepping = false;
    bool _releasesAfterStep = false;
};
