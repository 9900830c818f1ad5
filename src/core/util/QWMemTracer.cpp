#include "core/util/QWMemTracer.h"

#include "engine/platform/Log.h"
#include "engine/text/Format.h"

void QWMemTracer::AllPrint() {
    for (const auto& [name, count] : _newInstDic)
        Log::Info(FormatText("--QWMem : total new : {0} : {1}", name, count));
}
