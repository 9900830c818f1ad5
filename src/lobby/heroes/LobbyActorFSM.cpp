/*
 * Gives an actor its behaviour outside battle: on entry the idle and battle states set curState
 * and start an animation, and while they run they pass time to the idle hook or move the actor.
 * One instance of each state serves all actors, so what differs between them is kept on the owner.
 * A click selects the hero, opens the fitting window and hands over to the focused idle, the state
 * in which turning is on.
 */
#include "lobby/heroes/LobbyActorFSM.h"

#include <algorithm>

#include "data/GameDB.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Transform.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyActor.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "ui/windows/UIMgr.h"

// The fixed model is tested too, because PlayAni works on it.
static bool IsShopkeeperModel(const LobbyActor& owner) { return owner._fixedModel && owner.IsShopNpc(); }

void LobbyActorFSM_Idle::Enter(LobbyActor& owner) {
    owner.curState = LobbyActorStateType::Idle;
    owner.PlayAnimation(ANIM_STATE::IDLE_LOBBY_1, 1, 0);
}

void LobbyActorFSM_Idle::Execute(LobbyActor& owner, float deltaTime) { owner.OnProcessing_Idle(deltaTime); }

void LobbyActorFSM_Idle2::Enter(LobbyActor& owner) {
    owner.rotationAction = true;
    // Sounds only when coming from an idle; while curState is still Click, entering again is
    // silent.
    if (owner.curState == LobbyActorStateType::Idle)
        SoundMgr::Instance()->PlayUISound(UISoundType::Focus_Actor);
    owner.curState = LobbyActorStateType::Idle;
    if (!IsShopkeeperModel(owner)) return owner.PlayAnimation(ANIM_STATE::IDLE_LOBBY_2, 1, 0);
    owner.GetObject()->SetActive(true);
    owner.PlayAni("IDLE_LOBBY_2");
}

void LobbyActorFSM_Idle2::Execute(LobbyActor& owner, float deltaTime) { owner.OnProcessing_Idle(deltaTime); }

void LobbyActorFSM_Idle2::Exit(LobbyActor& owner) {
    if (IsShopkeeperModel(owner)) owner.PlayAni("IDLE_LOBBY_1");
    owner.rotationAction = false;
}

void LobbyActorFSM_Click::Enter(LobbyActor& owner) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(owner.actorSerial);
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    const Ref<UIMgr> windows = UIMgr::Instance();
    // With the hero window already open, the tap only moves its focus to this hero. Enter then
    // ends without a change of state, which is left to Execute.
    if (const Ref<HeroInfoWindow> window = ActorDataMgr::Instance()->actorInfoWindow;
        hero && window && window->isVisible()) {
        windows->CloseOpenSubWindow(nullptr, true);
        return window->FocusActor(&owner);
    }
    lobby->SetCurActor(&owner);
    if (hero) {
        ActorDataMgr::Instance()->SetSelectedActorData(hero);
        windows->iOpenWindow(WindowType::actorInfo, true);
    }
    if (owner.IsShopNpc()) {
        windows->CloseOpenSubWindow(nullptr, true);
        windows->OpenWindow(WindowType::shop);
    }
    owner.ChangeState(LobbyActorFSM_Idle2::Instance());
    // Must follow ChangeState, because entering the focused idle sets curState to Idle.
    owner.curState = LobbyActorStateType::Click;
    lobby->SetLobbyCamera(&owner, Lobby::LobbyCameraType::Zoom);
}

void LobbyActorFSM_Click::Execute(LobbyActor& owner, float) {
    owner.ChangeState(LobbyActorFSM_Idle2::Instance());
}

void LobbyActorFSM_PrepareBattle::Enter(LobbyActor& owner) {
    owner.curState = LobbyActorStateType::PrepareBattle;
    owner.PlayAnimation(ANIM_STATE::IDLE, 1, 0.2f);
}

void LobbyActorFSM_EnterBattle::Enter(LobbyActor& owner) {
    owner.curState = LobbyActorStateType::EnterBattle;
    owner.PlayAnimation(ANIM_STATE::RUN, GameDB::ActorMoveSpeed, 0.2f);
}

void LobbyActorFSM_EnterBattle::Execute(LobbyActor& owner, float deltaTime) {
    constexpr float longestFrame = 0.5f;  // the battle loads meanwhile
    const Ref<SceneObject> model = owner.modelTransform();
    if (!model) return;
    // A long frame counts as half a second at most: after a stall of 2 s the hero advances by 0.5
    // times the speed, not 2, and does not leap ahead.
    const float way = std::min(deltaTime, longestFrame) * GameDB::FixedNextBattleFieldMoveSpeed;
    Transform& place = owner.actorTransform();
    place.SetPosition(place.GetPosition() + model->GetTransform().GetForward() * way);
}
