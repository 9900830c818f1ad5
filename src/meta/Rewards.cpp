#include "meta/Rewards.h"

Shared<Rewards> Rewards::GetRewards(RewardPopupType type, int32_t itemid) {
    return MakeShared<Rewards>(type, itemid);
}
