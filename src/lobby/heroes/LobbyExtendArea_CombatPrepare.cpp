/*
 * Fills the stage with the current team and keeps it in step with changes to that team. A change
 * clears the actors, copies the team into _actorGroup by slot and starts a routine that requests
 * one model per filled slot. Each answer comes back through OnActorModelLoadComplete, which
 * dresses the hero or queues another try, and the routine runs until no request or retry is left.
 * The battle start is ignored during that time. Taps are cast through the stage's camera and reach
 * a hero only while isTouch is on.
 */
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"

#include <algorithm>
#include <utility>

#include "assets/ResourceMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/space/RayCast.h"
#include "engine/world/Transform.h"
#include "lobby/heroes/LobbyActorFSM.h"
#include "lobby/heroes/LobbyActorKinds.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/TeamMgr.h"
#include "ui/Helper_UI.h"
#include "ui/TouchEvent.h"
#include "ui/boxes/MessageBox.h"
#include "ui/windows/UIMgr.h"

using Stage = LobbyExtendArea_CombatPrepare;

DESCRIBE(ContentData, camera, groupPos)
DESCRIBE_COMPONENT(LobbyExtendArea_CombatPrepare, LobbyExtendAreaBase,
                   FIELDS(orgActorPosGroup, pveContent, pvpContent, nameBoardScale, nameBoardPosY,
                          lobbyActorList, fieldPosList))

// ---- On and off ----

// The set is part of the template.
void Stage::LoadEnvironment(Ref<SceneObject>&) {
    // Without a selected battle, or with a map ID below 1, the environment of map 1 decides the
    // content. The instance stays empty, so the base class has nothing to place or unload.
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    AssetBundleType bundleType{};
    std::string file;
    if (ResourceMgr::Instance()->FindEnvironmentInfo(handle ? std::max(handle->curMapID(), 1) : 1, bundleType,
                                                     file))
        InitContent(bundleType);
}

void Stage::InitContent(AssetBundleType bundleType) {
    // Both cameras go off first, so that one left on by an earlier set-up does not stay active
    // beside the chosen one.
    ResetContentData();
    const ContentData& content = GetContentData(bundleType);
    cameraTarget = content.camera;
    Helper_UI::SetActive(cameraTarget, true);
    if (orgActorPosGroup && content.groupPos)
        orgActorPosGroup->SetLocalPosition(content.groupPos->GetLocalPosition());
}

void Stage::ResetContentData() {
    Helper_UI::SetActive(pveContent.camera, false);
    Helper_UI::SetActive(pvpContent.camera, false);
}

void Stage::InitInstance() {
    _isClearInstance = false;
    _listening.Add(TouchEvent::eventClick, Bind<&Stage::OnClickEvent>(this));
    _listening.Add(MessageBox::eventMessageBoxActive, Bind<&Stage::OnMessageBoxActive>(this));
    _listening.Add(TeamMgr::eventChangedBattleTeamMember, Bind<&Stage::OnChangedBattleTeamMember>(this));
    _listening.Add(TeamMgr::eventChangedBattleTeamIndex, Bind<&Stage::OnChangedBattleTeamIndex>(this));
}

void Stage::ClearInstance() {
    _isClearInstance = true;
    ClearLobbyActor();
    _listening.End();
}

// ---- Loading the team ----

void Stage::LoadBattltTeamActor() {
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    if (_isClearInstance || !GetObject()->IsActive() || (handle && handle->isSendStartBattle())) return;
    // Stops the old routine before the team it reads is replaced. AsyncLoadRequestCount is not
    // reset here, because loads under way still report back and take it down themselves.
    ClearLobbyActor();
    TakeCurrentTeam();
    StartRoutine(_loadRoutine, ILoadBattltTeamActor());
}

void Stage::TakeCurrentTeam() {
    const Shared<TeamMgr> teams = TeamMgr::Instance();
    _actorGroup.actorList.assign(lobbyActorList.size(), {});
    for (const Shared<ActorData>& hero : teams->GetCurTeamActors()) {
        const int32_t slot = teams->GetSlotIndex(teams->GetCurTeamIndex(), hero->actorSerialID());
        // Also guards the index below: a slot outside the list has no actor, and the hero is left
        // out.
        if (!GetLobbyActor(slot)) continue;
        BattleActorData& actor = _actorGroup.actorList[static_cast<size_t>(slot)];
        actor = BattleActorData::OfHero(*hero, slot);
        actor.fixedFieldPosIndex = slot;
    }
}

Routine Stage::ILoadBattltTeamActor() {
    for (int32_t slot = 0; slot < _actorGroup.slotCount(); ++slot) {
        MoveActor(slot, slot);  // back from where the last team ran to
        LoadModel(slot);
    }
    // The wait comes before the retry, so a failed load is tried again in a later frame and not in
    // a tight loop.
    while (AsyncLoadRequestCount > 0 || !ReLoad_lobbyActorList.empty()) {
        co_await NextFrame();
        TryReloadLoadActor();
    }
}

void Stage::LoadModel(int32_t index) {
    const BattleActorData actor = _actorGroup.GetActor(index);
    const Ref<LobbyActor> hero = GetLobbyActor(index);
    if (!hero || !FieldPosOf(index)) return;
    // Counted before Init, which may report back before it returns. If three loads overlap, the
    // first opens the loading screen and the answer that takes the count from 1 to 0 closes it.
    if (AsyncLoadRequestCount++ == 0) UIMgr::Instance()->OpenLoadingUI(true, 0);
    hero->_useShadow = false;
    // A fresh token for each request lets the hero drop answers to older ones. The first is 1,
    // since 0 means to the hero that no load counts.
    hero->Init(actor.actorID, actor.actorLevel, actor.actorSerial,
               Bind<&Stage::OnActorModelLoadComplete>(this), false, false, ++Sequencer, index);
}

void Stage::OnActorModelLoadComplete(Ref<LobbyActor> hero) {
    if (--AsyncLoadRequestCount == 0) UIMgr::Instance()->OpenLoadingUI(false, 0);
    if (AsyncLoadRequestCount < 0)
        Log::Error("upps combatprepareasync loading count minus " + std::to_string(AsyncLoadRequestCount));
    if (!hero->TryReLoad)
        hero->EquipItems();
    else if (++_loadFailures[hero->PosIndex] < maxLoadFailures)
        ReLoad_lobbyActorList.push_back(hero);
}

void Stage::TryReloadLoadActor() {
    // The list is emptied before the loop, because a load that fails at once appends to it, and
    // that must not happen to the vector being walked.
    for (const Ref<LobbyActor>& hero : std::exchange(ReLoad_lobbyActorList, {}))
        if (hero) LoadModel(hero->PosIndex);
}

void Stage::ClearLobbyActor() {
    // The routine stops first, so it can't start a retry for a team that is being removed.
    // Dropping the failure counts gives the next team its full number of tries.
    _loadRoutine.Stop();
    ReLoad_lobbyActorList.clear();
    _loadFailures.clear();
    for (const Ref<LobbyActor_PrepareBattle>& hero : lobbyActorList)
        if (hero) hero->Clear();
}

void Stage::UnloadModel(int32_t index) {
    if (const Ref<LobbyActor> hero = GetLobbyActor(index)) hero->Clear();
}

// ---- Slots ----

Ref<LobbyActor_PrepareBattle> Stage::GetLobbyActor(int32_t index) const {
    // A negative index becomes a huge unsigned number, so this one comparison rejects -1 as well
    // as a slot past the end.
    const auto slot = static_cast<size_t>(index);
    return slot < lobbyActorList.size() ? lobbyActorList[slot] : nullptr;
}

// Empty for a slot without a hero.
Ref<Transform> Stage::FieldPosOf(int32_t slot) const {
    const auto index = static_cast<size_t>(_actorGroup.GetActor(slot).fixedFieldPosIndex);
    return index < fieldPosList.size() ? fieldPosList[index] : nullptr;
}

bool Stage::MoveActor(int32_t src, int32_t dest) {
    const Ref<LobbyActor> hero = GetLobbyActor(src);
    if (!hero) return false;
    // Only the actor's own note of its slot changes, not its place in lobbyActorList. After
    // MoveActor(0, 2), GetLobbyActor(0) still returns this hero, while FindLobbyActor answers 2.
    // The slot is noted even when the target has no field position, and the hero then stays where
    // it is.
    hero->PosIndex = dest;
    if (const Ref<Transform> place = FieldPosOf(dest)) hero->GetTransform().SetPosition(place->GetPosition());
    return true;
}

int32_t Stage::FindLobbyActor(const BattleActorData& actor) const {
    for (int32_t slot = 0; slot < _actorGroup.slotCount(); ++slot) {
        const Ref<LobbyActor> hero = GetLobbyActor(slot);
        if (hero && hero->IsLoaded() && hero->IsSameActor(actor.actorID, actor.actorLevel, actor.actorSerial))
            return hero->PosIndex;
    }
    return -1;
}

void Stage::OnEnterBattle() {
    if (IsAsyncLoading()) return;
    UnloadAllNameBoard();
    ChangeLobbyActorState(LobbyActorFSM_EnterBattle::Instance());
}

void Stage::UnloadAllNameBoard() {
    for (const Ref<LobbyActor_PrepareBattle>& hero : lobbyActorList)
        if (hero) hero->UnloadNameBoard();
}

void Stage::ChangeLobbyActorState(FSMState<LobbyActor>* state) {
    for (const Ref<LobbyActor_PrepareBattle>& hero : lobbyActorList)
        if (hero) hero->ChangeState(state);
}

// ---- Touch ----

void Stage::OnClickEvent(int32_t, float curX, float curY) {
    if (!isTouch || TouchEvent::IsPointerOverUI() || !cameraTarget) return;
    const Ref<SceneObject> hit =
        RayCast::Nearest(cameraTarget->ScreenPointToRay({curX, curY, 0})).GetObject();
    // The ray yields just the nearest object, so anything in front of a hero blocks the tap. The
    // test of hit matters because an empty modelTarget would otherwise equal an empty hit.
    for (const Ref<LobbyActor_PrepareBattle>& hero : lobbyActorList)
        if (hit && hero && hero->modelTarget == hit) return hero->TryClickAction();
}

void Stage::OnMessageBoxActive(bool active) {
    if (_isClearInstance || !_isDeploy) return;
    _isActiveMsgBox = active;
    // One waiting routine is enough, as it reads the flag after the wait. If one box closes and
    // another opens in the same frame, the flag ends as true and touch stays off.
    if (!_processDelayTime.IsRunning()) StartRoutine(_processDelayTime, OnProcess_DelayTouch());
}

// The tap that answers a box must not reach the hero behind it.
Routine Stage::OnProcess_DelayTouch() {
    co_await NextFrame();
    isTouch = !_isActiveMsgBox;
}
