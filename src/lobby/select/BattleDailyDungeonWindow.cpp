#include "lobby/select/BattleDailyDungeonWindow.h"

#include "assets/IconCacheMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "lobby/select/DailyDungeonUI.h"
#include "lobby/select/MapDataMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/localize/TextWidgets.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleDailyDungeonWindow, MainWindow,
                   FIELDS(_resetRemainedTime, _textDungeonName, dungeonDayUIList, dungeonLevelList,
                          DailyGoldSprite, DailyTalentPointSprite, DailyEquipExpSprite, _helpList),
                   OPERATIONS(OnClickDungeonType, OnClickDungeonLevel))

namespace {

using Row = GDS_BattleDailyDungeon;

struct Dungeon {
    GDE_MapType type;
    const char* nameKey;
    std::vector<std::string> BattleDailyDungeonWindow::*sprites;
    std::array<int32_t Row::*, 3> maps;
};

constexpr Dungeon dungeons[] = {
    {GDE_MapType::DailyGold,
     "ui_dailydungeon_gold_title",
     &BattleDailyDungeonWindow::DailyGoldSprite,
     {&Row::MapDailyGold_1, &Row::MapDailyGold_2, &Row::MapDailyGold_3}},
    {GDE_MapType::DailyEquipExp,
     "ui_dailydungeon_equipexp_title",
     &BattleDailyDungeonWindow::DailyEquipExpSprite,
     {&Row::MapDailyEquipExp_1, &Row::MapDailyEquipExp_2, &Row::MapDailyEquipExp_3}},
    {GDE_MapType::DailyTalentPoint,
     "ui_dailydungeon_skillpoint_title",
     &BattleDailyDungeonWindow::DailyTalentPointSprite,
     {&Row::MapDailyTalentPoint_1, &Row::MapDailyTalentPoint_2, &Row::MapDailyTalentPoint_3}}};

}  // namespace

Routine BattleDailyDungeonWindow::OnProcess_Open() {
    ListenWhileOpen(AccountMgr::eventChangedDay, Bind<&BattleDailyDungeonWindow::OnChangedDay>(this));
    ListenWhileOpen(AccountMgr::eventChangedDailyDungeon,
                    Bind<&BattleDailyDungeonWindow::OnChangedDungeonType>(this));
    AccountMgr::Instance()->SetCurSelectDayOfWeek(GameMgr::Instance()->curDayOfWeek());
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    co_await NextFrame();
}

Routine BattleDailyDungeonWindow::OnProcess_Close() { co_await NextFrame(); }

void BattleDailyDungeonWindow::OnChangedDay(DayOfWeek _day) {
    _resetRemainedTime->Init(static_cast<float>(ServerTime::Instance()->GetRemainedSecondToNextDay()));
    GDE_MapType selectedMapType = GDE_MapType::None;
    for (const Ref<DailyDungeonUI>& icon : dungeonDayUIList) {
        const bool isOpen = DailyDungeonUI::IsOpen(icon->mapType, _day);
        if (isOpen && selectedMapType == GDE_MapType::None) selectedMapType = icon->mapType;
        icon->SetActiveToggleText(isOpen);
    }
    AccountMgr::Instance()->SetDailyDungeonType(selectedMapType);
    BattleDataMgr::Instance()->SetBattleHandle(selectedMapType);
}

void BattleDailyDungeonWindow::OnChangedDungeonType(GDE_MapType dungeontype) {
    const Dungeon* const dungeon = std::ranges::find(dungeons, dungeontype, &Dungeon::type);
    if (dungeon == std::end(dungeons)) return;
    Helper_UI::SetKey(_textDungeonName, BattleDataMgr::Instance()->GetDailyBattleTitleLocalKey(dungeontype));
    for (const Ref<DailyDungeonUI>& icon : dungeonDayUIList)
        icon->SetActiveEffect(icon->mapType == dungeontype);

    const DayOfWeek day = AccountMgr::Instance()->curSelectDayOfWeek();
    const DataRef<Row> dailyScript = GameDB::Instance()->FindBattleDailyDungeon(ToInt(day) + 1);
    const auto mapAt = [&](size_t i) { return dailyScript ? *dailyScript.*dungeon->maps[i] : 0; };
    for (size_t i = 0; i < std::min(dungeonLevelList.size(), dungeon->maps.size()); ++i) {
        DailyDungeonLevelUI& entry = *dungeonLevelList[i];
        const Ref<Sprite> picture = IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_SpecialDungeon,
                                                                   (this->*dungeon->sprites).at(i));
        entry._activeImage->SetSprite(picture);
        entry._inActiveImage->SetSprite(picture);
        const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapAt(i));
        entry.SetDungeonInfo(map && DailyDungeonUI::IsOpen(dungeontype, day),
                             i == 0 || MapDataMgr::Instance()->IsClearedMap(mapAt(i - 1)), dungeon->nameKey,
                             map ? map->ReqTicket : 0, dungeontype, static_cast<int32_t>(i) + 1, mapAt(i));
    }
    BattleDataMgr::Instance()->SetBattleHandle(dungeontype);
}

void BattleDailyDungeonWindow::OnClickDungeonType(Ref<DailyDungeonUI> dungeonType) {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;  // it will show the selected battle
    AccountMgr::Instance()->SetDailyDungeonType(dungeonType->mapType);
    for (const Ref<DailyDungeonUI>& icon : dungeonDayUIList) icon->SetActiveSelectImage(icon == dungeonType);
}

void BattleDailyDungeonWindow::OnClickDungeonLevel(Ref<DailyDungeonLevelUI> level) {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;
    if (!level->_isPlay) return Tell("msgbox_map_unlock_desc");
    if (!level->isActive()) return;
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    maps->dailyDungeonDiff = maps->IsClearedMap(level->mapID) ? level->level : level->level - 1;
    AccountMgr::Instance()->dailyDungeonLevel = level->level;
    BattleDataMgr::Instance()->SetBattleHandle(AccountMgr::Instance()->dailyDungeonType());
    BattleDataMgr::Instance()->SetMap(level->mapID);
    UIMgr::Instance()->OpenWindow(WindowType::combatPrepare);
}
