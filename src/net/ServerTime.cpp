/*
 * Keeps the server's time between its reports and runs timers by it. SetServerTime stores a base
 * and a starting point; the clock methods add the ticks passed since then, and the day, week and
 * timer methods build on them. StartTimer sets off a routine that checks the timers about once a
 * second.
 */
#include "net/ServerTime.h"

#include <algorithm>
#include <utility>

#include "engine/Time.h"
#include "engine/platform/Clock.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(ServerTime, SingletonComponent<ServerTime>, FIELDS())

namespace {

constexpr double secondsPerDay = 86400;

double SecondsOfDay(const DateTime& date) {
    return static_cast<double>(date.GetTicks() % DateTime::ticksPerDay) /
           static_cast<double>(DateTime::ticksPerSecond);
}

}  // namespace

bool ServerTime::InitInstance() {
    _serverUtcTick = Time::DeviceTicksUtc();
    diffTick = 0;
    return true;
}

// ---- The clock ----

void ServerTime::SetServerTime(int64_t serverUtcTick, int32_t timeZone) {
    // Despite its name, serverUtcTick holds seconds since 1970; the base is kept both in seconds
    // and in ticks.
    _serverUtcTime = static_cast<int32_t>(serverUtcTick);
    _serverUtcTick = DateTime::FromUnixSeconds(serverUtcTick).GetTicks();
    _dateKind = timeZone;
    _serverTimeZone = timeZone;
    diffTick = _serverUtcTick - Time::DeviceTicksUtc();
    _startTick = Clock::TicksWithSleep();
    _isLobbyNight = false;
}

// While _startTick is negative the clock stands still at its base.
int64_t ServerTime::ElapsedTicks() const { return _startTick < 0 ? 0 : Clock::TicksWithSleep() - _startTick; }

int32_t ServerTime::GetCurrTime() const {
    return _serverUtcTime + static_cast<int32_t>(ElapsedTicks() / Time::ticksPerSecond);
}

DateTime ServerTime::UtcNow() { return DateTime(_serverUtcTick + ElapsedTicks()); }

DateTime ServerTime::Now() { return UtcNow(); }

std::string ServerTime::NowString() { return std::to_string(UtcNow().ToFileTime()); }

DateTime ServerTime::LocalNow() {
    // The device's two readings differ by its own offset from UTC; the server's time zone plays no
    // part.
    return DateTime(UtcNow().GetTicks() + Time::DeviceTicks() - Time::DeviceTicksUtc());
}

// ---- Days and weeks ----

int32_t ServerTime::GetRemainedSecondToNextDay() {
    const double passed = SecondsOfDay(UtcNow());
    return static_cast<int32_t>(secondsPerDay - passed);
}

DateTime ServerTime::GetNextDay(const DateTime& date) const {
    // The cast drops fractions, and the added second makes up for it: 18:00:00 gives 21600 + 1, so
    // 00:00:01 of the next day. Without it, 23:59:59.5 would add 0 and the search for Monday would
    // never end.
    return date.AddSeconds(static_cast<int32_t>(secondsPerDay - SecondsOfDay(date)) + 1);
}

int32_t ServerTime::GetRemainedSecToNextMonday() {
    const DateTime now = UtcNow();
    // Starts from tomorrow, so on a Monday it finds the one a week later.
    DateTime day = GetNextDay(now);
    while (day.GetDayOfWeek() != DayOfWeek::Monday) day = GetNextDay(day);
    return static_cast<int32_t>((day.GetTicks() - now.GetTicks()) / DateTime::ticksPerSecond);
}

std::string ServerTime::RemainedTimeAdjusted(double sec) {
    const std::pair<double, const char*> units[] = {
        {86400, "ui_remained_day"}, {3600, "ui_remained_hour"}, {60, "ui_remained_min"}};
    // Runs from the longest unit down and compares strictly: 7200 gives 2 hours, but 3600 gives 60
    // minutes.
    for (const auto& [length, key] : units)
        if (sec > length) return Localized(key, {std::to_string(static_cast<int32_t>(sec / length))});
    return Localized("ui_remained_sec", {std::to_string(static_cast<int32_t>(sec))});
}

// ---- Timers ----

void ServerTime::StartTimer() {
    if (!_timer.IsRunning()) StartRoutine(_timer, OnProcess_Timer());
}

Routine ServerTime::OnProcess_Timer() {
    while (true) {
        co_await WaitSeconds(1);
        TickTimers();
    }
}

// What a timer calls at its end may add and remove others.
void ServerTime::TickTimers() {
    const int32_t now = GetCurrTime();
    // Walks a copy, newest first, so changes to _timerItems cannot upset the loop. A timer added
    // meanwhile waits for the next tick.
    const std::vector<Shared<TimerItem>> items(_timerItems.rbegin(), _timerItems.rend());
    for (const Shared<TimerItem>& item : items)
        if (!item->Update(now)) std::erase(_timerItems, item);
}

void ServerTime::AddTimerItem(TimerType timertype, int32_t id, int32_t endTimeAsSec,
                              const TimerItem::EndCallback& onEndtimer) {
    // Keeps one timer at most for a type and id; the new one replaces the old.
    RemoveTimerItem(timertype, id);
    _timerItems.push_back(MakeShared<TimerItem>(timertype, id, endTimeAsSec, onEndtimer));
}

bool ServerTime::RemoveTimerItem(TimerType timertype, int32_t id) {
    // The item is marked invalid as well as erased, because the copy in TickTimers may still hold
    // it.
    const auto found = std::ranges::find_if(_timerItems, [&](const Shared<TimerItem>& item) {
        return item->_type == timertype && item->_id == id;
    });
    if (found == _timerItems.end()) return false;
    (*found)->_valid = false;
    _timerItems.erase(found);
    return true;
}

void ServerTime::ClearTimerItems() {
    for (const Shared<TimerItem>& item : _timerItems) item->_valid = false;
    _timerItems.clear();
}
