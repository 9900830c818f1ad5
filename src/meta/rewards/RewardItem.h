#pragma once

#include <optional>

#include "data/tables/DataRef.h"
#include "engine/math/Color32.h"
#include "engine/world/Component.h"
#include "meta/rewards/Rewards.h"

class ActorData;
class ActorSlotUI;
class ItemSlotUI;
class RewardTypeUI;
class StandardItemSlot;
struct GDS_Actor;

// One reward, in whichever of its widgets fits; a standard slot shows every kind but heroes. Scenes place the
// template "interface/RewardItem".
class RewardItem : public Component {
    DESCRIBED_COMPONENT
public:
    void SetRewardInfo(std::optional<RewardInfo> info);
    void SetRewardItem(int32_t itemID, int32_t level, int32_t count, bool isCount, GDE_RewardType type,
                       uint64_t serverSerial, bool isReceived);
    void SetRewardActor(int32_t actorID);
    void SetRewardActor(const DataRef<GDS_Actor>& script);
    void SetRewardActor(const Shared<ActorData>& hero);
    void HideCount();
    void SetCountTextColor(Color32 color);  // of the level, too
    void CloseAllSlot();
    void Clear();  // and gives the icons back

    // Of the entry given to SetRewardInfo.
    GDE_RewardType RewardType() const { return _data ? _data->_rewardType : GDE_RewardType::None; }
    bool GetExploreRare() const { return _data && _data->_isExploreRare; }
    // Of the standard slot.
    int32_t GetScriptID() const;
    int32_t Count() const;
    void SetCount(int32_t count);

    Ref<StandardItemSlot> _standardItemSlot;
    Ref<ActorSlotUI> actorSlot;
    Ref<ItemSlotUI> itemSlot;
    Ref<RewardTypeUI> rewardImage;
    Ref<SceneObject> firstRewardObj;
    Ref<SceneObject> _markReceived;

private:
    std::optional<RewardInfo> _data;
};
