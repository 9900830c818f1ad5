#pragma once

#include <string>
#include <vector>

#include "core/DateTime.h"
#include "core/SingletonComponent.h"
#include "net/TimerItem.h"

// The server clock: the time of the last reply that carried one, plus what went by since. The only "now" of
// the game; days and weeks change by it.
class ServerTime : public SingletonComponent<ServerTime> {
    DESCRIBED_COMPONENT
public:
    void SetServerTime(int64_t serverUtcTick, int32_t timeZone);  // Unix seconds, despite the name

    int32_t GetCurrTime();  // Unix seconds
    DateTime UtcNow();
    DateTime Now();
    std::string NowString();  // in 100 ns since 1601
    DateTime LocalNow();

    int32_t GetRemainedSecondToNextDay();
    DateTime GetNextDay(const DateTime& date);
    int32_t GetRemainedSecToNextMonday();
    std::string RemainedTimeAdjusted(double sec);  // localised

    // Ticks the timers from now on.
    void StartTimer();
    void AddTimerItem(TimerType timertype, int32_t id, int32_t endTimeAsSec,
                      const TimerItem::EndCallback& onEndtimer);  // replaces the one of that type and id
    bool RemoveTimerItem(TimerType timertype, int32_t id);
    void ClearTimerItems();

    int32_t ServerTimeZone() const { return _serverTimeZone; }
    int64_t diffTick = 0;        // server minus device, at the last SetServerTime
    bool _isLobbyNight = false;  // the lobby shows its night scenery

protected:
    bool InitInstance() override;

private:
    int32_t _serverTimeZone = 0;
    std::vector<Shared<TimerItem>> _timerItems;
};
