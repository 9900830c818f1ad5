#include "SoundMaker.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include <string_view>
#include <vector>

#include <vorbis/vorbisenc.h>

#include "PatchListWriter.h"

namespace {

constexpr int rate = 22050;
constexpr float pi = 3.14159265f;
using Samples = std::vector<float>;

class Noise {
public:
    explicit Noise(uint32_t seed) : state(seed | 1) {}
    float Next() {
        state = state * 1664525u + 1013904223u;
        return static_cast<float>(state >> 8) / static_cast<float>(1u << 23) - 1;
    }

private:
    uint32_t state;
};

// What a kind of sound is made of; `pitch` slides from the first to the second value.
struct Kind {
    std::string_view word;
    float seconds, pitchFrom, pitchTo, noise, overtones;
};
constexpr Kind kinds[] = {
    {"explosion", 0.9f, 110, 35, 0.9f, 0.2f}, {"swing", 0.25f, 500, 180, 0.95f, 0},
    {"shoot", 0.22f, 900, 300, 0.8f, 0.1f},   {"hit", 0.2f, 240, 90, 0.6f, 0.4f},
    {"cast", 0.6f, 420, 980, 0.1f, 0.5f},     {"roar", 1.1f, 120, 70, 0.5f, 0.9f},
    {"die", 0.8f, 300, 80, 0.3f, 0.6f},       {"fail", 0.5f, 330, 160, 0, 0.6f},
    {"error", 0.4f, 220, 180, 0, 0.8f},       {"success", 0.7f, 520, 1040, 0, 0.4f},
    {"clear", 0.9f, 520, 1040, 0, 0.4f},      {"levelup", 1.1f, 390, 1170, 0, 0.4f},
    {"get_item", 0.5f, 780, 1170, 0, 0.4f},   {"start", 0.6f, 390, 780, 0.05f, 0.5f},
    {"boss", 1.4f, 90, 60, 0.3f, 0.9f},       {"btn", 0.08f, 900, 700, 0.05f, 0.2f},
    {"tab", 0.07f, 700, 800, 0.05f, 0.2f},    {"equip", 0.2f, 1400, 900, 0.3f, 0.7f},
};
constexpr Kind otherKind = {"", 0.18f, 660, 700, 0.03f, 0.3f};

Samples Sound(const std::string& name) {
    const Kind* kind = &otherKind;
    for (const Kind& candidate : kinds)
        if (name.find(candidate.word) != std::string::npos) {
            kind = &candidate;
            break;
        }
    const uint32_t seed = Crc32(name);
    const float detune = std::pow(2.0f, static_cast<float>(seed % 7) / 12 - 0.25f);
    Noise noise(seed);
    Samples samples(static_cast<size_t>(kind->seconds * rate));
    float phase = 0, smooth = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i) / static_cast<float>(samples.size());
        const float pitch = detune * (kind->pitchFrom + (kind->pitchTo - kind->pitchFrom) * at);
        phase += 2 * pi * pitch / rate;
        const float tone =
            std::sin(phase) + kind->overtones * (0.5f * std::sin(2 * phase) + 0.3f * std::sin(3.01f * phase));
        smooth += (noise.Next() - smooth) * std::min(1.0f, pitch / 800);
        const float envelope = std::min(1.0f, static_cast<float>(i) / 60) * std::exp(-4 * at) * (1 - at);
        samples[i] = 0.4f * envelope * (tone * (1 - kind->noise) + 2.5f * smooth * kind->noise);
    }
    return samples;
}

// ---- Music: a bass, three voices of a chord that fade into each other, and plucked notes above ----

struct Piece {
    const float* chords;  // semitones over the ground tone, one a bar
    int bars;
    float barSeconds;
    bool isMinor;
};

void AddNote(Samples& samples, float start, float seconds, float pitch, float loudness, bool isPlucked) {
    const size_t first = static_cast<size_t>(start * rate), count = static_cast<size_t>(seconds * rate);
    for (size_t i = 0; i < count; ++i) {
        const float at = static_cast<float>(i) / static_cast<float>(count);
        const float time = static_cast<float>(i) / rate;
        const float envelope = isPlucked
                                   ? std::exp(-5 * at) * std::min(1.0f, static_cast<float>(i) / 80) * (1 - at)
                                   : std::sin(pi * at);
        const float wave = std::sin(2 * pi * pitch * time) + 0.25f * std::sin(4 * pi * pitch * time);
        samples[(first + i) % samples.size()] += loudness * envelope * wave;  // the end sounds into the start
    }
}

Samples Music(const std::string& name) {
    static constexpr float calm[] = {0, 5, 9, 7, 0, 5, 2, 7}, dark[] = {0, 8, 3, 10, 0, 5, 8, 7};
    const bool isVictory = name.find("Victory") != std::string::npos;
    const bool isDefeat = name.find("Defeat") != std::string::npos;
    const bool isBattle = name.find("Battle") != std::string::npos || name.find("attle") != std::string::npos;
    const Piece piece = {isDefeat || isBattle ? dark : calm, isVictory || isDefeat ? 4 : 8,
                         isBattle ? 1.6f : 2.4f, isDefeat || isBattle};
    const uint32_t seed = Crc32(name);
    const float ground = 110 * std::pow(2.0f, static_cast<float>(seed % 8) / 12);
    const auto pitchOf = [ground](float semitones) { return ground * std::pow(2.0f, semitones / 12); };
    static constexpr float major[] = {0, 4, 7, 12, 16, 19}, minor[] = {0, 3, 7, 12, 15, 19};
    const float* const scale = piece.isMinor ? minor : major;

    Noise noise(seed);
    Samples samples(static_cast<size_t>(piece.barSeconds * static_cast<float>(piece.bars) * rate));
    for (int bar = 0; bar < piece.bars; ++bar) {
        const float start = piece.barSeconds * static_cast<float>(bar), chord = piece.chords[bar];
        AddNote(samples, start, piece.barSeconds * 1.2f, pitchOf(chord - 12), 0.12f, false);
        for (int voice = 0; voice < 3; ++voice)
            AddNote(samples, start, piece.barSeconds * 1.4f, pitchOf(chord + scale[voice]), 0.045f, false);
        const int notes = isBattle ? 8 : 4;
        for (int note = 0; note < notes; ++note) {
            const int degree = static_cast<int>((noise.Next() + 1) * 2.99f);
            const float at = start + piece.barSeconds * static_cast<float>(note) / static_cast<float>(notes);
            AddNote(samples, at, 0.9f, pitchOf(chord + 12 + scale[degree]), 0.06f, true);
        }
    }
    return samples;
}

// ---- Files ----

std::string ToWav(const Samples& samples) {
    std::string out;
    const auto put = [&out](uint32_t value, size_t size) {
        out.append(reinterpret_cast<const char*>(&value), size);
    };
    const uint32_t size = static_cast<uint32_t>(samples.size()) * 2;
    out += "RIFF";
    put(36 + size, 4);
    out += "WAVEfmt ";
    put(16, 4);
    put(1, 2);  // plain numbers
    put(1, 2);  // one channel
    put(rate, 4);
    put(rate * 2, 4);
    put(2, 2);
    put(16, 2);
    out += "data";
    put(size, 4);
    for (const float sample : samples)
        put(static_cast<uint32_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)), 2);
    return out;
}

std::string ToOgg(const Samples& samples, uint32_t serial) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 1, rate, 0.2f) != 0)
        throw std::runtime_error("no sound can be packed here");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, static_cast<int>(serial & 0x7FFFFFFF));

    std::string out;
    ogg_page page;
    const auto take = [&] {
        out.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
        out.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page) != 0) take();

    const auto pack = [&] {
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet) != 0) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page) != 0) take();
            }
        }
    };
    for (size_t done = 0; done < samples.size(); done += 4096) {
        const size_t count = std::min<size_t>(4096, samples.size() - done);
        std::memcpy(vorbis_analysis_buffer(&state, static_cast<int>(count))[0], samples.data() + done,
                    count * sizeof(float));
        vorbis_analysis_wrote(&state, static_cast<int>(count));
        pack();
    }
    vorbis_analysis_wrote(&state, 0);  // the end
    pack();
    while (ogg_stream_flush(&stream, &page) != 0) take();

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out;
}

}  // namespace

std::string MakeSound(const std::string& name) { return ToWav(Sound(name)); }
std::string MakeSoundOgg(const std::string& name) { return ToOgg(Sound(name), Crc32(name)); }
std::string MakeMusic(const std::string& name) { return ToOgg(Music(name), Crc32(name)); }
