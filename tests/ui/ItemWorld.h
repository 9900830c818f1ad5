#pragma once

#include <gtest/gtest.h>

#include "engine/pilot/Pilot.h"
#include "engine/ui/RectTransform.h"
#include "net/packets/ServerRecords.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "support/BattleField.h"

// The packed sample world with its interface, and a player who is logged in.
struct ItemWorld : ::testing::Test, BattleField {
    ItemWorld();
    void TearDown() override { EXPECT_EQ(Errors(), ""); }

    // A copy of a common piece on the canvas; the place counts from the upper left corner.
    Ref<SceneObject> Place(const std::string& piece, Vector2 place = {100, -100});
    Ref<StandardItemSlot> Slot(GDE_RewardType type, int32_t id, int32_t count = 0, uint64_t serial = 0,
                               Vector2 place = {100, -100});
    Ref<StandardItemSlot> Slot(const Shared<EquipItem>& item, Vector2 place = {100, -100});
    Shared<EquipItem> Own(ServerDefItem record);
    void Wear(uint64_t hero, GDE_ItemSlotType slot, const Shared<EquipItem>& item);  // none empties the slot
    Shared<ActorData> Hero(uint64_t serial) { return ActorDataMgr::Instance()->FindActor(serial); }

    void Tap(const Ref<Component>& widget);                 // and waits until its tooltip stands
    static std::string Read(const Ref<Component>& widget);  // its visible texts, with "|" between them

    Pilot pilot;
    uint64_t nextSerial = 9000;
};

constexpr uint8_t Wire(GDE_AbilityType type) { return static_cast<uint8_t>(type); }
