// The loads of what the interface shows over and about a unit.

#include "assets/ResourcePool.h"
#include "battle/actor/Actor.h"
#include "battle/hud/ActorAbilityIcon.h"
#include "battle/hud/ActorDialog.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/hud/ActorInfluence.h"

Ref<ActorHPBar> ResourceMgr::LoadActorHPBar() {
    return Take<ActorHPBar>(PoolObjType::ActorComponent, AssetBundleType::ActorComponent, "ActorHPBar",
                            {.active = true});
}

// Clear runs before the bar returns to the pool, so the next unit does not start with what this
// one left.
void ResourceMgr::UnloadActorHPBar(const Ref<ActorHPBar>& bar) { GiveBack(bar, &ActorHPBar::Clear); }

Ref<ActorDialog> ResourceMgr::LoadActorDialog() {
    // Passes no options, unlike the HP bar, so activation follows the defaults of Taking.
    return Take<ActorDialog>(PoolObjType::ActorComponent, AssetBundleType::ActorComponent, "ActorDialog");
}

void ResourceMgr::UnloadActorDialog(const Ref<ActorDialog>& dialog) { GiveBack(dialog); }

Ref<ActorAbilityIcon> ResourceMgr::LoadActorAbilityIcon(const Ref<SceneObject>& parent) {
    // Handed over inactive: the caller sets the icon up under its parent and then switches it on.
    return Take<ActorAbilityIcon>(PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "ActorAbilityIcon",
                                  {.active = false, .parent = parent});
}

void ResourceMgr::UnloadActorAbilityIcon(const Ref<ActorAbilityIcon>& icon) {
    // Clear comes first, while the icon still belongs to this caller.
    GiveBack(icon, &ActorAbilityIcon::Clear);
}

// ---- Floating texts ----

Ref<ActorInfluence> ResourceMgr::LoadInfluence(const std::string& file) {
    // Every floating text passes through here. An empty file name means there is nothing to show
    // and gives null without asking the pool.
    if (file.empty()) return nullptr;
    return Take<ActorInfluence>(PoolObjType::ActorComponent, AssetBundleType::ActorComponent, file);
}

Ref<ActorInfluence> ResourceMgr::LoadActorInfluence(HitType type, const Ref<Actor>& owner) {
    // Only a normal hit on an enemy takes the enemy file; a Heal on the same enemy uses the file
    // for Heal. The owner is read only when the type is Normal, so it must not be null for such
    // hits.
    const bool isOnEnemy = type == HitType::Normal && owner->isEnemyType();
    return LoadInfluence(isOnEnemy ? GetEnemyHitInfluenceFilenmae() : GetActorInfluenceFilename(type));
}

Ref<ActorInfluence> ResourceMgr::LoadAffectInfluence(const Ref<Actor>&) {
    // The file does not depend on the actor, so every unit shows the same prefab.
    return LoadInfluence(GetAffectInfluenceFilename());
}

Ref<ActorInfluence> ResourceMgr::LoadBreakfluence(const Ref<Actor>&) {
    return LoadInfluence(GetBreakDownfluenceFilename());
}

Ref<ActorInfluence> ResourceMgr::LoadFireSkillInfluence() {
    return LoadInfluence(GetFireSkillInfluenceFilename());
}

Ref<ActorInfluence> ResourceMgr::LoadIncreaseInfluence() {
    // An increase borrows the heal text, so a change to the file for Heal changes both.
    return LoadInfluence(GetActorInfluenceFilename(HitType::Heal));
}

// Takes back the texts of all five loads above, whichever file they came from.
void ResourceMgr::UnloadActorInfluence(const Ref<ActorInfluence>& influence) { GiveBack(influence); }
