#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

class ActorData;
class RewardItem;
struct GDS_BattleMap;
struct GDS_Explore;
struct GDS_RewardList;
struct RewardInfo;
struct Rewards;

// Holds a reward that is revealed with an animation.
class RewardItemAnimation : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<SceneObject> animObj;  // showing it plays the animation
    Ref<SceneObject> parentTr;
    Ref<SceneObject> effectparentTr;
};

// A row of rewards: those that were given, or those that a map or an expedition can give.
class RewardGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t map_id);
    void Init(const DataRef<GDS_Explore>& script);
    void InitRewards(const Shared<Rewards>& rewards);
    void InitRewardsAnim(const Shared<Rewards>& rewards);  // the owner reveals them through `rewardAnimList`
    void ResetRewardItem(const Shared<Rewards>& rewards);  // into the items that are there
    void ClearReward();                                    // hides the items, to use them again
    void ClearRewardObject();  // destroys those made for a map, an expedition or a reveal

    void SetGrownUp();
    void SetExploreRare();

    // Into the item at that place, if there is one.
    void AddRewardItem(int32_t index, int32_t itemID, int32_t count, bool isCount, GDE_RewardType type);
    void AddRewardDefault(int32_t index, GDE_RewardType type, int32_t count);
    void AddRewardActor(int32_t index, int32_t actorID);
    void AddRewardActor(int32_t index, const Shared<ActorData>& hero);

    Ref<RewardItem> GetEmptyRewardItem();
    Ref<RewardItem> GetEmptyRewardItemAnim(bool isBonus);

    std::vector<Ref<RewardItem>> rewardList;
    Ref<RewardItem> firstitem;  // for the first victory on a map
    Ref<SceneObject> temprewardItem;
    Ref<SceneObject> tempRewardItemReward;  // with a RewardItemAnimation
    Ref<SceneObject> parentTr;
    std::vector<Ref<RewardItemAnimation>> rewardAnimList;

protected:
    void OnCreate() override;

private:
    void StartAnew();
    void ShowFirstReward(const GDS_BattleMap& map);
    void ShowMapReward(const GDS_BattleMap& map, const GDS_RewardList& row);
    Ref<RewardItem> AddCopy(const RewardInfo& info);
    Ref<RewardItem> ShowAt(int32_t index);

    std::vector<Ref<SceneObject>> objList;
};
