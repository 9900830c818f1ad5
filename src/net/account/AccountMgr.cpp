#include "net/account/AccountMgr.h"

#include "data/GameDB.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "meta/mail/NoticeMgr.h"
#include "net/ServerTime.h"
#include "net/TimerItem.h"
#include "net/account/Helper_Account.h"
#include "net/account/PlayerData.h"
#include "net/packets/ServerRecords.h"
#include "store/platform/LocalPush.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

// Until the next step of something that comes back every `period` seconds.
int32_t SecondsToNextStep(int64_t last, int32_t period) {
    if (last <= 0) return 0;
    const int64_t passed = ServerTime::Instance()->GetCurrTime() - last;
    if (passed < 0) return period;
    return passed >= period ? 0 : period - static_cast<int32_t>(passed);
}

int32_t StaminaPeriod() { return static_cast<int32_t>(GameDB::RecoverStaminaTime) * 60; }

template <class Store, class Key> auto Find(const Store& store, Key key) {
    const auto found = store.find(key);
    return found == store.end() ? typename Store::mapped_type() : found->second;
}

}  // namespace

bool AccountMgr::InitInstance() { return true; }

void AccountMgr::ReleaseInstance() {
    _delayedExps.clear();
    eventChangedStamina.Clear();
    eventChangedMaxStamina.Clear();
    eventChangedStaminaLastRefreshTime.Clear();
    eventChangedNickName.Clear();
    eventChangedAccountExp.Clear();
    eventChangedAccountLevel.Clear();
    eventChangedSkillPoint.Clear();
}

// ---- Identity ----

std::string AccountMgr::UserNo() const { return std::to_string(useridx); }

void AccountMgr::SetNickName(const std::string& value) {
    if (!Change(_nickName, value)) return;
    if (PlayerData::Exists()) PlayerData::instance()->SetAccount(value);
    eventChangedNickName.Raise(value);
}

// ---- Level ----

void AccountMgr::SetBeforeAccountData() {
    beforeAccountLevel = accountLevel;
    beforeAccountExp = _accountExp;
    beforeAccountMinExp = accountMinExp;
    beforeAccountMaxExp = accountMaxExp;
}

void AccountMgr::SetAccountExp(int32_t value) {
    SetBeforeAccountData();
    if (value == _accountExp) return;
    if (Log::IsDebugBuild())
        Log::Info(
            FormatText("--Add Exp : cur : {0} , add : {1} ", _accountExp, int64_t{value} - _accountExp));
    _accountExp = value;

    const int32_t previous = accountLevel;
    const int32_t level = Helper_Account::FindAccountLevel(value, accountMinExp, accountMaxExp);
    if (Change(accountLevel, level)) eventChangedAccountLevel.Raise(previous, level);
    if (beforeAccountMaxExp == 0) SetBeforeAccountData();  // the first value of this run is no gain
    eventChangedAccountExp.Raise(beforeAccountExp, _accountExp);
}

bool AccountMgr::IsMaxLevel() const { return accountLevel == GameDB::MaxAccountLevel; }

void AccountMgr::AddDelayExp(int32_t exp) { _delayedExps.push_back(exp); }

void AccountMgr::ProcessDealyedExp() {
    // By index: a listener may add more.
    for (size_t i = 0; i < _delayedExps.size(); ++i) SetAccountExp(_accountExp + _delayedExps[i]);
    _delayedExps.clear();
}

// ---- Stamina ----

void AccountMgr::SetStamina(int64_t lastRefreshTime, int32_t final_stamina) {
    SetStaminaLastRefreshTime(lastRefreshTime);  // first: the reminder needs it
    UpdateStamina(final_stamina);
}

void AccountMgr::SetStaminaLastRefreshTime(int64_t value) {
    if (Change(_staminaLastRefreshTime, value)) eventChangedStaminaLastRefreshTime.Raise(value);
}

void AccountMgr::UpdateStamina(int32_t final_stamina) {
    if (!Change(_stamina, final_stamina) || !eventChangedStamina.HasListeners()) return;
    eventChangedStamina.Raise(final_stamina);
    PushStamina(final_stamina);
}

// One point comes back a step, so the player is rested after as many steps as there are points.
void AccountMgr::PushStamina(int32_t value) {
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    if (_stamina < 1)
        return platform->Call_LocalPushUnregister(DefinePush::GetPushID(PushType::singleStamina),
                                                  PushType::none);
    if (value < 1) return;
    const int32_t period = StaminaPeriod();
    int64_t delay = GetRemainStaminaRefrechSecond();
    if (value > 1) delay = (delay == 0 ? period : delay) + (int64_t{value} - 1) * period;
    if (delay < 1) return;
    platform->Call_LocalPushRegister(
        LocalPush(delay, LocalPush::PushStateType::Bar, PushType::singleStamina, "", "", "", "app"));
}

void AccountMgr::SetMaxStamina(int32_t value) {
    if (Change(_maxStamina, value)) eventChangedMaxStamina.Raise(value);
}

int32_t AccountMgr::GetRemainStaminaRefrechSecond() const {
    return SecondsToNextStep(_staminaLastRefreshTime, StaminaPeriod());
}

bool AccountMgr::IsNeedStaminaRefresh() const { return _stamina > 0; }

bool AccountMgr::EnoughStamina() { return _stamina < _maxStamina; }

// ---- Corruption ----

void AccountMgr::SetCorruption(int32_t value) {
    if (Change(_corruption, value)) eventChangedCorruption.Raise(value);
}

void AccountMgr::SetCorruptiontime(int32_t value) {
    if (Change(_corruptiontime, value)) eventChangedCorruptionLastRefreshTime.Raise(value);
}

bool AccountMgr::EnoughCorruiption() { return _corruption < MaxCorruiption; }

// ---- Daily dungeon ----

void AccountMgr::SetDailyTicket(int64_t lastRefreshTime, int32_t final_ticket) {
    SetDailyTicketLastRefreshTime(lastRefreshTime);
    SetDailyTicket(final_ticket);
}

void AccountMgr::SetDailyTicket(int32_t value) {
    if (Change(_dailyTicket, value)) eventChangedDailyTicket.Raise(value);
}

void AccountMgr::SetDailyTicketLastRefreshTime(int64_t value) {
    if (Change(_dailyTicketLastRefreshTime, value))
        eventChangedDailyTicketLastRefreshTime.Raise(GetRemainDailyTicketRefreshSecond());
}

int32_t AccountMgr::GetRemainDailyTicketRefreshSecond() const {
    return SecondsToNextStep(_dailyTicketLastRefreshTime, GameDB::DailyTicketGainTick * 60);
}

bool AccountMgr::IsMaxDailyTicket() const { return _dailyTicket >= GameDB::DailyTicketMax; }

bool AccountMgr::IsNeedDailyTicketRefresh() const { return !IsMaxDailyTicket(); }

void AccountMgr::SetDailyDungeonType(GDE_MapType value) {
    _dailyDungeonType = value;
    eventChangedDailyDungeon.Raise(value);
}

void AccountMgr::SetCurSelectDayOfWeek(DayOfWeek value) {
    _curSelectDayOfWeek = value;
    eventChangedDay.Raise(value);
}

// ---- Smithy. An end time of 0 marks what has ended here. ----

void AccountMgr::LoadItemCraftList(const ServerList<ServerDefItemCraft>& crafts) {
    _itemcraft.clear();
    if (!crafts) return;
    for (const Shared<ServerDefItemCraft>& craft : *crafts) UpdateItemCraft(craft);
}

Shared<ServerDefItemCraft> AccountMgr::GetItemCraft(uint8_t slot) const { return Find(_itemcraft, slot); }

void AccountMgr::UpdateItemCraft(const Shared<ServerDefItemCraft>& craft) {
    _itemcraft[craft->slot] = craft;
    ServerTime::Instance()->AddTimerItem(TimerType::Craft, craft->slot, craft->finishtime,
                                         Bind<&AccountMgr::OnEndTimerItem>(this));
}

void AccountMgr::UpdateCraft(uint8_t slot) {
    const Shared<ServerDefItemCraft> craft = GetItemCraft(slot);
    if (!craft) return;
    craft->finishtime = 0;
    craft->iscomplete = 1;
}

void AccountMgr::DeleteItemCraft(uint8_t slot) {
    if (_itemcraft.erase(slot) == 0) return;
    ServerTime::Instance()->RemoveTimerItem(TimerType::Craft, slot);
    NoticeMgr::Instance()->RemoveNotice(NoticeType::CompleteCraft, slot);
}

// ---- Expeditions ----

void AccountMgr::SetMaxExploreSlot(int32_t value) {
    _maxExploreSlot = value;
    eventChangedExploreSlotCount.Raise(value);
}

void AccountMgr::SetCurExploreSlot(int32_t value) {
    if (value > _maxExploreSlot && _curExploreSlot == _maxExploreSlot) return;
    _curExploreSlot = value;
    eventChangedExploreSlotCount.Raise(value);
}

void AccountMgr::LoadExploretList(const ServerList<ServerDefExplore>& explores) {
    _explore.clear();
    if (!explores) return SetCurExploreSlot(0);
    SetCurExploreSlot(static_cast<int32_t>(explores->size()));
    for (const Shared<ServerDefExplore>& explore : *explores) AddExplore(explore);
    eventRefreshExploreBonus.Raise();
}

void AccountMgr::AddExplore(const Shared<ServerDefExplore>& explore) {
    _explore[explore->id] = explore;
    ServerTime::Instance()->AddTimerItem(TimerType::Explore, explore->id, explore->finishtime,
                                         Bind<&AccountMgr::OnEndTimerItem>(this));
}

Shared<ServerDefExplore> AccountMgr::GetExplore(int32_t id) const { return Find(_explore, id); }

void AccountMgr::UpdateIExplore(const Shared<ServerDefExplore>& explore) {
    AddExplore(explore);
    eventExploreStart.Raise();
}

void AccountMgr::UpdateExplore(int32_t id) {
    if (const Shared<ServerDefExplore> explore = GetExplore(id)) explore->finishtime = 0;
}

void AccountMgr::DeleteIExplore(int32_t id) {
    if (_explore.erase(id) == 0) return;
    ServerTime::Instance()->RemoveTimerItem(TimerType::Explore, id);
    NoticeMgr::Instance()->RemoveNotice(NoticeType::ExploreComplete, id);
}

Shared<ServerDefExplore> AccountMgr::GetComplteExplore() const {
    for (const auto& [id, explore] : _explore)
        if (explore->finishtime == 0) return explore;
    return nullptr;
}

bool AccountMgr::IsExplore(int32_t id) const { return _explore.contains(id); }

bool AccountMgr::IsCompleteExplore(int32_t id) const {
    const Shared<ServerDefExplore> explore = GetExplore(id);
    return explore && explore->finishtime == 0;
}

void AccountMgr::LoadExploreBonusList(const ServerList<ServerDefExploreBonus>& bonuses) {
    _exploreBonus.clear();
    if (!bonuses) return;
    for (const Shared<ServerDefExploreBonus>& bonus : *bonuses) UpdateBonusExplore(bonus);
}

bool AccountMgr::IsBonusExplore(int32_t id) const { return _exploreBonus.contains(id); }

void AccountMgr::UpdateBonusExplore(const Shared<ServerDefExploreBonus>& bonus) {
    _exploreBonus[bonus->id] = bonus;
}

void AccountMgr::DeleteIBonusExplore(int32_t id) { _exploreBonus.erase(id); }

void AccountMgr::OnEndTimerItem(Shared<TimerItem> timer) {
    if (timer->_type == TimerType::Explore) {
        UpdateExplore(timer->_id);
        NoticeMgr::Instance()->AddNotice(NoticeType::ExploreComplete, timer->_id, 0);
    } else if (timer->_type == TimerType::Craft) {
        UpdateCraft(static_cast<uint8_t>(timer->_id));
        NoticeMgr::Instance()->AddNotice(NoticeType::CompleteCraft, timer->_id, 0);
    }
}

// ---- The rest ----

void AccountMgr::SetMaxInventorySlot(int32_t value) {
    _maxInventorySlot = value;
    eventChangedEquipInventoryCount.Raise(value);
}

void AccountMgr::SetRuneUpgradeCount(int32_t value) {
    _runeUpgradeCount = value;
    eventChangeRuneEnchantCount.Raise(value);
}

void AccountMgr::SetSkillPoint(int32_t value) {
    if (Change(_skillPoint, value)) eventChangedSkillPoint.Raise(value);
}

void AccountMgr::Show_Review() {
    IsReviewPopupOpen = false;
    UIMgr::Instance()->OpenSubWindow(SubWindowType::gamereview);
}
