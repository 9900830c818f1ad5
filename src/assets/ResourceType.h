#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The folders of resources that ship with the program.
DESCRIBED_ENUM(ResourceType, int32_t, Unknown = 0, Localize, Font, BGM, LoadPage, LocalizeExcept, UI, Logo,
               CartoonComponent, Cartoon, Movie, End)
