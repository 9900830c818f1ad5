#include "WindowDraft.h"

#include <algorithm>

#include "engine/assets/Asset.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/world/Scene.h"
#include "ui/lists/ScrollContent.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/MainWindowScene.h"
#include "ui/windows/SubWindow.h"
#include "ui/windows/SubWindowScene.h"

namespace {

constexpr float columnWidth = 288;
constexpr float gap = 8;
constexpr float lineHeight = 30;
constexpr float buttonHeight = 56;
constexpr float sharedHeight = 96;  // of templates that somebody else made
constexpr int32_t listLength = 3;

// `@` stands for the name of the part.
struct Widget {
    std::string_view type;
    std::string_view source;  // a template
    std::string_view words;
    float height;
    std::string_view below;
};
constexpr std::string_view label = "~Label Text(text=@)\n";
constexpr std::string_view caption = "Caption [fill 8 0 8 0] Text($small text=@)\n";
constexpr Widget widgets[] = {
    {"SceneObject", "", "Image($row hitTarget=false)", lineHeight, caption},
    {"Transform", "", "Image($row hitTarget=false)", lineHeight, caption},
    {"RectTransform", "", "Image($row hitTarget=false)", lineHeight, caption},
    {"Graphic", "", "Text($label text=@)", lineHeight, ""},
    {"Text", "", "Text($label text=@)", lineHeight, ""},
    {"LocalizeString", "", "Text($label text=@) LocalizeString", lineHeight, ""},
    {"Image", "", "Image(sprite=interface/gem.png keepsAspect=true hitTarget=false)", 44, ""},
    {"Button", "interface/ButtonDark", "", buttonHeight, label},
    {"Selectable", "interface/ButtonDark", "", buttonHeight, label},
    {"Toggle", "interface/Check", "", 48, label},
    {"Slider", "interface/Slider", "", 40, ""},
    {"InputField", "interface/Field", "", buttonHeight, "~Hint Text(text=@)\n"},
    {"ScrollView", "", "Image($inset) Mask ScrollView(content=Content)", 160,
     "Content [fillTop 0 200 0 0]\n"},
};

std::string WithName(std::string_view text, const std::string& name) {
    std::string result;
    for (const char letter : text) result += letter == '@' ? name : std::string(1, letter);
    return result;
}

std::string Indented(std::string_view lines, const std::string& indent) {
    std::string result;
    for (const char letter : lines) {
        if (result.empty() || result.back() == '\n') result += indent;
        result += letter;
    }
    return result;
}

std::string Whole(float number) { return std::to_string(static_cast<int32_t>(number)); }

// The class itself, or the first that can stand for it.
const TypeInfo* FindConcrete(const TypeInfo& type) {
    if (type.create != nullptr) return &type;
    for (const TypeInfo* other : AllTypes())
        if (other->create != nullptr && other->IsA(type)) return other;
    return nullptr;
}

// What a field refers to, alone or in a list; nullptr when it is no part of a scene.
const TypeInfo* PartTypeOf(const FieldInfo& field) {
    const TypeInfo& reference = field.type().kind == TypeKind::List ? field.type().element() : field.type();
    const bool isPart =
        reference.kind == TypeKind::Reference && !reference.element().IsA(Asset::StaticType());
    return isPart ? &reference.element() : nullptr;
}

// Some things only an object of the class can tell. No hook of it runs.
template <class T, class Ask> std::string AskOne(const TypeInfo& type, const Ask& ask) {
    const Ref<SceneObject> object = SceneObject::CreateIn(Scenes::Shelf(), std::string(), true);
    const std::string answer = ask(*RefCast<T>(object->AddComponent(type)));
    DestroyNow(object);
    return answer;
}

// "_BtnBuy", "buyButton" and "OnClickBuy" all mean "buy".
std::string Meaning(std::string_view name) {
    std::string text = ToLower(name.substr(name.starts_with("On") ? 2 : 0));
    for (const std::string_view word : {"_", "click", "button", "btn", "toggle", "changed", "change"})
        text = Replaced(text, word, "");
    return text;
}

std::string FirstValueOf(const TypeInfo& type) {
    switch (type.kind) {
        case TypeKind::Bool: return "true";
        case TypeKind::Enum: return std::string(type.members.front().name);
        case TypeKind::Text: return "\"\"";
        case TypeKind::Record:
        case TypeKind::List: return "[]";
        case TypeKind::Reference: return "none";
        default: return "0";
    }
}

std::string WithFields(const TypeInfo& type, const std::string& fields) {
    return std::string(type.name) + (fields.empty() ? "" : "(" + fields.substr(1) + ")");
}

}  // namespace

WindowDraft::WindowDraft(const TypeInfo& component, std::set<std::string> templates)
    : templates(std::move(templates)) {
    if (component.IsA(WindowUI::StaticType()))
        DraftWindow(component);
    else
        DraftTemplate(component);
}

void WindowDraft::DraftWindow(const TypeInfo& type) {
    const std::string name(type.name);
    const bool isPopup = !type.IsA(MainWindow::StaticType());
    std::string scene;
    if (!isPopup)
        scene = AskOne<MainWindow>(
            type, [](MainWindow& one) { return MainWindowScene::GetSceneName(one.winType()); });
    else if (type.IsA(SubWindow::StaticType()))
        scene = AskOne<SubWindow>(type,
                                  [](SubWindow& one) { return SubWindowScene::GetSceneName(one.winType()); });

    const Body body = DraftBody(type);
    std::string text = "Sheet [fill] Canvas\n  " + name + " : interface/" + (isPopup ? "Popup" : "Window") +
                       " [fill] " + WithFields(type, body.fields) + "\n";
    if (isPopup)
        text += "    ~Panel [center 0 0 960 620]\n      ~Title Text(text=" + name + ")\n" +
                Arrange(body.parts, 880, 490, "      ");
    else
        text += "    ~Head/Title Text(text=" + name + ")\n" + Arrange(body.parts, 1200, 596, "    ");
    files[(scene.empty() ? name : scene) + ".scene"] = text;
}

float WindowDraft::DraftTemplate(const TypeInfo& type) {
    constexpr float tallest = 240;
    const std::string name(type.name);
    if (templates.contains(name)) return sharedHeight;
    if (const auto [known, isNew] = heights.emplace(name, 0); !isNew) return known->second;

    const Body body = DraftBody(type);
    float height = gap;
    for (const Part& part : body.parts) height += part.height + gap;
    height = std::clamp(height, buttonHeight, tallest);
    files[name + ".object"] = name + " [topLeft 0 0 " + Whole(columnWidth) + " " + Whole(height) +
                              "] Image($row) " + WithFields(type, body.fields) + "\n" +
                              Arrange(body.parts, columnWidth - 2 * gap, height - 2 * gap, "  ");
    return heights[name] = height;
}

WindowDraft::Body WindowDraft::DraftBody(const TypeInfo& type) {
    Body body;
    for (const FieldInfo* field : type.AllFields()) {
        const TypeInfo* const partType = PartTypeOf(*field);
        if (partType == nullptr) continue;
        const std::string name(field->name);
        if (name == "closeBtn" && partType->name == "CloseUI" && type.IsA(WindowUI::StaticType())) {
            body.fields += " closeBtn=Close";  // of the frame
        } else if (field->type().kind != TypeKind::List) {
            body.parts.push_back(DraftPart(name, *partType));
        } else {
            const ListOperations& list = field->type().list;
            const size_t count = list.append != nullptr ? listLength : list.count(nullptr);
            std::string names;
            for (size_t i = 1; i <= count; ++i) {
                body.parts.push_back(DraftPart(name + std::to_string(i), *partType));
                names += (i == 1 ? "" : " ") + name + std::to_string(i);
            }
            body.fields += " " + name + "=[" + names + "]";
        }
    }
    BindOperations(type, body.parts);
    std::erase_if(body.parts, [](const Part& part) { return part.height == 0; });
    return body;
}

// Without a height where nothing can stand for it: an abstract class, or one that would contain itself.
WindowDraft::Part WindowDraft::DraftPart(const std::string& name, const TypeInfo& wanted) {
    if (const auto* widget = std::ranges::find(widgets, wanted.name, &Widget::type);
        widget != std::end(widgets))
        return {widget->source.empty() ? name : name + " : " + std::string(widget->source),
                WithName(widget->words, name), widget->height, WithName(widget->below, name)};

    const TypeInfo* const type = FindConcrete(wanted);
    if (type == nullptr) return {name, "", 0};
    if (type->IsA(ScrollContent<>::StaticType())) return DraftList(name, *type);
    const std::string typeName(type->name);
    const auto isPart = [](const FieldInfo* field) { return PartTypeOf(*field) != nullptr; };
    if (!templates.contains(typeName) && std::ranges::none_of(type->AllFields(), isPart))
        return {name, typeName, lineHeight, WithName(caption, name)};
    return {name + " : " + typeName, "", DraftTemplate(*type)};
}

WindowDraft::Part WindowDraft::DraftList(const std::string& name, const TypeInfo& type) {
    const std::string cell = AskOne<ScrollContent<>>(
        type, [](ScrollContent<>& list) { return std::string(list.ComponentName()); });
    const float height = DraftTemplate(*FindConcrete(*FindType(cell)));
    return {name,
            "Image($inset) Mask ScrollView(content=Content) " + std::string(type.name) + "(scrollRect=.)",
            320, "Content [fillTop 0 " + Whole(height) + " 0 0]\n  itemPrefab : " + cell + "\n"};
}

// An operation goes to the button or toggle of its meaning, or gets a button of its own.
void WindowDraft::BindOperations(const TypeInfo& type, std::vector<Part>& parts) {
    for (const TypeInfo* at = &type; at != nullptr; at = at->base) {
        for (const OperationInfo& operation : at->operations) {
            const std::string call = std::string(at->name) + "." + std::string(operation.name);
            const auto findFree = [&](std::string_view source) {
                return std::ranges::find_if(parts, [&](const Part& part) {
                    return part.name.ends_with(source) && part.words.empty() &&
                           Meaning(part.name.substr(0, part.name.find(' '))) == Meaning(operation.name);
                });
            };
            const bool takesSwitch =
                operation.argument != nullptr && operation.argument().kind == TypeKind::Bool;
            if (const auto toggle = findFree("interface/Check"); takesSwitch && toggle != parts.end()) {
                toggle->words = "Toggle(changed=" + call + "(*))";
                continue;
            }
            const std::string argument =
                operation.argument ? "(" + FirstValueOf(operation.argument()) + ")" : "";
            const std::string click = "Button(clicked=" + call + argument + ")";
            if (const auto button = findFree("interface/ButtonDark"); button != parts.end())
                button->words = click;
            else
                parts.push_back({std::string(operation.name) + " : interface/ButtonDark", click, buttonHeight,
                                 WithName(label, std::string(operation.name))});
        }
    }
}

// In columns, on a page that is scaled down as far as it takes to hold them all. The page keeps the same distance
// to the sides and to the lower edge of its parent.
std::string WindowDraft::Arrange(const std::vector<Part>& parts, float width, float height,
                                 const std::string& indent) {
    if (parts.empty()) return "";
    const bool isEntry = width < columnWidth;
    const float partWidth = std::min(columnWidth, width);
    for (int32_t percent = 100;; percent -= percent > 10 ? 5 : 1) {
        const float scale = static_cast<float>(percent) / 100;
        std::string lines;
        float x = 0;
        float y = 0;
        bool fits = true;
        for (const Part& part : parts) {
            if (y > 0 && y + part.height > height / scale) {
                x += partWidth + gap;
                y = 0;
            }
            fits = fits && x + partWidth <= width / scale && part.height <= height / scale;
            lines += part.name + " [topLeft " + Whole(x) + " " + Whole(-y) + " " + Whole(partWidth) + " " +
                     Whole(part.height) + "]" + (part.words.empty() ? "" : " ") + part.words + "\n" +
                     Indented(part.below, "  ");
            y += part.height + gap;
        }
        if (!fits && percent > 1) continue;
        const std::string factor = FormatFloat(scale);
        const std::string scaled =
            percent == 100 ? "" : " RectTransform(scale=(" + factor + " " + factor + " 1))";
        return indent + "Page [bottom 0 " + Whole(isEntry ? gap : 28) + " " + Whole(width / scale) + " " +
               Whole(height / scale) + "]" + scaled + "\n" + Indented(lines, indent + "  ");
    }
}
