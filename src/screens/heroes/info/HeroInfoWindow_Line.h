#pragma once

#include <vector>

#include "engine/world/Component.h"
#include "screens/heroes/HeroScreenTypes.h"

class HeroInfoWindow_SkillSlot;

// A line between talents of a tree. The slots at its ends register with it, and set its state.
class HeroInfoWindow_Line : public Component {
    DESCRIBED_COMPONENT
public:
    void AddID(const Ref<HeroInfoWindow_SkillSlot>& slot);
    bool IsLearnedSlot(const Ref<HeroInfoWindow_SkillSlot>& owner) const;  // at another end than that one
    void SetLine(TreeLine state);
    TreeLine GetState() const { return _state; }

    std::vector<Ref<SceneObject>> _status;  // a look for each state

private:
    TreeLine _state = TreeLine::Off;
    std::vector<Ref<HeroInfoWindow_SkillSlot>> _list;
};
