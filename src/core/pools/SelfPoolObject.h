#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/SceneObject.h"

namespace engine {
class Template;
}

// A small pool of copies of templates, apart from ObjectPoolMgr, for whoever keeps it. After a release it
// still hands out copies but takes none back.
class SelfPoolObject {
public:
    SelfPoolObject();
    ~SelfPoolObject();
    SelfPoolObject(const SelfPoolObject&) = delete;

    void Init(const Ref<Template>& _org_prefab);

    // An active copy below `_parent`; empty without a template. `_name` is that of the template: one pool can
    // hold copies of several.
    Ref<SceneObject> Load(const Ref<Template>& _org_prefab, const Ref<SceneObject>& _parent,
                          const std::string& _name);
    Ref<SceneObject> Load(const Ref<SceneObject>& _parent);
    Ref<SceneObject> GetPooledObject(const std::string& _name);
    Ref<SceneObject> GetPooledObject();

    void Unload(const Ref<SceneObject>& _instance);  // ignores what it did not hand out
    void UnloadUsingObjects();
    void Release();

private:
    Ref<SceneObject> MakeCopy();
    Ref<SceneObject> HandOut(const Ref<SceneObject>& instance, const Ref<SceneObject>& parent);
    void PutAway(const Ref<SceneObject>& instance);

    Ref<SceneObject> _selfPoolContainer;
    std::vector<Ref<SceneObject>> _pooledObjectList;
    std::map<uint64_t, Ref<SceneObject>> _usingObjectDic;  // by identity
    Ref<Template> _orgPrefab;
    bool destroyme = false;
};
