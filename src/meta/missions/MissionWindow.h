#pragma once

#include <vector>

#include "engine/world/Shared.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindowType.h"

class HelpTooltip;
class MissionData;
class MissionItemGroup;
class ToggleGroupUI;
class UIBadge;

// Daily missions, weekly ones and achievements, a tab for each. It opens on the one that MissionMgr names.
class MissionWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void ChangedDayOfWeek();
    void UpdateCategoryTab(bool closeNoticeSubWindow);
    void UpdateToggleCompleteIcon();

protected:
    WindowType GetWindowType() const override { return WindowType::mission; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void OnReceiveReward(Shared<MissionData>) { UpdateToggleCompleteIcon(); }
    void OnClickToggle(int32_t prev_index, int32_t cur_index, Ref<ToggleGroupUI> groupUI);
    void UpdateLocks(SubWindowType closed);

    bool _isDailyLocked = false;  // the achievements were not the player's choice
    Ref<ToggleGroupUI> toggleGroup;
    Ref<MissionItemGroup> missionItemGroup;
    Ref<UIBadge> _dailyMissionComplete;
    Ref<UIBadge> _weeklyMissionComplete;
    Ref<UIBadge> _achievementComplete;
    std::vector<Ref<HelpTooltip>> _helpList;
};
