/*
 * Answers questions about the object tree by walking parent and child pointers, and hands
 * creation, copying and moves between parents or scenes to World. SetActive, SetParent,
 * SurviveSceneLoads and Attach look at the object's state first, because hooks can call back in
 * while it is being switched off or destroyed. An id of 0 marks a destroyed object in these
 * checks. Refused moves and additions are logged and leave the tree as it was, while a refused
 * SetActive is silent.
 */
#include "engine/world/SceneObject.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/ObjectCopier.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "engine/world/World.h"

namespace engine {

DESCRIBE_COMPONENT(SceneObject, Object, FIELDS(name, tag, layer), OPERATIONS(SetActive))

namespace {

std::string Quoted(const SceneObject& object) { return "\"" + object.name + "\""; }

}  // namespace

// ---- Making and copying ----

Ref<SceneObject> SceneObject::Create(std::string name, const Ref<SceneObject>& parent) {
    return World::Create(std::move(name), parent.Get(), World::MainScene(), false);
}

Ref<SceneObject> SceneObject::CreateRectangle(std::string name, const Ref<SceneObject>& parent) {
    return World::Create(std::move(name), parent.Get(), World::MainScene(), true);
}

Ref<SceneObject> SceneObject::CreateIn(Scene& scene, std::string name, bool rectangle) {
    return World::Create(std::move(name), nullptr, scene, rectangle);
}

Ref<SceneObject> SceneObject::Copy(const Ref<SceneObject>& source, const Ref<SceneObject>& parent) {
    // An empty `source` throws EmptyReferenceError at the `*`; an empty `parent` is allowed.
    return World::Copy(*source, parent.Get(), World::MainScene());
}

Ref<SceneObject> SceneObject::CopyInto(Scene& scene, const Ref<SceneObject>& source) {
    return World::Copy(*source, nullptr, scene);
}

// ---- Activity ----

void SceneObject::SetActive(bool active) {
    if (active == activeSelf || (active && switchingOff)) return;
    activeSelf = active;
    // An object being destroyed still stores the flag, but its parent is not told and no activity
    // is updated.
    if (ending || IdOf(this) == 0) return;
    if (parent != nullptr) World::TellChildrenChanged(*parent);
    const bool wasSwitchingOff = switchingOff;
    // Set before UpdateActivity because the hooks run in there: a disable hook that calls
    // SetActive(true) on this object is then turned away at the top. An enable hook may call
    // SetActive(false), and that nested call puts back the value it found.
    switchingOff = !active;
    World::UpdateActivity(*this);
    switchingOff = wasSwitchingOff;
}

Transform& SceneObject::GetTransform() const { return *transform; }

RectTransform& SceneObject::GetRect() const {
    // The cast below is unchecked, so `hasRect` must be true only for a RectTransform.
    if (!hasRect) throw std::logic_error(Quoted(*this) + " has no layout rectangle");
    return static_cast<RectTransform&>(*transform);
}

// ---- Hierarchy ----

void SceneObject::SetParent(const Ref<SceneObject>& newParent, bool keepWorldPlacement) {
    SceneObject* const target = newParent.Get();
    if (IdOf(this) == 0 || closed || (target != nullptr && target->closed)) {
        Log::Error(Quoted(*this) + " cannot move to another parent: one of them is being destroyed");
    } else if (target != nullptr && target->IsChildOf(this)) {
        // Such a move would close a loop, and the walks up through `parent` would not end.
        Log::Error(Quoted(*this) + " cannot be a child of itself or of an object below it");
    } else if (target != parent) {
        // Asking for the present parent does nothing, so the sibling index stays as it is.
        World::SetParent(*this, target, keepWorldPlacement);
    }
}

// `scene` is set for roots only and is gone after destruction, so callers test the id first.
std::vector<SceneObject*>& SceneObject::Siblings() const {
    return parent != nullptr ? parent->children : scene->roots;
}

Ref<SceneObject> SceneObject::GetChild(size_t index) const { return Ref<SceneObject>(children.at(index)); }

// A separate list, so a caller can move or destroy children while going through it.
std::vector<Ref<SceneObject>> SceneObject::GetChildren() const { return {children.begin(), children.end()}; }

size_t SceneObject::GetSiblingIndex() const {
    if (IdOf(this) == 0) return 0;
    const std::vector<SceneObject*>& siblings = Siblings();
    return static_cast<size_t>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
    if (IdOf(this) == 0) return;
    std::vector<SceneObject*>& siblings = Siblings();
    // The object is in its own sibling list, so the size is at least 1 and this cannot wrap
    // around.
    const size_t last = siblings.size() - 1;
    const auto from = siblings.begin() + static_cast<ptrdiff_t>(GetSiblingIndex());
    const auto to = siblings.begin() + static_cast<ptrdiff_t>(std::min(index, last));
    if (from == to) return;
    // Rotating shifts only the objects in between and keeps their order. In A B C D, moving B to
    // index 3 gives A C D B; moving D to index 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (parent != nullptr) World::TellChildrenChanged(*parent);
}

bool SceneObject::IsChildOf(const Ref<SceneObject>& ancestor) const {
    for (const SceneObject* at = this; at != nullptr; at = at->parent)
        if (ancestor == at) return true;
    return false;
}

Ref<SceneObject> SceneObject::FindInSubtree(std::string_view wanted) const {
    Ref<SceneObject> found;
    VisitSubtree(true, [&](const SceneObject& at) {
        if (at.name == wanted) found = const_cast<SceneObject*>(&at);
        return static_cast<bool>(found);
    });
    return found;
}

Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
    for (SceneObject* child : children)
        if (child->name == path) return Ref<SceneObject>(child);
    // The whole path was tried as a name first, so a child whose own name contains a slash is
    // found too.
    const size_t slash = path.find('/');
    if (slash == std::string_view::npos) return nullptr;
    for (SceneObject* child : children) {
        if (child->name != path.substr(0, slash)) continue;
        // A dead end does not stop the search: if two children are called "panel" and only the
        // second has a "list", "panel/list" still finds it.
        if (Ref<SceneObject> found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Scene* SceneObject::GetScene() const {
    const SceneObject* root = this;
    while (root->parent != nullptr) root = root->parent;
    return root->scene;
}

void SceneObject::SurviveSceneLoads() {
    SceneObject* root = this;
    while (root->parent != nullptr) root = root->parent;
    // The root is checked, since it is what moves.
    if (IdOf(root) == 0 || root->closed)
        Log::Error(Quoted(*this) + " cannot survive: it is being destroyed");
    else
        World::MoveToScene(*root, World::Survivors());
}

// ---- Components ----

Ref<Component> SceneObject::AddComponent(const TypeInfo& type) {
    Object* const made = type.create != nullptr ? type.create() : nullptr;
    if (Component* component = dynamic_cast<Component*>(made)) return Ref<Component>(Attach(component));
    // Reached with nullptr when the type has no `create`, which delete ignores, or with an object
    // that is not a Component.
    delete made;
    Log::Error("\"" + std::string(type.name) + "\" is no component that can be added to " + Quoted(*this));
    return nullptr;
}

// Takes ownership either way, so callers must go on with the returned pointer and not their own. A
// layout rectangle is refused like a plain transform, as it derives from Transform.
Component* SceneObject::Attach(Component* component) {
    const char* problem = nullptr;
    if (closed || IdOf(this) == 0) problem = ": it is being destroyed";
    if (dynamic_cast<Transform*>(component) != nullptr) problem = ": it has a transform already";
    if (problem != nullptr) {
        Log::Error("no " + std::string(component->GetType().name) + " can be added to " + Quoted(*this) +
                   problem);
        delete component;
        return nullptr;
    }
    World::Attach(*this, component);
    // In an inactive object the component is attached but not brought to life here.
    if (activeInHierarchy) World::BringToLife(*component);
    return component;
}

}  // namespace engine
