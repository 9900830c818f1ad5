#pragma once

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "lobby/select/ScenarioMapListItem.h"
#include "ui/lists/ScrollContent.h"

class CombatIconUI;

class ScrollContent_ScenarioMapListItem : public ScrollContent<ScenarioMapListItem> {
    DESCRIBED_COMPONENT
};

// The maps of the selected battle's chapter. It follows the chapter strip and the difficulty by itself. The strip
// must hear of a tap first, so it stands before this list in the scene.
class ScenarioMapList : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(bool _is_reset_index);  // true: scrolls to the last open map
    void SetButtonScrollUI() { SetSelectedScrollIndex(); }
    void OnScrollUpdateMapListItem(int32_t _item_index, Ref<ScenarioMapListItem> _instance);

    void OnChangedDifficultyType(GDE_DifficultyType) { Init(true); }
    void OnSelectedMap() { TryItemListUpdate(false, 0); }
    void OnSelectedScenario(Ref<CombatIconUI> icon);

    Ref<ScrollView> mapListScrollRect;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { _mapList.clear(); }

private:
    void TryItemListUpdate(bool _is_reset_index, int32_t chapterid);
    int32_t GetLastOpenMapIndex() const;
    void SetSelectedScrollIndex();  // to where the player was last, or to the map after it
    bool IsSameCurChapterID() const;
    void UpdateScrollIndex(int32_t chapterid, int32_t mapindex);

    Ref<ScrollContent_ScenarioMapListItem> _mapListScrollContent;
    int32_t _curChapterID = 0;
    DataRows<GDS_BattleMap> _mapList;
    int32_t _lastUnlockedIndex = -1;  // the rows after it are locked
};
