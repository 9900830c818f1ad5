/*
 * Builds the descriptions of types that let other code find, create, read and write values by
 * name. Registrations store a name and a getter in one registry; the lookups call the getter to
 * reach the description itself. The functions in `detail` fill in a TypeInfo for each kind of
 * type, starting from NumberType. Searches for fields and operations climb from a type through its
 * bases.
 */
#include "engine/world/Type.h"

#include <cstring>
#include <cxxabi.h>
#include <strings.h>
#include <typeindex>
#include <unordered_map>

#include "engine/text/Utf.h"
#include "engine/world/Component.h"

namespace engine {

void ThrowEmptyReference(const char* typeName) {
    int status = 0;
    // The demangler allocates with malloc, hence std::free. It returns null when it cannot read
    // the name, and the raw name is used then.
    const std::unique_ptr<char, void (*)(void*)> readable(
        abi::__cxa_demangle(typeName, nullptr, nullptr, &status), std::free);
    throw EmptyReferenceError(std::string("empty reference to ") + (readable ? readable.get() : typeName));
}

namespace {

// Filled by static constructors, hence built on first use.
std::unordered_map<std::string_view, TypeGetter>& Registry() {
    static std::unordered_map<std::string_view, TypeGetter> registry;
    return registry;
}

}  // namespace

namespace detail {

// Stores the getter without calling it, so no description is built during registration. The first
// registration of a name wins, and the text behind `name` must outlive the registry, which keeps
// only a view.
TypeRegistration::TypeRegistration(std::string_view name, TypeGetter type) { Registry().emplace(name, type); }

// Makes a value whose type is known only at run time. `type` needs value operations, which
// ObjectType leaves empty; objects are made through `create`.
std::shared_ptr<void> MakeSharedValue(const TypeInfo& type) {
    void* const memory = ::operator new(type.size);
    type.value.construct(memory);
    // `destroy` is copied into the deleter, so the value does not depend on `type` staying alive.
    return {memory, [destroy = type.value.destroy](void* value) {
                destroy(value);
                ::operator delete(value);
            }};
}

TypeInfo NumberType(std::string_view name, TypeKind kind, bool isSigned, const TypeSource& source) {
    TypeInfo info;
    info.name = name;
    info.kind = kind;
    info.isSigned = isSigned;
    info.size = source.size;
    // The address outlasts `source`, because type_info objects live until the program ends.
    info.cppType = &source.cppType;
    info.value = source.value;
    return info;
}

TypeInfo EnumType(const EnumSource& members, bool isSigned, const TypeSource& source) {
    TypeInfo info = NumberType(members.name, TypeKind::Enum, isSigned, source);
    info.members = ParseEnumMembers(members.members);
    return info;
}

// All lists share the name "list"; what tells them apart is `element`. It is kept as a getter, so
// the element's description is not needed yet.
TypeInfo ListType(TypeGetter element, const ListOperations& operations, const TypeSource& source) {
    TypeInfo info = NumberType("list", TypeKind::List, false, source);
    info.element = element;
    info.list = operations;
    return info;
}

TypeInfo PointerType(TypeGetter element, const PointerOperations& operations, const TypeSource& source) {
    TypeInfo info = NumberType("pointer", TypeKind::Pointer, false, source);
    info.element = element;
    info.pointer = operations;
    return info;
}

TypeInfo ReferenceType(TypeGetter element, const ReferenceOperations& operations, const TypeSource& source) {
    TypeInfo info = NumberType("reference", TypeKind::Reference, false, source);
    info.element = element;
    info.reference = operations;
    return info;
}

TypeInfo EventType(TypeGetter argument, SceneEventBase* (*event)(void*), const TypeSource& source) {
    TypeInfo info = NumberType("event", TypeKind::Event, false, source);
    info.argument = argument;
    info.event = event;
    return info;
}

// Only the type's own fields are given; inherited ones are reached through `base`. The span does
// not own them, so the array behind it must outlive the description.
TypeInfo RecordType(std::string_view name, const TypeInfo* base, std::span<const FieldInfo> fields,
                    const TypeSource& source) {
    TypeInfo info = NumberType(name, TypeKind::Record, false, source);
    info.base = base;
    info.fields = fields;
    return info;
}

// The kind stays Record for objects too. `create` may be nullptr, which SceneObject::AddComponent
// checks for.
TypeInfo ObjectType(std::string_view name, const TypeInfo* base, std::span<const FieldInfo> fields,
                    std::span<const OperationInfo> operations, const std::type_info& cppType, size_t size,
                    Object* (*create)(), uint8_t updateHooks) {
    TypeInfo info = RecordType(name, base, fields, {cppType, size, {}});
    info.operations = operations;
    info.create = create;
    info.updateHooks = updateHooks;
    return info;
}

// Numbers members as C++ does: "None, Fast = 4, Faster, Quick = Fast" gives 0, 4, 5 and 4. The
// names are views into `members`, so that text must outlive the result.
std::vector<EnumMember> ParseEnumMembers(std::string_view members) {
    std::vector<EnumMember> result;
    int64_t next = 0;
    for (std::string_view entry : Split(members, ',')) {
        entry = Trimmed(entry);
        // A comma after the last member leaves an empty entry.
        if (entry.empty()) continue;
        const size_t equals = entry.find('=');
        // Without an equals sign the position is npos, and substr takes the whole entry.
        std::string_view name = Trimmed(entry.substr(0, equals));
        // One trailing underscore is dropped, so "None_" is listed as "None".
        if (name.ends_with('_')) name.remove_suffix(1);
        if (equals != std::string_view::npos) {
            const std::string valueText(Trimmed(entry.substr(equals + 1)));
            char* end = nullptr;
            // Base 0 also accepts hexadecimal and octal, so 0x10 is 16. strtoll needs a terminated
            // string, hence the copy above.
            next = std::strtoll(valueText.c_str(), &end, 0);
            if (*end != '\0') {  // the value names an earlier member
                for (const EnumMember& member : result)
                    if (member.name == valueText) next = member.value;
            }
        }
        result.push_back({name, next++});
    }
    return result;
}

}  // namespace detail

// Compares addresses, which needs a single TypeInfo for each type. A type counts as itself.
bool TypeInfo::IsA(const TypeInfo& other) const {
    for (const TypeInfo* type = this; type != nullptr; type = type->base)
        if (type == &other) return true;
    return false;
}

// The search starts at the most derived type, so its field hides a base's field of the same name.
const FieldInfo* TypeInfo::FindField(std::string_view fieldName) const {
    for (const TypeInfo* type = this; type != nullptr; type = type->base)
        for (const FieldInfo& field : type->fields)
            if (field.name == fieldName) return &field;
    return nullptr;
}

const OperationInfo* TypeInfo::FindOperation(std::string_view operationName) const {
    for (const TypeInfo* type = this; type != nullptr; type = type->base)
        for (const OperationInfo& operation : type->operations)
            if (operation.name == operationName) return &operation;
    return nullptr;
}

std::vector<const FieldInfo*> TypeInfo::AllFields() const {
    std::vector<const FieldInfo*> result;
    // Base fields come first, down from the outermost base, each type's own in their listed order.
    if (base != nullptr) result = base->AllFields();
    for (const FieldInfo& field : fields) result.push_back(&field);
    return result;
}

// If several members share a value, the first listed is named. An unknown value gives an empty
// view.
std::string_view TypeInfo::MemberName(int64_t memberValue) const {
    for (const EnumMember& member : members)
        if (member.value == memberValue) return member.name;
    return {};
}

const EnumMember* TypeInfo::FindMember(std::string_view memberName, bool ignoreCase) const {
    for (const EnumMember& member : members) {
        if (member.name == memberName) return &member;
        // The lengths must agree first: the names are views without a terminator, and the
        // comparison reads that many characters from both.
        if (ignoreCase && member.name.size() == memberName.size() &&
            strncasecmp(member.name.data(), memberName.data(), memberName.size()) == 0)
            return &member;
    }
    return nullptr;
}

// Widens by the type's sign: the byte 0xFF reads as -1 if signed and as 255 if not. Unsigned
// 64-bit values above the signed range come out negative with the same bits, so WriteInteger
// restores them.
int64_t ReadInteger(const TypeInfo& type, const void* from) {
    const auto read = [from]<class Signed, class Unsigned>(bool isSigned, Signed signedValue,
                                                           Unsigned unsignedValue) {
        // Copying bytes works at any alignment and whatever the field's real C++ type is.
        std::memcpy(&signedValue, from, sizeof signedValue);
        std::memcpy(&unsignedValue, from, sizeof unsignedValue);
        return isSigned ? static_cast<int64_t>(signedValue) : static_cast<int64_t>(unsignedValue);
    };
    switch (type.size) {
        case 1: return read(type.isSigned, int8_t{}, uint8_t{});
        case 2: return read(type.isSigned, int16_t{}, uint16_t{});
        case 4: return read(type.isSigned, int32_t{}, uint32_t{});
        default: return read(type.isSigned, int64_t{}, uint64_t{});
    }
}

void WriteInteger(const TypeInfo& type, void* to, int64_t value) {
    // Keeps the low bytes and drops the rest without a check: 300 written to one byte becomes 44.
    // The size must not exceed the 8 bytes of `value`.
    std::memcpy(to, &value, type.size);  // little-endian machines only, like the game's files
}

const TypeInfo* FindType(std::string_view name) {
    const auto found = Registry().find(name);
    return found == Registry().end() ? nullptr : &found->second();
}

const TypeInfo* FindType(const std::type_info& cppType) {
    // Built once, at the first call, so a type registered later is not found. Call it only after
    // the static constructors have run.
    static const std::unordered_map<std::type_index, const TypeInfo*> byType = [] {
        std::unordered_map<std::type_index, const TypeInfo*> result;
        for (const TypeInfo* type : AllTypes()) result.emplace(*type->cppType, type);
        return result;
    }();
    const auto found = byType.find(cppType);
    return found == byType.end() ? nullptr : found->second;
}

std::vector<const TypeInfo*> AllTypes() {
    std::vector<const TypeInfo*> result;
    for (const auto& [name, type] : Registry()) result.push_back(&type());
    // The hash map has no dependable order; sorting by name gives callers the same sequence each
    // time.
    std::sort(result.begin(), result.end(),
              [](const TypeInfo* a, const TypeInfo* b) { return a->name < b->name; });
    return result;
}

}  // namespace engine
