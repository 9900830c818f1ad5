#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/world/Component.h"

namespace engine {

class Scene;

// A node of the scene tree: a name, flags, ordered children (later ones draw on top), a placement and
// components. Activity has two readings: the object's own flag, and whether it is active in the hierarchy.
class SceneObject final : public Object {
    DESCRIBED_OBJECT
public:
    // Stands in the main scene unless a parent is given. `rectangle` gives it a layout rectangle in place of
    // a plain transform, as everything inside a canvas needs.
    static Ref<SceneObject> Create(std::string name, const Ref<SceneObject>& parent = nullptr);
    static Ref<SceneObject> CreateRectangle(std::string name, const Ref<SceneObject>& parent = nullptr);
    // A root in a given scene: for what builds scenes and templates. As long as the scene is not live, nothing
    // in it is active and no hook runs.
    static Ref<SceneObject> CreateIn(Scene& scene, std::string name, bool rectangle = false);

    // Copies the subtree with its described fields and scene bindings, not its run-time state. References
    // inside the subtree point into the copy. The copy is called source + "(Clone)" and is active if the
    // source is. It keeps the source's local placement under the new parent.
    static Ref<SceneObject> Copy(const Ref<SceneObject>& source, const Ref<SceneObject>& parent = nullptr);
    static Ref<SceneObject> CopyInto(Scene& scene, const Ref<SceneObject>& source);

    std::string name;
    std::string tag;
    int32_t layer = 0;

    // Runs the hooks of the whole subtree inside the call; an equal write does nothing. An object cannot
    // activate itself inside the disable hooks of its own deactivation.
    void SetActive(bool active);
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return activeInHierarchy; }

    Transform& GetTransform() const;
    RectTransform& GetRect() const;  // throws when there is none
    bool HasRect() const { return hasRect; }

    // ---- Hierarchy ----

    Ref<SceneObject> GetParent() const { return Ref<SceneObject>(parent); }
    // nullptr makes it a root. Keeps the world placement, or the local values.
    void SetParent(const Ref<SceneObject>& newParent, bool keepWorldPlacement = true);
    size_t GetChildCount() const { return children.size(); }
    Ref<SceneObject> GetChild(size_t index) const;  // throws out of range
    std::vector<Ref<SceneObject>> GetChildren() const;
    size_t GetSiblingIndex() const;
    void SetSiblingIndex(size_t index);  // beyond the end: last
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(SIZE_MAX); }
    bool IsChildOf(const Ref<SceneObject>& ancestor) const;  // of itself too
    // By exact name, or by a path "panel/list/row"; inactive ones count. Empty when there is none.
    Ref<SceneObject> FindChild(std::string_view path) const;
    // The first of that name at any depth, in hierarchy order; itself and inactive ones count.
    Ref<SceneObject> FindInSubtree(std::string_view wanted) const;

    // The scene of the root. Survivors have one of their own, which counts as loaded in every search.
    Scene* GetScene() const;  // nullptr once destroyed
    // Keeps the object's root, with all below it, through scene loads.
    void SurviveSceneLoads();

    // ---- Components ----

    // The create and enable hooks run inside the call if the object is active.
    template <class T> Ref<T> AddComponent() { return Ref<T>(static_cast<T*>(Attach(new T()))); }
    Ref<Component> AddComponent(const TypeInfo& type);

    // By base class too; of several the first. Searches include the object itself.
    template <class T> Ref<T> GetComponent() const;
    template <class T> std::vector<Ref<T>> GetComponents() const;
    template <class T> Ref<T> GetComponentInParents() const;  // the nearest
    template <class T> Ref<T> GetOutermostComponentInParents() const;
    template <class T> Ref<T> GetComponentInChildren(bool includeInactive = false) const;
    template <class T> std::vector<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const;

private:
    friend class Component;
    friend class ObjectCopier;
    friend class World;

    SceneObject() = default;
    Component* Attach(Component* component);  // nullptr when it cannot be attached; it is then deleted
    std::vector<SceneObject*>& Siblings() const;
    template <class Visit> bool VisitSubtree(bool includeInactive, const Visit& visit) const;

    SceneObject* parent = nullptr;
    Scene* scene = nullptr;  // of roots only
    Transform* transform = nullptr;
    std::vector<SceneObject*> children;  // owned
    std::vector<Component*> components;  // owned; the transform comes first
    bool hasRect = false;                // the transform is a layout rectangle
    bool activeSelf = true;
    bool activeInHierarchy = false;
    bool switchingOff = false;  // inside SetActive(false) of this object
    bool ending = false;        // being destroyed: inactive for good
    bool closed = false;        // its destroy hooks have begun: nothing comes or goes any more
};

template <class T> Ref<T> SceneObject::GetComponent() const {
    for (Component* component : components)
        if (T* found = dynamic_cast<T*>(component); found != nullptr && Object::IdOf(found) != 0)
            return Ref<T>(found);
    return nullptr;
}

template <class T> std::vector<Ref<T>> SceneObject::GetComponents() const {
    std::vector<Ref<T>> result;
    for (Component* component : components)
        if (T* found = dynamic_cast<T*>(component); found != nullptr && Object::IdOf(found) != 0)
            result.emplace_back(found);
    return result;
}

template <class T> Ref<T> SceneObject::GetComponentInParents() const {
    for (const SceneObject* at = this; at != nullptr; at = at->parent)
        if (Ref<T> found = at->GetComponent<T>()) return found;
    return nullptr;
}

template <class T> Ref<T> SceneObject::GetOutermostComponentInParents() const {
    Ref<T> result;
    for (const SceneObject* at = this; at != nullptr; at = at->parent)
        if (Ref<T> found = at->GetComponent<T>()) result = found;
    return result;
}

// In hierarchy order, until `visit` answers true.
template <class Visit> bool SceneObject::VisitSubtree(bool includeInactive, const Visit& visit) const {
    if (!includeInactive && !activeInHierarchy) return false;
    if (visit(*this)) return true;
    for (const SceneObject* child : children)
        if (child->VisitSubtree(includeInactive, visit)) return true;
    return false;
}

template <class T> Ref<T> SceneObject::GetComponentInChildren(bool includeInactive) const {
    Ref<T> result;
    VisitSubtree(includeInactive, [&](const SceneObject& at) {
        result = at.GetComponent<T>();
        return static_cast<bool>(result);
    });
    return result;
}

template <class T> std::vector<Ref<T>> SceneObject::GetComponentsInChildren(bool includeInactive) const {
    std::vector<Ref<T>> result;
    VisitSubtree(includeInactive, [&](const SceneObject& at) {
        for (const Ref<T>& found : at.GetComponents<T>()) result.push_back(found);
        return false;
    });
    return result;
}

inline Ref<SceneObject> Component::GetObject() const { return Ref<SceneObject>(object); }

template <class T> Ref<T> Component::GetComponent() const { return GetObject()->GetComponent<T>(); }

}  // namespace engine
