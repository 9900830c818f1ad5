#pragma once

#include "engine/math/Vector3.h"

namespace engine {

class Transform;

// What moves with the fixed step would stutter on a screen that shows more pictures than there are steps. So,
// from the late updates to the end of the drawing, a tracked transform stands between its last two places. Steps,
// updates and routines always find it where the step left it.
class StepBlend {
public:
    // As long as it lives. Agents and the bones of clips that their owner steps are tracked already.
    static void Track(Transform& transform);
    // A tracked one is shown that far from its place, until the next call.
    static void Shift(const Transform& transform, const Vector3& offset);
    // The picture cuts: nothing shows on its way from where it stood before.
    static void Cut();
};

}  // namespace engine
