#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Vector2.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

class Actor;

// Says whether the player is aiming a skill by hand, during which health bars stay as they are. Every skill of
// this game finds its targets by itself, so the mode never begins.
class SpecialSkillUIController : public Component {
    DESCRIBED_COMPONENT
public:
    static Ref<SpecialSkillUIController> Instance();  // made anew in each scene

    bool IsActivated() const { return isBegined; }
    void BeginSpecialSkill(const Ref<Actor>& /*owner*/, Vector2 /*position*/) {}
    bool EndSpecialSkill() { return std::exchange(isBegined, false); }
    const std::vector<Ref<Actor>>& highlightActorList() const { return _highlightActorList; }

private:
    inline static Lasting<Ref<SpecialSkillUIController>> _instance;
    bool isBegined = false;
    std::vector<Ref<Actor>> _highlightActorList;
};
