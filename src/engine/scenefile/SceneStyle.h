#pragma once

#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/scenefile/SceneText.h"

namespace engine {

// The colours, text sizes and spacings that all scene files share: `$name` in them stands for what this file gives
// the name. There is one, "interface.style".
class SceneStyle final : public Asset {
    DESCRIBED_OBJECT
public:
    static constexpr std::string_view fileName = "interface.style";

    const SceneValue* Find(std::string_view styleName) const;  // nullptr when there is none

    std::vector<SceneItem> styles;
};

}  // namespace engine
