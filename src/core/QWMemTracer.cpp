#include "core/QWMemTracer.h"

#include "engine/Format.h"
#include "engine/Log.h"

void QWMemTracer::AllPrint() {
    for (const auto& [name, count] : _newInstDic)
        Log::Info(FormatText("--QWMem : total new : {0} : {1}", name, count));
}
