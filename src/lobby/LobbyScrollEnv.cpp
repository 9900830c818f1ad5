#include "lobby/LobbyScrollEnv.h"

#include <utility>

#include "assets/CacheMgr.h"
#include "battle/flow/BattleActorData.h"
#include "battle/flow/BattleDataMgr.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/platform/Input.h"
#include "engine/space/RayCast.h"
#include "engine/world/Transform.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMenuObject.h"
#include "lobby/LobbyMgr.h"
#include "lobby/LobbyScrollCamera.h"
#include "lobby/heroes/LobbyActor.h"
#include "net/ServerTime.h"
#include "presentation/scenery/EnvScroll.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/TeamMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/TouchEvent.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LobbyScrollEnv, Component,
                   FIELDS(leftTopTransform, rightBottomTransform, lobbyActorList, _dayEnv, _nightEnv,
                          nameBoardPosY))

void LobbyScrollEnv::OnCreate() {
    _teamChanges.Add(TeamMgr::eventChangedBattleTeamMember,
                     Bind<&LobbyScrollEnv::OnChangedBattleTeamMember>(this));
    _teamChanges.Add(TeamMgr::eventChangedBattleTeamIndex,
                     Bind<&LobbyScrollEnv::OnChangedBattleTeamIndex>(this));
}

void LobbyScrollEnv::OnEnable() {
    interactive = _canTap = false;
    for (auto* event : {&TouchEvent::eventBegin[0], &TouchEvent::eventMove[0], &TouchEvent::eventEnd[0]})
        Listen(*event, Bind<&LobbyScrollEnv::OnTouchEvent>(this));
    Listen(TouchEvent::eventClick, Bind<&LobbyScrollEnv::OnClickEvent>(this));
    Listen(UIMgr::eventClosedLastWindow, Bind<&LobbyScrollEnv::OnClosedLastWindow>(this));
}

void LobbyScrollEnv::OnDestroy() {
    if (LobbyMgr::Exists()) LobbyMgr::Instance()->DecLobbyActorDontDestroy();
    ClearActorSlot();
}

void LobbyScrollEnv::Init(const Ref<Lobby>& lobby) {
    envScroll = GetComponent<EnvScroll>();
    bool& isNight = ServerTime::Instance()->_isLobbyNight;
    if (GameMgr::Instance()->_NoNightLobby) isNight = false;
    _lobbyCamera = lobby ? lobby->lobbyCamera : nullptr;
    if (lobby) {
        Helper_UI::SetActive(_nightEnv, isNight);
        Helper_UI::SetActive(_dayEnv, !isNight);
    }
    if (_lobbyCamera) _lobbyCamera->Init(this);
    ReflashLobbyActorListExceptOnEable(true);
}

void LobbyScrollEnv::Clear() {
    if (_lobbyCamera) _lobbyCamera->Clear();
    _curTouchType = LobbyEnvTouchType::None;
    _lobbyCamera = nullptr;
    ClearActorSlot();
}

// ---- Heroes ----

void LobbyScrollEnv::ReflashLobbyActorListExceptOnEable(bool force) {
    if (_changedBattleMemberData || *forceMemberUpdate || force) {
        CacheMgr::Instance()->ClearAllDontDestroyCache(true);
        _changedBattleMemberData = *forceMemberUpdate = false;
        ClearActorSlot();
        int32_t slot = 0;
        for (const Shared<ActorData>& hero : TeamMgr::Instance()->GetCurTeamActors())
            UpdateLobbyActor(slot++, hero);
    }
    ObjectPoolMgr::Instance()->SetOverflowSmallUpperLimit(true);
}

void LobbyScrollEnv::LoadLobbyActorList(const std::vector<BattleActorData>& entries) {
    ClearActorSlot();
    for (const BattleActorData& entry : entries) UpdateLobbyActor(entry.slotIndex, entry);
}

void LobbyScrollEnv::UpdateLobbyActor(int32_t slot, const Shared<ActorData>& hero) {
    const Ref<LobbyActor> actor = SlotAt(slot);
    if (!actor) return;
    if (!hero) return actor->Clear();
    if (actor->loadedActorID() == hero->actorID()) return;
    if (actor->InitSync(hero->actorScript(), hero->actorLevel(), hero->actorSerialID(), nullptr))
        ShowName(*actor);
}

void LobbyScrollEnv::UpdateLobbyActor(int32_t slot, const BattleActorData& entry) {
    const Ref<LobbyActor> actor = SlotAt(slot);
    if (!actor || actor->loadedActorID() == entry.actorID) return;
    if (actor->InitSync(entry.actorID, entry.actorLevel, entry.actorSerial, nullptr, false, false))
        ShowName(*actor);
}

Ref<LobbyActor> LobbyScrollEnv::SlotAt(int32_t slot) const {
    const auto index = static_cast<size_t>(slot);
    return index < lobbyActorList.size() ? lobbyActorList[index] : nullptr;
}

void LobbyScrollEnv::ShowName(LobbyActor& hero) const {
    if (nameBoardPosY != 0) hero.LoadNameBoard(1, nameBoardPosY, 0);
}

void LobbyScrollEnv::ClearActorSlot() {
    for (const Ref<LobbyActor>& actor : lobbyActorList)
        if (actor) actor->Clear();
}

// Nobody announces it when two heroes change places.
bool LobbyScrollEnv::ShowsCurrentTeam() const {
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    for (size_t slot = 0; slot < lobbyActorList.size(); ++slot) {
        const int32_t wanted = slot < team.size() ? team[slot]->actorID() : 0;
        if (lobbyActorList[slot] && lobbyActorList[slot]->loadedActorID() != wanted) return false;
    }
    return true;
}

void LobbyScrollEnv::OnClosedLastWindow() {
    if (!ShowsCurrentTeam()) _changedBattleMemberData = true;
    for (const Ref<LobbyActor>& actor : lobbyActorList)
        if (actor) actor->ResetRot();
    ReflashLobbyActorListExceptOnEable(false);
    BattleDataMgr::Instance()->ClearBattleHandle();
}

// ---- Camera and touch ----

void LobbyScrollEnv::ApplyDefaultPos() {
    if (_lobbyCamera) _lobbyCamera->ApplyDefaultPos();
}

bool LobbyScrollEnv::IsPointerOverUI() {
    return UIMgr::Instance()->IsActiveWindow() || TouchEvent::IsPointerOverUI();
}

bool LobbyScrollEnv::IsLobbyMenuObject(const Ref<SceneObject>& object) {
    return object && object->tag == LobbyMenuObject::TAG_LOBBY_MENU;
}

Ref<SceneObject> LobbyScrollEnv::Pick(float x, float y) const {
    return RayCast::Nearest(_lobbyCamera->ScreenPointToRay({x, y, 0})).GetObject();
}

void LobbyScrollEnv::OnTouchEvent(TouchPhase phase, int32_t id, float curX, float curY, float distX, float) {
    if (id != 0 || !interactive || !_lobbyCamera) return;
    if (phase == TouchPhase::Began)
        BeginTouch(curX, curY);
    else if (phase == TouchPhase::Ended)
        EndTouch();
    else if (phase == TouchPhase::Moved && _curTouchType != LobbyEnvTouchType::None)
        _lobbyCamera->GetTransform().SetPosition(_touchStartCameraPos -
                                                 Vector3(_lobbyCamera->moveDelta * distX, 0, 0));
}

void LobbyScrollEnv::BeginTouch(float x, float y) {
    _canTap = !IsPointerOverUI();
    if (!_canTap || _isFixedCamera) return;
    _canTap = !_lobbyCamera->IsRunning();
    _touchStartCameraPos = _lobbyCamera->GetTransform().GetPosition();
    const Ref<SceneObject> hit = Pick(x, y);
    if (IsLobbyMenuObject(hit) && _canTap) {
        if (_selectedMenuObject) _selectedMenuObject->Clear();
        _selectedMenuObject = hit->GetComponent<LobbyMenuObject>();
        if (!_selectedMenuObject) return;
        _curTouchType = LobbyEnvTouchType::Menu;
        _selectedMenuObject->OnPushMenu();
    } else {
        _curTouchType = LobbyEnvTouchType::Background;
    }
    _lobbyCamera->SetDragging(true);
}

// A pressed menu object stays selected for the click that may follow.
void LobbyScrollEnv::EndTouch() {
    const LobbyEnvTouchType type = std::exchange(_curTouchType, LobbyEnvTouchType::None);
    if (type == LobbyEnvTouchType::None) return;
    if (type == LobbyEnvTouchType::Background) _selectedMenuObject = nullptr;
    if (_selectedMenuObject) _selectedMenuObject->Clear();
    if (_lobbyCamera) _lobbyCamera->SetDragging(false);
}

// A finger that the window has lost ends without an event.
void LobbyScrollEnv::OnLateUpdate() {
    if (!Input::IsButtonHeld(0)) EndTouch();
}

void LobbyScrollEnv::OnClickEvent(int32_t id, float curX, float curY) {
    if (!interactive || !_lobbyCamera || (id == 0 && !_canTap) || IsPointerOverUI() ||
        !TutorialMgr::Instance()->IsCanClickLobbyActor())
        return;
    const Ref<SceneObject> hit = Pick(curX, curY);
    if (!hit) return;
    if (_selectedMenuObject && IsLobbyMenuObject(hit)) {
        if (_isFixedCamera) return;
        const Ref<LobbyMenuObject> pressed = std::exchange(_selectedMenuObject, nullptr);
        if (hit->GetComponent<LobbyMenuObject>() == pressed) pressed->OnClickMenu();
        return;
    }
    for (const Ref<LobbyActor>& actor : lobbyActorList)
        if (actor && actor->modelTarget == hit) return actor->TryClickAction();
}
