#include "net/account/AccountMgr.h"

#include "core/NotBuilt.h"

std::string AccountMgr::UserNo() const {
    NotBuilt();
    return {};
}

void AccountMgr::SetNickName(const std::string&) { NotBuilt(); }

void AccountMgr::SetAccountExp(int32_t) { NotBuilt(); }

void AccountMgr::SetBeforeAccountData() { NotBuilt(); }

bool AccountMgr::IsMaxLevel() {
    NotBuilt();
    return false;
}

void AccountMgr::AddDelayExp(int32_t) { NotBuilt(); }

void AccountMgr::ProcessDealyedExp() { NotBuilt(); }

void AccountMgr::SetStamina(int64_t, int32_t) { NotBuilt(); }

void AccountMgr::UpdateStamina(int32_t) { NotBuilt(); }

void AccountMgr::SetMaxStamina(int32_t) { NotBuilt(); }

int32_t AccountMgr::GetRemainStaminaRefrechSecond() {
    NotBuilt();
    return {};
}

bool AccountMgr::IsNeedStaminaRefresh() {
    NotBuilt();
    return false;
}

bool AccountMgr::EnoughStamina() {
    NotBuilt();
    return false;
}

void AccountMgr::SetCorruption(int32_t) { NotBuilt(); }

void AccountMgr::SetCorruptiontime(int32_t) { NotBuilt(); }

bool AccountMgr::EnoughCorruiption() {
    NotBuilt();
    return false;
}

void AccountMgr::SetDailyTicket(int64_t, int32_t) { NotBuilt(); }

int32_t AccountMgr::GetRemainDailyTicketRefreshSecond() {
    NotBuilt();
    return {};
}

bool AccountMgr::IsMaxDailyTicket() {
    NotBuilt();
    return false;
}

bool AccountMgr::IsNeedDailyTicketRefresh() {
    NotBuilt();
    return false;
}

void AccountMgr::SetDailyDungeonType(GDE_MapType) { NotBuilt(); }

void AccountMgr::SetCurSelectDayOfWeek(DayOfWeek) { NotBuilt(); }

void AccountMgr::LoadItemCraftList(const ServerList<ServerDefItemCraft>&) { NotBuilt(); }

Shared<ServerDefItemCraft> AccountMgr::GetItemCraft(uint8_t) {
    NotBuilt();
    return {};
}

void AccountMgr::UpdateItemCraft(const Shared<ServerDefItemCraft>&) { NotBuilt(); }

void AccountMgr::UpdateCraft(uint8_t) { NotBuilt(); }

void AccountMgr::DeleteItemCraft(uint8_t) { NotBuilt(); }

void AccountMgr::SetMaxExploreSlot(int32_t) { NotBuilt(); }

void AccountMgr::SetCurExploreSlot(int32_t) { NotBuilt(); }

void AccountMgr::LoadExploretList(const ServerList<ServerDefExplore>&) { NotBuilt(); }

Shared<ServerDefExplore> AccountMgr::GetExplore(int32_t) {
    NotBuilt();
    return {};
}

void AccountMgr::UpdateIExplore(const Shared<ServerDefExplore>&) { NotBuilt(); }

void AccountMgr::UpdateExplore(int32_t) { NotBuilt(); }

void AccountMgr::DeleteIExplore(int32_t) { NotBuilt(); }

Shared<ServerDefExplore> AccountMgr::GetComplteExplore() {
    NotBuilt();
    return {};
}

bool AccountMgr::IsExplore(int32_t) {
    NotBuilt();
    return false;
}

bool AccountMgr::IsCompleteExplore(int32_t) {
    NotBuilt();
    return false;
}

void AccountMgr::LoadExploreBonusList(const ServerList<ServerDefExploreBonus>&) { NotBuilt(); }

bool AccountMgr::IsBonusExplore(int32_t) {
    NotBuilt();
    return false;
}

void AccountMgr::UpdateBonusExplore(const Shared<ServerDefExploreBonus>&) { NotBuilt(); }

void AccountMgr::DeleteIBonusExplore(int32_t) { NotBuilt(); }

void AccountMgr::OnEndTimerItem(Shared<TimerItem>) { NotBuilt(); }

void AccountMgr::SetMaxInventorySlot(int32_t) { NotBuilt(); }

void AccountMgr::SetRuneUpgradeCount(int32_t) { NotBuilt(); }

void AccountMgr::SetSkillPoint(int32_t) { NotBuilt(); }

void AccountMgr::Show_Review() { NotBuilt(); }

bool AccountMgr::InitInstance() { return true; }

void AccountMgr::ReleaseInstance() {}
