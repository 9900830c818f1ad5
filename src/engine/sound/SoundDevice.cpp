#include "engine/sound/SoundDevice.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <future>
#include <thread>

#include <SDL_mixer.h>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/sound/AudioSource.h"

namespace engine {
namespace {

constexpr int channelCount = 32;
constexpr int everAgain = -1;
constexpr int noChannel = -1;

bool isOpen = false;

// The one long piece that is heard.
Mix_Music* music = nullptr;
const AudioClip* musicClip = nullptr;  // whose bytes it reads
Ref<AudioSource> musicSource;

// Those that were started and not stopped, in that order; some may have come to their end.
std::vector<Ref<AudioSource>>& Started() {
    static auto* const started = new std::vector<Ref<AudioSource>>;
    return *started;
}

float Loudness(const AudioSource& source) { return source.mute ? 0 : std::clamp(source.volume, 0.0f, 1.0f); }

// What is heard has just been cut off or become much louder or softer. The jump in the wave would be a click.
std::atomic<bool> hasJumped = false;

// On the device's own thread, with all that is heard together: the wave goes on from where it was.
void Smooth(void*, Uint8* stream, int size) {
    static float last[2], gap[2];
    auto* const samples = reinterpret_cast<Sint16*>(stream);
    const int count = size / 2;
    if (hasJumped.exchange(false))
        for (int side : {0, 1}) gap[side] = last[side] - samples[side];
    for (int i = 0; i < count && std::abs(gap[0]) + std::abs(gap[1]) > 1; ++i) {
        float& rest = gap[i % 2];
        samples[i] = static_cast<Sint16>(std::clamp(samples[i] + rest, -32768.0f, 32767.0f));
        rest *= 0.995f;
    }
    for (int side : {0, 1}) last[side] = samples[count - 2 + side];
}

// Answers what has gone wrong, if anything. SDL waits for ever for a sound server that has nothing to play on; the game
// doesn't.
std::string Try(std::string (*step)()) {
    std::packaged_task<std::string()> task([step] {
        std::string error = step();
        SDL_TLSCleanup();  // of what SDL has kept for this thread
        return error;
    });
    std::future<std::string> error = task.get_future();
    std::thread(std::move(task)).detach();
    const bool isOver = error.wait_for(std::chrono::seconds(5)) == std::future_status::ready;
    return isOver ? error.get() : "the sound server does not answer";
}

void EndMusic() {
    if (music != nullptr) {
        Mix_FreeMusic(music);  // which stops it
        hasJumped = true;
    }
    music = nullptr;
    musicClip = nullptr;
    musicSource = nullptr;
}

}  // namespace

bool SoundDevice::isInFrame = Engine::OnPhase(Phase::EndOfFrame, &SoundDevice::Update);

bool SoundDevice::Open() {
    if (isOpen) return true;
    const std::string error = Try([] {
        // Two sides whatever the device has, for Smooth.
        const bool isDone =
            Mix_OpenAudioDevice(44100, AUDIO_S16SYS, 2, 1024, nullptr, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE) == 0;
        return std::string(isDone ? "" : Mix_GetError());
    });
    if (!error.empty()) {
        Log::Warning("there will be no sound: " + error);
        return false;
    }
    Mix_AllocateChannels(channelCount);
    Mix_SetPostMix(&Smooth, nullptr);
    isOpen = true;
    return true;
}

void SoundDevice::Close() {
    if (!isOpen) return;
    EndMusic();
    Try([] {
        Mix_CloseAudio();
        return std::string();
    });
    for (const Ref<AudioSource>& source : Started())
        if (source) source->channel = noChannel;
    isOpen = false;
}

void SoundDevice::SetPaused(bool paused) {
    if (!isOpen) return;
    if (paused) {
        Mix_Pause(-1);
        Mix_PauseMusic();
    } else {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }
    hasJumped = true;
}

std::vector<SoundDevice::Sound> SoundDevice::Playing() {
    std::vector<Sound> result;
    for (const Ref<AudioSource>& source : Started())
        if (source && source->IsPlaying())
            result.push_back({source->playing->name, Loudness(*source), source->isLooping});
    return result;
}

bool SoundDevice::IsPlaying(std::string_view clip) {
    const std::vector<Sound> playing = Playing();
    return std::any_of(playing.begin(), playing.end(),
                       [clip](const Sound& sound) { return sound.clip == clip; });
}

void SoundDevice::Add(AudioSource& source) { Started().emplace_back(&source); }

void SoundDevice::Silence(AudioSource& source) {
    std::erase_if(Started(), [&](const Ref<AudioSource>& other) { return !other || other.Get() == &source; });
    if (musicSource.Get() == &source) EndMusic();
    if (source.channel >= 0) {
        Mix_HaltChannel(source.channel);
        hasJumped = true;
    }
    source.channel = noChannel;
}

void SoundDevice::Forget(AudioClip& clip) {
    if (musicClip == &clip) EndMusic();
    Mix_FreeChunk(static_cast<Mix_Chunk*>(clip.unpacked));  // which stops it
    clip.unpacked = nullptr;
}

// Once a frame the device is brought in line with the sources.
void SoundDevice::Update() {
    const std::vector<Ref<AudioSource>> started = Started();
    for (const Ref<AudioSource>& source : started) {
        if (!source) continue;
        if (!source->IsPlaying()) {
            // At its natural end the device is a little behind and may finish by itself.
            if (source->playing && source->playing == source->clip) source->channel = noChannel;
            source->Stop();
            continue;
        }
        if (!isOpen) continue;
        if (source->isNew) Begin(*source);
        const int volume = static_cast<int>(std::lround(Loudness(*source) * MIX_MAX_VOLUME));
        if (source->channel >= 0) Mix_Volume(source->channel, volume);
        if (musicSource == source && std::abs(Mix_VolumeMusic(volume) - volume) > MIX_MAX_VOLUME / 8)
            hasJumped = true;
    }
}

// The same sound many times in one moment would only be one that is far too loud.
bool SoundDevice::IsDoubled(const AudioSource& source) {
    constexpr int64_t moment = Time::ticksPerSecond / 40;
    return std::ranges::any_of(Started(), [&](const Ref<AudioSource>& other) {
        return other && other->channel >= 0 && other->playing == source.playing &&
               source.startedAt - other->startedAt < moment;
    });
}

static SDL_RWops* OpenFile(const std::string& bytes) {
    return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
}

void SoundDevice::Unpack(AudioClip& clip) {
    if (isOpen && clip.unpacked == nullptr && !clip.bytes.empty())
        clip.unpacked = Mix_LoadWAV_RW(OpenFile(clip.bytes), 1);
}

void SoundDevice::Begin(AudioSource& source) {
    source.isNew = false;
    AudioClip& clip = *source.playing;
    if (source.isMusic) {
        EndMusic();
        music = clip.bytes.empty() ? nullptr : Mix_LoadMUS_RW(OpenFile(clip.bytes), 1);
        if (music != nullptr && Mix_PlayMusic(music, source.isLooping ? everAgain : 1) == 0) {
            musicClip = &clip;
            musicSource = Ref<AudioSource>(&source);
            hasJumped = true;  // into a loop, which begins with the echo of its end
            return;
        }
    } else {
        if (IsDoubled(source)) return;
        Unpack(clip);
        if (clip.unpacked != nullptr) {
            const int channel =
                Mix_PlayChannel(-1, static_cast<Mix_Chunk*>(clip.unpacked), source.isLooping ? everAgain : 0);
            for (const Ref<AudioSource>& other : Started())  // one that has just ended there
                if (other && other->channel == channel) other->channel = noChannel;
            source.channel = channel;  // none when all are taken: then it is not heard
            return;
        }
    }
    Log::Warning("the sound \"" + clip.name + "\" cannot be played: " + Mix_GetError());
}

}  // namespace engine
