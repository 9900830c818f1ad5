#include "engine/text/Json.h"

#include <cctype>
#include <charconv>
#include <cmath>
#include <cstring>
#include <memory>
#include <mutex>
#include <strings.h>
#include <unordered_map>

#include "engine/text/ParseNumber.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

constexpr int deepestNesting = 256;

// ---- What reading and writing need to know of a type, in the order in which they need it ----

struct Shape;

struct ShapeField {
    std::string_view name;
    size_t offset;
    const Shape* shape;
    std::string quotedName;  // with the colon
    bool isHidden = false;   // the derived record has a field of that name: keys belong to it
};

struct Shape {
    const TypeInfo* type;
    TypeKind kind;
    uint64_t largest = 0;          // of integers
    uint64_t largestNegative = 0;  // its magnitude
    const Shape* element = nullptr;
    std::vector<ShapeField> fields;  // own ones first, then the base's
    std::vector<int16_t> slots;      // hash table of field indices; -1 is free

    // The field that a key belongs to; -1 when there is none.
    int FindField(std::string_view key) const {
        for (size_t slot = Hash(key);; ++slot) {
            const int index = slots[slot & (slots.size() - 1)];
            if (index < 0 || fields[static_cast<size_t>(index)].name == key) return index;
        }
    }

    static size_t Hash(std::string_view key) {
        size_t hash = key.size();
        for (const char c : key) hash = hash * 31 + static_cast<unsigned char>(c);
        return hash ^ (hash >> 7);
    }

    void FillSlots() {
        size_t count = 4;
        while (count < fields.size() * 2) count *= 2;
        slots.assign(count, -1);
        for (size_t i = 0; i < fields.size(); ++i) {
            size_t slot = Hash(fields[i].name);
            while (slots[slot & (count - 1)] >= 0 &&
                   fields[static_cast<size_t>(slots[slot & (count - 1)])].name != fields[i].name)
                ++slot;
            int16_t& place = slots[slot & (count - 1)];
            fields[i].isHidden = place >= 0;
            if (place < 0) place = static_cast<int16_t>(i);
        }
    }
};

class Shapes {
public:
    const Shape& Of(const TypeInfo& type) {
        const std::lock_guard lock(mutex);
        return *Make(type);
    }

private:
    const Shape* Make(const TypeInfo& type) {
        std::unique_ptr<Shape>& place = shapes[&type];
        if (place) return place.get();
        place = std::make_unique<Shape>();
        Shape* shape = place.get();  // the map may move while the fields are made
        shape->type = &type;
        shape->kind = type.kind;
        if (type.kind == TypeKind::Integer || type.kind == TypeKind::Enum) {
            const uint64_t all = ~uint64_t{0} >> (64 - 8 * type.size);
            shape->largest = type.isSigned ? all >> 1 : all;
            shape->largestNegative = type.isSigned ? (all >> 1) + 1 : 0;
        }
        if (type.kind == TypeKind::List || type.kind == TypeKind::Pointer)
            shape->element = Make(type.element());
        if (type.kind == TypeKind::Record) {
            for (const TypeInfo* level = &type; level != nullptr; level = level->base) {
                for (const FieldInfo& field : level->fields) {
                    const TypeInfo& fieldType = field.type();
                    if (fieldType.kind == TypeKind::Reference || fieldType.kind == TypeKind::Event) continue;
                    shape->fields.push_back(
                        {field.name, field.offset, Make(fieldType), "\"" + std::string(field.name) + "\":"});
                }
            }
            shape->FillSlots();
        }
        return shape;
    }

    std::mutex mutex;  // servers read and write on several threads
    std::unordered_map<const TypeInfo*, std::unique_ptr<Shape>> shapes;
};

// Never end: preferences are written at the very end of the program.
const Shape& ShapeOf(const TypeInfo& type) {
    static auto* const shapes = new Shapes;
    return shapes->Of(type);
}

// ---- The text ----

bool IsDigitByte(char c) { return c >= '0' && c <= '9'; }

// Walks over JSON text. Every step leaves `at` behind what it took.
class Scanner {
public:
    explicit Scanner(std::string_view text) : begin(text.data()), at(begin), end(begin + text.size()) {
        if (text.starts_with("\xEF\xBB\xBF")) at += 3;
    }

    [[noreturn]] void Fail(const std::string& what) const { Fail(what, at); }
    [[noreturn]] void Fail(const std::string& what, const char* where) const {
        const std::string_view before(begin, static_cast<size_t>(where - begin));
        const size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
        throw JsonError("line " + std::to_string(1 + std::count(before.begin(), before.end(), '\n')) +
                        ", column " + std::to_string(before.size() - lineStart + 1) + ": " + what);
    }

    // The next character that is no blank; 0 at the end.
    char Peek() {
        while (at != end && *at <= ' ' && (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t')) ++at;
        return at == end ? '\0' : *at;
    }
    bool Take(char wanted) {
        if (Peek() != wanted) return false;
        ++at;
        return true;
    }
    void Expect(char wanted) {
        if (!Take(wanted)) Fail(std::string("expected '") + wanted + "'" + Found());
    }
    bool TakeWord(std::string_view word) {
        if (static_cast<size_t>(end - at) < word.size() || std::memcmp(at, word.data(), word.size()) != 0)
            return false;
        at += word.size();
        return true;
    }
    void ExpectEnd() {
        if (Peek() != '\0' || at != end) Fail("something follows the end of the value");
    }
    std::string Found() const {
        return at == end ? " but the text ends" : std::string(" but found '") + *at + "'";
    }

    // A quoted text. It lies in the JSON text itself, or in `scratch` when it has escapes.
    std::string_view Text() {
        Expect('"');
        const char* const start = at;
        const char* p = at;
        while (p != end && *p != '"' && *p != '\\') ++p;
        if (p == end) Fail("the text is not closed", start - 1);
        if (*p == '"') {
            at = p + 1;
            return {start, static_cast<size_t>(p - start)};
        }
        scratch.assign(start, p);
        at = p;
        while (true) {
            if (at == end) Fail("the text is not closed", start - 1);
            if (*at == '"') {
                ++at;
                return scratch;
            }
            if (*at == '\\')
                Escape();
            else
                scratch += *at++;
        }
    }

    struct Number {
        std::string_view text;
        uint64_t magnitude = 0;
        bool isNegative = false;
        bool isWhole = true;  // no fraction, no exponent, and the magnitude fits
    };
    Number TakeNumber() {
        Number number;
        const char* const start = at;
        if (at != end && *at == '-') {
            number.isNegative = true;
            ++at;
        }
        const char* const digits = at;
        uint64_t magnitude = 0;
        const char* const safeEnd = end - at > 19 ? at + 19 : end;  // so many digits always fit
        while (at != safeEnd && IsDigitByte(*at))
            magnitude = magnitude * 10 + static_cast<uint64_t>(*at++ - '0');
        if (at == digits) Fail("expected a value" + Found());
        while (at != end && IsDigitByte(*at)) {
            const uint64_t digit = static_cast<uint64_t>(*at++ - '0');
            if (__builtin_mul_overflow(magnitude, uint64_t{10}, &magnitude) ||
                __builtin_add_overflow(magnitude, digit, &magnitude))
                number.isWhole = false;
        }
        number.magnitude = magnitude;
        if (at != end && (*at == '.' || *at == 'e' || *at == 'E')) {
            number.isWhole = false;
            if (*at == '.') {
                ++at;
                TakeDigits();
            }
            if (at != end && (*at == 'e' || *at == 'E')) {
                ++at;
                if (at != end && (*at == '+' || *at == '-')) ++at;
                TakeDigits();
            }
        }
        number.text = {start, static_cast<size_t>(at - start)};
        return number;
    }

    // Calls `member()` in front of each key of a record.
    template <class Member> void Record(const Member& member) {
        Enter();
        Expect('{');
        if (!Take('}')) {
            do {
                Peek();
                member();
            } while (Take(','));
            if (!Take('}')) Fail("expected ',' or '}'" + Found());
        }
        --depth;
    }
    // With the colon behind it. Valid until the next text is read.
    std::string_view Key() {
        if (Peek() != '"') Fail("expected a key in quotes" + Found());
        const std::string_view key = Text();
        Expect(':');
        return key;
    }
    // Calls `element()` in front of each value of a list.
    template <class Element> void List(const Element& element) {
        Enter();
        Expect('[');
        if (!Take(']')) {
            do element();
            while (Take(','));
            if (!Take(']')) Fail("expected ',' or ']'" + Found());
        }
        --depth;
    }

    void Skip() {
        switch (Peek()) {
            case '{':
                return Record([this] {
                    Key();
                    Skip();
                });
            case '[': return List([this] { Skip(); });
            case '"': Text(); return;
            default:
                if (!TakeWord("true") && !TakeWord("false") && !TakeWord("null")) TakeNumber();
        }
    }

    const char* At() const { return at; }

private:
    void Enter() {
        if (++depth > deepestNesting) Fail("nested too deeply");
    }
    void TakeDigits() {
        if (at == end || !IsDigitByte(*at)) Fail("expected a digit" + Found());
        while (at != end && IsDigitByte(*at)) ++at;
    }

    void Escape() {
        const char* const start = at++;
        if (at == end) Fail("the text is not closed", start);
        const char kind = *at++;
        switch (kind) {
            case '"':
            case '\\':
            case '/': scratch += kind; return;
            case 'b': scratch += '\b'; return;
            case 'f': scratch += '\f'; return;
            case 'n': scratch += '\n'; return;
            case 'r': scratch += '\r'; return;
            case 't': scratch += '\t'; return;
            case 'u': break;
            default: Fail("unknown escape", start);
        }
        char32_t unit = HexUnit(start);
        if (unit >= 0xD800 && unit < 0xDC00 && end - at >= 6 && at[0] == '\\' && at[1] == 'u') {
            const char* const second = at;
            at += 2;
            const char32_t low = HexUnit(second);
            if (low >= 0xDC00 && low < 0xE000)
                unit = 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
            else
                at = second;  // no pair: it is read again by itself
        }
        scratch += ToUtf8(unit);
    }
    char32_t HexUnit(const char* start) {
        uint32_t unit = 0;
        const char* const stop = at + std::min<ptrdiff_t>(4, end - at);
        const auto result = std::from_chars(at, stop, unit, 16);
        if (result.ptr != at + 4) Fail("expected four hexadecimal digits", start);
        at += 4;
        return unit;
    }

    const char* const begin;
    const char* at;
    const char* const end;
    int depth = 0;
    std::string scratch;
};

// ---- Reading into described values ----

class Reader {
public:
    explicit Reader(std::string_view text) : scanner(text) {}

    void ReadAll(const Shape& shape, void* into) {
        ReadValue(shape, into);
        scanner.ExpectEnd();
    }

private:
    void ReadValue(const Shape& shape, void* into) {
        const char next = scanner.Peek();
        if (next == 'n' && scanner.TakeWord("null")) return SetNull(shape, into);
        switch (shape.kind) {
            case TypeKind::Bool: *static_cast<bool*>(into) = ReadBool(next); return;
            case TypeKind::Integer:
            case TypeKind::Enum: return ReadInteger(shape, into, next);
            case TypeKind::Float: return ReadFloat(shape, into, next);
            case TypeKind::Text: return ReadText(*static_cast<std::string*>(into), next);
            case TypeKind::Record: return ReadRecord(shape, into);
            case TypeKind::List: return ReadList(shape, into);
            case TypeKind::Pointer:
                // Always a new one: others may hold the old.
                return ReadValue(*shape.element, shape.type->pointer.make(into));
            case TypeKind::Reference:
            case TypeKind::Event: return scanner.Skip();
        }
    }

    static void SetNull(const Shape& shape, void* into) {
        if (shape.kind == TypeKind::Pointer)
            shape.type->pointer.reset(into);
        else if (shape.kind == TypeKind::Text)
            static_cast<std::string*>(into)->clear();
        else if (shape.kind == TypeKind::List && shape.type->list.clear != nullptr)
            shape.type->list.clear(into);
    }

    void ReadRecord(const Shape& shape, void* into) {
        size_t expected = 0;
        scanner.Record([&] {
            // As a rule the keys come in the order of the fields, and without blanks.
            if (expected >= shape.fields.size() || shape.fields[expected].isHidden ||
                !scanner.TakeWord(shape.fields[expected].quotedName)) {
                const int index = shape.FindField(scanner.Key());
                if (index < 0) return scanner.Skip();
                expected = static_cast<size_t>(index);
            }
            const ShapeField& field = shape.fields[expected++];
            ReadValue(*field.shape, static_cast<char*>(into) + field.offset);
        });
    }

    void ReadList(const Shape& shape, void* into) {
        const ListOperations& list = shape.type->list;
        if (list.clear != nullptr) list.clear(into);
        size_t count = 0;
        scanner.List([&] {
            if (list.append != nullptr)
                ReadValue(*shape.element, list.append(into));
            else if (count < list.count(into))
                ReadValue(*shape.element, list.at(into, count++));
            else
                scanner.Skip();
        });
    }

    void ReadText(std::string& into, char next) {
        if (next == '"')
            into = scanner.Text();
        else if (scanner.TakeWord("true"))
            into = "true";
        else if (scanner.TakeWord("false"))
            into = "false";
        else if (next == '{' || next == '[')
            scanner.Fail("expected a text" + scanner.Found());
        else
            into = scanner.TakeNumber().text;
    }

    bool ReadBool(char next) {
        if (scanner.TakeWord("true")) return true;
        if (scanner.TakeWord("false")) return false;
        if (next != '"') return ToDouble(scanner.TakeNumber().text) != 0;
        const char* const start = scanner.At();
        const std::string_view text = Trimmed(scanner.Text());
        if (text.empty() || text == "0" || (text.size() == 5 && strncasecmp(text.data(), "false", 5) == 0))
            return false;
        if (text == "1" || (text.size() == 4 && strncasecmp(text.data(), "true", 4) == 0)) return true;
        scanner.Fail("expected true or false", start);
    }

    void ReadInteger(const Shape& shape, void* into, char next) {
        const char* const start = scanner.At();
        Scanner::Number number;
        if (next == '"') {
            number = NumberInText(start);
        } else if (scanner.TakeWord("true")) {
            number.magnitude = 1;
        } else if (!scanner.TakeWord("false")) {
            number = scanner.TakeNumber();
        }
        if (!number.isWhole) {
            const double real = std::trunc(ToDouble(number.text));
            if (!(std::fabs(real) < 18446744073709551616.0)) scanner.Fail("the number is too large", start);
            number.magnitude = static_cast<uint64_t>(std::fabs(real));
        }
        if (number.magnitude > (number.isNegative ? shape.largestNegative : shape.largest))
            scanner.Fail("the number does not fit its field", start);
        const uint64_t value = number.isNegative ? 0 - number.magnitude : number.magnitude;
        switch (shape.type->size) {
            case 1: Store<uint8_t>(into, value); return;
            case 2: Store<uint16_t>(into, value); return;
            case 4: Store<uint32_t>(into, value); return;
            default: Store<uint64_t>(into, value); return;
        }
    }

    void ReadFloat(const Shape& shape, void* into, char next) {
        const char* const start = scanner.At();
        const std::string_view text = next == '"' ? NumberInText(start).text : scanner.TakeNumber().text;
        if (shape.type->size == sizeof(float)) {
            float value = 0;
            // Out of range leaves the value alone: too small is 0, too large infinite.
            if (std::from_chars(text.data(), text.data() + text.size(), value).ec ==
                std::errc::result_out_of_range)
                value = static_cast<float>(ToDouble(text));
            std::memcpy(into, &value, sizeof value);
        } else {
            const double value = ToDouble(text);
            std::memcpy(into, &value, sizeof value);
        }
    }

    // An empty text counts as 0.
    Scanner::Number NumberInText(const char* start) {
        const std::string_view text = Trimmed(scanner.Text());
        if (text.empty()) return {"0"};
        try {
            Scanner inner(text);
            const Scanner::Number number = inner.TakeNumber();
            if (inner.At() == text.data() + text.size()) return number;
        } catch (const JsonError&) {
        }
        scanner.Fail("expected a number but found \"" + std::string(text) + "\"", start);
    }

    static double ToDouble(std::string_view text) {
        double value = 0;
        if (std::from_chars(text.data(), text.data() + text.size(), value).ec ==
            std::errc::result_out_of_range)
            value = std::strtod(std::string(text).c_str(), nullptr);  // 0 or infinite
        return value;
    }

    template <class T> static void Store(void* into, uint64_t value) {
        const T narrow = static_cast<T>(value);
        std::memcpy(into, &narrow, sizeof narrow);
    }

    Scanner scanner;
};

// ---- Writing ----

void WriteText(std::string_view text, std::string& out) {
    out += '"';
    size_t clean = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const unsigned char c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        out.append(text, clean, i - clean);
        clean = i + 1;
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            default: {
                const char* const digits = "0123456789abcdef";
                out += "\\u00";
                out += digits[c >> 4];
                out += digits[c & 15];
            }
        }
    }
    out.append(text, clean, text.size() - clean);
    out += '"';
}

template <class T> void WriteNumber(T value, std::string& out) {
    char buffer[40];
    out.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

template <class T> void WriteReal(const void* value, std::string& out) {
    T real;
    std::memcpy(&real, value, sizeof real);
    if (std::isfinite(real))
        WriteNumber(real, out);
    else
        out += "null";  // JSON has no other word for it
}

void WriteValue(const Shape& shape, const void* value, std::string& out, int depth) {
    if (depth > deepestNesting) throw JsonError("nested too deeply to be written");
    switch (shape.kind) {
        case TypeKind::Bool: out += *static_cast<const bool*>(value) ? "true" : "false"; return;
        case TypeKind::Integer:
        case TypeKind::Enum: {
            const int64_t integer = ReadInteger(*shape.type, value);
            if (shape.type->isSigned)
                WriteNumber(integer, out);
            else
                WriteNumber(static_cast<uint64_t>(integer), out);
            return;
        }
        case TypeKind::Float:
            if (shape.type->size == sizeof(float))
                WriteReal<float>(value, out);
            else
                WriteReal<double>(value, out);
            return;
        case TypeKind::Text: WriteText(*static_cast<const std::string*>(value), out); return;
        case TypeKind::Record: {
            out += '{';
            for (const ShapeField& field : shape.fields) {
                if (&field != shape.fields.data()) out += ',';
                out += field.quotedName;
                WriteValue(*field.shape, static_cast<const char*>(value) + field.offset, out, depth + 1);
            }
            out += '}';
            return;
        }
        case TypeKind::List: {
            const ListOperations& list = shape.type->list;
            void* const elements = const_cast<void*>(value);  // only read
            const size_t count = list.count(value);
            out += '[';
            for (size_t i = 0; i < count; ++i) {
                if (i > 0) out += ',';
                WriteValue(*shape.element, list.at(elements, i), out, depth + 1);
            }
            out += ']';
            return;
        }
        case TypeKind::Pointer:
            if (const void* target = shape.type->pointer.get(value))
                WriteValue(*shape.element, target, out, depth + 1);
            else
                out += "null";
            return;
        case TypeKind::Reference:
        case TypeKind::Event: out += "null"; return;
    }
}

// ---- The document of texts ----

JsonNode ParseNode(Scanner& scanner) {
    const char next = scanner.Peek();
    if (next == '{') {
        JsonNode node(JsonNode::Kind::Record);
        scanner.Record([&] {
            std::string key(scanner.Key());
            node.Append(std::move(key), ParseNode(scanner));
        });
        return node;
    }
    if (next == '[') {
        JsonNode node(JsonNode::Kind::List);
        scanner.List([&] { node.Append(ParseNode(scanner)); });
        return node;
    }
    if (next == '"') return JsonNode(JsonNode::Kind::Text, std::string(scanner.Text()));
    if (scanner.TakeWord("true")) return JsonNode(JsonNode::Kind::Bool, "true");
    if (scanner.TakeWord("false")) return JsonNode(JsonNode::Kind::Bool, "false");
    if (scanner.TakeWord("null")) return JsonNode(JsonNode::Kind::Null);
    return JsonNode(JsonNode::Kind::Number, std::string(scanner.TakeNumber().text));
}

}  // namespace

std::string Json::Write(const TypeInfo& type, const void* value) {
    std::string result;
    WriteValue(ShapeOf(type), value, result, 0);
    return result;
}

void Json::Read(std::string_view text, const TypeInfo& type, void* into) {
    Reader(text).ReadAll(ShapeOf(type), into);
}

JsonNode JsonNode::Parse(std::string_view text) {
    Scanner scanner(text);
    JsonNode node = ParseNode(scanner);
    scanner.ExpectEnd();
    return node;
}

int32_t JsonNode::Int(int32_t otherwise) const { return ParseNumber<int32_t>(text).value_or(otherwise); }
int64_t JsonNode::Int64(int64_t otherwise) const { return ParseNumber<int64_t>(text).value_or(otherwise); }
float JsonNode::Float(float otherwise) const { return ParseNumber<float>(text).value_or(otherwise); }

bool JsonNode::Bool() const { return !text.empty() && strcasecmp(text.c_str(), "false") != 0; }

const JsonNode& JsonNode::operator[](size_t index) const {
    static const JsonNode missing;
    return index < children.size() ? children[index] : missing;
}

const JsonNode& JsonNode::operator[](std::string_view key) const {
    for (size_t i = keys.size(); i-- > 0;)
        if (keys[i] == key) return children[i];
    return (*this)[SIZE_MAX];
}

JsonNode& JsonNode::Append(JsonNode child) { return children.emplace_back(std::move(child)); }

JsonNode& JsonNode::Append(std::string key, JsonNode child) {
    keys.push_back(std::move(key));
    return Append(std::move(child));
}

}  // namespace engine
