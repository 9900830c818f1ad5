#pragma once

#include <string_view>

#include "core/Game.h"

// CRC-32 without its last step: the answer is the complement of the usual one.
struct CRCChecker {
    static constexpr uint32_t Crc32StartValue = 0xffffffff;

    static uint32_t GetCRC(std::string_view data) { return UpdateCRC32(data); }
    static uint32_t UpdateCRC32(std::string_view data);
};
