#include "data/ProgramItemScript.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/RewardProcessor.h"
#include "meta/rewards/Rewards.h"
#include "net/account/AccountMgr.h"
#include "net/packets/ItemPackets.h"
#include "net/requests/RewardSteps.h"
#include "net/requests/Send.h"
#include "net/requests/PaidTotal.h"
#include "presentation/sound/SoundMgr.h"
#include "presentation/sound/UISoundType.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItemMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/UIMgr.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

void PlaySound(UISoundType sound) { SoundMgr::Instance()->PlayUISound(sound); }

// Replies tell what is left of the stacks that were used.
struct StackCount {
    uint64_t serial;
    int32_t count;
};

template <class Store>
void UpdateCounts(const Shared<Store>& store, std::initializer_list<StackCount> stacks) {
    for (const StackCount& stack : stacks) store->UpdateItemCount(stack.serial, stack.count);
}

// `made` tells the stack's new count; answers by how much it grew.
template <class Store, class Item, class Record>
int32_t TakeMade(Store& store, Shared<Item> stack, Record record, const ServerDefReward& made) {
    const int32_t before = stack ? stack->_count : 0;
    if (stack)
        stack->_count = made.param;
    else
        store.AddItem(made.itemid, made.itemidx, record);
    return made.param - before;
}

void TakeMadeMaterial(const ServerDefReward& made) {
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    const Shared<ServerDefItemMaterial> record = MakeShared<ServerDefItemMaterial>();
    record->count = static_cast<int16_t>(made.param);
    const int32_t gain = TakeMade(*materials, materials->GetMaterialItem(made.itemidx), record, made);
    MissionMgr::Instance()->OnGainMaterialItem(materials->GetMaterialItem(made.itemidx), 1);
    MissionMgr::Instance()->OnCombineCraft(GDE_ItemCraftType::Material, gain);
}

void TakeMadeJewel(const ServerDefReward& made) {
    const Shared<JewelItemMgr> jewels = JewelItemMgr::Instance();
    const Shared<ServerDefItemJewel> record = MakeShared<ServerDefItemJewel>();
    record->count = static_cast<int16_t>(made.param);
    const int32_t gain = TakeMade(*jewels, jewels->GetJewelItem(made.itemidx), record, made);
    MessageBoxMgr::Instance()->ShowMessage_ItemIcon({}, Localized("ui_msgbox_craft_complete"),
                                                    Localized("ui_smithy_compound_complete"), made.itemid, 0,
                                                    GDE_RewardType::Jewel, made.newcount);
    MissionMgr::Instance()->OnCombineCraft(GDE_ItemCraftType::Jewel, gain);
}

void OpenPackage(int32_t packageID, const ServerList<ServerDefReward>& contents) {
    TakeAndQueueRewards(contents, Rewards::GetRewards(RewardPopupType::PackageMaterial, packageID));
}

}  // namespace

// ---- Requests ----

void QWNetworkMgr::SendHeroItemDisaaemble(const std::vector<uint64_t>& itemidxlist) {
    Send<&QWNetworkMgr::OnRecvHeroItemDisasemble>(
        CS_HeroItemDisaaemble{.itemidxlist = MakeShared<std::vector<uint64_t>>(itemidxlist)});
}

// `lock` is how it stands now: the request asks for the opposite.
void QWNetworkMgr::SendHeroEquipItemLock(uint64_t itemidx, bool lock) {
    Send<&QWNetworkMgr::OnRecvHeroEquipItemLock>(CS_HeroEquipItemLock{.itemidx = itemidx, .islock = !lock});
}

void QWNetworkMgr::SendEquipItemReinforce(uint64_t itemidx) {
    Send<&QWNetworkMgr::OnRecvEquipItemReinforce>(CS_EquipItemReinforce{.itemidx = itemidx});
}

void QWNetworkMgr::SendItemSocketing(uint64_t itemidx) {
    Send<&QWNetworkMgr::OnRecvItemSocketing>(CS_ItemSocketing{.itemidx = itemidx});
}

void QWNetworkMgr::SenditemEnchantStart(uint64_t itemidx, int32_t enchanttype) {
    Send<&QWNetworkMgr::OnRecvItemEnchantStart>(
        CS_ItemEnchantStart{.itemidx = itemidx, .enchanttype = static_cast<uint8_t>(enchanttype)});
}

void QWNetworkMgr::SenditemEnchantFinish(uint64_t itemidx, int32_t enchantindex) {
    Send<&QWNetworkMgr::OnRecvItemEnchantFinish>(
        CS_ItemEnchantFinish{.itemidx = itemidx, .enchantindex = static_cast<uint8_t>(enchantindex)});
}

void QWNetworkMgr::SendItemCraftStart(int32_t slot, int32_t craftid, int32_t main_per1, int32_t main_per2,
                                      int32_t main_per3) {
    Send<&QWNetworkMgr::OnRecvItemCraftStart>(CS_ItemCraftStart{.slot = static_cast<uint8_t>(slot),
                                                                .craftid = craftid,
                                                                .main_per1 = main_per1,
                                                                .main_per2 = main_per2,
                                                                .main_per3 = main_per3});
}

void QWNetworkMgr::SendItemCraftFinish(int32_t slot, int32_t craftid, int32_t mode) {
    Send<&QWNetworkMgr::OnRecvItemCraftFinish>(CS_ItemCraftFinish{
        .slot = static_cast<uint8_t>(slot), .craftid = craftid, .mode = static_cast<uint8_t>(mode)});
}

void QWNetworkMgr::SendItemCraftMaterialStart(int32_t craftid, int32_t multicraft) {
    Send<&QWNetworkMgr::OnRecvItemCraftMaterialStart>(
        CS_ItemCraftMaterailStart{.craftid = craftid, .multicraft = multicraft});
}

void QWNetworkMgr::SendCraftSlotUnlock() { Send<&QWNetworkMgr::OnRecvCraftSlotUnlock>(CS_CraftSlotUnlock{}); }

void QWNetworkMgr::SendRuneUpgrade(uint64_t runeidx) {
    Send<&QWNetworkMgr::OnRecvRuneUpgrade>(CS_RuneUpgrade{.idx = runeidx});
}

void QWNetworkMgr::SendItemUse(uint64_t idx, int32_t usecount, int32_t heroidx) {
    Send<&QWNetworkMgr::OnRecvItemUse>(CS_ItemUse{.idx = idx, .usecount = usecount, .heroidx = heroidx});
}

void QWNetworkMgr::SendEquipInventoryExtend() {
    Send<&QWNetworkMgr::OnRecvEquipInventoryExtend>(CS_InvenExtendCount{});
}

// ---- Equipment ----

void QWNetworkMgr::OnRecvHeroItemDisasemble(const SC_HeroItemDisaaemble& reply) {
    const std::vector<uint64_t> items = reply.itemidxlist ? *reply.itemidxlist : std::vector<uint64_t>();
    EquipItemMgr::Instance()->UnEquipPresetItems(items);
    EquipItemMgr::Instance()->DeleteItem(items);
    if (reply.rewardlist) {
        const Shared<Rewards> rewards = Rewards::GetRewards(RewardPopupType::Disassamble, 0);
        for (const auto& gain : *reply.rewardlist) RewardProcessor::Process_rewardDisassemble(*gain, rewards);
        ShowRewards(rewards);
    }
    MissionMgr::Instance()->OnDisassemble(static_cast<int32_t>(items.size()), !reply.rewardlist);
}

void QWNetworkMgr::OnRecvHeroEquipItemLock(const SC_HeroEquipItemLock& reply) {
    const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(reply.itemidx);
    if (!item) return;
    item->SetIsLock(reply.islock != 0);
    EquipItemMgr::Instance()->OnChangeItemData(reply.itemidx);
}

void QWNetworkMgr::OnRecvEquipItemReinforce(const SC_EquipItemReinforce& reply) {
    const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(reply.itemidx);
    if (!item) return;
    item->_info->level = reply.itemlevel;
    item->_info->exp = reply.exp;
    EquipItemMgr::Instance()->OnChangeItemData(reply.itemidx);
    MaterialItemMgr::Instance()->UpdateItemCount(reply.main_idx1, reply.main_count1);
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, reply.usercost);
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::Reinforce);

    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    const std::string name =
        texts->GetColorLocalizeStr(item->_script->InName, EnumText(item->_script->ItemGradeType));
    MessageBoxMgr::Instance()->ShowMessage_ItemIcon(
        {}, Localized("ui_smithy_reinforce"), Localized("ui_equip_reinforce_complete_desc", {name}),
        item->_script->ID, reply.itemlevel, GDE_RewardType::ItemEquip, 0, {}, reply.itemidx);
}

void QWNetworkMgr::OnRecvItemSocketing(const SC_ItemSocketing& reply) {
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, reply.cur_currency);
    if (const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(reply.itemidx)) {
        item->_info->jewelSlotCount = reply.slotcount;
        EquipItemMgr::Instance()->OnChangeItemData(reply.itemidx);
        PlaySound(UISoundType::Get_Item_1);
        Tell("ui_msg_smithy_socketing_complete");
    }
    // Without the store's event.
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    if (const Shared<MaterialItem> material = materials->GetMaterialItem(reply.material_itemidx)) {
        material->_count = reply.material_count;
        if (material->_count == 0) materials->DeleteItem(material->_serialID);
    }
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::socketing);
}

void QWNetworkMgr::OnRecvItemEnchantStart(const SC_ItemEnchantStart& reply) {
    const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(reply.itemidx);
    if (!item) return;
    item->_info->enchantcount = reply.enchantcount;
    item->_info->enchanttype = reply.enchanttype;
    UpdateCounts(MaterialItemMgr::Instance(), {{reply.main_idx1, reply.main_count1},
                                               {reply.main_idx2, reply.main_count2},
                                               {reply.main_idx3, reply.main_count3}});
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, reply.usercost);
    item->SetSelectAbilList(reply.abilitylist);
}

void QWNetworkMgr::OnRecvItemEnchantFinish(const SC_ItemEnchantFinish& reply) {
    const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(reply.itemidx);
    if (!item) return;
    ServerDefItem& info = *item->_info;
    const auto enchant = [&](uint8_t& type, int16_t& value) {
        type = reply.type;
        value = reply.value;
    };
    switch (reply.enchanttype) {
        case 1: enchant(info.primaryAbilityType, info.primaryAbilityValue); break;
        case 2: enchant(info.randomAbilityType1, info.randomAbilityValue1); break;
        case 3: enchant(info.randomAbilityType2, info.randomAbilityValue2); break;
        case 4: enchant(info.randomAbilityType3, info.randomAbilityValue3); break;
        default: break;
    }
    MissionMgr::Instance()->OnEnchant();
}

void QWNetworkMgr::OnRecvEquipInventoryExtend(const SC_InvenExtendCount& reply) {
    AccountMgr::Instance()->SetMaxInventorySlot(reply.invenequipcount);
    TakePaidTotal(reply.pricetype, reply.value);
}

// ---- Runes and consumables ----

void QWNetworkMgr::OnRecvRuneUpgrade(const SC_RuneUpgrade& reply) {
    AccountMgr::Instance()->SetRuneUpgradeCount(reply.upgradecount);
    PlaySound(reply.result != 0 ? UISoundType::Rune_Enchant_Success : UISoundType::Rune_Enchant_Fail);
    RuneItemMgr::Instance()->OnRuneUpgrade(reply.result != 0, reply.idx, reply.level);
    if (reply.result == 0) return;
    std::vector<Shared<ActorData>> heroes;
    ActorDataMgr::Instance()->GetActorList(heroes);
    for (const Shared<ActorData>& hero : heroes)
        if (hero->IsEquipedItemCurPreset(reply.idx)) hero->ChangeTalentPreset(hero->talent_type);
}

void QWNetworkMgr::OnRecvItemUse(const SC_ItemUse& reply) {
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    const Shared<MaterialItem> material = materials->GetMaterialItem(reply.idx);
    if (!material) return;
    materials->UpdateItemCount(reply.idx, reply.count);
    switch (material->_script->ItemMaterialType) {
        case GDE_ItemMaterialType::RecoverFatigue:
            AccountMgr::Instance()->UpdateStamina(reply.value1);
            Tell("ui_useitem_fatigue");
            PlaySound(UISoundType::Use_Skill_Item);
            break;
        case GDE_ItemMaterialType::RecoverCorruption:
            AccountMgr::Instance()->SetCorruption(reply.value1);
            Tell("ui_useitem_corruption");
            PlaySound(UISoundType::Use_Skill_Item);
            break;
        case GDE_ItemMaterialType::TalentPoint:
            if (const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(SerialOf(reply.heroidx))) {
                hero->SetTalent_point(reply.value1);
                PlaySound(UISoundType::Use_Skill_Item);
            }
            break;
        case GDE_ItemMaterialType::Package:
            if (reply.rewardlist) OpenPackage(material->_script->ID, reply.rewardlist);
            break;
        default: break;
    }
}

// ---- Smithy ----

void QWNetworkMgr::OnRecvItemCraftStart(const SC_ItemCraftStart& reply) {
    const Shared<ServerDefItemCraft> craft = MakeShared<ServerDefItemCraft>();
    craft->slot = reply.slot;
    craft->craftid = reply.craftid;
    craft->finishtime = reply.finishtime;
    craft->rewardid = reply.rewarditemid;
    AccountMgr::Instance()->UpdateItemCraft(craft);
    MissionMgr::Instance()->OnBeginMakingCraft();
    UpdateCounts(MaterialItemMgr::Instance(), {{reply.recipe_idx, reply.recipe_count},
                                               {reply.main_idx1, reply.main_count1},
                                               {reply.main_idx2, reply.main_count2},
                                               {reply.main_idx3, reply.main_count3},
                                               {reply.sub_idx1, reply.sub_count1},
                                               {reply.sub_idx2, reply.sub_count2}});
    PlaySound(UISoundType::Craft_Start);
}

void QWNetworkMgr::OnRecvItemCraftFinish(const SC_ItemCraftFinish& reply) {
    AccountMgr::Instance()->DeleteItemCraft(reply.slot);
    MaterialItemMgr::Instance()->UpdateItemCount(reply.itemidx, reply.itemcount);
    if (reply.rewardtype == ToInt(GDE_RewardType::ItemEquip) && reply.rewarditem)
        RewardProcessor::Process_Craft(reply.rewarditem, Rewards::GetRewards(RewardPopupType::Craft, 0));
}

void QWNetworkMgr::OnRecvItemCraftMaterialStart(const SC_ItemCraftMaterialStart& reply) {
    if (reply.rewarditem && reply.rewarditem->type != 0) {
        if (reply.resultitemtype == ToInt(GDE_ItemMaterialType::Craft))
            TakeMadeMaterial(*reply.rewarditem);
        else if (reply.resultitemtype == ToInt(GDE_ItemMaterialType::Jewel))
            TakeMadeJewel(*reply.rewarditem);
    }

    const std::initializer_list<StackCount> spent = {{reply.main_idx1, reply.main_count1},
                                                     {reply.main_idx2, reply.main_count2},
                                                     {reply.main_idx3, reply.main_count3}};
    if (reply.itemcrafttype == ToInt(GDE_ItemCraftType::Material))
        UpdateCounts(MaterialItemMgr::Instance(), spent);
    else
        UpdateCounts(JewelItemMgr::Instance(), spent);
    if (reply.costtype == ToInt(GDE_PriceType::Gold))
        CurrencyMgr::Instance()->Increase(GDE_PriceType::Gold, -reply.cost);
}

void QWNetworkMgr::OnRecvCraftSlotUnlock(const SC_CraftSlotUnlock& reply) {
    AccountMgr::Instance()->maxcraftslot = reply.slotcount;
    TakePaidTotal(reply.pricetype, reply.value);
}
