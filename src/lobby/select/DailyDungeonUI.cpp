#include "lobby/select/DailyDungeonUI.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/select/MapAddInfo.h"
#include "lobby/select/MapDataMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "rules/DungeonDays.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(DailyDungeonUI, Component,
                   FIELDS(mapType, selectTextObj, disableTextObj, selectImage, effectImage, clearImage,
                          _txtRemainedTime))
DESCRIBE_COMPONENT(DailyDungeonLevelUI, Component,
                   FIELDS(_dungeonName, _ticketNumber, _dungeonLevelTxt, _objActive, _objInActive,
                          _activeImage, _inActiveImage, _grayUI))
DESCRIBE_COMPONENT(DailyDungeonGroup, Component, FIELDS(dungeonDayUIList))

bool DailyDungeonUI::IsOpen(GDE_MapType type, DayOfWeek day) {
    return DungeonDays::IsOpen(*GameDB::Instance(), type, day);
}

void DailyDungeonUI::SetActiveToggleText(bool _active) {
    Helper_UI::SetActive(selectTextObj, _active);
    Helper_UI::SetActive(disableTextObj, !_active);
    Helper_UI::SetActive(selectImage, false);
    if (_active || !_txtRemainedTime) return;
    const Ref<ServerTime> clock = ServerTime::Instance();
    const DateTime now = clock->Now();
    const DateTime opening = GetDayToPlay(clock->GetNextDay(now), 0);
    const double seconds =
        static_cast<double>(opening.GetTicks() - now.GetTicks()) / DateTime::ticksPerSecond;
    _txtRemainedTime->SetText(clock->RemainedTimeAdjusted(seconds));
}

DateTime DailyDungeonUI::GetDayToPlay(DateTime curtime, int32_t depth) const {
    if (depth > 6 || IsOpen(mapType, curtime.GetDayOfWeek())) return curtime;
    return GetDayToPlay(ServerTime::Instance()->GetNextDay(curtime), depth + 1);
}

void DailyDungeonUI::SetActiveSelectImage(bool _active) {
    if (Helper_UI::IsActive(disableTextObj)) Helper_UI::SetActive(selectImage, _active);
}

void DailyDungeonUI::SetActiveEffect(bool _active) { Helper_UI::SetActive(effectImage, _active); }
void DailyDungeonUI::SetActiveClear(bool _active) { Helper_UI::SetActive(clearImage, _active); }

// ---- DailyDungeonLevelUI ----

void DailyDungeonLevelUI::SetDungeonInfo(bool active, bool isPlay, const std::string& nameKey, int32_t ticket,
                                         GDE_MapType _type, int32_t _level, int32_t _mapid) {
    type = _type;
    level = _level;
    mapID = _mapid;
    _needTicket = ticket;
    _isPlay = isPlay;
    Helper_UI::SetKey(_dungeonName, nameKey);
    Helper_UI::SetKey(_dungeonLevelTxt, "ui_common_level", {std::to_string(level)});
    if (const Ref<Text> text = LocalizeString::TextOf(_dungeonLevelTxt))
        MapAddInfo::ShowDifficulty(text, text->GetText(), MapAddInfo::GetLevelColor(level));
    if (_grayUI) _grayUI->SetGrayMaterial(!MapDataMgr::Instance()->IsClearedMap(mapID));
    Helper_UI::SetActive(_objActive, active && isPlay);
    Helper_UI::SetActive(_objInActive, !isActive());
    if (isActive()) Helper_UI::Write(_ticketNumber, "- " + std::to_string(ticket));
}

bool DailyDungeonLevelUI::isActive() const { return Helper_UI::IsActive(_objActive); }

// ---- DailyDungeonGroup ----

void DailyDungeonGroup::OnEnable() {
    Listen(AccountMgr::eventChangedDay, Bind<&DailyDungeonGroup::OnChangedDay>(this));
    OnChangedDay(GameMgr::Instance()->curDayOfWeek());
}

void DailyDungeonGroup::OnChangedDay(DayOfWeek _day) {
    for (const Ref<DailyDungeonUI>& icon : dungeonDayUIList)
        icon->SetActiveToggleText(DailyDungeonUI::IsOpen(icon->mapType, _day));
}
