#pragma once

#include <vector>

#include "core/util/DateTime.h"
#include "data/tables/DesignEnums.h"
#include "ui/windows/MainWindow.h"

class DailyDungeonLevelUI;
class DailyDungeonUI;
class HelpTooltip;
class LocalizeString;
class UIRemainedTime;

// The three daily dungeons and the levels of the selected one; the server's day says which are open. Tickets are
// asked for when the battle starts, not here.
class BattleDailyDungeonWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void OnChangedDay(DayOfWeek _day);  // selects the first dungeon that is open
    void OnChangedDungeonType(GDE_MapType dungeontype);
    void OnClickDungeonType(Ref<DailyDungeonUI> dungeonType);
    void OnClickDungeonLevel(Ref<DailyDungeonLevelUI> level);

    Ref<UIRemainedTime> _resetRemainedTime;
    Ref<LocalizeString> _textDungeonName;
    std::vector<Ref<DailyDungeonUI>> dungeonDayUIList;
    std::vector<Ref<DailyDungeonLevelUI>> dungeonLevelList;  // three
    // The name of an icon for each level. They are large, so only those of the selected dungeon are loaded.
    std::vector<std::string> DailyGoldSprite;
    std::vector<std::string> DailyTalentPointSprite;
    std::vector<std::string> DailyEquipExpSprite;
    std::vector<Ref<HelpTooltip>> _helpList;

protected:
    WindowType GetWindowType() const override { return WindowType::dailyDungeon; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
};
