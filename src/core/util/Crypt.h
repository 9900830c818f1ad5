#pragma once

#include <string>

#include "core/Game.h"

// Texts as digests, in hexadecimal digits of lower case, and as Base64.
struct Crypt {
    static std::string EncodeMd5(const std::string& str);
    static std::string EncodeSha256(const std::string& str);
    static std::string EncodeBase64(const std::string& src);
    static std::string DecodeBase64(const std::string& src);  // throws when it is none
};
