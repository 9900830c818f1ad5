/*
 * Rune storage, the equip checks and the upgrade result all pass to NotBuilt, and no argument is
 * read. Should it return, the answers are empty references and lists, false, or 0 for the numeric
 * ones.
 */
#include "roster/RuneItemMgr.h"

#include "core/NotBuilt.h"

void RuneItemMgr::LoadRuneItem(const ServerList<ServerDefItemRune>&) { NotBuilt(); }

Shared<RuneItem> RuneItemMgr::AddItem(int32_t, uint64_t, const Shared<ServerDefItemRune>&) {
    NotBuilt();
    return {};
}

bool RuneItemMgr::DeleteItem(uint64_t) {
    NotBuilt();
    return false;
}

void RuneItemMgr::RemoveAllItems() { NotBuilt(); }

Shared<RuneItem> RuneItemMgr::GetRuneItem(uint64_t) {
    NotBuilt();
    return {};
}

std::vector<Shared<RuneItem>> RuneItemMgr::GetRuneItems(RuneEnhanceTab) {
    NotBuilt();
    return {};
}

bool RuneItemMgr::ableEquipRune(int32_t) {
    NotBuilt();
    return false;
}

bool RuneItemMgr::IsAbleNewEquipRune(int32_t) {
    NotBuilt();
    return false;
}

// The fallback is the number 0, not an empty reference as in GetRuneItem.
uint64_t RuneItemMgr::CheckEquipRune(const Shared<ActorData>&, int32_t) {
    NotBuilt();
    return {};
}

int32_t RuneItemMgr::GetHighestLevel() {
    NotBuilt();
    return {};
}

void RuneItemMgr::OnRuneUpgrade(bool, uint64_t, int32_t) { NotBuilt(); }

void RuneItemMgr::SetIsNew() { NotBuilt(); }

bool RuneItemMgr::InitInstance() { return true; }

// Empty, so runes are not removed here; that is left to RemoveAllItems.
void RuneItemMgr::ReleaseInstance() {}
