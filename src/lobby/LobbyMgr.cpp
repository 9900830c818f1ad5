#include "lobby/LobbyMgr.h"

#include <utility>

#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/GameConst.h"
#include "data/GameDB.h"
#include "engine/space/Quality.h"
#include "lobby/Lobby.h"
#include "lobby/bar/LobbyUI.h"
#include "lobby/heroes/LobbyActor.h"
#include "lobby/heroes/LobbyExtendAreaBase.h"
#include "net/QWNetworkMgr.h"
#include "ui/Helper_UI.h"

// End for the views of the lobby itself. Where no stage has registered, nothing is behind the window.
static LobbyExtendAreaType StageOf(LobbyViewType view) {
    switch (view) {
        case LobbyViewType::Default_Window: return LobbyExtendAreaType::Default_Lite;
        case LobbyViewType::CombatPrepare: return LobbyExtendAreaType::CombatPrepare;
        case LobbyViewType::Dictionary: return LobbyExtendAreaType::Dictionary;
        case LobbyViewType::ActorInfo: return LobbyExtendAreaType::ActorInfo;
        case LobbyViewType::Temple: return LobbyExtendAreaType::Temple;
        case LobbyViewType::BuyActor: return LobbyExtendAreaType::BuyActor;
        case LobbyViewType::CombatExplorePrepare: return LobbyExtendAreaType::CombatExplorePrepare;
        default: return LobbyExtendAreaType::End;
    }
}

void LobbyMgr::SetCurLobby(const Ref<Lobby>& lobby) {
    if (lobby == _curLobby) return;
    _curLobby = lobby;
    if (lobby) return SetLobbyView(LobbyViewType::Default, 0);
    _preLobbyViewType = std::exchange(_curLobbyViewType, LobbyViewType::None);
}

bool LobbyMgr::IsInLobby() { return *_exists && Instance()->IsLoadedLobby(); }

// ---- Views ----

void LobbyMgr::SetLobbyView(LobbyViewType type, int32_t iForceupdate) {
    if (type == LobbyViewType::None && iForceupdate == 0) return;
    if (type == _curLobbyViewType) return;
    _preLobbyViewType = std::exchange(_curLobbyViewType, type);
    ShowView(_preLobbyViewType, false);
    ShowView(_curLobbyViewType, true);
}

void LobbyMgr::ShowView(LobbyViewType type, bool on) {
    if (type == LobbyViewType::None || type == LobbyViewType::Default)
        ShowDefaultView(on);
    else if (type == LobbyViewType::Default_FixedCamera)
        ShowFixedCameraView(on);
    else
        ShowStage(StageOf(type), on);
}

void LobbyMgr::ShowDefaultView(bool on) {
    Helper_UI::SetActive(_curLobby, on);
    if (on && _curLobby) _curLobby->SetFixedCamera(false);
    if (curLobbyUI) curLobbyUI->Show(on);
    if (on) Quality::SetShadowDistance(GameDB::shadowDistance_lobby);
}

void LobbyMgr::ShowFixedCameraView(bool on) {
    Helper_UI::SetActive(_curLobby, on);
    if (on && _curLobby) {
        _curLobby->SetFixedCamera(true);
        _curLobby->ApplyDefaultPos();
        // In this view no interface comes up that would let the touches in.
        if (curLobbyUI && !curLobbyUI->IsShowingLoadingImg()) _curLobby->AllowTouches();
    }
    if (curLobbyUI) curLobbyUI->Show(false);
}

void LobbyMgr::ShowStage(LobbyExtendAreaType type, bool on) {
    const Ref<LobbyExtendAreaBase> stage = GetExtendArea(type);
    if (!stage) return;
    if (!on) stage->Clear();
    stage->GetObject()->SetActive(on);
    if (on) stage->Init();
}

void LobbyMgr::RevertToPreviousLobbyView() { SetLobbyView(_preLobbyViewType, 0); }

Ref<LobbyExtendAreaBase> LobbyMgr::GetExtendArea(LobbyExtendAreaType type) const {
    const auto index = static_cast<size_t>(type);
    return index < _extendAreaArray.size() ? _extendAreaArray[index] : nullptr;
}

void LobbyMgr::SetExtendArea(LobbyExtendAreaType type, const Ref<LobbyExtendAreaBase>& stage) {
    const auto index = static_cast<size_t>(type);
    if (index < _extendAreaArray.size()) _extendAreaArray[index] = stage;
}

bool LobbyMgr::IsExtendAreaShown(LobbyExtendAreaType type) const {
    return StageOf(_curLobbyViewType) == type;
}

void LobbyMgr::MoveDefaultLobbyView(LobbyViewMoveType direction) {
    if (_curLobbyViewType == LobbyViewType::Default) eventMoveDefaultLobbyView.Raise(direction);
}

void LobbyMgr::MoveHeroDungeon() { eventMoveHeroDungeon.Raise(); }

void LobbyMgr::SetEventMoveLobbyView() { eventMoveLobbyView.Raise(); }

// ---- Scene changes ----

void LobbyMgr::OnChangeSceneBegin() {
    IncLobbyActorDontDestroy();
    if (_curLobby) _curLobby->ClearActorSlot();
    _preLobbyViewType = LobbyViewType::None;
}

void LobbyMgr::IncLobbyActorDontDestroy() {
    if (!_curLobby) return;
    for (const Ref<LobbyActor>& hero : _curLobby->GetLobbyActorList())
        if (hero) hero->IncItemAndModelDontDestroy(_dontDestroyActorRes);
}

void LobbyMgr::DecLobbyActorDontDestroy() {
    for (const Shared<PoolObjectData>& entry : std::exchange(_dontDestroyActorRes, {}))
        if (entry->isDontDestroyPool()) entry->IncreaseDontDestroyCache(-1);
}

// ---- Login and life ----

// The reply came before the prologue, and only now it shows whether it can be used.
void LobbyMgr::LoginToLobby() try { QWNetworkMgr::Instance()->ProcessLogin(_accoutLoginInfo); } catch (...) {
    Log::CurrentException("the reply to login");
    QWNetworkMgr::Instance()->OnUnusableReply();
}

void LobbyMgr::SetBeginnerLastChapterID(int32_t id) {
    _beginnerLastChapterID = id - GameConst::BEGINNER_LAST_CHAPTER_ID;
}

bool LobbyMgr::InitInstance() {
    ShowChapterNavi = true;
    *_exists = true;
    GameMgr::eventChangeSceneBegin.Add(Bind<&LobbyMgr::OnChangeSceneBegin>(this));
    // The pools may hear of the change first, and would take the models before they are pinned.
    ObjectPoolMgr::eventClearObjectPool.Add(Bind<&LobbyMgr::OnChangeSceneBegin>(this));
    return true;
}

void LobbyMgr::ReleaseInstance() {
    *_exists = false;
    GameMgr::eventChangeSceneBegin.Remove(Bind<&LobbyMgr::OnChangeSceneBegin>(this));
    ObjectPoolMgr::eventClearObjectPool.Remove(Bind<&LobbyMgr::OnChangeSceneBegin>(this));
    _curLobbyViewType = _preLobbyViewType = LobbyViewType::None;
}
