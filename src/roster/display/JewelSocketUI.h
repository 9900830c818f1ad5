#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class EquipItem;

// The frames and sockets that item slots share.
class StandardItemUISprites : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetFrameSprite(bool set) const;
    Ref<Sprite> GetJewelSocketSprite(GDE_ItemJewelType type) const;

    Ref<Sprite> _normalFrame;
    Ref<Sprite> _setFrame;
    Ref<Sprite> _emptyJewelSocket;
    Ref<Sprite> _rubyJewelSocket;
    Ref<Sprite> _emeraldJewelSocket;
    Ref<Sprite> _topazJewelSocket;
    Ref<Sprite> _sapphireJewelSocket;
};

// The open sockets of a piece of equipment, each in the colour of its jewel.
class JewelSocketUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<EquipItem>& item);  // none shows no socket

    Ref<StandardItemUISprites> _refIconUISprites;
    std::vector<Ref<Image>> _sockets;
};

// Only the first of them.
class ItemSocketUI : public Component {
    DESCRIBED_COMPONENT
public:
    void InitJewelSocket(const Shared<EquipItem>& item);

    Ref<Image> socketImg;
    Ref<Sprite> emptySlot;
    Ref<Sprite> rubySlot;
    Ref<Sprite> emeraldSlot;
    Ref<Sprite> topazSlot;
    Ref<Sprite> sapphireSlot;
};
