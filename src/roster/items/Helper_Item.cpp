/*
 * Answers small questions about equipment, fills reward widgets and builds items for test battles.
 * Most of it only reads the item or table row it is given. _CreateTestEquipItem is the exception:
 * it makes up the record that the server would otherwise send and hands it to EquipItemMgr, so the
 * result is stored like an owned item.
 */
#include "roster/items/Helper_Item.h"

#include <cmath>

#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/SmithyTables.h"
#include "meta/rewards/RewardItem.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "ui/localize/LocalizeMgr.h"

void Helper_Item::SetReward(const Ref<RewardItem>& _reward_item, GDE_RewardType _reward_type,
                            int32_t _reward_id, int32_t _reward_count, bool _is_received,
                            int32_t _reward_level) {
    // Without a reward type the widget keeps what it showed before.
    if (!_reward_item || _reward_type == GDE_RewardType::None) return;
    _reward_item->SetRewardInfo(RewardInfo{._rewardType = _reward_type,
                                           ._num = _reward_count,
                                           ._rewardItemID = _reward_id,
                                           ._rewardItemLevel = _reward_level,
                                           ._isReceived = _is_received});
}

bool Helper_Item::IsAccessory(GDE_ItemSlotType slot) {
    return slot == GDE_ItemSlotType::Neck || slot == GDE_ItemSlotType::Ring1 ||
           slot == GDE_ItemSlotType::Ring2;
}

std::string Helper_Item::ColoredName(const EquipItem& item) {
    return LocalizeMgr::Instance()->GetItemColorLocalizeStr(item._script->InName,
                                                            EnumText(item._script->ItemGradeType));
}

bool Helper_Item::CanReinforce(const EquipItem& item) {
    // The limit is inclusive: an item exactly at MaxReinforceLevel still qualifies.
    return item.baseLevel() <= GameDB::MaxReinforceLevel &&
           item.GetExpBonus(0) == GameDB::ItemExpertiseMaxLevel;
}

float Helper_Item::GetReinforceCost(const GDS_ItemReinforce& row, int32_t level) {
    // LevelCost is a percentage that compounds for each level above 1, and the result is rounded
    // up. A BaseCost of 100 and a LevelCost of 50 give 100 at level 1, 150 at level 2 and 225 at
    // level 3.
    return std::ceil(row.BaseCost * std::pow(row.LevelCost * 0.01f + 1, static_cast<float>(level - 1)));
}

Shared<EquipItem> Helper_Item::_CreateTestEquipItem(int32_t itemid, int32_t level, int32_t RandomRange,
                                                    GDE_ItemSlotType slottype, GDE_AbilityType primaryType,
                                                    GDE_AbilityType randomAbilityType1,
                                                    GDE_AbilityType randomAbilityType2,
                                                    GDE_AbilityType randomAbilityType3, int32_t jewelID1) {
    if (itemid == 0 && slottype == GDE_ItemSlotType::Chest) itemid = GameDB::DefaultChestItemID;
    if (itemid == 0 && slottype == GDE_ItemSlotType::Helmet) itemid = GameDB::DefaultHeadItemID;
    const DataRef<ProgramItemScript> script = GameDB::Instance()->FindEqipItem(itemid);
    // An id without a definition ends here, before a record is made or stored.
    if (!script) return {};

    const auto mainAbilities = GameDB::Instance()->FindAbilitysGroup(script->MainAbilityGroupID);
    // One value serves the main ability and all three random ones. It has to fit 16 bits: 40000
    // would turn into -25536.
    const auto value = static_cast<int16_t>(RandomRange);
    const Shared<ServerDefItem> info = MakeShared<ServerDefItem>();
    // The serial is made locally. The same number goes to AddItem below, so the record and the
    // stored item agree on it.
    info->itemidx = TaviUtil::getNextUniqueID();
    info->itemid = itemid;
    info->level = static_cast<uint16_t>(level);
    // Only a group with a single ability settles the main type; with several, the record keeps the
    // type it was created with.
    if (mainAbilities->size() == 1)
        info->mainAbilityType = static_cast<uint8_t>(mainAbilities->front()->AbilityType);
    info->mainAbilityValue = value;
    info->primaryAbilityType = static_cast<uint8_t>(primaryType);
    // The count is 3 whatever types were passed.
    info->randomAbilityCount = 3;
    info->randomAbilityType1 = static_cast<uint8_t>(randomAbilityType1);
    info->randomAbilityType2 = static_cast<uint8_t>(randomAbilityType2);
    info->randomAbilityType3 = static_cast<uint8_t>(randomAbilityType3);
    info->randomAbilityValue1 = info->randomAbilityValue2 = info->randomAbilityValue3 = value;
    info->jewelSlotCount = 1;
    info->jewelSlotID1 = jewelID1;
    return EquipItemMgr::Instance()->AddItem(itemid, info->itemidx, 0, slottype, info);
}
