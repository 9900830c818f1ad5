#include "core/util/Encryptor.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <ostream>

#include "core/Settings.h"
#include "core/util/Crypt.h"
#include "engine/platform/Log.h"

static constexpr size_t keySize = 16;

Encryptor& Encryptor::Instance() {
    static Encryptor instance;
    return instance;
}

std::string Encryptor::CreateKey() {
    std::string key(keySize, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(key.data()), keySize) != 1)
        throw std::runtime_error("no random bytes");
    return key;
}

std::optional<std::string> Encryptor::Run(bool encrypts, std::string_view key, std::string_view data,
                                          size_t offset, size_t count) {
    if (offset > data.size()) return {};
    data.remove_prefix(offset);
    if (count != data.npos && count > data.size()) return {};
    data = data.substr(0, count);
    const std::string vector = Settings::Get("encryptorIv");
    if (key.size() != keySize || vector.size() != keySize) return {};
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 &EVP_CIPHER_CTX_free);
    const auto bytes = [](auto& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    std::string result(data.size() + keySize, '\0');
    auto* const out = reinterpret_cast<unsigned char*>(result.data());
    int size = 0;
    int rest = 0;
    if (EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, bytes(key), bytes(vector),
                          encrypts ? 1 : 0) != 1 ||
        EVP_CipherUpdate(cipher.get(), out, &size, bytes(data), static_cast<int>(data.size())) != 1 ||
        EVP_CipherFinal_ex(cipher.get(), out + size, &rest) != 1)
        return {};
    result.resize(static_cast<size_t>(size + rest));
    return result;
}

std::optional<std::string> Encryptor::Encrypt(std::string_view key, std::string_view data, size_t offset,
                                              size_t count) {
    return Run(true, key, data, offset, count);
}

std::optional<std::string> Encryptor::Decrypt(std::string_view key, std::string_view data, size_t offset,
                                              size_t count) {
    std::optional<std::string> result = Run(false, key, data, offset, count);
    if (!result) Log::Error("Encryptor: this cannot be decrypted");
    return result;
}

static std::ostream* Write(const std::optional<std::string>& result, std::ostream& dest) {
    return result && dest << *result ? &dest : nullptr;
}

std::ostream* Encryptor::Encrypt(std::string_view key, std::ostream& dest, std::string_view data,
                                 size_t offset, size_t count) {
    return Write(Encrypt(key, data, offset, count), dest);
}

std::ostream* Encryptor::Decrypt(std::string_view key, std::ostream& dest, std::string_view data,
                                 size_t offset, size_t count) {
    return Write(Decrypt(key, data, offset, count), dest);
}

std::optional<std::string> Encryptor::FixedEncrypt(std::string_view data) {
    return Encrypt(Settings::Get("encryptorKey"), data, 0);
}
std::optional<std::string> Encryptor::FixedDecrypt(std::string_view data) {
    return Decrypt(Settings::Get("encryptorKey"), data, 0);
}

std::string Encryptor::Encrypt(std::string_view key, const std::string& toEncrypt) {
    const std::optional<std::string> result = Encrypt(key, toEncrypt, 0);
    return result ? Crypt::EncodeBase64(*result) : std::string();
}

std::string Encryptor::Decrypt(std::string_view key, const std::string& toDecrypt) {
    return Decrypt(key, Crypt::DecodeBase64(toDecrypt), 0).value_or(std::string());
}
