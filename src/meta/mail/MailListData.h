#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Shared.h"

struct GDS_Mail;
struct Rewards;
struct ServerDefMail;

// One mail: a notice to be read, or up to three rewards to be claimed. One of a type without a row is neither.
class MailListData {
public:
    static constexpr int32_t never = INT32_MAX;  // the expireTime of what was paid for

    void SetData(const ServerDefMail& mail);

    DataRef<GDS_Mail> Row() const;
    bool IsNotice() const;
    bool IsReward() const { return Row() && !IsNotice(); }
    bool isRead() const { return IsNotice() && param == 1; }

    // Those of its type, unless a notice brings its own.
    std::string Title() const;
    std::string Body() const;
    Shared<Rewards> GetRewards() const;  // of a package: what is in it

    uint64_t mailID = 0;
    GDE_MailType mailType{};
    int32_t expireTime = 0;  // by the server's clock
    GDE_RewardType eRewardType{};
    int32_t rewardID = 0;
    int32_t rewardCount = 0;
    GDE_RewardType eRewardType2{};
    int32_t rewardID2 = 0;
    int32_t rewardCount2 = 0;
    GDE_RewardType eRewardType3{};
    int32_t rewardID3 = 0;
    int32_t rewardCount3 = 0;
    int32_t senderID = 0;
    int32_t param = 0;  // a notice: 1 once read; a package: its product; else the number in its texts
    std::string contents;
    std::string subject;
};
