#include "engine/pilot/ScreenReader.h"

#include <algorithm>

#include "engine/math/Rect.h"
#include "engine/platform/Device.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/Camera.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"

namespace engine {

namespace {

Rect ScreenArea() {
    return {0, 0, static_cast<float>(Device::Get().screenWidth),
            static_cast<float>(Device::Get().screenHeight)};
}

Rect Overlap(const Rect& a, const Rect& b) {
    const Vector2 min(std::max(a.XMin(), b.XMin()), std::max(a.YMin(), b.YMin()));
    const Vector2 max(std::min(a.XMax(), b.XMax()), std::min(a.YMax(), b.YMax()));
    return Rect::FromMinMax(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

bool IsEmpty(const Rect& area) { return area.width <= 0 || area.height <= 0; }

// The part of it that shows; empty when the object is in no canvas that is drawn.
Rect VisibleArea(const SceneObject& object) {
    const Ref<Canvas> canvas = object.GetComponentInParents<Canvas>();
    if (!object.IsActive() || !object.HasRect() || !canvas || !canvas->IsActiveAndEnabled()) return {};
    const Ref<Camera> camera = canvas->GetDrawingCamera();
    if (camera && !camera->IsActiveAndEnabled()) return {};
    Rect area = Overlap(ScreenArea(), object.GetRect().GetAreaOnScreen(camera));
    for (Ref<SceneObject> at = object.GetParent(); at; at = at->GetParent()) {
        const Ref<Mask> mask = at->GetComponent<Mask>();
        if (mask && mask->IsEnabled()) area = Overlap(area, at->GetRect().GetAreaOnScreen(camera));
    }
    return area;
}

float AlphaOfGroups(const SceneObject& object) {
    float alpha = 1;
    for (const SceneObject* at = &object; at != nullptr; at = at->GetParent().Get()) {
        const Ref<CanvasGroup> group = at->GetComponent<CanvasGroup>();
        if (!group || !group->IsEnabled()) continue;
        alpha *= group->GetAlpha();
        if (group->IgnoresParentGroups()) break;
    }
    return alpha;
}

template <class Visit> void VisitActive(const Visit& visit) {
    for (const Scene* scene : Scenes::Loaded())
        for (const Ref<SceneObject>& root : scene->GetRoots())
            for (const Ref<Transform>& each : root->GetComponentsInChildren<Transform>())
                visit(each->GetObject());
}

bool EndsWithPath(const SceneObject& object, std::string_view path) {
    const std::string& name = object.name;
    if (path == name) return true;
    const Ref<SceneObject> parent = object.GetParent();
    return parent && path.size() > name.size() + 1 && path.ends_with(name) &&
           path[path.size() - name.size() - 1] == '/' &&
           EndsWithPath(*parent, path.substr(0, path.size() - name.size() - 1));
}

// ---- Touching ----

// The object that would answer a touch: the nearest with a component that handles any.
Ref<SceneObject> FindHandler(Ref<SceneObject> object) {
    for (; object; object = object->GetParent()) {
        for (const Ref<Component>& component : object->GetComponents<Component>()) {
            Component* raw = component.Get();
            if (!component->IsEnabled()) continue;
            if (dynamic_cast<PointerClickHandler*>(raw) != nullptr ||
                dynamic_cast<PointerDownHandler*>(raw) != nullptr ||
                dynamic_cast<DragHandler*>(raw) != nullptr)
                return object;
        }
    }
    return nullptr;
}

// Empty when a touch at that point reaches the target.
std::string FindObstacle(const Ref<SceneObject>& target, Vector2 point) {
    const Ref<InputSystem> input = InputSystem::Current();
    if (!input) return "there is no input system";
    if (!input->CanPress(point)) return "nobody can have seen it yet";
    const std::vector<Ref<SceneObject>> hits = input->HitAll(point);
    if (!target->HasRect()) return hits.empty() ? "" : "\"" + hits.front()->name + "\" covers it";
    if (hits.empty()) return "it takes no touches";
    const Ref<SceneObject> handler = FindHandler(hits.front());
    if (!handler || !(target->IsChildOf(handler) || handler->IsChildOf(target)))
        return hits.front()->IsChildOf(target) ? "it takes no touches"
                                               : "\"" + hits.front()->name + "\" covers it";
    const Ref<Selectable> control = handler->GetComponent<Selectable>();
    return !control || control->CanInteract() ? "" : "it is switched off";
}

ScreenReader::TouchPoint FindTouchPointInWorld(const Ref<SceneObject>& target) {
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera) return {std::nullopt, "there is no main camera"};
    const Ref<BoxCollider> collider = target->GetComponentInChildren<BoxCollider>();
    const Vector3 center =
        collider ? collider->GetWorldBounds().center : target->GetTransform().GetPosition();
    const Vector3 point = camera->WorldToScreenPoint(center);
    const Vector2 position(point.x, point.y);
    if (point.z <= 0 || !ScreenArea().Contains(position))
        return {std::nullopt, "it lies outside of the screen"};
    const std::string obstacle = FindObstacle(target, position);
    if (!obstacle.empty()) return {std::nullopt, obstacle};
    return {position, ""};
}

// ---- Describing ----

struct Node {
    std::string name;
    std::string content;
    std::vector<Node> children;
};

std::string Quote(const std::string& text) { return "\"" + Replaced(text, "\n", "\\n") + "\""; }

std::string DescribeControl(const Selectable& control) {
    std::string kind = "button";
    if (const auto* toggle = dynamic_cast<const Toggle*>(&control))
        kind = toggle->IsOn() ? "toggle, on" : "toggle, off";
    if (const auto* slider = dynamic_cast<const Slider*>(&control))
        kind = "slider at " + FormatNumber(slider->GetValue());
    if (const auto* field = dynamic_cast<const InputField*>(&control))
        kind = "input " + Quote(field->GetText());
    return "(" + kind + (control.CanInteract() ? ")" : ", disabled)");
}

std::string DescribeOwn(const SceneObject& object) {
    if (const Ref<Selectable> control = object.GetComponent<Selectable>(); control && control->IsEnabled())
        if (!IsEmpty(VisibleArea(object))) return DescribeControl(*control);
    if (const Ref<Text> text = object.GetComponent<Text>(); text && ScreenReader::IsVisible(*text))
        if (const std::string visible = text->GetVisibleText(); !visible.empty()) return Quote(visible);
    return "";
}

std::optional<Node> Read(const SceneObject& object) {
    if (!object.IsActive()) return std::nullopt;
    Node node{object.name, DescribeOwn(object), {}};
    for (const Ref<SceneObject>& child : object.GetChildren())
        if (std::optional<Node> below = Read(*child)) node.children.push_back(std::move(*below));
    if (node.content.empty() && node.children.empty()) return std::nullopt;
    if (node.children.size() != 1) return node;

    // Containers share a line with what they contain, controls with their label.
    Node only = std::move(node.children.front());
    if (node.content.empty()) {
        only.name = node.name + "/" + only.name;
        return only;
    }
    if (only.children.empty())
        node = {node.name, node.content + " " + only.content, {}};
    else
        node.children.front() = std::move(only);
    return node;
}

void Write(const Node& node, size_t depth, std::string& into) {
    into += std::string(depth * 2, ' ') + node.name + (node.content.empty() ? "" : " " + node.content) + "\n";
    for (const Node& child : node.children) Write(child, depth + 1, into);
}

}  // namespace

bool ScreenReader::IsVisible(const Graphic& graphic) {
    if (!graphic.IsActiveAndEnabled() || IsEmpty(VisibleArea(*graphic.GetObject()))) return false;
    return graphic.GetColor().a * graphic.GetRendererAlpha() * AlphaOfGroups(*graphic.GetObject()) > 0.01f;
}

std::vector<Ref<SceneObject>> ScreenReader::FindTexts(std::string_view part) {
    std::vector<Ref<SceneObject>> whole;
    std::vector<Ref<SceneObject>> partly;
    for (const Ref<Text>& text : Scenes::FindComponents<Text>()) {
        const std::string visible = text->GetVisibleText();
        if (visible.find(part) == std::string::npos || !IsVisible(*text)) continue;
        (visible == part ? whole : partly).push_back(text->GetObject());
    }
    whole.insert(whole.end(), partly.begin(), partly.end());
    return whole;
}

std::vector<Ref<SceneObject>> ScreenReader::FindObjects(std::string_view nameOrPath) {
    std::vector<Ref<SceneObject>> result;
    VisitActive([&](const Ref<SceneObject>& object) {
        if (EndsWithPath(*object, nameOrPath)) result.push_back(object);
    });
    return result;
}

std::vector<Ref<SceneObject>> ScreenReader::FindComponents(std::string_view typeName) {
    std::vector<Ref<SceneObject>> result;
    const TypeInfo* type = FindType(typeName);
    if (type == nullptr) return result;
    for (const Ref<Component>& component : Scenes::FindComponents<Component>())
        if (component->IsEnabled() && component->GetType().IsA(*type))
            result.push_back(component->GetObject());
    return result;
}

ScreenReader::TouchPoint ScreenReader::FindTouchPoint(const Ref<SceneObject>& target) {
    if (!target->HasRect()) return FindTouchPointInWorld(target);
    const Rect area = VisibleArea(*target);
    if (IsEmpty(area)) return {std::nullopt, "it lies outside of what is shown"};
    // The middle if possible, else wherever something that covers it leaves room.
    TouchPoint result;
    for (const Vector2 part : {Vector2(0.5f, 0.5f), Vector2(0.1f, 0.5f), Vector2(0.9f, 0.5f),
                               Vector2(0.5f, 0.1f), Vector2(0.5f, 0.9f)}) {
        const Vector2 point(area.x + area.width * part.x, area.y + area.height * part.y);
        const std::string obstacle = FindObstacle(target, point);
        if (obstacle.empty()) return {point, ""};
        if (result.obstacle.empty()) result.obstacle = obstacle;
    }
    return result;
}

std::string ScreenReader::Describe() {
    std::string result;
    for (const Scene* scene : Scenes::Loaded()) {
        const std::vector<Ref<SceneObject>> roots = scene->GetRoots();
        if (roots.empty()) continue;
        result += scene->GetName().empty() ? "Scene without a name\n" : "Scene " + scene->GetName() + "\n";
        for (const Ref<SceneObject>& root : roots)
            if (const std::optional<Node> node = Read(*root)) Write(*node, 1, result);
    }
    return result;
}

}  // namespace engine
