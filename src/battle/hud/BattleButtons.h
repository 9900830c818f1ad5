#pragma once

#include <vector>

#include "battle/hud/HudTypes.h"
#include "engine/world/Component.h"
#include "ui/windows/WindowType.h"

namespace engine {
class WidgetAnimator;
}

// The small buttons of the battle's interface and of the result windows.

// Whether the heroes use their active skills by themselves.
class BattleAutoButton : public Component {
    DESCRIBED_COMPONENT
public:
    void ToggleAutoBattle();
    void SetAutoBattle(AutoBattleType type);  // only shows it
    void SetVisibleLockObject(bool is_on);
    void SetBattleScaleButton(bool isOn);
    void UpdateAnimation();
    void StopAni();  // it also leaves the interface

    Ref<WidgetAnimator> anim;
    Ref<SceneObject> lockAutoImage, lockObject, battleScaleButton;
    Ref<SceneObject> _NormalMark, _AutoMark;

protected:
    void OnEnable() override;
};

// Battles have one speed, so this does nothing.
class BattleSacleButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClickChangeBattleScale() {}
    void UpdateAnimation() {}
};

// Surrenders, after asking.
class BattleCancelButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnCancelBattle();
    void OnMsgBoxEvent_CancelBattle(bool isOk);
};

class BattleContinueButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClickContinueBattle();
};

class BattleGotoLobbyButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnGotoLobby();                 // `reserveWindow` opens there
    void OnGotoLobby_OpenLastWindow();  // the window in which such battles are chosen opens there

    WindowType reserveWindow = WindowType::none;
};

// The same map again, by way of the team's preparation.
class BattleReplayButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnReplayBattle();
};

// Hides parts of the interface; all of its kind follow one switch.
class HidePveUI : public Component {
    DESCRIBED_COMPONENT
public:
    void onToggleHideBtn();
    void UpdateVisible();

    std::vector<Ref<SceneObject>> _targetObjs;
    bool _DoHideToggleOnStart = true;

protected:
    void OnStart() override { _DoHideToggleOnStart ? onToggleHideBtn() : UpdateVisible(); }
    void OnUpdate() override;

private:
    bool _bShowTargets = true;
};
