#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"

class ActorData;
class EquipItem;
class UIItemDetail;
struct ServerDefHeroPreset;
struct ServerDefItem;

// The player's equipment by server serial. What a hero wears stands in its presets; the items mirror the
// current one.
class EquipItemMgr : public SingletonData<EquipItemMgr> {
public:
    using Item = Shared<EquipItem>;

    inline static StaticEvent<uint64_t, int32_t> eventChangeItemCount;  // count 0: it is gone
    inline static StaticEvent<uint64_t> eventChangeItemData;

    // ---- Items come and go ----

    void LoadEquipItem(const ServerList<ServerDefItem>& items);
    Item AddItem(int32_t scriptID, uint64_t itemSerialID, uint64_t ownerActor, GDE_ItemSlotType slot,
                 const Shared<ServerDefItem>& info);
    bool DeleteItem(uint64_t serialID);
    void DeleteItem(const std::vector<uint64_t>& itemidxlist);  // announces each
    void RemoveAllItems();

    // ---- Finding them ----

    Item GetEquipItem(uint64_t itemSerialID) const;
    Item GetEquipItem(uint64_t actorID, GDE_ItemSlotType slottype) const;
    Item GetEquipItem(uint64_t actorID, int32_t presetSlot, GDE_ItemSlotType slottype) const;
    Item GetEquipItem(const Shared<ActorData>& actor, GDE_ItemSlotType slottype) const;
    Item GetEquipDefaultItem(uint64_t actorID, GDE_ItemSlotType slottype) const;
    std::vector<Item> GetSlotEquipItems(uint64_t actorID, int32_t presetSlot);
    std::vector<Item> GetEquipSetItemList(uint64_t actorID, int32_t presetSlot);
    int32_t SetItemCount(uint64_t actorID, int32_t presetSlot);  // of items that belong to a set
    std::vector<Item> GetPartsTypeEquipList(GDE_ItemPartsType partsType, bool is_smithy,
                                            GDE_ActorClassType classType, uint64_t actorSerial,
                                            bool isOwnerFilter, bool isNew) const;
    int32_t GetItemCount() const;

    // ---- Wearing ----

    bool Equip(uint64_t actorSerialID, uint64_t itemSerialID, GDE_ItemSlotType slot);
    bool Equip(uint64_t actorSerialID, const Item& item, GDE_ItemSlotType slot);
    Item EquipDefaultItem(uint64_t actorid, GDE_ItemSlotType slot);
    bool UnEquip(const Item& item, GDE_ItemSlotType slotType);
    void UnEquipAll(uint64_t actorID);
    void ResetActorEquipItems(uint64_t actorSerialID, const Shared<ServerDefHeroPreset>& preset);
    void UnEquipPresetItems(const std::vector<uint64_t>& itemidxlist);
    void EquipJewel(uint64_t itemidx, int32_t jewelSlot, int32_t jewelid);

    // ---- Could a hero wear something better? ----

    bool isEquipAbleItem(const Shared<ActorData>& data,
                         GDE_ItemSlotType slotType) const;  // empty, and something fits
    // How the hero's two ratings would change, into _compareCombatDmg and _compareCombatArmor. The worn item, and
    // the candidate, can be counted at full expertise. A ring takes the place of the first one.
    void SetCombatValue(const Item& rewarditem, const Shared<ActorData>& actor, bool isJewel, bool isMaxEquip,
                        bool isMaxDetail);
    bool GetIsGrownUp() const { return _compareCombatDmg > 0 || _compareCombatArmor > 0; }
    bool CompareItem(const Shared<ActorData>& actorData, const Item& rewardItem);
    // These tell the hero and what it wears in that place, too. The second one chooses the hero by the item.
    bool CompareItem(int32_t actorId, const Item& rewardItem, bool isCommon, Item& comapreItem,
                     Shared<ActorData>& actorData);
    bool IsCompareItem(const Item& rewardItem, bool isCommon, Item& comapreItem,
                       Shared<ActorData>& actorData);

    // ---- For the item screens ----

    void SetIsNew(GDE_ActorClassType classType);
    std::vector<Item> GetNewItemList() const;
    void OnChangeItemData(uint64_t itemidx);
    void SocketingEquipItem(const Item& item);
    void ReinforceEquipitem(const Item& item);
    // Opens the window for taking apart what is selected: a copy of the list, or without one what was before.
    // An empty list opens nothing.
    using SerialList = Shared<std::vector<uint64_t>>;
    void SetDisassembList(const SerialList& list);
    const SerialList& GetDisassembleList() const { return _disassemblItemlist; }
    bool SelectDiassembleItem(uint64_t idx);  // or takes it back, and then answers true
    void SetDetailItem(const Ref<UIItemDetail>& panel);
    void UnloadDetail();
    bool IsHaveMaxLevelItem() const;

    Item _compareItem;
    Item _rewarditem;
    bool _isCompare = false;
    Shared<ActorData> _compareActor;
    Item _socketItem;
    Item _reinForceItem;
    int32_t _compareCombatDmg = 0;
    int32_t _compareCombatArmor = 0;

private:
    Item GetEquipItem(const Shared<ActorData>& actor, int32_t presetSlot, GDE_ItemSlotType slottype) const;
    std::vector<Item> WornItems(uint64_t actorID, int32_t presetSlot,
                                std::initializer_list<GDE_ItemSlotType> slots);
    bool HasEmptySlotFor(const Shared<ActorData>& hero, const EquipItem& item) const;
    static int32_t DefaultItemID(GDE_ItemSlotType slot);  // 0 for slots without one

    std::vector<Item> _items;
    SerialList _disassemblItemlist;
    Ref<UIItemDetail> _disassembleDetail;
};
