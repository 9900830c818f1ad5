#pragma once

#include <map>
#include <string>

#include "core/Game.h"
#include "core/pools/PoolObjType.h"
#include "engine/world/Object.h"

namespace engine {
class Template;
}

enum class AssetBundleType : int32_t;

// Counts how often things were made, by name.
class QWMemTracer {
public:
    static void OnNewInst(const std::string& name) { ++_newInstDic[name]; }
    // The copies of the pools are not counted.
    static void OnNewPoolData(const std::string& /*bundleName*/, PoolObjType, AssetBundleType,
                              const Ref<Template>& /*source*/, const std::string& /*name*/) {}
    static void Clear() { _newInstDic.clear(); }
    static void AllPrint();

private:
    inline static std::map<std::string, int32_t> _newInstDic;
};
