#pragma once

#include "meta/missions/MissionItem.h"
#include "roster/display/ItemSlotUI.h"
#include "roster/display/UI_RuneItem.h"
#include "screens/heroes/widgets/ActorCardSlotUI.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/lists/ScrollContent.h"

// Lists of the cells that many screens share.

class ScrollContent_ActorSlot : public ScrollContent<ActorSlot> {
    DESCRIBED_COMPONENT
};

class ScrollContent_ActorSlotUI : public ScrollContent<ActorSlotUI> {
    DESCRIBED_COMPONENT
};

class ScrollContent_ActorCardSlotUI : public ScrollContent<ActorCardSlotUI> {
    DESCRIBED_COMPONENT
};

class ScrollContent_ItemSlotUI : public ScrollContent<ItemSlotUI> {
    DESCRIBED_COMPONENT
};

class ScrollContent_MissionItem : public ScrollContent<MissionItem> {
    DESCRIBED_COMPONENT
};

class ScrollContent_RuneItem : public ScrollContent<UI_RuneItem> {
    DESCRIBED_COMPONENT
public:
    void SetAllInstanceDeselect(bool select);  // the mark of every cell, in view or not
};
