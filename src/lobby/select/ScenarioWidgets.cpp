#include "lobby/select/ScenarioWidgets.h"

#include "battle/flow/BattleDataMgr.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/MapAddInfo.h"
#include "meta/rewards/RewardItem.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/widgets/UIAssetIcon.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ScenarioDropSlot, Component, FIELDS(ScenarioImage, Dungeonobj, SpecialDugeon, _SpriteList))
DESCRIBE_COMPONENT(ScrollContent_subScenarioMapListItem, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(subScnarioMapListItem, ScenarioMapListItem, FIELDS(MapTypeText, _DropSlot),
                   OPERATIONS(OnClickSelectedMap_Info))
DESCRIBE_COMPONENT(ScenarioMapInfo, Component, FIELDS(mapInfo, firstRewardItem, clearImg),
                   OPERATIONS(SetActiveRewardItem))
DESCRIBE_COMPONENT(ScenarioNaviUI, Component, FIELDS(animator, naviText, naviRectTransform),
                   OPERATIONS(EnableAnimator, DisableAnimator))

void ScenarioDropSlot::Init(MapRewardAdventureType _type, const std::string& _iconPath) {
    Clear();
    if (_type == MapRewardAdventureType::Dungeon) {
        Helper_UI::SetActive(Dungeonobj, true);
        Helper_UI::Load_UIAssetIcon(SpecialDugeon, _iconPath);
    } else if (_type == MapRewardAdventureType::Scenario && ScenarioImage && _SpriteList) {
        Helper_UI::SetActive(ScenarioImage, true);
        ScenarioImage->imageTarget()->SetSprite(_SpriteList->GetSprite(_iconPath));
    }
}

void ScenarioDropSlot::Clear() {
    Helper_UI::SetActive(Dungeonobj, false);
    Helper_UI::SetActive(ScenarioImage, false);
}

// ---- subScnarioMapListItem ----

void subScnarioMapListItem::InitSub(const DataRef<GDS_BattleMap>& _map_script,
                                    const DataRef<GDS_BattleChapter>& _chapter, const Ref<Sprite>& _bg_sprite,
                                    bool _blind, int32_t curSerialID) {
    Clear();
    if (_map_script) _mapScript = _map_script;
    if (_chapter || _map_script) {
        IsChapter = static_cast<bool>(_chapter);
        mainTextName = Localized(IsChapter ? _chapter->InName : _map_script->InName);
        Helper_UI::Write(MapTypeText, Localized(IsChapter ? "ui_lobby_btn_scenario" : "ui_specialdungeon"));
    }
    Helper_UI::Write(nameText, mainTextName);
    if (mapBGImage) mapBGImage->SetSprite(_bg_sprite);
    Helper_UI::SetInteractive(GetComponent<Button>(), _blind);
    Helper_UI::SetActive(blindImage, _blind);
    _curChapterID = curSerialID;
}

void subScnarioMapListItem::Clear() { Helper_UI::SetActive(blindImage, false); }

void subScnarioMapListItem::OnClickSelectedMap_Info() {
    if (!IsChapter) return;
    BattleDataMgr::Instance()->isGotoAdventure = true;
    AdventureDataMgr::Instance()->SetCurDifficultyType(GDE_DifficultyType::Normal);
    BattleDataMgr::Instance()->SetBattleHandle(_mapScript, _curChapterID);
    UIMgr::Instance()->OpenWindow(WindowType::adventure);
}

// ---- ScenarioMapInfo ----

void ScenarioMapInfo::OnEnable() {
    Listen(AdventureDataMgr::eventChangedDiff, Bind<&ScenarioMapInfo::OnChangedDifficultyType>(this));
    AdventureDataMgr::Instance()->SetEventOpenMapInfo(true);
}

void ScenarioMapInfo::OnDisable() { AdventureDataMgr::Instance()->SetEventOpenMapInfo(false); }
void ScenarioMapInfo::OnChangedDifficultyType(GDE_DifficultyType) { GetObject()->SetActive(false); }

void ScenarioMapInfo::SetActiveRewardItem(bool isCleared) {
    if (firstRewardItem) firstRewardItem->Clear();
    Helper_UI::SetActive(clearImg, isCleared);
}

// ---- ScenarioNaviUI ----

void ScenarioNaviUI::OnEnable() {
    if (!naviText || !naviRectTransform) return;
    const float wanted = naviText->GetPreferredHeight();
    if (wanted > naviRectTransform->GetHeight())
        naviRectTransform->SetHeight(wanted + 2 * static_cast<float>(naviText->GetFontSize()));
}

void ScenarioNaviUI::EnableAnimator() { Helper_UI::SetEnabled(animator, true); }
void ScenarioNaviUI::DisableAnimator() { Helper_UI::SetEnabled(animator, false); }
