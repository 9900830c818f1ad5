#pragma once

#include <string>

#include "engine/assets/Asset.h"

namespace engine {

// A file whose content the game reads itself: tables, texts, scripts (".bytes", ".txt", ".json", ".csv").
class DataAsset final : public Asset {
    DESCRIBED_OBJECT
public:
    std::string bytes;
};

}  // namespace engine
