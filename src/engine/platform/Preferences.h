#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Small values that outlive the program, by key. A value that is absent or of another type reads as the given
// default. Changes reach the disk at Save, shortly after they were made, and when the program ends; a crash
// leaves the old file or the new one, never half of either.
class Preferences {
public:
    static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = {});

    static void SetInt(std::string_view key, int32_t value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static bool Save();

    // Texts that let somebody into an account. They lie in a file of their own that only the user can read,
    // and are written at once.
    static std::string GetSecret(std::string_view key, std::string_view otherwise = {});
    static void SetSecret(std::string_view key, std::string_view value);

    // Forgets what is in memory, changes included; the next access reads the files of the data folder.
    static void Reload();
};

}  // namespace engine
