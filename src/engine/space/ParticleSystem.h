#pragma once

#include "engine/Random.h"
#include "engine/space/FlatRenderer.h"

namespace engine {

// Where particles are born and which way they set out: in a ball and away from its middle; on a disc, or on
// its edge, and upwards; on the edge and outwards; or in the middle and forwards.
DESCRIBED_ENUM(ParticleSource, uint8_t, Ball, Disc, Ring, Outwards, Forwards)
// What a particle is turned to: the camera; the camera, but upright; its object's up; its own way.
DESCRIBED_ENUM(ParticleFacing, uint8_t, Camera, Upright, Flat, Way)

// Small pictures that are born, fly and fade, in game time. Only their births are kept, so they cost next to
// nothing while nobody draws them, and they take no numbers from the engine's generator. Disabling clears
// it. The scale of its object spreads births and speeds; sizes go by `startSize` alone, unless `scalesSize`.
class ParticleSystem final : public FlatRenderer {
    DESCRIBED_COMPONENT
public:
    bool playsOnEnable = true;
    bool loops = false;
    float delay = 0;
    float duration = 1;  // of one round
    int32_t burst = 0;   // born at the beginning of each round
    float rate = 0;      // born each second of a round
    float playbackSpeed = 1;

    ParticleSource source = ParticleSource::Ball;
    float radius = 0;
    float spread = 0;      // 0 keeps to the source's way, 1 strays by up to 45 degrees
    bool inWorld = false;  // particles stay behind when the object moves
    float life = 1;
    float speed = 0;
    float drag = 0;       // how fast they lose it, a second
    float gravity = 0;    // below 0 they rise
    float orbit = 0;      // degrees a second about the object's up; not `inWorld`
    float startSize = 1;  // holds for those born from now on
    bool scalesSize = false;
    float variety = 0;  // life, speed and size are up to this part smaller

    ParticleFacing facing = ParticleFacing::Camera;
    float stretch = 1;  // height by width
    float turn = 0;     // each is born turned by up to so many degrees, either way
    float spin = 0;     // degrees a second
    Color color = Color::white;
    std::vector<float> sizes;   // factors over the life, at equal distances
    std::vector<Color> colors;  // likewise
    int32_t sheetColumns = 1;   // of the texture; the cells play once in a life, from the upper left
    int32_t sheetRows = 1;

    void Play();  // from the beginning, unless it is still giving birth; those alive stay
    void Stop();  // no more are born; those alive fly on
    void Clear() { particles.clear(); }
    bool IsPlaying() const { return isEmitting || !particles.empty(); }
    int32_t GetParticleCount() const { return static_cast<int32_t>(particles.size()); }
    // The engine calls it in every frame, after the late updates.
    void Advance(float seconds);

    Bounds GetWorldBounds() const override;
    void AddQuads(const FlatView& view, std::vector<FlatVertex>& corners) const override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Particle {
        Vector3 origin, velocity;
        float age, life, size, angle;
    };

    void Emit(float from, float to);
    void Bear(float age, float partOfFrame);
    Vector3 RandomInBall();
    Vector3 PositionOf(const Particle& particle, float age) const;
    float SizeFactor() const;

    std::vector<Particle> particles;
    RandomGenerator random{0};
    float time = 0;  // in the round; below 0 during the delay
    float owed = 0;  // the part of a particle that the rate has not yet brought
    bool isEmitting = false;
    bool hasMoved = false;  // `lastPosition` holds
    Vector3 lastPosition;
};

}  // namespace engine
