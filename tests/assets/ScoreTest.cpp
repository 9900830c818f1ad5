#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include <gtest/gtest.h>

#include "pack/MusicMaker.h"

namespace {

// How much of that pitch is in the middle of it.
float Strength(const Samples& samples, float pitch) {
    float sine = 0, cosine = 0;
    for (size_t i = soundRate / 2; i < 2 * soundRate; ++i) {
        const float phase = 6.2831853f * std::fmod(pitch * static_cast<float>(i) / soundRate, 1.0f);
        sine += samples[i] * std::sin(phase);
        cosine += samples[i] * std::cos(phase);
    }
    return std::hypot(sine, cosine);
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
        for (const float other : {Ratio(1), Ratio(-1), Ratio(-12)})
            EXPECT_GT(Strength(played.left, pitch), 10 * Strength(played.left, pitch * other)) << line;
    }
}

TEST(Score, TheEndLeadsIntoTheBeginning) {
    const Stereo played = PlayScore(
        "tempo 120\npart A\nchords 1 1\ntune horn 4 50 1-----5- ------3-\npart B A\nbeat drum 2 50 x.x.\norder A B");
    ASSERT_EQ(played.Size(), size_t{8 * soundRate});
    const size_t moment = soundRate / 200;
    const auto power = [&](size_t begin) {
        const auto first = played.left.begin() + static_cast<ptrdiff_t>(begin);
        return std::inner_product(first, first + moment, first, 0.0f);
    };
    // The last tone still rings, and so does its echo.
    EXPECT_GT(power(0), 0.6f * power(played.Size() - moment));
    EXPECT_NEAR(played.left.front(), played.left.back(), 0.02f);  // without a click
}

TEST(Score, AFaultIsTold) {
    for (const char* score : {"", "order A", "part A\nchords 1\ntune kazoo 4 50 1\norder A",
                              "part A\nchords 1\ntune horn 4 50 ?\norder A", "key H minor", "key C blues",
                              "chords 1", "part A\nsong 1", "part B A"})
        EXPECT_THROW(PlayScore(score), std::runtime_error) << score;
}

}  // namespace
