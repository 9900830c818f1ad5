#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Callback.h"

// Handles the reply to a request: transport code (always 200), error text (always empty), the request as
// JSON, the reply as JSON.
using QWtpCallback = Callback<void(int32_t, std::string, std::string, std::string)>;
