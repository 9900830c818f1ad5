#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonData.h"
#include "core/util/DateTime.h"
#include "core/util/OrderedMap.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"

class TimerItem;
struct ServerDefExplore;
struct ServerDefExploreBonus;
struct ServerDefItemCraft;

// The player's account as the server last told it: identity, level, stamina, tickets, crafts, expeditions.
// Only reply handlers and the reward processor change it. "On change" events stay silent for an equal value.
class AccountMgr : public SingletonData<AccountMgr> {
public:
    // ---- Identity ----

    std::string AccountID;
    int32_t useridx = 0;  // the server's account index
    std::string UserNo() const;
    std::string userkey;
    uint64_t accountSerialID = 0;
    const std::string& nickName() const { return _nickName; }
    void SetNickName(const std::string& value);

    // ---- Level ----

    int32_t accountExp() const { return _accountExp; }  // -1 until the server told it
    // The level follows. Also with an equal value the four values before the change become the current ones.
    void SetAccountExp(int32_t value);
    int32_t accountLevel = 0;
    int32_t accountMinExp = 0;
    int32_t accountMaxExp = 0;
    int32_t beforeAccountExp = 0;  // the four as they were before the last change
    int32_t beforeAccountLevel = 0;
    int32_t beforeAccountMinExp = 0;
    int32_t beforeAccountMaxExp = 0;
    int32_t _latestBeforeUILevel = 0;  // the level that the level-up window last showed
    bool HasUnseenLevel() const { return accountLevel != _latestBeforeUILevel; }
    void SetBeforeAccountData();
    bool IsMaxLevel() const;
    // Waits until ProcessDealyedExp adds all that waits, one after the other.
    void AddDelayExp(int32_t exp);
    void ProcessDealyedExp();

    // ---- Stamina, corruption, daily dungeon ----

    // Stamina counts what is used up: 0 is fully rested, and at the maximum battles can no longer start. Only
    // the server gives some back; the seconds tell when it will.
    int32_t stamina() const { return _stamina; }
    int32_t MaxStamina() const { return _maxStamina; }
    int64_t staminaLastRefreshTime() const { return _staminaLastRefreshTime; }
    void SetStamina(int64_t lastRefreshTime, int32_t final_stamina);
    void UpdateStamina(int32_t final_stamina);
    void SetMaxStamina(int32_t value);
    int32_t GetRemainStaminaRefrechSecond() const;
    bool IsNeedStaminaRefresh() const;
    bool EnoughStamina();

    int32_t corruption() const { return _corruption; }
    void SetCorruption(int32_t value);
    int32_t corruptiontime() const { return _corruptiontime; }
    void SetCorruptiontime(int32_t value);
    int32_t MaxCorruiption = 0;
    bool EnoughCorruiption();

    int32_t dailyTicket() const { return _dailyTicket; }
    int64_t dailyTicketLastRefreshTime() const { return _dailyTicketLastRefreshTime; }
    void SetDailyTicket(int64_t lastRefreshTime, int32_t final_ticket);
    void SetDailyTicket(int32_t value);
    void SetDailyTicketLastRefreshTime(int64_t value);
    int32_t GetRemainDailyTicketRefreshSecond() const;
    bool IsMaxDailyTicket() const;
    bool IsNeedDailyTicketRefresh() const;
    int32_t dailydungeonpaycount = 0;  // tickets bought today

    GDE_MapType dailyDungeonType() const { return _dailyDungeonType; }
    void SetDailyDungeonType(GDE_MapType value);
    int32_t dailyDungeonLevel = 0;
    DayOfWeek curSelectDayOfWeek() const { return _curSelectDayOfWeek; }
    void SetCurSelectDayOfWeek(DayOfWeek value);

    // ---- Smithy. The records are those of the replies. ----

    uint8_t maxcraftslot = 0;
    void LoadItemCraftList(const ServerList<ServerDefItemCraft>& crafts);
    Shared<ServerDefItemCraft> GetItemCraft(uint8_t slot) const;
    void UpdateItemCraft(const Shared<ServerDefItemCraft>& craft);
    void UpdateCraft(uint8_t slot);
    void DeleteItemCraft(uint8_t slot);

    // ---- Expeditions ----

    int32_t maxExploreSlot() const { return _maxExploreSlot; }
    void SetMaxExploreSlot(int32_t value);
    int32_t curExploreSlot() const { return _curExploreSlot; }
    void SetCurExploreSlot(int32_t value);
    int32_t selectExplore = 0;
    int32_t lastComplteExploreNpcId = 0;
    bool allRevExplore = false;  // all finished ones are being collected
    void LoadExploretList(const ServerList<ServerDefExplore>& explores);
    Shared<ServerDefExplore> GetExplore(int32_t id) const;
    void UpdateIExplore(const Shared<ServerDefExplore>& explore);
    void UpdateExplore(int32_t id);
    void DeleteIExplore(int32_t id);
    int32_t GetExploreCount() const { return static_cast<int32_t>(_explore.size()); }
    Shared<ServerDefExplore> GetComplteExplore() const;  // the first that has ended and is not collected yet
    bool IsExplore(int32_t id) const;
    bool IsCompleteExplore(int32_t id) const;
    void LoadExploreBonusList(const ServerList<ServerDefExploreBonus>& bonuses);
    bool IsBonusExplore(int32_t id) const;
    void UpdateBonusExplore(const Shared<ServerDefExploreBonus>& bonus);
    void DeleteIBonusExplore(int32_t id);

    // The end of every craft and expedition timer.
    void OnEndTimerItem(Shared<TimerItem> timer);

    // ---- The rest ----

    int32_t maxInventorySlot() const { return _maxInventorySlot; }
    void SetMaxInventorySlot(int32_t value);
    int32_t runeUpgradeCount() const { return _runeUpgradeCount; }
    void SetRuneUpgradeCount(int32_t value);
    int32_t _runeUpgradeCount = 0;  // replies that only mention it write it here, without the event
    int32_t _runeUpgradeMapLevel = 0;
    int32_t partyPresetSlot = 0;
    int32_t partyPresetMaxSlot = 0;
    int32_t skillPoint() const { return _skillPoint; }
    void SetSkillPoint(int32_t value);
    int32_t lastAttendanceDay = 0;
    bool IsTodayAttendance = false;
    int64_t vipExpireDate = 0;
    int32_t paymentRecent = 0;
    int32_t paymentTotal = 0;
    int32_t paymentMonth = 0;
    bool IsReviewPopupOpen = false;  // despite the name: the player has closed it
    void Show_Review();

    // ---- Events ----

    inline static StaticEvent<int32_t> eventChangedCorruption;
    inline static StaticEvent<int32_t> eventChangedCorruptionLastRefreshTime;
    inline static StaticEvent<int32_t> eventChangedStamina;
    inline static StaticEvent<int32_t> eventChangedMaxStamina;
    inline static StaticEvent<int64_t> eventChangedStaminaLastRefreshTime;
    inline static StaticEvent<std::string> eventChangedNickName;
    inline static StaticEvent<int32_t, int32_t> eventChangedAccountExp;    // before, now
    inline static StaticEvent<int32_t, int32_t> eventChangedAccountLevel;  // before, now
    inline static StaticEvent<int32_t> eventChangedSkillPoint;
    inline static StaticEvent<int32_t> eventChangedDailyTicket;
    inline static StaticEvent<int32_t> eventChangedDailyTicketLastRefreshTime;  // seconds to the next ticket
    inline static StaticEvent<int32_t> eventChangedEquipInventoryCount;  // at every set, changed or not
    inline static StaticEvent<int32_t> eventChangeRuneEnchantCount;      // at every set
    inline static StaticEvent<int32_t> eventChangedExploreSlotCount;
    inline static StaticEvent<> eventExploreStart;
    inline static StaticEvent<> eventRefreshExploreBonus;
    inline static StaticEvent<DayOfWeek> eventChangedDay;             // at every set
    inline static StaticEvent<GDE_MapType> eventChangedDailyDungeon;  // at every set

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    // Tells whether it is a change.
    template <class T> static bool Change(T& field, const T& value) {
        if (field == value) return false;
        field = value;
        return true;
    }
    void SetStaminaLastRefreshTime(int64_t value);
    void AddExplore(const Shared<ServerDefExplore>& explore);
    void PushStamina(int32_t value);  // the reminder that the player is rested

    std::string _nickName;
    int32_t _accountExp = -1;
    int32_t _stamina = 0;
    int32_t _maxStamina = 0;
    int64_t _staminaLastRefreshTime = 0;
    int32_t _corruption = 0;
    int32_t _corruptiontime = 0;
    int32_t _dailyTicket = 0;
    int64_t _dailyTicketLastRefreshTime = 0;
    GDE_MapType _dailyDungeonType = GDE_MapType::None;
    DayOfWeek _curSelectDayOfWeek = DayOfWeek::Sunday;
    int32_t _maxExploreSlot = 0;
    int32_t _curExploreSlot = 0;
    int32_t _maxInventorySlot = 0;
    int32_t _skillPoint = 0;
    std::vector<int32_t> _delayedExps;
    // By slot and by id; in the order in which they came.
    OrderedMap<uint8_t, Shared<ServerDefItemCraft>> _itemcraft;
    OrderedMap<int32_t, Shared<ServerDefExplore>> _explore;
    OrderedMap<int32_t, Shared<ServerDefExploreBonus>> _exploreBonus;
};
