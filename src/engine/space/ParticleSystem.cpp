/*
 * Simulates at most 500 particles for each system and turns them into quads. In each LateUpdate
 * phase Advance ages the particles, lets Emit bear new ones and removes those whose life is over.
 * A particle keeps its state at birth and its age; PositionOf computes from these where it is, for
 * the bounds and the quads alike, so its path does not depend on the frame rate. Play starts the
 * births and Stop ends them, while living particles fly on.
 */
#include "engine/space/ParticleSystem.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Lasting.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(ParticleSystem, FlatRenderer,
                   FIELDS(playsOnEnable, loops, delay, duration, burst, rate, playbackSpeed, source, radius,
                          spread, inWorld, life, speed, drag, gravity, orbit, startSize, scalesSize, variety,
                          facing, stretch, turn, spin, color, sizes, colors, sheetColumns, sheetRows))

namespace {

constexpr size_t mostParticles = 500;
constexpr float shortestRound = 0.01f;

ActiveList<ParticleSystem> activeSystems;
Lasting<uint64_t> playCount;  // seeds each play

void AdvanceParticles() {
    for (const Ref<ParticleSystem>& system : activeSystems.All()) system->Advance(Time::DeltaTime());
}
const bool advancesParticles = Engine::OnPhase(Phase::LateUpdate, &AdvanceParticles, 1);

}  // namespace

void ParticleSystem::OnEnable() {
    FlatRenderer::OnEnable();
    activeSystems.Add(this);
    if (playsOnEnable) Play();
}

void ParticleSystem::OnDisable() {
    FlatRenderer::OnDisable();
    activeSystems.Remove(this);
    // Needed for the next use: as long as isEmitting stays set, Play returns at once.
    Stop();
    Clear();
}

void ParticleSystem::Play() {
    if (isEmitting) return;
    isEmitting = true;
    hasMoved = false;
    // A delay is time below zero: after 0.5 seconds of it the first round starts at 0, and until
    // then Emit bears nothing.
    time = -std::max(delay, 0.0f);
    owed = 0;
    random.Seed(++*playCount);
}

void ParticleSystem::Stop() { isEmitting = false; }

void ParticleSystem::Advance(float seconds) {
    seconds *= playbackSpeed;
    // Written this way round, it also stops at a NaN.
    if (!(seconds > 0)) return;
    // Ageing comes before the births, because Emit already gives each newborn its right age.
    // Removal comes last, so that one born and expired within the same long step is never drawn.
    for (Particle& particle : particles) particle.age += seconds;
    if (isEmitting) Emit(time, time + seconds);
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

// Each is as old as if it had been born at its own moment, whatever the frame rate.
void ParticleSystem::Emit(float from, float to) {
    // The lower limit makes sure that the loop below ends, since each pass takes one round off
    // `to`.
    const float round = std::max(duration, shortestRound);
    const float frame = to - from;
    while (to > 0) {
        // A round begins within this step, so its burst is due; `to` is the time since that
        // beginning.
        if (from <= 0)
            for (int32_t i = 0; i < burst; ++i) Bear(to, 0);
        const float end = std::min(to, round);
        // The fraction is carried over to later frames. At a rate of 10 a first step of 0.25
        // seconds owes 2.5: two are born with ages 0.15 and 0.05, and 0.5 remains.
        if (rate > 0) owed += (end - std::max(from, 0.0f)) * rate;
        // The limit keeps a very long frame from bearing more than a system can hold.
        for (owed = std::min<float>(owed, mostParticles); owed >= 1; owed -= 1) {
            const float age = to - end + (owed - 1) / rate;
            Bear(age, age / frame);
        }
        if (to < round) break;
        if (!loops) return Stop();
        // What is left goes to the next round: with a duration of 1, a step that ends at 1.2 goes
        // on from 0 to 0.2.
        from = 0;
        to -= round;
    }
    time = to;
    // Particles in the object's space follow it anyway, so only those in the world need its last
    // position.
    hasMoved = inWorld;
    if (inWorld) lastPosition = GetTransform().GetPosition();
}

// Draws points in a cube until one lies in the ball, which spreads them evenly; about half of the
// draws succeed.
Vector3 ParticleSystem::RandomInBall() {
    while (true) {
        const Vector3 point{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
        if (point.SqrLength() <= 1) return point;
    }
}

// `partOfFrame` says how far back on the object's way since the last frame it is born.
void ParticleSystem::Bear(float age, float partOfFrame) {
    if (particles.size() >= mostParticles) return;
    const float angle = random.Range(0.0f, 2 * Math::pi);
    const Vector3 edge{std::sin(angle), 0, std::cos(angle)};
    Vector3 place = edge, way = Vector3::up;
    switch (source) {
        case ParticleSource::Ball: place = RandomInBall(), way = place.Normalized(); break;
        // The root spreads them evenly over the area: a quarter of them falls within half the
        // radius.
        case ParticleSource::Disc: place = edge * std::sqrt(random.Range(0.0f, 1.0f)); break;
        case ParticleSource::Ring: break;
        case ParticleSource::Outwards: way = edge; break;
        case ParticleSource::Forwards: place = Vector3::zero, way = Vector3::forward; break;
    }
    if (spread > 0) way = (way + RandomInBall() * spread).Normalized();

    // Only ever makes a value smaller: with a variety of 0.3 it lies between 70% and 100%.
    const auto varied = [this](float value) { return value * (1 - variety * random.Range(0.0f, 1.0f)); };
    Particle particle{place * radius, way * varied(speed), age,
                      varied(life),   varied(startSize),   turn * random.Range(-1.0f, 1.0f)};
    // Fixed in the world at birth, so the particle does not follow the object later. Moving the
    // origin back along the last step closes the gaps that a fast object would leave between
    // frames.
    if (inWorld) {
        const Matrix4& toWorld = GetTransform().GetLocalToWorld();
        particle.origin = toWorld.MultiplyPoint(particle.origin);
        if (hasMoved) particle.origin += (lastPosition - toWorld.Position()) * Math::Clamp01(partOfFrame);
        particle.velocity = toWorld.MultiplyVector(particle.velocity);
    }
    particles.push_back(particle);
}

Vector3 ParticleSystem::PositionOf(const Particle& particle, float age) const {
    // The way covered while drag slows the speed exponentially: with a drag of 2, one second
    // counts as about 0.43.
    const float flown = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
    Vector3 position = particle.origin + particle.velocity * flown;
    if (!inWorld) {
        if (orbit != 0) position = Quaternion::AngleAxis(orbit * age, Vector3::up) * position;
        position = GetTransform().TransformPoint(position);
    }
    // Added after the transform, so that particles fall down in the world however the object is
    // turned.
    return position + Vector3::down * (gravity * age * age / 2);
}

float ParticleSystem::SizeFactor() const {
    return scalesSize ? GetTransform().GetLocalToWorld().Column(0).Length() : 1;
}

Bounds ParticleSystem::GetWorldBounds() const {
    Bounds bounds{GetTransform().GetPosition(), Vector3::zero};
    // 0.71 is just over half the diagonal of a square of size 1, so a quad fits in at any angle.
    const float factor = SizeFactor() * std::max(stretch, 1.0f) * 0.71f;
    for (const Particle& particle : particles) {
        const float reach = particle.size * Along(sizes, particle.age / particle.life) * factor;
        bounds.Encapsulate({PositionOf(particle, particle.age), Vector3::one * reach});
    }
    return bounds;
}

void ParticleSystem::AddQuads(const FlatView& view, std::vector<FlatVertex>& corners) const {
    Vector3 right = view.right, up = facing == ParticleFacing::Upright ? Vector3::up : view.up;
    if (facing == ParticleFacing::Flat) right = GetTransform().GetRight(), up = GetTransform().GetForward();
    const int32_t columns = std::max(sheetColumns, 1), rows = std::max(sheetRows, 1);
    const Vector2 cell{1.0f / static_cast<float>(columns), 1.0f / static_cast<float>(rows)};
    const float factor = SizeFactor() / 2;

    for (const Particle& particle : particles) {
        // At least 0 and below 1, because Advance removed all whose age had reached their life.
        // This keeps `frame` below the number of cells.
        const float part = particle.age / particle.life;
        Vector3 middle = PositionOf(particle, particle.age);
        float angle = (particle.angle + spin * particle.age) * Math::degreesToRadians;
        if (facing == ParticleFacing::Way) {
            // Takes the direction from a moment earlier, which includes drag, orbit and gravity.
            // The angle replaces the particle's own and its spin.
            const Vector3 way = middle - PositionOf(particle, particle.age - 0.02f);
            angle = std::atan2(-Vector3::Dot(way, right), Vector3::Dot(way, up));
        }
        const float half = particle.size * Along(sizes, part) * factor;
        // Nearer by its own radius, or the ground and the figure that it surrounds would cut it off.
        if (facing != ParticleFacing::Flat) middle += (view.eye - middle).Normalized() * half;
        const float sine = std::sin(angle) * half, cosine = std::cos(angle) * half;
        const Vector3 across = right * cosine + up * sine, along = (up * cosine - right * sine) * stretch;
        const int32_t frame = Math::ToInt(part * static_cast<float>(columns * rows));
        // Cells are counted from the row with the highest v: with 4 columns and 2 rows, a part of
        // 0.625 gives frame 5, which is column 1 of the row at v 0.
        const Vector2 first{static_cast<float>(frame % columns),
                            static_cast<float>(rows - 1 - frame / columns)};
        const Color32 shown = color * Along(colors, part);
        for (const Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(1, 1)})
            corners.push_back({middle + across * (corner.x * 2 - 1) + along * (corner.y * 2 - 1),
                               Vector2::Scale(first + corner, cell), shown});
    }
}

}  // namespace engine
