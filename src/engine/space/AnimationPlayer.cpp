#include "engine/space/AnimationPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/ActiveList.h"
#include "engine/space/StepBlend.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(AnimationPlayer, Component, FIELDS(clips, clip, playAutomatically, isSteppedByOwner))

namespace {

ActiveList<AnimationPlayer> activePlayers;

void AdvanceAll() {
    const std::vector<Ref<AnimationPlayer>> players = activePlayers.All();  // events may change the list
    for (const Ref<AnimationPlayer>& player : players)
        if (player && player->IsActiveAndEnabled() && !player->isSteppedByOwner)
            player->Advance(Time::DeltaTime());
}
const bool advancesClips = Engine::OnPhase(Phase::Animation, &AdvanceAll);

}  // namespace

// ---- States ----

void AnimationState::Fade(float to, float seconds) {
    fadeTarget = to;
    fadeSpeed = seconds > 0 ? std::fabs(to - weight) / seconds : 0;
    if (fadeSpeed == 0) weight = to;
}

void AnimationState::Rewind() {
    enabled = false;
    weight = 0;
    time = 0;
    fadeTarget = 1;
    fadeSpeed = 0;
}

AnimationPlayer::States& AnimationPlayer::AllStates() const {
    if (hasStates) return states;
    hasStates = true;
    const auto add = [this](const Ref<AnimationClip>& from) {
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
    std::erase_if(all, [&](const Shared<AnimationState>& state) { return state->name == name; });
    const Shared<AnimationState> state = MakeShared<AnimationState>();
    state->name = name;
    state->clip = added;
    state->loops = added && added->loops;
    all.push_back(state);
    return state;
}

void AnimationPlayer::RemoveClip(const Ref<AnimationClip>& removed) {
    std::erase_if(AllStates(), [&](const Shared<AnimationState>& state) { return state->clip == removed; });
}

Shared<AnimationState> AnimationPlayer::GetState(std::string_view name) const {
    for (const Shared<AnimationState>& state : AllStates())
        if (state->name == name) return state;
    return nullptr;
}

// ---- Playing ----

bool AnimationPlayer::Play() {
    for (const Shared<AnimationState>& state : AllStates())
        if (clip && state->clip == clip) return Play(state->name);
    return false;
}

bool AnimationPlayer::Play(std::string_view name) { return CrossFade(name, 0); }

bool AnimationPlayer::CrossFade(std::string_view name, float seconds) {
    const Shared<AnimationState> next = GetState(name);
    if (!next) return false;
    for (const Shared<AnimationState>& state : states) {
        if (state == next || !state->enabled) continue;
        state->Fade(0, seconds);
        if (state->weight <= 0) state->Rewind();
    }
    if (!next->enabled) next->Rewind();
    next->enabled = true;
    next->Fade(1, seconds);
    return true;
}

void AnimationPlayer::Stop(std::string_view name) {
    if (const Shared<AnimationState> state = GetState(name)) state->Rewind();
}

void AnimationPlayer::Stop() {
    for (const Shared<AnimationState>& state : AllStates()) state->Rewind();
}

bool AnimationPlayer::IsPlaying() const {
    const States& all = AllStates();
    return std::any_of(all.begin(), all.end(),
                       [](const Shared<AnimationState>& state) { return state->enabled; });
}

bool AnimationPlayer::IsPlaying(std::string_view name) const {
    const Shared<AnimationState> state = GetState(name);
    return state && state->enabled;
}

void AnimationPlayer::OnEnable() {
    activePlayers.Add(this);
    if (playAutomatically && !IsPlaying()) Play();
}

void AnimationPlayer::OnDisable() { activePlayers.Remove(this); }

// ---- Each frame ----

void AnimationPlayer::Advance(float seconds) {
    if (!IsPlaying()) return;
    std::vector<AnimationEvent> due;
    for (const Shared<AnimationState>& state : states)
        if (state->enabled) MoveOn(*state, seconds, due);
    TakePose();
    for (const Shared<AnimationState>& state : states) {
        const bool isOver =
            !state->loops && (state->speed >= 0 ? state->time >= state->GetLength() : state->time <= 0);
        const bool isFadedOut = state->weight <= 0 && state->fadeTarget <= 0;
        if (!state->enabled || (!isOver && !isFadedOut)) continue;
        const float end = state->time;
        state->Rewind();
        if (isOver) state->time = end;
    }
    for (const AnimationEvent& event : due) CallOperation(event);
}

void AnimationPlayer::MoveOn(AnimationState& state, float seconds, std::vector<AnimationEvent>& due) {
    if (state.fadeSpeed > 0) {
        state.weight = Math::MoveTowards(state.weight, state.fadeTarget, state.fadeSpeed * seconds);
        if (state.weight == state.fadeTarget) state.fadeSpeed = 0;
    }
    const float before = state.time;
    state.time += state.speed * seconds;
    if (!state.loops) state.time = Math::Clamp(state.time, 0.0f, state.GetLength());
    if (state.clip && !state.clip->events.empty()) CollectEvents(state, before, state.time, due);
}

void AnimationPlayer::CollectEvents(const AnimationState& state, float from, float to,
                                    std::vector<AnimationEvent>& due) {
    const size_t first = due.size();
    const float length = state.GetLength();
    for (const AnimationEvent& event : state.clip->events) {
        float time = event.time;
        // In a loop, its last turn before `to`; several turns within one frame call it once.
        if (state.loops && length > 0) time += std::max(0.0f, std::ceil((to - time) / length) - 1) * length;
        const bool isAtEnd = !state.loops && time >= length && to >= length && from < length;
        if ((time >= from && time < to) || isAtEnd) due.push_back({time, event.operation, event.number});
    }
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
        const void* argument = nullptr;
        if (found->argument == &TypeOf<int32_t>) argument = &whole;
        if (found->argument == &TypeOf<float>) argument = &event.number;
        if (found->argument != nullptr && argument == nullptr) continue;
        isKnown = true;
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

void AnimationPlayer::Pose::Add(AnimatedValue value, const Vector3& wanted, float weight) {
    // Each is the mean of what came so far, by weight.
    switch (value) {
        case AnimatedValue::Position:
            positionWeight += weight;
            position = Vector3::Lerp(position, wanted, weight / positionWeight);
            break;
        case AnimatedValue::Angles:
            rotationWeight += weight;
            rotation = Quaternion::Slerp(rotation, Quaternion::Euler(wanted), weight / rotationWeight);
            break;
        case AnimatedValue::Scale:
            scaleWeight += weight;
            scale = Vector3::Lerp(scale, wanted, weight / scaleWeight);
            break;
    }
}

void AnimationPlayer::Pose::Apply() {
    if (target) {
        if (positionWeight > 0) target->SetLocalPosition(position);
        if (rotationWeight > 0) target->SetLocalRotation(rotation);
        if (scaleWeight > 0) target->SetLocalScale(scale);
    }
    positionWeight = rotationWeight = scaleWeight = 0;
}

void AnimationPlayer::TakePose() {
    for (const Shared<AnimationState>& state : states) {
        if (!state->enabled || state->weight <= 0 || !state->clip || state->clip->tracks.empty()) continue;
        const std::vector<AnimationTrack>& tracks = state->clip->tracks;
        if (state->poses.size() != tracks.size()) FindTargets(*state);
        const float length = state->GetLength();
        const float time = state->loops ? Math::Repeat(state->time, length) : state->time;
        for (size_t i = 0; i < tracks.size(); ++i)
            if (!tracks[i].keys.empty())
                poses[state->poses[i]].Add(tracks[i].value, tracks[i].Evaluate(time), state->weight);
    }
    for (Pose& pose : poses) pose.Apply();
}

void AnimationPlayer::FindTargets(AnimationState& state) {
    state.poses.clear();
    for (const AnimationTrack& track : state.clip->tracks) state.poses.push_back(PoseOf(track.path));
}

size_t AnimationPlayer::PoseOf(const std::string& path) {
    Ref<SceneObject> object = path.empty() ? GetObject() : GetObject()->FindChild(path);
    if (!object) object = GetObject()->FindInSubtree(path);
    const Ref<Transform> target = object ? Ref<Transform>(&object->GetTransform()) : nullptr;
    for (size_t i = 0; i < poses.size(); ++i)
        if (poses[i].target == target) return i;
    if (target && isSteppedByOwner) StepBlend::Track(*target);
    poses.emplace_back().target = target;
    return poses.size() - 1;
}

}  // namespace engine
