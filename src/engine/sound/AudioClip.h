#pragma once

#include <string>

#include "engine/assets/Asset.h"

namespace engine {

// A piece of sound, from a ".wav" or ".ogg" file. Its length is known without a sound device.
class AudioClip final : public Asset {
    DESCRIBED_OBJECT
public:
    AudioClip() = default;  // silence of no length
    // Throws std::runtime_error when the bytes are no such file.
    explicit AudioClip(std::string fileBytes);
    ~AudioClip() override;

    float GetLength() const { return length; }  // seconds

private:
    friend class SoundDevice;

    std::string bytes;
    float length = 0;
    void* unpacked = nullptr;  // the device's form, made when it is first heard
};

}  // namespace engine
