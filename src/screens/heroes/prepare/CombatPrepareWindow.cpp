#include "screens/heroes/prepare/CombatPrepareWindow.h"

#include "assets/ResourceMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RewardTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"
#include "lobby/select/MapAddInfo.h"
#include "meta/rewards/RewardGroup.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "screens/heroes/prepare/BattleDifficulty.h"
#include "screens/heroes/prepare/CombatPrepareActorList.h"
#include "screens/heroes/prepare/CombatPrepareGroups.h"
#include "screens/heroes/prepare/EnemyTeamUI.h"
#include "screens/heroes/prepare/EnterBattleButton.h"
#include "screens/heroes/prepare/UIBattleTrophy.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/widgets/GrayUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(CombatPrepareWindow, MainWindow,
                   FIELDS(mapInfo, combatStart, enterBattleButton, actorListUI, toggleGroup,
                          combatLeaderSkillBonus, subGroupUI, animator, deployToggle, buttonText, btnEffect,
                          normalType, enemyTeamSlotGroup, rewardSlotGrup, _trophy, _trophyInfo, noxTowerType,
                          _txtCurFloor, noxEnemyLevelText, noxRewardLevelText, minusBg, plusBg, maxBg,
                          difficultyText, difficultRect, checkRect, _adventureHelpList,
                          _adventrueHardHelpList, _noxHelpList, _kingsHelpList),
                   OPERATIONS(OnClickLeader, OnClickLeaderSkill, OnClickDeployTeam, OnChangedDeployTeam,
                              OpenTrophyInfo, CloseTrophyPopup, OnNextTowerLevelClick, OnPrevTowerLevelClick,
                              OnMaxTowerLevelClick, OnClickCloseBtn, OnClickGotoLobby,
                              OnClickActorInfoWindow))

// ---- Opening and closing ----

void CombatPrepareWindow::InitWindow() {
    ObjectPoolMgr::Instance()->SetOverflowDefaultUpperLimit(true);
    _extendArea = RefCast<LobbyExtendArea_CombatPrepare>(
        LobbyMgr::Instance()->GetExtendArea(LobbyExtendAreaType::CombatPrepare));
    _selectTeam = Localized("ui_hero_formation");
    _completeTeam = Localized("ui_hero_btn_quick_formation_c");
    if (enterBattleButton) {
        enterBattleButton->Init({}, ENTER_BATTLE_DELAY_TIME, _extendArea);
        enterBattleButton->eventEnterBattleFailed = Bind<&CombatPrepareWindow::OnEnterBattleFailed>(this);
    }
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage)
        stage->MainCameraActive(false);
}

void CombatPrepareWindow::OnEnable() {
    Listen(BattleHandle::eventRecvStartBattle, Bind<&CombatPrepareWindow::OnRecvStartBattle>(this));
    Listen(SubWindow_Reward::eventClosed, Bind<&CombatPrepareWindow::OnRefreshActorData>(this));
    OnRefreshActorData();
}

Routine CombatPrepareWindow::OnProcess_Open() {
    if (toggleGroup) toggleGroup->SetToggleList(TeamMgr::Instance()->GetCurTeamIndex());
    _curMapId = SelectedBattle().curMapID();
    _curChapterId = SelectedBattle().curChapterID();
    ShowMap();
    InitHelp();
    if (mapInfo) mapInfo->Init();
    if (combatStart) combatStart->Init();
    if (actorListUI) actorListUI->Init();
    OnChangedDeployTeam(false);
    LevelOfDifficlut();
    if (_trophy) _trophy->InitTrophyInfo();
    if (_trophyInfo) _trophyInfo->InitTrophyInfo();
    if (_extendArea) _extendArea->LoadBattltTeamActor();
    SoundMgr::Instance()->PlayBGM("BGM_Lobby", true, 1, 1);
    if (combatLeaderSkillBonus) combatLeaderSkillBonus->Init();
    co_await NextFrame();
}

void CombatPrepareWindow::ShowMap() {
    const bool isTower = BattleDataMgr::Instance()->IsNoxMap();
    Helper_UI::SetActive(noxTowerType, isTower);
    Helper_UI::SetActive(normalType, !isTower);
    if (isTower) {
        OnSetTowerLevel();
        if (AccountMgr::Instance()->runeUpgradeCount() > 0)
            UIMgr::Instance()->OpenSubWindow(SubWindowType::runeEnhance);
    } else {
        if (enemyTeamSlotGroup) enemyTeamSlotGroup->Init(_curMapId, false);
        if (rewardSlotGrup) rewardSlotGrup->Init(_curMapId);
    }
}

void CombatPrepareWindow::InitHelp() {
    for (const auto* bubbles : {&_noxHelpList, &_adventureHelpList, &_adventrueHardHelpList, &_kingsHelpList})
        for (const Ref<HelpTooltip>& bubble : *bubbles) {
            if (bubble) bubble->InitTooltip();
            Helper_UI::SetActive(bubble, false);
        }
    const GDE_MapType mapType = SelectedBattle().curMapType();
    HelpTooltipMgr::Instance()->InitHelpList(mapType == GDE_MapType::Tower           ? _noxHelpList
                                             : mapType == GDE_MapType::KingsTreasure ? _kingsHelpList
                                             : mapType == GDE_MapType::AdventureHard ? _adventrueHardHelpList
                                                                                     : _adventureHelpList);
}

Routine CombatPrepareWindow::OnProcess_Close() {
    if (_extendArea) _extendArea->ClearLobbyActor();
    OnChangedDeployTeam(false);  // or the formation mode would keep the back key
    co_await NextFrame();
}

// ---- The team ----

void CombatPrepareWindow::OnRefreshActorData() {
    if (!actorListUI) return;
    actorListUI->OnActorRefresh();
    LevelOfDifficlut();
    SetButtonGray();  // a new level opens floors
}

void CombatPrepareWindow::LevelOfDifficlut() {
    using Limits = GameDB::CombatConst;
    const float most = Limits::DifficultyMax;
    const float shown = std::clamp(GetBattleDifficulty(SelectedBattle()), 0.02f * most, 0.98f * most);
    const auto say = [this](const std::string& key, const Color& color) {
        Helper_UI::SetKey(difficultyText, key);
        Helper_UI::SetColor(difficultyText, color);
    };
    if (shown > Limits::DifficultyDanger)
        say("ui_battleready_difficulty_danger", {1, 0, 0, 1});
    else if (shown >= Limits::DifficultyModerate)
        say("ui_battleready_difficulty_moderate", {1, 0.92f, 0.016f, 1});
    else
        say("ui_battleready_difficulty_easy", {0, 1, 0, 1});
    if (checkRect && difficultRect && most > 0)
        checkRect->SetAnchoredPosition(
            {(shown / most - 0.5f) * difficultRect->GetWidth(), checkRect->GetAnchoredPosition().y});
}

void CombatPrepareWindow::OnClickLeader() {
    // The battle is fought with the leader that its start found.
    if (SelectedBattle().isSendStartBattle() || RefuseWhileWaiting()) return;
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    const int32_t slot = TeamMgr::Instance()->GetLeaderSlot();
    AwaitReply(
        *this,
        [&] {
            network->SendTeamLeaderUpdate(AccountMgr::Instance()->partyPresetSlot, slot == 3 ? 1 : slot + 1);
        },
        Bind<&CombatPrepareWindow::RecvPacket>(this));
}

void CombatPrepareWindow::RecvPacket(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) LevelOfDifficlut();
}

void CombatPrepareWindow::OnClickDeployTeam() {
    if (animator) animator->SetTrigger("PlayAni");
}

void CombatPrepareWindow::OnChangedDeployTeam(bool _is_Deploy) {
    _isDeploy = _is_Deploy;
    if (deployToggle) deployToggle->SetOnSilently(_isDeploy);
    Helper_UI::Write(buttonText, _isDeploy ? _completeTeam : _selectTeam);
    if (_extendArea) _extendArea->SetIsDeploy(_isDeploy);
    const GameMgr::Action back = Bind<&CombatPrepareWindow::OnEscapeProcess_ActorList>(this);
    if (_isDeploy) return GameMgr::PushEscapeFunc(back);
    SetActiveBtnEffect();
    GameMgr::PopEscapeFunc(back);
}

void CombatPrepareWindow::SetActiveBtnEffect() { Helper_UI::SetActive(btnEffect, false); }

// ---- The map, or the floor of the tower ----

void CombatPrepareWindow::OpenTrophyInfo() {
    if (_trophy) _trophy->OpenTrophyInfo();
}

void CombatPrepareWindow::CloseTrophyPopup() {
    if (_trophy) _trophy->CloseTrophyPopup();
}

void CombatPrepareWindow::OnNextTowerLevelClick() {
    if (!SelectedBattle().curTowerScript) return;
    const int32_t next = SelectedBattle().curTowerScript->MapLevel + 1;
    SetButtonGray();
    if (const std::string limit = BattleDataMgr::Instance()->FindTowerLimit(next); !limit.empty())
        Tell(limit, {std::to_string(next)});
    else
        SelectFloor(next);
}

void CombatPrepareWindow::OnPrevTowerLevelClick() {
    if (!SelectedBattle().curTowerScript) return;
    const int32_t level = SelectedBattle().curTowerScript->MapLevel;
    if (BattleDataMgr::Instance()->GetMaxTowerLevel() < level)
        Tell("ui_tower_cur_maxlevel");
    else
        SelectFloor(std::max(level - 1, 1));
}

void CombatPrepareWindow::OnMaxTowerLevelClick() {
    if (SelectedBattle().curTowerScript) SelectFloor(BattleDataMgr::Instance()->GetMaxTowerLevel());
}

// Not while the server is starting the floor that was chosen before.
void CombatPrepareWindow::SelectFloor(int32_t floor) {
    if (SelectedBattle().isSendStartBattle() || !BattleDataMgr::Instance()->SelectTower(floor)) return;
    OnSetTowerLevel();
    if (mapInfo) mapInfo->Init();
}

void CombatPrepareWindow::OnSetTowerLevel() {
    const DataRef<GDS_BattleTower> floor = SelectedBattle().curTowerScript;
    Helper_UI::Write(_txtCurFloor, std::to_string(floor ? floor->MapLevel : 0));
    if (!floor) return;
    SetButtonGray();
    UpdateNoxInfo();
    LevelOfDifficlut();
}

void CombatPrepareWindow::SetButtonGray() {
    if (!SelectedBattle().curTowerScript) return;
    const int32_t level = SelectedBattle().curTowerScript->MapLevel;
    const bool isHighest = level == BattleDataMgr::Instance()->GetMaxTowerLevel();
    if (minusBg) minusBg->SetGrayMaterial(level == 1);
    if (plusBg) plusBg->SetGrayMaterial(isHighest);
    if (maxBg) maxBg->SetGrayMaterial(isHighest);
}

void CombatPrepareWindow::UpdateNoxInfo() {
    const DataRef<GDS_BattleTower> floor = SelectedBattle().curTowerScript;
    if (!floor) return;
    const DataRef<GDS_RewardList> reward = GameDB::Instance()->FindRewardItem(floor->RewardListS);
    const int32_t rewardLevel = floor->RewardLevel + (reward ? reward->ItemLevelRangePlus : 0);
    Helper_UI::Write(noxEnemyLevelText, Localized("ui_common_level", {std::to_string(floor->MobLevel)}));
    Helper_UI::Write(noxRewardLevelText, Localized("ui_common_level", {std::to_string(rewardLevel)}));
}

// ---- Leaving ----

bool CombatPrepareWindow::IsLoadingHeroes() const { return _extendArea && _extendArea->IsAsyncLoading(); }

bool CombatPrepareWindow::CanLeave() const {
    return !SelectedBattle().isSendStartBattle() && !IsLoadingHeroes();
}

void CombatPrepareWindow::OnClickCloseBtn() {
    if (CanLeave()) CloseRoot();
}

void CombatPrepareWindow::CloseRoot() {
    if (LobbyMgr::Instance()->IsLoadedLobby()) return MainWindow::OnEscapeProcess();
    if (RefuseWhileWaiting()) return;  // as the battle's result does
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const WindowType from = battle->isDailyBattleMap()                           ? WindowType::dailyDungeon
                            : battle->IsNoxMap() || battle->IsKingsTreasureMap() ? WindowType::selectBattle
                                                                                 : WindowType::adventure;
    SelectedBattle().TryGotoLobby(from, SubWindowType::none);
}

void CombatPrepareWindow::OnClickGotoLobby() {
    if (CanLeave()) SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none);
}

void CombatPrepareWindow::OnClickActorInfoWindow() {
    if (!CanLeave()) return;
    if (_isDeploy)
        ShowMessageHeroSave(Bind<&CombatPrepareWindow::OnAnswer_HeroSave>(this));
    else
        OpenWinActorInfo();
}

void CombatPrepareWindow::ShowMessageHeroSave(const Callback<void(bool)>& _func) {
    Helper_MsgBox::LocalizeDefault(_func, "ui_hero_msgbox_save", "ui_hero_msgbox_save_desc",
                                   MessageButtonType::YES_NO);
}

void CombatPrepareWindow::OnAnswer_HeroSave(bool) {
    SetActiveBtnEffect();
    OpenWinActorInfo();
}

void CombatPrepareWindow::OpenWinActorInfo() {
    if (!LobbyMgr::Instance()->IsLoadedLobby())
        UIMgr::Instance()->AddReservedWindowStack(WindowType::combatPrepare);
    SelectedBattle().TryGotoLobby(WindowType::actorInfo, SubWindowType::none);
}

// ---- Into battle. The button loads the map. ----

Routine CombatPrepareWindow::OnProcess_EnterBattle() {
    co_await WaitSeconds(GetDelayTime());
    if (_extendArea) _extendArea->OnEnterBattle();
    ResourceMgr::Instance()->UnloadMunuUI(UIMgr::Instance()->topMenu);
}

void CombatPrepareWindow::OnEnterBattleFailed() {
    StopAllRoutines();
    if (_extendArea && isVisible()) _extendArea->LoadBattltTeamActor();
    UIMgr::Instance()->LoadTopMenu();
}
