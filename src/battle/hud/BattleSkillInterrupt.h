#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

class Actor;
class UIAssetIcon;

// The banner which says that a unit's skill was interrupted. It returns to its pool after three seconds.
class BattleSkillInterrupt : public Component {
    DESCRIBED_COMPONENT
public:
    static void Show(const Ref<Actor>& target);
    void SetData(const Ref<Actor>& owner);

    Ref<UIAssetIcon> _skillIcon1, _skillIcon2;

private:
    Routine OnProcess_Unload();

    Ref<Actor> _owner;
};
