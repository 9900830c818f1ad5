#pragma once

#include <string>
#include <vector>

#include "core/util/DateTime.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class GrayUI;
class LocalizeString;

// One of the three daily dungeons: open on the selected day, or how long it is until then.
class DailyDungeonUI : public Component {
    DESCRIBED_COMPONENT
public:
    static bool IsOpen(GDE_MapType type, DayOfWeek day);

    void SetActiveToggleText(bool _active);                        // open or closed
    DateTime GetDayToPlay(DateTime curtime, int32_t depth) const;  // gives up after a week
    void SetActiveSelectImage(bool _active);                       // only a closed one has that mark
    void SetActiveEffect(bool _active);
    void SetActiveClear(bool _active);

    GDE_MapType mapType = GDE_MapType::None;
    Ref<SceneObject> selectTextObj;   // while it is open
    Ref<SceneObject> disableTextObj;  // while it is closed
    Ref<SceneObject> selectImage;
    Ref<SceneObject> effectImage;
    Ref<SceneObject> clearImage;
    Ref<Text> _txtRemainedTime;
};

// One of a daily dungeon's three levels.
class DailyDungeonLevelUI : public Component {
    DESCRIBED_COMPONENT
public:
    // `active`: the dungeon is open today. `isPlay`: the level before is cleared.
    void SetDungeonInfo(bool active, bool isPlay, const std::string& nameKey, int32_t ticket,
                        GDE_MapType _type, int32_t _level, int32_t _mapid);
    bool isActive() const;  // both
    int32_t NeedTicket() const { return _needTicket; }

    GDE_MapType type = GDE_MapType::None;
    int32_t mapID = 0;
    int32_t level = 0;
    bool _isPlay = false;

    Ref<LocalizeString> _dungeonName;
    Ref<LocalizeString> _ticketNumber;
    Ref<LocalizeString> _dungeonLevelTxt;
    Ref<SceneObject> _objActive;
    Ref<SceneObject> _objInActive;
    Ref<Image> _activeImage;
    Ref<Image> _inActiveImage;
    Ref<GrayUI> _grayUI;  // until it is cleared

private:
    int32_t _needTicket = 0;
};

// The three dungeons on another screen; they follow the day by themselves.
class DailyDungeonGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void OnChangedDay(DayOfWeek _day);

    std::vector<Ref<DailyDungeonUI>> dungeonDayUIList;

protected:
    void OnEnable() override;
};
