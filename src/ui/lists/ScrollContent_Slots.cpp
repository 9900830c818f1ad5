#include "ui/lists/ScrollContent_Slots.h"

#include "engine/ui/RectTransform.h"

DESCRIBE_COMPONENT(ScrollContent_ActorSlot, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScrollContent_ActorSlotUI, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScrollContent_ActorCardSlotUI, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScrollContent_ItemSlotUI, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScrollContent_MissionItem, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScrollContent_RuneItem, ScrollContent<>, FIELDS())

void ScrollContent_RuneItem::SetAllInstanceDeselect(bool select) {
    if (!contentTransform()) return;
    for (const Ref<UI_RuneItem>& cell :
         contentTransform()->GetObject()->GetComponentsInChildren<UI_RuneItem>(true))
        cell->SelectMark(select);
}
