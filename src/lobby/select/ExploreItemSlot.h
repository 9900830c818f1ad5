#pragma once

#include <string>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"
#include "lobby/BattleSelectTypes.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class LocalizeString;
class RewardGroup;
struct GDS_Explore;

// The card of one expedition. It counts down by the server clock and is complete without asking the server.
class ExploreItemSlot : public Component {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<int32_t, ExploreState> eventExploreState;  // a tap on one that was started

    void InitSlot(const DataRef<GDS_Explore>& script);
    ExploreState state() const { return _curState; }
    void SetState(ExploreState state);
    void UpdateState();
    void UpdateRemainTime();
    static std::string GetFinishTime(int32_t second);  // how long it takes
    void OnExploreButton();

protected:
    void OnUpdate() override;

private:
    void ShowLook(const Ref<Sprite>& card, const Ref<Sprite>& button, const std::string& buttonKey);

    Ref<RewardGroup> _rewardSlotGrup;
    Ref<LocalizeString> _mapTitle;
    Ref<LocalizeString> _buttonState;
    Ref<LocalizeString> _costTxt;
    Ref<LocalizeString> _remainedTime;
    Ref<SceneObject> _currentBonusTab;
    Ref<SceneObject> _todayBonusTab;
    Ref<SceneObject> _lockImg;
    Ref<SceneObject> _costTab;
    Ref<Image> bgStateImg;
    Ref<Image> buttonImg;
    Ref<Sprite> lockSprite, readySprite, surrenderSprite, completeSprite;
    Ref<Sprite> lockBtnSprite, readyBtnSprite, surrenderBtnSprite, completeBtnSprite;

    DataRef<GDS_Explore> _script;
    ExploreState _curState = ExploreState::None;
    int32_t _finishtime = 0;
    bool _isTodayBonus = false;
    bool _isCurrentBonus = false;  // it was started as one, maybe on another day
};

// The pictures of the supplies for an expedition.
class ExpeditionSupplySpriteListUI : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetSprite(GDE_SupplyType type) const;

    Ref<Sprite> sprFirstAid;
    Ref<Sprite> sprStunGrenade;
    Ref<Sprite> sprFlare;
};
