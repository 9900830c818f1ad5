#include "core/storage/Push.h"

#include <charconv>
#include <optional>

#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Format.h"
#include "store/platform/DefinePush.h"
#include "store/platform/PlatformSDKMgr.h"

namespace DataStorage {
namespace {

constexpr PushType allPushes[] = {PushType::singleStamina, PushType::pvpStamina, PushType::pvpevent,
                                  PushType::explore};

constexpr int64_t ticksPerDay = 24 * Push::ticksPerHour;

// "22:00:00", "-1.02:30:00.5000000": days and fractions of a second only where there are any.
std::string ToText(Push::TimeSpan span) {
    const int64_t ticks = span < 0 ? -span : span;
    const int64_t seconds = ticks / Push::ticksPerSecond;
    std::string text = span < 0 ? "-" : "";
    if (ticks >= ticksPerDay) text += std::to_string(ticks / ticksPerDay) + ".";
    text += FormatText("{0:D2}:{1:D2}:{2:D2}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
    if (const int64_t fraction = ticks % Push::ticksPerSecond; fraction != 0)
        text += "." + FormatInteger(fraction, "D7");
    return text;
}

// Takes a number of digits off the front.
std::optional<int64_t> TakeNumber(std::string_view& text) {
    int64_t value = 0;
    if (text.empty() || text.front() < '0' || text.front() > '9') return {};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || value > 10'000'000) return {};
    text.remove_prefix(static_cast<size_t>(end - text.data()));
    return value;
}

bool Take(std::string_view& text, char expected) {
    if (!text.starts_with(expected)) return false;
    text.remove_prefix(1);
    return true;
}

std::optional<Push::TimeSpan> ToSpan(std::string_view text) {
    const bool isNegative = Take(text, '-');
    std::optional<int64_t> days = 0, hours = TakeNumber(text);
    if (hours && Take(text, '.')) {
        days = hours;
        hours = TakeNumber(text);
    }
    if (!hours || !Take(text, ':')) return {};
    const std::optional<int64_t> minutes = TakeNumber(text);
    if (!minutes || !Take(text, ':')) return {};
    const std::optional<int64_t> seconds = TakeNumber(text);
    if (!seconds || *hours > 23 || *minutes > 59 || *seconds > 59) return {};
    std::optional<int64_t> fraction = 0;
    if (Take(text, '.')) {
        const size_t digits = text.size();
        fraction = TakeNumber(text);
        if (!fraction || digits != 7) return {};
    }
    if (!text.empty()) return {};
    const Push::TimeSpan span = *days * ticksPerDay + *hours * Push::ticksPerHour +
                                (*minutes * 60 + *seconds) * Push::ticksPerSecond + *fraction;
    return isNegative ? -span : span;
}

Push::TimeSpan LoadSpan(const char* key, Push::TimeSpan otherwise, Push::TimeSpan& into) {
    if (const auto span = ToSpan(Preferences::GetText(key, ToText(otherwise)))) into = *span;
    return into;
}

}  // namespace

// ---- Switches ----

bool Push::LoadAllPushAlram() {
    return *isAllPushAlram = LoadSwitch(KEY_PUSH_ALRAM_ALL, Default_AllPushAlram);
}
bool Push::LoadPushOptionTimer() {
    return *isPushOptionTimer = LoadSwitch(KEY_PUSH_ALRAM_NIGHT, Default_PushOptionTimer);
}
bool Push::LoadPVPDefenseAlarm() { return *isPVPDefenseAlarm = LoadSwitch(KEY_PUSH_ALRAM_PVP_DEFENSE, true); }
bool Push::LoadExploreFinshAlram() {
    return *isExploreFinishAlram = LoadSwitch(KEY_PUSH_ALRAM_EXPLORE_FINISH, true);
}
bool Push::LoadActorFreeRecallAlram() {
    return *isActorFreeRecallAlram = LoadSwitch(KEY_PUSH_ALRAM_REMOVE_FREE_HERO_DUNGEON, true);
}
bool Push::LoadActorOfFriendDungeonAlarm() {
    return *isActorOfFriendDungeonAlarm = LoadSwitch(KEY_PUSH_ALRAM_REMOVE_FRIEND_HERO_DUNGEON, true);
}

void Push::SaveAllPushAlram(bool isOn) {
    *isAllPushAlram = isOn;
    SaveSwitch(KEY_PUSH_ALRAM_ALL, isOn);
}
void Push::SavePushOptionTimer(bool isOn) {
    *isPushOptionTimer = isOn;
    SaveSwitch(KEY_PUSH_ALRAM_NIGHT, isOn);
}
void Push::SavePVPDefenseAlarm(bool isOn) {
    *isPVPDefenseAlarm = isOn;
    SaveSwitch(KEY_PUSH_ALRAM_PVP_DEFENSE, isOn);
}
void Push::SaveExploreFinshAlram(bool isOn) {
    *isExploreFinishAlram = isOn;
    SaveSwitch(KEY_PUSH_ALRAM_EXPLORE_FINISH, isOn);
}
void Push::SaveActorFreeRecallAlram(bool isOn) {
    *isActorFreeRecallAlram = isOn;
    SaveSwitch(KEY_PUSH_ALRAM_REMOVE_FREE_HERO_DUNGEON, isOn);
}
void Push::SaveActorOfFriendDungeonAlarm(bool isOn) {
    *isActorOfFriendDungeonAlarm = isOn;
    SaveSwitch(KEY_PUSH_ALRAM_REMOVE_FRIEND_HERO_DUNGEON, isOn);
}

bool Push::InitAllPushAlram() {
    const bool isOn = LoadAllPushAlram();
    PlatformSDKMgr::Instance()->Call_SetPushDescription(isOn);
    return isOn;
}

// ---- Quiet hours ----

void Push::SaveStartTimeAlarm(TimeSpan span) {
    *TSStartTime = span;
    Preferences::SetText(KEY_PUSH_ALRAM_NIGHT_START_TIME, ToText(span));
}

void Push::SaveEndTimeAlarm(TimeSpan span) {
    *TSEndTime = span;
    Preferences::SetText(KEY_PUSH_ALRAM_NIGHT_FINISH_TIME, ToText(span));
}

Push::TimeSpan Push::LoadStartTimeSpan() {
    return LoadSpan(KEY_PUSH_ALRAM_NIGHT_START_TIME, Default_StartTime, *TSStartTime);
}

Push::TimeSpan Push::LoadEndTimeSpan() {
    return LoadSpan(KEY_PUSH_ALRAM_NIGHT_FINISH_TIME, Default_EndTime, *TSEndTime);
}

Push::TimeSpan Push::ConvertStringTimer(const std::string& text) {
    std::string_view rest = text;
    TimeSpan span = 0;
    for (const TimeSpan unit : {ticksPerHour, 60 * ticksPerSecond, ticksPerSecond}) {
        const std::optional<int64_t> number = TakeNumber(rest);
        if (!number || !(rest.empty() ? unit == ticksPerSecond : Take(rest, ':'))) {
            Log::Info("\"" + text + "\" is no time");
            return 0;
        }
        span += *number * unit;
    }
    return span;
}

// ---- Registered notifications ----

void Push::SavePushTimer(int32_t pushId, int32_t seconds) {
    Preferences::SetInt(std::to_string(pushId), seconds);
}

int32_t Push::LoadPushTimer(int32_t pushId) { return Preferences::GetInt(std::to_string(pushId)); }

void Push::UnRegisterPush(int32_t pushId) { Preferences::Delete(std::to_string(pushId)); }

void Push::SetTimerPushLoad() {
    if (!LoadPushOptionTimer()) return;
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    for (const PushType type : allPushes) {
        const int32_t id = DefinePush::GetPushID(type);
        if (!platform->IsValidPushTime(LoadPushTimer(id)))
            platform->Call_LocalPushUnregister(id, PushType::none);
    }
}

void Push::AllUnLoadPushAlarm() {
    for (const PushType type : allPushes)
        PlatformSDKMgr::Instance()->Call_LocalPushUnregister(DefinePush::GetPushID(type), PushType::none);
}

void Push::Reset() {
    SaveAllPushAlram(false);
    SavePushOptionTimer(true);
    SavePVPDefenseAlarm(true);
    SaveExploreFinshAlram(true);
    SaveActorFreeRecallAlram(true);
    SaveActorOfFriendDungeonAlarm(true);
}

}  // namespace DataStorage
