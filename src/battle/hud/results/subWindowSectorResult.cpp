#include "battle/hud/results/subWindowSectorResult.h"

#include <algorithm>
#include <cmath>

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorInfluence.h"
#include "battle/hud/BattleStageActorSlot.h"
#include "battle/hud/BattleStageActorSlotScroll.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BattleWidgets.h"
#include "data/GameConst.h"
#include "engine/Time.h"
#include "engine/ui/RectTransform.h"
#include "net/account/AccountMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(subWindowSectorResult, SubWindow,
                   FIELDS(skipSec, _numberUI, clearObj, failedObj, clearNextSectorObj, sectorClearMessageText,
                          sectorFailedMessageText, clearExpText, clearWeaponExpText, clearGoldText,
                          failedExpText, failedWeaponExpText, failedGoldText),
                   OPERATIONS(OnSkipButton))

namespace {

constexpr float skippableBelow = 2;  // seconds left

bool IsFailure(BattleFinishType type) {
    return type == BattleFinishType::Lose || type == BattleFinishType::TimeOver;
}

void PlayDefeatMusic() { SoundMgr::Instance()->PlayBGM(GameConst::BGM_Battle_Defeat, false); }

void WriteNumber(const Ref<LocalizeString>& label, int32_t number) {
    Helper_UI::Write(label, std::to_string(number));
}

// The sub-windows are only hidden. They are unloaded when the reward window has arrived, which hears of that and
// takes it as the sign for an automatic repeat.
void OpenRewardWindow() {
    UIMgr::Instance()->CloseOpenSubWindow(nullptr, false);
    UIMgr::Instance()->OpenWindow(WindowType::winReward);
}

}  // namespace

Routine subWindowSectorResult::OnProcess_Open() {
    _battleStage = BattleDataMgr::Instance()->curBattleStage;
    if (_battleStage) {
        _battleUI = _battleStage->CurBattleUI;
        InitInflunceRect();
        StartRoutine(timerProcess, StartTimer(skipSec));
        if (IsFailure(SelectedBattle().lastBattleFinishType)) PlayDefeatMusic();
        BattleMsgMgr::Instance()->EndSector();
    }
    co_await NextFrame();
}

Routine subWindowSectorResult::OnProcess_Close() { co_await NextFrame(); }

void subWindowSectorResult::InitInflunceRect() {
    if (_battleUI && _battleUI->battleStageActorGroup)
        slotList = _battleUI->battleStageActorGroup->ActorSlotList;
}

Routine subWindowSectorResult::StartTimer(float value) {
    co_await NextFrame();
    // The player may have opened them as the sector ended, and this window covers his way back.
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::option);
    _battleStage->PauseBattle(true);
    finishType = SelectedBattle().lastBattleFinishType;
    SetResultContent(finishType, _battleStage->sectorResult);
    while (value > 0) {
        if (finishType == BattleFinishType::Win && !_battleStage->IsLastSector()) ShowSecondsLeft(value);
        value -= Time::DeltaTime();
        if (value < skippableBelow) isPlay = false;
        co_await NextFrame();
    }
    isPlay = false;
    if (_battleStage->IsLastSector()) Helper_UI::SetActive(_battleUI, false);
    Release();
}

// ---- What it shows ----

void subWindowSectorResult::SetResultContent(BattleFinishType type, const SectorResult& result) {
    Helper_UI::Write(sectorClearMessageText, "");
    if (IsFailure(type)) ShowFailed(type, result);
    if (type == BattleFinishType::Win) ShowCleared(result);
}

void subWindowSectorResult::ShowFailed(BattleFinishType type, const SectorResult& result) {
    PlayDefeatMusic();
    WriteNumber(failedExpText, result.accountExp);
    WriteNumber(failedWeaponExpText, result.itemExp);
    WriteNumber(failedGoldText, result.rewardGold);
    Helper_UI::SetActive(clearObj, false);
    Helper_UI::SetActive(failedObj, true);
    Helper_UI::SetKey(sectorFailedMessageText, type == BattleFinishType::TimeOver
                                                   ? "ui_battle_failed_msg_time"
                                                   : "ui_battle_failed_msg_defeat");
}

void subWindowSectorResult::ShowCleared(const SectorResult& result) {
    WriteNumber(clearExpText, result.accountExp);
    if (result.accountExp == 0 && AccountMgr::Instance()->IsMaxLevel())
        Helper_UI::SetKey(clearExpText, "ui_max");
    WriteNumber(clearWeaponExpText, result.itemExp);
    WriteNumber(clearGoldText, result.rewardGold);
    if (_numberUI) _numberUI->SetNumber(SelectedBattle().curSectorIndex + 1);

    const bool goesOn = !_battleStage->IsLastSector();
    Helper_UI::SetActive(clearNextSectorObj, goesOn);
    Helper_UI::SetActive(clearObj, true);
    Helper_UI::SetActive(failedObj, false);
    if (!goesOn) return;
    ShowSecondsLeft(skipSec);
    IncreaseHp();
}

void subWindowSectorResult::ShowSecondsLeft(float seconds) {
    Helper_UI::SetKey(sectorClearMessageText, "ui_clear_sector_msg",
                      {std::to_string(static_cast<int32_t>(std::ceil(seconds)))});
}

void subWindowSectorResult::IncreaseHp() {
    influenceList.clear();
    for (const Ref<Actor>& unit : _battleStage->GetStandingActors(ActorType::Player)) {
        const int32_t recovery = _battleStage->GetRestedHP(unit);
        if (recovery <= 0) continue;
        const auto slot = std::ranges::find_if(slotList, [&](const Ref<BattleStageActorSlot>& each) {
            return each && each->CurActor() == unit;
        });
        if (slot == slotList.end()) continue;
        const Ref<ActorInfluence> text = ResourceMgr::Instance()->LoadIncreaseInfluence();
        if (!text) continue;
        const Ref<SceneObject> area = (*slot)->_influnceRect->GetObject();
        text->GetObject()->SetParent(area, false);
        text->GetTransform().SetLocalPosition(Vector3::zero);
        text->GetTransform().SetLocalScale(Vector3::one);
        text->GetTransform().SetLocalRotation(Quaternion::identity);
        text->GetObject()->SetActive(true);
        influenceList.push_back({text, area});
        text->StartInfluence(std::to_string(recovery));
    }
}

void subWindowSectorResult::HideBlocks() {
    for (const Ref<SceneObject>& block : {clearNextSectorObj, clearObj, failedObj})
        Helper_UI::SetActive(block, false);
}

// ---- Leading on ----

void subWindowSectorResult::OnSkipButton() {
    if (isPlay) return;
    StopAllRoutines();
    Release();
}

void subWindowSectorResult::Release() {
    if (finishType != BattleFinishType::Win) {
        if (_battleStage && _battleUI) _battleUI->SetHideObject(true);
        OpenRewardWindow();
    } else if (_battleStage->IsLastSector()) {
        StartRoutine(LastSectorClear());
    } else {
        _battleStage->StartNextSector();
        UIMgr::Instance()->CloseRemoveAllSubWindow();
    }

    for (const auto& [text, area] : std::exchange(influenceList, {}))
        if (text && text->IsStartted() && text->GetObject()->GetParent() == area) text->StopInfluence();
    Helper_UI::Write(sectorClearMessageText, "");
    Helper_UI::Write(sectorFailedMessageText, "");
    isPlay = true;
    HideBlocks();
}

Routine subWindowSectorResult::LastSectorClear() {
    co_await _battleStage->PlayCine(CineType::EndSectorScene);
    SoundMgr::Instance()->PlayBGM(GameConst::BGM_Battle_Victory, false);
    OpenRewardWindow();
}
