#pragma once

#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "ui/windows/SubWindow.h"

class ActorInfluence;
class AreaNumberUI;
class BattleStage;
class BattleStageActorSlot;
class BattleUI;
class LocalizeString;
struct SectorResult;

// Shows for a few seconds how a sector ended and what it earned, and then leads on: to the next sector, or to
// the reward window. The stage opens it once the server has answered.
class subWindowSectorResult : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void InitInflunceRect();  // takes the interface's hero slots
    Routine StartTimer(float value);
    void SetResultContent(BattleFinishType type, const SectorResult& result);
    void IncreaseHp();  // shows what the heroes gain by resting; the stage heals them
    void OnSkipButton();
    void Release();
    Routine LastSectorClear();

protected:
    void InitWindow() override { HideBlocks(); }
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    SubWindowType GetWindowType() const override { return SubWindowType::SectorResult; }

private:
    // A text goes back to its pool by itself: it is this window's only while it hangs where it was put.
    struct Recovery {
        Ref<ActorInfluence> text;
        Ref<SceneObject> area;
    };

    void ShowFailed(BattleFinishType type, const SectorResult& result);
    void ShowCleared(const SectorResult& result);
    void ShowSecondsLeft(float seconds);
    void HideBlocks();

    float skipSec = 3;
    Ref<AreaNumberUI> _numberUI;
    Ref<SceneObject> clearObj, failedObj, clearNextSectorObj;
    Ref<LocalizeString> sectorClearMessageText, sectorFailedMessageText;
    Ref<LocalizeString> clearExpText, clearWeaponExpText, clearGoldText;
    Ref<LocalizeString> failedExpText, failedWeaponExpText, failedGoldText;

    bool isPlay = true;  // it cannot be skipped
    Ref<BattleUI> _battleUI;
    Ref<BattleStage> _battleStage;
    std::vector<Ref<BattleStageActorSlot>> slotList;
    std::vector<Recovery> influenceList;
    RoutineHandle timerProcess;
    BattleFinishType finishType = BattleFinishType::None;
};
