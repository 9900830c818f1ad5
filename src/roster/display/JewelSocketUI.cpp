/*
 * Turns the jewels in an item's sockets into sprites. JewelTypeIn reads the type in a socket, and
 * two components draw it: one shows a row of sockets with sprites from a shared
 * StandardItemUISprites, the other shows the first socket with sprites of its own. Both hide what
 * is not open, and both accept a null item.
 */
#include "roster/display/JewelSocketUI.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"

DESCRIBE_COMPONENT(StandardItemUISprites, Component,
                   FIELDS(_normalFrame, _setFrame, _emptyJewelSocket, _rubyJewelSocket, _emeraldJewelSocket,
                          _topazJewelSocket, _sapphireJewelSocket))
DESCRIBE_COMPONENT(JewelSocketUI, Component, FIELDS(_refIconUISprites, _sockets))
DESCRIBE_COMPONENT(ItemSocketUI, Component,
                   FIELDS(socketImg, emptySlot, rubySlot, emeraldSlot, topazSlot, sapphireSlot))

static GDE_ItemJewelType JewelTypeIn(const EquipItem& item, int32_t socket) {
    const Shared<JewelItem> jewel = item.GetEquipJewel(socket);
    return jewel && jewel->_script ? jewel->_script->ItemJewelType : GDE_ItemJewelType::None;
}

Ref<Sprite> StandardItemUISprites::GetFrameSprite(bool set) const { return set ? _setFrame : _normalFrame; }

Ref<Sprite> StandardItemUISprites::GetJewelSocketSprite(GDE_ItemJewelType type) const {
    switch (type) {
        case GDE_ItemJewelType::Ruby: return _rubyJewelSocket;
        case GDE_ItemJewelType::Emerald: return _emeraldJewelSocket;
        case GDE_ItemJewelType::Sapphire: return _sapphireJewelSocket;
        case GDE_ItemJewelType::Topaz: return _topazJewelSocket;
        // None and types without a sprite of their own look like an empty socket.
        default: return _emptyJewelSocket;
    }
}

void JewelSocketUI::Init(const Shared<EquipItem>& item) {
    // Without an item or the shared sprites nothing counts as open, which also keeps the loop from
    // dereferencing either one.
    const int32_t open = item && _refIconUISprites ? item->GetNumOpeneSocket() : 0;
    int32_t socket = 0;
    for (const Ref<Image>& image : _sockets) {
        // Counted before the null check, so a missing image does not shift the later ones. With 2
        // open sockets and 3 images, the third is disabled.
        ++socket;
        if (!image) continue;
        image->SetEnabled(socket <= open);
        if (socket <= open)
            image->SetSprite(_refIconUISprites->GetJewelSocketSprite(JewelTypeIn(*item, socket)));
    }
}

void ItemSocketUI::InitJewelSocket(const Shared<EquipItem>& item) {
    if (!socketImg) return;
    socketImg->SetEnabled(item && item->IsOpenJewelSocket());
    // Past this line the item is known to exist, since the image is enabled only for an item with
    // an open socket.
    if (!socketImg->IsEnabled()) return;
    switch (JewelTypeIn(*item, 1)) {
        case GDE_ItemJewelType::None: return socketImg->SetSprite(emptySlot);
        case GDE_ItemJewelType::Ruby: return socketImg->SetSprite(rubySlot);
        case GDE_ItemJewelType::Emerald: return socketImg->SetSprite(emeraldSlot);
        case GDE_ItemJewelType::Sapphire: return socketImg->SetSprite(sapphireSlot);
        case GDE_ItemJewelType::Topaz: return socketImg->SetSprite(topazSlot);
        // Unlike in GetJewelSocketSprite, a type not named above keeps the sprite that is already
        // there.
        default: return;
    }
}
