#include "core/util/DateTime.h"

#include <chrono>
#include <cstdio>

namespace {

using Days = std::chrono::sys_days;

std::chrono::year_month_day CalendarOf(int64_t ticks) {
    return Days(std::chrono::days((ticks - DateTime::unixEpochTicks - (ticks % DateTime::ticksPerDay)) /
                                  DateTime::ticksPerDay));
}

}  // namespace

DateTime::DateTime(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second) {
    const Days date = std::chrono::year(year) / month / day;
    ticks = unixEpochTicks + date.time_since_epoch().count() * ticksPerDay + hour * ticksPerHour +
            minute * ticksPerMinute + second * ticksPerSecond;
}

std::optional<DateTime> DateTime::FromText(const std::string& text) {
    int year = 0, month = 0, day = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d", &year, &month, &day) != 3) return std::nullopt;
    const bool isDate = (std::chrono::year(year) / month / day).ok();
    return isDate ? std::optional(DateTime(year, month, day)) : std::nullopt;
}

int32_t DateTime::GetYear() const { return static_cast<int32_t>(CalendarOf(ticks).year()); }
int32_t DateTime::GetMonth() const {
    return static_cast<int32_t>(static_cast<unsigned>(CalendarOf(ticks).month()));
}
int32_t DateTime::GetDay() const {
    return static_cast<int32_t>(static_cast<unsigned>(CalendarOf(ticks).day()));
}
