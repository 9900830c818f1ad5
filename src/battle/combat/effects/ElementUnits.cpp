/*
 * Sets the size and the playback speed of the animations, particles and trails below an object.
 * Listup must come first: it gathers the components and, for particles and trails, their original
 * values. Later changes start from those values, so they do not add up. Pausing and unscaled mode
 * take effect at once, and only unscaled units apply their speed again at each update.
 */
#include "battle/combat/effects/ElementUnits.h"

#include "battle/combat/effects/Billboards.h"
#include "engine/Time.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/LineRenderer.h"
#include "engine/space/ParticleSystem.h"
#include "engine/ui/WidgetAnimator.h"

// The game's speed may have changed.
void ElementUnitBase::Update(float) {
    if (isUnscaledUpdate) ApplySpeed();
}

void ElementUnitBase::SetUnscaledUpdate(bool unscaled) {
    isUnscaledUpdate = unscaled;
    ApplySpeed();
}

void ElementUnitBase::SetPauseElement(bool paused) {
    pause = paused;
    ApplySpeed();
}

// For a default of 1 at half game speed this gives 2, which cancels the slowdown. At scale 0 the
// default is returned, as there is nothing to divide by.
float ElementUnitBase::GetUnscaleSpeed(float defaultSpeed) const {
    const float scale = Time::GetScale();
    return !isUnscaledUpdate || scale == 1 || scale == 0 ? defaultSpeed : 1 / scale;
}

// A pause slows playback to a thousandth instead of stopping it, and does not touch units in
// unscaled mode.
float ElementUnitBase::GetSpeed(float defaultSpeed) const {
    return pause && !isUnscaledUpdate ? 0.001f : GetUnscaleSpeed(defaultSpeed);
}

void ElementUnit_Animator::Listup(const SceneObject& owner) {
    animators = owner.GetComponentsInChildren<WidgetAnimator>();
    players = owner.GetComponentsInChildren<AnimationPlayer>();
}

void ElementUnit_Animator::Init() {
    for (const Ref<AnimationPlayer>& player : players) {
        if (!player || !player->playAutomatically) continue;
        // Stopping first makes a running animation start over; advancing by 0 shows its first pose
        // without waiting for the next update.
        player->Stop();
        player->Play();
        player->Advance(0);
    }
}

void ElementUnit_Animator::ApplySpeed() {
    const float speed = GetSpeed(1);
    for (const Ref<WidgetAnimator>& animator : animators)
        if (animator) animator->SetSpeed(speed);
    for (const Ref<AnimationPlayer>& player : players)
        if (player)
            for (const Shared<AnimationState>& state : player->GetStates()) state->speed = speed;
}

void FXElement_ParticleSystem::Listup(const SceneObject& owner) {
    // Cleared so that a second call does not list a system twice. A call after SetScale would take
    // the scaled size as the default.
    particles.clear();
    for (const Ref<ParticleSystem>& system : owner.GetComponentsInChildren<ParticleSystem>())
        particles.push_back({system, system->startSize, system->playbackSpeed});
}

// Always scales the original: a size of 2 becomes 3 at 1.5, and then 4 at 2, not 6.
void FXElement_ParticleSystem::SetScale(float scale) {
    for (const PolParticle& part : particles)
        if (part.particle_system) part.particle_system->startSize = part.default_start_size * scale;
}

void FXElement_ParticleSystem::ApplySpeed() {
    for (const PolParticle& part : particles)
        if (part.particle_system) part.particle_system->playbackSpeed = GetSpeed(part.playback_speed);
}

void FXElement_TrailRenderer::Listup(const SceneObject& owner) {
    trails.clear();
    for (const Ref<TrailRenderer>& trail : owner.GetComponentsInChildren<TrailRenderer>())
        trails.push_back({trail, trail->startWidth, trail->endWidth, trail->time});
}

void FXElement_TrailRenderer::SetScale(float scale) {
    for (const PolTrail& part : trails) {
        if (!part.trail_renderer) continue;
        part.trail_renderer->startWidth = part.default_min_size * scale;
        part.trail_renderer->endWidth = part.default_max_size * scale;
    }
}

// A trail's time is how long it lasts, so a pause doubles it, from 0.5 to 1 second; the tiny pause
// speed would make the trail vanish almost at once.
float FXElement_TrailRenderer::GetTrailRendererTime(float defaultTime) const {
    return pause && !isUnscaledUpdate ? defaultTime * 2 : GetUnscaleSpeed(defaultTime);
}

void FXElement_TrailRenderer::ApplySpeed() {
    for (const PolTrail& part : trails)
        if (part.trail_renderer) part.trail_renderer->time = GetTrailRendererTime(part.default_time);
}

// Takes in BillboardLookAt only; objects with the plain billboard are not listed.
void FXElement_BillBoard::Listup(const SceneObject& owner) {
    billboards = owner.GetComponentsInChildren<BillboardLookAt>();
}
