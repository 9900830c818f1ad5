/*
 * Shows a ring under a unit by switching prepared scene objects on and off. Init clears the marks,
 * attaches the ring to its parent and turns on the chosen mark at the right size. Later calls hide
 * or show the whole object through Refresh, which needs _offByState set and _forceHide unset. The
 * second component picks one of two marks, without such flags.
 */
#include "battle/actor/ActorPositionColor.h"

#include "data/DesignConstants.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(ActorPositionColor, Component,
                   FIELDS(_curMainMark, _curMainTargetMark, _curWholeTargetMark, meleeTransform,
                          rangeTransform))
DESCRIBE_COMPONENT(ActorPostionExploreColor, Component, FIELDS(SuitableTransform, InadequteTransform))

constexpr float ringPerRadius = 1.6f;

// Scales x and z only, as the ring lies flat; a mark that is not set is passed over.
static void ShowMark(const Ref<SceneObject>& mark, float size) {
    if (!mark) return;
    mark->SetActive(true);
    mark->GetTransform().SetLocalScale({size, 1, size});
}

void ActorPositionColor::Init(const Ref<SceneObject>& parent, float size, TargetMark mark) {
    Clear();
    GetObject()->SetParent(parent);
    GetTransform().SetLocalPosition({0, DesignConstants::ActorPositionColorOffset, 0});
    GetTransform().SetLocalRotation(Quaternion::identity);
    const Ref<SceneObject> shown = FindMark(mark);
    _offByState = static_cast<bool>(shown);
    // A size of 2 gives 3.2; a size of 4 would give 6.4 and is held at 6.
    ShowMark(shown, std::min(size * ringPerRadius, 6.f));
}

Ref<SceneObject> ActorPositionColor::FindMark(TargetMark mark) const {
    switch (mark) {
        case TargetMark::MainPlayer: return _curMainMark;
        case TargetMark::MainTarget: return _curMainTargetMark;
        case TargetMark::WholeTarget: return _curWholeTargetMark;
        default: return nullptr;
    }
}

void ActorPositionColor::Clear() {
    _offByState = _forceHide = false;
    for (const Ref<SceneObject>& mark : {_curMainMark, _curMainTargetMark, _curWholeTargetMark})
        if (mark) mark->SetActive(false);
}

void ActorPositionColor::SetPositionColorAlpha(float alpha) {
    // An exact comparison: 0.99 already hides the ring.
    _offByState = alpha == 1;
    Refresh();
}

void ActorPositionColor::SetForceHide(bool hide) {
    _forceHide = hide;
    Refresh();
}

void ActorPositionColor::Refresh() { GetObject()->SetActive(_offByState && !_forceHide); }

void ActorPostionExploreColor::Init(const Ref<SceneObject>& parent, float size, bool suitable) {
    Clear();
    GetObject()->SetParent(parent);
    GetTransform().SetLocalPosition(Vector3::zero);
    // Not capped at 6 as the battle ring is.
    ShowMark(suitable ? SuitableTransform : InadequteTransform, size * ringPerRadius);
}

void ActorPostionExploreColor::Clear() {
    for (const Ref<SceneObject>& mark : {SuitableTransform, InadequteTransform})
        if (mark) mark->SetActive(false);
}
