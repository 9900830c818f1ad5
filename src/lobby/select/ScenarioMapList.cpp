#include "lobby/select/ScenarioMapList.h"

#include "assets/IconCacheMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/world/SceneObject.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/CombatIconUI.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "story/tutorial/TutorialMgr.h"

DESCRIBE_COMPONENT(ScrollContent_ScenarioMapListItem, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScenarioMapList, Component, FIELDS(mapListScrollRect))

namespace {

constexpr int32_t fewestMapsToScroll = 7;
constexpr int32_t rowsAboveTarget = 2;

Ref<Sprite> LoadBanner(const GDS_BattleMap& map) {
    const Ref<IconCacheMgr> icons = IconCacheMgr::Instance();
    Ref<Sprite> own;
    if (map.MapType != GDE_MapType::AdventureHard && map.MapType != GDE_MapType::KingsTreasure)
        own = icons->Load(AssetBundleType::UI_ChapterBanner, "mapbanner_" + map.InName);
    return own ? own : icons->Load(AssetBundleType::UI_ChapterBanner, "mapbanner_default");
}

bool HasTrophy(int32_t achievementID) {
    const auto mission = MissionMgr::Instance()->GetAchieveMissionData(achievementID);
    return mission && (mission->IsCanReqReward() || mission->IsCompleteEnd());
}

}  // namespace

void ScenarioMapList::OnCreate() {
    if (!mapListScrollRect || !mapListScrollRect->GetContent()) return;
    _mapListScrollContent =
        mapListScrollRect->GetContent()->GetComponent<ScrollContent_ScenarioMapListItem>();
    if (_mapListScrollContent)
        _mapListScrollContent->eventItemUpdate = Bind<&ScenarioMapList::OnScrollUpdateMapListItem>(this);
}

void ScenarioMapList::OnEnable() {
    if (_mapListScrollContent && !TutorialMgr::Instance()->IsPlayingTutorial())
        _mapListScrollContent->SelectedItemIndex(0);
    Listen(AdventureDataMgr::eventChangedDiff, Bind<&ScenarioMapList::OnChangedDifficultyType>(this));
    Listen(AdventureDataMgr::eventSelectedMap, Bind<&ScenarioMapList::OnSelectedMap>(this));
    Listen(AdventureDataMgr::eventSelectedIcon, Bind<&ScenarioMapList::OnSelectedScenario>(this));
}

void ScenarioMapList::OnSelectedScenario(Ref<CombatIconUI> icon) {
    if (icon && icon->iconType == CombatIconType::chapter) Init(true);
}

// ---- The rows ----

void ScenarioMapList::Init(bool _is_reset_index) {
    if (!_mapListScrollContent) return;
    _curChapterID = SelectedBattle().curChapterID();
    if (_curChapterID == 0)
        _mapListScrollContent->TryListUpdate(0);
    else if (MapDataMgr::Instance()->FindMapList(_curChapterID, _mapList))
        TryItemListUpdate(_is_reset_index, _curChapterID);
}

void ScenarioMapList::TryItemListUpdate(bool _is_reset_index, int32_t chapterid) {
    if (!_mapListScrollContent) return;
    _lastUnlockedIndex = GetLastOpenMapIndex();
    _mapListScrollContent->TryListUpdate(static_cast<int32_t>(_mapList.size()));
    if (_is_reset_index) UpdateScrollIndex(chapterid, _lastUnlockedIndex);
}

int32_t ScenarioMapList::GetLastOpenMapIndex() const {
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    const auto next =
        std::ranges::find_if(_mapList, [&](const auto& map) { return !maps->IsClearedMap(map->ID); });
    if (next != _mapList.begin())
        return static_cast<int32_t>(std::min(next, _mapList.end() - 1) - _mapList.begin());

    const DataRef<GDS_BattleChapter> chapter = GameDB::Instance()->FindBattleChapter(_curChapterID);
    if (!chapter) return -1;
    const bool followsCleared = !_mapList.empty() && (chapter->UnlockPrevChapterID == 0 ||
                                                      maps->IsClearChapter(chapter->UnlockPrevChapterID));
    return followsCleared ||
                   AdventureDataMgr::Instance()->IsChapterUnlock(chapter->DifficultyType, chapter->ID)
               ? 0
               : -1;
}

void ScenarioMapList::OnScrollUpdateMapListItem(int32_t _item_index, Ref<ScenarioMapListItem> _instance) {
    if (_item_index < 0 || _item_index >= std::ssize(_mapList) || !_instance) return;
    const DataRef<GDS_BattleMap> map = _mapList[static_cast<size_t>(_item_index)];
    _instance->Init(map, LoadBanner(*map), _lastUnlockedIndex < _item_index, HasTrophy(map->AchievementID1),
                    HasTrophy(map->AchievementID2), false);
    if (TutorialMgr::Instance()->IsPlayingTutorial())  // its steps find the row by this name
        _instance->GetObject()->name = "ScenarioMapListItem_" + std::to_string(_item_index);
}

// ---- Scrolling ----

bool ScenarioMapList::IsSameCurChapterID() const {
    const BattleHandle& handle = SelectedBattle();
    const int32_t last = MapDataMgr::LoadLastPosition(handle.fixedMapType()).chapter;
    return handle.curChapterScript && handle.curChapterID() == last &&
           MapDataMgr::Instance()->IsUnlockedChapter(last);
}

void ScenarioMapList::SetSelectedScrollIndex() {
    if (!_mapListScrollContent || !IsSameCurChapterID()) return;
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    const BattleHandle& handle = *battle->selectedBattleHandle();
    const int32_t chapter = handle.curChapterID();
    const int32_t map = battle->isGotoAdventure || handle.curMapScript
                            ? handle.curMapID()
                            : MapDataMgr::LoadLastPosition(handle.fixedMapType()).map;

    int32_t index =
        maps->IsUnlockedMap(chapter, map, GDE_MapType::None) ? MapDataMgr::GetMapIndex(chapter, map) : 0;
    const int32_t following = MapDataMgr::GetMapIndex(chapter, map + 1);
    if (maps->IsClearedMap(map) && following >= 0 && !maps->IsClearedMap(map + 1)) index = following;
    UpdateScrollIndex(chapter, index);
}

void ScenarioMapList::UpdateScrollIndex(int32_t chapterid, int32_t mapindex) {
    const bool isLong = MapDataMgr::GetChapterMaxIndex(chapterid) >= fewestMapsToScroll;
    _mapListScrollContent->SelectedItemIndex(isLong ? std::max(mapindex - rowsAboveTarget, 0) : 0);
}
