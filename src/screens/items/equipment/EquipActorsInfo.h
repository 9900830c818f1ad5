#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
}

class ActorData;
class ActorSlotUI;
class EquipItem;
class HeroInfoWindow_Item;
class LocalizeString;
class UIEquipItem;
class UIItemDetail;

// Asks before a piece is taken from the hero who wears it: to give it to another, or to take it apart. Shows
// him once for each preset in which he wears it.
class EquipActorsInfo : public Component {
    DESCRIBED_COMPONENT
public:
    // `actor` is the hero who would get it; `IsForge`: the question comes from the menu of `detail`. Stays
    // hidden when nobody wears the piece.
    void InitEquipActorInfo(const Shared<ActorData>& actor, const Shared<EquipItem>& item,
                            const Ref<HeroInfoWindow_Item>& heroInfoWindowItem, bool IsDisassemble,
                            bool IsForge, const Ref<UIItemDetail>& detail);
    void OnClickEquip();
    void OnClickDisassemble();
    void OnClickForgeDisassemble();
    void OnCancel();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<UIEquipItem> _equipItemSlot;
    std::vector<Ref<ActorSlotUI>> _equipActors;  // by preset
    Ref<Button> button;
    Ref<LocalizeString> confirmMsg;

    Shared<EquipItem> _itemData;
    Shared<ActorData> _actor;
    Ref<HeroInfoWindow_Item> _heroInfoWindowItem;
    Ref<UIItemDetail> _detail;
};
