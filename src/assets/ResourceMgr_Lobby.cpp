/*
 * Supplies the lobby with name boards, the combat preparation area and the top menu, drawing on
 * the same pools and bundles as the battle loads. Each load is a single call to Take and may
 * return null; its unload returns the copy through GiveBack.
 */
#include "assets/ResourcePool.h"
#include "lobby/bar/TopMenuBar.h"
#include "lobby/heroes/ActorNameBoard.h"
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"

// The loads that answer a piece of the lobby.

Ref<ActorNameBoard> ResourceMgr::LoadActorNameBoard() {
    return Take<ActorNameBoard>(PoolObjType::ActorComponent, AssetBundleType::ActorComponent,
                                "ActorNameBoard", {.active = true});
}

void ResourceMgr::UnloadActorNameBoard(const Ref<ActorNameBoard>& board) { GiveBack(board); }

Ref<LobbyExtendArea_CombatPrepare> ResourceMgr::LoadCombatPrepareArea(const Ref<SceneObject>& parent) {
    // Arrives inactive under the given parent, so the caller can fill it before showing it and
    // must activate it itself.
    return Take<LobbyExtendArea_CombatPrepare>(PoolObjType::BattleUI, AssetBundleType::UI_Battle,
                                               "CombatPrepareArea", {.active = false, .parent = parent});
}

void ResourceMgr::UnloadCombatPrepareArea(const Ref<LobbyExtendArea_CombatPrepare>& area) {
    // Clear is named through the base class; std::invoke accepts a base member for the derived
    // area.
    GiveBack(area, &LobbyExtendAreaBase::Clear);
}

Ref<TopMenuBar> ResourceMgr::LoadTopMenu() {
    return Take<TopMenuBar>(PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "Menu");
}

void ResourceMgr::UnloadMunuUI(const Ref<TopMenuBar>& menu) { GiveBack(menu); }
