#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

// What is to open as soon as the player is back in the lobby: the first of these that is set.
class ReservedUI {
public:
    ReservedUI(GDE_ContentsType content, WindowType wintype, SubWindowType subwin, GDE_MissionType mtype,
               int32_t missionParam)
        : _contents(content), _wintype(wintype), _subwintype(subwin), _missionType(mtype),
          _missionParam(missionParam) {}

    bool RunReservedUI();
    // Goes to where the player uses that feature. False outside the lobby, where nothing happens.
    static bool OpenContents(GDE_ContentsType contents);

private:
    GDE_ContentsType _contents;
    WindowType _wintype;
    SubWindowType _subwintype;
    GDE_MissionType _missionType;
    int32_t _missionParam;
};
