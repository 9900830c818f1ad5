#pragma once

#include <map>
#include <string>

#include "core/Game.h"

// Counts how often things were made, by name.
class QWMemTracer {
public:
    static void OnNewInst(const std::string& name) { ++_newInstDic[name]; }
    static void Clear() { _newInstDic.clear(); }
    static void AllPrint();

private:
    inline static std::map<std::string, int32_t> _newInstDic;
};
