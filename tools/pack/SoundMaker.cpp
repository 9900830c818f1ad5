#include "SoundMaker.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "PatchListWriter.h"
#include "SoundFiles.h"
#include "Synth.h"

namespace {

// One of the tones that make a kind of sound. All rows of a word sound together, and a name takes the longest word that
// it contains.
struct Layer {
    std::string_view word, instrument;
    float loudness;  // 1 is as loud as a sound should get
    float pitchFrom, pitchTo = 0;
    float seconds = 0;             // as long as it likes when 0
    std::string_view steps = "0";  // a tone each, in semitones above: 1 to 9, a, b, c (the octave) and on
    float every = 0;               // seconds from one of them to the next
    float start = 0;
};
// clang-format off
constexpr Layer layers[] = {
    {"", "chime", 0.5f, 660},

    // Fingers on the interface
    {"btn", "wood", 0.4f, 620, 540},               {"btn", "tom", 0.12f, 190, 160},
    {"btn_back", "wood", 0.4f, 460, 400},          {"btn_back", "tom", 0.12f, 150, 130},
    {"btn_close", "wood", 0.4f, 430, 370},         {"btn_close", "tom", 0.12f, 140, 120},
    {"btn_pause", "wood", 0.4f, 440, 440, 0, "50", 0.09f},
    {"start_battle", "drum", 0.7f, 90, 60},        {"start_battle", "steel", 0.3f, 1400, 1400, 0, "0", 0, 0.03f},
    {"start_battle", "horn", 0.45f, 294, 294, 0.4f, "07", 0, 0.06f},
    {"tab", "wood", 0.35f, 830, 780},
    {"push", "wood", 0.4f, 700, 640},              {"push", "chime", 0.2f, 1319},
    {"toggle", "wood", 0.35f, 620, 620, 0, "05", 0.05f},
    {"slide", "wind", 0.25f, 900, 1800, 0.16f},
    {"page", "blast", 0.3f, 1800, 3600, 0.16f},    {"page", "blast", 0.2f, 3000, 2000, 0.1f, "0", 0, 0.09f},
    {"Zoom", "wind", 0.35f, 350, 1100, 0.35f},
    {"switch", "wind", 0.3f, 700, 1700, 0.22f},    {"switch", "chime", 0.25f, 784, 784, 0, "05", 0.07f, 0.06f},
    {"reserve", "chime", 0.4f, 784, 784, 0, "05", 0.07f},
    {"skill_item", "chime", 0.45f, 587, 587, 0, "047", 0.07f},

    // What became of it
    {"error", "bass", 0.6f, 208, 208, 0.3f, "10", 0.13f},
    // The answer for a rune may come at once, but is heard when its tension is over.
    {"process", "wind", 0.45f, 300, 2200, 0.3f},   {"process", "chime", 0.3f, 523, 523, 0.25f, "07", 0.1f},
    {"fail", "steel", 0.4f, 700, 520, 0, "0", 0, 0.3f},
    {"fail", "cello", 0.6f, 220, 220, 0.2f, "730", 0.2f, 0.38f},
    {"success", "harp", 0.7f, 523, 523, 0, "047cg", 0.07f, 0.3f},
    {"success", "bell", 0.4f, 1047, 1047, 0, "0", 0, 0.6f},
    {"clear", "harp", 0.7f, 392, 392, 0, "59ch", 0.09f},
    {"clear", "horn", 0.3f, 262, 262, 0.5f, "047", 0, 0.28f},
    {"clear", "bell", 0.3f, 1047, 1047, 0, "0", 0, 0.28f},
    {"skill_levelup", "harp", 0.6f, 523, 523, 0, "07c", 0.08f}, {"skill_levelup", "chime", 0.4f, 1568, 1568, 0, "0", 0, 0.2f},
    {"levelup", "trumpet", 0.6f, 392, 392, 0.1f, "059", 0.13f}, {"levelup", "trumpet", 0.5f, 523, 523, 0.6f, "047", 0, 0.4f},
    {"levelup", "horn", 0.4f, 262, 262, 0.6f, "0", 0, 0.4f},    {"levelup", "drum", 0.4f, 90, 65, 0, "0", 0, 0.4f},
    {"levelup", "chime", 0.3f, 1047, 1047, 0, "047cgj", 0.06f, 0.5f},
    {"get_item", "steel", 0.4f, 2700, 2700, 0, "030", 0.055f},  {"get_item", "chime", 0.5f, 1047, 1047, 0, "5c", 0.08f, 0.06f},
    {"get_item_2", "steel", 0.4f, 2500, 2500, 0, "03051", 0.05f},
    {"get_item_2", "chime", 0.5f, 784, 784, 0, "05ch", 0.08f, 0.06f},
    {"box_open", "wood", 0.4f, 260, 260, 0, "0213", 0.05f},     {"box_open", "wind", 0.3f, 500, 2400, 0.5f, "0", 0, 0.2f},
    {"box_open", "harp", 0.5f, 523, 523, 0, "0479cgj", 0.045f, 0.25f},
    {"craft_start", "steel", 0.7f, 1150, 1120, 0, "00", 0.32f}, {"craft_start", "wood", 0.4f, 330, 300, 0, "00", 0.32f},
    {"craft_finish", "steel", 0.6f, 1150, 1130, 0, "000", 0.17f},
    {"craft_finish", "chime", 0.6f, 784, 784, 0, "05ch", 0.06f, 0.45f},
    {"equip", "blast", 0.3f, 1200, 2600, 0.14f},   {"equip", "steel", 0.4f, 1900, 1900, 0, "0", 0, 0.07f},
    {"unequip", "blast", 0.35f, 2400, 1000, 0.16f}, {"unequip", "steel", 0.25f, 1400, 1350},
    {"rune_equip", "bell", 0.5f, 659, 659, 1.2f, "07", 0.08f},     {"rune_equip", "wind", 0.3f, 500, 1500, 0.4f},
    {"stamp", "drum", 0.6f, 130, 80},              {"stamp", "wood", 0.4f, 300, 260},
    {"sector_start", "drum", 0.6f, 100, 70, 0, "0000", 0.09f},
    {"sector_start", "horn", 0.5f, 294, 294, 0.45f, "07", 0, 0.33f},
    {"boss", "drum", 0.3f, 70, 45, 0, "000", 0.34f},            {"boss", "horn", 0.4f, 196, 196, 1, "016", 0, 0.1f},
    {"boss", "choir", 0.3f, 196, 185, 1, "01", 0, 0.2f},        {"boss", "cymbal", 0.3f, 3000, 2500, 1, "0", 0, 0.68f},

    // What a unit does
    {"swing", "wind", 0.8f, 1300, 450, 0.22f},
    {"dash", "wind", 0.8f, 350, 1600, 0.4f},       {"dash", "blast", 0.3f, 300, 150, 0.12f},
    {"shoot", "lute", 0.5f, 156, 156, 0.3f},                  {"shoot", "wind", 0.6f, 2200, 900, 0.2f, "0", 0, 0.02f},
    {"bolt", "flute", 0.4f, 520, 1150, 0.13f},     {"bolt", "wind", 0.6f, 900, 2400, 0.25f},
    {"cast", "choir", 0.45f, 392, 392, 0.35f, "07"}, {"cast", "chime", 0.4f, 587, 587, 0, "037ac", 0.08f},
    {"cast", "wind", 0.4f, 400, 1800, 0.5f},
    {"heal", "harp", 0.6f, 523, 523, 0, "047c", 0.08f},         {"heal", "flute", 0.3f, 1047, 1047, 0.3f, "0", 0, 0.2f},
    {"shield", "bell", 0.6f, 330, 330, 1.1f, "07"},   {"shield", "steel", 0.4f, 900, 880},
    {"cleanse", "chime", 0.6f, 784, 784, 0, "cba740", 0.05f},   {"cleanse", "wind", 0.3f, 2500, 800, 0.35f},
    {"buff", "horn", 0.5f, 262, 262, 0.12f, "07", 0.13f},       {"buff", "drum", 0.5f, 100, 70, 0, "00", 0.13f},
    {"roar", "trumpet", 0.6f, 120, 66, 0.8f, "01"}, {"roar", "blast", 0.7f, 420, 160, 1},
    {"howl", "horn", 0.4f, 300, 470, 0.3f},        {"howl", "horn", 0.6f, 470, 390, 0.7f, "0", 0, 0.3f},
    {"howl", "wind", 0.3f, 900, 700, 1},

    // Where it lands
    {"hit", "tom", 0.7f, 170, 80},                 {"hit", "blast", 0.6f, 1200, 300, 0.14f},
    {"hit_slash", "steel", 0.55f, 1650, 1500},     {"hit_slash", "tom", 0.5f, 150, 80},
    {"hit_slash", "blast", 0.6f, 3000, 700, 0.12f},
    {"hit_heavy", "drum", 1, 95, 42},              {"hit_heavy", "blast", 0.8f, 1100, 180, 0.3f},
    {"hit_heavy", "steel", 0.25f, 620, 560},
    {"hit_arrow", "wood", 0.6f, 380, 330},         {"hit_arrow", "blast", 0.5f, 1800, 500, 0.08f},
    {"hit_magic", "blast", 0.7f, 500, 2200, 0.25f}, {"hit_magic", "bell", 0.4f, 520, 380, 0.5f},
    {"hit_magic", "tom", 0.4f, 140, 70},
    {"hit_light", "chime", 0.5f, 1175, 1175, 0.35f, "07", 0.03f},   {"hit_light", "blast", 0.5f, 2600, 900, 0.12f},
    {"hit_ice", "chime", 0.6f, 1760, 1700, 0.4f, "c70", 0.035f},   {"hit_ice", "steel", 0.4f, 3100, 2900, 0, "03", 0.05f},
    {"hit_ice", "blast", 0.5f, 4000, 2000, 0.12f},
    {"explosion", "drum", 1, 70, 32},              {"explosion", "blast", 1, 900, 90, 0.9f},

    // Deaths
    {"die", "pipe", 0.5f, 330, 150, 0.3f},         {"die", "blast", 0.35f, 700, 250, 0.3f},
    {"die", "tom", 0.6f, 100, 50, 0, "0", 0, 0.38f},
    {"die_beast", "trumpet", 0.5f, 190, 90, 0.4f, "01"},        {"die_beast", "blast", 0.5f, 600, 200, 0.45f},
    {"die_beast", "tom", 0.6f, 90, 45, 0, "0", 0, 0.45f},
    {"die_spirit", "flute", 0.5f, 880, 330, 0.5f, "01"},        {"die_spirit", "wind", 0.6f, 1800, 400, 0.6f},
    {"die_thing", "wood", 0.6f, 220, 180, 0, "5203", 0.07f},    {"die_thing", "blast", 0.7f, 900, 150, 0.4f},
    {"die_thing", "drum", 0.5f, 80, 45, 0, "0", 0, 0.2f},
    {"die_hero", "horn", 0.5f, 294, 294, 0.3f, "730", 0.26f},   {"die_hero", "drum", 0.6f, 80, 45, 0, "0", 0, 0.52f},
    {"die_boss", "trumpet", 0.6f, 160, 50, 1.5f, "01"},         {"die_boss", "blast", 0.7f, 700, 90, 1.8f},
    {"die_boss", "drum", 1, 70, 34, 0, "00", 0.3f, 1.2f},

    // Ultimate skills, from the beginning of their clips
    {"ult_storm", "wind", 0.8f, 600, 1900, 0.26f, "012345", 0.15f, 0.3f},
    {"ult_storm", "steel", 0.4f, 1300, 1250, 0, "012345", 0.15f, 0.42f},
    {"ult_challenge", "horn", 0.8f, 147, 147, 0.35f, "07c", 0.25f},
    {"ult_challenge", "drum", 1, 90, 45, 0, "0", 0, 0.75f},
    {"ult_dance", "steel", 0.6f, 1500, 1650, 0, "037a", 0.2f, 0.45f}, {"ult_dance", "wind", 0.6f, 900, 2200, 0.2f, "0000", 0.2f, 0.38f},
    {"ult_quake", "wind", 0.7f, 200, 800, 0.7f},   {"ult_quake", "drum", 1, 75, 32, 0, "210", 0.2f, 0.95f},
    {"ult_quake", "blast", 0.9f, 600, 80, 0.9f, "0", 0, 0.95f},
    {"ult_dawn", "harp", 0.6f, 392, 392, 0, "047cgj", 0.14f},   {"ult_dawn", "choir", 0.6f, 392, 392, 0.7f, "047", 0, 0.3f},
    {"ult_sanctuary", "choir", 0.7f, 220, 220, 1.1f, "07c"},    {"ult_sanctuary", "bell", 0.5f, 440, 440, 0, "07", 0.7f},
    {"ult_pillar", "wind", 0.6f, 400, 2600, 0.85f}, {"ult_pillar", "choir", 0.5f, 294, 588, 0.7f},
    {"ult_pillar", "blast", 1, 2200, 250, 0.6f, "0", 0, 0.85f}, {"ult_pillar", "bell", 0.5f, 587, 587, 0, "0", 0, 0.85f},
    {"ult_hymn", "choir", 0.8f, 262, 262, 0.35f, "057", 0.33f}, {"ult_hymn", "horn", 0.4f, 131, 131, 0.35f, "057", 0.33f},
    {"ult_burst", "blast", 0.7f, 700, 1500, 0.14f, "02468ace", 0.1f}, {"ult_burst", "chime", 0.3f, 523, 523, 0, "02468ace", 0.1f},
    {"ult_burst", "drum", 0.9f, 85, 38, 0, "0", 0, 0.9f},       {"ult_burst", "blast", 1, 1800, 150, 0.7f, "0", 0, 0.9f},
    {"ult_venom", "pipe", 0.35f, 180, 420, 0.05f, "023150426", 0.08f}, {"ult_venom", "wind", 0.7f, 3200, 1300, 0.8f, "0", 0, 0.75f},
    {"ult_oneshot", "drum", 0.5f, 62, 55, 0, "000", 0.33f},     {"ult_oneshot", "lute", 0.7f, 110, 110, 0, "0", 0, 1.08f},
    {"ult_oneshot", "wind", 0.9f, 3000, 500, 0.6f, "0", 0, 1.1f},
    {"ult_trap", "wood", 0.5f, 1300, 1300, 0, "000000", 0.13f}, {"ult_trap", "steel", 0.7f, 1000, 960, 0, "0", 0, 0.85f},
    {"ult_trap", "blast", 0.9f, 900, 150, 0.7f, "0", 0, 0.87f},
};
// clang-format on

void Damp(Samples& tone, float seconds) {
    const auto end = static_cast<size_t>(seconds * soundRate);
    if (end == 0 || tone.size() <= end) return;
    tone.resize(end);
    for (size_t i = end / 2; i < end; ++i)
        tone[i] *= 2 * static_cast<float>(end - i) / static_cast<float>(end);
}

Samples Sound(const std::string& name) {
    std::string_view word;
    for (const Layer& layer : layers)
        if (layer.word.size() > word.size() && name.find(layer.word) != std::string::npos) word = layer.word;
    const uint32_t seed = Crc32(name);
    Noise noise(seed);
    const float own = name.starts_with("ui_") ? 1 : Ratio(static_cast<float>(seed % 7) / 2 - 1.5f);
    Stereo played(soundRate * 5), sent(played.Size());
    size_t length = 0;
    for (const Layer& layer : layers) {
        if (layer.word != word) continue;
        const Instrument& player = Instrument::Find(layer.instrument);
        float start = layer.start;
        for (const char step : layer.steps) {
            const float pitch = own * Ratio(static_cast<float>(step < 'a' ? step - '0' : step - 'a' + 10));
            const float end = layer.pitchTo > 0 ? layer.pitchTo : layer.pitchFrom;
            Samples tone = player.Play(layer.pitchFrom * pitch, end * pitch, layer.seconds, noise);
            if (player.kind == Instrument::Kind::Plucked || player.kind == Instrument::Kind::Struck)
                Damp(tone, layer.seconds);
            const float loudness = 0.13f * layer.loudness / Loudness(tone, 0.05f);
            const auto first = static_cast<size_t>(start * soundRate);
            played.Add(player, tone, first, loudness);
            sent.Add(player, tone, first, 0.4f * loudness * player.room);
            length = std::max(length, first + tone.size() + soundRate / 2);
            start += layer.every;
        }
    }
    for (Samples* side : {&played.left, &played.right, &sent.left, &sent.right}) side->resize(length);
    AddRoom(played, sent, 0.4f, false);
    Samples samples(played.Size());
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = 0.5f * std::tanh((played.left[i] + played.right[i]) * 0.7f / 0.5f);
    while (samples.size() > 1 && std::abs(samples.back()) < 0.004f) samples.pop_back();
    const size_t end = std::min<size_t>(samples.size(), soundRate / 50);
    for (size_t i = 0; i < end; ++i)
        samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(end);
    return samples;
}

}  // namespace

std::string MakeSound(const std::string& name) { return ToWav(Sound(name)); }

std::string MakeSoundOgg(const std::string& name) {
    const Samples samples = Sound(name);
    Stereo both(0);
    both.left = both.right = samples;
    return ToOgg(both);
}
