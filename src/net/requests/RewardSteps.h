#pragma once

#include "meta/rewards/Rewards.h"
#include "net/ServerList.h"

struct ServerDefReward;

// What the replies that pay something have in common.

// Gives the player all of them and notes them in the set. Team experience waits for the window.
void TakeRewards(const ServerList<ServerDefReward>& rewards, const Shared<Rewards>& set);
Shared<Rewards> TakeRewards(const ServerList<ServerDefReward>& rewards,
                            RewardPopupType type = RewardPopupType::Default);
void ShowRewards(const Shared<Rewards>& set);  // at once
// Takes them into the set, which is shown when the popups before it are gone.
void TakeAndQueueRewards(const ServerList<ServerDefReward>& rewards, const Shared<Rewards>& set);
