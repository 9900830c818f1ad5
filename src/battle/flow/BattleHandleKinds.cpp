#include "battle/flow/BattleHandleKinds.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleMissions.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "rules/DungeonDays.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBoxMgr.h"

namespace {

bool Refuse(const std::string& reasonKey) {
    Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", reasonKey);
    return false;
}

// Of the next ticket; empty when no more can be bought today.
DataRef<GDS_ContentsCost> TicketPrice() {
    const int32_t bought = AccountMgr::Instance()->dailydungeonpaycount;
    if (bought >= GameDB::DailyTicketMaxPurchase) return nullptr;
    return GameDB::Instance()->FindContentsCost(GDE_ContentsCostType::GainDailyTicket, bought + 1);
}

}  // namespace

// ---- Adventure and treasure ----

int32_t BattleHandle_Scenario::GetBossActorID() const {
    if (const auto rows = GameDB::Instance()->FindSpawnerActorInfo(curMapID()))
        for (const DataRef<GDS_Spawner>& row : *rows)
            if (row->IsBoss && row->IsMapBoss) return row->ActorID;
    return 0;
}

bool BattleHandle_Scenario::CheckStartCondition() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (!account->EnoughStamina()) return Refuse("ui_battle_start_lack_stamina");
    if (fixedMapType() == GDE_MapType::AdventureHard && !account->EnoughCorruiption())
        return Refuse("ui_battle_start_full_corruption");
    return true;
}

GDE_ContentsCostType BattleHandle_Scenario::continueCostType() const {
    switch (fixedMapType()) {
        case GDE_MapType::Adventure: return GDE_ContentsCostType::ContinueAdventure;
        case GDE_MapType::AdventureHard: return GDE_ContentsCostType::ContinueAdventureHard;
        default: return GDE_ContentsCostType::None;
    }
}

ServerList<ServerDefTrophyAchieve> BattleHandle_Scenario::CreateValidTrophy() const {
    return BattleDataMgr::Instance()->missions->GetTrophyCounts();
}

// ---- Daily dungeons ----

int32_t BattleHandle_Daily::FindDailyDungeonDifficulty(int32_t mapID) {
    for (const auto& [id, day] : GameDB::Instance()->DB_BattleDailyDungeonMgr.DataList) {
        const int32_t maps[][3] = {
            {day->MapDailyEquipExp_1, day->MapDailyTalentPoint_1, day->MapDailyGold_1},
            {day->MapDailyEquipExp_2, day->MapDailyTalentPoint_2, day->MapDailyGold_2},
            {day->MapDailyEquipExp_3, day->MapDailyTalentPoint_3, day->MapDailyGold_3}};
        for (int32_t i = 0; i < 3; ++i)
            if (mapID != 0 && std::ranges::count(maps[i], mapID) > 0) return i + 1;
    }
    return 0;
}

bool BattleHandle_Daily::CheckStartCondition() {
    if (!DungeonDays::IsOpen(*GameDB::Instance(), curMapType(), GameMgr::Instance()->curDayOfWeek()))
        return Refuse("ui_battle_start_closed_dungeon");  // a midnight has passed since it was chosen
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (account->dailyTicket() >= curMapScript->ReqTicket) return true;
    const DataRef<GDS_ContentsCost> price = TicketPrice();
    if (!price) return Refuse("ui_battle_start_lack_dailyticket");
    const int32_t owned = CurrencyMgr::Instance()->GetCurrency(price->PriceType);
    MessageBoxMgr::Instance()->ShowMessage_DailyTicket(
        Bind<&BattleHandle_Daily::OnAnswer_BuyTicket>(this), Localized("ui_common_notice"),
        Localized("ui_battle_start_lack_dailyticket"), Localized("ui_battle_start_buy_dailyticket"),
        price->Cost, owned, GameDB::DailyTicketMaxPurchase - account->dailydungeonpaycount,
        owned >= price->Cost, {}, MessageButtonType::OK_CANCEL);
    return false;
}

void BattleHandle_Daily::OnAnswer_BuyTicket(bool ok) {
    const DataRef<GDS_ContentsCost> price = TicketPrice();
    if (!ok || !price) return;
    if (CurrencyMgr::Instance()->HasCurrency(price->PriceType, price->Cost))
        QWNetworkMgr::Instance()->SendBuyDailyTicket();
    else
        Helper_MsgBox::LocalizeDefault({}, "ui_btn_purchase", "ui_shop_lack_gem");
}

// ---- Tower ----

void BattleHandle_Tower::SetFloor(const DataRef<GDS_BattleTower>& floor, const DataRef<GDS_BattleMap>& map) {
    curTowerScript = floor;
    SetChapter(map ? map->ParentID : 0);
    SetMap(map ? map->ID : 0);
}

void BattleHandle_Tower::SetSectors(const std::vector<int32_t>& sectors, int32_t sectorIndex) {
    _sectors = sectors;
    SetSector(std::max(sectorIndex, 0), true);
}

bool BattleHandle_Tower::CheckStartCondition() {
    const auto tickets =
        MaterialItemMgr::Instance()->GetMaterialItemByType(GDE_ItemMaterialType::TicketTower);
    return (tickets && tickets->_count > 0) || Refuse("ui_battle_start_lack_towerticket");
}

int32_t BattleHandle_Tower::serverMapID() const { return curTowerScript ? curTowerScript->ID : 0; }

void BattleHandle_Tower::TryStartSector() {
    _sectorRequest = IsLocal() ? SectorRequest::Granted : SectorRequest::Waiting;
    if (!IsLocal()) SendStart();
}

void BattleHandle_Tower::DoRecvStartBattle() {
    if (_sectorRequest == SectorRequest::Waiting)
        _sectorRequest = SectorRequest::Granted;
    else
        BattleHandle::DoRecvStartBattle();
}

void BattleHandle_Tower::OnRecvSectorStart() {
    if (_sectorRequest == SectorRequest::Waiting) _sectorRequest = SectorRequest::Refused;
}
