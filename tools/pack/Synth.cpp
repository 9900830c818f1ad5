#include "Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <string>

namespace {

constexpr float pi = 3.14159265f;
constexpr float soundStep = 1.0f / soundRate;

using enum Instrument::Kind;
// clang-format off
constexpr Instrument instruments[] = {
    // name      kind     colour attack ring  spread side   room  vowel breath
    {"lute",     Plucked, 0.4f,  0,     1.8f, 0,     -0.2f, 0.2f},
    {"harp",     Plucked, 0.2f, 0,     3,    0,     0.35f, 0.35f},
    {"bass",     Plucked, 0.15f, 0,     1.8f, 0,     0,     0.05f},
    {"strings",  Held,    0.75f, 0.28f, 0.5f, 0.14f, -0.3f, 0.4f},
    {"fiddle",   Held,    0.9f,  0.02f, 0.1f, 0.08f, 0.3f,  0.3f},
    {"cello",    Held,    0.75f,  0.06f, 0.2f, 0.07f, -0.25f, 0.25f},
    {"horn",     Held,    0.6f,  0.05f, 0.2f, 0.05f, 0.2f,  0.4f,  450},
    {"trumpet",  Held,    0.9f, 0.03f, 0.15f, 0.04f, -0.1f, 0.4f, 1100},
    {"flute",    Held,    0.2f, 0.06f, 0.15f, 0,    0.15f, 0.4f,  0,    0.06f},
    {"pipe",     Held,    0.75f,  0.04f, 0.12f, 0,    -0.15f, 0.35f, 1000, 0.03f},
    {"choir",    Held,    0.5f,  0.3f,  0.6f, 0.2f,  0.1f,  0.5f,  650,  0.03f},
    {"bell",     Struck,  0.5f,  0,     2.5f, 0.6f,  0.3f,  0.45f},
    {"chime",    Struck,  0.3f,  0,     1.1f, 0,     -0.35f, 0.4f},
    {"steel",    Struck,  0.8f,  0,     0.5f, 1,     0,     0.2f},
    {"wood",     Struck,  0.2f,  0,     0.09f, 0.5f, 0.3f,  0.2f},
    {"drum",     Drum,    0.15f, 0,     0.45f, 0,    0,     0.15f},
    {"tom",      Drum,    0.2f,  0,     0.3f, 0,     -0.3f, 0.25f},
    {"snare",    Drum,    0.7f,  0,     0.16f, 0,    0.1f,  0.25f},
    {"shaker",   Air,     0.3f,  0.012f, 0.05f, 0,   0.4f,  0.15f},
    {"cymbal",   Air,     0.1f,  0.002f, 1.4f, 0,    -0.4f, 0.3f},
    {"wind",     Air,     0.55f, 0.3f,  1,    0,     0,     0.3f},
    {"blast",    Air,     0,     0.003f, 1,   0,     0,     0.2f},
};
// clang-format on

float SmoothStep(float at) {
    at = std::clamp(at, 0.0f, 1.0f);
    return at * at * (3 - 2 * at);
}

// A string that noise has set in motion: the wave runs round and round and loses its edges.
Samples Pluck(const Instrument& player, float pitch, Noise& noise) {
    const float softness = 0.5f - 0.35f * player.colour;
    const float period = soundRate / pitch - softness;
    const auto length = static_cast<size_t>(period - 0.1f);
    const float rest = period - static_cast<float>(length);
    const float tuning = (1 - rest) / (1 + rest);
    const float loss = std::pow(0.001f, 1 / (pitch * player.ring));

    // Drawn out to a corner at a sixth of its length; the brighter, the harder the corner.
    std::vector<float> string(length);
    float smooth = 0, mean = 0, power = 0;
    for (size_t i = 0; i < length; ++i) {
        const float place = static_cast<float>(i) / static_cast<float>(length);
        const float corner = place < 0.17f ? place / 0.17f : (1 - place) / 0.83f;
        const float edge = place < 0.17f ? 1 : -0.2f;
        smooth += (noise.Next() - smooth) * 0.5f;
        string[i] = std::lerp(1.8f * corner, edge, player.colour) + 0.5f * player.colour * smooth;
        mean += string[i] / static_cast<float>(length);
    }
    for (float round = -3; round < (1 - player.colour) * static_cast<float>(length) / 20; ++round) {
        const float first = string.front();
        for (size_t i = 0; i < length; ++i)
            string[i] = (string[i] + (i + 1 < length ? string[i + 1] : first)) / 2;
    }
    for (float& point : string) {
        point -= mean;
        power += point * point;
    }
    const float scale = 0.42f / std::sqrt(power / static_cast<float>(length));

    Samples samples(static_cast<size_t>(player.ring * soundRate * 0.8f));
    float last = string.back(), lastIn = last, lastOut = last;
    for (size_t i = 0; i < samples.size(); ++i) {
        float& point = string[i % length];
        samples[i] = scale * point;
        const float dull = loss * ((1 - softness) * point + softness * last);
        last = point;
        lastOut = tuning * (dull - lastOut) + lastIn;
        lastIn = dull;
        point = lastOut;
    }
    const float end = static_cast<float>(samples.size());
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i);
        samples[i] *= SmoothStep(at / (30 + period / 4)) * SmoothStep((end - at) / (0.3f * end));
    }
    return samples;
}

// Several players of one wave, not quite together, who swell and then waver a little.
Samples Hold(const Instrument& player, float pitch, float pitchTo, float seconds, Noise& noise) {
    constexpr size_t points = 1024;
    static const auto sine = [] {
        std::array<float, points> made;
        for (size_t i = 0; i < points; ++i) made[i] = std::sin(2 * pi * static_cast<float>(i) / points);
        return made;
    }();
    std::array<float, points + 1> wave{};
    float power = 0;
    const float highest = std::max(pitch, pitchTo);
    for (size_t n = 1; n <= 40 && static_cast<float>(n) * highest < 0.45f * soundRate; ++n) {
        const float number = static_cast<float>(n), hertz = number * pitch;
        float strength = std::pow(number, -(3 - 2 * player.colour));
        if (player.vowel > 0) {
            const float octaves = std::log2(hertz / player.vowel);
            strength *= 0.25f + 1.6f * std::exp(-1.5f * octaves * octaves);
        }
        power += strength * strength / 2;
        for (size_t i = 0; i < points; ++i) wave[i] += strength * sine[n * i % points];
    }
    wave[points] = wave[0];
    const size_t players = player.spread > 0 ? 3 : 1;
    const float scale = 0.3f / std::sqrt(power * static_cast<float>(players));

    Samples samples(static_cast<size_t>((seconds + player.ring) * soundRate));
    std::vector<float> phases(players), rates(players);
    for (size_t i = 0; i < players; ++i) {
        phases[i] = players > 1 ? (noise.Next() + 1) / 2 : 0;
        rates[i] = Ratio(player.spread * (static_cast<float>(i) - static_cast<float>(players - 1) / 2));
    }
    float smooth = 0, air = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i) * soundStep;
        const float swell = SmoothStep(at / player.attack);
        const float shape = swell * SmoothStep((seconds + player.ring - at) / player.ring);
        const float wavering = 0.004f * SmoothStep((at - 0.25f) / 0.5f) * std::sin(2 * pi * 5.2f * at);
        const float slide = pitchTo == pitch ? 0 : std::min(1.0f, at / seconds);
        const float step = (pitch + (pitchTo - pitch) * slide) * (1 + wavering) * soundStep;
        float sum = 0;
        for (size_t each = 0; each < players; ++each) {
            phases[each] += step * rates[each];
            phases[each] -= std::floor(phases[each]);
            const float place = phases[each] * points;
            const auto point = std::min(static_cast<size_t>(place), points - 1);
            const float part = place - static_cast<float>(point);
            sum += wave[point] + (wave[point + 1] - wave[point]) * part;
        }
        air += (noise.Next() - air) * 0.35f;
        sum = scale * sum + player.breath * air;
        smooth += (sum - smooth) * std::min(1.0f, 0.25f + 0.75f * shape);  // brighter where it is louder
        samples[i] = smooth * shape * (1 - 0.25f * SmoothStep(at / 1.2f));
    }
    return samples;
}

// Bars, bells and blades: tones that no string has together, the high ones gone first.
Samples Strike(const Instrument& player, float pitch, float pitchTo, Noise& noise) {
    constexpr float likeString[] = {1, 2, 3, 4.01f, 5.02f, 7.03f},
                    likeBell[] = {1, 1.51f, 2.74f, 3.76f, 5.4f, 8.2f};
    Samples samples(static_cast<size_t>(player.ring * soundRate));
    for (size_t n = 0; n < 6; ++n) {
        const float number = static_cast<float>(n);
        const float ratio = std::lerp(likeString[n], likeBell[n], player.spread);
        const float strength = 0.55f * std::pow(0.3f + 0.6f * player.colour, number);
        const float fading = (5 + 2.2f * number * (1.3f - player.colour)) / player.ring;
        float phase = noise.Next();
        if (ratio * std::max(pitch, pitchTo) > 0.45f * soundRate) break;
        for (size_t i = 0; i < samples.size(); ++i) {
            const float at = static_cast<float>(i) * soundStep;
            phase += ratio * std::lerp(pitch, pitchTo, at / player.ring) * soundStep;
            samples[i] += strength * std::exp(-fading * at) * std::sin(2 * pi * phase);
        }
    }
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i) * soundStep;
        samples[i] *= SmoothStep(at / 0.0012f) * SmoothStep((player.ring - at) / (0.3f * player.ring));
    }
    return samples;
}

// A skin that is tight when it is hit, and the clap of the stick.
Samples Beat(const Instrument& player, float pitch, float pitchTo, Noise& noise) {
    Samples samples(static_cast<size_t>(player.ring * soundRate));
    float phase = 0, deep = 0, clap = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i) * soundStep, part = at / player.ring;
        phase += pitchTo * (1 + (pitch / pitchTo) * std::exp(-at * 28)) * soundStep;
        clap += (noise.Next() - clap) * (0.2f + 0.6f * player.colour);
        deep += (clap - deep) * 0.03f;
        const float skin = std::sin(2 * pi * phase) * std::exp(-4.5f * part);
        const float stick = (clap - deep) * std::exp(-(player.colour > 0.5f ? 6.0f : 25.0f) * part);
        samples[i] = SmoothStep(at / 0.0015f) * SmoothStep((1 - part) / 0.2f) *
                     (0.8f * (1 - player.colour) * skin + (0.5f + player.colour) * stick);
    }
    return samples;
}

// Noise around a pitch.
Samples Blow(const Instrument& player, float pitch, float pitchTo, float seconds, Noise& noise) {
    const float length = seconds > 0 ? seconds : player.ring, attack = std::min(player.attack, 0.4f * length);
    Samples samples(static_cast<size_t>(length * soundRate));
    const float narrow = 1.3f - 1.2f * player.colour;
    float low = 0, band = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i) * soundStep, part = at / length;
        const float hertz = std::min(pitch * std::pow(pitchTo / pitch, part), 5000.0f);
        const float follow = 2 * std::sin(pi * hertz * soundStep);
        low += follow * band;
        const float high = noise.Next() - low - narrow * band;
        band += follow * high;
        const float sound = player.colour < 0.15f ? band + 0.5f * (pitch > 2500 ? high : low) : band;
        samples[i] = 0.5f * sound * SmoothStep(at / attack) *
                     std::exp(-3.5f * std::max(0.0f, at - attack) / length) * SmoothStep((1 - part) / 0.35f);
    }
    return samples;
}

// One of the ways on which sound goes round the hall.
class Echo {
public:
    explicit Echo(size_t length) : past(length) {}
    float Walls(float in, float kept) {
        float& point = past[at];
        const float out = point;
        dull += (out - dull) * 0.55f;
        point = in + kept * dull;
        at = (at + 1) % past.size();
        return out;
    }
    float Scatter(float in) {
        float& point = past[at];
        const float out = point - 0.5f * in;
        point = in + 0.5f * out;
        at = (at + 1) % past.size();
        return out;
    }

private:
    std::vector<float> past;
    size_t at = 0;
    float dull = 0;
};

void AddEchoes(Samples& samples, const Samples& sent, float seconds, bool isLoop, size_t wider) {
    std::vector<Echo> walls, corners;
    std::vector<float> kept;
    for (const size_t length : {1051, 1123, 1193, 1283, 1361, 1459}) {
        walls.emplace_back(length + wider);
        kept.push_back(std::pow(0.001f, static_cast<float>(length) * soundStep / seconds));
    }
    for (const size_t length : {401, 167}) corners.emplace_back(length + wider);
    const size_t before = isLoop ? std::min(sent.size(), static_cast<size_t>(seconds * soundRate)) : 0;
    for (size_t i = sent.size() - before; i < 2 * sent.size(); ++i) {
        const float in = sent[i % sent.size()];
        float sum = 0;
        for (size_t wall = 0; wall < walls.size(); ++wall) sum += walls[wall].Walls(in, kept[wall]);
        for (Echo& corner : corners) sum = corner.Scatter(sum);
        if (i >= sent.size()) samples[i - sent.size()] += 0.22f * sum;
    }
}

}  // namespace

const Instrument& Instrument::Find(std::string_view name) {
    const auto* found = std::ranges::find(instruments, name, &Instrument::name);
    if (found == std::end(instruments))
        throw std::runtime_error("there is no instrument " + std::string(name));
    return *found;
}

Samples Instrument::Play(float pitch, float pitchTo, float seconds, Noise& noise) const {
    switch (kind) {
        case Plucked: return Pluck(*this, pitch, noise);
        case Held: return Hold(*this, pitch, pitchTo, seconds, noise);
        case Struck: return Strike(*this, pitch, pitchTo, noise);
        case Drum: return Beat(*this, pitch, pitchTo, noise);
        case Air: return Blow(*this, pitch, pitchTo, seconds, noise);
    }
    return {};
}

void Stereo::Add(const Instrument& player, const Samples& part, size_t first, float loudness) {
    const float toLeft = loudness * std::sqrt(0.5f * (1 - player.side)),
                toRight = loudness * std::sqrt(0.5f * (1 + player.side));
    for (size_t i = 0, at = first % Size(); i < part.size(); ++i) {
        left[at] += toLeft * part[i];
        right[at] += toRight * part[i];
        if (++at == Size()) at = 0;
    }
}

void Stereo::Add(const Stereo& other, float loudness) {
    for (size_t i = 0; i < Size(); ++i) {
        left[i] += loudness * other.left[i];
        right[i] += loudness * other.right[i];
    }
}

void AddRoom(Stereo& samples, const Stereo& sent, float seconds, bool isLoop) {
    AddEchoes(samples.left, sent.left, seconds, isLoop, 0);
    AddEchoes(samples.right, sent.right, seconds, isLoop, 23);
}

float Ratio(float semitones) { return std::exp2(semitones / 12); }

float Loudness(const Samples& samples, float seconds) {
    const auto moment = static_cast<size_t>(seconds * soundRate);
    float deep = 0, loudest = 0;
    for (size_t i = 0; i < samples.size(); i += moment) {
        float power = 0;
        for (size_t k = i; k < std::min(i + moment, samples.size()); ++k) {
            deep += (samples[k] - deep) * 0.05f;
            power += (samples[k] - deep) * (samples[k] - deep);
        }
        loudest = std::max(loudest, power / static_cast<float>(moment));
    }
    return std::sqrt(loudest);
}
