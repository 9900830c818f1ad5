#pragma once

#include "battle/actor/ActorTypes.h"
#include "engine/world/Component.h"

// The pooled ring on the ground that marks the player's hero or a chosen target. The unit's model borrows it.
class ActorPositionColor : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<SceneObject>& parent, float size, TargetMark mark);
    void Clear();
    void SetPositionColorAlpha(float alpha);  // anything but 1 hides it
    void SetForceHide(bool hide);

    Ref<SceneObject> _curMainMark;
    Ref<SceneObject> _curMainTargetMark;
    Ref<SceneObject> _curWholeTargetMark;
    Ref<SceneObject> meleeTransform;  // these two are not shown
    Ref<SceneObject> rangeTransform;

private:
    Ref<SceneObject> FindMark(TargetMark mark) const;
    void Refresh();

    bool _offByState = false;  // true while it shows, as far as its alpha goes
    bool _forceHide = false;
};

// A ring that says whether a hero suits an expedition.
class ActorPostionExploreColor : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<SceneObject>& parent, float size, bool suitable);
    void Clear();

    Ref<SceneObject> SuitableTransform;
    Ref<SceneObject> InadequteTransform;
};
