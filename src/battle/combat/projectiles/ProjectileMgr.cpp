#include "battle/combat/projectiles/ProjectileMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(ProjectileMgr, SingletonComponent<ProjectileMgr>, FIELDS())

Ref<ProjectileObject> ProjectileMgr::FireProjectile(const FireProjectileInfo&, const Shared<AnimEvent>&,
                                                    const Shared<ProjectileData>&) {
    NotBuilt();
    return {};
}

Ref<ProjectileObject> ProjectileMgr::FireProjectile_Impl(const FireProjectileInfo&, const Shared<AnimEvent>&,
                                                         const Shared<ProjectileData>&) {
    NotBuilt();
    return {};
}

bool ProjectileMgr::FirePassiveProj(const Ref<Actor>&, const Ref<Actor>&, const Shared<ActorSkillData>&,
                                    float) {
    NotBuilt();
    return false;
}

bool ProjectileMgr::FireTargetGuideProj(const Ref<Actor>&, const std::vector<Ref<Actor>>&) {
    NotBuilt();
    return false;
}

bool ProjectileMgr::AddProjectile(const Ref<ProjectileObject>&) {
    NotBuilt();
    return false;
}

void ProjectileMgr::RemoveProjectile(const Ref<ProjectileObject>&) { NotBuilt(); }

void ProjectileMgr::UpdateProjectileMgr(float) { NotBuilt(); }

void ProjectileMgr::RemoveProjectileList() { NotBuilt(); }

void ProjectileMgr::ReleaseProjectileAll() { NotBuilt(); }

bool ProjectileMgr::IsHaveProjectile(const Ref<Actor>&) {
    NotBuilt();
    return false;
}

Ref<SceneObject> ProjectileMgr::ProjectileContainerTR() {
    NotBuilt();
    return {};
}

void ProjectileMgr::AwakeInstance() {}

bool ProjectileMgr::InitInstance() { return true; }

void ProjectileMgr::ReleaseInstance() {}
