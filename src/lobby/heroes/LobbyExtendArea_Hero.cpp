#include "lobby/heroes/LobbyExtendArea_Hero.h"

#include "assets/ResourceMgr.h"
#include "engine/platform/Log.h"
#include "lobby/heroes/LobbyActorKinds.h"

DESCRIBE_COMPONENT(LobbyExtendArea_ActorInfo, LobbyExtendAreaBase, FIELDS(lobbyActor))
DESCRIBE_COMPONENT(LobbyExtendArea_BuyActor, LobbyExtendAreaBase, FIELDS(lobbyActor))
DESCRIBE_COMPONENT(LobbyExtendArea_Dictionary, LobbyExtendAreaBase, FIELDS(lobbyActor))

void LobbyExtendArea_ActorInfo::LoadActor(const DataRef<GDS_Actor>& row, int32_t level) {
    if (!lobbyActor) return;
    UnloadActor();
    _actor_Script = row;
    _hero_lv = level;
    StartRoutine(ILoadActor());
}

Routine LobbyExtendArea_ActorInfo::ILoadActor() {
    StartLoad();
    while (IsASyncLoading() || (fTryReload && _actor_Script)) {
        co_await WaitSeconds(0.1f);
        if (!fTryReload || !_actor_Script) continue;
        fTryReload = false;
        lobbyActor->Clear();
        StartLoad();
    }
}

void LobbyExtendArea_ActorInfo::StartLoad() {
    ++ASyncCounter;
    lobbyActor->Init(_actor_Script, _hero_lv, 0,
                     Bind<&LobbyExtendArea_ActorInfo::OnActorModelLoadComplete>(this), false, false,
                     Sequence++);
}

void LobbyExtendArea_ActorInfo::OnActorModelLoadComplete(Ref<LobbyActor> hero) {
    --ASyncCounter;
    if (hero->TryReLoad) fTryReload = true;
}

void LobbyExtendArea_ActorInfo::UnloadActor() {
    fTryReload = false;
    StopAllRoutines();
    _actor_Script = nullptr;
    _hero_lv = 1;
    if (lobbyActor) lobbyActor->Clear();
}

void LobbyExtendArea_BuyActor::LoadEnvironment(Ref<SceneObject>& env) {
    env = ResourceMgr::Instance()->LoadEnvironment_Lobby(LobbyEnvType::BuyActor);
    if (!env) Log::Info("*************** shop env is null");
}

void LobbyExtendArea_BuyActor::LoadActor(const DataRef<GDS_Actor>& row, int32_t actorLevel, int32_t) {
    if (lobbyActor) lobbyActor->Init(row, actorLevel, 0, nullptr, false, false, 1);
}

void LobbyExtendArea_BuyActor::UnloadActor() {
    if (lobbyActor) lobbyActor->Clear();
}

void LobbyExtendArea_Dictionary::LoadEnvironment(Ref<SceneObject>& env) {
    env = ResourceMgr::Instance()->LoadEnvironment_Lobby(LobbyEnvType::Dictionary);
}

void LobbyExtendArea_Dictionary::LoadActor(const DataRef<GDS_Actor>& row) {
    if (lobbyActor) lobbyActor->Init(row, 1, 0, nullptr, false, false, 1);
}

void LobbyExtendArea_Dictionary::UnloadActor() {
    if (lobbyActor) lobbyActor->Clear();
}
