/*
 * Describes clips to the engine and works out what a track says at a moment, by a binary search
 * that needs its keys in the order of time.
 */
#include "engine/space/AnimationClip.h"

#include <algorithm>

namespace engine {

DESCRIBE(AnimationKey, time, value)
DESCRIBE(AnimationTrack, path, value, keys, smooth)
DESCRIBE(AnimationEvent, time, operation, number)
DESCRIBE_OBJECT(AnimationClip, Asset, length, loops, tracks, events)

Vector3 AnimationTrack::Evaluate(float time) const {
    if (keys.empty()) return {};
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float at, const AnimationKey& key) { return at < key.time; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const AnimationKey& last = next[-1];
    // The search leaves last.time <= time < next->time, so this never divides by zero, even with
    // two keys at one time. Between keys at 0 and 0.4, time 0.1 gives t = 0.25, eased to about
    // 0.156.
    const float t = (time - last.time) / (next->time - last.time);
    return Vector3::LerpUnclamped(last.value, next->value, smooth ? t * t * (3 - 2 * t) : t);
}

Ref<AnimationClip> AnimationClip::Create(std::string name, float length, bool loops) {
    AnimationClip* clip = new AnimationClip();
    clip->name = std::move(name);
    clip->length = length;
    clip->loops = loops;
    return clip;
}

}  // namespace engine
