#include "battle/flow/BattleHandle.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/loading/LoadScene.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/TopMenuBar.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

int32_t EnergyOf(Actor& unit) { return static_cast<int32_t>(unit.actorSkill().GetCurSkillEnergy()); }

}  // namespace

// ---- What is chosen ----

void BattleHandle::SetChapter(int32_t chapterID) {
    if (chapterID == curChapterID()) return;
    curChapterScript = GameDB::Instance()->FindBattleChapter(chapterID);
    SetMap(0);
}

void BattleHandle::SetMap(int32_t mapID) {
    if (mapID != curMapID()) {
        const Shared<GameDB> tables = GameDB::Instance();
        curMapScript = tables->FindBattleMap(mapID);
        curMapChapter = curMapScript ? tables->FindBattleChapter(curMapScript->ParentID) : nullptr;
        const DataRef<std::vector<int32_t>> sectors = curMapScript ? tables->GetSectors(mapID) : nullptr;
        _sectors = sectors ? *sectors : std::vector<int32_t>();
    }
    curSectorIndex = -1;
    curMapSector = nullptr;
    SetSector(0, true);
}

void BattleHandle::ResetChapterMap() {
    curChapterScript = nullptr;
    SetMap(0);
    numContinue = 0;
    if (_phase == Phase::Ending) _phase = Phase::Chosen;
}

bool BattleHandle::SetSector(int32_t index, bool reset) {
    if (index < 0 || index >= GetMaxSector() || (index == curSectorIndex && !reset)) return false;
    curSectorIndex = index;
    curMapSector = FindSector(index);
    return true;
}

DataRef<GDS_BattleSector> BattleHandle::FindSector(int32_t index) const {
    if (index < 0 || index >= GetMaxSector()) return nullptr;
    return GameDB::Instance()->FindBattleSector(_sectors[static_cast<size_t>(index)]);
}

void BattleHandle::SetStartSectorWithID(int32_t sectorID) {
    SetSector(static_cast<int32_t>(std::ranges::find(_sectors, sectorID) - _sectors.begin()), true);
}

void BattleHandle::ResetStarted() {
    _phase = Phase::Chosen;
    prevPlayTime = 0;
}

void BattleHandle::Rewind() {
    ResetStarted();
    _phase = Phase::Playing;
    numContinue = 0;
    SetSector(0, true);
    InitHeroSerials();
}

GDE_MapType BattleHandle::curMapType() const {
    return curMapScript ? curMapScript->MapType : GDE_MapType::None;
}
int32_t BattleHandle::curChapterID() const { return curChapterScript ? curChapterScript->ID : 0; }
int32_t BattleHandle::curMapID() const { return curMapScript ? curMapScript->ID : 0; }
int32_t BattleHandle::curMapSectorID() const { return curMapSector ? curMapSector->ID : 0; }
bool BattleHandle::IsLocal() const { return QWNetworkMgr::IsClientMode(); }

std::string BattleHandle::curMapName() const {
    return curMapScript ? Localized(curMapScript->InName) : std::string();
}

// ---- Start ----

void BattleHandle::TryStartBattle(bool continueBattle, bool emptyCheck) {
    if (isSendStartBattle()) return;
    if (!curMapScript || _fixedMapType == GDE_MapType::None) {
        Helper_MsgBox::LocalizeDefault({}, "msgbox_err_title", "msgbox_invalid_map_err_desc");
        return;
    }
    if (!continueBattle && !(CheckStartCondition() && CheckInventory() && CheckTeam(emptyCheck))) return;
    if (!IsLocal() && RefuseWhileWaiting()) return;

    BattleDataMgr::Instance()->_hasCurServerBattleInfo = false;
    numContinue = 0;
    _phase = Phase::Chosen;
    if (!continueBattle) {
        ResetStarted();
        SetSector(0, true);
        InitHeroSerials();
    }
    if (IsLocal()) return DoStartBattle();
    _phase = Phase::Starting;
    SendStart();
}

void BattleHandle::GiveUpStart() {
    if (isSendStartBattle()) _phase = Phase::Chosen;
}

bool BattleHandle::CheckInventory() {
    const int32_t count = EquipItemMgr::Instance()->GetItemCount();
    const int32_t size = AccountMgr::Instance()->maxInventorySlot();
    if (count < size) return true;
    const std::string filled = std::to_string(count) + "/" + std::to_string(size);
    MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind<&BattleHandle::OnAnswer_ExpandInventory>(this), Localized("ui_common_notice"),
        Localized("ui_craft_inventory_error", {filled}), MessageButtonType::THIRD, true,
        Bind<&BattleHandle::OnAnswer_OpenInventory>(this),
        {.ok = "ui_btn_start_error_inventory_expand",
         .cancel = {},
         .third = "ui_btn_start_error_inventory_go"});
    return false;
}

bool BattleHandle::CheckTeam(bool emptyCheck) {
    const auto size = static_cast<int32_t>(TeamMgr::Instance()->GetCurTeamActors().size());
    if (size == 0) {
        Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "ui_battle_start_no_hero");
        return false;
    }
    if (!emptyCheck || size >= maxTeamIndex() || TutorialMgr::Instance()->IsPlayingFirstTutorial())
        return true;
    Helper_MsgBox::LocalizeDefault(Bind<&BattleHandle::OnAnswer_EmptySlot>(this), "ui_common_notice",
                                   "ui_battle_start_empty_slot", MessageButtonType::OK_CANCEL);
    return false;
}

void BattleHandle::OnAnswer_EmptySlot(bool ok) {
    if (ok) TryStartBattle(false, false);
}

void BattleHandle::OnAnswer_ExpandInventory(bool ok) {
    if (ok) UIMgr::Instance()->OpenSubWindow(SubWindowType::increaseInven);
}

void BattleHandle::OnAnswer_OpenInventory(bool ok) {
    if (ok) TryGotoLobby(WindowType::inventory, SubWindowType::none);
}

void BattleHandle::InitHeroSerials() {
    SetHeroStatus(false, {});
    InitNPCstatus(0, 0);
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    for (size_t i = 0; i < std::min(team.size(), heroStatus.size()); ++i)
        heroStatus[i].heroidx = IndexOf(team[i]->actorSerialID());
}

void BattleHandle::SendStart() {
    QWNetworkMgr::Instance()->Send_MapPlayStart(_fixedMapType, serverMapID(), curMapSectorID(),
                                                TeamMgr::Instance()->GetCurTeamIndex(), heroStatus, npcHP,
                                                npcMP);
}

void BattleHandle::SetHeroStatus(bool useStatus, const HeroStates& heroes) {
    useHeroStatus = useStatus;
    heroStatus = heroes;
}

void BattleHandle::InitNPCstatus(int32_t hp, int32_t mp) {
    npcHP = hp;
    npcMP = mp;
}

void BattleHandle::SetTowerSpawners(const Shared<std::vector<int32_t>>& spawnerIDs) {
    towerSpawners.clear();
    if (spawnerIDs)
        for (const int32_t id : *spawnerIDs)
            if (const DataRef<GDS_SpawnerRandom> row = GameDB::Instance()->GetSpawnerRandom(id))
                towerSpawners.push_back(row);
}

void BattleHandle::DoRecvStartBattle() {
    if (eventRecvStartBattle.HasListeners()) return eventRecvStartBattle.Raise();
    // A repeat has no preparation that would take the result's bar away.
    const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu;
    if (CurStage() && bar && bar->GetObject()->IsActive()) ResourceMgr::Instance()->UnloadMunuUI(bar);
    DoStartBattle();
}

void BattleHandle::DoStartBattle() {
    if (_phase == Phase::Playing || _phase == Phase::Ending) return;
    const Ref<BattleStage> stage = CurStage();
    lastBattleFinishType = BattleFinishType::None;
    *HeroInfoWindow::IsActiveEquipWindow = false;  // he does not come back from the smithy
    const bool isLoading = LoadScene::OnLoadBattleStage(Self(), stage && CanRestart(*stage));
    _phase = isLoading ? Phase::Playing : Phase::Chosen;
}

bool BattleHandle::CanRestart(const BattleStage& stage) const {
    return stage.map() && curMapScript && stage.map()->ResFile == curMapScript->ResFile;
}

// ---- Continue ----

bool BattleHandle::GetContinuePrice(GDE_PriceType& priceType, int32_t& cost) const {
    const int32_t step = std::min(numContinue + 1, GameDB::MaxBattleContinueCost);
    const DataRef<GDS_ContentsCost> row = GameDB::Instance()->FindContentsCost(continueCostType(), step);
    priceType = row ? row->PriceType : GDE_PriceType{};
    cost = row ? row->Cost : 0;
    return static_cast<bool>(row);
}

void BattleHandle::TryContinueBattle() {
    const Ref<BattleStage> stage = CurStage();
    const BattleFinishType result = stage ? stage->sectorFinishType() : BattleFinishType::None;
    const bool isDefeated = result == BattleFinishType::Lose || result == BattleFinishType::TimeOver;
    GDE_PriceType priceType{};
    int32_t cost = 0;
    if (!isDefeated || stage->bSurrender || _phase != Phase::Playing || !GetContinuePrice(priceType, cost))
        return;
    if (IsLocal()) return DoContinueBattle(numContinue + 1);
    if (!CurrencyMgr::Instance()->HasCurrency(priceType, cost)) {
        Helper_MsgBox::LocalizeDefault(Bind<&BattleHandle::OnAnswer_OpenShop>(this), "ui_btn_purchase",
                                       "ui_shop_lack_gem", MessageButtonType::OK_CANCEL);
        return;
    }
    if (RefuseWhileWaiting()) return;  // or he pays twice
    QWNetworkMgr::Instance()->SendMapPlayContinue(_fixedMapType, serverMapID(), curMapSectorID(), heroStatus);
}

void BattleHandle::OnAnswer_OpenShop(bool ok) {
    if (ok) UIMgr::Instance()->OpenSubWindow(SubWindowType::inGameShop);
}

void BattleHandle::OnRecvContinueBattle(GDE_MapType maptype, int32_t mapid, int32_t sectorID,
                                        int32_t continueCount) {
    if (mapid != serverMapID() || sectorID != curMapSectorID())
        Log::Error("no match continue info. maptype : " + EnumText(maptype) +
                   ", map : " + std::to_string(mapid) + ", sectorID : " + std::to_string(sectorID));
    DoContinueBattle(continueCount);
}

void BattleHandle::DoContinueBattle(int32_t continueCount) {
    numContinue = continueCount;
    if (_phase == Phase::Ending || !CurStage()) return;
    eventContinueBattle.Raise();
    CurStage()->ContinueBattle();
}

// ---- End ----

void BattleHandle::TryFinishBattle(BattleFinishType result) {
    const Ref<BattleStage> stage = CurStage();
    if (_phase == Phase::Ending || (stage && _phase != Phase::Playing)) return;
    // The lose window gives up with "lost", whatever the reason was.
    if (result == BattleFinishType::Lose && stage && stage->sectorFinishType() == BattleFinishType::TimeOver)
        result = BattleFinishType::TimeOver;
    _phase = Phase::Ending;
    const int32_t healthRatio = SaveHeroStatus();
    const bool isWin = result == BattleFinishType::Win;
    if (IsLocal()) return DoFinishBattle(result, !isWin || IsLastSector());

    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    QWNetworkMgr::Instance()->Send_MapPlayFinish(
        _fixedMapType, serverMapID(), curMapSectorID(), ToPlayResult(result),
        stage ? stage->totalPlayTime() : prevPlayTime, isWin ? battle->score->GetClearGrade() : 0, heroStatus,
        stage ? battle->missions->GetKillInfos() : nullptr, npcHP, npcMP, healthRatio,
        stage ? CreateValidTrophy() : nullptr);
}

// Answers the heroes' mean health in percent.
int32_t BattleHandle::SaveHeroStatus() {
    const Ref<BattleStage> stage = CurStage();
    if (!stage) return 0;
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    InitHeroSerials();
    float ratios = 0;
    for (size_t i = 0; i < std::min(team.size(), heroStatus.size()); ++i) {
        const Ref<Actor> hero = stage->FindPlayerBySerialID(team[i]->actorSerialID());
        if (!Stands(hero)) continue;
        const Shared<SkillInfo> ultimate = hero->actorSkill().GetCurUltimateSkill();
        heroStatus[i].hp = hero->actorStatus().GetCurHP();
        heroStatus[i].mp = EnergyOf(*hero);
        heroStatus[i].cool = ultimate && ultimate->isCool ? ultimate->GetRemainedCoolTime() : 0;
        ratios += hero->actorStatus().GetCurHPRatio();
    }
    if (const Ref<Actor> ally = stage->GetAlly())
        InitNPCstatus(ally->actorStatus().GetCurHP(), EnergyOf(*ally));
    useHeroStatus = true;
    return team.empty() ? 0 : static_cast<int32_t>(100 * ratios / static_cast<float>(team.size()));
}

void BattleHandle::DoFinishBattle(BattleFinishType finishType, bool isFinishMap) {
    const bool isOver = isFinishMap || IsLastSector();
    if (isOver)
        _phase = Phase::Chosen;
    else if (_phase == Phase::Ending)
        _phase = Phase::Playing;
    lastBattleFinishType = finishType;
    eventFinishBattle.Raise(finishType, isOver);
    if (isOver) eventFinishMap.Raise(finishType);
}

void BattleHandle::TrySurrenderBattle() {
    const Ref<BattleStage> stage = CurStage();
    if (!stage) return TryFinishBattle(BattleFinishType::Cancel);
    if (QWNetworkMgr::IsClientMode())
        stage->Restart();
    else
        stage->Surrender();
}

void BattleHandle::TryCancelBattle() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    battle->_hasCurServerBattleInfo = battle->_TryCancelPreviousBattle = false;
    TryFinishBattle(BattleFinishType::Cancel);
    ResetChapterMap();
}

void BattleHandle::TryGotoLobby(WindowType _reserve_window, SubWindowType _reserve_sub_window) {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const bool isBare = _reserve_window == WindowType::none && _reserve_sub_window == SubWindowType::none;
    if (LobbyMgr::Instance()->IsInLobbyState())
        return isBare ? windows->CloseAllLobbyWindow()
                      : windows->OpenInLobby(_reserve_window, _reserve_sub_window);
    if (isBare) {
        battle->ResetChapterMapID();
        windows->ClearAllReserveList();
    } else if (_reserve_window != WindowType::none) {
        if (_reserve_window == WindowType::adventure) battle->ResetChapterMapID();
        windows->lobbyOpenWindowType = _reserve_window;
    } else {
        windows->lobbyOpenSubWindowType = _reserve_sub_window;
    }
    Leave();
}

void BattleHandle::Leave() {
    ResetStarted();
    LoadScene::GotoLobby();
}
