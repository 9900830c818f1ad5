#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/math/Vector3.h"

namespace engine {

DESCRIBED_ENUM(AnimatedValue, uint8_t, Position, Angles, Scale)

struct AnimationKey {
    DESCRIBED_RECORD
    float time = 0;
    Vector3 value;
};

// One local value of one object over time.
struct AnimationTrack {
    DESCRIBED_RECORD
    // From the player's object down: "hips/spine". A name alone is found at any depth; empty: the object
    // itself.
    std::string path;
    AnimatedValue value = AnimatedValue::Position;
    std::vector<AnimationKey> keys;  // in the order of time
    bool smooth = true;              // eases in and out between the keys; otherwise straight

    // Empty tracks have no value.
    Vector3 Evaluate(float time) const;
};

// Calls an operation on the player's object when the clip gets there.
struct AnimationEvent {
    DESCRIBED_RECORD
    float time = 0;
    std::string operation;
    float number = 0;  // for an operation that takes a whole number or a float
};

// A movement of bones, and events on its way.
class AnimationClip final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<AnimationClip> Create(std::string name, float length, bool loops = false);

    float length = 0;  // in seconds
    bool loops = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationEvent> events;
};

}  // namespace engine
