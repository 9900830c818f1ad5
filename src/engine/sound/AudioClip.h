#pragma once

#include <memory>
#include <string>

#include "engine/Asset.h"

namespace engine {

// A piece of sound (".wav", ".ogg"). Its length is known without a sound device.
class AudioClip final : public Asset {
    DESCRIBED_OBJECT
public:
    AudioClip() = default;
    // Throws std::runtime_error when the bytes are no sound that can be played.
    explicit AudioClip(std::string bytes);
    ~AudioClip() override;

    float GetLength() const { return length; }  // seconds

private:
    friend class SoundDevice;
    std::string bytes;
    float length = 0;
    void* decoded = nullptr;  // the device's form, made when it is first played
};

}  // namespace engine
