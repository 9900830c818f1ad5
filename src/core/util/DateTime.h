#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>

#include "core/Game.h"
#include "engine/world/Type.h"

DESCRIBED_ENUM(DayOfWeek, int32_t, Sunday = 0, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

// A moment of the calendar in 100 ns ticks since the start of year 1. Knows nothing of time zones: what it
// means, server time or the device's local time, is up to whoever made it.
class DateTime {
public:
    static constexpr int64_t ticksPerSecond = 10'000'000;
    static constexpr int64_t ticksPerMinute = 60 * ticksPerSecond;
    static constexpr int64_t ticksPerHour = 60 * ticksPerMinute;
    static constexpr int64_t ticksPerDay = 24 * ticksPerHour;
    static constexpr int64_t unixEpochTicks = 621'355'968'000'000'000;
    static constexpr int64_t fileTimeEpochTicks = 504'911'232'000'000'000;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : ticks(ticks) {}
    DateTime(int32_t year, int32_t month, int32_t day, int32_t hour = 0, int32_t minute = 0,
             int32_t second = 0);

    static constexpr DateTime FromUnixSeconds(int64_t seconds) {
        return DateTime(unixEpochTicks + seconds * ticksPerSecond);
    }
    // Midnight of a day like "2026-12-31"; nothing when the text holds no date.
    static std::optional<DateTime> FromText(const std::string& text);
    constexpr int64_t ToUnixSeconds() const { return (ticks - unixEpochTicks) / ticksPerSecond; }
    constexpr int64_t ToFileTime() const { return ticks - fileTimeEpochTicks; }  // counts from 1601

    constexpr int64_t GetTicks() const { return ticks; }
    int32_t GetYear() const;
    int32_t GetMonth() const;  // 1 to 12
    int32_t GetDay() const;    // 1 to 31
    constexpr int32_t GetHour() const { return static_cast<int32_t>(ticks / ticksPerHour % 24); }
    constexpr int32_t GetMinute() const { return static_cast<int32_t>(ticks / ticksPerMinute % 60); }
    constexpr int32_t GetSecond() const { return static_cast<int32_t>(ticks / ticksPerSecond % 60); }
    constexpr DayOfWeek GetDayOfWeek() const { return DayOfWeek((ticks / ticksPerDay + 1) % 7); }

    constexpr DateTime GetDate() const { return DateTime(ticks - ticks % ticksPerDay); }  // its midnight
    constexpr DateTime AddSeconds(int64_t count) const { return DateTime(ticks + count * ticksPerSecond); }
    constexpr DateTime AddMinutes(int64_t count) const { return DateTime(ticks + count * ticksPerMinute); }
    constexpr DateTime AddHours(int64_t count) const { return DateTime(ticks + count * ticksPerHour); }
    constexpr DateTime AddDays(int64_t count) const { return DateTime(ticks + count * ticksPerDay); }

    constexpr auto operator<=>(const DateTime&) const = default;

private:
    int64_t ticks = 0;
};
