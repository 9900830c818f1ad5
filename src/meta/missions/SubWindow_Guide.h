#pragma once

#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

class MissionData;
class MissionItem;
class ScrollContent_MissionItem;

// All steps of the guide; it opens with the current one in view.
class SubWindow_Guide : public SubWindow {
    DESCRIBED_COMPONENT
protected:
    SubWindowType GetWindowType() const override { return SubWindowType::guideWindow; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_return; }

private:
    void Init();
    void OnMissionScrollUpdateItem(int32_t item_index, Ref<MissionItem> guideItem);
    void OnReceiveReward(Shared<MissionData>);
    void OnChangeCurMission(Shared<MissionData>) { Init(); }

    Ref<ScrollContent_MissionItem> _missionScroll;
};
