#include "core/util/CRCChecker.h"

#include <zlib.h>

uint32_t CRCChecker::UpdateCRC32(std::string_view data) {
    return ~static_cast<uint32_t>(crc32(0, reinterpret_cast<const unsigned char*>(data.data()),
                                        static_cast<unsigned int>(data.size())));
}
