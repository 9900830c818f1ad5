#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Sprite;
}

// The pictures that loading pages choose from when a tip has none of its own.
class LoadPageImageList : public Component {
    DESCRIBED_COMPONENT
public:
    // Empty when there is no such picture.
    Ref<Sprite> LoadRandomSprite();
    Ref<Sprite> LoadSprite(int32_t _index);
    Ref<Sprite> LoadImageSprite(const std::string& path);

    std::vector<std::string> imageNameList;
};
