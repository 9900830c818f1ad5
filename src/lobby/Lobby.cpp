#include "lobby/Lobby.h"

#include "assets/AssetBundleMgr.h"
#include "core/NotBuilt.h"
#include "core/SceneNameConst.h"
#include "engine/Transform.h"
#include "engine/math/Quaternion.h"
#include "lobby/LobbyActor.h"
#include "lobby/LobbyMgr.h"
#include "lobby/LobbyScrollEnv.h"
#include "net/ServerTime.h"
#include "presentation/SoundMgr.h"
#include "roster/ActorData.h"
#include "store/QWLogger.h"
#include "ui/UIMgr.h"

DESCRIBE_COMPONENT(Lobby, Component, FIELDS(_lobbyEnv))

void Lobby::OnCreate() { LobbyMgr::Instance()->SetCurLobby(this); }

void Lobby::OnStart() {
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::LobbyAlways, {}, SceneNameConst::LOBBY_UI,
                                          true);
    if (_lobbyEnv) _lobbyEnv->Init();
    UIMgr::Instance()->LoadReserveWindow();
    UIMgr::Instance()->PopReservedUIOnLobbyStart();
}

void Lobby::OnDestroy() {
    if (LobbyMgr::IsInLobby() && LobbyMgr::Instance()->curLobby() == this)
        LobbyMgr::Instance()->SetCurLobby(nullptr);
}

void Lobby::OnEndLobbyLoadingImg() {
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::Lobby_Enter);
    ServerTime::Instance()->StartTimer();
}

Ref<LobbyActor> Lobby::FindLobbyActor(const Shared<ActorData>& hero) {
    if (!hero || !_lobbyEnv) return nullptr;
    for (const Ref<LobbyActor>& actor : _lobbyEnv->actors)
        if (actor && actor->actorSerial == hero->actorSerialID()) return actor;
    return nullptr;
}

Ref<LobbyActor> Lobby::FocusToActor(int32_t) { return NotBuilt(); }
void Lobby::SetLobbyCamera(const Ref<LobbyActor>&, LobbyCameraType) { NotBuilt(); }

void Lobby::RefresLobbyActor(const Shared<ActorData>& hero) {
    if (const Ref<LobbyActor> actor = FindLobbyActor(hero)) actor->Init(hero);
}

// The lobby shows none of them.
void Lobby::UpdateActorStat(const Shared<ActorData>&) {}

void Lobby::ResetLocalRot(const Shared<ActorData>& hero) {
    const Ref<LobbyActor> actor = FindLobbyActor(hero);
    if (actor && actor->modelTarget) actor->modelTarget->GetTransform().SetLocalRotation(Quaternion::identity);
}

void Lobby::LoadFirstTutorialStory() { NotBuilt(); }
