#pragma once

#include <cstdint>

// The server names a hero by an index, the game by a serial: the same number, widened with its sign.
constexpr uint64_t SerialOf(int32_t heroidx) { return static_cast<uint64_t>(int64_t{heroidx}); }
constexpr int32_t IndexOf(uint64_t heroSerial) { return static_cast<int32_t>(heroSerial); }
