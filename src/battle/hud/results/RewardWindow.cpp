#include "battle/hud/results/RewardWindow.h"

#include <algorithm>

#include "battle/flow/AutoRepeatBattleMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BattleWidgets.h"
#include "battle/hud/results/ActorScoreSlotGroupUI.h"
#include "battle/hud/results/BattleResultUI.h"
#include "battle/hud/results/RewardButtonGroup.h"
#include "battle/hud/results/RewardListUI.h"
#include "core/loading/LoadScene.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/Time.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "lobby/bar/TopMenuBar.h"
#include "lobby/select/MapAddInfo.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/heroes/prepare/UIBattleTrophy.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "store/platform/QWLogger.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/ExpBarUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(RewardWindow, MainWindow,
                   FIELDS(resultUI, playerSlotGroup, stageNameText, teamLevelText, GetExpText,
                          teamNextExpText, teamExpBar, _mapInfo, mapInfo, cleartimeText, rewardListUI,
                          itemResultHideList, combatResultHideList, rewardBtnGroup, blockObj,
                          TutorialObject_1, TutorialObject_2, repeatBattleWaitValue, objectRewardUI,
                          objectStaticsUI, grownUpSkillNotice, grownUpItemNotice, craftNotice, tooltipParent,
                          grownUpSkillTooltip, grownUpItemTooltip, craftTooltip, itemLevelUpNotice,
                          RewardsTab, gradeTooltip, combatTimeUI, _trophy, _trophyInfo),
                   OPERATIONS(OnClickCombatResult, OnClickItemResult, OpenTrophyInfo, CloseTrophyPopup,
                              OnClickGrownUpSkill, OnClickGrownUpItem, OnClickGCraft, CloseGrowUpTooltip,
                              OnClickGrownUpSkillShorCut, OnClickGrownUpItemShorCut, OnClickGCraftShorCut,
                              OnEndExpMotion))

namespace {

constexpr int32_t reportedResultStep = 2;

bool HasPopups() { return AutoPopupMgr::Instance()->HasAutoPopupList(true); }
// What a claim brings shows first, and queues popups of its own.
bool IsBusy() {
    return HasPopups() || QWNetworkMgr::IsWaitingRecv() ||
           UIMgr::Instance()->IsDueSubWindow(SubWindowType::reward);
}

bool HasGainedLevel(const EquipItem& item, const ServerDefBattleResultItem& result) {
    if (item._serialID != result.itemidx || item._info->exp == item.ItemMaxExp()) return false;
    const int32_t expBefore = result.exp - result.addexp;
    const int32_t before = expBefore > 0 ? item.GetExpBonus(expBefore) : 0;  // 0 would ask for the present
    const int32_t now = item.GetExpBonus(0);
    return now > before || now == GameDB::ItemExpertiseMaxLevel;
}

}  // namespace

// ---- Opening and closing ----

Routine RewardWindow::OnProcess_Open() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    InitMissionAlarm();
    TutorialMgr::Instance()->EndBattleTriggerTutorial();
    windows->LoadTopMenu();
    if (windows->topMenu) windows->topMenu->updateModeMainWindowUI();
    Time::SetScale(1);
    _tryRepeatBattle = false;

    ShowResult();
    if (combatTimeUI) combatTimeUI->Init();
    if (rewardListUI) rewardListUI->Init();
    ShowTeamExp();
    ShowGradeConditions();
    ListenWhileOpen(UIMgr::eventClosedSubWindow, Bind<&RewardWindow::OnCloseSubWindow>(this));
    ListenWhileOpen(UIMgr::eventOpenSubWindow, Bind<&RewardWindow::OnOpenSubWindow>(this));
    ListenWhileOpen(SubWindow_Reward::eventClosed, Bind<&RewardWindow::ShowTeamExp>(this));
    if (SelectedBattle().curMapScript) Helper_UI::Write(stageNameText, BattleUI::GetRegionName());
    OnClickItemResult();
    if (RewardsTab) RewardsTab->SetOn(true);
    if (_trophy) _trophy->InitTrophyInfo();
    if (_trophyInfo) _trophyInfo->InitTrophyInfo();
    if (mapInfo) mapInfo->Init();
    Helper_UI::SetActive(itemLevelUpNotice, IsLevelUp());

    co_await WaitSeconds(1);
    OpenPopups();
}

Routine RewardWindow::OnProcess_Close() {
    if (rewardListUI) rewardListUI->Clear();
    CloseGrowUpTooltip();  // it holds the back key
    AutoPopupMgr::Instance()->ClearAutoPopupList(true);
    co_await NextFrame();
}

// The window of a reward that is still on its way would go with this scene.
void RewardWindow::OnEscapeProcess() {
    if (!AutoRepeatBattleMgr::Instance()->useAutoRepeat() && !RefuseWhileWaiting())
        SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none);
}

// ---- What it shows ----

void RewardWindow::ShowResult() {
    const BattleFinishType result = SelectedBattle().lastBattleFinishType;
    const int32_t grade = BattleDataMgr::Instance()->score->GetClearGrade();
    if (_mapInfo) _mapInfo->Init();
    if (rewardBtnGroup) rewardBtnGroup->Init();
    if (resultUI) resultUI->Init(result, grade);
    if (result == BattleFinishType::Lose) CheckGrownUp();
    QWLogger::Instance()->Battle(SelectedBattle().curMapID(), reportedResultStep,
                                 static_cast<int32_t>(result), grade);
}

void RewardWindow::ShowTeamExp() {
    if (!teamExpBar) return;
    AccountMgr& account = *AccountMgr::Instance();
    teamExpBar->Init(account.accountLevel, account.accountExp(), account.accountMinExp, account.accountMaxExp,
                     false);
    teamExpBar->PlayNextState(account.accountLevel, account.accountExp(), account.accountMinExp,
                              account.accountMaxExp, 2);
    if (account.IsMaxLevel())
        Helper_UI::SetKey(teamNextExpText, "ui_max");
    else
        Helper_UI::SetKey(teamNextExpText, "ui_common_level_next",
                          {std::to_string(GetNextExp(account.accountMaxExp))});
    Helper_UI::Write(teamLevelText, Localized("ui_common_level", {std::to_string(account.accountLevel)}));
    if (!_gainedExp) _gainedExp = account.accountExp() - account.beforeAccountExp;
    Helper_UI::Write(GetExpText, FormatText("+ {0} ", *_gainedExp));

    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    const int32_t seconds = stage ? stage->totalPlayTime() : 0;
    Helper_UI::Write(cleartimeText, Localized("ui_battle_cleartime", {std::to_string(seconds / 60 % 60),
                                                                      FormatNumber(seconds % 60, "00")}));
}

int32_t RewardWindow::GetNextExp(int32_t exp) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const int32_t next = exp + 1 - account->accountExp();
    return next < 0 && account->accountLevel == GameDB::MaxAccountLevel ? next + GameDB::TeamMaxLevelExp
                                                                        : next;
}

void RewardWindow::ShowGradeConditions() {
    if (!gradeTooltip) return;
    const int32_t timeLimit = SelectedBattle().curMapSector ? SelectedBattle().curMapSector->TimeLimit : 0;
    gradeTooltip->SetData("ui_battlereward_acquire_condition",  // the tooltip looks its title up itself
                          Localized("ui_battlereward_acquire_condition_desc_1", {std::to_string(timeLimit)}),
                          false);
}

bool RewardWindow::IsLevelUp() {
    using enum GDE_ItemSlotType;
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return false;
    for (const Shared<ActorData>& hero : TeamMgr::Instance()->GetCurTeamActors())
        for (const GDE_ItemSlotType slot : {Weapon, Helmet, Chest, Back, Neck, Ring1, Ring2})
            if (const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(hero, slot))
                for (const Shared<ServerDefBattleResultItem>& result :
                     Entries(stage->sectorResult.resultItemList))
                    if (HasGainedLevel(*item, *result)) return true;
    return false;
}

// ---- The two views, and the trophies ----

void RewardWindow::OnClickCombatResult() {
    ActiveObject(itemResultHideList, true);
    ActiveObject(combatResultHideList, false);
    ShowCombatView(true);  // hidden bars would not move
    InitPlayerResult();
}

void RewardWindow::OnClickItemResult() {
    ActiveObject(itemResultHideList, false);
    ActiveObject(combatResultHideList, true);
    ShowCombatView(false);
}

void RewardWindow::ShowCombatView(bool show) {
    Helper_UI::SetActive(objectRewardUI, show);
    Helper_UI::SetActive(objectStaticsUI, !show);
}

void RewardWindow::InitPlayerResult() {
    if (playerSlotGroup) playerSlotGroup->InitPlayerResult();
}

void RewardWindow::ActiveObject(const std::vector<Ref<SceneObject>>& list, bool active) {
    for (const Ref<SceneObject>& object : list) Helper_UI::SetActive(object, active);
}

void RewardWindow::OpenTrophyInfo() {
    if (_trophy) _trophy->OpenTrophyInfo();
}

void RewardWindow::CloseTrophyPopup() {
    if (_trophy) _trophy->CloseTrophyPopup();
}

// ---- How to grow stronger ----

void RewardWindow::CheckGrownUp() {
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    Helper_UI::SetActive(grownUpSkillNotice, heroes->isHeroNotice(nullptr, true, false, false, false));
    Helper_UI::SetActive(grownUpItemNotice, heroes->isHeroNotice(nullptr, false, true, false, false));
    Helper_UI::SetActive(craftNotice, MaterialItemMgr::Instance()->IsCraftItem());
}

void RewardWindow::OpenGrowUpTooltip(const Ref<SceneObject>& tooltip) {
    ActiveObject({tooltipParent, tooltip}, true);
    GameMgr::PushEscapeFunc(Bind<&RewardWindow::CloseGrowUpTooltip>(this));
}

void RewardWindow::CloseGrowUpTooltip() {
    ActiveObject({tooltipParent, grownUpSkillTooltip, grownUpItemTooltip, craftTooltip}, false);
    GameMgr::PopEscapeFunc(Bind<&RewardWindow::CloseGrowUpTooltip>(this));
}

void RewardWindow::OnClickGrownUpSkillShorCut() {
    std::vector<Shared<ActorData>> heroes;
    ActorDataMgr::Instance()->GetActorList(heroes);
    std::erase_if(heroes, [](const Shared<ActorData>& hero) {
        return !ActorDataMgr::Instance()->isHeroNotice(hero, true, false, false, false);
    });
    GotoHero(heroes.empty() ? nullptr : heroes.front(), SubWindowType::SkillTalent);
}

void RewardWindow::OnClickGrownUpItemShorCut() {
    GotoHero(std::exchange(ActorDataMgr::Instance()->grownUpItemActor, nullptr),
             SubWindowType::ItemEquipInven);
}

void RewardWindow::OnClickGCraftShorCut() {
    *SmithyWindow::_reservedTab = GDE_Smithy_Menu::EquipCraft;
    GotoLobby(WindowType::smithyWindow, SubWindowType::none);
}

void RewardWindow::GotoHero(Shared<ActorData> hero, SubWindowType tab) {
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    heroes->SetSelectedActorData(hero ? hero : heroes->FindActorDataByActorID(GameDB::ActorID_Mark));
    GotoLobby(WindowType::actorInfo, TutorialMgr::Instance()->KnowsHeroTabs() ? tab : SubWindowType::none);
}

void RewardWindow::GotoLobby(WindowType window, SubWindowType subWindow) {
    CloseGrowUpTooltip();
    UIMgr::Instance()->OpenInLobby(window, subWindow);
}

// ---- Popups and tutorials ----

void RewardWindow::InitMissionAlarm() {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    if (TutorialMgr::Instance()->IsPlayingFirstTutorial()) missions->_missionAlarmDatas.clear();
    if (!missions->_missionAlarmDatas.empty()) UIMgr::Instance()->OpenSubWindow(SubWindowType::missionAlarm);
}

void RewardWindow::OpenPopups() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const Shared<AutoPopupMgr> popups = AutoPopupMgr::Instance();
    if (account->HasUnseenLevel()) popups->InsertAutoPopup(0, SubWindowType::teamLevelUP);
    if (BattleDataMgr::Instance()->IsNoxMap() && account->runeUpgradeCount() > 0)
        popups->InsertAutoPopup(0, SubWindowType::runeEnhance);
    if (HasPopups()) return popups->OpenAutoPopupList();
    TutorialTrigger();
    Helper_UI::SetActive(blockObj, false);
}

void RewardWindow::OnOpenSubWindow(SubWindowType type) {
    if (type != SubWindowType::missionAlarm) Helper_UI::SetActive(blockObj, true);
}

void RewardWindow::OnCloseSubWindow(SubWindowType type) {
    AutoPopupMgr::Instance()->RemoveAutoPopup(type, true);
    TutorialTrigger();
    Helper_UI::SetActive(blockObj, false);
    if (HasPopups()) return;
    if (AutoRepeatBattleMgr::Instance()->isAbleAutoRepeat() && !UIMgr::Instance()->IsOpenSubWindowList() &&
        !_RepeatBattleProcess)
        StartRoutine(_RepeatBattleProcess, OnProcess_RepeatBattle());
}

bool RewardWindow::TutorialTrigger() {
    if (IsBusy()) return false;
    TutorialMgr::Instance()->Tirgger_Reward();
    return true;
}

void RewardWindow::OnEndExpMotion() {
    AutoPopupMgr::Instance()->OpenAutoPopupList();
    if (!_process.IsRunning()) StartRoutine(_process, OnProcess_BeginTutorial());
}

Routine RewardWindow::OnProcess_BeginTutorial() {
    while (IsBusy()) co_await NextFrame();
    TutorialMgr::Instance()->Tirgger_Reward();
    while (HasPopups()) co_await NextFrame();
    if (rewardBtnGroup) rewardBtnGroup->SetInteractable(true);
}

Routine RewardWindow::OnProcess_RepeatBattle() {
    co_await WaitRealSeconds(repeatBattleWaitValue);
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (battle->isChapterMap()) battle->ReplayStepWithSmartCaching = BattleScenarioReplayStepEnum::SELECT;
    if (std::exchange(_tryRepeatBattle, true)) co_return;
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    AutoRepeatBattleMgr::Instance()->DecreaseRepeatCount();
    SelectedBattle().TryStartBattle(false, false);
}
