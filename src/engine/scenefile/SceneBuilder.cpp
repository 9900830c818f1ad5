#include "engine/scenefile/SceneBuilder.h"

#include <array>
#include <algorithm>

#include "engine/assets/AssetLoaders.h"
#include "engine/math/Color.h"
#include "engine/math/Color32.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/SceneStyle.h"
#include "engine/scenefile/Template.h"
#include "engine/text/ParseNumber.h"
#include "engine/ui/ColorText.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Event.h"
#include "engine/world/Transform.h"

namespace engine {

namespace {

// Words after an object's name that are no components.
bool IsObjectWord(const SceneItem& item) { return !item.name.empty() || item.value.IsWord("off"); }

std::optional<float> ToFloat(const SceneValue& value) {
    return value.bracket == 0 ? ParseNumber<float>(value.text) : std::nullopt;
}

bool Fits(int64_t number, const TypeInfo& type) {
    if (!type.isSigned && number < 0) return false;
    const int64_t beyond =
        type.size == sizeof(int64_t) ? 0 : number >> (type.size * 8 - (type.isSigned ? 1 : 0));
    return beyond == 0 || beyond == -1;
}

std::optional<Color> ToColor(const SceneValue& value) {
    return value.bracket == 0 && value.text.starts_with('#') ? ParseColor(value.text) : std::nullopt;
}

const TypeInfo* FindComponentType(std::string_view name) {
    const TypeInfo* type = FindType(name);
    return type != nullptr && type->IsA(Component::StaticType()) ? type : nullptr;
}

// How a word in front of a placement's numbers holds a rectangle in its parent's.
struct AnchorWord {
    std::string_view word;
    Vector2 anchorMin;
    Vector2 anchorMax;
};
constexpr AnchorWord anchorWords[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"top", {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}},
    {"left", {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}},
    {"topLeft", {0, 1}, {0, 1}},
    {"topRight", {1, 1}, {1, 1}},
    {"bottomLeft", {0, 0}, {0, 0}},
    {"bottomRight", {1, 0}, {1, 0}},
    {"fill", {0, 0}, {1, 1}},
    {"fillTop", {0, 1}, {1, 1}},
    {"fillBottom", {0, 0}, {1, 0}},
    {"fillMiddle", {0, 0.5f}, {1, 0.5f}},
    {"fillLeft", {0, 0}, {0, 1}},
    {"fillRight", {1, 0}, {1, 1}},
    {"fillCenter", {0.5f, 0}, {0.5f, 1}},
};

const AnchorWord* FindAnchorWord(const SceneValue& placement) {
    if (placement.items.empty()) return nullptr;
    for (const AnchorWord& each : anchorWords)
        if (placement.items[0].value.IsWord(each.word)) return &each;
    return nullptr;
}

// What lies below takes it over, unless it has a layer of its own.
void SetLayer(SceneObject& object, int32_t layer) {
    for (const Ref<SceneObject>& below : object.GetChildren())
        if (below->layer == object.layer) SetLayer(*below, layer);
    object.layer = layer;
}

bool WantsRectangle(const SceneNode& node) {
    for (const SceneItem& item : node.items) {
        if (item.value.bracket == '[' && FindAnchorWord(item.value) != nullptr) return true;
        if (item.value.text == "Canvas" || item.value.text == "RectTransform") return true;
    }
    return false;
}

// A part whose own component has such a field keeps what lies below it to itself.
void CollectParts(const SceneObject& scope, std::string_view name, std::vector<Ref<SceneObject>>& parts) {
    for (const Ref<SceneObject>& child : scope.GetChildren()) {
        if (child->name == name) parts.push_back(child);
        const auto hasField = [name](const Ref<Component>& own) {
            return own->GetType().FindField(name) != nullptr;
        };
        if (std::ranges::none_of(child->GetComponents<Component>(), hasField))
            CollectParts(*child, name, parts);
    }
}

}  // namespace

void SceneBuilder::Report(int32_t line, const std::string& problem) const {
    Log::Error(fileName + ":" + std::to_string(line) + ": " + problem);
}

std::vector<Ref<SceneObject>> SceneBuilder::Build(std::string_view text, Scene& scene) {
    std::vector<SceneProblem> problems;
    const std::vector<SceneNode> nodes = ParseSceneText(text, problems);
    for (const SceneProblem& problem : problems) Report(problem.line, problem.text);
    return Build(nodes, scene);
}

std::vector<Ref<SceneObject>> SceneBuilder::Build(const std::vector<SceneNode>& nodes, Scene& scene) {
    roots.clear();
    work.clear();
    restated.clear();
    MakeNodes(nodes, nullptr, scene);
    for (const Work& line : work) ApplyComponents(*line.node, *line.object);
    // Last, because placing a rectangle runs the layouts around it, which measure what the components show.
    for (const Work& line : work) ApplyNode(*line.node, *line.object);
    return roots;
}

void SceneBuilder::ReadAsset(std::string_view text, Asset& asset) {
    std::vector<SceneProblem> problems;
    SceneValue fields;
    fields.items = ParseStyleText(text, problems);
    for (const SceneProblem& problem : problems) Report(problem.line, problem.text);
    // Names in it are looked up from an object that stands alone: an asset can refer to other assets only.
    const Ref<SceneObject> nowhere = SceneObject::CreateIn(Scenes::Shelf(), std::string());
    ApplyFields(fields, asset.GetType(), &asset, *nowhere);
    DestroyNow(nowhere);
}

// ---- Objects ----

void SceneBuilder::MakeNodes(const std::vector<SceneNode>& nodes, const Ref<SceneObject>& parent,
                             Scene& scene) {
    for (const SceneNode& node : nodes) {
        Ref<SceneObject> object;
        if (node.changesTemplate) {
            if (parent) object = parent->FindChild(node.name);
            if (!object) Report(node.line, "the template has no object \"" + node.name + "\"");
        } else {
            object = node.templateName.empty() ? MakeObject(node, parent, scene)
                                               : PlaceTemplate(node, parent, scene);
            if (object && !parent) roots.push_back(object);
        }
        if (!object) continue;
        if (parent && object->layer == 0) SetLayer(*object, parent->layer);
        AddComponents(node, *object);
        work.push_back({&node, object});
        MakeNodes(node.children, object, scene);
    }
}

Ref<SceneObject> SceneBuilder::MakeObject(const SceneNode& node, const Ref<SceneObject>& parent,
                                          Scene& scene) {
    const bool rectangle = (parent && parent->HasRect()) || WantsRectangle(node);
    if (!parent) return SceneObject::CreateIn(scene, node.name, rectangle);
    return rectangle ? SceneObject::CreateRectangle(node.name, parent)
                     : SceneObject::Create(node.name, parent);
}

Ref<SceneObject> SceneBuilder::PlaceTemplate(const SceneNode& node, const Ref<SceneObject>& parent,
                                             Scene& scene) {
    const Ref<Template> found = FindAsset<Template>(node.templateName + ".object", source);
    if (!found || !found->GetRoot()) {
        Report(node.line, "there is no template \"" + node.templateName + "\"");
        return MakeObject(node, parent, scene);
    }
    Ref<SceneObject> object =
        parent ? SceneObject::Copy(found->GetRoot(), parent) : SceneObject::CopyInto(scene, found->GetRoot());
    object->name = node.name;
    return object;
}

// Inside the line of a template's object, a type that the object has already means that component.
void SceneBuilder::AddComponents(const SceneNode& node, SceneObject& object) {
    const bool fromTemplate = node.changesTemplate || !node.templateName.empty();
    for (const SceneItem& item : node.items) {
        if (item.value.bracket == '[' || IsObjectWord(item)) continue;
        const TypeInfo* const type = FindComponentType(item.value.text);
        if (type == nullptr) {
            Report(item.value.line, "unknown component \"" + item.value.text + "\"");
            continue;
        }
        if (type->IsA(Transform::StaticType())) continue;
        if (Object* const there = fromTemplate ? FindTargetBelow(object, ".", *type) : nullptr)
            restated.emplace_back(static_cast<Component*>(there));
        else
            object.AddComponent(*type);
    }
}

// ---- Fields ----

void SceneBuilder::ApplyComponents(const SceneNode& node, SceneObject& object) {
    // Each type on the line takes the next of its kind.
    std::vector<Ref<Component>> unset = object.GetComponents<Component>();
    for (const SceneItem& item : node.items) {
        const SceneValue& value = item.value;
        if (value.bracket == '[' || IsObjectWord(item)) continue;
        const TypeInfo* const type = FindComponentType(value.text);
        if (type == nullptr || type->IsA(Transform::StaticType())) continue;
        const auto next = std::find_if(unset.begin(), unset.end(), [type](const Ref<Component>& component) {
            return component && &component->GetType() == type;
        });
        if (next == unset.end()) {
            Report(value.line, "\"" + object.name + "\" cannot have a component " + value.text);
            continue;
        }
        Component& component = **next;
        *next = nullptr;
        ApplyFields(value, *type, &component, object);
        TakeParts(value, component, object);
    }
}

// A component of a template has had its pick of the template's parts: one that it left, it left on purpose.
void SceneBuilder::TakeParts(const SceneValue& value, Component& component, SceneObject& object) {
    const bool isRestated = std::ranges::count(restated, Ref<Component>(&component)) > 0;
    for (const FieldInfo* const field : component.GetType().AllFields()) {
        const TypeInfo& type = field->type();
        if (type.kind != TypeKind::Reference || type.element().IsA(Asset::StaticType())) continue;
        const auto namesIt = [field](const SceneItem& item) { return item.name == field->name; };
        if (type.reference.get(field->In(&component)) != nullptr || std::ranges::any_of(value.items, namesIt))
            continue;

        std::vector<Ref<SceneObject>> parts;
        CollectParts(object, field->name, parts);
        if (isRestated)
            std::erase_if(parts, [&](const Ref<SceneObject>& part) { return !IsAddedBelow(*part, object); });
        if (parts.empty()) continue;
        const std::string name = "\"" + std::string(field->name) + "\"";
        if (parts.size() > 1)
            Report(value.line, "several parts are named " + name);
        else if (Object* const target = FindTargetBelow(*parts[0], ".", type.element()))
            type.reference.set(field->In(&component), target);
        else
            Report(value.line, "the part " + name + " has no " + std::string(type.element().name));
    }
}

bool SceneBuilder::IsAddedBelow(const SceneObject& part, const SceneObject& object) const {
    if (&part == &object) return false;
    const auto addsIt = [&](const Work& line) {
        return line.object.Get() == &part && !line.node->changesTemplate;
    };
    return std::ranges::any_of(work, addsIt) || IsAddedBelow(*part.GetParent(), object);
}

void SceneBuilder::ApplyNode(const SceneNode& node, SceneObject& object) {
    for (const SceneItem& item : node.items) {
        const SceneValue& value = item.value;
        if (value.bracket == '[') {
            ApplyPlacement(value, object);
        } else if (value.IsWord("off") && item.name.empty()) {
            object.SetActive(false);
        } else if (item.name == "tag") {
            object.tag = value.text;
        } else if (item.name == "layer") {
            const int32_t layer = Layers::Find(value.text);
            if (layer < 0) Report(value.line, "unknown layer \"" + value.text + "\"");
            SetLayer(object, std::max(layer, 0));
        } else if (!item.name.empty()) {
            Report(value.line, "unknown setting \"" + item.name + "\" of an object");
        } else if (const TypeInfo* const type = FindComponentType(value.text);
                   type != nullptr && type->IsA(Transform::StaticType())) {
            Transform& transform = object.GetTransform();
            if (&transform.GetType() == type)
                ApplyFields(value, *type, &transform, object);
            else
                Report(value.line, "\"" + object.name + "\" cannot have a component " + value.text);
        }
    }
}

void SceneBuilder::ApplyPlacement(const SceneValue& value, SceneObject& object) {
    if (object.HasRect()) return ApplyRectangle(value, object.GetRect());

    std::array<float, 9> numbers{0, 0, 0, 0, 0, 0, 1, 1, 1};
    for (size_t i = 0; i < value.items.size(); ++i) {
        const std::optional<float> number = ToFloat(value.items[i].value);
        if (!number || i >= numbers.size())
            return Report(value.line, "a placement is position, angles and scale");
        numbers[i] = *number;
    }
    if (value.items.size() == 7) numbers[7] = numbers[8] = numbers[6];  // one scale for all axes
    Transform& transform = object.GetTransform();
    transform.SetLocalPosition({numbers[0], numbers[1], numbers[2]});
    transform.SetLocalAngles({numbers[3], numbers[4], numbers[5]});
    transform.SetLocalScale({numbers[6], numbers[7], numbers[8]});
}

void SceneBuilder::ApplyRectangle(const SceneValue& value, RectTransform& rect) {
    const AnchorWord* const anchors = FindAnchorWord(value);
    if (anchors == nullptr)
        return Report(value.line, "a placement in a canvas begins with a word such as \"center\"");
    std::array<float, 4> numbers{};
    for (size_t i = 1; i < value.items.size(); ++i) {
        const std::optional<float> number = ToFloat(value.items[i].value);
        if (!number || i > numbers.size()) return Report(value.line, "a placement has four numbers at most");
        numbers[i - 1] = *number;
    }

    const bool fillsWidth = anchors->anchorMin.x != anchors->anchorMax.x;
    const bool fillsHeight = anchors->anchorMin.y != anchors->anchorMax.y;
    rect.SetAnchorMin(anchors->anchorMin);
    rect.SetAnchorMax(anchors->anchorMax);
    rect.SetPivot((anchors->anchorMin + anchors->anchorMax) * 0.5f);
    const auto [a, b, c, d] = numbers;
    if (fillsWidth && fillsHeight) {  // insets left, top, right, bottom
        rect.SetOffsetMin({a, d});
        rect.SetOffsetMax({-c, -b});
    } else if (fillsWidth) {  // y, height, left, right
        rect.SetSizeDelta({-c - d, b});
        rect.SetAnchoredPosition({(c - d) * 0.5f, a});
    } else if (fillsHeight) {  // x, width, top, bottom
        rect.SetSizeDelta({b, -c - d});
        rect.SetAnchoredPosition({a, (d - c) * 0.5f});
    } else {
        rect.SetSizeDelta({c, d});
        rect.SetAnchoredPosition({a, b});
    }
}

void SceneBuilder::ApplyFields(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object) {
    for (const SceneItem& item : Expanded(value.items)) {
        if (item.name == "enabled" && type.IsA(Component::StaticType())) {
            static_cast<Component*>(at)->SetEnabled(!item.value.IsWord("false"));
            continue;
        }
        const FieldInfo* const field = type.FindField(item.name);
        if (field == nullptr)
            Report(item.value.line, std::string(type.name) + " has no field \"" + item.name + "\"");
        else
            Assign(item.value, field->type(), field->In(at), object);
    }
}

void SceneBuilder::Assign(const SceneValue& given, const TypeInfo& type, void* at, SceneObject& object) {
    const SceneValue* const style = FindStyle(given);
    const SceneValue& value = style != nullptr ? *style : given;
    switch (type.kind) {
        case TypeKind::Bool:
        case TypeKind::Integer:
        case TypeKind::Float:
        case TypeKind::Enum: return AssignNumber(value, type, at);
        case TypeKind::Text: *static_cast<std::string*>(at) = value.text; return;
        case TypeKind::Record: return AssignRecord(value, type, at, object);
        case TypeKind::List: return AssignList(value, type, at, object);
        case TypeKind::Pointer:
            if (value.IsWord("none")) return type.pointer.reset(at);
            return Assign(value, type.element(), type.pointer.make(at), object);
        case TypeKind::Reference: return AssignReference(value, type, at, object);
        case TypeKind::Event:
            type.event(at)->bindings.clear();  // a template's
            return AssignEvent(value, type, at, object);
    }
}

void SceneBuilder::AssignNumber(const SceneValue& value, const TypeInfo& type, void* at) {
    if (type.kind == TypeKind::Float) {
        const std::optional<float> number = ToFloat(value);
        if (!number) return Report(value.line, "\"" + value.text + "\" is no number");
        if (type.size == sizeof(double))
            *static_cast<double*>(at) = static_cast<double>(*number);
        else
            *static_cast<float*>(at) = *number;
        return;
    }
    if (type.kind == TypeKind::Bool && (value.IsWord("true") || value.IsWord("false"))) {
        *static_cast<bool*>(at) = value.IsWord("true");
        return;
    }
    const EnumMember* const member = type.FindMember(value.text);
    const std::optional<int64_t> number =
        member != nullptr ? member->value : ParseNumber<int64_t>(value.text);
    if (!number || value.bracket != 0)
        return Report(value.line, "\"" + value.text + "\" is no " + std::string(type.name));
    if (!Fits(*number, type)) return Report(value.line, value.text + " does not fit into this field");
    WriteInteger(type, at, type.kind == TypeKind::Bool ? *number != 0 : *number);
}

void SceneBuilder::AssignRecord(const SceneValue& value, const TypeInfo& type, void* at,
                                SceneObject& object) {
    if (const std::optional<Color> color = ToColor(value)) {
        if (&type == &Color32::StaticType()) {
            *static_cast<Color32*>(at) = *color;
            return;
        }
        if (&type == &Color::StaticType()) {
            *static_cast<Color*>(at) = *color;
            return;
        }
    }
    if (value.bracket == 0)
        return Report(value.line, "expected the fields of a " + std::string(type.name) + " in brackets");
    if (value.items.empty() || !value.items[0].name.empty() || value.items[0].value.text.starts_with('$'))
        return ApplyFields(value, type, at, object);

    const std::vector<const FieldInfo*> fields = type.AllFields();
    for (size_t i = 0; i < value.items.size(); ++i) {
        if (i >= fields.size()) return Report(value.line, "too many values for a " + std::string(type.name));
        Assign(value.items[i].value, fields[i]->type(), fields[i]->In(at), object);
    }
}

void SceneBuilder::AssignList(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object) {
    if (value.bracket == 0) return Report(value.line, "expected a list in brackets");
    if (type.list.clear != nullptr) type.list.clear(at);
    for (size_t i = 0; i < value.items.size(); ++i) {
        void* const element = type.list.append != nullptr ? type.list.append(at)
                              : i < type.list.count(at)   ? type.list.at(at, i)
                                                          : nullptr;
        if (element == nullptr) return Report(value.line, "too many values for the list");
        Assign(value.items[i].value, type.element(), element, object);
    }
}

void SceneBuilder::AssignReference(const SceneValue& value, const TypeInfo& type, void* at,
                                   SceneObject& object) {
    if (value.IsWord("none")) {
        type.reference.set(at, nullptr);
        return;
    }
    const TypeInfo& wanted = type.element();
    const bool isAsset = wanted.IsA(Asset::StaticType());
    Object* const target =
        isAsset ? FindAsset(value.text, wanted, source).Get() : FindTarget(value.text, wanted, object);
    if (target == nullptr || !type.reference.set(at, target))
        Report(value.line, "there is no " + std::string(wanted.name) + " \"" + value.text + "\"");
}

void SceneBuilder::AssignEvent(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object) {
    if (value.bracket == '[') {
        for (const SceneItem& item : value.items) AssignEvent(item.value, type, at, object);
        return;
    }
    const size_t colon = value.text.find(':');
    const std::string path = colon == std::string::npos ? "" : value.text.substr(0, colon);
    const std::string call = colon == std::string::npos ? value.text : value.text.substr(colon + 1);
    const size_t dot = call.find('.');
    const TypeInfo* const targetType = FindType(call.substr(0, dot));
    const OperationInfo* const operation = targetType == nullptr || dot == std::string::npos
                                               ? nullptr
                                               : targetType->FindOperation(call.substr(dot + 1));
    if (operation == nullptr)
        return Report(value.line, "there is no operation \"" + call + "\" that scenes can bind");

    SceneBinding binding;
    binding.operation = operation;
    binding.target = FindTarget(path, *targetType, object);
    if (!binding.target) return Report(value.line, "nothing here has a " + std::string(targetType->name));
    const bool fromEvent = !value.items.empty() && value.items[0].value.IsWord("*");
    if ((operation->argument == nullptr) != value.items.empty())
        return Report(value.line, "\"" + call + "\" takes " +
                                      (operation->argument == nullptr ? "no" : "one") + " argument");
    if (fromEvent) {
        if (type.argument == nullptr || &type.argument() != &operation->argument())
            return Report(value.line, "the event's value does not fit \"" + call + "\"");
        binding.argument = SceneBinding::Argument::FromEvent;
    } else if (operation->argument != nullptr) {
        const TypeInfo& argument = operation->argument();
        const std::shared_ptr<void> fixed = detail::MakeSharedValue(argument);
        Assign(value.items[0].value, argument, fixed.get(), object);
        binding.argument = SceneBinding::Argument::Fixed;
        binding.fixed = fixed;
    }
    type.event(at)->bindings.push_back(std::move(binding));
}

// ---- Names ----

const SceneValue* SceneBuilder::FindStyle(const SceneValue& name) const {
    if (name.bracket != 0 || name.quoted || !name.text.starts_with('$')) return nullptr;
    const Ref<SceneStyle> style = FindAsset<SceneStyle>(SceneStyle::fileName, source);
    const SceneValue* const value = style ? style->Find(std::string_view(name.text).substr(1)) : nullptr;
    if (value == nullptr) Report(name.line, "there is no style \"" + name.text + "\"");
    return value;
}

std::vector<SceneItem> SceneBuilder::Expanded(const std::vector<SceneItem>& items) {
    std::vector<SceneItem> result;
    for (const SceneItem& item : items) {
        const SceneValue* const style = item.name.empty() ? FindStyle(item.value) : nullptr;
        if (style != nullptr)
            result.insert(result.end(), style->items.begin(), style->items.end());
        else
            result.push_back(item);
    }
    return result;
}

Object* SceneBuilder::FindTargetBelow(SceneObject& scope, std::string_view path, const TypeInfo& type) const {
    const Ref<SceneObject> at =
        path == "." || scope.name == path ? Ref<SceneObject>(&scope) : scope.FindChild(path);
    if (at) {
        if (&type == &SceneObject::StaticType()) return at.Get();
        for (const Ref<Component>& component : at->GetComponents<Component>())
            if (component->GetType().IsA(type)) return component.Get();
    }
    if (path == ".") return nullptr;
    for (const Ref<SceneObject>& child : scope.GetChildren())
        if (Object* const found = FindTargetBelow(*child, path, type)) return found;
    return nullptr;
}

Object* SceneBuilder::FindTarget(std::string_view path, const TypeInfo& type, SceneObject& from) const {
    Ref<SceneObject> scope(&from);
    while (path.starts_with("../") || path == "..") {
        if (scope) scope = scope->GetParent();
        path = path == ".." ? "." : path.substr(3);
    }
    if (!scope) return nullptr;
    if (path.empty()) {  // the nearest of that type: here or above, else anywhere in the file
        for (Ref<SceneObject> at = scope; at; at = at->GetParent())
            if (Object* const found = FindTargetBelow(*at, ".", type)) return found;
        for (const Ref<SceneObject>& root : roots) {
            if (&type == &SceneObject::StaticType()) return nullptr;
            for (const Ref<Component>& component : root->GetComponentsInChildren<Component>(true))
                if (component->GetType().IsA(type)) return component.Get();
        }
        return nullptr;
    }
    if (path == ".") return FindTargetBelow(*scope, path, type);
    for (Ref<SceneObject> at = scope; at; at = at->GetParent())
        if (Object* const found = FindTargetBelow(*at, path, type)) return found;
    for (const Ref<SceneObject>& root : roots)
        if (Object* const found = FindTargetBelow(*root, path, type)) return found;
    return nullptr;
}

}  // namespace engine
