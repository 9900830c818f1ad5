#pragma once

// The game uses the engine's names as its own.
namespace engine {}
using namespace engine;
