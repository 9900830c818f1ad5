#include "core/util/Crypt.h"

#include <openssl/evp.h>

#include <array>
#include <stdexcept>

static std::string Digest(const std::string& str, const EVP_MD* kind) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned int size = 0;
    if (EVP_Digest(str.data(), str.size(), digest.data(), &size, kind, nullptr) != 1)
        throw std::runtime_error("no such digest here");
    constexpr const char* digits = "0123456789abcdef";
    std::string text;
    for (unsigned int i = 0; i < size; ++i) {
        text += digits[digest[i] >> 4];
        text += digits[digest[i] & 15];
    }
    return text;
}

std::string Crypt::EncodeMd5(const std::string& str) { return Digest(str, EVP_md5()); }
std::string Crypt::EncodeSha256(const std::string& str) { return Digest(str, EVP_sha256()); }

std::string Crypt::EncodeBase64(const std::string& src) {
    std::string text((src.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
    const int size =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(src.data()), static_cast<int>(src.size()));
    text.resize(static_cast<size_t>(size));
    return text;
}

std::string Crypt::DecodeBase64(const std::string& src) {
    std::string bytes(src.size() / 4 * 3, '\0');
    const int size = src.size() % 4 != 0 ? -1
                                         : EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                                           reinterpret_cast<const unsigned char*>(src.data()),
                                                           static_cast<int>(src.size()));
    if (size < 0) throw std::runtime_error("not a Base64 text");
    // The library counts the padding as bytes.
    const size_t padding = src.ends_with("==") ? 2 : src.ends_with('=') ? 1 : 0;
    bytes.resize(static_cast<size_t>(size) - padding);
    return bytes;
}
