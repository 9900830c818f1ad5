#include "engine/sound/AudioClip.h"

#include <cstring>
#include <stdexcept>

#include "engine/assets/AssetLoaders.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

DESCRIBE_OBJECT(AudioClip, Asset)

namespace {

template <class T> T NumberAt(std::string_view bytes, size_t at) {
    if (at > bytes.size() || bytes.size() - at < sizeof(T))
        throw std::runtime_error("the sound ends too early");
    T value;
    std::memcpy(&value, bytes.data() + at, sizeof value);
    return value;
}

// The chunks after the header: four letters, a length, and that many bytes, filled up to an even number.
float LengthOfWav(std::string_view bytes) {
    uint32_t bytesPerSecond = 0;
    for (size_t at = 12; at < bytes.size();) {
        const std::string_view kind = bytes.substr(at, 4);
        const size_t size = NumberAt<uint32_t>(bytes, at + 4);
        if (kind == "fmt ") bytesPerSecond = NumberAt<uint32_t>(bytes, at + 16);
        if (kind == "data") {
            if (bytesPerSecond == 0) throw std::runtime_error("the sound has no format");
            return static_cast<float>(std::min(size, bytes.size() - at - 8)) /
                   static_cast<float>(bytesPerSecond);
        }
        at += 8 + size + size % 2;
    }
    throw std::runtime_error("the file holds no sound");
}

// The first page tells the samples in a second, the last one how many there are up to its end.
float LengthOfOgg(std::string_view bytes) {
    const size_t head = bytes.substr(0, 512).find("\x01vorbis");
    const size_t lastPage = bytes.rfind("OggS");
    if (head == std::string_view::npos) throw std::runtime_error("the sound is packed in an unknown way");
    const uint32_t rate = NumberAt<uint32_t>(bytes, head + 12);
    const int64_t samples = NumberAt<int64_t>(bytes, lastPage + 6);
    if (rate == 0 || samples < 0) throw std::runtime_error("the sound is damaged");
    return static_cast<float>(static_cast<double>(samples) / rate);
}

Asset* LoadClip(const AssetFile& file) { return new AudioClip(std::string(file.bytes)); }
const AssetLoaders::Registration<AudioClip> wav{".wav", &LoadClip};
const AssetLoaders::Registration<AudioClip> ogg{".ogg", &LoadClip};

}  // namespace

AudioClip::AudioClip(std::string fileBytes) : bytes(std::move(fileBytes)) {
    if (bytes.starts_with("OggS"))
        length = LengthOfOgg(bytes);
    else if (bytes.size() > 12 && bytes.starts_with("RIFF") && bytes.compare(8, 4, "WAVE") == 0)
        length = LengthOfWav(bytes);
    else
        throw std::runtime_error("the file is no sound");
}

AudioClip::~AudioClip() { SoundDevice::Forget(*this); }

}  // namespace engine
