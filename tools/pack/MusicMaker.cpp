/*
 * Reads a score written as text and renders it to stereo samples. The constructor of ScorePlayer
 * parses all lines into parts and an order; Play then renders one instrument at a time through the
 * whole order, sums them, adds the echo, and only then brightens the sound and sets its loudness.
 * A line's signs become notes in Read, semitones in TonesOf and sound in Take. All small
 * variations draw on one shared noise source, so changing the order of calls changes the result.
 */
#include "MusicMaker.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numeric>
#include <sstream>
#include <stdexcept>

namespace {

struct ScoreLine {
    std::string kind;
    // Not owned. Lines of the same instrument are recognized by equal pointers, so the instrument
    // must stay at one address.
    const Instrument* player = nullptr;
    int octave = 0;
    float loudness = 0;
    std::vector<std::string> bars;
    // Set on lines that were there when the part was opened; a line of the same kind and
    // instrument written afterwards replaces them.
    bool isInherited = false;
};

struct ScorePart {
    // One entry a bar, so their number is also the length of the part.
    std::vector<std::string> chords;
    std::vector<ScoreLine> lines;
};

// Which steps a bar's signs are, and how long they sound, in bars since the part's beginning.
struct ScoreNote {
    float start, length;
    char sign;
    bool isRaised = false;
};

// Counts from zero: 1 gives 0, 9 gives 8, a gives 9 and n gives 22. A 0 gives -1, the step below
// the ground tone.
int StepOf(char sign) {
    if (sign >= '0' && sign <= '9') return sign - '1';
    if (sign >= 'a' && sign <= 'n') return sign - 'a' + 9;
    throw std::runtime_error(std::string("a score has no sign ") + sign);
}

// Spreads a line's bars over count bars, starting again when they run out; bars must not be empty.
// With 5--6 each sign takes a quarter of a bar, so the 5 starts at 0 and lasts 0.75 and the 6
// starts at 0.75. A hold at the start of a bar prolongs the last note of the bar before.
std::vector<ScoreNote> Read(const std::vector<std::string>& bars, size_t count) {
    std::vector<ScoreNote> notes;
    bool isOpen = false;
    for (size_t bar = 0; bar < count; ++bar) {
        const std::string& signs = bars[bar % bars.size()];
        // A # takes no time of its own: 5-3#- has five signs but is divided by four.
        const float step =
            1 / static_cast<float>(signs.size() - static_cast<size_t>(std::ranges::count(signs, '#')));
        float at = static_cast<float>(bar);
        for (const char sign : signs) {
            if (sign == '#') {
                if (isOpen) notes.back().isRaised = true;
                continue;
            }
            if (sign == '-' && isOpen) notes.back().length += step;
            // A hold leaves this as it was, so holds after a silence stay silent.
            if (sign != '-') isOpen = sign != '.';
            if (sign != '-' && sign != '.') notes.push_back({at, step, sign});
            at += step;
        }
    }
    return notes;
}

// Less of what only fills the room of a small speaker, and more of what makes tones clear. In a loop the end goes on in
// the beginning.
void Brighten(Samples& samples) {
    // The filters first run over the last quarter of a second without changing it, so that they
    // have settled when the first sample is written. The samples must be at least that long, or
    // the start index would wrap around.
    constexpr size_t before = soundRate / 4;
    float deep = 0, dull = 0;
    for (size_t i = samples.size() - before; i < 2 * samples.size(); ++i) {
        float& sample = samples[i % samples.size()];
        // Two averages: deep follows slowly and keeps the lows, dull follows faster and loses only
        // the highs. Both read a sample before it is changed, so they follow the unfiltered sound.
        deep += (sample - deep) * 0.02f;
        dull += (sample - dull) * 0.3f;
        if (i >= samples.size()) sample += 1.3f * (sample - dull) - 0.4f * deep;
    }
}

class ScorePlayer {
public:
    explicit ScorePlayer(const std::string& score) {
        std::istringstream lines(score);
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line);
            if (std::string word; words >> word && !word.starts_with('#')) ReadLine(word, words);
        }
        // Parts are looked up after the last line has been read, so the order may stand anywhere
        // in the score. A part counts each time it is played: A B A with 4, 8 and 4 chords makes
        // 16 bars.
        for (const std::string& name : order) bars += Part(name).chords.size();
        if (bars == 0) throw std::runtime_error("a score has no order of parts");
    }

    Stereo Play() {
        // Only a score with an end gets extra time for its echo to fade. A loop must last exactly
        // its bars, or it would stumble when it starts again.
        const auto end = isOnce ? room + 1.5f : 0;
        const auto size = static_cast<size_t>((static_cast<float>(bars) * BarSeconds() + end) * soundRate);
        Stereo played(size), sent(size), own(size);
        for (const Instrument* const player : players) {
            std::ranges::fill(own.left, 0.0f);
            std::ranges::fill(own.right, 0.0f);
            size_t first = 0;
            for (const std::string& name : order) {
                const ScorePart& part = Part(name);
                for (const ScoreLine& line : part.lines)
                    if (line.player == player) PlayLine(part, line, first, own);
                first += part.chords.size();
            }
            played.Add(own, 1);
            sent.Add(own, player->room);
            // Takes are stored by pitch and length but not by instrument, so they must be gone
            // before the next one plays.
            takes.clear();
        }
        AddRoom(played, sent, room, !isOnce);
        Brighten(played.left);
        Brighten(played.right);
        SetLoudness(played);
        return played;
    }

private:
    // Runs last, since echo and filter change the level. Both sides share one factor to keep their
    // balance, and each has its mean removed. The tanh hardly touches quiet samples but bends loud
    // ones to stay within 0.5: a scaled 1.0 becomes 0.48. The local scale is that factor and hides
    // the member with the steps of the key.
    void SetLoudness(Stereo& played) const {
        const float found = (Loudness(played.left, 3) + Loudness(played.right, 3)) / 2;
        const float scale = 0.045f * loudness / 100 / found;
        for (Samples* side : {&played.left, &played.right}) {
            const float middle =
                std::accumulate(side->begin(), side->end(), 0.0f) / static_cast<float>(side->size());
            for (float& sample : *side) sample = 0.5f * std::tanh((sample - middle) * scale / 0.5f);
        }
    }

    void ReadLine(const std::string& word, std::istringstream& words) {
        std::string text;
        if (word == "tempo") {
            words >> tempo;
        } else if (word == "bar") {
            words >> beats;
        } else if (word == "room") {
            words >> room;
        } else if (word == "loudness") {
            words >> loudness;
        } else if (word == "once") {
            isOnce = true;
        } else if (word == "key") {
            words >> text;
            // The position in the string is the number of semitones above C, with spaces for the
            // black keys: E is at 4, F at 5. Bb gives 11 - 1 = 10.
            const size_t tone = std::string_view("C D EF G A B").find(text[0]);
            if (tone == std::string::npos) throw std::runtime_error("a score has no tone " + text);
            ground = static_cast<int>(tone) + (text.ends_with('#') ? 1 : 0) - (text.ends_with('b') ? 1 : 0);
            words >> text;
            scale = ScaleOf(text);
        } else if (word == "order") {
            while (words >> text) order.push_back(text);
        } else if (word == "part") {
            words >> text;
            // The pointer stays valid while further parts are added, because a std::map does not
            // move its elements.
            current = &parts[text];
            // Copies the other part as it is now, so that one has to stand earlier in the score,
            // and later changes to it are not taken over.
            if (words >> text) *current = Part(text);
            for (ScoreLine& line : current->lines) line.isInherited = true;
        } else if (current == nullptr) {
            throw std::runtime_error("a score does not know " + word);
        } else if (word == "chords") {
            current->chords.clear();
            while (words >> text) current->chords.push_back(text);
        } else if (word != "bass" && word != "chord" && word != "tune" && word != "beat") {
            if (current->lines.empty()) throw std::runtime_error("a score does not know " + word);
            std::vector<std::string>& line = current->lines.back().bars;  // it was too long for one line
            line.push_back(word);
            while (words >> text) line.push_back(text);
        } else {
            ScoreLine line{.kind = word};
            words >> text >> line.octave >> line.loudness;
            line.player = &Instrument::Find(text);
            if (std::ranges::count(players, line.player) == 0) players.push_back(line.player);
            while (words >> text) line.bars.push_back(text);
            // Only inherited lines give way, so a part may itself write two tunes for one
            // instrument.
            std::erase_if(current->lines, [&line](const ScoreLine& other) {
                return other.isInherited && other.kind == line.kind && other.player == line.player;
            });
            // A line without bars has done its work by removing the inherited one. Read relies on
            // never getting it.
            if (!line.bars.empty()) current->lines.push_back(line);
        }
    }

    static std::array<int, 7> ScaleOf(const std::string& name) {
        static const std::map<std::string, std::array<int, 7>> scales{
            {"major", {0, 2, 4, 5, 7, 9, 11}},    {"minor", {0, 2, 3, 5, 7, 8, 10}},
            {"dorian", {0, 2, 3, 5, 7, 9, 10}},   {"phrygian", {0, 1, 3, 5, 7, 8, 10}},
            {"harmonic", {0, 2, 3, 5, 7, 8, 11}}, {"oriental", {0, 1, 4, 5, 7, 8, 10}}};
        const auto found = scales.find(name);
        if (found == scales.end()) throw std::runtime_error("there is no scale " + name);
        return found->second;
    }

    const ScorePart& Part(const std::string& name) const {
        const auto found = parts.find(name);
        if (found == parts.end()) throw std::runtime_error("a score has no part " + name);
        return found->second;
    }

    float BarSeconds() const { return beats * 60 / tempo; }

    // Semitones over the ground tone.
    int Tone(int step) const {
        // Rounds down also below zero: step -1 is in octave -1 at index 6, which in major gives
        // -12 + 11 = -1.
        const int octave = static_cast<int>(std::floor(static_cast<float>(step) / 7));
        return 12 * octave + scale[static_cast<size_t>(step - 7 * octave)];
    }

    struct Chord {
        int root;
        bool isBright;
    };
    // The second chord of a divided bar begins at 0.49 instead of 0.5, so a start that rounding
    // left just short of the half still gets it. For 1/7 a note at 2.5 has the root 6.
    static Chord ChordAt(const ScorePart& part, float bar) {
        const std::string& text = part.chords[static_cast<size_t>(bar)];
        const size_t half = text.find('/');
        const std::string own = half != std::string::npos && bar - std::floor(bar) > 0.49f
                                    ? text.substr(half + 1)
                                    : text.substr(0, half);
        return {StepOf(own[0]), own.ends_with('#')};
    }

    // The tones of a line's sign, in semitones over the ground tone.
    std::vector<int> TonesOf(const ScorePart& part, const ScoreLine& line, const ScoreNote& note) const {
        const int raised = note.isRaised ? 1 : 0;
        if (line.kind == "beat") return {0};
        if (line.kind == "tune") return {Tone(StepOf(note.sign)) + raised};
        const Chord chord = ChordAt(part, note.start + 0.001f);
        // Roots above the fourth step go down an octave to keep the bass low: chord 5 has the root
        // 4, which becomes -3, in major 5 semitones below the ground tone.
        if (line.kind == "bass")
            return {Tone((chord.root > 3 ? chord.root - 7 : chord.root) + StepOf(note.sign)) + raised};
        std::vector<int> tones;  // every chord begins as low as it can, so their voices move little
        // Collects from the ground tone up each step that is the chord's root, third or fifth.
        // Chord 5 thus starts with steps 1, 4 and 6, close to the 0, 2 and 4 of chord 1. Twelve
        // tones serve the signs 1 to c.
        for (int step = 0; tones.size() < 12; ++step) {
            // The second modulo is needed because % gives negative results for steps below the
            // root.
            const int third = ((step - chord.root) % 7 + 7) % 7;
            if (third == 0 || third == 2 || third == 4)
                tones.push_back(Tone(step) + (third == 2 && chord.isBright));
        }
        // Has to come before StepOf, which throws for an x.
        if (note.sign == 'x') return {tones[0], tones[1], tones[2]};
        return {tones.at(static_cast<size_t>(StepOf(note.sign))) + raised};
    }

    // Making a tone takes long, and each comes up often: a player has three ways to play it.
    const Samples& Take(const Instrument& player, float pitch, float length) {
        std::vector<Samples>& made = takes[{pitch, length}];
        if (made.size() < 3) return made.emplace_back(player.Play(pitch, pitch, length, noise));
        // Noise from -1 to 1 becomes 0 to 2.9998, so the index is 0, 1 or 2.
        return made[static_cast<size_t>(1.4999f * (noise.Next() + 1))];
    }

    void PlayLine(const ScorePart& part, const ScoreLine& line, size_t firstBar, Stereo& played) {
        for (const ScoreNote& note : Read(line.bars, part.chords.size())) {
            const float bar = static_cast<float>(firstBar) + note.start;
            // Never early, as a negative time could not be converted to a sample index for the
            // very first note.
            const float late = 0.006f * (noise.Next() + 1);  // nobody plays like a clock
            const auto start = static_cast<size_t>((bar * BarSeconds() + late) * soundRate);
            const bool isFirst = note.start - std::floor(note.start) < 0.01f;
            const float loudness = line.loudness / 100 * (isFirst ? 1.1f : 1) * (1 + 0.1f * noise.Next());
            for (const int tone : TonesOf(part, line, note)) {
                const float pitch = 16.3516f * Ratio(static_cast<float>(12 * line.octave + ground + tone));
                // The missing 4 percent leave a small gap, so repeated tones stay apart. Beats
                // pass 0 instead of a length.
                const float length = line.kind == "beat" ? 0 : note.length * BarSeconds() * 0.96f;
                played.Add(*line.player, Take(*line.player, pitch, length), start, loudness);
            }
        }
    }

    float tempo = 90, beats = 4, room = 1.2f, loudness = 100;
    int ground = 0;
    std::array<int, 7> scale = ScaleOf("major");
    bool isOnce = false;
    std::map<std::string, ScorePart> parts;
    ScorePart* current = nullptr;
    std::vector<std::string> order;
    size_t bars = 0;
    std::vector<const Instrument*> players;
    std::map<std::pair<float, float>, std::vector<Samples>> takes;  // of one player, by pitch and length
    // Begins the same way for each player, so a score sounds the same every time it is made.
    Noise noise{7};
};

}  // namespace

Stereo PlayScore(const std::string& score) { return ScorePlayer(score).Play(); }
