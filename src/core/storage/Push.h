#pragma once

#include "core/storage/IDataStorage.h"
#include "engine/world/Lasting.h"

namespace DataStorage {

// Local notifications: which are wanted, the quiet hours, and for each the delay it was registered with.
// Nothing is loaded at the start; whoever needs a value loads it.
class Push : public IDataStorage {
public:
    // A length of time, or a time of day, in 100 ns ticks.
    using TimeSpan = int64_t;
    static constexpr TimeSpan ticksPerSecond = 10'000'000;
    static constexpr TimeSpan ticksPerHour = 3600 * ticksPerSecond;

    static constexpr const char* KEY_PUSH_ALRAM_ALL = "option_push_alram_all";
    static constexpr const char* KEY_PUSH_ALRAM_PVP_DEFENSE = "option_push_alram_pvp_defense";
    static constexpr const char* KEY_PUSH_ALRAM_NIGHT = "option_push_alram_night";
    static constexpr const char* KEY_PUSH_ALRAM_NIGHT_START_TIME = "option_push_alram_night_start_time";
    static constexpr const char* KEY_PUSH_ALRAM_NIGHT_FINISH_TIME = "option_push_alram_night_finish_time";
    static constexpr const char* KEY_PUSH_ALRAM_EXPLORE_FINISH = "option_push_alram_explore_finish";
    static constexpr const char* KEY_PUSH_ALRAM_REMOVE_FREE_HERO_DUNGEON =
        "option_push_alram_remove_free_hero_dungeon";
    static constexpr const char* KEY_PUSH_ALRAM_REMOVE_FRIEND_HERO_DUNGEON =
        "option_push_alram_remove_friend_hero_dungeon";
    static constexpr bool Default_AllPushAlram = false;
    static constexpr bool Default_PushOptionTimer = true;
    static constexpr TimeSpan Default_StartTime = 22 * ticksPerHour;
    static constexpr TimeSpan Default_EndTime = 7 * ticksPerHour;

    inline static Lasting<bool> isAllPushAlram{Default_AllPushAlram};
    inline static Lasting<bool> isPushOptionTimer{Default_PushOptionTimer};  // the quiet hours are in force
    inline static Lasting<bool> isPVPDefenseAlarm{true};
    inline static Lasting<bool> isExploreFinishAlram{true};
    inline static Lasting<bool> isActorFreeRecallAlram{true};
    inline static Lasting<bool> isActorOfFriendDungeonAlarm{true};
    inline static Lasting<TimeSpan> TSStartTime{Default_StartTime};
    inline static Lasting<TimeSpan> TSEndTime{Default_EndTime};

    static bool LoadAllPushAlram();
    static bool LoadPushOptionTimer();
    static bool LoadPVPDefenseAlarm();
    static bool LoadExploreFinshAlram();
    static bool LoadActorFreeRecallAlram();
    static bool LoadActorOfFriendDungeonAlarm();
    static void SaveAllPushAlram(bool isOn);
    static void SavePushOptionTimer(bool isOn);
    static void SavePVPDefenseAlarm(bool isOn);
    static void SaveExploreFinshAlram(bool isOn);
    static void SaveActorFreeRecallAlram(bool isOn);
    static void SaveActorOfFriendDungeonAlarm(bool isOn);
    static bool InitAllPushAlram();  // also tells the platform

    static void SaveStartTimeAlarm(TimeSpan span);
    static void SaveEndTimeAlarm(TimeSpan span);
    static TimeSpan LoadStartTimeSpan();
    static TimeSpan LoadEndTimeSpan();
    static TimeSpan ConvertStringTimer(const std::string& text);  // "7:05:00"; 0 for anything else

    static void SavePushTimer(int32_t pushId, int32_t seconds);
    static int32_t LoadPushTimer(int32_t pushId);
    static void UnRegisterPush(int32_t pushId);
    static void SetTimerPushLoad();    // takes back those that would now come in the quiet hours
    static void AllUnLoadPushAlarm();  // takes all back

    void Reset() override;
};

}  // namespace DataStorage
