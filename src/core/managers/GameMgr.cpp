#include "core/managers/GameMgr.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/BuildInfo.h"
#include "core/Settings.h"
#include "core/loading/LoadScene.h"
#include "core/loading/LoadTaskMgr.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/world/Scene.h"
#include "meta/missions/MissionMgr.h"
#include "net/ActionCode.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "store/platform/CouponMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(GameMgr, SingletonComponent<GameMgr>, FIELDS(_NoNightLobby))

// ---- Life ----

void GameMgr::AwakeInstance() {
    if (Log::IsDebugBuild()) Log::Info("================== GameMgr::AwakeInstance()");
    Log::SetOutput(false);
    Time::SetFixedStep(0.04f);
    Time::SetMaximumStep(1);
    Device::SetSleepTimeout(-1);
    ClampResolution();

    const std::vector<std::string>& arguments = Device::Get().arguments;
    if (arguments.empty()) Log::Info("--no arguments.");
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i].substr(0, arguments[i].find('='));
        const std::string shown = name == "--coupon" || name.ends_with("Key") ? name + "=***" : arguments[i];
        Log::Info(FormatText("--arguments : {0} : {1}", i, shown.empty() ? "null" : shown));
    }
}

// More pixels than a phone can draw in time are not worth their heat.
void GameMgr::ClampResolution() {
    const auto isScreen = [](int32_t width, int32_t height) {
        return Device::Get().screenWidth == width && Device::Get().screenHeight == height;
    };
    const auto setScreen = [](int32_t width, int32_t height) {
        Device::Get().screenWidth = width;
        Device::Get().screenHeight = height;
        Device::Get().isFullScreen = true;
    };
    if (isScreen(2560, 1440) || isScreen(1920, 1080)) setScreen(1280, 720);
    if (isScreen(2560, 1600)) setScreen(1280, 800);
    Log::Info(FormatText("--tavi : after android device res is :{0}w{1}", Device::Get().screenHeight,
                         Device::Get().screenWidth));
}

bool GameMgr::InitInstance() { return true; }

void GameMgr::ReleaseInstance() {
    eventChangeSceneBegin.Clear();
    eventChangeSceneEnd.Clear();
    eventChangedPushOption.Clear();
    eventNewDay.Clear();
}

void GameMgr::OnEnable() { *AbleInstance::isAble = true; }

void GameMgr::OnDisable() { _escapeFuncList->clear(); }

void GameMgr::OnStart() {
    CouponMgr::Instance()->Initialize();
    if (Log::IsDebugBuild()) {
        Log::Info("Game Version [" + AppVersion() + "]");
        Log::Info("Current Platform [" + EnumText(GetPlatformType()) + "]");
        Log::Info("AppInfoBridge country='" + Country() + "'");
        Log::Info("Build Platform [Android]");
    }
    LoadScene::NextScene(LoadPageType::None);
}

static bool IsAnswerToBox(const GameMgr::Action& action) {
    return std::ranges::any_of(Scenes::FindComponents<MessageBox>(), [&](const Ref<MessageBox>& box) {
        return action == GameMgr::Action(Bind<&MessageBox::OnEscapeProcess>(box));
    });
}

// Not over a fight, which the veil would cover, and not before the player has read that the last time was refused: who
// leaves the game open would find a box for every time.
static bool MayAskForDay() {
    return !(CurStage() && CurStage()->IsPlaying()) && !Scenes::FindComponent<MessageBox>();
}

void GameMgr::OnUpdate() {
    if (IsChangedDayOfWeek() && MayAskForDay()) ReqUpdateDay();
    if (!Device::IsBackPressed()) return;
    if (checkEscapeKey() || (!_escapeFuncList->empty() && IsAnswerToBox(_escapeFuncList->back())))
        OnEscapeFunc();
}

// ---- Back key ----

void GameMgr::PushEscapeFunc(const Action& func) {
    if (func && std::ranges::find(*_escapeFuncList, func) == _escapeFuncList->end())
        _escapeFuncList->push_back(func);
}

void GameMgr::PopEscapeFunc(const Action& func) {
    const auto found = std::ranges::find(*_escapeFuncList, func);
    if (found != _escapeFuncList->end()) _escapeFuncList->erase(found);
}

// What is still open has led to the scene or window that is coming; closing it would pull that from under it.
static bool IsSomethingOnItsWay() {
    return LoadTaskMgr::Instance()->IsLoading || UIMgr::Instance()->IsWindowOnItsWay();
}

void GameMgr::OnEscapeFunc() {
    // Whoever was destroyed without taking its action back must not keep the key.
    std::erase_if(*_escapeFuncList, [](const Action& action) { return !action; });
    if (_escapeFuncList->empty()) return;
    const bool leadsBack = _escapeFuncList->size() > 1;
    const Action top = _escapeFuncList->back();  // a copy: as a rule it takes itself off the list
    if (IsSomethingOnItsWay() && !IsAnswerToBox(top)) return;
    top();
    if (leadsBack) SoundMgr::Instance()->PlayUISound(UISoundType::Btn_Back);
}

void GameMgr::OnEscapeFunc(const Action& find) {
    const std::vector<Action> actions = *_escapeFuncList;
    for (const Action& action : actions)
        if (action == find) action();
}

// ---- Quit and restart ----

void GameMgr::DoQuit() { Engine::Quit(); }

void GameMgr::QuitGameAsk() {
    Helper_MsgBox::ShowAsk(ActionCode::Common::QuitGame, Bind<&GameMgr::MsgBoxNotify_QuitGame>(), false);
}

// The pause lasts as long as the box, which can also go unanswered, with its scene.
static void AnswerForced(const Hold& /*pause*/, void (*obey)(bool), bool ok) { obey(ok); }

void GameMgr::QuitGameForce(const std::string& sDesc) {
    Helper_MsgBox::ShowNotify(ActionCode::Common::QuitGameForce,
                              Bind<&AnswerForced>(Time::Pause(), &GameMgr::MsgBoxNotify_ForceQuitGame), true,
                              {sDesc});
}

void GameMgr::RestartGameForce(const std::string& sDesc) {
    Helper_MsgBox::ShowNotify(ActionCode::Common::RestartGameForce,
                              Bind<&AnswerForced>(Time::Pause(), &GameMgr::MsgBoxNotify_ForceRestartGame),
                              true, {sDesc});
}

void GameMgr::RestartGameForce(const std::string& title, const std::string& sDesc) {
    MessageBoxMgr::Instance()->ShowMessage_Default(Bind<&GameMgr::MsgBoxNotify_ForceRestartGame>(), title,
                                                   sDesc, MessageButtonType::OK, false);
}

void GameMgr::TryQuit() {
    if (QWNetworkMgr::IsClientMode() || !QWNetworkMgr::Instance()->IsValidSession()) DoQuit();
}

void GameMgr::TryRestart() { LoadScene::GotoRestart(); }

void GameMgr::MsgBoxNotify_QuitGame(bool ok) {
    if (ok) TryQuit();
}

void GameMgr::MsgBoxNotify_ForceQuitGame(bool) { TryQuit(); }

void GameMgr::MsgBoxNotify_ForceRestartGame(bool) { LoadScene::GotoRestart(); }

void GameMgr::MsgBoxNotify_GotoUpdate(bool) {
    Device::OpenPage(Settings::Get("storePage"));
    DoQuit();
}

// ---- Scene changes ----

void GameMgr::OnChangeScene_Begin() { eventChangeSceneBegin.Raise(); }

void GameMgr::OnChangeScene_End() { eventChangeSceneEnd.Raise(); }

// ---- The day ----

// Not by its name: a week may have gone by in the background.
bool GameMgr::IsChangedDayOfWeek() const {
    return _today != DateTime() && ServerTime::Instance()->Now().GetDate() != _today;
}

bool GameMgr::ReqUpdateDay() {
    constexpr float pause = 3;
    const float now = Time::RealSinceStart();
    if (_delayChangeDay > now || !QWNetworkMgr::Instance()->SendDailyRefresh()) return false;
    _delayChangeDay = now + pause;
    return true;
}

void GameMgr::OnRecvUpdateDay(const DateTime& now) {
    const auto weekOf = [](const DateTime& day) { return day.GetTicks() / DateTime::ticksPerDay / 7; };
    const DateTime before = std::exchange(_today, now.GetDate());
    if (_today == before) return;  // asked a moment too early
    _isNewWeek = weekOf(_today) != weekOf(before);
    _delayChangeDay = 0;
    if (_isNewWeek) MissionMgr::Instance()->InitWeeklyMissions(nullptr);
    ShopMgr::Instance()->OnChangeDay();
    AccountMgr::Instance()->SetCurSelectDayOfWeek(curDayOfWeek());
    AskForMissions();
}

void GameMgr::AskForMissions() {
    _missionsAgain.Stop();
    const auto ask = [] { QWNetworkMgr::Instance()->SendMissionDailyRequest(); };
    if (!AwaitReply(*this, ask, Bind<&GameMgr::OnAnsweredMissions>(this))) eventNewDay.Raise();
}

void GameMgr::OnAnsweredMissions(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) StartRoutine(_missionsAgain, AskForMissionsAgain());
    eventNewDay.Raise();
}

Routine GameMgr::AskForMissionsAgain() {
    constexpr float pause = 60;
    co_await WaitRealSeconds(pause);
    while (!MayAskForDay()) co_await NextFrame();
    AskForMissions();
}

// ---- Texts, device and platform ----

std::string GameMgr::GetCopyrightString() { return Localized("ui_copyright") + " v(" + AppVersion() + ")"; }

std::string GameMgr::AppVersion() { return RunTime::curGameVersion(); }

std::string GameMgr::DeviceModel() { return Device::Get().model; }

// To the nearest minute: the clock goes on between its two readings.
int32_t GameMgr::GetTimezone() const {
    const int64_t ticks = Time::DeviceTicks() - Time::DeviceTicksUtc();
    return static_cast<int32_t>(std::lround(static_cast<double>(ticks) / DateTime::ticksPerMinute));
}

// ---- Auto play ----

void GameMgr::RunAutoPlay() { StartRoutine(RunAutoPlayOnLobby(2, 22)); }

Routine GameMgr::RunAutoPlayOnLobby(int32_t chapterid, int32_t mapid) {
    BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::Adventure);
    BattleDataMgr::Instance()->SetChapterMap(chapterid, mapid);
    UIMgr::Instance()->OpenWindow(WindowType::combatPrepare);
    co_return;
}
