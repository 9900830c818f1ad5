/*
 * Loading, lookup, counting and use of materials all go to NotBuilt, without a look at the
 * arguments. If it returns, lookups give an empty reference or list and the yes-or-no questions
 * give false. Only InitInstance and ReleaseInstance finish without it.
 */
#include "roster/MaterialItemMgr.h"

#include "core/NotBuilt.h"

void MaterialItemMgr::LoadMaterialItem(const ServerList<ServerDefItemMaterial>&) { NotBuilt(); }

Shared<MaterialItem> MaterialItemMgr::AddItem(int32_t, uint64_t, const Shared<ServerDefItemMaterial>&) {
    NotBuilt();
    return {};
}

// The fallback is false, the same for every serial passed in.
bool MaterialItemMgr::DeleteItem(uint64_t) {
    NotBuilt();
    return false;
}

void MaterialItemMgr::RemoveAllItems() { NotBuilt(); }

Shared<MaterialItem> MaterialItemMgr::GetMaterialItem(uint64_t) {
    NotBuilt();
    return {};
}

Shared<MaterialItem> MaterialItemMgr::GetMaterialItemByItemID(int32_t) {
    NotBuilt();
    return {};
}

Shared<MaterialItem> MaterialItemMgr::GetMaterialItemByType(GDE_ItemMaterialType) {
    NotBuilt();
    return {};
}

std::vector<Shared<MaterialItem>> MaterialItemMgr::GetMaterialsByInvenType(GDE_InvenMaterialType) {
    NotBuilt();
    return {};
}

void MaterialItemMgr::UpdateItemCount(uint64_t, int32_t) { NotBuilt(); }

void MaterialItemMgr::Send_ChangeResetTalent(GDE_ItemMaterialType, int32_t) { NotBuilt(); }

bool MaterialItemMgr::IsCraftItem() {
    NotBuilt();
    return false;
}

void MaterialItemMgr::UseMaterialitem(GDE_ItemMaterialType, int32_t, const std::string&) { NotBuilt(); }

void MaterialItemMgr::OnEventItemUse(bool) { NotBuilt(); }

bool MaterialItemMgr::InitInstance() { return true; }

// Leaves everything as it is; RemoveAllItems is not called from here.
void MaterialItemMgr::ReleaseInstance() {}
