#pragma once

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class ActorGradeUI;
class RewardItem;
class UIBattleTrophy;
struct GDS_BattleMap;

// One map in a ScenarioMapList: what the first victory brings, or how well it was won. A tap selects it and opens
// the preparation.
class ScenarioMapListItem : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const DataRef<GDS_BattleMap>& _map_script, const Ref<Sprite>& _bg_sprite, bool _blind,
              bool goldTrophy, bool silverTrophy, bool bronzeTrophy);
    void InitReward();
    void RewardSlot(int32_t rewardID, GDE_RewardType rewardType);
    void CloseRewardUI();
    void SetActiveLastImage(bool on);
    void SetActiveSelectedImage(bool on);
    void OnClickSelectedMap();

    const DataRef<GDS_BattleMap>& MapScript() const { return _mapScript; }
    bool IsClear = false;

    Ref<Image> mapBGImage;
    Ref<Text> nameText;
    Ref<UIBattleTrophy> _trophy;
    Ref<SceneObject> blindImage;
    Ref<SceneObject> SelectedImage;
    Ref<SceneObject> lastStageImage;  // the map to play next
    Ref<RewardItem> rewardItem;
    Ref<ActorGradeUI> mapClearGrade;

protected:
    DataRef<GDS_BattleMap> _mapScript;
    int32_t _curChapterID = 0;

private:
    Routine BattleCombatPrepare(int32_t chapterID);

    bool _isBlind = false;
};
