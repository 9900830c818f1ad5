#include "Holdings.h"

#include <limits>
#include <span>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "roster/items/EquipItem.h"

namespace {

// Answers how much of it there was room for.
template <class Amount> int32_t AddUpToTheMost(Amount& amount, int32_t count) {
    const int64_t sum = std::min<int64_t>(int64_t{amount} + count, std::numeric_limits<Amount>::max());
    return static_cast<int32_t>(sum - std::exchange(amount, static_cast<Amount>(sum)));
}

// Jewels and materials lie in stacks, and rewards tell the new total.
template <class Stack>
void AddToStack(Player& player, ServerList<Stack>& stacks, int32_t Stack::*id, uint64_t Stack::*serial,
                ServerDefReward& reward) {
    Stack* stack = Find(stacks, id, reward.itemid);
    if (stack == nullptr) {
        stack = &Add(stacks);
        stack->*id = reward.itemid;
        stack->*serial = player.NewSerial();
    }
    reward.itemidx = stack->*serial;
    reward.newcount = reward.value = AddUpToTheMost(stack->count, reward.value);
    reward.param = stack->count;
}

void GiveTalentPoints(SC_AccountLogin& state, int32_t heroID, int32_t points) {
    if (ServerDefHero* const hero = Find(state.herolist, &ServerDefHero::heroid, heroID))
        hero->talent_point += points;
}

template <class Stack>
StackLeft TakeFromStack(const ServerList<Stack>& stacks, int32_t Stack::*id, uint64_t Stack::*serial,
                        int32_t itemid, int32_t count) {
    if (count == 0) return {};
    Stack* const stack = Find(stacks, id, itemid);
    if (stack == nullptr || count < 0 || stack->count < count) throw Refusal{"network_err_material"};
    stack->count = static_cast<int16_t>(stack->count - count);
    const StackLeft left{stack->*serial, stack->count};
    if (left.count == 0)
        std::erase_if(*stacks, [stack](const Shared<Stack>& each) { return each.Get() == stack; });
    return left;
}

constexpr std::pair<uint8_t ServerDefItem::*, int16_t ServerDefItem::*> randomAbilities[] = {
    {&ServerDefItem::randomAbilityType1, &ServerDefItem::randomAbilityValue1},
    {&ServerDefItem::randomAbilityType2, &ServerDefItem::randomAbilityValue2},
    {&ServerDefItem::randomAbilityType3, &ServerDefItem::randomAbilityValue3},
};

std::vector<GDE_ActorClassType> WearersOf(const GDS_ItemEquip& row) {
    using enum GDE_ActorClassType;
    std::vector wearers{Warrior, Cleric, Ranger};
    const ProgramItemScript script(row);
    if (row.ItemPartsType == GDE_ItemPartsType::Weapon)
        std::erase_if(wearers,
                      [&](GDE_ActorClassType wearer) { return !script.CheckActorClassType(wearer); });
    return wearers;
}

// The missions that collect such a reward.
GDE_MissionType CollectionOf(const GameDB& tables, GDE_RewardType type, int32_t id) {
    using enum GDE_MissionType;
    switch (type) {
        case GDE_RewardType::Gold: return CollectGold;
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: return CollectGem;
        case GDE_RewardType::Rune: return CollectRune;
        case GDE_RewardType::Jewel: return CollectJewel;
        case GDE_RewardType::Material: {
            const DataRef<GDS_ItemMaterial> row = tables.FindMaterialItem(id);
            return row && row->ItemMaterialType == GDE_ItemMaterialType::Craft ? CollectCraftMaterial : None;
        }
        case GDE_RewardType::ItemEquip: {
            const GDE_ItemPartsType part = tables.DB_ItemEquipMgr.Find(id)->ItemPartsType;
            if (part == GDE_ItemPartsType::Weapon) return CollectWeapon;
            return ProgramItemScript::IsArmor(part) ? CollectArmor : CollectAccessory;
        }
        default: return None;
    }
}

}  // namespace

void AddReward(ServerList<ServerDefReward>& rewards, const Shared<ServerDefReward>& reward) {
    if (!reward) return;
    for (const Shared<ServerDefReward>& earlier : Entries(rewards)) {
        if (earlier->type != reward->type || earlier->itemidx != reward->itemidx) continue;
        earlier->value += reward->value;
        earlier->newcount += reward->newcount;
        earlier->param = reward->param;
        return;
    }
    Add(rewards) = *reward;
}

int32_t Holdings::Pay(GDE_PriceType type, int32_t cost) {
    int32_t& amount = type == GDE_PriceType::Gold           ? state.gold
                      : type == GDE_PriceType::MissionToken ? state.missiontoken
                                                            : state.diamond;
    if (amount < cost) throw Refusal{"network_err_cost"};
    return amount -= cost;
}

int32_t Holdings::PayFor(GDE_ContentsCostType what, int32_t step, int32_t& priceType, int32_t& cost) {
    const DataRef<GDS_ContentsCost> row = rules.tables.FindContentsCost(what, step);
    if (!row) throw Refusal{"network_err_limit"};
    priceType = ToInt(row->PriceType);
    cost = row->Cost;
    return Pay(row->PriceType, cost);
}

Shared<ServerDefReward> Holdings::Give(GDE_RewardType type, int32_t id, int32_t count, int32_t level) {
    const Shared<ServerDefReward> reward = GiveUncounted(type, id, count, level);
    if (reward) missions().Count(CollectionOf(rules.tables, type, id), reward->level != 0 ? 1 : count);
    if (type == GDE_RewardType::Rune) missions().CountWhatIsDone();
    return reward;
}

Shared<ServerDefReward> Holdings::GiveUncounted(GDE_RewardType type, int32_t id, int32_t count,
                                                int32_t level) {
    ServerDefReward reward{.type = ToInt(type), .value = count, .itemid = id};
    switch (type) {
        case GDE_RewardType::Gold: reward.value = AddUpToTheMost(state.gold, count); break;
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: reward.value = AddUpToTheMost(state.diamond, count); break;
        case GDE_RewardType::MissionToken: reward.value = AddUpToTheMost(state.missiontoken, count); break;
        case GDE_RewardType::TeamExp:
            GiveExp(count);
            reward.param = state.fatigue;
            break;
        case GDE_RewardType::ItemEquip: {
            const DataRef<ProgramItemScript> row = rules.tables.FindItem(id);
            if (!row) return nullptr;
            GiveEquipment(*row, level, reward);
            break;
        }
        case GDE_RewardType::Rune:
            reward.itemidx = player.NewSerial();
            reward.level = static_cast<uint16_t>(level);
            Add(state.runelist) = {.runeidx = reward.itemidx, .runeid = id, .level = reward.level};
            break;
        case GDE_RewardType::Jewel:
            AddToStack(player, state.jewellist, &ServerDefItemJewel::jewelid, &ServerDefItemJewel::jewelidx,
                       reward);
            break;
        case GDE_RewardType::Material:
            AddToStack(player, state.materiallist, &ServerDefItemMaterial::itemid,
                       &ServerDefItemMaterial::itemidx, reward);
            break;
        case GDE_RewardType::MarkTalentPoint: GiveTalentPoints(state, GameDB::ActorID_Mark, count); break;
        case GDE_RewardType::LionTalentPoint: GiveTalentPoints(state, GameDB::ActorID_Lion, count); break;
        case GDE_RewardType::ScarletTalentPoint:
            GiveTalentPoints(state, GameDB::ActorID_Scarlet, count);
            break;
        default: return nullptr;
    }
    return MakeShared<ServerDefReward>(reward);
}

void Holdings::GiveExp(int32_t exp) {
    state.exp += exp;
    while (const DataRef<GDS_AccountExp> next = rules.tables.FindAccountExpScript(state.level + 1)) {
        if (state.exp < next->ReqExp) return;
        ++state.level;
        for (const Shared<ServerDefHero>& hero : Entries(state.herolist))
            hero->talent_point += next->TalentPoint;
    }
}

StackLeft Holdings::TakeMaterial(int32_t id, int32_t count) {
    return TakeFromStack(state.materiallist, &ServerDefItemMaterial::itemid, &ServerDefItemMaterial::itemidx,
                         id, count);
}

StackLeft Holdings::TakeJewel(int32_t id, int32_t count) {
    return TakeFromStack(state.jewellist, &ServerDefItemJewel::jewelid, &ServerDefItemJewel::jewelidx, id,
                         count);
}

ServerDefItem& Holdings::AddEquipment(const GDS_ItemEquip& row, int32_t level) {
    const std::vector<GDE_ActorClassType> wearers = WearersOf(row);
    ServerDefItem& item = AddPlainEquipment(
        row, level, wearers.at(static_cast<size_t>(rules.Roll(static_cast<int32_t>(wearers.size())))));
    item.mainAbilityValue = RollValue(row.MainAbilityGroupID, item.mainAbilityType);
    item.primaryAbilityValue = RollValue(row.PrimaryAbilityGroupID, item.primaryAbilityType);
    std::vector<uint8_t> taken{item.mainAbilityType, item.primaryAbilityType};
    for (const auto& [type, value] : std::span(randomAbilities).first(item.randomAbilityCount)) {
        const ServerDefAbility ability = RollAbility(row.RandomAbilityGroupID, taken);
        taken.push_back(ability.type);
        item.*type = ability.type;
        item.*value = ability.value;
    }
    return item;
}

ServerDefItem& Holdings::AddPlainEquipment(const GDS_ItemEquip& row, int32_t level,
                                           GDE_ActorClassType wearer) {
    ServerDefItem& item = Add(state.itemlist);
    item.itemidx = player.NewSerial();
    item.itemid = row.ID;
    item.level = static_cast<uint16_t>(std::max(level, 1));
    item.mainAbilityType = AbilityOf(row.MainAbilityGroupID, 0);
    if (wearer == GDE_ActorClassType::None) wearer = WearersOf(row).at(0);
    if (row.PrimaryAbilityGroupID != 0)
        item.primaryAbilityType =
            static_cast<uint8_t>(rules.tables.GetActorClassDefine(wearer)->PrimaryAbilityType);
    item.randomAbilityCount =
        static_cast<uint8_t>(std::min<int64_t>(row.RandomAbilityCount, std::ssize(randomAbilities)));
    for (size_t i = 0; i < item.randomAbilityCount; ++i)
        item.*randomAbilities[i].first = AbilityOf(row.RandomAbilityGroupID, i);
    return item;
}

ServerDefAbility Holdings::RollAbility(int32_t group, const std::vector<uint8_t>& taken) {
    std::vector<uint8_t> types;
    for (size_t i = 0; const uint8_t type = AbilityOf(group, i); ++i)
        if (std::ranges::find(taken, type) == taken.end()) types.push_back(type);
    if (types.empty()) return {};
    const uint8_t type = types[static_cast<size_t>(rules.Roll(static_cast<int32_t>(types.size())))];
    return {.type = type, .value = RollValue(group, type)};
}

// In percent above or below the plain value.
int16_t Holdings::RollValue(int32_t group, uint8_t type) {
    if (group == 0) return 0;
    for (const DataRef<GDS_AbilityGroup>& row : *rules.tables.FindAbilitysGroup(group))
        if (ToInt(row->AbilityType) == type)
            return static_cast<int16_t>(rules.Roll(2 * row->RandomRange + 1) - row->RandomRange);
    return 0;
}

ServerDefItem& Holdings::Equipment(uint64_t serial) const {
    ServerDefItem* const item = Find(state.itemlist, &ServerDefItem::itemidx, serial);
    if (item == nullptr) throw Refusal{"network_err_item"};
    return *item;
}

EquipItem Holdings::AsShown(const ServerDefItem& item) const {
    EquipItem shown(rules.tables.FindItem(item.itemid), item.itemidx);
    shown._info = MakeShared<ServerDefItem>(item);
    return shown;
}

void Holdings::GiveEquipment(const GDS_ItemEquip& row, int32_t level, ServerDefReward& reward) {
    const ServerDefItem& item = AddEquipment(row, level);
    reward.itemidx = item.itemidx;
    reward.level = item.level;
    reward.mainAbilityType = item.mainAbilityType;
    reward.mainAbilityValue = item.mainAbilityValue;
    reward.primaryAbilityType = item.primaryAbilityType;
    reward.primaryAbilityValue = item.primaryAbilityValue;
    reward.randomAbilityCount = item.randomAbilityCount;
    reward.randomAbilityType1 = item.randomAbilityType1;
    reward.randomAbilityValue1 = item.randomAbilityValue1;
    reward.randomAbilityType2 = item.randomAbilityType2;
    reward.randomAbilityValue2 = item.randomAbilityValue2;
    reward.randomAbilityType3 = item.randomAbilityType3;
    reward.randomAbilityValue3 = item.randomAbilityValue3;
}

uint8_t Holdings::AbilityOf(int32_t group, size_t choice) const {
    if (group == 0) return 0;
    const auto rows = rules.tables.FindAbilitysGroup(group);
    return choice < rows->size() ? static_cast<uint8_t>((*rows)[choice]->AbilityType) : 0;
}

// The game does not show pieces that an update has removed.
bool Holdings::IsInventoryFull() const {
    return std::ranges::count_if(Entries(state.itemlist), [&](const auto& item) {
               return rules.tables.FindItem(item->itemid) != nullptr;
           }) >= state.invenequipcount;
}

ServerDefItemMaterial* Holdings::FindMaterial(GDE_ItemMaterialType type) const {
    const DataRef<GDS_ItemMaterial> row = rules.tables.FindMaterialItmeByType(type);
    return row ? Find(state.materiallist, &ServerDefItemMaterial::itemid, row->ID) : nullptr;
}

ServerDefMap* Holdings::FindClearedMap(GDE_MapType type, int32_t id) const {
    for (const Shared<ServerDefMap>& map : Entries(state.maplist))
        if (map->mapType == ToInt(type) && map->mapID == id) return map.Get();
    return nullptr;
}

bool Holdings::HasOpened(GDE_ContentsType content) const {
    const DataRef<GDS_ContentsUnlock> row = rules.tables.FindContentsUnlock(content);
    return !row || Find(state.unlockcontentlist, &ServerDefUnlockContent::id, row->ID) != nullptr;
}

bool Holdings::IsChapterCleared(int32_t chapterID) const {
    const auto maps = rules.tables.FindMapList(chapterID);
    return std::ranges::all_of(*maps, [&](const auto& map) { return FindClearedMap(map->MapType, map->ID); });
}
