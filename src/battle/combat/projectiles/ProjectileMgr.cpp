/*
 * Fires projectiles, steps those in flight and hands finished ones back to the object pool.
 * FireProjectile finds the design, FireProjectile_Impl loads and starts the object, and the
 * duplicator later sends the volley's copies through FireProjectile_Impl as well. _projectileList
 * holds what flies and _projectileRemoveList what waits to go back; UpdateProjectileMgr moves the
 * dead from one to the other. A release asked for during a step is put off until the step is over.
 */
#include "battle/combat/projectiles/ProjectileMgr.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/projectiles/Helper_Projectile.h"
#include "battle/combat/projectiles/ProjectileDuplicator.h"
#include "battle/combat/projectiles/ProjectileObject.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/DataFiles.h"
#include "roster/heroes/ActorSkillData.h"

DESCRIBE_COMPONENT(ProjectileMgr, SingletonComponent<ProjectileMgr>, FIELDS())

Ref<ProjectileObject> ProjectileMgr::FireProjectile(const FireProjectileInfo& info,
                                                    const DataRef<AnimEvent>& animEvent,
                                                    const DataRef<ProjectileData>& _isFromToolData) {
    if (!DataFiles::IsFileName(info.sProjectileName)) return nullptr;
    // Only an order from the tool uses the data passed in; for others it is ignored, so they may
    // pass nullptr.
    const DataRef<ProjectileData> data =
        info.isFromTool ? _isFromToolData : Helper_Projectile::FindDesign(info.sProjectileName);
    const Ref<ProjectileObject> projectile = data ? FireProjectile_Impl(info, animEvent, data) : nullptr;
    // Copies follow only a first shot that succeeded. They do not come back through here, so a
    // copy starts no volley of its own.
    if (projectile && duplicator) duplicator->Insert(info, animEvent, data);
    return projectile;
}

Ref<ProjectileObject> ProjectileMgr::FireProjectile_Impl(const FireProjectileInfo& info,
                                                         const DataRef<AnimEvent>& animEvent,
                                                         const DataRef<ProjectileData>& data) {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    // Having no stage does not stop a shot; a stage that is not playing does.
    if (stage && !stage->IsPlaying()) return nullptr;

    const Ref<ProjectileObject> projectile = ResourceMgr::Instance()->LoadProjectile(info.sProjectileName);
    if (projectile && projectile->Init(data, animEvent, info)) {
        projectile->GetObject()->SetParent(ProjectileContainerTR());
        projectile->GetObject()->SetActive(true);
        if (AddProjectile(projectile)) return projectile;
    }
    // Reached when loading, Init or adding fails. A loaded object is queued for the pool; null is
    // ignored.
    RemoveProjectile(projectile);
    return nullptr;
}

void ProjectileMgr::FireProjectile_for_duplicator(const FireProjectileInfo& info,
                                                  const DataRef<AnimEvent>& animEvent,
                                                  const DataRef<ProjectileData>& data) {
    FireProjectile_Impl(info, animEvent, data);
}

bool ProjectileMgr::FirePassiveProj(const Ref<Actor>& owner, const Ref<Actor>& target,
                                    const Shared<ActorSkillData>& fired_skill_data, float prevDmg) {
    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const Shared<AttackInfoSkill> attack =
        pools->LoadAttackInfoSkill(AttackSource::Once(owner), {target}, fired_skill_data, true);
    // Nothing to fire still counts as done; the result is true on every path.
    if (!attack) return true;
    AttackProcessor::InitValidTargetCount(*attack, true);
    attack->_prevDmg = prevDmg;

    FireProjectileInfo order;
    FireProjectileInfo::SetInfo_Skill_Default(*attack, target, order);
    order.sProjectileName = fired_skill_data->GetStringParam();
    if (order.sProjectileName.empty()) order.sProjectileName = "projectile_arrow_normal";
    order.eAttackType = AttackType::AutoSkill;
    if (!FireProjectile(order, nullptr, nullptr)) {
        Helper_Projectile::LogFailedFire(owner, order.sProjectileName);
        // Without a projectile the skill strikes at once, so the passive is not lost.
        AttackProcessor::ExecuteSkillAttack(attack, target, fired_skill_data, false, false);
    }
    // Follows both outcomes, so the attack loaded above is given back either way.
    pools->UnloadAttackInfoSkill(attack);
    return true;
}

bool ProjectileMgr::FireTargetGuideProj(const Ref<Actor>& target, const std::vector<Ref<Actor>>& attackers) {
    const std::string name = "target_guide";
    // The design is made in code on first use and has to be registered before the loop, because
    // FireProjectile looks it up by name.
    if (!ProjectileIntegratedDataLoader::GetProjData(name)) {
        ProjectileData design;
        design.info.fFlySpeed = 10;
        design.eFlyType = PROJECTILE_FLY_TYPE::BEZIER;
        ProjectileIntegratedDataLoader::AddProjData(name, design);
    }

    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    for (const Ref<Actor>& attacker : attackers) {
        if (!Stands(attacker)) continue;
        const Shared<AttackInfoNormal> attack = pools->LoadAttackInfoNormal(AttackSource::Once(attacker));
        if (!attack) continue;
        FireProjectileInfo order;
        FireProjectileInfo::SetInfo_Normal(*attack, target, order);
        order.sProjectileName = name;
        order.eAttackType = AttackType::Empty;
        FireProjectile(order, nullptr, nullptr);
        pools->UnloadAttackInfoNormal(attack);
    }
    return true;
}

bool ProjectileMgr::AddProjectile(const Ref<ProjectileObject>& projectile) {
    if (std::ranges::count(_projectileList, projectile) > 0) return false;
    _projectileList.push_back(projectile);
    projectile->StartFSM(1);
    return true;
}

// Taken by value: UpdateProjectileMgr passes an element of _projectileList, which the erase below
// would change under a reference.
void ProjectileMgr::RemoveProjectile(Ref<ProjectileObject> projectile) {
    if (!projectile) return;
    std::erase(_projectileList, projectile);
    // Queued once only, or the same object would go to the pool twice.
    if (std::ranges::count(_projectileRemoveList, projectile) == 0)
        _projectileRemoveList.push_back(projectile);
}

void ProjectileMgr::UpdateProjectileMgr(float dt) {
    _isStepping = true;
    // The count is fixed first, so projectiles added during the step wait for the next: with 3 in
    // the list and 1 added, 3 are stepped. Taking the smaller size keeps the index valid if the
    // list shrinks.
    const size_t count = _projectileList.size();
    for (size_t i = 0; i < std::min(count, _projectileList.size()) && !_releasesAfterStep; ++i) {
        // Held by copy, since a step can change the list.
        const Ref<ProjectileObject> projectile = _projectileList[i];
        if (projectile) Log::Guarded("the step of a projectile", [&] { projectile->UpdateProjectile(dt); });
    }
    _isStepping = false;
    // The flag is cleared as it is read, and the release can run now that _isStepping is false.
    if (std::exchange(_releasesAfterStep, false)) return ReleaseProjectileAll();

    // Empty entries go first because the loop below calls IsAlive on what is left. It runs
    // backwards, as RemoveProjectile erases the entry and shifts only those after it, which have
    // been looked at.
    std::erase(_projectileList, nullptr);
    for (size_t i = _projectileList.size(); i-- > 0;)
        if (!_projectileList[i]->IsAlive()) RemoveProjectile(_projectileList[i]);
    RemoveProjectileList();
}

void ProjectileMgr::RemoveProjectileList() {
    if (IsQuitting()) return;
    for (const Ref<ProjectileObject>& projectile : _projectileRemoveList) {
        if (ObjectPoolMgr::IsQuitting()) break;
        if (projectile) ObjectPoolMgr::Instance()->RemoveInstance(projectile->GetObject());
    }
    _projectileRemoveList.clear();
}

void ProjectileMgr::ReleaseProjectileAll() {
    if (_isStepping) {
        _releasesAfterStep = true;
        return;
    }
    // Otherwise a waiting volley would go on firing copies after the release.
    if (duplicator) duplicator->StopAllRoutines();
    // The list is emptied into a temporary, because RemoveProjectile erases from _projectileList
    // during the loop.
    for (const Ref<ProjectileObject>& projectile : std::exchange(_projectileList, {}))
        RemoveProjectile(projectile);
    RemoveProjectileList();
}

bool ProjectileMgr::IsHaveProjectile(const Ref<Actor>& shooter) const {
    // Copies already in flight count too; those still waiting in the duplicator do not.
    return shooter && std::ranges::any_of(_projectileList, [&](const Ref<ProjectileObject>& projectile) {
               return projectile && projectile->_fireInfo.Shooter == shooter;
           });
}

Ref<SceneObject> ProjectileMgr::ProjectileContainerTR() {
    if (!_ProjectileContainerTR) _ProjectileContainerTR = SceneObject::Create("ProjectileContainer");
    return _ProjectileContainerTR;
}

bool ProjectileMgr::InitInstance() {
    _projectileList.clear();
    _projectileRemoveList.clear();
    duplicator = GetObject()->AddComponent<ProjectileDuplicator>();
    duplicator->SetFireProjectileFunction(Bind<&ProjectileMgr::FireProjectile_for_duplicator>(this));
    BattleHandle::eventFinishBattle.Add(Bind<&ProjectileMgr::OnFinishBattle>(this));
    GameMgr::eventChangeSceneBegin.Add(Bind<&ProjectileMgr::ReleaseProjectileAll>(this));
    ObjectPoolMgr::eventClearObjectPool.Add(Bind<&ProjectileMgr::ReleaseProjectileAll>(this));
    return true;
}

void ProjectileMgr::ReleaseInstance() {
    BattleHandle::eventFinishBattle.Remove(Bind<&ProjectileMgr::OnFinishBattle>(this));
    GameMgr::eventChangeSceneBegin.Remove(Bind<&ProjectileMgr::ReleaseProjectileAll>(this));
    ObjectPoolMgr::eventClearObjectPool.Remove(Bind<&ProjectileMgr::ReleaseProjectileAll>(this));
    // Stops the duplicator's routines, so it comes before the duplicator is destroyed.
    ReleaseProjectileAll();
    // Clears what RemoveProjectileList leaves queued when the manager is quitting.
    _projectileList.clear();
    _projectileRemoveList.clear();
    Destroy(duplicator);
    Destroy(_ProjectileContainerTR);
}
