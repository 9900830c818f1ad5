#include "core/NotBuilt.h"

#include <set>
#include <string>

#include "engine/platform/Log.h"

NotBuilt::NotBuilt(const std::source_location& operation) {
    static std::set<std::string> known;
    if (Log::IsDebugBuild() && known.insert(operation.function_name()).second)
        Log::Warning(std::string("not built yet: ") + operation.function_name());
}
