#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Quaternion.h"
#include "engine/space/AnimationClip.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

namespace engine {

// A clip as one player plays it. Shared with whoever wants to watch or steer it.
struct AnimationState {
    std::string name;
    Ref<AnimationClip> clip;
    bool loops = false;
    float time = 0;  // in seconds since its start, also over many turns of a loop
    float speed = 1;

    float GetLength() const { return clip ? clip->length : 0; }
    float GetNormalizedTime() const { return GetLength() > 0 ? time / GetLength() : 0; }
    void SetNormalizedTime(float value) { time = value * GetLength(); }

private:
    friend class AnimationPlayer;
    std::vector<size_t> poses;  // what each track moves, in the player's list
};

// Plays one clip at a time on the objects below its own, by the names of states. A state that ends leaves its last
// pose.
class AnimationPlayer final : public Component {
    DESCRIBED_COMPONENT
public:
    // Each is a state of its own name; `clip` is the default one.
    std::vector<Ref<AnimationClip>> clips;
    Ref<AnimationClip> clip;
    bool playAutomatically = true;  // the default clip, when the player is enabled and nothing plays

    // The frame then leaves it alone, and its owner calls Advance in the fixed step.
    void SetSteppedByOwner(bool isStepped);
    bool IsSteppedByOwner() const { return isSteppedByOwner; }

    // Replaces a state of that name.
    Shared<AnimationState> AddClip(const Ref<AnimationClip>& added, const std::string& name);
    // With every state that plays it.
    void RemoveClip(const Ref<AnimationClip>& removed);
    // Empty when there is none of that name.
    Shared<AnimationState> GetState(std::string_view name) const;
    const std::vector<Shared<AnimationState>>& GetStates() const { return AllStates(); }

    // A state that plays already goes on. False when there is no such state.
    bool Play();  // the default clip
    bool Play(std::string_view name);
    // It takes over bit by bit from the pose that is there, whatever left that.
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    // Ends and rewinds one, or whichever plays.
    void Stop(std::string_view name);
    void Stop();
    bool IsPlaying() const { return static_cast<bool>(playing); }
    bool IsPlaying(std::string_view name) const { return playing && playing->name == name; }

    // Moves the clip on by that many seconds and takes up the pose. The engine does it once a frame,
    // between updates and late updates, unless the owner steps it.
    void Advance(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // An object that clips move, and how it stood when the last fade began.
    struct Pose {
        Ref<Transform> target;
        Vector3 position, scale;
        Quaternion rotation;

        void Remember();
        void Take(AnimatedValue value, const Vector3& wanted, float share);
    };
    using States = std::vector<Shared<AnimationState>>;

    States& AllStates() const;
    // The clip's events with from <= time < to; the one at its very end too, if it ends there.
    static void CollectEvents(const AnimationState& state, float from, float to,
                              std::vector<AnimationEvent>& due);
    void TakePose();
    void FindTargets(AnimationState& state);
    size_t PoseOf(const std::string& path);
    void CallOperation(const AnimationEvent& event);

    bool isSteppedByOwner = false;
    mutable States states;
    mutable bool hasStates = false;
    Shared<AnimationState> playing;
    float share = 1;  // of the clip that plays in the pose
    float sharePerSecond = 0;
    std::vector<Pose> poses;
};

}  // namespace engine
