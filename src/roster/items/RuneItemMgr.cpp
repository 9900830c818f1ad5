#include "roster/items/RuneItemMgr.h"

#include <algorithm>

#include "data/GameDB.h"
#include "meta/missions/MissionMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/ItemList.h"
#include "roster/items/RuneItem.h"

void RuneItemMgr::LoadRuneItem(const ServerList<ServerDefItemRune>& runes) {
    RemoveAllItems();
    if (!runes) return;
    for (const Shared<ServerDefItemRune>& rune : *runes) {
        rune->Convert();
        AddItem(rune->runeid, rune->runeidx, rune);
    }
}

Shared<RuneItem> RuneItemMgr::AddItem(int32_t scriptID, uint64_t serial,
                                      const Shared<ServerDefItemRune>& info) {
    const DataRef<GDS_ItemRune> script = GameDB::Instance()->FindRuneItem(scriptID);
    if (scriptID == 0 || !script) return {};
    const Shared<RuneItem> rune = MakeShared<RuneItem>();
    rune->_script = script;
    rune->_serialID = serial;
    rune->skillid = script->PassiveSkillID;
    rune->_level = info->level;
    _items.push_back(rune);
    return rune;
}

bool RuneItemMgr::DeleteItem(uint64_t serial) { return ItemList::Delete(_items, serial); }

void RuneItemMgr::RemoveAllItems() { _items.clear(); }

Shared<RuneItem> RuneItemMgr::GetRuneItem(uint64_t serial) const { return ItemList::Find(_items, serial); }

std::vector<Shared<RuneItem>> RuneItemMgr::GetRuneItems(RuneEnhanceTab tab) const {
    if (tab == RuneEnhanceTab::All) return _items;
    GDE_ActorClassType actorClass = GDE_ActorClassType::None;
    if (tab == RuneEnhanceTab::Mark) actorClass = GDE_ActorClassType::Warrior;
    if (tab == RuneEnhanceTab::Lion) actorClass = GDE_ActorClassType::Cleric;
    if (tab == RuneEnhanceTab::Scarlet) actorClass = GDE_ActorClassType::Ranger;
    return ItemList::Where(_items,
                           [&](const RuneItem& rune) { return rune._script->ActorClassType == actorClass; });
}

bool RuneItemMgr::ableEquipRune(int32_t skillid) {
    return std::ranges::any_of(_items,
                               [&](const auto& rune) { return rune->_script->EquipSkillID == skillid; });
}

bool RuneItemMgr::IsAbleNewEquipRune(int32_t skillid) const {
    return std::ranges::any_of(
        _items, [&](const auto& rune) { return rune->_script->EquipSkillID == skillid && rune->isNew; });
}

uint64_t RuneItemMgr::CheckEquipRune(const Shared<ActorData>& hero, int32_t runeSlotNum) {
    const Shared<ServerDefHeroTalentPreset> preset = hero->GetTalentPreset(hero->talent_type);
    if (!preset) return 0;
    switch (runeSlotNum) {
        case 1: return preset->runeidx1;
        case 2: return preset->runeidx2;
        case 4: return preset->runeidx4;
        default: return 0;
    }
}

int32_t RuneItemMgr::GetHighestLevel() const {
    int32_t highest = 0;
    for (const Shared<RuneItem>& rune : _items) highest = std::max(highest, rune->_level);
    return highest;
}

void RuneItemMgr::OnRuneUpgrade(bool success, uint64_t serial, int32_t level) {
    if (serial == 0) return;
    const Shared<RuneItem> rune = GetRuneItem(serial);
    const int32_t before = rune ? rune->_level : 0;
    if (rune && success) rune->_level = level;
    eventOnRuneUpgradeResult.Raise(success, rune, before);
    MissionMgr::Instance()->OnTryRuneUpgrade(rune);
    MissionMgr::Instance()->OnRuneLevel(rune);
}

void RuneItemMgr::SetIsNew(int32_t skillid) {
    for (const Shared<RuneItem>& rune : _items)
        if (skillid == 0 || rune->_script->EquipSkillID == skillid) rune->isNew = false;
    ActorDataMgr::Instance()->CheckHeroNotice();
}
