#pragma once

#include "engine/world/Lasting.h"
#include "engine/world/StaticEvent.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Button;
class WidgetAnimator;
}  // namespace engine

class LocalizeString;
class RewardGroup;
struct Rewards;

// Shows what the player has just got, one thing after the other: the set that was handed over, or else the
// latest one of MissionMgr. Team experience that waited is added now, and may queue the level-up.
class SubWindow_Reward : public SubWindow {
    DESCRIBED_COMPONENT
public:
    // Rewards are claimed above other windows and bring pieces, levels and whatever these open. So each window that
    // shows such things does it anew now.
    inline static StaticEvent<> eventClosed;

    static void SetParamReward(const Shared<Rewards>& set) { *_paramReward = set; }  // for its next opening
    static void Show();           // opens it; if it is open still, it begins anew with the latest rewards
    static void AddWaitingExp();  // and queue the level-up that it brings
    const Shared<Rewards>& GetRewards() const { return rewards; }
    void OnClickClose() { CloseWindow(); }
    void RenewRewards();  // with the upgrade marks as they are now

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::reward; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;

private:
    void Fill();
    void ShowOccasion();
    void ShowExplore();
    void SetTexts(const std::string& title, const std::string& desc,
                  const std::vector<std::string>& params = {});
    void SetConfirm(const std::string& key, const Callback<void()>& action);
    void ShowItemName();
    void ShowUnlockedContent();
    void Appear();
    Routine Reveal();
    void OpenExploreStart();

    inline static Lasting<Shared<Rewards>> _paramReward;

    Ref<LocalizeString> missionTitle;
    Ref<LocalizeString> missionDesc;
    Ref<LocalizeString> unlockContentTitle;
    Ref<LocalizeString> unlockContentDesc;
    Ref<LocalizeString> exploreBigSucces;
    Ref<RewardGroup> _rewardGroup;
    Ref<LocalizeString> _RewardItemName;  // its parent is shown and hidden
    Ref<WidgetAnimator> _anim;
    Ref<Button> _confirmButton;
    Ref<LocalizeString> _confirmTxt;
    Ref<SceneObject> _cancelButton;
    float _delay = 0.25f;  // before each item
    float _StartDelay = 0.25f;
    bool isPlaying = true;
    bool IsRewardGetAnimLongType = false;
    bool IsBigSucces = false;
    Shared<Rewards> rewards;
};
