#pragma once

#include <string>

#include "core/Game.h"

// Texts as digests and as Base64.
struct Crypt {
    static std::string EncodeMd5(const std::string& str);  // 32 hexadecimal digits in lower case
    static std::string EncodeBase64(const std::string& src);
    static std::string DecodeBase64(const std::string& src);  // throws when it is none
};
