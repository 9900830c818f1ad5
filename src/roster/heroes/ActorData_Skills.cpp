// How a hero's skills come together.
#include "roster/heroes/ActorData.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"

namespace {

constexpr int32_t ultimatePlace = 3;  // in the deck

// The skills that a skill upgrades.
std::vector<int32_t> UpgradedBy(const ProgramSkillScript& skill) {
    std::vector<int32_t> ids = {skill.UpgradeSkillID, skill.UpgradeSkillID2, skill.UpgradeSkillID3};
    std::erase(ids, 0);
    return ids;
}

// Places of test skills: the ultimate has its own, active ones follow each other.
class SlotNumbers {
public:
    void Give(ActorSkillData& skill) {
        if (skill.GetSkillType() == GDE_SkillType::Ultimate) skill._slotNum = ultimatePlace;
        if (skill.GetSkillType() == GDE_SkillType::Active) skill._slotNum = next++;
    }

private:
    int32_t next = 0;
};

}  // namespace

// ---- All skills anew ----

void ActorData::ChangeTalentPreset(GDE_SkillTalentType type) {
    const Shared<ServerDefHeroTalentPreset> preset = GetTalentPreset(type);
    if (!preset || !GetTalentPreset(talent_type)) return;
    talent_type = type;

    LoadTalentSkill();
    ClearHasSkills();
    FillSkillDeck(*preset);

    const Shared<RuneItemMgr> runes = RuneItemMgr::Instance();
    _rune_item_list = {runes->GetRuneItem(preset->runeidx1), runes->GetRuneItem(preset->runeidx2), nullptr,
                       runes->GetRuneItem(preset->runeidx4)};
    for (const Shared<RuneItem>& rune : _rune_item_list) UpdateRuneSkill(rune);
    AddEquipmentSkills();
}

bool ActorData::UsesTalent(const GDS_Actor_Talent& talent) const {
    return talent.SkillTalentType == GDE_SkillTalentType::Basic || talent.SkillTalentType == talent_type ||
           talent.IsSharingSkill;
}

void ActorData::LoadTalentSkill() {
    _talent_skill_list.Clear();
    _hasSkills.clear();
    for (const Shared<ActorTalentData>& talent : _actor_talent_list)
        if (UsesTalent(*talent->_script)) AddActorSkillData(talent->_script, talent->_level);
}

ActorData::Skill ActorData::AddActorSkillData(const DataRef<GDS_Actor_Talent>& talent, int32_t talentLevel) {
    const Shared<GameDB> tables = GameDB::Instance();
    Skill data;
    if (const DataRef<ProgramSkillScript> row = tables->FindProgramSkill(talent->SkillID)) {
        data = MakeShared<ActorSkillData>(row, talent->IsMasterTalent ? 1 : talentLevel);
        AddSkillToTalentSkillList(data);
    }
    // A master talent's levels go into a skill that upgrades the first.
    if (talent->IsMasterTalent) {
        if (const DataRef<ProgramSkillScript> row = tables->FindProgramSkill(talent->MasterTalentUpID))
            AddSkillToTalentSkillList(MakeShared<ActorSkillData>(row, talentLevel));
    }
    return data;
}

bool ActorData::AddSkillToTalentSkillList(const Skill& data) {
    if (!data) return false;
    const bool isNew = _talent_skill_list.Add(data);
    if (!isNew) Log::Info("skill id " + std::to_string(data->GetSkillID()));
    return isNew;
}

void ActorData::PutIntoDeck(int32_t place, const Skill& skill) {
    if (!skill) {
        Log::Warning("hero " + std::to_string(actorID()) + " has no skill for place " +
                     std::to_string(place) + " of the deck");
        return;
    }
    skill->_slotNum = place;
    _skill_deck_array[static_cast<size_t>(place)] = skill->script();
    _hasSkills.push_back(skill);
}

void ActorData::FillSkillDeck(const ServerDefHeroTalentPreset& preset) {
    std::vector<Skill> active;
    for (const Skill& skill : _talent_skill_list.All()) {
        if (skill->GetSkillType() == GDE_SkillType::Active)
            active.push_back(skill);
        else if (skill->GetSkillType() != GDE_SkillType::Ultimate)
            _hasSkills.push_back(skill);
    }
    active.resize(2);  // further ones stay at home
    PutIntoDeck(0, active[0]);
    PutIntoDeck(1, active[1]);
    PutIntoDeck(ultimatePlace, _talent_skill_list.Find(preset.ultimate_skill));
}

void ActorData::AddEquipmentSkills() {
    AddItemSkills();
    UpdateSetItemSkills(false);
    UpdateSetItemSkills(true);
    InitSkillUpgradeTree();
}

void ActorData::InitSkillUpgradeTree() {
    for (const Skill& skill : _talent_skill_list.All())
        for (const int32_t target : UpgradedBy(*skill->script())) InitUpgradeSkill(target, skill);
}

void ActorData::InitUpgradeSkill(int32_t targetSkillID, const Skill& src) {
    if (const Skill target = _talent_skill_list.Find(targetSkillID)) target->AddUpgradeSkill(src);
}

// ---- Runes ----

void ActorData::UpdateRuneSkill(const Shared<RuneItem>& rune) {
    if (!rune) return;
    const auto findOrAdd = [this](int32_t skillID, int32_t level) {
        Skill skill = _talent_skill_list.Find(skillID);
        if (skill) return skill;
        if (const DataRef<ProgramSkillScript> row = GameDB::Instance()->FindProgramSkill(skillID)) {
            skill = MakeShared<ActorSkillData>(row, level);
            _hasSkills.push_back(skill);
        }
        return skill;
    };

    // The rune's level raises its passive skill, which in turn upgrades skills of the deck.
    const Skill passive = findOrAdd(rune->_script->PassiveSkillID, 1);
    if (!passive) return;
    if (const Skill upgrade = findOrAdd(rune->_script->UpgradeSkillID, rune->_level)) {
        upgrade->SetLevel(rune->_level);
        passive->AddUpgradeSkill(upgrade);
    }
    for (const int32_t target : UpgradedBy(*passive->script())) InitUpgradeSkill(target, passive);
}

void ActorData::ChageRuneInfo(GDE_SkillTalentType presetType, int32_t runeSlot, uint64_t equipRuneidx) {
    const Shared<ServerDefHeroTalentPreset> preset = GetTalentPreset(presetType);
    if (!preset) return;
    switch (runeSlot) {
        case 1: preset->runeidx1 = equipRuneidx; break;
        case 2: preset->runeidx2 = equipRuneidx; break;
        case 4: preset->runeidx4 = equipRuneidx; break;
        default: return Log::Error("no rune slot " + std::to_string(runeSlot));
    }
    if (presetType == talent_type) ChangeTalentPreset(talent_type);
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->UpdateActorStat(Self());
}

// ---- Equipment and sets ----

void ActorData::AddItemSkills() {
    for (const Shared<EquipItem>& item :
         EquipItemMgr::Instance()->GetSlotEquipItems(_actorSerialID, presetSlot))
        UpdateItemSkill(item->_script);
}

void ActorData::UpdateItemSkill(const DataRef<ProgramItemScript>& itemscript) {
    GrantSkill(GameDB::Instance()->FindSkill(itemscript->PassiveSkillID));
}

void ActorData::GrantSkill(const DataRef<ProgramSkillScript>& row) {
    if (!row) return;
    const Skill skill = MakeShared<ActorSkillData>(row, 1);
    _hasSkills.push_back(skill);
    AddSkillToTalentSkillList(skill);
}

void ActorData::UpdateSetItemSkills(bool bFromAccessorySet) {
    for (const DataRef<ProgramSkillScript>& row : GetSetSkills(
             EquipItemMgr::Instance()->GetEquipSetItemList(_actorSerialID, presetSlot), bFromAccessorySet))
        GrantSkill(row);
}

DataRows<ProgramSkillScript> ActorData::GetSetSkills(const Items& worn, bool bFromAccessorySet) {
    int32_t numSet = 0, numArmor = 0;
    const int32_t setID = FindSet(worn, bFromAccessorySet, numSet);
    DataRows<ProgramSkillScript> skills;
    if (setID == 0 || (bFromAccessorySet && setID == FindSet(worn, false, numArmor))) return skills;
    const DataRef<GDS_ItemEquipSet> set = GameDB::Instance()->GetItemEquipSet(setID);
    if (set && numSet >= 2) skills.push_back(GameDB::Instance()->FindSkill(set->SetSkillID1));
    if (set && numSet >= 3) skills.push_back(GameDB::Instance()->FindSkill(set->SetSkillID2));
    return skills;
}

DataRows<ProgramSkillScript> ActorData::GetEquipmentSkills(const Items& worn) {
    DataRows<ProgramSkillScript> skills;
    for (const Shared<EquipItem>& item : worn)
        skills.push_back(GameDB::Instance()->FindSkill(item->_script->PassiveSkillID));
    for (const bool fromAccessories : {false, true})
        std::ranges::copy(GetSetSkills(worn, fromAccessories), std::back_inserter(skills));
    std::erase(skills, nullptr);
    return skills;
}

int32_t ActorData::GetCurSetItem(bool bFromAccessorySet, int32_t& numSet) const {
    return FindSet(EquipItemMgr::Instance()->GetEquipSetItemList(_actorSerialID, presetSlot),
                   bFromAccessorySet, numSet);
}

// The look for armour counts accessories too: two rings of one set are found by both.
int32_t ActorData::FindSet(Items worn, bool bFromAccessorySet, int32_t& numSet) {
    numSet = 0;
    std::erase_if(worn, [&](const Shared<EquipItem>& item) {
        return item->_script->SetID == 0 || (bFromAccessorySet && !item->_script->IsAccessory());
    });
    for (const Shared<EquipItem>& first : worn) {
        const int32_t setID = first->_script->SetID;
        const auto count =
            std::ranges::count_if(worn, [&](const auto& item) { return item->_script->SetID == setID; });
        if (count < 2) continue;
        numSet = static_cast<int32_t>(count);
        return setID;
    }
    return 0;
}

// ---- Single skills ----

void ActorData::RemoveHasSkill(int32_t skillid, bool removeFromTalentSkillList) {
    if (removeFromTalentSkillList) _talent_skill_list.Remove(skillid);
    const Skill skill = GetSkillData(skillid);
    if (!skill) return;
    for (const int32_t upgraded : UpgradedBy(*skill->script()))
        if (const Skill target = GetSkillData(upgraded)) target->RemoveUpgradeSkill(skillid);
    _hasSkills.erase(std::ranges::find(_hasSkills, skill));
}

ActorData::Skill ActorData::GetSkillData(int32_t skillid) const {
    const auto found =
        std::ranges::find(_hasSkills, skillid, [](const Skill& skill) { return skill->GetSkillID(); });
    return found == _hasSkills.end() ? nullptr : *found;
}

ActorData::Skill ActorData::GetHasTalentActorSkillData(int32_t skillID) const {
    return _talent_skill_list.Find(skillID);
}

ActorData::Skill ActorData::GetLeaderSkill() const {
    const auto found = std::ranges::find(_hasSkills, GDE_SkillType::Leader,
                                         [](const Skill& skill) { return skill->GetSkillType(); });
    return found == _hasSkills.end() ? nullptr : *found;
}

std::vector<int32_t> ActorData::GetEquipSkillSyncs() const {
    std::vector<int32_t> syncs;
    for (const Skill& skill : _hasSkills)
        if (const int32_t id = skill->GetSkillSyncID(); id > 0) syncs.push_back(id);
    return syncs;
}

int32_t ActorData::CheckEmptySkillSlot() const {
    const auto empty = std::ranges::find(_skill_deck_array, DataRef<ProgramSkillScript>());
    return empty == _skill_deck_array.end() ? 0 : static_cast<int32_t>(empty - _skill_deck_array.begin()) + 1;
}

void ActorData::ClearHasSkills() {
    _hasSkills.clear();
    _skill_deck_array = {};
}

void ActorData::ClearSkills() {
    ClearHasSkills();
    _talent_skill_list.Clear();
    _actor_talent_list.clear();
    _presetDic.clear();
    _presetTalentDic.clear();
}

// ---- Test battles ----

void ActorData::LoadTestSettingSkillFromTalentList(GDE_SkillTalentType _talent_type,
                                                   const std::vector<int32_t>& skilldeck,
                                                   const std::vector<uint64_t>& runes) {
    _talent_skill_list.Clear();
    _hasSkills.clear();
    talent_type = _talent_type;
    for (const Shared<ActorTalentData>& talent : _actor_talent_list) {
        if (!UsesTalent(*talent->_script)) continue;
        const Skill skill = AddActorSkillData(talent->_script, talent->_level);
        if (skill && skill->GetSkillType() != GDE_SkillType::Active &&
            skill->GetSkillType() != GDE_SkillType::Ultimate)
            _hasSkills.push_back(skill);
    }
    for (size_t i = 0; i < skilldeck.size(); ++i) {
        const Skill skill = _talent_skill_list.Find(skilldeck[i]);
        if (!skill) continue;
        skill->_slotNum = static_cast<int32_t>(i);
        _hasSkills.push_back(skill);
    }
    for (const uint64_t rune : runes) UpdateRuneSkill(RuneItemMgr::Instance()->GetRuneItem(rune));
    AddEquipmentSkills();
}

void ActorData::InitTestLocalDefaultSkills() {
    ClearSkills();
    const auto talents = GameDB::Instance()->GetActorClassTalents(actorClass());
    if (!talents) return;
    SlotNumbers slots;
    for (const DataRef<GDS_Actor_Talent>& talent : *talents) {
        const DataRef<ProgramSkillScript> row = GameDB::Instance()->FindProgramSkill(talent->SkillID);
        if (!talent->IsStartingSkill || !row) continue;
        _hasSkills.push_back(MakeShared<ActorSkillData>(row, 1));
        slots.Give(*_hasSkills.back());
    }
}

void ActorData::InitTestSkills(const std::vector<int32_t>& testSkills) {
    ClearSkills();
    SlotNumbers slots;
    for (const int32_t id : testSkills) {
        const DataRef<ProgramSkillScript> row = GameDB::Instance()->FindSkill(id);
        if (!row) continue;
        const Skill skill = MakeShared<ActorSkillData>(row, 1);
        for (const int32_t target : UpgradedBy(*row)) AddAsUpgradeSrcSkill(target, skill);
        slots.Give(*skill);
        _hasSkills.push_back(skill);
    }
}

bool ActorData::AddAsUpgradeSrcSkill(int32_t targetSkillID, const Skill& srcSkill) {
    const Skill target = GetSkillData(targetSkillID);
    if (target) target->AddUpgradeSkill(srcSkill);
    return static_cast<bool>(target);
}
