#include "Holdings.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "net/packets/HeroPackets.h"
#include "net/packets/ItemPackets.h"
#include "roster/PresetFields.h"
#include "rules/RuneChance.h"

// What heroes wear, and the upgrades of runes.
namespace {

using Slot = GDE_ItemSlotType;

ServerDefHeroPreset& PresetOf(Call& call, int32_t heroidx, int32_t slot) {
    for (const Shared<ServerDefHeroPreset>& preset : Entries(call.player().state.presetlist))
        if (preset->heroidx == heroidx && preset->slot == slot) return *preset;
    throw Refusal{"network_err_item"};
}

void CheckFit(Call& call, const ServerDefItem& item, int32_t heroidx, Slot slot) {
    const GameDB& tables = call.rules.tables;
    const ServerDefHero& hero = *Find(call.player().state.herolist, &ServerDefHero::heroidx, heroidx);
    const ProgramItemScript& row = *tables.FindItem(item.itemid);
    if (row.ItemPartsType != ProgramItemScript::GetPartsType(slot) ||
        !row.CheckActorClassType(tables.FindActor(hero.heroid)->ActorClassType))
        throw Refusal{"network_err_equip"};
}

bool IsOnOtherFinger(Call& call, ServerDefHeroPreset& preset, Slot slot, const ServerDefItem& ring) {
    if (slot != Slot::Ring1 && slot != Slot::Ring2) return false;
    const GameDB& tables = call.rules.tables;
    const uint64_t other = *ItemIn(preset, slot == Slot::Ring1 ? Slot::Ring2 : Slot::Ring1);
    if (other == 0) return false;
    const DataRef<ProgramItemScript> row = tables.FindItem(Holdings(call).Equipment(other).itemid);
    return row && tables.FindItem(ring.itemid)->IsTwinOf(*row);
}

// From every preset of its wearer.
void TakeOff(Call& call, ServerDefItem& item) {
    for (const Shared<ServerDefHeroPreset>& preset : Entries(call.player().state.presetlist))
        for (const PresetField& field : presetFields)
            if (uint64_t& place = preset.Get()->*field.item; place == item.itemidx) place = 0;
    item.heroidx = 0;
}

bool IsWornByAnother(Call& call, const ServerDefItem& item, int32_t heroidx) {
    return std::ranges::any_of(Entries(call.player().state.presetlist), [&](const auto& preset) {
        return preset->heroidx != heroidx && HoldsItem(*preset, item.itemidx);
    });
}

// A piece that another hero wears is taken from him, but nobody is left without a weapon.
void Equip(Call& call, const CS_HeroItemEquipPreset& request, SC_HeroItemEquipPreset& reply) {
    const Holdings holdings(call);
    const auto slot = static_cast<Slot>(request.itemslottype);
    ServerDefHeroPreset& preset = PresetOf(call, request.heroidx, request.presetslot);
    uint64_t* const place = ItemIn(preset, slot);
    if (place == nullptr) throw Refusal{"network_err_equip"};
    ServerDefItem* const item = request.itemidx != 0 ? &holdings.Equipment(request.itemidx) : nullptr;
    if (item) CheckFit(call, *item, request.heroidx, slot);
    if (item && HoldsItem(preset, item->itemidx)) throw Refusal{"network_err_item"};
    if (item && IsOnOtherFinger(call, preset, slot, *item)) throw Refusal{"network_err_equip"};
    const bool isAnothers = item && IsWornByAnother(call, *item, request.heroidx);
    if (slot == Slot::Weapon && (!item || isAnothers)) throw Refusal{"network_err_weapon"};

    reply = {.heroidx = request.heroidx,
             .presetslot = request.presetslot,
             .itemslottype = request.itemslottype,
             .itemidx = request.itemidx,
             .preitemidx = *place};
    if (*place != 0 && slot == Slot::Weapon)
        holdings.Equipment(*place).heroidx = 0;  // his other presets keep it, or they would have none
    else if (*place != 0)
        TakeOff(call, holdings.Equipment(*place));
    if (!item) return;
    if (isAnothers) TakeOff(call, *item);
    *place = item->itemidx;
    item->heroidx = request.heroidx;
    holdings.missions().Count(GDE_MissionType::EquipItem);
}

void HelmetOff(Call& call, const CS_HeroHelmetOff& request, SC_HelmetOff& reply) {
    reply.heroidx = static_cast<uint64_t>(request.heroidx);
    reply.presetslot = request.presetslot;
    reply.helmetoff = PresetOf(call, request.heroidx, request.presetslot).helmetoff = request.helmetoff != 0;
}

void Lock(Call& call, const CS_HeroEquipItemLock& request, SC_HeroEquipItemLock& reply) {
    reply.itemidx = request.itemidx;
    reply.islock = Holdings(call).Equipment(request.itemidx).islock = request.islock != 0;
}

// No rune gives up all tries.
void UpgradeRune(Call& call, const CS_RuneUpgrade& request, SC_RuneUpgrade& reply) {
    SC_AccountLogin& state = call.player().state;
    ServerDefRuneUpgrade& tries = *state.runeupgrade;
    if (request.idx == 0) {
        tries.count = 0;
        return;
    }
    ServerDefItemRune* const rune = Find(state.runelist, &ServerDefItemRune::runeidx, request.idx);
    if (rune == nullptr) throw Refusal{"network_err_item"};
    const GameDB& tables = call.rules.tables;
    const int32_t chance =
        RuneChance::Get(tables, tables.FindRuneItem(rune->runeid), rune->level, tries.maplevel);
    if (tries.count < 1 || chance == 0) throw Refusal{"network_err_limit"};
    reply.idx = rune->runeidx;
    reply.result = call.rules.Roll(100) < chance;
    reply.level = rune->level += reply.result;
    reply.upgradecount = --tries.count;
    MissionProgress missions = Holdings(call).missions();
    missions.Count(GDE_MissionType::RuneUpgrade);
    missions.CountWhatIsDone();
}

const CommandTable equipmentCommands{
    Command::For<&Equip>(),
    Command::For<&HelmetOff>(),
    Command::For<&Lock>(),
    Command::For<&UpgradeRune>(),
};

}  // namespace
