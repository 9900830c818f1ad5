#include "core/util/Helper_Time.h"

#include "engine/Time.h"
#include "engine/text/Format.h"

bool Helper_Time::IsDiffMonth(const DateTime& prevDate, const DateTime& nextDate) {
    const bool isDecember = prevDate.GetMonth() == 12;
    const DateTime nextMonth(prevDate.GetYear() + (isDecember ? 1 : 0),
                             isDecember ? 1 : prevDate.GetMonth() + 1, 1);
    return nextDate >= nextMonth;
}

int32_t Helper_Time::DiffDays(const DateTime& prevDate, const DateTime& nextDate) {
    return static_cast<int32_t>((nextDate.GetDate().GetTicks() - prevDate.GetDate().GetTicks()) /
                                DateTime::ticksPerDay);
}

double Helper_Time::DiffMinutes(const DateTime& prevDate, const DateTime& nextDate) {
    return static_cast<double>(nextDate.GetTicks() - prevDate.GetTicks()) /
           static_cast<double>(DateTime::ticksPerMinute);
}

int32_t Helper_Time::DiffMilliseconds(const DateTime& prevDate, const DateTime& nextDate) {
    return static_cast<int32_t>((nextDate.GetTicks() - prevDate.GetTicks()) /
                                (DateTime::ticksPerSecond / 1000));
}

std::string Helper_Time::Format_YYYY_MM_DD__HH_MM_SS(const DateTime& _date) {
    const int32_t hour = _date.GetHour() % 12;
    return FormatDate(_date.GetTicks(), "yyyy_MM_dd__") + FormatInteger(hour == 0 ? 12 : hour, "D2") +
           FormatDate(_date.GetTicks(), "_mm_ss");
}

int64_t Helper_Time::GetCurTick() { return Time::MonotonicTicks(); }

int64_t Helper_Time::GetTimerDiffMillseconds(int64_t tick) { return (GetCurTick() - tick) / 1000; }
