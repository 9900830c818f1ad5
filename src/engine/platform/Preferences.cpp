#include "engine/platform/Preferences.h"

#include <cmath>
#include <cstdlib>
#include <map>
#include <optional>
#include <variant>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/text/Json.h"
#include "engine/text/ParseNumber.h"
#include "engine/text/Utf.h"
#include "engine/world/Lasting.h"

namespace engine {
namespace {

constexpr int64_t longestWait = Time::ticksPerSecond;  // from a change to the disk

using Value = std::variant<int32_t, float, std::string>;

// The values of one file. It is a JSON record with one entry a line, and read line by line, so that damage in
// one place costs that entry only.
class Store {
public:
    Store(std::string fileName, Files::Access access) : fileName(std::move(fileName)), access(access) {}

    std::map<std::string, Value, std::less<>>& Values() {
        if (!isLoaded) Load();
        return values;
    }

    template <class T> T Get(std::string_view key, T otherwise) {
        const auto found = Values().find(key);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value == nullptr ? std::move(otherwise) : *value;
    }

    void Set(std::string_view key, Value value) {
        const auto [place, isNew] = Values().try_emplace(std::string(key), value);
        if (!isNew && place->second == value) return;
        place->second = std::move(value);
        Changed();
    }

    void Changed() {
        if (!isChanged) changedAt = Time::MonotonicTicks();
        isChanged = true;
    }

    bool Save() {
        if (!isChanged) return true;
        std::string text = "{";
        for (const auto& [key, value] : values) {
            text += text.size() == 1 ? "\n" : ",\n";
            text +=
                Json::Write(key) + ": " + std::visit([](const auto& typed) { return TextOf(typed); }, value);
        }
        if (!Files::Write(fileName, text + "\n}\n", access)) return false;
        isChanged = false;
        return true;
    }

    void SaveWhenDue() {
        if (isChanged && Time::MonotonicTicks() - changedAt >= longestWait && !Save())
            changedAt = Time::MonotonicTicks();  // the disk may be full: tried again later
    }

    void Forget() {
        values.clear();
        isLoaded = isChanged = false;
    }

private:
    static std::string TextOf(int32_t value) { return std::to_string(value); }
    static std::string TextOf(const std::string& value) { return Json::Write(value); }
    static std::string TextOf(float value) {
        const std::string text = Json::Write(value);
        const bool looksWhole = text.find_first_of(".e") == std::string::npos;
        return looksWhole ? text + ".0" : text;
    }

    void Load() {
        isLoaded = true;
        const bool isSecret = access == Files::Access::UserOnly;
        const std::optional<std::string> text =
            isSecret ? Files::ReadSecret(fileName) : Files::Read(fileName);
        if (!text) return;
        bool isDamaged = !text->starts_with("{") || !Trimmed(*text).ends_with("}");
        for (std::string_view line : Split(*text, '\n')) {
            line = Trimmed(line);
            if (line.ends_with(',')) line.remove_suffix(1);
            if (line.empty() || line == "{" || line == "}" || line == "{}") continue;
            if (!LoadLine(line)) isDamaged = true;
        }
        if (!isDamaged) return;
        Log::Error("the file \"" + fileName +
                   "\" is damaged; what can be read of it is kept, and the file as \"" + fileName +
                   ".damaged\"");
        Files::Write(fileName + ".damaged", *text, access);
        Changed();
    }

    bool LoadLine(std::string_view line) {
        try {
            const JsonNode entry = JsonNode::Parse("{" + std::string(line) + "}");
            if (entry.Count() != 1) return false;
            const JsonNode& value = entry[0];
            if (value.GetKind() == JsonNode::Kind::Text)
                values[entry.KeyAt(0)] = value.Text();
            else if (value.GetKind() != JsonNode::Kind::Number)
                return false;
            else if (value.Text().find_first_of(".eE") != std::string::npos)
                return LoadNumber<float>(entry.KeyAt(0), value.Text());
            else
                return LoadNumber<int32_t>(entry.KeyAt(0), value.Text());
            return true;
        } catch (const JsonError&) {
            return false;
        }
    }

    template <class T> bool LoadNumber(const std::string& key, const std::string& text) {
        const std::optional<T> number = ParseNumber<T>(text);
        if (number)
            values[key] = *number;
        else
            Log::Error("the number " + text + " does not fit the preference \"" + key + "\"");
        return number.has_value();
    }

    const std::string fileName;
    const Files::Access access;
    std::map<std::string, Value, std::less<>> values;
    bool isLoaded = false;
    bool isChanged = false;
    int64_t changedAt = 0;
};

// It never ends, so that it can be saved when the program does.
template <Store& (*store)()> Store* MakeStore(const char* fileName, Files::Access access) {
    std::atexit([] { store().Save(); });
    return new Store(fileName, access);
}

Store& Plain() {
    static Store* const store = MakeStore<&Plain>("preferences.json", Files::Access::Everybody);
    return *store;
}

Store& Secrets() {
    static Store* const store = MakeStore<&Secrets>("secrets.json", Files::Access::UserOnly);
    return *store;
}

const bool savesWhenDue = Engine::OnPhase(Phase::EndOfFrame, [] {
    Plain().SaveWhenDue();
    Secrets().SaveWhenDue();
});
const LastingReset preferencesReset(&Preferences::Reload);

}  // namespace

int32_t Preferences::GetInt(std::string_view key, int32_t otherwise) { return Plain().Get(key, otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) { return Plain().Get(key, otherwise); }
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    return Plain().Get(key, std::string(otherwise));
}

void Preferences::SetInt(std::string_view key, int32_t value) { Plain().Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) {
    if (std::isfinite(value))
        Plain().Set(key, value);
    else
        Log::Error("the preference \"" + std::string(key) + "\" cannot hold a number that is not finite");
}
void Preferences::SetText(std::string_view key, std::string_view value) {
    Plain().Set(key, std::string(value));
}

bool Preferences::Has(std::string_view key) { return Plain().Values().contains(key); }

void Preferences::Delete(std::string_view key) {
    auto& values = Plain().Values();
    const auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    Plain().Changed();
}

bool Preferences::Save() {
    const bool isSecretSaved = Secrets().Save();
    return Plain().Save() && isSecretSaved;
}

std::string Preferences::GetSecret(std::string_view key, std::string_view otherwise) {
    return Secrets().Get(key, std::string(otherwise));
}
void Preferences::SetSecret(std::string_view key, std::string_view value) {
    Secrets().Set(key, std::string(value));
    Secrets().Save();
}

void Preferences::Reload() {
    Plain().Forget();
    Secrets().Forget();
}

}  // namespace engine
