#pragma once

#include <vector>

#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

class MissionData;
class MissionItem;

// Tells in passing which missions have made progress, a strip for each, and goes by itself. It is in nobody's way.
class SubWindow_MissionAlarm : public SubWindow {
    DESCRIBED_COMPONENT
protected:
    SubWindowType GetWindowType() const override { return SubWindowType::missionAlarm; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;

private:
    void AddMissions(const std::vector<Shared<MissionData>>& missions);
    void Init();
    Routine OnProcessMissionAlarm();

    Ref<MissionItem> tempItem;
    Ref<SceneObject> corner;  // holds the strips where no result has room for them
    float delay = 0;          // how long a strip stays: the length of its clip
    std::vector<Shared<MissionData>> _missionList;
    std::vector<Ref<SceneObject>> _objList;
};
