#pragma once

// Every header of the game begins with this one.
namespace engine {}
using namespace engine;
