#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/world/Type.h"

namespace engine {

// A text that is no JSON, or does not fit what is read from it. `what()` tells line, column and fault.
struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// JSON text from and into described types. Records are objects with one key a field, lists are arrays, enums
// are numbers; 64-bit integers are exact. An empty Shared is null, which is no empty list or record.
class Json {
public:
    // A derived record's own fields come before those of its base; a key that both declare is written twice.
    // Behind a reference to a base with virtual operations the whole derived record is written.
    template <class T> static std::string Write(const T& value) {
        if constexpr (std::is_polymorphic_v<T>) {
            if (const TypeInfo* type = FindType(typeid(value))) return Write(*type, &value);
        }
        return Write(TypeOf<T>(), &value);
    }
    static std::string Write(const TypeInfo& type, const void* value);

    // Keys without a field are skipped, fields without a key keep their value, and of a repeated key the last
    // counts. Numbers may come as text and the other way round. null empties a Shared, text or list and
    // leaves anything else as it is: read into a Shared to tell null from a record. Throws JsonError; the
    // target then holds what was read up to the fault.
    template <class T> static void Read(std::string_view text, T& into) { Read(text, TypeOf<T>(), &into); }
    static void Read(std::string_view text, const TypeInfo& type, void* into);
};

// A JSON document of any shape whose values are all read as text. Looking up what is not there answers a
// missing node, never an error, so a whole path can be asked for at once: root["list"][0]["name"].Text().
class JsonNode {
public:
    enum class Kind : uint8_t { Missing, Null, Text, Number, Bool, List, Record };

    // Throws JsonError.
    static JsonNode Parse(std::string_view text);

    JsonNode() = default;
    explicit JsonNode(Kind kind, std::string text = {}) : kind(kind), text(std::move(text)) {}

    Kind GetKind() const { return kind; }
    explicit operator bool() const { return kind != Kind::Missing; }

    // Numbers as they were written, "true" and "false"; empty for null, lists, records and missing nodes.
    const std::string& Text() const { return text; }
    // `otherwise` when the text is no whole number that fits.
    int32_t Int(int32_t otherwise = 0) const;
    int64_t Int64(int64_t otherwise = 0) const;
    float Float(float otherwise = 0) const;
    // "true" and "false" in any case; any other text is true unless it is empty.
    bool Bool() const;

    size_t Count() const { return children.size(); }
    const JsonNode& operator[](size_t index) const;
    const JsonNode& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
    // Of a repeated key the last; keys are matched exactly.
    const JsonNode& operator[](std::string_view key) const;
    const JsonNode& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const std::string& KeyAt(size_t index) const { return keys.at(index); }  // of records
    const std::vector<JsonNode>& Children() const { return children; }

    // For readers of other forms of the same tree.
    JsonNode& Append(JsonNode child);
    JsonNode& Append(std::string key, JsonNode child);

private:
    Kind kind = Kind::Missing;
    std::string text;
    std::vector<std::string> keys;  // of records, one a child
    std::vector<JsonNode> children;
};

}  // namespace engine
