#include "engine/world/Scene.h"
#include "lobby/Lobby.h"

#include "assets/bundles/AssetBundleMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/SceneNameConst.h"
#include "core/managers/GameMgr.h"
#include "core/storage/GameOption.h"
#include "core/util/UtilLayer.h"
#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/space/Quality.h"
#include "lobby/LobbyMgr.h"
#include "lobby/LobbyScrollCamera.h"
#include "lobby/LobbyScrollEnv.h"
#include "lobby/bar/LobbyUI.h"
#include "lobby/heroes/LobbyActor.h"
#include "lobby/heroes/LobbyActorFSM.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/Helper_Account.h"
#include "presentation/effects/FadeCamera.h"
#include "roster/heroes/ActorData.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/platform/QWLogger.h"
#include "story/StoryMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/boxes/MessageBox.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(Lobby, Component,
                   FIELDS(lobbyCamera, _lobbyEnv, _lobbyCam, _blurCam, _lobbyNpc, _lobbyShopActor,
                          _useHideOnUnfocused, _useBlurOnUnfocused, _IsCartoonPrologue))

// Registering switches the lobby off and on again, inside this hook.
void Lobby::OnCreate() {
    GameMgr::PushEscapeFunc(Bind<&Lobby::OnEscapeProcess>(this));
    LobbyMgr::Instance()->SetCurLobby(this);
    DataStorage::GameOption::ApplyQualityOptionByLobyyOrNot();
}

void Lobby::OnStart() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::LobbyAlways, {}, SceneNameConst::LOBBY_UI,
                                          true);
    for (const WindowType type : {WindowType::actorInfo, WindowType::adventure, WindowType::smithyWindow})
        windows->LoadMainWindowScene(type, true);
    LoadEnvironment();
    DataStorage::GameOption::ApplyPostEffects();
    windows->LoadReserveWindow();
    windows->PopReservedUIOnLobbyStart();
}

void Lobby::OnEnable() { Listen(UIMgr::eventClosedSubWindow, Bind<&Lobby::OnClosedSubWindow>(this)); }

void Lobby::OnDestroy() {
    GameMgr::PopEscapeFunc(Bind<&Lobby::OnEscapeProcess>(this));
    if (LobbyMgr::IsInLobby() && LobbyMgr::Instance()->curLobby() == this)
        LobbyMgr::Instance()->SetCurLobby(nullptr);
}

// ---- The set ----

void Lobby::LoadEnvironment() {
    UnloadEnvironment();
    if (_lobbyEnv) _lobbyEnv->Init(this);
}

void Lobby::UnloadEnvironment() {
    if (_lobbyEnv) _lobbyEnv->Clear();
}

void Lobby::SetFixedCamera(bool on) {
    if (_lobbyEnv) _lobbyEnv->SetFixedCamera(on);
}

void Lobby::ApplyDefaultPos() {
    if (_lobbyEnv) _lobbyEnv->ApplyDefaultPos();
}

void Lobby::AllowTouches() {
    if (_lobbyEnv) _lobbyEnv->interactive = true;
}

// ---- Heroes ----

void Lobby::ClearActorSlot() {
    if (_lobbyEnv) _lobbyEnv->ClearActorSlot();
}

void Lobby::ReflashLobbyActorListExceptOnEable(bool force) {
    if (_lobbyEnv) _lobbyEnv->ReflashLobbyActorListExceptOnEable(force);
}

void Lobby::LoadLobbyActorList(const std::vector<BattleActorData>& entries) {
    if (_lobbyEnv) _lobbyEnv->LoadLobbyActorList(entries);
}

std::vector<Ref<LobbyActor>> Lobby::GetLobbyActorList() const {
    return _lobbyEnv ? _lobbyEnv->lobbyActorList : std::vector<Ref<LobbyActor>>();
}

// An emptied place remembers the serial of its last hero.
Ref<LobbyActor> Lobby::FindLobbyActor(const Shared<ActorData>& hero) const {
    if (!hero) return nullptr;
    for (const Ref<LobbyActor>& actor : GetLobbyActorList())
        if (actor && actor->actorScript && actor->actorSerial == hero->actorSerialID()) return actor;
    return nullptr;
}

Ref<LobbyActor> Lobby::FocusToActor(int32_t actorid) {
    for (const Ref<LobbyActor>& actor : GetLobbyActorList()) {
        if (!actor || !actor->actorScript || actor->loadedActorID() != actorid) continue;
        actor->ChangeState(LobbyActorFSM_Click::Instance());
        return actor;
    }
    return nullptr;
}

void Lobby::RefresLobbyActor(const Shared<ActorData>& hero) {
    if (const Ref<LobbyActor> actor = FindLobbyActor(hero))
        actor->InitSync(hero->actorScript(), hero->actorLevel(), hero->actorSerialID(), nullptr);
}

void Lobby::UpdateActorStat(const Shared<ActorData>& hero) {
    if (const Ref<LobbyActor> actor = FindLobbyActor(hero)) actor->InitStatus();
}

void Lobby::ResetLocalRot(const Shared<ActorData>& hero) {
    if (const Ref<LobbyActor> actor = FindLobbyActor(hero)) actor->ResetRot();
}

// ---- Focus ----

void Lobby::SetCurActor(const Ref<LobbyActor>& actor) {
    if (curSelectActor && curSelectActor != actor)
        curSelectActor->ChangeState(LobbyActorFSM_Idle::Instance());
    curSelectActor = actor;
    if (actor && actor == _lobbyShopActor)
        return StartRoutine(_runningProcessCam, ProcessFocusCam(actor->_focusDelay, actor));
    _runningProcessCam.Stop();
    ProcessFocusCamera(actor);
}

Routine Lobby::ProcessFocusCam(float delay, Ref<LobbyActor> actor) {
    co_await WaitSeconds(delay);
    // The shop selects its keeper again as it opens, and only this later wait can be stopped.
    if (actor == curSelectActor) ProcessFocusCamera(actor);
}

// The heroes and the shopkeeper.
std::vector<Ref<SceneObject>> Lobby::Figures() const {
    std::vector<Ref<SceneObject>> figures;
    for (const Ref<LobbyActor>& actor : GetLobbyActorList())
        if (actor) figures.push_back(actor->GetObject());
    if (_lobbyNpc) figures.push_back(_lobbyNpc);
    return figures;
}

void Lobby::ProcessFocusCamera(const Ref<LobbyActor>& actor) {
    const Ref<SceneObject> focused = actor ? actor->GetObject() : nullptr;
    if (_useHideOnUnfocused)
        for (const Ref<SceneObject>& figure : Figures()) figure->SetActive(!focused || figure == focused);
    if (_useBlurOnUnfocused && _blurCam) BlurAround(focused);
}

// The lobby's camera keeps the layer of the actors and leaves all others to the blurring one.
void Lobby::BlurAround(const Ref<SceneObject>& focused) {
    const int32_t sharp = UtilLayer::GetActorLayer();
    if (!_useHideOnUnfocused)
        for (const Ref<SceneObject>& figure : Figures())
            UtilLayer::SetLayer(figure, !focused || figure == focused ? sharp : UtilLayer::GetStageLayer(),
                                true);
    else if (focused)
        UtilLayer::SetLayer(focused, sharp, true);
    if (_lobbyCam) _lobbyCam->layerMask = (1 << sharp) | (focused ? 0 : _blurCam->layerMask);
    Helper_UI::SetActive(_blurCam, static_cast<bool>(focused));
}

void Lobby::SetLobbyCamera(const Ref<LobbyActor>& owner, LobbyCameraType cameraType) {
    if (!_lobbyEnv) return;
    const std::vector<Ref<LobbyActor>> heroes = GetLobbyActorList();
    bool isHero = false;
    if (!owner) _curActorSlot = -1;
    for (size_t slot = 0; slot < heroes.size(); ++slot) {
        if (!heroes[slot]) continue;
        heroes[slot]->SetCameraType(cameraType, heroes[slot] == owner);
        if (heroes[slot] != owner) continue;
        _curActorSlot = static_cast<int32_t>(slot);
        isHero = true;
    }
    const bool isNpc = owner && owner->GetObject() == _lobbyNpc;
    if (const Ref<LobbyActor> npc = isNpc ? owner : _lobbyShopActor) npc->SetCameraType(cameraType, isNpc);
    Quality::SetShadowDistance(isHero || isNpc ? GameDB::shadowDistance_lobbyZoomIn
                                               : GameDB::shadowDistance_lobby);
}

void Lobby::SetCurActorCamera(LobbyCameraType cameraType) {
    const std::vector<Ref<LobbyActor>> heroes = GetLobbyActorList();
    const auto slot = static_cast<size_t>(_curActorSlot);
    if (slot < heroes.size() && heroes[slot]) heroes[slot]->SetCameraType(cameraType, true);
}

// ---- Arrival ----

static bool IsMessageBoxShown() {
    for (const Scene* scene : Scenes::Loaded())
        for (const Ref<SceneObject>& root : scene->GetRoots())
            if (root->IsActive() && root->GetComponent<MessageBox>()) return true;
    return false;
}

static bool IsBare() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    return !windows->IsOpenWindowList() && !windows->IsOpenSubWindowList() && !windows->IsOpeningWindow() &&
           !IsMessageBoxShown();
}

void Lobby::OnEndLobbyLoadingImg() {
    DataStorage::GameOption::StartCountForAutoOption();
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::Lobby_Enter);
    if (!UIMgr::Instance()->IsThereReservedUIOnLobbyStart()) TryForcedContent();
    ServerTime::Instance()->StartTimer();
    _endloadingImg = true;
}

// What waits for the player, the most urgent first; each step holds back those behind it.
void Lobby::OnUpdate() {
    DataStorage::GameOption::CheckAutoOption();
    if (UpdateCheck < 2 && ++UpdateCheck < 2) return;
    // The question about an unfinished battle stays until that has loaded.
    if (!LobbyMgr::IsInLobby() || !_endloadingImg || BattleDataMgr::Instance()->_hasCurServerBattleInfo ||
        UIMgr::Instance()->IsDueSubWindow(SubWindowType::continueBattleOnLogin))
        return;
    if (TutorialMgr::Instance()->IsPlayingTutorial() || TryAttendance()) return;
    if (Helper_Account::CheckAutoPopupPrevTutorial()) {
        AutoPopupMgr::Instance()->InitPrevTutorial();
        return;
    }
    if (TryForcedContent_Tutorial() || (IsBare() && UIMgr::Instance()->RunShortcutAfterLessons())) return;
    if (!_isAutoPopup) InitAutoPopupList();
    bool& needsRestore = LobbyMgr::Instance()->_needInappRestore;
    if (needsRestore && PlatformSDKMgr::Instance()->Call_InappRestore()) needsRestore = false;
}

// Not before the first story has been told.
bool Lobby::TryAttendance() {
    return TutorialMgr::Instance()->IsCompletedTutorial(TutorialMgr::_firstLobbyStoryTutorial) &&
           AutoPopupMgr::Instance()->InitPrevTutorial();
}

void Lobby::TryForcedContent() {
    if (TryAttendance()) return;
    if (!TutorialMgr::Instance()->IsPlayingFirstTutorial() ||
        BattleDataMgr::Instance()->_hasCurServerBattleInfo)
        TryForcedContent_ContinueBattle(true);
    else
        TryForcedContent_Tutorial();
}

// Its lessons begin in the bare lobby, where their targets are.
bool Lobby::TryForcedContent_Tutorial() {
    if (IsBare()) TutorialMgr::Instance()->Trigger_Login();
    return TutorialMgr::Instance()->IsPlayingTutorial();
}

bool Lobby::TryForcedContent_ContinueBattle(bool openAutoPopup) {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (!battle->_hasCurServerBattleInfo) return false;
    if (battle->_TryCancelPreviousBattle) {
        OnMsgBoxEvent_ContinueBattle(false);
        return false;
    }
    if (TutorialMgr::Instance()->IsPlayingFirstTutorial() && battle->selectedBattleHandle()) {
        StartRoutine(ContinueFirstBattle());
    } else {
        AutoPopupMgr::Instance()->InsertAutoPopup(0, SubWindowType::continueBattleOnLogin);
        if (openAutoPopup) AutoPopupMgr::Instance()->OpenAutoPopupList();
    }
    return true;
}

// It would not start while the server still owes an answer, such as the login's last.
Routine Lobby::ContinueFirstBattle() {
    while (QWNetworkMgr::IsWaitingRecv()) co_await NextFrame();
    OnMsgBoxEvent_ContinueBattle(true);
}

void Lobby::OnMsgBoxEvent_ContinueBattle(bool ok) {
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    if (!handle) return;
    if (ok)
        handle->TryStartBattle(true, true);
    else
        handle->TryCancelBattle();
}

bool Lobby::TryForcedContent_MissionClear() { return MissionMgr::Instance()->OpenTutorialMission(); }

void Lobby::InitAutoPopupList() {
    AutoPopupMgr::Instance()->ClearAutoPopupList(true);
    SubWindow_Reward::AddWaitingExp();  // of a reward whose window went with the battle
    MissionMgr::Instance()->AddCompletedMissionsToAutoPopup(false);
    AutoPopupMgr::Instance()->OpenAutoPopupList();
    _isAutoPopup = true;
}

void Lobby::OnClosedSubWindow(SubWindowType type) {
    if (type == SubWindowType::continueBattleOnLogin) return;
    const Shared<AutoPopupMgr> popups = AutoPopupMgr::Instance();
    if (type != SubWindowType::attendance) return popups->RemoveAutoPopup(type, true);
    if (!TutorialMgr::Instance()->IsPlayingFirstTutorial())
        return popups->RemoveAutoPopup(type, !TryForcedContent_ContinueBattle(true));
    popups->RemoveAutoPopup(type, false);
    if (BattleDataMgr::Instance()->_hasCurServerBattleInfo)
        TryForcedContent_ContinueBattle(true);
    else
        TryForcedContent_Tutorial();
}

void Lobby::OnEscapeProcess() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    if (!_IsCartoonPrologue && windows->lobbyOpenWindowType == WindowType::none &&
        windows->lobbyOpenSubWindowType == SubWindowType::none)
        windows->OpenSubWindow(SubWindowType::gamequit);
}

// ---- The first story ----

void Lobby::LoadFirstTutorialStory() { StartRoutine(LoadFirstTutorialStoryRoutine()); }

Routine Lobby::LoadFirstTutorialStoryRoutine() {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    if (tutorials->IsPlayingFirstTutorial() &&
        !tutorials->IsCompletedTutorial(TutorialMgr::_firstLobbyStoryTutorial))
        co_await FadeIntoFirstStory();
    if (const Ref<LobbyUI> hud = LobbyMgr::Instance()->curLobbyUI) hud->SetBlindImage(false, true);
}

Routine Lobby::FadeIntoFirstStory() {
    constexpr float patience = 3;
    constexpr float fadeTime = 1;
    const Ref<StoryMgr> story = StoryMgr::Instance();
    Ref<FadeCamera> fade;
    if (lobbyCamera) fade = lobbyCamera->GetComponent<FadeCamera>();
    const auto tellInterface = [] {
        if (const Ref<LobbyUI> hud = LobbyMgr::Instance()->curLobbyUI) hud->_loadTutorialStroy = true;
    };

    story->_bWaitIntroFadeIn = true;
    tellInterface();
    for (float waited = 0; !story->_curDialog && waited < patience; waited += Time::DeltaTime())
        co_await NextFrame();
    for (float elapsed = 0; fade && elapsed < fadeTime;) {
        elapsed += Time::DeltaTime();
        fade->setOpacity(1 - Math::Clamp01(elapsed / fadeTime));
        co_await NextFrame();
    }
    tellInterface();
    story->_bWaitIntroFadeIn = false;
    for (float waited = 0; story->_curDialog && !story->_bDoneChapterIntroFadeIn && waited < patience;
         waited += Time::DeltaTime())
        co_await NextFrame();
    if (fade) fade->setOpacity(1);  // the story covers the lobby by now, and nobody else would bring it back
}
