/*
 * Gives equipment, jewels, materials, runes and plain rewards one common face for item slots. An
 * Init overload resets the object and stores one table row or a reward type, and the getters then
 * answer from whichever is set. With a serial other than 0 the item may also be in a store, and
 * level, owner, bonus and count are then looked up there on each call instead of being kept here.
 * Preview ranges for equipment come from the row and a span of levels.
 */
#include "roster/display/StandardItem.h"

#include <algorithm>

#include "battle/combat/GameCalculation.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "engine/text/Format.h"
#include "meta/rewards/RewardProcessor.h"
#include "net/account/AccountMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"

namespace {

// InitReward and IsCountableItem share this test, so a plain reward that InitReward accepts is
// also one whose count is shown.
bool ShowsCount(GDE_RewardType type) {
    return RewardProcessor::IsCountableReward(type) || type == GDE_RewardType::TicketDailiyDungeon;
}

// Fills type and range only when the group has a row. Values of 120 and 150 give "120 ~ 150", and
// equal ones a single number.
bool DescribeRange(int32_t group, int32_t lowLevel, int32_t highLevel, GDE_AbilityType& type,
                   std::string& range) {
    const DataRef<GDS_AbilityGroup> row = GameDB::Instance()->FindMainAbility(group);
    if (!row) return false;
    type = row->AbilityType;
    const float low = GameCalculation::GetBaseLevelAbility(group, type, lowLevel, 0);
    const float high = GameCalculation::GetBaseLevelAbility(group, type, highLevel, 0);
    range = FormatText(low == high ? "{0:N0}" : "{0:N0} ~ {1:N0}", low, high);
    return true;
}

}  // namespace

SelfPoolClass<StandardItem>& StandardItem::_pool() {
    // The pool is created on first use and never destroyed, so objects that are torn down at exit
    // can still reach it.
    static SelfPoolClass<StandardItem>& pool = *new SelfPoolClass<StandardItem>;
    return pool;
}

// Reset comes first because pooled objects are used again. The Init overloads store their row
// after this call, so that the reset cannot take it away.
void StandardItem::Begin(uint64_t serial, int32_t level, int32_t count) {
    Reset();
    _serialID = serial;
    _level = level;
    Count = count;
}

void StandardItem::Init(const DataRef<ProgramItemScript>& script, uint64_t serial, int32_t level,
                        int32_t count) {
    Begin(serial, level, count);
    _equipItemScript = script;
}

void StandardItem::Init(const DataRef<GDS_ItemJewel>& script, uint64_t serial, int32_t level, int32_t count) {
    Begin(serial, level, count);
    _jewelItemScript = script;
}

void StandardItem::Init(const DataRef<GDS_ItemMaterial>& script, uint64_t serial, int32_t level,
                        int32_t count) {
    Begin(serial, level, count);
    _materialItemScript = script;
}

void StandardItem::Init(const DataRef<GDS_ItemRune>& script, uint64_t serial, int32_t level, int32_t count) {
    Begin(serial, level, count);
    _runeItemScript = script;
}

void StandardItem::Init(GDE_RewardType type, int32_t count) {
    Begin(0, 0, count);
    _rewardType = type;
}

// An id without a row leaves the item reset, and so does a type that is neither listed nor
// counted.
void StandardItem::InitReward(GDE_RewardType type, int32_t itemid, int32_t level, int32_t count,
                              uint64_t serial) {
    Reset();
    // Generic, because every table has its own row type; that type selects the matching Init
    // overload.
    const auto show = [&](const auto& row) {
        if (row) Init(row, serial, level, count);
    };
    switch (type) {
        case GDE_RewardType::ItemEquip: return show(GameDB::Instance()->FindEqipItem(itemid));
        case GDE_RewardType::Rune: return show(GameDB::Instance()->FindRuneItem(itemid));
        case GDE_RewardType::Jewel: return show(GameDB::Instance()->FindJewelItem(itemid));
        case GDE_RewardType::Material: return show(GameDB::Instance()->FindMaterialItem(itemid));
        default:
            // Plain rewards have no row and no store, so level and serial are dropped.
            if (ShowsCount(type)) Init(type, count);
    }
}

// ---- What it is ----

int32_t StandardItem::GetScriptID() const {
    if (_equipItemScript) return _equipItemScript->ID;
    if (_jewelItemScript) return _jewelItemScript->ID;
    if (_materialItemScript) return _materialItemScript->ID;
    return _runeItemScript ? _runeItemScript->ID : 0;
}

// Equipment and runes are single pieces and answer false.
bool StandardItem::IsCountableItem() const {
    return ShowsCount(_rewardType) || _jewelItemScript || _materialItemScript;
}

bool StandardItem::IsSetItem() const { return _equipItemScript && _equipItemScript->SetID > 0; }

GDE_ItemGradeType StandardItem::GetGrade() const {
    return _equipItemScript ? _equipItemScript->ItemGradeType : GDE_ItemGradeType::None;
}

UIAssetIcon::IconType StandardItem::GetAssetIconType() const {
    if (_equipItemScript || _jewelItemScript || _materialItemScript) return UIAssetIcon::IconType::Item;
    return _runeItemScript ? UIAssetIcon::IconType::Rune : UIAssetIcon::IconType::Unknown;
}

std::string StandardItem::GetIconPath() const {
    if (_equipItemScript) return _equipItemScript->IconPath;
    if (_jewelItemScript) return _jewelItemScript->IconPath;
    if (_materialItemScript) return _materialItemScript->IconPath;
    return _runeItemScript ? _runeItemScript->IconPath : "";
}

TooltipType StandardItem::GetTooltipType() const {
    if (_equipItemScript) return TooltipType::ItemEquip;
    if (_jewelItemScript || _materialItemScript) return TooltipType::Item;
    if (_runeItemScript) return TooltipType::Rune;
    return _rewardType != GDE_RewardType::None ? TooltipType::Description : TooltipType::Unknown;
}

// Returns false for anything but equipment, and also when the first range has no row; preview is
// partly filled by then, so callers should use it only on true.
bool StandardItem::GetEquipitemInfo(EquipPreview& preview) const {
    if (!_equipItemScript) return false;
    const ProgramItemScript& row = *_equipItemScript;
    preview.abilityCount = row.RandomAbilityCount;
    preview.isPrimary = row.PrimaryAbilityGroupID != 0;
    preview.isAccessory = row.IsAccessory();
    // An item without a level is previewed at the account's level.
    const int32_t high = _level != 0 ? _level : AccountMgr::Instance()->accountLevel;
    // The span ends at high: a _level of 30 with _plusLevel 5 and _minusLevel 0 runs from 25 to
    // 30. A level of 3 would start at -2 and is raised to 1.
    const int32_t low = std::max(high - _plusLevel + _minusLevel, 1);
    // Accessories show no main ability, so their primary group takes its place in the first range.
    const int32_t mainGroup = preview.isAccessory ? row.PrimaryAbilityGroupID : row.MainAbilityGroupID;
    if (!DescribeRange(mainGroup, low, high, preview.abilityType, preview.randomRange)) return false;
    // The result is not checked: a missing row leaves these two fields as the caller passed them,
    // and the preview still counts.
    if (preview.isPrimary)
        DescribeRange(row.PrimaryAbilityGroupID, low, high, preview.primaryAbilityType,
                      preview.primaryRandomRange);
    return true;
}

// ---- What the stores say ----

Shared<EquipItem> StandardItem::GetEquipItem() const {
    return _serialID != 0 && _equipItemScript ? EquipItemMgr::Instance()->GetEquipItem(_serialID) : nullptr;
}

Shared<RuneItem> StandardItem::GetRuneItem() const {
    return _serialID != 0 && _runeItemScript ? RuneItemMgr::Instance()->GetRuneItem(_serialID) : nullptr;
}

uint64_t StandardItem::GetOwner() const {
    const Shared<EquipItem> item = GetEquipItem();
    return item ? item->GetOwner() : 0;
}

// Runes know for themselves whether they are worn; equipment is worn when its owner is not 0.
// Jewels and materials reach the owner test too and answer false.
bool StandardItem::IsEquiped() const {
    const Shared<RuneItem> rune = GetRuneItem();
    return rune ? rune->IsOwner() : GetOwner() != 0;
}

// The store's level goes before the one given to Init, so a piece that has been levelled shows its
// present value.
int32_t StandardItem::GetLevel() const {
    if (const Shared<EquipItem> item = GetEquipItem()) return item->baseLevel();
    if (const Shared<RuneItem> rune = GetRuneItem()) return rune->_level;
    return _level;
}

int32_t StandardItem::GetExpBonus() const {
    const Shared<EquipItem> item = GetEquipItem();
    return item ? item->GetExpBonus(0) : 0;
}

int32_t StandardItem::GetCount() const {
    // A count given to Init wins over the store. With serial 7 and Count 0, a jewel stack of 12
    // answers 12; with Count 3 it answers 3.
    if (_serialID == 0 || Count != 0) return Count;
    const auto countOf = [](const auto& stack) { return stack ? stack->_count : 0; };
    if (_jewelItemScript) return countOf(JewelItemMgr::Instance()->GetJewelItem(_serialID));
    return _materialItemScript ? countOf(MaterialItemMgr::Instance()->GetMaterialItem(_serialID)) : 0;
}

// Not const, since the comparison also fills _compareItem and _compareActor for later use. Without
// an owned item it returns before touching them.
bool StandardItem::IsGrownUpEquipItem() {
    const Shared<EquipItem> item = GetEquipItem();
    if (!item) return false;
    _isCompare = EquipItemMgr::Instance()->IsCompareItem(item, GetGrade() == GDE_ItemGradeType::Common,
                                                         _compareItem, _compareActor);
    return _isCompare;
}
