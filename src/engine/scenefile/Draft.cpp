#include "engine/scenefile/Draft.h"

#include <algorithm>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/world/Scene.h"

namespace engine {

namespace {

constexpr int32_t deepestParts = 3;
constexpr size_t listLength = 3;

// What follows the name of a part that is a widget of the engine, and its children.
struct Widget {
    std::string_view type;
    std::string_view words;
    std::string_view child = {};
};
constexpr Widget widgets[] = {
    {"SceneObject", ""},
    {"Transform", ""},
    {"RectTransform", ""},
    {"Graphic", "Text"},
    {"Button", "Image Button"},
    {"Selectable", "Image Button"},
    {"Toggle", "Image Toggle", "mark Image"},
    {"Slider", "Image Slider", "fillRect [fill] Image"},
    {"InputField", "Image InputField", "label Text"},
    {"ScrollView", "Image Mask ScrollView", "content [fillTop 0 200 0 0]"},
};

// The class itself, or the first that can stand for it.
const TypeInfo* FindConcrete(const TypeInfo& type) {
    if (type.create != nullptr) return &type;
    for (const TypeInfo* other : AllTypes())
        if (other->create != nullptr && other->IsA(type)) return other;
    return nullptr;
}

std::string DraftPart(const std::string& name, const TypeInfo& wanted, int32_t depth) {
    const std::string indent(2 * static_cast<size_t>(depth), ' ');
    const std::string line = indent + name + " [center 0 0 290 40] ";
    if (const Widget* widget = std::ranges::find(widgets, wanted.name, &Widget::type);
        widget != std::end(widgets))
        return line + std::string(widget->words) + "\n" + indent + "  " + std::string(widget->child) + "\n";
    const TypeInfo* const type = FindConcrete(wanted);
    if (type == nullptr) return "";

    std::string fields;
    std::string parts;
    for (const FieldInfo* field : type->AllFields()) {
        const bool isList = field->type().kind == TypeKind::List;
        const TypeInfo& reference = isList ? field->type().element() : field->type();
        if (depth >= deepestParts || reference.kind != TypeKind::Reference ||
            reference.element().IsA(Asset::StaticType()))
            continue;
        const std::string part(field->name);
        if (!isList) {
            parts += DraftPart(part, reference.element(), depth + 1);
            continue;
        }
        const ListOperations& list = field->type().list;
        fields += part + "=[";
        for (size_t i = 1; i <= (list.append != nullptr ? listLength : list.count(nullptr)); ++i) {
            fields += part + std::to_string(i) + " ";
            parts += DraftPart(part + std::to_string(i), reference.element(), depth + 1);
        }
        fields += "] ";
    }
    return line + std::string(type->name) + "(" + fields + ")\n" + parts;
}

}  // namespace

Ref<Component> MakeDraft(const TypeInfo& component, const Ref<SceneObject>& parent) {
    const std::string name(component.name);
    const Ref<SceneObject> built =
        SceneBuilder("draft of " + name, nullptr).Build(DraftPart(name, component, 0), Scenes::Shelf()).at(0);
    const Ref<SceneObject> copy = SceneObject::Copy(built, parent);
    DestroyNow(built);
    for (const Ref<Component>& made : copy->GetComponents<Component>())
        if (&made->GetType() == &component) return made;
    return nullptr;
}

}  // namespace engine
