#pragma once

#include <string>

#include "core/Game.h"
#include "core/util/DateTime.h"

// The calendar, and how long ago something was.
struct Helper_Time {
    static DateTime GetNextDay(const DateTime& time) { return time.GetDate().AddDays(1); }
    // The next full one; a time that is full itself still moves on.
    static DateTime GetNextHour(const DateTime& time) {
        return Cut(time, DateTime::ticksPerHour).AddHours(1);
    }
    static DateTime GetNextMinute(const DateTime& time) {
        return Cut(time, DateTime::ticksPerMinute).AddMinutes(1);
    }
    static DateTime GetNextSecond(const DateTime& time) {
        return Cut(time, DateTime::ticksPerSecond).AddSeconds(1);
    }
    // (hour + 1) × cycleHour hours after midnight.
    static DateTime GetNextHourCycle(const DateTime& time, int32_t cycleHour) {
        return time.GetDate().AddHours((time.GetHour() + 1) * cycleHour);
    }

    static bool IsDiffMonth(const DateTime& prevDate, const DateTime& nextDate);  // a later one has begun
    static bool IsDiffDay(const DateTime& prevDate, const DateTime& nextDate) {
        return DiffDays(prevDate, nextDate) > 0;
    }
    static int32_t DiffDays(const DateTime& prevDate, const DateTime& nextDate);  // from midnight to midnight
    static double DiffMinutes(const DateTime& prevDate, const DateTime& nextDate);
    static int32_t DiffMilliseconds(const DateTime& prevDate, const DateTime& nextDate);

    // For file names; the hour goes from 01 to 12.
    static std::string Format_YYYY_MM_DD__HH_MM_SS(const DateTime& _date);

    // For pauses: keep a tick and ask later how long ago it was, in units of 0.1 ms whatever the name says.
    // The ticks only ever run forward, however the player sets the device's clock; they are no date.
    static int64_t GetCurTick();
    static int64_t GetTimerDiffMillseconds(int64_t tick);

private:
    static DateTime Cut(const DateTime& time, int64_t unit) {
        return DateTime(time.GetTicks() - time.GetTicks() % unit);
    }
};
