/*
 * Defines the exchanges for reading, collecting and deleting mail and for listing, changing,
 * advancing and collecting missions and achievements. A reward request names one id or, in its All
 * form, a list of them, and the reply repeats that and adds a rewardlist. Several replies also
 * bring the missions, achievements or unlocked content that come next, so the receiver has to
 * apply these along with the rewards.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// Missions, achievements and mail.

struct CS_MailDelete : Request<"mail_delete"> {
    DESCRIBED_RECORD
    uint64_t mailidx = 0;
};

struct SC_MailDelete : SC_Base {
    DESCRIBED_RECORD
    uint64_t mailidx = 0;
};

struct CS_MailList : Request<"mail_list"> {
    // CS_MailList{} without a value sends lastidx as 0.
    DESCRIBED_RECORD
    uint64_t lastidx = 0;
};

struct SC_MailList : SC_Base {
    DESCRIBED_RECORD
    ServerList<ServerDefMail> maillist;
};

struct CS_MailRecv : Request<"mail_recv"> {
    DESCRIBED_RECORD
    uint64_t mailidx = 0;
};

struct SC_MailRecv : SC_Base {
    DESCRIBED_RECORD
    uint64_t mailidx = 0;
    ServerList<ServerDefReward> rewardlist;
    // Present only when one mail is collected; SC_MailRecvAll has no such field.
    bool noticeread = false;
};

struct CS_MailRecvAll : Request<"mail_recv_all"> {
    // Mail numbers have 64 bits, while the lists of mission and achievement ids have 32, so the
    // vectors are of different types.
    DESCRIBED_RECORD
    Shared<std::vector<uint64_t>> mailidxlist;
};

struct SC_MailRecvAll : SC_Base {
    DESCRIBED_RECORD
    Shared<std::vector<uint64_t>> mailidxlist;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_AchieveReward : Request<"mission_achieve_reward"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_AchieveReward : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    // Here newunlockcontent and newachieve are single records. SC_AchieveRewardAll uses the same
    // two names for lists, so neither reply can be read into the other's type.
    Shared<ServerDefUnlockContent> newunlockcontent;
    Shared<ServerDefAchieve> newachieve;
};

struct CS_AchieveRewardAll : Request<"mission_achieve_reward_all"> {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
};

struct SC_AchieveRewardAll : SC_Base {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
    ServerList<ServerDefReward> rewardlist;
    ServerList<ServerDefUnlockContent> newunlockcontent;
    ServerList<ServerDefAchieve> newachieve;
};

struct CS_MissionDailyChange : Request<"mission_daily_change"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_MissionDailyChange : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    int32_t dailymissionresetcount = 0;
    int32_t timedailymissionreset = 0;
    // One mission and not the whole list, so the receiver has to keep the other entries it got
    // from SC_MissionDailyRequest.
    Shared<ServerDefMission> dailymission;
};

struct CS_MissionDailyRequest : Request<"mission_daily_request"> {
    DESCRIBED_RECORD
};

struct SC_MissionDailyRequest : SC_Base {
    DESCRIBED_RECORD
    int32_t timedailymission = 0;
    int32_t dailymissionresetcount = 0;
    int32_t timedailymissionreset = 0;
    // The list comes with two times and the reset count, and SC_GuideMissionReward carries the
    // same four fields. Code that takes over daily missions has to serve both replies.
    ServerList<ServerDefMission> dailymissionlist;
};

struct CS_MissionDailyReward : Request<"mission_daily_reward"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_MissionDailyReward : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    // freegem and missiontoken stand outside rewardlist, so code that only walks the list misses
    // them. The All form does the same.
    int32_t freegem = 0;
    int32_t missiontoken = 0;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_MissionDailyRewardAll : Request<"mission_daily_reward_all"> {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
};

struct SC_MissionDailyRewardAll : SC_Base {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
    int32_t freegem = 0;
    int32_t missiontoken = 0;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_GuideMissionReward : Request<"mission_guide_reward"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_GuideMissionReward : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    // Besides the rewards, this reply can renew several parts of the player's state: the next
    // guide mission, unlocked content, personal and daily missions, talents and explore bonuses. A
    // handler that stops at rewardlist leaves those out of date.
    Shared<ServerDefGuideMission> newguidemission;
    Shared<ServerDefUnlockContent> newunlockcontent;
    ServerList<ServerDefMission> personalmissionlist;
    ServerList<ServerDefMission> dailymissionlist;
    int32_t timedailymission = 0;
    int32_t dailymissionresetcount = 0;
    int32_t timedailymissionreset = 0;
    ServerList<ServerDefTalentUnlock> unlock_talent_list;
    ServerList<ServerDefExploreBonus> explorebonus;
};

struct CS_MissionPersonalReward : Request<"mission_personal_reward"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_MissionPersonalReward : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    // A single mission; if its a is set, ServerDefMission::Convert() has to run before id and
    // count are read.
    Shared<ServerDefMission> newmission;
};

struct CS_MissionWeeklyReward : Request<"mission_weekly_reward"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_MissionWeeklyReward : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    Shared<ServerDefMission> newmission;
};

struct CS_MissionWeeklyRewardAll : Request<"mission_weekly_reward_all"> {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
};

struct SC_MissionWeeklyRewardAll : SC_Base {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
    ServerList<ServerDefReward> rewardlist;
    // Named newmissionlist, while the reply for one mission has newmission, so the key changes
    // along with the shape.
    ServerList<ServerDefMission> newmissionlist;
};

struct CS_AchieveUpdate : Request<"achieve_update"> {
    DESCRIBED_RECORD
    int32_t id = 0;
    // Eight bits wide: 255 fits, but 256 would be stored as 0. The guide and daily updates have
    // the same limit.
    uint8_t count = 0;
};

struct CS_GuideMissionUpdate : Request<"guide_mission_update"> {
    DESCRIBED_RECORD
    int32_t id = 0;
    uint8_t count = 0;
};

struct CS_MissionDailyUpdate : Request<"mission_daily_update"> {
    DESCRIBED_RECORD
    int32_t id = 0;
    uint8_t count = 0;
};

// The three update replies have the same fields as their requests, and only the type tells which
// kind of mission an id belongs to.
struct SC_AchieveUpdate : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    uint8_t count = 0;
};

struct SC_GuideMissionUpdate : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    uint8_t count = 0;
};

struct SC_MissionDailyUpdate : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    uint8_t count = 0;
};
