#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "net/ServerList.h"

struct Rewards;
struct ServerDefItem;
struct ServerDefReward;
struct ServerDefRewardDisaaemble;

// The only way from the rewards in a server reply into what the player owns. Missions hear of each gain, and
// `rewards`, unless it is empty, gets a line for the reward window. What this version does not know changes
// nothing.
struct RewardProcessor {
    // Delayed team experience waits until the reward window shows it. Of jewels and materials the server
    // sends the new total in `param`; afterwards the gain stands there.
    static void Process_reward(ServerDefReward& reward, const Shared<Rewards>& rewards, bool firstclear,
                               bool useDealyTeamExp);
    // Expeditions bring mission tokens and materials only.
    static void Process_Explore(ServerDefReward& reward, const Shared<Rewards>& rewards, bool isRare);
    // An amount that a reply carries outside its list. False when the type is no currency.
    static bool Process_reward_Currency(GDE_RewardType type, int32_t addValue,
                                        const Shared<Rewards>& rewardRecoder);
    // The piece of a finished craft; opens the reward window.
    static void Process_Craft(const Shared<ServerDefItem>& reward, const Shared<Rewards>& rewards);
    // Jewels and materials; `param` is the new total and stays so.
    static void Process_rewardDisassemble(const ServerDefRewardDisaaemble& reward,
                                          const Shared<Rewards>& rewards);

    static bool IsCountableReward(GDE_RewardType type);      // its lines add up and show their count
    static bool IsItemReward(GDE_RewardType type);           // equipment, runes, jewels and materials
    static GDE_PriceType GetPriceType(GDE_RewardType type);  // None when it is no currency
    static bool IsCurrencyReward(GDE_RewardType type) { return GetPriceType(type) != GDE_PriceType::None; }
    // Only for gold and gems.
    static bool IsSame_PriceType_And_RewardType(GDE_PriceType priceType, GDE_RewardType rewardType);
    // The sum of what the list gives of it.
    static int32_t Find_Currency(const ServerList<ServerDefReward>& list, GDE_PriceType priceType);
    // The first of that type.
    static int32_t Find_ByRewardType(const ServerList<ServerDefReward>& list, GDE_RewardType type);
};
