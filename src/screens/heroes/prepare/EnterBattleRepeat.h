#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class WidgetAnimator;
}

// The switch for repeating a battle. It is off whenever it appears, and a tap can only switch it off.
class EnterBattleRepeat : public Component {
    DESCRIBED_COMPONENT
public:
    void SetRepeatBattle(bool _isOn);
    void ToggleRepeatBattle();

    Ref<WidgetAnimator> animator;
    Ref<SceneObject> lockObject;

protected:
    void OnEnable() override;

private:
    void CheckLock();

    bool _is_Active = false;  // despite the name: it is locked
};
