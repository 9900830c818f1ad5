#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

constexpr int soundRate = 32000;  // samples in a second
using Samples = std::vector<float>;

// The same every time.
class Noise {
public:
    explicit Noise(uint32_t seed) : state(seed | 1) {}
    float Next() {  // -1 to 1
        state = state * 1664525u + 1013904223u;
        return static_cast<float>(state >> 8) / static_cast<float>(1u << 23) - 1;
    }

private:
    uint32_t state;
};

// What makes the tones of music and of sounds. The rows of its table are in Synth.cpp.
struct Instrument {
    enum class Kind : uint8_t { Plucked, Held, Struck, Drum, Air };

    std::string_view name;
    Kind kind;
    // Plucked, Held: from dull 0 to bright 1. Drum: share of noise. Air: from wide 0 to whistling 1.
    float colour;
    float attack;  // seconds
    float ring;    // seconds, after the end of a held note
    float spread;  // Held: that many semitones lie between its players. Struck: how unlike a string it rings
    float side;    // from left -1 to right 1
    float room;    // how much of it comes back from the walls
    float vowel = 0;   // Held: Hz that it likes best
    float breath = 0;  // Held: noise in it

    // Throws std::runtime_error when there is none of that name.
    static const Instrument& Find(std::string_view name);
    // About as loud as any other. The pitch, in Hz, slides from one to the other; only held notes end with their
    // length.
    Samples Play(float pitch, float pitchTo, float seconds, Noise& noise) const;
};

struct Stereo {
    Samples left, right;

    explicit Stereo(size_t size) : left(size), right(size) {}
    size_t Size() const { return left.size(); }
    // From a sample on, by the player's place; what is longer than the rest goes on at the beginning.
    void Add(const Instrument& player, const Samples& part, size_t first, float loudness);
    void Add(const Stereo& other, float loudness);  // as long as this
};

// The echo of a hall. In a loop, the end is still heard in the beginning.
void AddRoom(Stereo& samples, const Stereo& sent, float seconds, bool isLoop);

float Ratio(float semitones);
// Of the loudest moment of that many seconds, as an ear and a small speaker have it, who make little of deep tones.
float Loudness(const Samples& samples, float seconds);
