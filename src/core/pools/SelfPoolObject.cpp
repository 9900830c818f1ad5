#include "core/pools/SelfPoolObject.h"

#include "core/pools/SelfPoolMgr.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"

SelfPoolObject::SelfPoolObject() { SelfPoolMgr::Add(this); }
SelfPoolObject::~SelfPoolObject() { SelfPoolMgr::Remove(this); }

void SelfPoolObject::Init(const Ref<Template>& _org_prefab) { _orgPrefab = _org_prefab; }

Ref<SceneObject> SelfPoolObject::Load(const Ref<Template>& _org_prefab, const Ref<SceneObject>& _parent,
                                      const std::string& _name) {
    Init(_org_prefab);
    return HandOut(GetPooledObject(_name), _parent);
}

Ref<SceneObject> SelfPoolObject::Load(const Ref<SceneObject>& _parent) {
    return HandOut(GetPooledObject(), _parent);
}

Ref<SceneObject> SelfPoolObject::HandOut(const Ref<SceneObject>& instance, const Ref<SceneObject>& parent) {
    if (!instance) return nullptr;
    _usingObjectDic[instance.GetId()] = instance;
    instance->SetParent(parent, false);
    instance->SetActive(true);
    return instance;
}

Ref<SceneObject> SelfPoolObject::GetPooledObject(const std::string& _name) {
    for (size_t i = 0; i < _pooledObjectList.size(); ++i) {
        const Ref<SceneObject> free = _pooledObjectList[i];
        if (!free || free->name != _name + "(Clone)") continue;
        _pooledObjectList.erase(_pooledObjectList.begin() + static_cast<ptrdiff_t>(i));
        return free;
    }
    return MakeCopy();
}

Ref<SceneObject> SelfPoolObject::GetPooledObject() {
    std::erase_if(_pooledObjectList, [](const Ref<SceneObject>& free) { return !free; });
    if (_pooledObjectList.empty()) return MakeCopy();
    const Ref<SceneObject> free = _pooledObjectList.front();
    _pooledObjectList.erase(_pooledObjectList.begin());
    return free;
}

Ref<SceneObject> SelfPoolObject::MakeCopy() {
    if (_orgPrefab) return _orgPrefab->MakeCopy();
    if (Log::IsDebugBuild()) Log::Error("invalid orgPrefab");
    return nullptr;
}

void SelfPoolObject::Unload(const Ref<SceneObject>& _instance) {
    if (destroyme || !_instance || _usingObjectDic.erase(_instance.GetId()) == 0) return;
    PutAway(_instance);
}

void SelfPoolObject::UnloadUsingObjects() {
    for (const auto& [id, instance] : std::exchange(_usingObjectDic, {}))
        if (instance) PutAway(instance);
}

void SelfPoolObject::PutAway(const Ref<SceneObject>& instance) {
    if (!destroyme) {
        if (!_selfPoolContainer) _selfPoolContainer = SceneObject::Create("SelfPoolContainer");
        instance->SetParent(_selfPoolContainer);
    }
    _pooledObjectList.push_back(instance);
    instance->SetActive(false);
}

void SelfPoolObject::Release() {
    destroyme = true;
    UnloadUsingObjects();
    for (const Ref<SceneObject>& free : std::exchange(_pooledObjectList, {})) Destroy(free);
    _orgPrefab = nullptr;
}
