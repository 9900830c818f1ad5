#pragma once

#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {

// Cuts a hole of exactly its radius from the next step on, and follows its object.
class WalkObstacle final : public Component {
    DESCRIBED_COMPONENT
public:
    float radius = 0, height = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class WalkGround;
    static void CutAll();
    void Follow();
    void Close();

    struct {
        uint64_t mesh = 0;  // the identity of the one that has the hole
        uint32_t hole = 0;
        Vector3 foot;
        float radius = 0, height = 0;
    } cut;
};

}  // namespace engine
