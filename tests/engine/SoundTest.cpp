/*
 * Checks sound without a sound file or a loudspeaker: Wav and Ogg build the bytes of clips in
 * memory, and time moves through Testing. The first test reads lengths out of good and damaged
 * data, the second follows sources through play, loop, mute and deactivation, and the third runs
 * more sources than there are channels against a dummy device. What plays is read from
 * SoundDevice, where a clip is listed by name and volume.
 */
#include "engine/sound/SoundDevice.h"

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/platform/Log.h"
#include "engine/sound/AudioSource.h"
#include "engine/world/SceneObject.h"

using namespace engine;

namespace {

// Writes the value as it lies in memory, so the type fixes the number of bytes. Both formats are
// little-endian, as the machine has to be.
template <class T> void Put(std::string& out, T value) {
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// A tone in 8000 samples a second of 16 bits.
std::string Wav(float seconds) {
    const uint32_t samples = static_cast<uint32_t>(seconds * 8000);
    std::string result = "RIFF";
    // The size of what follows the first eight bytes: 36 bytes of headers plus two per sample.
    Put(result, 36 + samples * 2);
    result += "WAVEfmt ";
    Put(result, uint32_t{16});
    Put(result, uint16_t{1});
    Put(result, uint16_t{1});
    Put(result, uint32_t{8000});
    Put(result, uint32_t{16000});
    Put(result, uint16_t{2});
    Put(result, uint16_t{16});
    result += "data";
    Put(result, samples * 2);
    for (uint32_t i = 0; i < samples; ++i) Put(result, static_cast<int16_t>(i % 20 * 500));
    return result;
}

// The first and the last page, as far as the length goes.
std::string Ogg(uint32_t rate, int64_t samples) {
    // The sample rate sits at byte 40: a page header of 28 bytes, seven of packet mark, and five
    // for version and channel count.
    std::string result = "OggS" + std::string(24, '\0') + "\x01vorbis" + std::string(5, '\0');
    Put(result, rate);
    result += "OggS" + std::string(2, '\0');
    // The position on the last page counts samples from the start, so the length is this number
    // divided by the rate.
    Put(result, samples);
    return result + std::string(13, '\0');
}

struct SoundTest : ::testing::Test {
    Ref<AudioSource> MakeSource(const char* clipName, float seconds) {
        const Ref<AudioSource> source = SceneObject::Create(clipName)->AddComponent<AudioSource>();
        source->clip = new AudioClip(Wav(seconds));
        source->clip->name = clipName;
        return source;
    }

    TestWorld world;
};

}  // namespace

TEST_F(SoundTest, ClipsKnowTheirLength) {
    EXPECT_FLOAT_EQ(AudioClip(Wav(1.5f)).GetLength(), 1.5f);
    EXPECT_FLOAT_EQ(AudioClip(Ogg(44100, 44100 * 90)).GetLength(), 90);
    // Cutting this at 20 bytes loses the format values, and at 42 the data size is incomplete. The
    // Ogg cases have a rate of zero, a negative length, or end before the rate.
    const std::string good = Wav(0.01f);
    for (const std::string& bad :
         {std::string(), std::string("RIFF"), good.substr(0, 20), good.substr(0, 42), Ogg(0, 5),
          Ogg(44100, -1), Ogg(44100, 5).substr(0, 38), std::string("OggS")})
        EXPECT_THROW(AudioClip{bad}, std::runtime_error) << bad.size();
}

TEST_F(SoundTest, ASourcePlaysForTheLengthOfItsClip) {
    const Ref<AudioSource> source = MakeSource("hit", 0.5f);
    const Ref<AudioSource> music = MakeSource("theme", 0.5f);
    music->loop = true;
    music->volume = 0.4f;
    source->Play();
    music->Play();
    EXPECT_TRUE(SoundDevice::IsPlaying("hit"));
    Testing::RunSeconds(0.4f);
    EXPECT_TRUE(source->IsPlaying());
    Testing::RunSeconds(0.2f);
    EXPECT_FALSE(source->IsPlaying());
    // The source that does not loop was over after 0.5 of the 0.6 seconds.
    ASSERT_EQ(SoundDevice::Playing().size(), 1u);
    EXPECT_EQ(SoundDevice::Playing()[0].clip, "theme");
    EXPECT_EQ(SoundDevice::Playing()[0].volume, 0.4f);
    music->mute = true;
    // A muted source stays in the list, at volume zero.
    EXPECT_EQ(SoundDevice::Playing()[0].volume, 0);

    music->GetObject()->SetActive(false);
    EXPECT_FALSE(music->IsPlaying());
    // Play on an inactive object does nothing.
    music->Play();
    EXPECT_FALSE(music->IsPlaying());
    music->GetObject()->SetActive(true);  // plays on start
    EXPECT_TRUE(music->IsPlaying());
    DestroyNow(music->clip);
    EXPECT_FALSE(music->IsPlaying());
}

TEST_F(SoundTest, TheDeviceFollowsTheSources) {
    // SDL's dummy driver lets the device open on a machine without sound hardware. It has to be
    // chosen before Open.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(SoundDevice::Open());
    LogRecorder log;
    std::vector<Ref<AudioSource>> sources;
    for (int i = 0; i < 40; ++i) {  // more than there are channels
        sources.push_back(MakeSource("hit", 0.1f + 0.01f * static_cast<float>(i)));
        sources.back()->isMusic = i % 10 == 0;
        sources.back()->loop = i % 3 == 0;
        sources.back()->Play();
        Testing::RunFrame();
    }
    // Takes the clips of the even sources away, some of them while playing.
    for (size_t i = 0; i < sources.size(); i += 2) DestroyNow(sources[i]->clip);
    Testing::RunSeconds(1);
    for (size_t i = 1; i < sources.size(); i += 4) sources[i]->Stop();
    Testing::RunSeconds(1);
    EXPECT_EQ(SoundDevice::Playing().size(), 4u);  // looping, not destroyed, not stopped: 3, 15, 27 and 39
    SoundDevice::Close();
    Testing::RunFrame();
    // The list comes from the sources, so it stays the same with the device closed.
    EXPECT_EQ(SoundDevice::Playing().size(), 4u);
    // Running out of channels and losing clips must not log anything.
    EXPECT_EQ(log.lines.size(), 0u);
}
