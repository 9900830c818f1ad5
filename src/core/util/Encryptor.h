#pragma once

#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

#include "core/Game.h"

// AES with keys of 16 bytes. The vector and the fixed key are settings, "encryptorIv" and "encryptorKey";
// without them nothing is encrypted. What fails answers nothing.
class Encryptor {
public:
    static Encryptor& Instance();

    void Init() {}
    std::string CreateKey();  // random

    // `count` bytes from `offset` on; without a count, all the rest.
    std::optional<std::string> Encrypt(std::string_view key, std::string_view data, size_t offset,
                                       size_t count = std::string_view::npos);
    std::optional<std::string> Decrypt(std::string_view key, std::string_view data, size_t offset,
                                       size_t count = std::string_view::npos);
    // The same into a stream, which is also the answer; nullptr after a failure.
    std::ostream* Encrypt(std::string_view key, std::ostream& dest, std::string_view data, size_t offset,
                          size_t count = std::string_view::npos);
    std::ostream* Decrypt(std::string_view key, std::ostream& dest, std::string_view data, size_t offset,
                          size_t count = std::string_view::npos);
    std::optional<std::string> FixedEncrypt(std::string_view data);
    std::optional<std::string> FixedDecrypt(std::string_view data);

    // Texts, with the encrypted one in Base64; empty after a failure.
    std::string Encrypt(std::string_view key, const std::string& toEncrypt);
    std::string Decrypt(std::string_view key, const std::string& toDecrypt);

private:
    std::optional<std::string> Run(bool encrypts, std::string_view key, std::string_view data, size_t offset,
                                   size_t count);
};
