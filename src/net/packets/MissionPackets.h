#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// Missions, achievements and mail.

struct CS_MailDelete : CS_Base {
    DESCRIBED_RECORD
    CS_MailDelete() { cmd = "mail_delete"; }

    uint64_t mailidx = 0;
};

struct SC_MailDelete : SC_Base {
    DESCRIBED_RECORD

    uint64_t mailidx = 0;
};

struct CS_MailList : CS_Base {
    DESCRIBED_RECORD
    CS_MailList() { cmd = "mail_list"; }

    uint64_t lastidx = 0;
};

struct SC_MailList : SC_Base {
    DESCRIBED_RECORD

    ServerList<ServerDefMail> maillist;
};

struct CS_MailRecv : CS_Base {
    DESCRIBED_RECORD
    CS_MailRecv() { cmd = "mail_recv"; }

    uint64_t mailidx = 0;
};

struct SC_MailRecv : SC_Base {
    DESCRIBED_RECORD

    uint64_t mailidx = 0;
    ServerList<ServerDefReward> rewardlist;
    bool noticeread = false;
};

struct CS_MailRecvAll : CS_Base {
    DESCRIBED_RECORD
    CS_MailRecvAll() { cmd = "mail_recv_all"; }

    Shared<std::vector<uint64_t>> mailidxlist;
};

struct SC_MailRecvAll : SC_Base {
    DESCRIBED_RECORD

    Shared<std::vector<uint64_t>> mailidxlist;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_AchieveReward : CS_Base {
    DESCRIBED_RECORD
    CS_AchieveReward() { cmd = "mission_achieve_reward"; }

    int32_t id = 0;
};

struct SC_AchieveReward : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    Shared<ServerDefUnlockContent> newunlockcontent;
    Shared<ServerDefAchieve> newachieve;
};

struct CS_AchieveRewardAll : CS_Base {
    DESCRIBED_RECORD
    CS_AchieveRewardAll() { cmd = "mission_achieve_reward_all"; }

    Shared<std::vector<int32_t>> idlist;
};

struct SC_AchieveRewardAll : SC_Base {
    DESCRIBED_RECORD

    Shared<std::vector<int32_t>> idlist;
    ServerList<ServerDefReward> rewardlist;
    ServerList<ServerDefUnlockContent> newunlockcontent;
    ServerList<ServerDefAchieve> newachieve;
};

struct CS_MissionDailyChange : CS_Base {
    DESCRIBED_RECORD
    CS_MissionDailyChange() { cmd = "mission_daily_change"; }

    int32_t id = 0;
};

struct SC_MissionDailyChange : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t dailymissionresetcount = 0;
    int32_t timedailymissionreset = 0;
    Shared<ServerDefMission> dailymission;
};

struct CS_MissionDailyRequest : CS_Base {
    DESCRIBED_RECORD
    CS_MissionDailyRequest() { cmd = "mission_daily_request"; }
};

struct SC_MissionDailyRequest : SC_Base {
    DESCRIBED_RECORD

    int32_t timedailymission = 0;
    int32_t dailymissionresetcount = 0;
    int32_t timedailymissionreset = 0;
    ServerList<ServerDefMission> dailymissionlist;
};

struct CS_MissionDailyReward : CS_Base {
    DESCRIBED_RECORD
    CS_MissionDailyReward() { cmd = "mission_daily_reward"; }

    int32_t id = 0;
};

struct SC_MissionDailyReward : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t freegem = 0;
    int32_t missiontoken = 0;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_MissionDailyRewardAll : CS_Base {
    DESCRIBED_RECORD
    CS_MissionDailyRewardAll() { cmd = "mission_daily_reward_all"; }

    Shared<std::vector<int32_t>> idlist;
};

struct SC_MissionDailyRewardAll : SC_Base {
    DESCRIBED_RECORD

    Shared<std::vector<int32_t>> idlist;
    int32_t freegem = 0;
    int32_t missiontoken = 0;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_GuideMissionReward : CS_Base {
    DESCRIBED_RECORD
    CS_GuideMissionReward() { cmd = "mission_guide_reward"; }

    int32_t id = 0;
};

struct SC_GuideMissionReward : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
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

struct CS_MissionPersonalReward : CS_Base {
    DESCRIBED_RECORD
    CS_MissionPersonalReward() { cmd = "mission_personal_reward"; }

    int32_t id = 0;
};

struct SC_MissionPersonalReward : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    Shared<ServerDefMission> newmission;
};

struct CS_MissionWeeklyReward : CS_Base {
    DESCRIBED_RECORD
    CS_MissionWeeklyReward() { cmd = "mission_weekly_reward"; }

    int32_t id = 0;
};

struct SC_MissionWeeklyReward : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    ServerList<ServerDefReward> rewardlist;
    Shared<ServerDefMission> newmission;
};

struct CS_MissionWeeklyRewardAll : CS_Base {
    DESCRIBED_RECORD
    CS_MissionWeeklyRewardAll() { cmd = "mission_weekly_reward_all"; }

    Shared<std::vector<int32_t>> idlist;
};

struct SC_MissionWeeklyRewardAll : SC_Base {
    DESCRIBED_RECORD

    Shared<std::vector<int32_t>> idlist;
    ServerList<ServerDefReward> rewardlist;
    ServerList<ServerDefMission> newmissionlist;
};

struct CS_AchieveUpdate : CS_Base {
    DESCRIBED_RECORD
    CS_AchieveUpdate() { cmd = "achieve_update"; }

    int32_t id = 0;
    uint8_t count = 0;
};

struct CS_GuideMissionUpdate : CS_Base {
    DESCRIBED_RECORD
    CS_GuideMissionUpdate() { cmd = "guide_mission_update"; }

    int32_t id = 0;
    uint8_t count = 0;
};

struct CS_MissionDailyUpdate : CS_Base {
    DESCRIBED_RECORD
    CS_MissionDailyUpdate() { cmd = "mission_daily_update"; }

    int32_t id = 0;
    uint8_t count = 0;
};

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
