/*
 * Fills the records that tooltips are built from. The SetData overloads taking an id or a data
 * object look up the script or item and pass it to the overload that copies its fields, so the
 * null check sits in one place. Text fields mostly receive localization keys, some made by adding
 * a suffix to the row's InName. TooltipData_Standard differs: it stores no texts and derives them
 * from its item slot on each call.
 */
#include "ui/tooltips/TooltipData.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "meta/rewards/RewardTypeUI.h"
#include "roster/display/StandardItem.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"

DESCRIBE_COMPONENT(TooltipDataBase, Component, FIELDS())
DESCRIBE_COMPONENT(TooltipData_Actor, TooltipDataBase, FIELDS())
DESCRIBE_COMPONENT(TooltipData_Desc, TooltipDataBase, FIELDS(kName, kDesc, kSprite, iconType, paramList))
DESCRIBE_COMPONENT(TooltipData_Item, TooltipDataBase, FIELDS())
DESCRIBE_COMPONENT(TooltipData_ItemEquip, TooltipDataBase, FIELDS())
DESCRIBE_COMPONENT(TooltipData_Skill, TooltipDataBase, FIELDS())
DESCRIBE_COMPONENT(TooltipData_SkillClose, TooltipData_Skill, FIELDS())
DESCRIBE_COMPONENT(TooltipData_SkillAffect, TooltipDataBase, FIELDS(affectType, conNotDispell))
DESCRIBE_COMPONENT(TooltipData_Standard, TooltipDataBase, FIELDS(_itemSlot))
DESCRIBE_COMPONENT(TooltipData_TitleDesc, TooltipDataBase, FIELDS(title, desc, paramList, isLocalKey))
DESCRIBE_COMPONENT(tooltip_test, Component,
                   FIELDS(actorData1, actorData2, skillData1, skillData2, itemData1, itemData2))

CDE_MenuIcon TooltipDataBase::GetMenuIcon(GDE_RewardType type) {
    switch (type) {
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: return CDE_MenuIcon::Gem;
        case GDE_RewardType::TeamExp: return CDE_MenuIcon::TeamExp;
        case GDE_RewardType::MarkTalentPoint:
        case GDE_RewardType::LionTalentPoint:
        case GDE_RewardType::ScarletTalentPoint: return CDE_MenuIcon::SkillPoint;
        case GDE_RewardType::MissionToken: return CDE_MenuIcon::MissionToken;
        case GDE_RewardType::TicketDailiyDungeon: return CDE_MenuIcon::DailyDungeon;
        case GDE_RewardType::EquipExp: return CDE_MenuIcon::EquipExp;
        // Unlisted types end up here, so a new reward type shows Gold until it gets a case of its
        // own.
        default: return CDE_MenuIcon::Gold;
    }
}

void TooltipData_Actor::SetData(int32_t actor_id) {
    // Ids count from 1; 0 and negative ones are refused before the lookup.
    if (actor_id <= 0) return Log::DebugError("invalid actorID");
    SetData(GameDB::Instance()->FindActor(actor_id));
}

void TooltipData_Actor::SetData(const DataRef<GDS_Actor>& script) {
    // Also catches an id that has no row, as the id overload passes on its lookup result
    // unchecked.
    if (!script) return Log::DebugError("invalid actorScript");
    actorID = script->ID;
    iconPath = script->IconPath;
    kActorName = script->InName;
    kClassType = EnumText(script->ActorClassType);
    // The story key is built from the name key: "knight" gives "knight_story".
    kActorDesc = script->InName + "_story";
}

void TooltipData_Actor::SetData(const Shared<ActorData>& data) {
    if (!data) return Log::DebugError("invalid actorData");
    SetData(data->actorScript());
}

void TooltipData_Desc::SetData(const std::string& desc, const std::string& name, const Ref<Sprite>& sprite,
                               const std::vector<std::string>& params) {
    // Only the name is required. An empty desc, a null sprite or no params are stored as they
    // come, and iconType is left alone.
    if (name.empty()) return Log::DebugError("invalid key");
    kName = name;
    kDesc = desc;
    kSprite = sprite;
    paramList = params;
}

void TooltipData_Item::SetData(int32_t item_id, GDE_RewardType item_type) {
    // Neither value is checked here, unlike in the actor and skill records.
    itemID = item_id;
    kitemType = item_type;
}

void TooltipData_ItemEquip::SetData(uint64_t itemSerialID) {
    // A serial that yields no item is caught by the null check in the other overload.
    SetData(EquipItemMgr::Instance()->GetEquipItem(itemSerialID));
}

void TooltipData_ItemEquip::SetData(const Shared<EquipItem>& item) {
    // Checked before the first assignment, so a refused item leaves the record's fields consistent
    // with each other.
    if (!item) return Log::DebugError("invalid itemScript");
    itemID = item->_script->ID;
    // Name and description receive the same key, with no suffix to tell them apart.
    kItemName = kItemDesc = item->_script->InName;
    kItemIconPath = item->_script->IconPath;
    kItemGrade = item->_script->ItemGradeType;
    // Keeps a share of the item itself, so it stays alive as long as this record refers to it.
    kEquipitem = item;
}

void TooltipData_Skill::SetData(int32_t skill_id, bool activated, int32_t needActorGrade,
                                bool is_leader_skill) {
    if (skill_id <= 0) return Log::DebugError("invalid skillID");
    SetData(GameDB::Instance()->FindSkill(skill_id), activated, needActorGrade, is_leader_skill);
}

void TooltipData_Skill::SetData(const DataRef<ProgramSkillScript>& script, bool activated,
                                int32_t needActorGrade, bool is_leader_skill) {
    if (!script) return Log::DebugError("invalid skillScript");
    skillID = script->ID;
    iconPath = script->IconPath;
    kSkillName = script->InName;
    kSkillDesc = script->InName + "_desc";
    // SkillPower is a fraction: 1.5 is shown as "150%" and 0.125 as "12.5%".
    skillParam1 = FormatFloat(script->SkillPower * 100, "0.##") + "%";
    // This flag and isLeaderSkill are never both true. An activated skill sets neither; one not
    // yet activated sets isLeaderSkill if it is a leader skill and this flag otherwise.
    bEnableActivated = !activated && !is_leader_skill;
    // Stored even when the skill is activated, so read it together with bEnableActivated.
    activateParam1 = std::to_string(needActorGrade);
    isLeaderSkill = is_leader_skill && !activated;
}

void TooltipData_SkillAffect::SetData(const std::string& type, bool isCanNotDispell) {
    affectType = type;
    conNotDispell = isCanNotDispell;
}

void TooltipData_Standard::InitStandardItemSlot() {
    // Looked up once and then kept; a slot set in the scene takes precedence over the one on this
    // object.
    if (!_itemSlot) _itemSlot = GetComponent<StandardItemSlot>();
}

Shared<StandardItem> TooltipData_Standard::GetItemData() {
    InitStandardItemSlot();
    // Null both when there is no slot and when the slot holds no item, so callers need one check.
    return _itemSlot ? _itemSlot->item() : nullptr;
}

std::string TooltipData_Standard::GetTooltipName() {
    const Shared<StandardItem> item = GetItemData();
    // Without a reward type there is no key to ask for, and the name stays empty.
    if (!item || item->GetRewardType() == GDE_RewardType::None) return {};
    return RewardTypeUI::GetRewardTooltipKey(item->GetRewardType());
}

std::string TooltipData_Standard::GetDesc() {
    const std::string name = GetTooltipName();
    // An empty name stays empty; adding the suffix anyway would give the key "_desc", which
    // callers could not tell from a real one.
    return name.empty() ? name : name + "_desc";
}

void TooltipData_TitleDesc::SetData(const std::string& _title, const std::string& _desc,
                                    const std::vector<std::string>& pram) {
    // A parameter list goes only with a localized description, hence true. The other overload does
    // not touch paramList, so it is stored here.
    SetData(_title, _desc, true);
    paramList = pram;
}

void TooltipData_TitleDesc::SetData(const std::string& _title, const std::string& _desc, bool is_local_key) {
    title = _title;
    desc = _desc;
    isLocalKey = is_local_key;
}
