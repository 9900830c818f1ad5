#include "core/pools/SelfPoolMgr.h"

#include <algorithm>
#include <vector>

#include "core/pools/IPoolClass.h"
#include "core/pools/SelfPoolObject.h"

namespace {

// Pools in static fields may register before and leave after anything else, so these lists never end.
template <class T> std::vector<T*>& All() {
    static auto* const all = new std::vector<T*>;
    return *all;
}

template <class T> void ReleaseAll() {
    const std::vector<T*> pools = All<T>();
    for (T* pool : pools)
        if (std::ranges::find(All<T>(), pool) != All<T>().end()) pool->Release();
}

}  // namespace

void SelfPoolMgr::Add(SelfPoolObject* _obj) { All<SelfPoolObject>().push_back(_obj); }
void SelfPoolMgr::Add(IPoolClass* _class) { All<IPoolClass>().push_back(_class); }
void SelfPoolMgr::Remove(SelfPoolObject* _obj) { std::erase(All<SelfPoolObject>(), _obj); }
void SelfPoolMgr::Remove(IPoolClass* _class) { std::erase(All<IPoolClass>(), _class); }

void SelfPoolMgr::Release() {
    ReleaseObjects();
    ReleaseClasses();
}

void SelfPoolMgr::ReleaseObjects() { ReleaseAll<SelfPoolObject>(); }
void SelfPoolMgr::ReleaseClasses() { ReleaseAll<IPoolClass>(); }
