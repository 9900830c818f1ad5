#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <gtest/gtest.h>

#include "pack/MusicMaker.h"

namespace {

// Where the wave rises through the middle, between two seconds, times a second.
float PitchOf(const Samples& samples, float from, float to) {
    float count = 0;
    for (auto i = static_cast<size_t>(from * soundRate); i < static_cast<size_t>(to * soundRate); ++i)
        count += samples[i] < 0 && samples[i + 1] >= 0;
    return count / (to - from);
}

TEST(Score, EachSignIsTheToneThatKeyAndChordMakeOfIt) {
    struct Case {
        const char* line;
        float pitch;
    };
    for (const auto& [line, pitch] : {
             Case{"tune flute 4 50 1", 440}, Case{"tune flute 4 50 3", 523.25f},  // a minor third
             Case{"tune flute 4 50 7#", 830.61f},                                 // raised
             Case{"tune flute 3 50 8", 440},                                      // the octave
             Case{"bass flute 4 50 1", 659.26f / 2},  // of the fifth, which lies below
             Case{"chord flute 4 50 1", 493.88f},     // the chord's lowest tone over the ground tone
             Case{"chord flute 4 50 2", 659.26f}, Case{"chord flute 4 50 3", 830.61f},  // its third is raised
         }) {
        const Stereo played = PlayScore("tempo 60\nkey A minor\nroom 0.2\npart A\nchords 5#\n" +
                                        std::string(line) + "\norder A\n");
        ASSERT_EQ(played.Size(), size_t{4 * soundRate});
        EXPECT_NEAR(PitchOf(played.left, 0.5f, 2.5f), pitch, 2) << line;
    }
}

TEST(Score, TheEndLeadsIntoTheBeginning) {
    const Stereo played = PlayScore(
        "tempo 120\npart A\nchords 1 1\ntune horn 4 50 1-----5- ------3-\npart B A\nbeat drum 2 50 x.x.\norder A B");
    ASSERT_EQ(played.Size(), size_t{8 * soundRate});
    float steepest = 0;
    for (size_t i = 1; i < played.Size(); ++i)
        steepest = std::max(steepest, std::abs(played.left[i] - played.left[i - 1]));
    EXPECT_LT(std::abs(played.left.front() - played.left.back()), steepest);
    EXPECT_GT(std::abs(played.left[10]), 0.0001f);  // the last tone still rings
}

TEST(Score, AFaultIsTold) {
    for (const char* score : {"", "order A", "part A\nchords 1\ntune kazoo 4 50 1\norder A",
                              "part A\nchords 1\ntune horn 4 50 ?\norder A", "key H minor", "key C blues",
                              "chords 1", "part B A"})
        EXPECT_THROW(PlayScore(score), std::runtime_error) << score;
}

}  // namespace
