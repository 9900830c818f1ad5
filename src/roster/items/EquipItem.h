#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "net/ServerList.h"

class JewelItem;
struct ProgramItemScript;
struct ServerDefAbility;
struct ServerDefItem;

// A piece of equipment that the player owns. The helmet and chest that a hero wears by default are made by
// the game: they have no record from the server.
class EquipItem {
public:
    EquipItem(const DataRef<ProgramItemScript>& script, uint64_t serialID)
        : _script(script), _serialID(serialID) {}

    uint64_t GetOwner() const { return _ownerID; }  // the hero who wears it, or 0
    bool IsOwner() const { return _ownerID != 0; }
    GDE_ItemSlotType _slotType() const { return _slot; }
    void SetOwner(uint64_t owner, GDE_ItemSlotType slot);

    bool IsLock() const;
    void SetIsLock(bool isLock);
    const std::string& GetModelFile(GDE_ActorClassType classType) const;  // empty: that class cannot wear it

    // ---- Level. Experience raises it by a bonus. ----

    int32_t baseLevel() const;
    int32_t ItemMaxExp() const;
    int32_t GetExpBonus(int32_t exp) const;  // 0 stands for the item's own experience
    int32_t CurLevel() const;

    // ---- Abilities at the base level and a bonus ----

    float GetMainTotalAbility(int32_t bonusLevel) const;
    float GetPrimaryTotalAbility(int32_t bonusLevel) const;                      // whole, never 0
    float GetRandomTotalAbility(int32_t randomIndex, int32_t bonusLevel) const;  // index 0 to 2
    // What an enchantment would make of them.
    float GetEnchantPrimaryTotalAbility(GDE_AbilityType abilType, int16_t value, int32_t bonusLevel) const;
    float GetEnchantRandomTotalAbility(GDE_AbilityType abilType, int16_t value, int32_t bonusLevel) const;
    // The abilities that the server offers for the enchantment that is going on.
    void SetSelectAbilList(const ServerList<ServerDefAbility>& list);
    const std::vector<Shared<ServerDefAbility>>& GetSelectAbilList() const { return selectAbilList; }

    // ---- Jewels ----

    Shared<JewelItem> GetEquipJewel(int32_t slotIdx) const;  // sockets 1 to 3; empty for an empty socket
    int32_t GetNumOpeneSocket() const;
    bool IsOpenJewelSocket() const { return GetNumOpeneSocket() != 0; }

    const DataRef<ProgramItemScript> _script;
    const uint64_t _serialID;
    Shared<ServerDefItem> _info;  // edited in place by later replies
    bool isNew = false;           // since the player last looked

private:
    float TotalAbility(int32_t groupID, GDE_AbilityType type, int32_t value, int32_t bonusLevel) const;

    GDE_ItemSlotType _slot{};
    uint64_t _ownerID = 0;
    std::vector<Shared<ServerDefAbility>> selectAbilList;
};
