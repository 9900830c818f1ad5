#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/BattleHandleKinds.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ShopTables.h"
#include "engine/platform/Log.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/AttendanceWindow.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/LoginPackets.h"
#include "net/requests/LoginParts.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItemMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/ShopMgr.h"

// The login reply holds all that the server knows of the player. The stores are filled in a fixed order, since later
// ones read earlier ones.

namespace {

void LoadItems(const SC_AccountLogin& res) {
    EquipItemMgr::Instance()->LoadEquipItem(res.itemlist);
    AccountMgr::Instance()->SetMaxInventorySlot(res.invenequipcount);
    JewelItemMgr::Instance()->LoadJewelItem(res.jewellist);
    RuneItemMgr::Instance()->LoadRuneItem(res.runelist);
    MaterialItemMgr::Instance()->LoadMaterialItem(res.materiallist);
}

void LoadCraftsAndExplores(const SC_AccountLogin& res) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->LoadItemCraftList(res.craftlist);
    account->allRevExplore = false;
    account->SetMaxExploreSlot(res.maxexplore);
    account->LoadExploretList(res.explorelist);
    account->LoadExploreBonusList(res.explorebonus);
}

void LoadCurrencies(const SC_AccountLogin& res) {
    const auto amount = [](GDE_PriceType type, int32_t value) {
        const Shared<ServerDefCurrency> currency = MakeShared<ServerDefCurrency>();
        currency->priceType = ToInt(type);
        currency->priceValue = value;
        return currency;
    };
    const ServerList<ServerDefCurrency> currencies = MakeShared<std::vector<Shared<ServerDefCurrency>>>();
    currencies->push_back(amount(GDE_PriceType::Gem, res.diamond));
    currencies->push_back(amount(GDE_PriceType::Gold, res.gold));
    currencies->push_back(amount(GDE_PriceType::MissionToken, res.missiontoken));
    CurrencyMgr::Instance()->LoadCurrency(currencies);
}

bool LoadPlayerBasicInfo(const Shared<SC_AccountLogin>& res) {
    if (!res) return false;
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->SetNickName(res->nickname);
    account->SetAccountExp(res->exp);
    account->_latestBeforeUILevel = account->accountLevel;
    account->maxcraftslot = res->maxcraftslot;
    account->SetMaxStamina(static_cast<int32_t>(GameDB::FatigueBattleLimit));
    account->SetStamina(res->fatiguelasttime, res->fatigue);
    account->SetCorruption(res->corruption);
    account->SetCorruptiontime(res->corruptiontime);
    account->MaxCorruiption = GameDB::CorruiptionMax;
    account->SetDailyTicket(res->dailydungeonticket);
    account->SetDailyTicketLastRefreshTime(res->dailydungeontime);
    account->dailydungeonpaycount = res->dailydungeonpaycount;
    return true;
}

bool LoadHero(const SC_AccountLogin& res) {
    if (!res.herolist) return false;
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    heroes->DoRemoveActorAll();
    for (const Shared<ServerDefHero>& hero : *res.herolist) {
        hero->Convert();
        heroes->AddActor(hero, res.presetlist, res.presettalentlist);
    }
    return true;
}

// The heroes of the current team put on what that team wears.
void LoadTeams(const SC_AccountLogin& res) {
    const Shared<TeamMgr> teams = TeamMgr::Instance();
    const int32_t current = AccountMgr::Instance()->partyPresetSlot;
    teams->InitTeamSet(res.teamlist);
    teams->SetCurTeamIndex(current);
    if (!res.teamlist) return;
    for (const Shared<ServerDefTeam>& team : *res.teamlist) {
        if (team->slot != current) continue;
        const std::pair<int32_t, int32_t> members[] = {{team->heroidx1, team->heroslot1},
                                                       {team->heroidx2, team->heroslot2},
                                                       {team->heroidx3, team->heroslot3}};
        for (const auto& [heroidx, preset] : members) {
            const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(SerialOf(heroidx));
            if (hero) hero->ChangePresetSlot(preset);
        }
    }
    std::vector<Shared<ActorData>> heroes;
    ActorDataMgr::Instance()->GetActorList(heroes);
    for (const Shared<ActorData>& hero : heroes) hero->ChangeTalentPreset(hero->talent_type);
}

void LoadMissions(const SC_AccountLogin& res) {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    if (res.achievelist) {
        for (const Shared<ServerDefAchieve>& achieve : *res.achievelist) {
            achieve->Convert();
            missions->AddAchieve(achieve, false);
        }
    }
    if (res.guidemissionlist) {
        missions->InitGuideMissions();
        for (const Shared<ServerDefGuideMission>& mission : *res.guidemissionlist) {
            mission->Convert();
            missions->UpdateGuideMission(mission);
        }
    }
    for (const ServerList<ServerDefMission>& list : {res.weeklymissionlist, res.personalmissionlist})
        if (list)
            for (const Shared<ServerDefMission>& mission : *list) mission->Convert();
}

void LoadUnlockContentList(const ServerList<ServerDefUnlockContent>& contents) {
    if (!contents) return;
    const Shared<ContentsUnlockChecker> checker = ContentsUnlockChecker::Instance();
    checker->Initialize();
    for (const Shared<ServerDefUnlockContent>& content : *contents)
        if (content->id != 0) checker->AddContentUnlock(content->id);
}

void AddMailNotice() { NoticeMgr::Instance()->AddNotice(NoticeType::HaveMail, 0, 0); }

// The battle that the player left unfinished, ready to be gone on with.
void LoadCurBattleInfo(const Shared<ServerDefCurrentBattle>& battle) {
    if (!battle) return;
    const Shared<BattleDataMgr> battles = BattleDataMgr::Instance();
    battles->_TryCancelPreviousBattle = false;
    battles->_hasCurServerBattleInfo = true;
    battles->_curBattleStatus = battle->battleStatus;

    // A tower's floor is a map of its own, which its sector names.
    const GDE_MapType mapType{battle->mapType};
    DataRef<GDS_BattleSector> towerSector;
    if (mapType == GDE_MapType::Tower && battle->sectorList && battle->sectorIndex >= 0 &&
        battle->sectorIndex < static_cast<int32_t>(battle->sectorList->size()))
        towerSector = GameDB::Instance()->FindBattleSector(
            (*battle->sectorList)[static_cast<size_t>(battle->sectorIndex)]);
    const int32_t mapID = towerSector ? towerSector->ParentID : battle->mapID;
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapID);
    if (!map) {
        battles->_TryCancelPreviousBattle = true;
        Log::Error("-- no map script : maptype : " + std::to_string(battle->mapType) + ", mapid " +
                   std::to_string(battle->mapID) + " , sectorID : " + std::to_string(battle->sectorID));
    }

    TeamMgr::Instance()->SetCurTeamIndex(battle->teamslot);
    battles->SetBattleHandle(mapType, battle->mapID, map ? map->ParentID : 0);
    AccountMgr::Instance()->dailyDungeonLevel = BattleHandle_Daily::FindDailyDungeonDifficulty(mapID);
    battles->SetStartSectorWithID(battle->sectorID);
    if (battles->isChapterMap())
        AdventureDataMgr::Instance()->SetCurDifficultyType(SelectedBattle().curMapChapter->DifficultyType);
    if (const Shared<BattleHandle> handle = battles->selectedBattleHandle()) {
        handle->SetHeroStatus(true, HeroStatesOf(*battle));
        handle->InitNPCstatus(battle->npc_HP, battle->npc_MP);
        handle->SetPrevPlayTime(battle->playTime);
    }
    if (towerSector)
        battles->SetBattleTowerHandle(battle->mapID, mapID, *battle->sectorList, battle->sectorIndex);
}

}  // namespace

void LoadLimitTimeInfo(const Shared<std::vector<Shared<LimitItemInfo>>>& products) {
    if (!products) return;
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    shop->ClearLimitItemInfo();
    for (const Shared<LimitItemInfo>& product : *products) {
        const DataRef<GDS_Shop> row = GameDB::Instance()->FindShopItem(product->productid);
        if (row &&
            (row->AccountLimit > 0 || row->DailyLimit > 0 || row->WeeklyLimit > 0 || row->MonthlyLimit > 0))
            shop->AddLimitItemInfo(product->productid, product->count, product->resetdate);
    }
}

void LoadAttendance(const Shared<ServerDefAttendance>& attendance) {
    if (!attendance) return;
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->lastAttendanceDay = attendance->attendanceDay;
    account->IsTodayAttendance = attendance->attendanceState;
    if (!account->IsTodayAttendance) return;
    *AttendanceWindow::isClearAin = true;
    AddMailNotice();
}

bool QWNetworkMgr::LoadServerData(const Shared<SC_AccountLogin>& res, std::string& errRegion) {
    errRegion.clear();
    GameMgr::Instance()->SetToday(ServerTime::Instance()->Now());

    LoadItems(*res);
    LoadCraftsAndExplores(*res);
    LoadCurrencies(*res);
    ShopMgr::Instance()->ShopListup();
    LoadLimitTimeInfo(res->shoplimitlist);
    if (!LoadPlayerBasicInfo(res)) {
        errRegion = "error player info";
        return false;
    }

    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->partyPresetSlot = res->presetcurslot;
    account->partyPresetMaxSlot = res->presetmaxslot;
    if (!LoadHero(*res)) {
        errRegion = "error hero info";
        return false;
    }
    LoadTeams(*res);
    MapDataMgr::Instance()->Init_CleardMapListFromServerData(res->maplist);
    LoadMissions(*res);
    LoadUnlockContentList(res->unlockcontentlist);
    MissionMgr::Instance()->InitWeeklyMissions(res->weeklymissionlist);
    MissionMgr::Instance()->InitPersonalMissions(res->personalmissionlist);
    LoadAttendance(res->attendance);
    if (res->isHaveMail == 1) AddMailNotice();
    GameMgr::Instance()->AskForMissions();

    if (res->runeupgrade) {
        account->_runeUpgradeCount = res->runeupgrade->count;
        account->_runeUpgradeMapLevel = res->runeupgrade->maplevel;
    }
    LoadCurBattleInfo(res->currentbattle);
    PlatformSDKMgr::Instance()->IdentifyForCoupons();
    PlatformSDKMgr::Instance()->InitInAppProducts();
    return true;
}
