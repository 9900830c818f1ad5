#include "ItemWorld.h"

#include "Look.h"
#include "engine/assets/Resources.h"
#include "engine/scenefile/Template.h"
#include "engine/ui/Text.h"
#include "roster/PresetFields.h"
#include "ui/TouchEvent.h"
#include "ui/windows/UIMgr.h"

ItemWorld::ItemWorld() {
    OpenScreen();
    TouchEvent::Instance()->Initialize();
}

Ref<SceneObject> ItemWorld::Place(const std::string& piece, Vector2 place) {
    const auto copy =
        Resources::Load<Template>("interface/" + piece)->MakeCopy(UIMgr::Instance()->canvasTransform());
    copy->GetRect().SetAnchoredPosition(place);
    return copy;
}

Ref<StandardItemSlot> ItemWorld::Slot(GDE_RewardType type, int32_t id, int32_t count, uint64_t serial,
                                      Vector2 place) {
    const Ref<StandardItemSlot> slot = Place("ItemSlot", place)->GetComponent<StandardItemSlot>();
    slot->InitRewardItem(type, id, 0, count, serial);
    return slot;
}

Ref<StandardItemSlot> ItemWorld::Slot(const Shared<EquipItem>& item, Vector2 place) {
    return Slot(GDE_RewardType::ItemEquip, item->_info->itemid, 0, item->_serialID, place);
}

Shared<EquipItem> ItemWorld::Own(ServerDefItem record) {
    record.itemidx = ++nextSerial;
    return EquipItemMgr::Instance()->AddItem(record.itemid, record.itemidx, 0, {},
                                             MakeShared<ServerDefItem>(record));
}

void ItemWorld::Wear(uint64_t hero, GDE_ItemSlotType slot, const Shared<EquipItem>& item) {
    *ItemIn(*Hero(hero)->GetPreset(0), slot) = item ? item->_serialID : 0;
    Hero(hero)->ChangePresetSlot(0);
}

void ItemWorld::Tap(const Ref<Component>& widget) {
    const std::string name = std::exchange(widget->GetObject()->name, "Tapped");
    pilot.Run(R"(
        screen 1280 720
        run 2 frames
        tap Tapped
        run 0.5
    )");
    widget->GetObject()->name = name;
}

std::string ItemWorld::Read(const Ref<Component>& widget) {
    if (!widget) return "nothing";
    std::string all;
    for (const Ref<Text>& text : widget->GetObject()->GetComponentsInChildren<Text>())
        if (text->IsEnabled() && !text->GetText().empty())
            all += (all.empty() ? "" : "|") + text->GetVisibleText();
    return all;
}
