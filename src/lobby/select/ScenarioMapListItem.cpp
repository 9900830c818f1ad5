#include "lobby/select/ScenarioMapListItem.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/rewards/RewardItem.h"
#include "roster/items/Helper_Item.h"
#include "screens/heroes/prepare/UIBattleTrophy.h"
#include "screens/heroes/widgets/ActorGradeUI.h"
#include "story/StoryMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ScenarioMapListItem, Component,
                   FIELDS(mapBGImage, nameText, _trophy, blindImage, SelectedImage, lastStageImage,
                          rewardItem, mapClearGrade),
                   OPERATIONS(OnClickSelectedMap))

void ScenarioMapListItem::Init(const DataRef<GDS_BattleMap>& _map_script, const Ref<Sprite>& _bg_sprite,
                               bool _blind, bool goldTrophy, bool silverTrophy, bool bronzeTrophy) {
    if (!_map_script) return;
    _mapScript = _map_script;
    IsClear = MapDataMgr::Instance()->IsClearedMap(_mapScript->ID);
    if (_trophy) _trophy->Init(goldTrophy, silverTrophy, bronzeTrophy, IsClear);
    SetActiveLastImage(!_blind && !IsClear);
    Helper_UI::Write(nameText, Localized(_mapScript->InName));
    if (mapBGImage && _bg_sprite) mapBGImage->SetSprite(_bg_sprite);
    _isBlind = _blind;
    InitReward();
    Helper_UI::SetActive(blindImage, _blind);
    _curChapterID = SelectedBattle().curChapterID();
}

void ScenarioMapListItem::InitReward() {
    CloseRewardUI();
    if (!_mapScript) return;
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    IsClear = maps->IsClearedMap(_mapScript->ID);
    if (!IsClear) return RewardSlot(_mapScript->FirstRewardID, _mapScript->FirstRewardType);
    if (!mapClearGrade) return;
    Helper_UI::SetActive(mapClearGrade, true);
    const int32_t grade =
        maps->FindClearedMapLevel(_mapScript->MapType, GDE_DifficultyType::Normal, _mapScript->ID);
    if (grade > 0)
        mapClearGrade->SetGrade(grade);
    else
        mapClearGrade->Clear();  // the row may have shown another map's
}

void ScenarioMapListItem::RewardSlot(int32_t rewardID, GDE_RewardType rewardType) {
    if (!rewardItem) return;
    rewardItem->Clear();
    const int32_t level = rewardType == GDE_RewardType::ItemEquip ? _mapScript->RewardLevel : 1;
    Helper_Item::SetReward(rewardItem, rewardType, rewardID, 0, false, level);
}

void ScenarioMapListItem::CloseRewardUI() {
    if (rewardItem) rewardItem->Clear();
    Helper_UI::SetActive(mapClearGrade, false);
}

void ScenarioMapListItem::SetActiveLastImage(bool on) { Helper_UI::SetActive(lastStageImage, on); }
void ScenarioMapListItem::SetActiveSelectedImage(bool on) { Helper_UI::SetActive(SelectedImage, on); }

void ScenarioMapListItem::OnClickSelectedMap() {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;
    if (_isBlind) {
        Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "msgbox_map_unlock_desc");
        return;
    }
    BattleDataMgr::Instance()->SetBattleHandle(_mapScript, _curChapterID);
    StartRoutine(BattleCombatPrepare(_curChapterID));
}

// The preparation opens beneath the chapter's story, if one is due, and not at all when the other thumb has chosen
// something else by then.
Routine ScenarioMapListItem::BattleCombatPrepare(int32_t chapterID) {
    const int32_t mapID = _mapScript->ID;
    co_await NextFrame();
    const Ref<StoryMgr> story = StoryMgr::Instance();
    if (story->PlayChapterIntro(chapterID))
        while (!story->_isLoadedDialog && !story->EndDialog) co_await NextFrame();
    if (SelectedBattle().curMapID() == mapID && SelectedBattle().curChapterID() == chapterID)
        UIMgr::Instance()->OpenWindow(WindowType::combatPrepare);
}
