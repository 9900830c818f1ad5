#include "meta/missions/SubWindow_MissionChange.h"

#include "data/GameDB.h"
#include "engine/ui/Text.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(SubWindow_MissionChange, SubWindow, FIELDS(_title, _desc),
                   OPERATIONS(OnClickMissionChange))

Routine SubWindow_MissionChange::OnProcess_Open() {
    _data = MissionMgr::Instance()->_curChangeMission;
    if (!_data) co_return;
    _title->SetText(Localized("ui_mission_daily_change"));
    _desc->SetText(Localized(_data->GetInName()) + "\n" + Localized("ui_msgbox_mission_daily_change") +
                   "\n\n" +
                   Localized("ui_mission_daily_change_left",
                             {std::to_string(MissionMgr::Instance()->_availableNumReset)}));
}

Routine SubWindow_MissionChange::OnProcess_Close() {
    _data = nullptr;
    co_return;
}

void SubWindow_MissionChange::OnClickMissionChange() {
    if (_data && _data->IsEventMission())
        Tell("ui_msg_mission_daily_chage_error_1");
    else if (MissionMgr::Instance()->_availableNumReset > 0)
        MissionMgr::Instance()->RequestChangeMission();
    else
        Tell("ui_msg_mission_daily_chage_error_2", {std::to_string(GameDB::MaxResetMission)});
}
