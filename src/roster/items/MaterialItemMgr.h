#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"

class MaterialItem;
struct ServerDefItemMaterial;

// The player's stacks of materials, tickets and books, in the order in which they came.
class MaterialItemMgr : public SingletonData<MaterialItemMgr> {
public:
    inline static StaticEvent<GDE_ItemMaterialType, int32_t> eventChangeItem;  // kind and new count

    void LoadMaterialItem(const ServerList<ServerDefItemMaterial>& materials);
    Shared<MaterialItem> AddItem(int32_t scriptID, uint64_t serial,
                                 const Shared<ServerDefItemMaterial>& info);
    bool DeleteItem(uint64_t serial);
    void RemoveAllItems();

    Shared<MaterialItem> GetMaterialItem(uint64_t serial) const;
    Shared<MaterialItem> GetMaterialItemByItemID(int32_t id) const;
    Shared<MaterialItem> GetMaterialItemByType(GDE_ItemMaterialType type) const;
    std::vector<Shared<MaterialItem>> GetMaterialsByInvenType(GDE_InvenMaterialType tab) const;
    void UpdateItemCount(uint64_t serial, int32_t count);
    void Send_ChangeResetTalent(GDE_ItemMaterialType type, int32_t value);
    bool IsCraftItem() const;  // something can be crafted from them

    // Asks how many to use, and for whom; the answer sends the request.
    void UseMaterialitem(GDE_ItemMaterialType type, int32_t heroidx, const std::string& heroName);
    void UseMaterialitem(const Shared<MaterialItem>& stack);  // this one, of several of its kind
    void SetUseCount(int32_t count) { _useCount = count; }
    int32_t GetUseCount() const { return _useCount; }
    void OnEventItemUse(bool ok);

protected:
    void ReleaseInstance() override;

private:
    void OfferUse(GDE_ItemMaterialType type, int32_t heroidx, const std::string& heroName);
    void UseTalentBook(int32_t heroidx, const std::string& heroName);
    void AskToUse(const std::string& titleKey, const std::string& textKey);
    void RefuseToUse(const std::string& titleKey, const std::string& textKey);

    std::vector<Shared<MaterialItem>> _items;
    Shared<MaterialItem> _useItem;
    int32_t _useCount = 0;
    int32_t _heroidx = 0;
};
