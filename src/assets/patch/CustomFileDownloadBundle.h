#pragma once

#include <cstdint>
#include <string>

#include "core/Game.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"

// Writes a bundle to the disk as its bytes arrive. They go into a file beside the target, which takes its
// place only when all of them have come and are the right ones: whatever happens, the target is whole or
// missing.
class CustomFileDownloadBundle final : public DownloadHandler {
public:
    enum class Result : uint8_t { Open, Complete, Damaged, NotWritten };

    // A size or checksum of 0 is not known, and not compared.
    CustomFileDownloadBundle(std::string targetFilePath, int32_t size, uint32_t crc);
    ~CustomFileDownloadBundle() override;

    // Makes the bundle's folder in the cache. False when it cannot be had.
    static bool CreatePath(const std::string& name);

    bool ReceiveData(std::string_view piece) override;
    void CompleteContent() override;
    void Stop();  // nothing is written any more

    Result result() const { return _result; }

private:
    bool Fail(const char* what);

    const std::string _targetFilePath;
    const std::string _partPath;
    const int32_t _size;
    const uint32_t _crc;
    FileStream _fileStream;
    int64_t _received = 0;
    uint32_t _receivedCrc = 0;
    Result _result = Result::Open;
};
