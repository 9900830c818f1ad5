#pragma once

#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

class LocalizeString;
class MissionData;
class RewardGroup;

// Announces a mission that is done and offers its reward. Only the queue of popups opens these; after a claim the
// queue goes on when the reward has been shown.
class MissionClearPopup : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void SetClearMissionData(const Shared<MissionData>& data);
    void OnClickReward();
    void OnClickCancel() { CloseWindow(); }

protected:
    void InitWindow() override {}
    Routine OnProcess_Close() override { co_return; }
    void Announce(const Shared<MissionData>& mission);  // closes unless it waits for that
    virtual void Claim() = 0;

    Shared<MissionData> _missionItemData;

private:
    Ref<LocalizeString> missionTitle;
    Ref<LocalizeString> missionDesc;
    Ref<RewardGroup> _rewardGroup;
};

// For all missions but the guide's.
class SubWindow_MissionClear : public MissionClearPopup {
    DESCRIBED_COMPONENT
public:
    void OnClickMoveToMissionWindow();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::missionClear; }
    Routine OnProcess_Open() override;
    void Claim() override;

private:
    void OnReceiveDailyReward(int32_t missionID);
    void OnReceiveAchieveReward(int32_t missionID) { OnReceiveDailyReward(missionID); }
};

// For the guide's current step. The guide's window follows its reward.
class SubWindow_GuideMissionClear : public MissionClearPopup {
    DESCRIBED_COMPONENT
protected:
    SubWindowType GetWindowType() const override { return SubWindowType::guideMissionClear; }
    Routine OnProcess_Open() override;
    void Claim() override;
};
