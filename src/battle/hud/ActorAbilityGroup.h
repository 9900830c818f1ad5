#pragma once

#include <vector>

#include "battle/hud/ActorAbilityIcon.h"

class Actor;

// The row of icons for the affects on one unit, buffs first. Its object's layout places them.
class ActorAbilityGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& owner);  // a dying unit counts as none
    void ChangeActorSlot();              // reads the unit anew
    void Clear(bool resetOwner);

    bool _bShowBuff = true;    // and shields
    bool _bShowDeBuff = true;  // and damage over time
    float atteckerIconTime = 2;

protected:
    void OnEnable() override;
    void OnDisable() override { Clear(false); }

private:
    void RegEventListener();
    bool Shows(const Shared<Affect>& affect) const;
    void RefreshAffectList();
    void ChangeAffectIconState();

    std::vector<Ref<ActorAbilityIcon>> abilityIconList;
    std::vector<SkillAffectInfo> _affectInfoList;
    Ref<Actor> _owner;
    Listening _following;
};
