#include "core/managers/ManagerLife.h"

#include <stdexcept>
#include <thread>

#include "core/util/TypeName.h"
#include "engine/platform/Log.h"

static const std::thread::id gameThread = std::this_thread::get_id();

void ManagerLife::CheckThread(const std::type_info& asked) {
    if (std::this_thread::get_id() != gameThread)
        throw std::logic_error(TypeName(asked) + " is asked outside the game's thread");
}

bool ManagerLife::Initialize() {
    if (!initInstanceError.empty()) return false;
    if (_initialized) return true;
    _initialized = true;  // before the hook, which so runs only once even if it fails or uses its own manager
    try {
        if (InitInstance()) return true;
    } catch (const std::exception& error) {
        initInstanceError = error.what();
    }
    // Without a text the failure would go unnoticed, and with it every manager that comes after this one.
    if (initInstanceError.empty()) initInstanceError = TypeName(typeid(*this));
    return false;
}

void ManagerLife::CallReleaseInstance() {
    try {
        ReleaseInstance();
    } catch (const std::exception& error) {
        Log::Exception(TypeName(typeid(*this)) + "::ReleaseInstance", error);
    }
}
