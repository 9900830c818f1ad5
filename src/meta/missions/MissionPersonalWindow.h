#pragma once

#include <vector>

#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

class HelpTooltip;
class MissionData;
class MissionItemGroup;

// The story of the selected hero, mission by mission. It lies over his window, beside him.
class MissionPersonalWindow : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void Refresh();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::personalMission; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void OnReceiveReward(Shared<MissionData>);

    Ref<MissionItemGroup> missionItemGroup;
    std::vector<Ref<HelpTooltip>> _helpList;
};
