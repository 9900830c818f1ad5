#pragma once

#include <string>

#include "lobby/BattleSelectTypes.h"
#include "lobby/select/ScenarioMapListItem.h"
#include "ui/lists/ScrollContent.h"

namespace engine {
class WidgetAnimator;
}

class MapAddInfo;
class SpriteList;
class UIAssetIcon;
struct GDS_BattleChapter;

// Small pieces about maps, for screens other than the map list. No scene uses them at present.

// The picture of a place where an item drops.
class ScenarioDropSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(MapRewardAdventureType _type, const std::string& _iconPath);
    void Clear();

    Ref<UIAssetIcon> ScenarioImage;
    Ref<SceneObject> Dungeonobj;
    Ref<UIAssetIcon> SpecialDugeon;
    Ref<SpriteList> _SpriteList;
};

// Such a place as a row: a chapter, to which a tap leads, or a special dungeon.
class subScnarioMapListItem : public ScenarioMapListItem {
    DESCRIBED_COMPONENT
public:
    void InitSub(const DataRef<GDS_BattleMap>& _map_script, const DataRef<GDS_BattleChapter>& _chapter,
                 const Ref<Sprite>& _bg_sprite, bool _blind, int32_t curSerialID);
    void Clear();
    void OnClickSelectedMap_Info();

    Ref<Text> MapTypeText;
    Ref<ScenarioDropSlot> _DropSlot;
    std::string mainTextName;
    bool IsChapter = false;
};

class ScrollContent_subScenarioMapListItem : public ScrollContent<subScnarioMapListItem> {
    DESCRIBED_COMPONENT
};

// A panel about one map; it goes when the difficulty changes.
class ScenarioMapInfo : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActiveRewardItem(bool isCleared);

    Ref<MapAddInfo> mapInfo;
    Ref<RewardItem> firstRewardItem;
    Ref<SceneObject> clearImg;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnChangedDifficultyType(GDE_DifficultyType);
};

// A hint whose box grows with its text.
class ScenarioNaviUI : public Component {
    DESCRIBED_COMPONENT
public:
    void EnableAnimator();
    void DisableAnimator();

    Ref<WidgetAnimator> animator;
    Ref<Text> naviText;
    Ref<RectTransform> naviRectTransform;

protected:
    void OnEnable() override;
};
