#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

class LocalizeString;
class MissionItem;

// The three trophies of a map, bronze for clearing it and two that are achievements, and the popup that tells
// how they are won. Scenes place the template "interface/TrophyInfo"; any widget may be missing.
class UIBattleTrophy : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(bool gold, bool silver, bool bronze, bool isClear);  // `isClear` decides on bronze
    void InitTrophyInfo();                                         // of the selected map
    void OpenTrophyInfo();
    void CloseTrophyPopup();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<SceneObject> _goldTrophy;
    Ref<SceneObject> _silverTrophy;
    Ref<SceneObject> _bronzeTrophy;
    Ref<LocalizeString> _bronzeDesc;
    Ref<SceneObject> _infomationObj;
    Ref<MissionItem> _missionGold;
    Ref<MissionItem> _missionSilver;
    Ref<SceneObject> _notiGold;  // its reward can be claimed
    Ref<SceneObject> _notiSilver;
};
