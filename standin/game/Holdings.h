#pragma once

#include "Command.h"
#include "MissionProgress.h"
#include "data/tables/DesignEnums.h"

class EquipItem;
struct GDS_ItemEquip;

template <class Record> Record& Add(ServerList<Record>& list) {
    if (!list) list = MakeShared<std::vector<Shared<Record>>>();
    list->push_back(MakeShared<Record>());
    return *list->back();
}

// The first with that value in that field; null when there is none.
template <class Record, class Field, class Value>
Record* Find(const ServerList<Record>& list, Field Record::*field, Value value) {
    for (const Shared<Record>& record : Entries(list))
        if (record.Get()->*field == static_cast<Field>(value)) return record.Get();
    return nullptr;
}

// Into the list of a reply, where amounts of the same thing become one. An empty reward is left out.
void AddReward(ServerList<ServerDefReward>& rewards, const Shared<ServerDefReward>& reward);

// A stack after some of it was taken, as replies tell it. One without anything left is gone.
struct StackLeft {
    uint64_t serial = 0;
    int16_t count = 0;
};

// What a player owns, and how that changes.
class Holdings {
public:
    Holdings(Player& player, GameRules& rules) : player(player), state(player.state), rules(rules) {}
    explicit Holdings(Call& call) : Holdings(call.player(), call.rules) {}

    // Answers what is left of that currency. Refuses when it is not enough.
    int32_t Pay(GDE_PriceType type, int32_t cost);
    // The row's price, told in the reply. Refuses without a row: there is no more of it to buy.
    template <class Reply> void Buy(GDE_ContentsCostType what, int32_t step, Reply& reply) {
        reply.value = PayFor(what, step, reply.pricetype, reply.cost);
    }

    // Answers it as replies tell it, with a smaller `value` when no more can be held; empty for what this server does
    // not give, and for equipment that an update has removed.
    Shared<ServerDefReward> Give(GDE_RewardType type, int32_t id, int32_t count, int32_t level = 1);
    // The same, but the missions that collect such things do not hear of it.
    Shared<ServerDefReward> GiveUncounted(GDE_RewardType type, int32_t id, int32_t count, int32_t level = 1);
    // Bought or sent by mail: equipment comes at the player's level, a rune at its first.
    Shared<ServerDefReward> GiveNew(GDE_RewardType type, int32_t id, int32_t count) {
        return Give(type, id, count, type == GDE_RewardType::Rune ? 1 : state.level);
    }
    void GiveExp(int32_t exp);  // with the talent points of each new level

    // By the id of its row. They refuse when it is not enough; taking none answers no stack.
    StackLeft TakeMaterial(int32_t id, int32_t count);
    StackLeft TakeJewel(int32_t id, int32_t count);

    // With rolled abilities. The primary one suits one of the heroes who can wear it.
    ServerDefItem& AddEquipment(const GDS_ItemEquip& row, int32_t level);
    // The same for every account: the first abilities of its groups at their plain values, and the primary
    // ability of `wearer`, or else of the first hero who can wear it.
    ServerDefItem& AddPlainEquipment(const GDS_ItemEquip& row, int32_t level, GDE_ActorClassType wearer = {});
    ServerDefItem& Equipment(uint64_t serial) const;     // refuses one that is not the player's
    EquipItem AsShown(const ServerDefItem& item) const;  // a copy, to ask for its expertise and levels
    bool IsInventoryFull() const;

    ServerDefItemMaterial* FindMaterial(GDE_ItemMaterialType type) const;
    ServerDefMap* FindClearedMap(GDE_MapType type, int32_t id) const;  // the tower counts floors
    bool IsChapterCleared(int32_t chapterID) const;
    bool HasOpened(GDE_ContentsType content) const;
    MissionProgress missions() const { return {player, rules.tables}; }

private:
    int32_t PayFor(GDE_ContentsCostType what, int32_t step, int32_t& priceType, int32_t& cost);
    void GiveEquipment(const GDS_ItemEquip& row, int32_t level, ServerDefReward& reward);
    uint8_t AbilityOf(int32_t group, size_t choice) const;
    // Any ability of the group but those of the types `taken`, with a value in its range. Type 0: none is left.
    ServerDefAbility RollAbility(int32_t group, const std::vector<uint8_t>& taken);
    int16_t RollValue(int32_t group, uint8_t type);

    Player& player;
    SC_AccountLogin& state;
    GameRules& rules;
};
