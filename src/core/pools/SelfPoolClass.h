#pragma once

#include <deque>

#include "core/pools/IPoolClass.h"
#include "core/pools/SelfPoolMgr.h"
#include "engine/world/Lasting.h"
#include "engine/world/Shared.h"

// Recycles plain objects of one type that come and go all the time. All pools of a type share the free
// objects; each counts those it handed out. The pool knows nothing of their content: clear them before they
// go back.
template <class T> class SelfPoolClass final : public IPoolClass {
public:
    SelfPoolClass() { SelfPoolMgr::Add(this); }
    ~SelfPoolClass() override { SelfPoolMgr::Remove(this); }
    SelfPoolClass(const SelfPoolClass&) = delete;

    // The one that has been free the longest, or a new one.
    Shared<T> Load() {
        ++_useCount;
        if (_pooledObjectList->empty()) return MakeShared<T>();
        const Shared<T> instance = _pooledObjectList->front();
        _pooledObjectList->pop_front();
        return instance;
    }

    void Unload(const Shared<T>& _instance) {
        if (!_instance) return;
        --_useCount;
        _pooledObjectList->push_back(_instance);
    }

    void Release() override {
        _useCount = 0;
        _pooledObjectList->clear();
    }

    int32_t useCount() const { return _useCount; }

private:
    inline static Lasting<std::deque<Shared<T>>> _pooledObjectList;
    int32_t _useCount = 0;
};
