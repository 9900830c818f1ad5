#pragma once

#include "core/Game.h"
#include "engine/Component.h"

class Actor;

// The health and break gauge of a boss, at the top of the battle's interface.
class BossBreakBar : public Component {
    DESCRIBED_COMPONENT
public:
    void InitSlot(const Ref<Actor>& actor, bool treasure, bool active);
    void SetTargetFrame(bool isAll, bool isOn);
    const Ref<Actor>& CurActor() const { return _owner; }

private:
    Ref<Actor> _owner;
};
