#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/world/Shared.h"

// Descriptions of types. Every enum, record, packet and component is described once, next to its
// declaration; tables, JSON, scene files, debug text and copying all walk that one description:
//
//     DESCRIBED_ENUM(GradeType, int32_t, None = 0, Normal, Elite = 5)      declares the enum itself
//
//     struct Reward {                  // header
//         DESCRIBED_RECORD
//         int32_t id = 0;
//         std::vector<int32_t> items;
//     };
//     DESCRIBE(Reward, id, items)      // source file, all fields; DESCRIBE_DERIVED(Type, Base, ...) adds a described base
//
// Components use DESCRIBED_COMPONENT and DESCRIBE_COMPONENT, see Component.h.
namespace engine {

class Object;
class SceneEventBase;
template <class T> class Ref;
struct TypeInfo;
using TypeGetter = const TypeInfo& (*)();

enum class TypeKind : uint8_t {
    Bool,
    Integer,
    Float,
    Text,  // std::string
    Enum,
    Record,     // anything with described fields, components and assets included
    List,       // std::vector or std::array
    Pointer,    // Shared<T>: may be empty
    Reference,  // Ref<T> to a scene object, component or asset
    Event,      // SceneEvent: scenes bind operations to it
};

struct FieldInfo {
    std::string_view name;
    size_t offset;
    TypeGetter type;

    void* In(void* owner) const { return static_cast<char*>(owner) + offset; }
    const void* In(const void* owner) const { return static_cast<const char*>(owner) + offset; }
};

struct EnumMember {
    std::string_view name;
    int64_t value;
};

// An operation of a component that scenes may bind to an event by name.
struct OperationInfo {
    std::string_view name;
    TypeGetter argument;  // nullptr: takes none
    void (*call)(Object& target, const void* argument);
    const void* identity;  // equal for equal operations, see Callback.h
};

// Operations on a value whose type is only known at run time. Unused ones are nullptr.
struct ValueOperations {
    void (*construct)(void* at) = nullptr;
    void (*destroy)(void* at) = nullptr;
    // Of numbers, texts, pointers and references, and of lists of numbers and texts.
    void (*assign)(void* to, const void* from) = nullptr;
};
struct ListOperations {
    size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;
    void* (*append)(void* list) = nullptr;  // nullptr for arrays of fixed length
    void (*clear)(void* list) = nullptr;
};
struct PointerOperations {
    void* (*get)(const void* pointer) = nullptr;  // nullptr when empty
    void* (*make)(void* pointer) = nullptr;       // points it at a new default value and answers that
    void (*reset)(void* pointer) = nullptr;
};
struct ReferenceOperations {
    Object* (*get)(const void* reference) = nullptr;         // nullptr when empty or destroyed
    bool (*set)(void* reference, Object* target) = nullptr;  // false: of another type, nothing changed
};

struct TypeInfo {
    std::string_view name;
    TypeKind kind = TypeKind::Record;
    bool isSigned = false;
    size_t size = 0;
    const std::type_info* cppType = nullptr;
    TypeGetter element = nullptr;               // of lists, pointers and references
    const TypeInfo* base = nullptr;             // described base of a record
    std::span<const FieldInfo> fields;          // own fields, in declaration order, without the base's
    std::span<const OperationInfo> operations;  // own operations
    std::vector<EnumMember> members;
    ValueOperations value;
    ListOperations list;
    PointerOperations pointer;
    ReferenceOperations reference;
    TypeGetter argument = nullptr;  // of events: the type of the value they report, if any
    SceneEventBase* (*event)(void* at) = nullptr;
    Object* (*create)() = nullptr;  // components and assets that scenes can make
    uint8_t updateHooks = 0;        // of components: those that the class overrides, see detail::UpdateHook

    bool IsA(const TypeInfo& other) const;
    // In the type itself or a base; nullptr when there is none.
    const FieldInfo* FindField(std::string_view fieldName) const;
    const OperationInfo* FindOperation(std::string_view operationName) const;
    // The base's fields first.
    std::vector<const FieldInfo*> AllFields() const;

    // Enums only. The name of the first member with that value; empty when there is none.
    std::string_view MemberName(int64_t memberValue) const;
    // Exact spelling unless ignoreCase; nullptr when there is no such member.
    const EnumMember* FindMember(std::string_view memberName, bool ignoreCase = false) const;
};

// Integers, enums and booleans of any width behind an untyped address.
int64_t ReadInteger(const TypeInfo& type, const void* from);
void WriteInteger(const TypeInfo& type, void* to, int64_t value);

// All described records, components and assets of the program, by name.
const TypeInfo* FindType(std::string_view name);
// By the C++ type, which finds the own type of an object behind a reference to its base.
const TypeInfo* FindType(const std::type_info& cppType);
std::vector<const TypeInfo*> AllTypes();

template <class T> const TypeInfo& TypeOf();

template <class E> std::string_view EnumName(E value) {
    return TypeOf<E>().MemberName(static_cast<int64_t>(value));
}
// The member's name, or its number when the value names no member.
template <class E> std::string EnumText(E value) {
    std::string_view name = EnumName(value);
    return name.empty() ? std::to_string(static_cast<int64_t>(value)) : std::string(name);
}
template <class E> constexpr auto ToInt(E value) { return static_cast<std::underlying_type_t<E>>(value); }

namespace detail {

// A writable object per operation: unlike functions, these are never folded into one.
template <auto Operation> alignas(2) inline char operationIdentity = 0;

// The same for equal operations. One that overrides another counts as the same operation: a pointer to a
// virtual operation holds its place in the class's table, which makes an odd number that no address equals.
template <auto Operation> const void* OperationIdentity() {
    if constexpr (std::is_member_function_pointer_v<decltype(Operation)>) {
        const auto [place, offset] = std::bit_cast<std::array<uintptr_t, 2>>(Operation);
#ifdef __aarch64__
        const bool isVirtual = offset % 2 != 0;
#else
        const bool isVirtual = place % 2 != 0;
#endif
        if (isVirtual) return reinterpret_cast<const void*>((place | 1) + (offset << 16));
    }
    return &operationIdentity<Operation>;
}

// Whether a plain record has so many fields, a base among them: one can put in as many values.
struct AnyValue {
    template <class T> operator T() const;
};
template <class T, size_t... place> constexpr bool TakesValues(std::index_sequence<place...>) {
    return requires { T{(static_cast<void>(place), AnyValue())...}; };
}
template <class T, size_t count>
constexpr bool HasFields = std::is_aggregate_v<T>&& TakesValues<T>(std::make_index_sequence<count>());

constexpr size_t CountNames(std::string_view names) {
    return names.empty() ? 0 : 1 + static_cast<size_t>(std::count(names.begin(), names.end(), ','));
}

struct EnumSource {
    std::string_view name;
    std::string_view members;  // the text between the braces of the declaration
};
std::vector<EnumMember> ParseEnumMembers(std::string_view members);

struct TypeRegistration {
    TypeRegistration(std::string_view name, TypeGetter type);
};

// The code that each described type brings along is kept small: the compiler meets thousands of them. Records are
// copied field by field, lists of records too.
template <class T> ValueOperations RecordOperations() {
    ValueOperations result;
    if constexpr (std::is_default_constructible_v<T> && std::is_destructible_v<T>) {
        result.construct = [](void* at) { new (at) T(); };
        result.destroy = [](void* at) { static_cast<T*>(at)->~T(); };
    }
    return result;
}
template <class T> ValueOperations ValueOperationsOf() {
    ValueOperations result = RecordOperations<T>();
    result.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return result;
}

// A new default value of a record type, shared.
std::shared_ptr<void> MakeSharedValue(const TypeInfo& type);

template <class T> struct ListTraits : std::false_type {};
template <class T> struct ListTraits<std::vector<T>> : std::true_type {
    static_assert(!std::is_same_v<T, bool>, "described lists hold addressable elements: use uint8_t");
    using Element = T;
    static ListOperations Operations() {
        return {[](const void* list) { return static_cast<const std::vector<T>*>(list)->size(); },
                [](void* list, size_t i) -> void* { return &(*static_cast<std::vector<T>*>(list))[i]; },
                [](void* list) -> void* { return &static_cast<std::vector<T>*>(list)->emplace_back(); },
                [](void* list) { static_cast<std::vector<T>*>(list)->clear(); }};
    }
};
template <class T, size_t N> struct ListTraits<std::array<T, N>> : std::true_type {
    using Element = T;
    static ListOperations Operations() {
        return {[](const void*) { return N; },
                [](void* list, size_t i) -> void* { return &(*static_cast<std::array<T, N>*>(list))[i]; },
                nullptr, nullptr};
    }
};

template <class T> struct SharedTraits : std::false_type {};
template <class T> struct SharedTraits<Shared<T>> : std::true_type { using Element = T; };

template <class T>
concept DescribedEvent = requires(T event) {
    event.IsSceneEvent();
};

template <class T> struct RefTraits : std::false_type {};
template <class T> struct RefTraits<Ref<T>> : std::true_type { using Element = T; };

// What a type's template hands to the plain functions below: they alone build descriptions, so that describing
// one more type costs the compiler little.
struct TypeSource {
    const std::type_info& cppType;
    size_t size;
    ValueOperations value;
};
template <class T> TypeSource SourceOf() { return {typeid(T), sizeof(T), ValueOperationsOf<T>()}; }
template <class T> TypeSource RecordSourceOf() { return {typeid(T), sizeof(T), RecordOperations<T>()}; }

TypeInfo NumberType(std::string_view name, TypeKind kind, bool isSigned, const TypeSource& source);
TypeInfo EnumType(const EnumSource& members, bool isSigned, const TypeSource& source);
TypeInfo ListType(TypeGetter element, const ListOperations& operations, const TypeSource& source);
TypeInfo PointerType(TypeGetter element, const PointerOperations& operations, const TypeSource& source);
TypeInfo ReferenceType(TypeGetter element, const ReferenceOperations& operations, const TypeSource& source);
TypeInfo EventType(TypeGetter argument, SceneEventBase* (*event)(void*), const TypeSource& source);

template <class T> TypeInfo MakeType() {
    if constexpr (std::is_same_v<T, bool>) {
        return NumberType("bool", TypeKind::Bool, false, SourceOf<T>());
    } else if constexpr (std::is_enum_v<T>) {
        return EnumType(DescribeEnum(T{}), std::is_signed_v<std::underlying_type_t<T>>, SourceOf<T>());
    } else if constexpr (std::is_integral_v<T>) {
        return NumberType("integer", TypeKind::Integer, std::is_signed_v<T>, SourceOf<T>());
    } else if constexpr (std::is_floating_point_v<T>) {
        return NumberType("float", TypeKind::Float, true, SourceOf<T>());
    } else if constexpr (std::is_same_v<T, std::string>) {
        return NumberType("text", TypeKind::Text, false, SourceOf<T>());
    } else if constexpr (ListTraits<T>::value) {
        using Element = typename ListTraits<T>::Element;
        if constexpr (std::is_arithmetic_v<Element> || std::is_enum_v<Element> ||
                      std::is_same_v<Element, std::string>)
            return ListType(&TypeOf<Element>, ListTraits<T>::Operations(), SourceOf<T>());
        else
            return ListType(&TypeOf<Element>, ListTraits<T>::Operations(), RecordSourceOf<T>());
    } else if constexpr (SharedTraits<T>::value) {
        using Element = typename SharedTraits<T>::Element;
        return PointerType(&TypeOf<Element>,
                           {[](const void* p) -> void* { return static_cast<const T*>(p)->Get(); },
                            [](void* p) -> void* {
                                const std::shared_ptr<void> made = MakeSharedValue(TypeOf<Element>());
                                Element* const value = static_cast<Element*>(made.get());
                                *static_cast<T*>(p) = T(std::shared_ptr<Element>(made, value));
                                return value;
                            },
                            [](void* p) { *static_cast<T*>(p) = nullptr; }},
                           SourceOf<T>());
    } else if constexpr (RefTraits<T>::value) {
        using Element = typename RefTraits<T>::Element;
        return ReferenceType(&TypeOf<Element>,
                             {[](const void* r) -> Object* { return static_cast<const T*>(r)->Get(); },
                              [](void* r, Object* target) {
                                  Element* typed = dynamic_cast<Element*>(target);
                                  if (target != nullptr && typed == nullptr) return false;
                                  *static_cast<T*>(r) = T(typed);
                                  return true;
                              }},
                             SourceOf<T>());
    } else if constexpr (DescribedEvent<T>) {
        return EventType(
            T::Argument(), [](void* at) -> SceneEventBase* { return static_cast<T*>(at); }, SourceOf<T>());
    } else {
        static_assert(!sizeof(T), "this type has no description");
    }
}

TypeInfo RecordType(std::string_view name, const TypeInfo* base, std::span<const FieldInfo> fields,
                    const TypeSource& source);

}  // namespace detail

template <class T> const TypeInfo& TypeOf() {
    if constexpr (requires { T::StaticType(); }) {
        return T::StaticType();
    } else {
        static const TypeInfo info = detail::MakeType<T>();
        return info;
    }
}

}  // namespace engine

// ---- The macros behind the descriptions ----

#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_PARENS ()
#define ENGINE_EACH(macro, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_STEP(macro, __VA_ARGS__)))
#define ENGINE_EACH_STEP(macro, first, ...)                                                                  \
    macro(first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(macro, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_STEP

#define ENGINE_FIELD(field)                                                                                  \
    ::engine::FieldInfo{#field, offsetof(Self, field), &::engine::TypeOf<decltype(Self::field)>},

// Declares a scoped enum together with its description. Members may have integer values. A member named like
// a C++ keyword is written with an underscore at its end (`friend_`), which its name leaves out.
#define DESCRIBED_ENUM(Name, Underlying, ...)                                                                \
    enum class Name : Underlying { __VA_ARGS__ };                                                            \
    [[maybe_unused]] inline ::engine::detail::EnumSource DescribeEnum(Name) { return {#Name, #__VA_ARGS__}; }

// The same inside a class.
#define DESCRIBED_NESTED_ENUM(Name, Underlying, ...)                                                         \
    enum class Name : Underlying { __VA_ARGS__ };                                                            \
    friend ::engine::detail::EnumSource DescribeEnum(Name) { return {#Name, #__VA_ARGS__}; }

// First line of a described struct.
#define DESCRIBED_RECORD static const ::engine::TypeInfo& StaticType();

#define DESCRIBE(Type, ...) ENGINE_DESCRIBE(Type, nullptr, 0 __VA_OPT__(, ) __VA_ARGS__)
#define DESCRIBE_DERIVED(Type, Base, ...)                                                                    \
    ENGINE_DESCRIBE(Type, &Base::StaticType(), 1 __VA_OPT__(, ) __VA_ARGS__)

#define ENGINE_DESCRIBE(Type, BaseType, bases, ...)                                                          \
    const ::engine::TypeInfo& Type::StaticType() {                                                           \
        using Self [[maybe_unused]] = Type;                                                                  \
        static_assert(                                                                                       \
            !::engine::detail::HasFields<Type, bases + ::engine::detail::CountNames(#__VA_ARGS__) + 1>,      \
            "a field of this record is missing in its description, and would be lost");                      \
        static const std::vector<::engine::FieldInfo> fields{ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)};        \
        static const ::engine::TypeInfo info =                                                               \
            ::engine::detail::RecordType(#Type, BaseType, fields, ::engine::detail::RecordSourceOf<Type>()); \
        return info;                                                                                         \
    }                                                                                                        \
    static const ::engine::detail::TypeRegistration registered_##Type{#Type, &Type::StaticType};
