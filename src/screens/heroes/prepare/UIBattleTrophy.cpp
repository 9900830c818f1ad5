/*
 * Shows which trophies of the selected map are won and which rewards wait to be claimed.
 * InitTrophyInfo() resets the marks, reads the map's two achievements through ShowTrophy() and
 * hands the results to Init(), which a caller may also use directly with results it knows.
 * OpenTrophyInfo() and CloseTrophyPopup() wrap this in a popup and register and remove the back
 * key's function along with it.
 */
#include "screens/heroes/prepare/UIBattleTrophy.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionItem.h"
#include "meta/missions/MissionMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(UIBattleTrophy, Component,
                   FIELDS(_goldTrophy, _silverTrophy, _bronzeTrophy, _bronzeDesc, _infomationObj,
                          _missionGold, _missionSilver, _notiGold, _notiSilver),
                   OPERATIONS(OpenTrophyInfo, CloseTrophyPopup))

namespace {

// True when it has been won.
bool ShowTrophy(int32_t achieveID, const Ref<MissionItem>& item, const Ref<SceneObject>& claimMark) {
    Shared<MissionData> trophy = MissionMgr::Instance()->GetAchieveMission(achieveID);
    // An achievement that the mission manager does not have is built from its table row, so that
    // the item still has something to show. With no row either, the item is hidden and the trophy
    // counts as not won.
    if (const DataRef<GDS_Achieve> row = GameDB::Instance()->FindAchieveToID(achieveID); row && !trophy)
        trophy = MakeShared<AchieveMissionData>(row, true);
    Helper_UI::SetActive(item, static_cast<bool>(trophy));
    if (item) item->Init(trophy);
    Helper_UI::SetActive(claimMark, trophy && trophy->IsCanReqReward());
    // Won covers both a reward that is still to be claimed and an achievement that is completely
    // ended.
    return trophy && (trophy->IsCanReqReward() || trophy->IsCompleteEnd());
}

}  // namespace

void UIBattleTrophy::OnEnable() {
    // A received reward can change the claim marks, so everything is read again.
    Listen(MissionMgr::eventReceiveReward,
           Bind(this, [this](const Shared<MissionData>&) { InitTrophyInfo(); }));
}

// Its window may close under the popup, which must not keep the back key.
void UIBattleTrophy::OnDisable() { GameMgr::PopEscapeFunc(Bind<&UIBattleTrophy::CloseTrophyPopup>(this)); }

void UIBattleTrophy::Init(bool gold, bool silver, bool, bool isClear) {
    Helper_UI::SetActive(_goldTrophy, gold);
    Helper_UI::SetActive(_silverTrophy, silver);
    Helper_UI::SetActive(_bronzeTrophy, isClear);
    Helper_UI::SetKey(_bronzeDesc, "ui_trophy_bronze_desc");
}

void UIBattleTrophy::InitTrophyInfo() {
    // All marks go off first, so that without a selected battle or map none of an earlier one
    // remains.
    for (const Ref<SceneObject>& mark : {_goldTrophy, _silverTrophy, _bronzeTrophy, _notiGold, _notiSilver})
        Helper_UI::SetActive(mark, false);
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    const DataRef<GDS_BattleMap> map = battle ? battle->curMapScript : nullptr;
    if (!map) return;
    const bool gold = ShowTrophy(map->AchievementID1, _missionGold, _notiGold);
    const bool silver = ShowTrophy(map->AchievementID2, _missionSilver, _notiSilver);
    Init(gold, silver, false, MapDataMgr::Instance()->IsClearedMap(map->ID));
}

void UIBattleTrophy::OpenTrophyInfo() {
    Helper_UI::SetActive(_infomationObj, true);
    InitTrophyInfo();
    GameMgr::PushEscapeFunc(Bind<&UIBattleTrophy::CloseTrophyPopup>(this));
}

void UIBattleTrophy::CloseTrophyPopup() {
    GameMgr::PopEscapeFunc(Bind<&UIBattleTrophy::CloseTrophyPopup>(this));
    Helper_UI::SetActive(_infomationObj, false);
}
