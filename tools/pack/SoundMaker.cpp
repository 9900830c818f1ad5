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

// One layer of a kind of sound; its pitch slides from the first to the second value. All rows of a word sound
// together, and a name takes the longest word that it contains.
struct Layer {
    std::string_view word;
    float seconds, pitchFrom, pitchTo, noise, overtones;
    float start = 0;
    int repeats = 1;
    float every = 0;     // seconds
    float interval = 0;  // semitones from one repeat to the next
};
// clang-format off
constexpr Layer layers[] = {
    {"", 0.18f, 660, 700, 0.03f, 0.3f},

    // The interface
    {"fail", 0.5f, 330, 160, 0, 0.6f},
    {"error", 0.4f, 220, 180, 0, 0.8f},
    {"success", 0.7f, 520, 1040, 0, 0.4f},
    {"clear", 0.9f, 520, 1040, 0, 0.4f},
    {"levelup", 1.1f, 390, 1170, 0, 0.4f},
    {"get_item", 0.5f, 780, 1170, 0, 0.4f},
    {"start", 0.6f, 390, 780, 0.05f, 0.5f},
    {"boss", 1.4f, 90, 60, 0.3f, 0.9f},
    {"btn", 0.08f, 900, 700, 0.05f, 0.2f},
    {"tab", 0.07f, 700, 800, 0.05f, 0.2f},
    {"equip", 0.2f, 1400, 900, 0.3f, 0.7f},

    // What a unit does
    {"swing", 0.25f, 500, 180, 0.95f, 0},
    {"dash", 0.45f, 200, 900, 1, 0},
    {"shoot", 0.22f, 900, 300, 0.8f, 0.1f},       {"shoot", 0.12f, 190, 170, 0, 0.9f},
    {"bolt", 0.25f, 700, 1300, 0.15f, 0.2f},
    {"cast", 0.6f, 420, 980, 0.1f, 0.5f},
    {"heal", 0.6f, 660, 660, 0, 0.15f, 0, 3, 0.11f, 4},
    {"shield", 0.9f, 294, 294, 0, 1},             {"shield", 0.9f, 299, 299, 0, 1},
    {"cleanse", 0.3f, 1560, 1600, 0.05f, 0.1f, 0, 5, 0.06f, -2},
    {"buff", 0.4f, 262, 270, 0, 0.9f, 0, 2, 0.16f, 7},
    {"roar", 1.1f, 120, 70, 0.5f, 0.9f},
    {"howl", 0.5f, 330, 520, 0.05f, 0.4f},        {"howl", 1, 520, 400, 0.05f, 0.4f, 0.25f},

    // Where it lands
    {"hit", 0.2f, 240, 90, 0.6f, 0.4f},
    {"hit_slash", 0.16f, 200, 80, 0.5f, 0.4f},    {"hit_slash", 0.22f, 2300, 2100, 0.3f, 0.9f},
    {"hit_heavy", 0.4f, 110, 40, 0.35f, 0.5f},    {"hit_heavy", 0.08f, 900, 300, 1, 0},
    {"hit_arrow", 0.09f, 420, 160, 0.4f, 0.6f},
    {"hit_magic", 0.28f, 760, 220, 0.3f, 0.8f},
    {"hit_light", 0.3f, 1320, 1250, 0.1f, 0.3f},  {"hit_light", 0.1f, 300, 140, 0.5f, 0},
    {"hit_ice", 0.1f, 3000, 2600, 0.45f, 0.8f, 0, 3, 0.045f, -3},
    {"explosion", 0.9f, 110, 35, 0.9f, 0.2f},

    // Deaths
    {"die", 0.5f, 420, 140, 0.3f, 0.9f},          {"die", 0.25f, 100, 45, 0.5f, 0.2f, 0.45f},
    {"die_hero", 0.7f, 392, 386, 0, 0.6f, 0, 3, 0.28f, -3},
    {"die_boss", 1.8f, 150, 40, 0.45f, 1},        {"die_boss", 0.9f, 80, 28, 0.8f, 0.2f, 0.8f},

    // Ultimate skills, from the beginning of their clips
    {"ult_storm", 0.24f, 380, 1100, 0.9f, 0.3f, 0.35f, 6, 0.15f, 1},
    {"ult_challenge", 0.9f, 147, 150, 0.05f, 1.4f, 0, 2, 0.3f, 7},
    {"ult_challenge", 0.7f, 90, 40, 0.6f, 0.3f, 0.75f},
    {"ult_dance", 0.3f, 1500, 1700, 0.25f, 1, 0.45f, 4, 0.2f, 3},
    {"ult_quake", 0.7f, 150, 500, 1, 0},          {"ult_quake", 0.7f, 70, 28, 0.7f, 0.6f, 0.95f, 3, 0.2f, -1},
    {"ult_dawn", 1.1f, 392, 392, 0, 0.2f, 0, 5, 0.17f, 4},
    {"ult_sanctuary", 1.5f, 220, 220, 0, 1.2f, 0, 2, 0.7f, 5},
    {"ult_pillar", 0.9f, 300, 1800, 0.1f, 0.4f},  {"ult_pillar", 0.5f, 1400, 500, 0.6f, 0.6f, 0.85f, 3, 0.2f},
    {"ult_hymn", 0.9f, 262, 262, 0, 0.7f, 0, 3, 0.33f, 5},
    {"ult_hymn", 0.9f, 392, 392, 0, 0.7f, 0, 3, 0.33f, 5},
    {"ult_burst", 0.2f, 500, 900, 0.7f, 0.3f, 0, 8, 0.1f, 2},
    {"ult_burst", 0.5f, 1500, 250, 0.8f, 0.2f, 0.9f},
    {"ult_venom", 0.12f, 180, 420, 0.05f, 0.3f, 0, 9, 0.08f, 1},
    {"ult_venom", 0.7f, 3000, 1500, 1, 0, 0.8f},
    {"ult_oneshot", 0.2f, 70, 55, 0.1f, 0.3f, 0, 3, 0.33f},
    {"ult_oneshot", 0.7f, 2600, 200, 0.5f, 0.6f, 1.1f},
    {"ult_trap", 0.05f, 1900, 1900, 0.3f, 0.8f, 0, 6, 0.13f},
    {"ult_trap", 0.8f, 250, 700, 0.9f, 0.2f, 0.85f},
};
// clang-format on

void AddLayer(Samples& samples, const Layer& layer, float start, float detune, Noise& noise) {
    const auto first = static_cast<size_t>(start * rate), count = static_cast<size_t>(layer.seconds * rate);
    samples.resize(std::max(samples.size(), first + count));
    float phase = 0, smooth = 0;
    for (size_t i = 0; i < count; ++i) {
        const float at = static_cast<float>(i) / static_cast<float>(count);
        const float pitch = detune * (layer.pitchFrom + (layer.pitchTo - layer.pitchFrom) * at);
        phase += 2 * pi * pitch / rate;
        const float tone =
            std::sin(phase) + layer.overtones * (0.5f * std::sin(2 * phase) + 0.3f * std::sin(3.01f * phase));
        smooth += (noise.Next() - smooth) * std::min(1.0f, pitch / 800);
        const float envelope = std::min(1.0f, static_cast<float>(i) / 60) * std::exp(-4 * at) * (1 - at);
        samples[first + i] += envelope * (tone * (1 - layer.noise) + 2.5f * smooth * layer.noise);
    }
}

float Ratio(float semitones) { return std::pow(2.0f, semitones / 12); }

Samples WithPeak(Samples samples, float wanted) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    for (float& sample : samples) sample *= wanted / peak;
    return samples;
}

Samples Sound(const std::string& name) {
    std::string_view word;
    for (const Layer& layer : layers)
        if (layer.word.size() > word.size() && name.find(layer.word) != std::string::npos) word = layer.word;
    const uint32_t seed = Crc32(name);
    Noise noise(seed);
    Samples samples;
    for (const Layer& layer : layers)
        for (float repeat = 0; layer.word == word && repeat < static_cast<float>(layer.repeats); ++repeat)
            AddLayer(samples, layer, layer.start + repeat * layer.every,
                     Ratio(static_cast<float>(seed % 7) - 3 + repeat * layer.interval), noise);
    return WithPeak(std::move(samples), 0.4f);
}

// ---- Music: a bass, three voices of a chord that fade into each other, a tune above, and perhaps a drum ----

struct Piece {
    std::string_view word;    // in its name
    std::string_view scale;   // seven steps, each a digit of semitones over the ground tone; 'a' is 10
    std::string_view chords;  // the step that each bar stands on
    float barSeconds;
    std::string_view tune;  // of one bar: 'x' is a note
    std::string_view drum;  // 'o' is a deep beat, '\'' a light one
    float ring;             // seconds that a note of the tune sounds
};
constexpr std::string_view major = "024579b", minor = "023578a", dorian = "023579a", phrygian = "013578a",
                           harmonic = "023578b", oriental = "014578a";
constexpr Piece pieces[] = {
    {"Victory", major, "0340", 2.4f, "xxxx", "", 0.9f},
    {"Defeat", minor, "0534", 2.4f, "x.x.", "", 1.2f},
    {"Forest", dorian, "00360034003600402636263400363400", 1.9f, "x.xxx.", "o..'.'", 0.5f},
    {"Ruins", minor, "0052036400520344525603440540", 2.3f, "x..x..x.", "o...o.o.", 1.4f},
    {"Dungeon", phrygian, "00100061001000613310336100106100", 2, "x.x..xx.", "o.'o..'.", 0.35f},
    {"Tower", harmonic, "0543054403540344535405440540", 2.2f, "xxxxxxxxxxxx", "o.....o..'..", 0.6f},
    {"Treasure", oriental, "00160010336100103316336100166100", 1.85f, "xx.xx.x.", "o.''o.'.", 0.45f},
    {"Prologue", minor, "000556000564005563440055634455660000", 1.7f, "x.x.xxx.", "o.o'o.oo", 0.4f},
    {"Boss", phrygian, "0001000100650011330133110065001100656511", 1.5f, "xx.xx.xx", "oo'.o.'o", 0.3f},
    {"Battle", minor, "05260354", 1.6f, "xxxxxxxx", "", 0.9f},
    {"", major, "035403140534031452350340", 2.4f, "xxxx", "", 0.9f},
};

// The end sounds into the start.
void Mix(Samples& samples, float start, const Samples& part, float loudness) {
    const auto first = static_cast<size_t>(start * rate);
    for (size_t i = 0; i < part.size(); ++i) samples[(first + i) % samples.size()] += loudness * part[i];
}

Samples Note(float seconds, float pitch, bool isPlucked) {
    Samples samples(static_cast<size_t>(seconds * rate));
    for (size_t i = 0; i < samples.size(); ++i) {
        const float at = static_cast<float>(i) / static_cast<float>(samples.size());
        const float phase = 2 * pi * pitch * static_cast<float>(i) / rate;
        const float envelope = isPlucked
                                   ? std::exp(-5 * at) * std::min(1.0f, static_cast<float>(i) / 80) * (1 - at)
                                   : std::sin(pi * at);
        samples[i] = envelope * (std::sin(phase) + 0.25f * std::sin(2 * phase));
    }
    return samples;
}

Samples Beat(bool isDeep, Noise& noise) {
    Samples samples;
    AddLayer(samples, isDeep ? Layer{"", 0.3f, 110, 45, 0.15f, 0.2f} : Layer{"", 0.08f, 900, 600, 0.5f, 0}, 0,
             1, noise);
    return samples;
}

Samples Music(const std::string& name) {
    const Piece& piece = *std::ranges::find_if(
        pieces, [&](const Piece& each) { return name.find(each.word) != std::string::npos; });
    const uint32_t seed = Crc32(name);
    const auto pitchOf = [&](int step) {
        const char digit = piece.scale[static_cast<size_t>(step % 7)];
        const int semitones = step / 7 * 12 + (digit < 'a' ? digit - '0' : digit - 'a' + 10);
        return 55 * Ratio(static_cast<float>(seed % 8) + static_cast<float>(semitones));
    };
    Noise noise(seed);
    Samples samples(static_cast<size_t>(piece.barSeconds * static_cast<float>(piece.chords.size()) * rate));
    for (size_t bar = 0; bar < piece.chords.size(); ++bar) {
        const auto timeOf = [&](size_t beat, std::string_view rhythm) {
            return piece.barSeconds *
                   (static_cast<float>(bar) + static_cast<float>(beat) / static_cast<float>(rhythm.size()));
        };
        const float start = timeOf(0, piece.tune);
        const int chord = piece.chords[bar] - '0';
        Mix(samples, start, Note(piece.barSeconds * 1.2f, pitchOf(chord), false), 0.12f);
        for (const int step : {7, 9, 11})
            Mix(samples, start, Note(piece.barSeconds * 1.4f, pitchOf(chord + step), false), 0.04f);

        // A motif of two bars comes four times over the changing chords, and then the next one.
        Noise motif(seed + static_cast<uint32_t>(bar / 8 * 2 + bar % 2) * 7919);
        constexpr int steps[] = {0, 2, 4, 7, 4, 2, 1, 9};
        for (size_t beat = 0; beat < piece.tune.size(); ++beat) {
            const int step = steps[static_cast<size_t>((motif.Next() + 1) * 3.99f)];
            if (piece.tune[beat] == 'x')
                Mix(samples, timeOf(beat, piece.tune), Note(piece.ring, pitchOf(chord + 14 + step), true),
                    0.09f);
        }
        for (size_t beat = 0; beat < piece.drum.size() && bar >= 2; ++beat)
            if (const char kind = piece.drum[beat]; kind != '.')
                Mix(samples, timeOf(beat, piece.drum), Beat(kind == 'o', noise), kind == 'o' ? 0.16f : 0.04f);
    }
    return WithPeak(std::move(samples), 0.21f);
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
