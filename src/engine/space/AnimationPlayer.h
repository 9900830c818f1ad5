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
    bool enabled = false;  // it moves on and shows
    bool loops = false;
    float time = 0;  // in seconds since its start; goes on growing in a loop
    float speed = 1;
    float weight = 0;  // its part of the mixture

    float GetLength() const { return clip ? clip->length : 0; }
    float GetNormalizedTime() const { return GetLength() > 0 ? time / GetLength() : 0; }
    void SetNormalizedTime(float value) { time = value * GetLength(); }

private:
    friend class AnimationPlayer;
    void Fade(float to, float seconds);
    void Rewind();

    float fadeTarget = 1;
    float fadeSpeed = 0;        // weight per second; 0: no fade
    std::vector<size_t> poses;  // what each track moves, in the player's list
};

// Plays clips on the objects below its own, by the names of states. A state that ends leaves its last pose.
class AnimationPlayer final : public Component {
    DESCRIBED_COMPONENT
public:
    // Each is a state of its own name; `clip` is the default one.
    std::vector<Ref<AnimationClip>> clips;
    Ref<AnimationClip> clip;
    bool playAutomatically = true;  // the default clip, when the player is enabled and nothing plays
    bool isSteppedByOwner = false;  // the frame leaves it alone: its owner calls Advance, in the fixed step

    // Replaces a state of that name.
    Shared<AnimationState> AddClip(const Ref<AnimationClip>& added, const std::string& name);
    // With every state that plays it.
    void RemoveClip(const Ref<AnimationClip>& removed);
    // Empty when there is none of that name.
    Shared<AnimationState> GetState(std::string_view name) const;
    const std::vector<Shared<AnimationState>>& GetStates() const { return AllStates(); }

    // Play ends all others; a state that plays already goes on. False when there is no such state.
    bool Play();  // the default clip
    bool Play(std::string_view name);
    // Fades it in and all others out.
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    // Ends and rewinds one, or all.
    void Stop(std::string_view name);
    void Stop();
    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    // Moves all states on by that many seconds and takes up the pose. The engine does it once a frame,
    // between updates and late updates, unless the owner steps it.
    void Advance(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // An object that clips move, and the mixture of what they want this frame.
    struct Pose {
        Ref<Transform> target;
        Vector3 position, scale;
        Quaternion rotation;
        float positionWeight = 0, rotationWeight = 0, scaleWeight = 0;

        void Add(AnimatedValue value, const Vector3& wanted, float weight);
        void Apply();
    };
    using States = std::vector<Shared<AnimationState>>;

    States& AllStates() const;
    // The clip's events with from <= time < to; the one at its very end too, if it ends there.
    static void CollectEvents(const AnimationState& state, float from, float to,
                              std::vector<AnimationEvent>& due);
    void MoveOn(AnimationState& state, float seconds, std::vector<AnimationEvent>& due);
    void TakePose();
    void FindTargets(AnimationState& state);
    size_t PoseOf(const std::string& path);
    void CallOperation(const AnimationEvent& event);

    mutable States states;
    mutable bool hasStates = false;
    std::vector<Pose> poses;
};

}  // namespace engine
