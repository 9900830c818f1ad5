#include "engine/scenefile/Draft.h"

#include <algorithm>
#include <string>

#include "engine/Asset.h"
#include "engine/Scene.h"
#include "engine/Transform.h"
#include "engine/scenefile/SceneBuilder.h"

namespace engine {

namespace {

constexpr float columnWidth = 290;
constexpr float columnHeight = 690;
constexpr float gap = 8;
constexpr int32_t deepestParts = 3;
constexpr int32_t listLength = 3;

// How a reference to a widget of the engine is drafted: the text that follows its name, and its children. `@` stands
// for the name. Types that are not here are drafted from their own description.
struct WidgetDraft {
    std::string_view type;
    float height;
    std::string_view line;
    std::string_view children;
};
constexpr std::string_view label = "Label [fill 6 0 6 0] Text(text=\"@\" fontSize=16 alignment=MiddleCenter)\n";
constexpr WidgetDraft widgets[] = {
    {"SceneObject", 28, "Image(color=#2a3550)", label},
    {"Transform", 28, "Image(color=#2a3550)", label},
    {"RectTransform", 28, "Image(color=#2a3550)", label},
    {"Graphic", 28, "Text(text=\"@\" fontSize=18 alignment=MiddleLeft)", ""},
    {"Text", 28, "Text(text=\"@\" fontSize=18 alignment=MiddleLeft)", ""},
    {"Image", 36, "Image(color=#5a6fa0)", label},
    {"RawImage", 36, "RawImage(color=#5a6fa0)", label},
    {"Button", 40, "Image(color=#e09030) Button", label},
    {"Selectable", 40, "Image(color=#e09030) Button", label},
    {"Toggle", 40, "Image(color=#405880) Toggle(mark=Mark)",
     "Mark [left 8 0 20 20] Image(color=#e09030)\nLabel [fill 36 0 6 0] Text(text=\"@\" fontSize=16 alignment=MiddleLeft)\n"},
    {"Slider", 28, "Image(color=#2a3550) Slider(fillRect=Fill)", "Fill [fill] Image(color=#e09030)\n"},
    {"InputField", 40, "Image(color=#101624) InputField(label=Typed placeholder=Hint)",
     "Hint [fill 8 0 8 0] Text(text=\"@\" fontSize=16 alignment=MiddleLeft color=#8090a8)\n"
     "Typed [fill 8 0 8 0] Text(fontSize=16 alignment=MiddleLeft)\n"},
    {"ScrollView", 120, "Image(color=#1a2236) Mask ScrollView(content=Content)", "Content [fillTop 0 200 0 0]\n"},
};

const WidgetDraft* FindWidget(const TypeInfo& type) {
    const auto found = std::find_if(std::begin(widgets), std::end(widgets),
                                    [&type](const WidgetDraft& widget) { return widget.type == type.name; });
    return found == std::end(widgets) ? nullptr : found;
}

struct Block {
    SceneNode node;
    float height;
};

SceneNode Parsed(const std::string& line) {
    std::vector<SceneProblem> problems;
    return ParseSceneText(line, problems).at(0);
}

std::string WithName(std::string_view text, const std::string& name) {
    std::string result;
    for (const char c : text)
        if (c == '@')
            result += name;
        else
            result += c;
    return result;
}

SceneItem Word(std::string name, std::string text) {
    SceneItem item;
    item.name = std::move(name);
    item.value.text = std::move(text);
    return item;
}

SceneItem Placement(const std::string& hold, std::initializer_list<float> numbers) {
    SceneItem item;
    item.value.bracket = '[';
    item.value.items.push_back(Word("", hold));
    for (const float number : numbers) item.value.items.push_back(Word("", std::to_string(static_cast<int32_t>(number))));
    return item;
}

// Puts the blocks below each other and answers the height of the tallest column. The outermost panel, whose height is
// that of the screen, has as many columns as it needs; the parts in it have one.
float Arrange(std::vector<Block>& blocks, bool isOutermost, std::vector<SceneNode>& into) {
    constexpr float top = 30;
    float x = gap;
    float y = top;
    float tallest = y;
    for (Block& block : blocks) {
        if (isOutermost && y > top && y + block.height > columnHeight) {
            x += columnWidth + gap;
            y = top;
        }
        block.node.items.insert(block.node.items.begin(),
                                isOutermost ? Placement("topLeft", {x, -y, columnWidth, block.height})
                                            : Placement("fillTop", {-y, block.height, gap, gap}));
        y += block.height + gap;
        tallest = std::max(tallest, y);
        into.push_back(std::move(block.node));
    }
    return tallest;
}

// The class itself, or the first that can stand for it.
const TypeInfo* FindConcrete(const TypeInfo& type) {
    if (type.create != nullptr) return &type;
    for (const TypeInfo* other : AllTypes())
        if (other->create != nullptr && other->IsA(type)) return other;
    return nullptr;
}

Block DraftComponent(const std::string& name, const TypeInfo& type, int32_t depth);

Block DraftReference(const std::string& name, const TypeInfo& type, int32_t depth) {
    if (const WidgetDraft* widget = FindWidget(type)) {
        Block block{Parsed(name + " " + WithName(widget->line, name)), widget->height};
        std::vector<SceneProblem> problems;
        block.node.children = ParseSceneText(WithName(widget->children, name), problems);
        return block;
    }
    const TypeInfo* const concrete = FindConcrete(type);
    if (concrete == nullptr || depth >= deepestParts) return {Parsed(name), 28};
    return DraftComponent(name, *concrete, depth + 1);
}

// `clicked=Type.Operation`, with the type's first value for an argument.
Block DraftOperation(const TypeInfo& type, const OperationInfo& operation) {
    std::string call = std::string(type.name) + "." + std::string(operation.name);
    if (operation.argument != nullptr) {
        const TypeInfo& argument = operation.argument();
        switch (argument.kind) {
            case TypeKind::Bool: call += "(true)"; break;
            case TypeKind::Enum: call += "(" + std::string(argument.members.front().name) + ")"; break;
            case TypeKind::Text: call += "(\"\")"; break;
            case TypeKind::Record:
            case TypeKind::List: call += "([])"; break;
            case TypeKind::Reference: call += "(none)"; break;
            default: call += "(0)";
        }
    }
    const std::string name = "Call" + std::string(operation.name);
    Block block{Parsed(name + " Image(color=#7a4a20) Button(clicked=" + call + ")"), 40};
    block.node.children.push_back(Parsed(WithName(label, std::string(operation.name))));
    return block;
}

Block DraftComponent(const std::string& name, const TypeInfo& type, int32_t depth) {
    Block block{Parsed(name + " Image(color=#1a223680)"), 0};
    SceneItem component = Word("", std::string(type.name));
    component.value.bracket = '(';
    std::vector<Block> parts;
    const auto add = [&](const std::string& part, const TypeInfo& target) {
        parts.push_back(DraftReference(part, target, depth));
        return Word("", part);
    };
    for (const FieldInfo* field : type.AllFields()) {
        const TypeInfo& fieldType = field->type();
        const bool isList = fieldType.kind == TypeKind::List;
        const TypeInfo& reference = isList ? fieldType.element() : fieldType;
        if (reference.kind != TypeKind::Reference || reference.element().IsA(Asset::StaticType())) continue;
        const std::string part(field->name);
        SceneItem value = Word(part, part);
        if (isList) {
            value.value = {};
            value.value.bracket = '[';
            const int32_t count = fieldType.list.append != nullptr
                                      ? listLength
                                      : static_cast<int32_t>(fieldType.list.count(nullptr));
            for (int32_t i = 1; i <= count; ++i)
                value.value.items.push_back(add(part + std::to_string(i), reference.element()));
        } else {
            add(part, reference.element());
        }
        component.value.items.push_back(std::move(value));
    }
    for (const TypeInfo* at = &type; at != nullptr; at = at->base)
        for (const OperationInfo& operation : at->operations) parts.push_back(DraftOperation(*at, operation));

    if (component.value.items.empty()) component.value.bracket = 0;
    block.node.items.push_back(std::move(component));
    block.node.children.push_back(
        Parsed("Caption [fillTop -4 22 8 8] Text(text=\"" + name + "\" fontSize=14 color=#8090a8)"));
    block.height = Arrange(parts, depth == 0, block.node.children);
    return block;
}

}  // namespace

std::vector<SceneNode> DraftScene(const TypeInfo& component) {
    Block block = DraftComponent(std::string(component.name), component, 0);
    block.node.items.insert(block.node.items.begin(), Placement("fill", {}));
    SceneNode sheet = Parsed("Sheet [fill] Canvas");
    sheet.children.push_back(std::move(block.node));
    return {sheet};
}

Ref<Component> MakeDraft(const TypeInfo& component, const Ref<SceneObject>& parent) {
    SceneBuilder builder("draft of " + std::string(component.name), nullptr);
    const Ref<SceneObject> built = builder.Build(DraftScene(component)[0].children, Scenes::Shelf()).at(0);
    const Ref<SceneObject> copy = SceneObject::Copy(built, parent);
    DestroyNow(built);
    for (const Ref<Component>& made : copy->GetComponents<Component>())
        if (&made->GetType() == &component) return made;
    return nullptr;
}

}  // namespace engine
