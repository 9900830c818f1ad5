#include "net/ServerTime.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(ServerTime, SingletonComponent<ServerTime>, FIELDS())

void ServerTime::SetServerTime(int64_t, int32_t) { NotBuilt(); }

int32_t ServerTime::GetCurrTime() {
    NotBuilt();
    return {};
}

DateTime ServerTime::UtcNow() {
    NotBuilt();
    return {};
}

DateTime ServerTime::Now() {
    NotBuilt();
    return {};
}

std::string ServerTime::NowString() {
    NotBuilt();
    return {};
}

DateTime ServerTime::LocalNow() {
    NotBuilt();
    return {};
}

int32_t ServerTime::GetRemainedSecondToNextDay() {
    NotBuilt();
    return {};
}

DateTime ServerTime::GetNextDay(const DateTime&) {
    NotBuilt();
    return {};
}

int32_t ServerTime::GetRemainedSecToNextMonday() {
    NotBuilt();
    return {};
}

std::string ServerTime::RemainedTimeAdjusted(double) {
    NotBuilt();
    return {};
}

void ServerTime::StartTimer() { NotBuilt(); }

void ServerTime::AddTimerItem(TimerType, int32_t, int32_t, const TimerItem::EndCallback&) { NotBuilt(); }

bool ServerTime::RemoveTimerItem(TimerType, int32_t) {
    NotBuilt();
    return false;
}

void ServerTime::ClearTimerItems() { NotBuilt(); }

bool ServerTime::InitInstance() { return true; }
