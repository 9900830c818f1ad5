/*
 * Moves objects along clips and calls operations on the way. In the animation phase AdvanceAll
 * goes through the active players and calls Advance on those that no owner steps. Advance moves
 * the time of the playing state, writes the pose and calls the events it passed last. States are
 * built from the described clips when first asked for. For each track a state holds an index into
 * the player's poses, which its states share, so a fade can start from what another clip left.
 */
#include "engine/space/AnimationPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/StepBlend.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(AnimationPlayer, Component, FIELDS(clips, clip, playAutomatically))

namespace {

ActiveList<AnimationPlayer> activePlayers;

void AdvanceAll() {
    const std::vector<Ref<AnimationPlayer>> players = activePlayers.All();  // events may change the list
    // The list is a copy, so it may still hold players that an event has disabled earlier in this
    // round; they are passed over here.
    for (const Ref<AnimationPlayer>& player : players)
        if (player && player->IsActiveAndEnabled() && !player->IsSteppedByOwner())
            player->Advance(Time::DeltaTime());
}
// Nothing reads this constant: its initializer hooks AdvanceAll into the animation phase.
const bool advancesClips = Engine::OnPhase(Phase::Animation, &AdvanceAll);

}  // namespace

// ---- States ----

AnimationPlayer::States& AnimationPlayer::AllStates() const {
    if (hasStates) return states;
    // Set before the states are added, because add calls GetState, which comes back here:
    // otherwise this would never end.
    hasStates = true;
    const auto add = [this](const Ref<AnimationClip>& from) {
        // The first clip of a name wins. So the default clip gets no second state when it is in
        // `clips` as well.
        if (!from || GetState(from->name)) return;
        const Shared<AnimationState> state = MakeShared<AnimationState>();
        state->name = from->name;
        state->clip = from;
        state->loops = from->loops;
        states.push_back(state);
    };
    for (const Ref<AnimationClip>& from : clips) add(from);
    add(clip);
    return states;
}

Shared<AnimationState> AnimationPlayer::AddClip(const Ref<AnimationClip>& added, const std::string& name) {
    States& all = AllStates();
    // Has to come before the erasing: `playing` shares the state and would go on with the replaced
    // one, which GetState no longer finds.
    Stop(name);
    std::erase_if(all, [&](const Shared<AnimationState>& state) { return state->name == name; });
    const Shared<AnimationState> state = MakeShared<AnimationState>();
    state->name = name;
    state->clip = added;
    state->loops = added && added->loops;
    all.push_back(state);
    return state;
}

void AnimationPlayer::RemoveClip(const Ref<AnimationClip>& removed) {
    if (playing && playing->clip == removed) Stop();
    std::erase_if(AllStates(), [&](const Shared<AnimationState>& state) { return state->clip == removed; });
}

Shared<AnimationState> AnimationPlayer::GetState(std::string_view name) const {
    for (const Shared<AnimationState>& state : AllStates())
        if (state->name == name) return state;
    return nullptr;
}

// ---- Playing ----

bool AnimationPlayer::Play() {
    // Looks for the clip itself and not for its name, since AddClip can file it under another.
    for (const Shared<AnimationState>& state : AllStates())
        if (clip && state->clip == clip) return Play(state->name);
    return false;
}

bool AnimationPlayer::Play(std::string_view name) { return CrossFade(name, 0); }

bool AnimationPlayer::CrossFade(std::string_view name, float seconds) {
    const Shared<AnimationState> next = GetState(name);
    if (!next) return false;
    // Only a change of state rewinds. The same state keeps its time, though its share below starts
    // anew.
    if (next != playing) next->time = 0;
    playing = next;
    // Without a fade the clip has the whole pose at once. With 0.5 seconds the share starts at 0
    // and grows by 2 a second, so it is one half after 0.25 seconds.
    share = seconds > 0 ? 0 : 1;
    sharePerSecond = seconds > 0 ? 1 / seconds : 0;
    // Each fade blends from how the objects stand now, even in the middle of an earlier fade.
    // Objects that only the former clip moved stay as they are.
    if (seconds > 0)
        for (Pose& pose : poses) pose.Remember();
    return true;
}

void AnimationPlayer::Stop(std::string_view name) {
    const Shared<AnimationState> state = GetState(name);
    if (!state) return;
    state->time = 0;
    if (state == playing) playing = nullptr;
}

void AnimationPlayer::Stop() {
    if (playing) playing->time = 0;
    playing = nullptr;
}

void AnimationPlayer::SetSteppedByOwner(bool isStepped) {
    isSteppedByOwner = isStepped;
    if (!isStepped) return;
    // Covers the objects found so far; PoseOf does the same for those found while the owner steps.
    for (const Pose& pose : poses)
        if (pose.target) StepBlend::Track(*pose.target);
}

void AnimationPlayer::OnEnable() {
    activePlayers.Add(this);
    // OnDisable leaves `playing` as it is, so a player enabled again goes on where it was instead
    // of starting the default clip.
    if (playAutomatically && !IsPlaying()) Play();
}

void AnimationPlayer::OnDisable() { activePlayers.Remove(this); }

// ---- Each frame ----

void AnimationPlayer::Advance(float seconds) {
    if (!playing) return;
    AnimationState& state = *playing;
    const float length = state.GetLength();
    if (state.loops) state.time = Math::KeepPrecise(state.time, length);
    // Read after KeepPrecise, which may change the time: both ends of the span searched for events
    // must come from the same count.
    const float before = state.time;
    state.time += state.speed * seconds;
    if (!state.loops) state.time = Math::Clamp(state.time, 0.0f, length);
    share = Math::Clamp01(share + sharePerSecond * seconds);
    TakePose();

    // Holds copies, because the state may be gone once `playing` is let go, and an operation may
    // change the clip or the player.
    std::vector<AnimationEvent> due;
    if (state.clip && !state.clip->events.empty()) CollectEvents(state, before, state.time, due);
    // Comes before the events, so that an operation which starts another clip at the end is not
    // undone. Clamping made the time exactly `length` or 0. Played backwards a state ends at 0,
    // where Play puts a new one, so its time has to be set after that call.
    if (!state.loops && (state.speed >= 0 ? state.time >= length : state.time <= 0)) playing = nullptr;
    for (const AnimationEvent& event : due) CallOperation(event);
}

void AnimationPlayer::CollectEvents(const AnimationState& state, float from, float to,
                                    std::vector<AnimationEvent>& due) {
    const size_t first = due.size();
    const float length = state.GetLength();
    for (const AnimationEvent& event : state.clip->events) {
        // With length 2, an event at 0.5 and a step from 3.9 to 4.6, ceil(4.1 / 2) - 1 = 2 turns
        // are added: 4.5 is due. If the step ends at exactly 4.5, one turn less is added and the
        // next step calls it. Backwards `from` is not below `to`, so nothing is due.
        float time = event.time;
        // In a loop, its last turn before `to`; several turns within one frame call it once.
        if (state.loops && length > 0) time += std::max(0.0f, std::ceil((to - time) / length) - 1) * length;
        // The span leaves out its upper end, where a clip that does not loop stops, so events at
        // or after the end need this case. `from < length` keeps it to the one step that arrives
        // there.
        const bool isAtEnd = !state.loops && time >= length && to >= length && from < length;
        if ((time >= from && time < to) || isAtEnd) due.push_back({time, event.operation, event.number});
    }
    // A step across the turn of a loop can pass a late event before an early one: with length 2,
    // 1.9 comes before 0.1, which counts as 2.1. Events at one time keep the clip's order.
    std::stable_sort(due.begin() + static_cast<ptrdiff_t>(first), due.end(),
                     [](const AnimationEvent& a, const AnimationEvent& b) { return a.time < b.time; });
}

void AnimationPlayer::CallOperation(const AnimationEvent& event) {
    const std::string& operation = event.operation;
    const int32_t whole = Math::ToInt(event.number);
    bool isKnown = false;
    if (!GetObject()) return;
    for (const Ref<Component>& component : GetObject()->GetComponents<Component>()) {
        if (!component) continue;
        const OperationInfo* found = component->GetType().FindOperation(operation);
        if (found == nullptr) continue;
        // Stays null for an operation without an argument. One that takes anything but these two
        // types is passed over and does not count as known.
        const void* argument = nullptr;
        if (found->argument == &TypeOf<int32_t>) argument = &whole;
        if (found->argument == &TypeOf<float>) argument = &event.number;
        if (found->argument != nullptr && argument == nullptr) continue;
        isKnown = true;
        // A failing operation is logged and ends neither the other components' calls nor the
        // events still due.
        try {
            found->call(*component, argument);
        } catch (const std::exception& error) {
            Log::Exception("animation event", error);
        }
    }
    if (!isKnown)
        Log::Warning("animation event: no component of " + GetName() + " has the operation " + operation);
}

// ---- Poses ----

void AnimationPlayer::Pose::Remember() {
    if (!target) return;
    position = target->GetLocalPosition();
    rotation = target->GetLocalRotation();
    scale = target->GetLocalScale();
}

void AnimationPlayer::Pose::Take(AnimatedValue value, const Vector3& wanted, float share) {
    if (!target) return;
    const bool isWhole = share >= 1;
    switch (value) {
        case AnimatedValue::Position:
            return target->SetLocalPosition(isWhole ? wanted : Vector3::Lerp(position, wanted, share));
        case AnimatedValue::Scale:
            return target->SetLocalScale(isWhole ? wanted : Vector3::Lerp(scale, wanted, share));
        case AnimatedValue::Angles:
            // Between keys a track runs through the angles as numbers, so 0 to 360 is a full turn.
            // Only the fade blends rotations.
            const Quaternion turn = Quaternion::Euler(wanted);
            return target->SetLocalRotation(isWhole ? turn : Quaternion::Slerp(rotation, turn, share));
    }
}

void AnimationPlayer::TakePose() {
    if (!playing->clip) return;
    const std::vector<AnimationTrack>& tracks = playing->clip->tracks;
    // Targets are looked up at first use and again when the number of tracks differs. Indices stay
    // good while `poses` grows, as it is only added to; pointers would not.
    if (playing->poses.size() != tracks.size()) FindTargets(*playing);
    // The state's time counts over many turns: 2.5 in a loop of length 2 is read at 0.5.
    const float time = playing->loops ? Math::Repeat(playing->time, playing->GetLength()) : playing->time;
    // A track without keys would evaluate to zero and, for a scale, shrink its object to nothing.
    for (size_t i = 0; i < tracks.size(); ++i)
        if (!tracks[i].keys.empty())
            poses[playing->poses[i]].Take(tracks[i].value, tracks[i].Evaluate(time), share);
}

void AnimationPlayer::FindTargets(AnimationState& state) {
    state.poses.clear();
    for (const AnimationTrack& track : state.clip->tracks) state.poses.push_back(PoseOf(track.path));
}

size_t AnimationPlayer::PoseOf(const std::string& path) {
    Ref<SceneObject> object = path.empty() ? GetObject() : GetObject()->FindChild(path);
    if (!object) object = GetObject()->FindInSubtree(path);
    const Ref<Transform> target = object ? Ref<Transform>(&object->GetTransform()) : nullptr;
    // Tracks of one object share a pose, whichever clip they belong to. Paths that lead nowhere
    // share one without a target, which Take ignores.
    for (size_t i = 0; i < poses.size(); ++i)
        if (poses[i].target == target) return i;
    if (target && isSteppedByOwner) StepBlend::Track(*target);
    poses.emplace_back().target = target;
    // An object first met during a fade blends from how it stands now, before any track has moved
    // it.
    poses.back().Remember();
    return poses.size() - 1;
}

}  // namespace engine
