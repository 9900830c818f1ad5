#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

class LocalizeString;
class MissionData;

// The guide mission that is next, and how far the player has come with it.
class LobbyUI_SimpleGuideMission : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(Shared<MissionData> curMission);  // hides the panel when the guide is over
    void OnClickShortCut();
    void OnClickOpenGuideWindow();
    void TestReward();  // claims it, if it is done

    Ref<SceneObject> _body;
    Ref<LocalizeString> _txtGuideName;
    Ref<SceneObject> _onProgressing;
    Ref<LocalizeString> _txtProgressingRate;
    Ref<LocalizeString> _txtGuideMissionDesc;
    Ref<SceneObject> _onCompleted;

protected:
    void OnEnable() override;

private:
    Shared<MissionData> _curMission;
};
