#pragma once

#include <string>
#include <vector>

#include "core/PlatformType.h"
#include "core/managers/SingletonComponent.h"
#include "core/util/DateTime.h"
#include "engine/world/Callback.h"
#include "engine/world/Hold.h"
#include "engine/world/Routine.h"
#include "engine/world/StaticEvent.h"

struct ReplyOutcome;

// The root of the game, placed in the first scene: sets the rules for frames and screen, goes on to the logo,
// hands the back key to whoever opened last, offers to quit and to restart, and announces scene changes.
class GameMgr : public SingletonComponent<GameMgr> {
    DESCRIBED_COMPONENT
public:
    using Action = Callback<void()>;

    inline static StaticEvent<> eventChangeSceneBegin;
    inline static StaticEvent<> eventChangeSceneEnd;
    inline static StaticEvent<bool> eventChangedPushOption;
    // The stores know the day, and its missions if the server tells them.
    inline static StaticEvent<> eventNewDay;

    bool _NoNightLobby = false;  // the lobby only knows the day

    // ---- Back key: the last action that was pushed answers it, and stays until it is popped ----

    static void PushEscapeFunc(const Action& func);  // ignored when it is there already
    static void PopEscapeFunc(const Action& func);
    static void OnEscapeFunc();
    static void OnEscapeFunc(const Action& find);  // runs that one, wherever it lies
    // While anybody keeps this, the key only answers boxes.
    [[nodiscard]] static Hold HoldEscapeKey() { return _escapeKeyHolds->Take(); }
    static bool checkEscapeKey() { return !_escapeKeyHolds->IsHeld(); }

    // ---- Quit and restart. The forced boxes stop game time until they are answered. ----

    static void DoQuit();
    static void QuitGameAsk();
    static void QuitGameForce(const std::string& sDesc);
    static void RestartGameForce(const std::string& sDesc);
    static void RestartGameForce(const std::string& title, const std::string& sDesc);  // lets time go on
    static void TryQuit();
    static void TryRestart();

    // Answers for other boxes.
    static void MsgBoxNotify_QuitGame(bool ok);
    static void MsgBoxNotify_ForceQuitGame(bool ok);
    static void MsgBoxNotify_ForceRestartGame(bool ok);
    static void MsgBoxNotify_GotoUpdate(bool ok);  // shows the store page, then quits

    // ---- Scene changes; whoever loads a scene calls these around it ----

    static void OnChangeScene_Begin();
    static void OnChangeScene_End();

    // ---- The day, by the server clock. A new one is asked for by itself, whatever is on the screen. ----

    DayOfWeek curDayOfWeek() const { return _today.GetDayOfWeek(); }
    void SetToday(const DateTime& now) { _today = now.GetDate(); }  // whoever brings all that belongs to it
    bool IsChangedDayOfWeek() const;                                // the stores still know another date
    bool IsChangeWeek() const { return _isNewWeek; }                // the last midnight began one
    bool ReqUpdateDay();  // false when it asked less than 3 s ago, or another request is under way
    void OnRecvUpdateDay(const DateTime& now);
    void AskForMissions();  // of the day; a refusal would cost them all, so it asks again until they come

    // ---- Texts, device and platform ----

    static std::string GetCopyrightString();
    static std::string AppVersion();
    std::string DeviceModel();
    PlatformType GetPlatformType() const { return PlatformType::Android; }
    MarketType GetMarcketType() const { return MarketType::Google_GooglePlay; }
    int32_t GetTimezone() const;  // minutes ahead of UTC
    std::string IPAddress() { return "unknown"; }
    void ShowToast(const std::string& /*msg*/, int32_t /*duration*/) {}
    // The platform tells none of these.
    std::string Country() { return {}; }
    std::string contryByIP() { return {}; }
    std::string OSVersion() { return {}; }
    std::string MacAddress() { return {}; }
    std::string Language() { return {}; }
    std::string Platform() { return {}; }
    std::string AppID() { return {}; }
    std::string UDID() { return {}; }
    std::string DeviceID() { return {}; }
    std::string DeviceName() { return {}; }
    std::string MDN() { return {}; }
    std::string AndroidID() { return {}; }
    std::string ADID(const std::string& /*provider*/) { return {}; }

    // A developer's short cut into a battle.
    void RunAutoPlay();
    Routine RunAutoPlayOnLobby(int32_t chapterid, int32_t mapid);
    bool IsRunAutoPlay() const { return false; }  // it plays once, and is not counted
    void IncNumAutoPlayed() {}
    void ResetNumAutoPlayed() {}

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void ClampResolution();
    void OnAnsweredMissions(const ReplyOutcome& reply);
    Routine AskForMissionsAgain();

    inline static Lasting<std::vector<Action>> _escapeFuncList;
    inline static Lasting<Holdable> _escapeKeyHolds;
    DateTime _today;  // the year 1 before the login
    bool _isNewWeek = false;
    float _delayChangeDay = 0;  // real time of the next request
    RoutineHandle _missionsAgain;
};
