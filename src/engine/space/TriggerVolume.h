#pragma once

#include <vector>

#include "engine/world/Component.h"

namespace engine {

class BoxCollider;

// Base of the components that want to know who is inside the box collider of their object. Overlaps are found at
// the end of each fixed step; volumes do not notice each other.
class TriggerVolume : public Component {
    DESCRIBED_COMPONENT
public:
    static void FindAllOverlaps();  // the engine calls it

protected:
    virtual void OnTriggerEnter(const Ref<BoxCollider>& /*other*/) {}
    virtual void OnTriggerStay(const Ref<BoxCollider>& /*other*/) {}  // in each later step

    void OnEnable() override;
    void OnDisable() override;

private:
    void FindOverlaps();

    std::vector<Ref<BoxCollider>> inside;
};

}  // namespace engine
