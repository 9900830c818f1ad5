#pragma once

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

    std::optional<std::string> EncryptBytes(std::string_view key, std::string_view data);
    std::optional<std::string> DecryptBytes(std::string_view key, std::string_view data);
    std::optional<std::string> FixedEncrypt(std::string_view data);
    std::optional<std::string> FixedDecrypt(std::string_view data);

    // Texts, with the encrypted one in Base64; empty after a failure.
    std::string Encrypt(std::string_view key, const std::string& toEncrypt);
    std::string Decrypt(std::string_view key, const std::string& toDecrypt);

private:
    std::optional<std::string> Run(bool encrypts, std::string_view key, std::string_view data);
};
