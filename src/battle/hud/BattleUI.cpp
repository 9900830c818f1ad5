#include "battle/hud/BattleUI.h"

#include "assets/IconCacheMgr.h"
#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleButtons.h"
#include "battle/hud/BattleStageActorSlotScroll.h"
#include "battle/hud/BossBreakBar.h"
#include "battle/hud/Gauges.h"
#include "battle/states/ActorFSM_Idle.h"
#include "core/storage/GameOption.h"
#include "data/tables/BattleTables.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "presentation/cameras/SmoothFollow.h"
#include "store/platform/PlatformSDKMgr.h"
#include "story/StoryMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleUI, Component,
                   FIELDS(_battleLimitTimeArea, battleLimitTimeText, optionHideList, bossNameBoard,
                          keyboardList, BossName, BossTitleName, battleStageActorGroup, bossBreak,
                          kingTreasureBoss, battleTimeTxt, bossAlarmList, bossAlarmKey, hideSpd, topRect,
                          leftTopRect, rightTopRect, actorSlotRect, _battleMsgAnim, battleMsgObj, helpText,
                          helpName, helpNarrtor),
                   OPERATIONS(OnSkipBossCameraAction, SetActiveOptionHideList, OnGotoLobby,
                              OnTryCancelBattle))

namespace {

// `Name "Title"` or `"Title" Name`; anything else has neither.
std::pair<std::string, std::string> SplitNameAndTitle(const std::string& text) {
    const size_t first = text.find('"'), last = text.rfind('"');
    if (first == last) return {};
    const std::string title = text.substr(first + 1, last - first - 1);
    if (first == 0) return {text.substr(last + 1), title};
    size_t end = first - 1;  // without the character before the quote, which may be several bytes long
    while (end > 0 && (text[end] & 0xc0) == 0x80) --end;
    return {text.substr(0, end), title};
}

}  // namespace

// ---- Life ----

void BattleUI::OnCreate() {
    const Ref<Canvas> canvas = GetObject()->GetComponentInParents<Canvas>();
    UIMgr::Instance()->InitDefaultUI(canvas ? canvas->GetObject() : nullptr, GetObject());

    _whileLoaded.Add(BattleHandle::eventContinueBattle, Bind<&BattleUI::OnContinueBattle>(this));
    _whileLoaded.Add(BattleStage::eventFinishMap, Bind<&BattleUI::NotifyBattleFinishMap>(this));
    _whileLoaded.Add(UIMgr::eventOpenSubWindow, Bind<&BattleUI::OnOpenSubWindow>(this));
    _whileLoaded.Add(UIMgr::eventClosedSubWindow, Bind<&BattleUI::OnCloseSubWindow>(this));
    _whileLoaded.Add(SmoothFollow::eventOnAfterBoneCam, Bind<&BattleUI::HideBossNameBoard>(this));
    _whileLoaded.Add(BattleMsgMgr::eventBattleMsg, Bind<&BattleUI::OnBattleMsg>(this));

    _battleStage = BattleDataMgr::Instance()->curBattleStage;
    if (_battleStage) {
        _battleStage->CurBattleUI = this;
        _whileLoaded.Add(_battleStage->eventChangedBattleLimitTime,
                         Bind<&BattleUI::SetBattleLimitTime>(this));
    }
    Helper_UI::SetActive(bossBreak, false);
    for (const Ref<BossBreakBar>& bar : kingTreasureBoss) Helper_UI::SetActive(bar, false);
    SetKeyboardUI(PlatformSDKMgr::Instance()->IsGameroom() &&
                  BattleDataMgr::Instance()->selectedMapType() != GDE_MapType::Intro &&
                  DataStorage::GameOption::LoadShowKeyboard());
}

void BattleUI::OnEnable() {
    DropWhatWasRunning();
    Init();
}

void BattleUI::OnDestroy() {
    if (_battleStage && _battleStage->CurBattleUI == this) _battleStage->CurBattleUI = nullptr;
    _whileLoaded.End();
}

void BattleUI::ReStart() {
    StopAllRoutines();
    UIMgr::Instance()->SetActiveDefaultUI(true);
    if (bossBreak) bossBreak->Clear();
    for (const Ref<BossBreakBar>& bar : kingTreasureBoss)
        if (bar) bar->Clear();
    DropWhatWasRunning();
}

// The routines that would have taken these away again have ended.
void BattleUI::DropWhatWasRunning() {
    alarmidx = 0;
    for (size_t line = 0; line < alarmLines; ++line) ClearAlarm(line);
    Helper_UI::SetActive(battleMsgObj, false);
    Helper_UI::SetActive(bossNameBoard, false);
    ++_slide;
    PlacePanels(0);
}

void BattleUI::NotifyBattleFinishMap(BattleFinishType finishType) {
    if (const Ref<SceneObject> parent = GetObject()->GetParent();
        parent && finishType == BattleFinishType::Cancel)
        if (const Ref<BattleAutoButton> button = parent->GetComponentInChildren<BattleAutoButton>())
            button->StopAni();
    GetObject()->SetActive(false);
}

void BattleUI::OnContinueBattle() {
    if (IsHideAfterBattle()) GetObject()->SetActive(true);
    if (bossBreak) bossBreak->Clear();
}

void BattleUI::OnGotoLobby() { SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none); }
void BattleUI::OnTryCancelBattle() { SelectedBattle().TrySurrenderBattle(); }

// ---- Clocks and places ----

void BattleUI::BattleTime(int32_t time) {
    if (std::exchange(_shownTime, time) != time) Helper_UI::SetText(battleTimeTxt, Gauges::ClockText(time));
}

void BattleUI::SetBattleLimitTime(int32_t limit) {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return;
    const bool hasLimit = stage->GetFieldBattleTime() > 0;
    Helper_UI::SetActive(_battleLimitTimeArea, hasLimit);
    if (hasLimit) Helper_UI::SetText(battleLimitTimeText, Gauges::ClockText(limit));
}

void BattleUI::SetFieldStep(const Ref<Text>& text, int32_t curIndex, int32_t maxCount) {
    if (!text) return;
    text->SetEnabled(maxCount >= 1);
    if (maxCount >= 1) text->SetText(GetFieldStepText(curIndex, maxCount));
}

std::string BattleUI::GetFieldStepText(int32_t curIndex, int32_t maxCount) {
    const int32_t number = std::max(std::min(curIndex + 1, maxCount), 1);
    return Localized("ui_battle_sector") + " " + std::to_string(number) + "/" + std::to_string(maxCount);
}

std::string BattleUI::GetRegionName() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (SelectedBattle().fixedMapType() == GDE_MapType::Tower && SelectedBattle().curTowerScript)
        return Localized("ui_tower_floor", {std::to_string(SelectedBattle().curTowerScript->MapLevel)});
    if (battle->isDailyBattleMap())
        return Localized(battle->GetDailyBattleTitleLocalKey(battle->selectedMapType()));
    return SelectedBattle().curMapName();
}

// ---- Bosses ----

void BattleUI::ActiveBossNameBorad(const Ref<Actor>& boss, const std::string& nameKey, bool active) {
    if (SelectedBattle().curMapType() == GDE_MapType::KingsTreasure) return;
    if (boss) _boss = boss;
    if (StoryMgr::Instance()->EndDialog) SetHideObject(active);
    const auto [name, title] = SplitNameAndTitle(nameKey.empty() ? "" : Localized(nameKey));
    if (BossName) BossName->SetCustomText(name);
    if (BossTitleName) BossTitleName->SetCustomText(title);
    Helper_UI::SetActive(bossNameBoard, !active);
}

void BattleUI::HideBossNameBoard(ANIM_STATE state) {
    if (state != ANIM_STATE::READY) return;
    Helper_UI::SetActive(bossNameBoard, false);
    // A boss who is still waking lets the battle go on himself; else his story would cut into the first blows.
    if (!_battleStage || (_boss && _boss->curState == ActorStateType::Wakeup)) return;
    if (!_battleStage->isPlayingCine()) _battleStage->ResumeBattle();
    _battleStage->OnAfterBoss();
}

void BattleUI::OnSkipBossCameraAction() {
    if (_boss) _boss->ChangeState(ActorFSM_Idle::Instance());
}

void BattleUI::SetAlarmMsg(const std::string& key) {
    if (!GetObject()->IsActive()) return;
    if (alarmidx == alarmLines) alarmidx = 0;
    if (alarmidx < bossAlarmKey.size() && bossAlarmKey[alarmidx]) bossAlarmKey[alarmidx]->SetLocaleKey(key);
    if (alarmidx < bossAlarmList.size()) Helper_UI::SetActive(bossAlarmList[alarmidx], true);
    StopRoutine(_alarms[alarmidx]);
    StartRoutine(_alarms[alarmidx], StartAlarm(alarmidx));
    ++alarmidx;
}

Routine BattleUI::StartAlarm(size_t line) {
    co_await NextFrame();
    co_await WaitSeconds(3);
    ClearAlarm(line);
}

void BattleUI::ClearAlarm(size_t line) {
    if (line < bossAlarmList.size()) Helper_UI::SetActive(bossAlarmList[line], false);
    if (line < bossAlarmKey.size() && bossAlarmKey[line]) bossAlarmKey[line]->SetLocaleKey("");
}

// ---- Spoken lines: one box, and a second from one line to the next ----

void BattleUI::OnBattleMsg(std::string key, std::string portrait) {
    if (!GetObject()->IsActive()) return;
    _msgList.push_back({std::move(key), std::move(portrait)});
    if (!_timer.IsRunning()) StartRoutine(_timer, OnTimer(1));
}

Routine BattleUI::OnTimer(float delay) {
    while (!_msgList.empty()) {
        StartBattleMsg(_msgList.front());
        _msgList.erase(_msgList.begin());
        co_await WaitSeconds(delay);
    }
}

// In place of the one before, whose time is not its own.
void BattleUI::StartBattleMsg(const BattleMsg& msg) {
    Helper_UI::SetSprite(helpNarrtor,
                         IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Actor, msg.portrait));
    Helper_UI::SetText(helpText, Localized(msg.key));
    Helper_UI::SetText(helpName, Helper_UI::GetNarrtorNameByPortraitName(msg.portrait));
    StopRoutine(_msgProcess);
    StartRoutine(_msgProcess, OnProcessBattleMsg());
}

Routine BattleUI::OnProcessBattleMsg() {
    constexpr const char* out = "NarrtorOut";
    if (_battleMsgAnim && _battleMsgAnim->GetBool(out)) Helper_UI::SetActive(battleMsgObj, false);
    co_await NextFrame();
    Helper_UI::SetActive(battleMsgObj, true);
    co_await WaitSeconds(3);
    if (_battleMsgAnim) _battleMsgAnim->SetBool(out, true);
    co_await WaitSeconds(0.5f);
    Helper_UI::SetActive(battleMsgObj, false);
}

// ---- The panels ----

void BattleUI::SetHideObject(bool isHide) {
    if (GetObject()->IsActive()) StartRoutine(HideBattleUI(isHide));
}

// From where the panels are; the one that began last has them.
Routine BattleUI::HideBattleUI(bool isHide) {
    const int32_t slide = ++_slide;
    const float goal = isHide ? 0 : 1;
    co_await NextFrame();
    while (slide == _slide && _away != goal) {
        const float step = Time::GetScale() > 0 ? Time::DeltaTime() * hideSpd : 1;
        PlacePanels(Math::Clamp01(isHide ? _away - step : _away + step));
        co_await NextFrame();
    }
}

void BattleUI::PlacePanels(float away) {
    _away = away;
    const std::pair<Ref<RectTransform>, Vector2> goals[] = {
        {topRect, {0, 142}}, {leftTopRect, {-293, 0}}, {rightTopRect, {203, 0}}, {actorSlotRect, {0, -396}}};
    for (const auto& [panel, goal] : goals)
        if (panel) panel->SetAnchoredPosition(goal * away);
}

bool BattleUI::IsActiveBattleUI(SubWindowType type) {
    for (const WindowType window : {WindowType::combatPrepare, WindowType::shop, WindowType::winReward})
        if (UIMgr::Instance()->IsActiveWindow(window)) return false;
    return type != SubWindowType::SectorResult && type != SubWindowType::hideUI &&
           type != SubWindowType::option;
}

void BattleUI::OnOpenSubWindow(SubWindowType type) {
    if (IsActiveBattleUI(type)) SetHideObject(false);
}

void BattleUI::OnCloseSubWindow(SubWindowType type) {
    if (IsActiveBattleUI(type)) SetHideObject(true);
}

void BattleUI::SetKeyboardUI(bool isOn) {
    for (const Ref<SceneObject>& hint : keyboardList) Helper_UI::SetActive(hint, isOn);
}

void BattleUI::SetActiveOptionHideList(bool isOn) {
    for (const Ref<SceneObject>& object : optionHideList) Helper_UI::SetActive(object, isOn);
}
