#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"

namespace engine {
class Toggle;
}

struct CombatOptionToggle {
    DESCRIBED_RECORD
    Ref<Toggle> ToggleHpBar, ToggleCombatText, ToggleSkillIcon, ToggleSkillName, ToggleThirdTone,
        ToggleDirection;

    void LoadCombatGameOption() const;
    void SaveCombatGameOption() const;
};

// A panel of switches for what battles show. They take effect when it is hidden.
class ActorGameOption : public Component {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<bool> eventChangeOnThridThon;

    static void ActorHpBarChange();  // the bars of the running battle follow their option

    CombatOptionToggle _combatOptionToggle;

protected:
    void OnEnable() override { _combatOptionToggle.LoadCombatGameOption(); }
    void OnDisable() override;
};
