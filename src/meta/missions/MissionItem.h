#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class MissionData;
class RewardGroup;
class UIRemainedTime;

// The row of one mission in any list: what it asks, how far it is, what it gives, and the buttons that fit
// its state. Scenes place the template "interface/MissionItem"; a row may lack any of its widgets.
class MissionItem : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<MissionData>& _mission_info);  // none empties the row
    void InitText();
    void InitReward();
    void SetActiveMissionClear(bool _active);
    void OnHideObject() { GetObject()->SetActive(false); }

    void OnClickRecvReward();
    void OnClickPersonalMissionPlay();
    void OnClickPersonalMissionReplay() { OnClickPersonalMissionPlay(); }
    void OnClickShortCut();
    void OnClickChange();
    void OpenWindowMissionType();  // goes to where the mission is played

    Shared<MissionData> _data;
    bool IsGotoLobby = false;  // for the tutorial: the shortcut only leads to the lobby

private:
    void ShowKind();
    void ShowState();
    void ShowGauge();

    Ref<SceneObject> _activeObject;
    Ref<SceneObject> _onEmpty;
    Ref<SceneObject> _markNormalMission;
    Ref<SceneObject> _markWeeklyMisson;
    Ref<SceneObject> _markEventMission;
    Ref<SceneObject> _markPersonalMission;
    Ref<SceneObject> _markAchieve;
    Ref<Text> titleText;
    Ref<Text> descText;
    Ref<Text> gaugeText;
    Ref<Image> gaugeImageBG;
    Ref<Image> gaugeImage;
    Ref<RewardGroup> _rewardGroup;
    Ref<SceneObject> _btnPlay;
    Ref<SceneObject> _btnReplay;
    Ref<SceneObject> _btnRecvReward;
    Ref<SceneObject> _btnShortCut;
    Ref<SceneObject> _btnRefresh;
    Ref<SceneObject> _btnChange;
    Ref<SceneObject> clearImage;
    Ref<SceneObject> _onEndState;
    Ref<SceneObject> _onLockState;
    Ref<SceneObject> _onNewState;
    Ref<SceneObject> _markForCannotChange;
    Ref<UIRemainedTime> _remainedMissionTime;
};
