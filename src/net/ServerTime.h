#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "core/util/DateTime.h"
#include "engine/world/Routine.h"
#include "net/TimerItem.h"

// The server clock: the time of the last reply that carried one, plus what went by since, asleep or awake. The
// only "now" of the game; days and weeks change by it, and setting the device's clock changes nothing. Stands
// still until the first login.
class ServerTime : public SingletonComponent<ServerTime> {
    DESCRIBED_COMPONENT
public:
    void SetServerTime(int64_t serverUtcTick, int32_t timeZone);  // Unix seconds, despite the name

    int32_t GetCurrTime() const;  // Unix seconds
    DateTime UtcNow();
    DateTime Now();
    std::string NowString();  // in 100 ns since 1601
    DateTime LocalNow();

    int32_t GetRemainedSecondToNextDay();
    DateTime GetNextDay(const DateTime& date) const;
    int32_t GetRemainedSecToNextMonday();
    std::string RemainedTimeAdjusted(double sec);  // localised

    // Ticks the timers once a second from now on.
    void StartTimer();
    void AddTimerItem(TimerType timertype, int32_t id, int32_t endTimeAsSec,
                      const TimerItem::EndCallback& onEndtimer);  // replaces the one of that type and id
    bool RemoveTimerItem(TimerType timertype, int32_t id);
    void ClearTimerItems();

    int32_t dateTimeKind() const { return _dateKind; }
    int32_t ServerTimeZone() const { return _serverTimeZone; }
    int64_t diffTick = 0;        // server minus device, at the last SetServerTime
    bool _isLobbyNight = false;  // the lobby shows its night scenery

protected:
    bool InitInstance() override;

private:
    int64_t ElapsedTicks() const;  // since the last SetServerTime; 0 before the first
    Routine OnProcess_Timer();
    void TickTimers();

    int32_t _dateKind = 1;       // 1 is UTC
    int64_t _serverUtcTick = 0;  // the server's time at the last SetServerTime, in 100 ns since year 1
    int32_t _serverTimeZone = 0;
    int32_t _serverUtcTime = 0;  // the same moment in Unix seconds
    int64_t _startTick = -1;     // when that was by the clock that never stops; -1: never yet
    std::vector<Shared<TimerItem>> _timerItems;
    RoutineHandle _timer;
};
