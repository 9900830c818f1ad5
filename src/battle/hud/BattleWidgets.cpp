#include "battle/hud/BattleWidgets.h"

#include "battle/actor/ActorPositionColor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/Gauges.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Quality.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(CombatTimeUI, Component, FIELDS(combatTimerText, limitHourText, timerType1, timerType2),
                   OPERATIONS(Init, Clear))
DESCRIBE_COMPONENT(BattleEnergyBar, Component, FIELDS(EnergyBar), OPERATIONS(SetEnergyValue))
DESCRIBE_COMPONENT(TargetFrame, Component, FIELDS(_targetFrame))
DESCRIBE_COMPONENT(AreaNumberUI, Component, FIELDS(NumberImg, numberList))
DESCRIBE_COMPONENT(ActorAlignBoard, Component, FIELDS(classUI, postionColor), OPERATIONS(Init, Clear))

void CombatTimeUI::Init() {
    constexpr int32_t hour = 3600;
    if (combatTimerText.size() != TIMER_TYPE_MAX_COUNT) return;
    SetActiveTimer();
    if (!Helper_UI::IsActive(timerType1)) return;
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (const Ref<BattleStage> stage = battle->curBattleStage)
        Helper_UI::SetText(combatTimerText[0], Gauges::ClockText(stage->totalPlayTime() % hour));
    if (const DataRef<GDS_BattleSector> sector = battle->selectedBattleHandle()->curMapSector)
        Helper_UI::SetText(limitHourText, Gauges::ClockText(sector->TimeLimit % hour));
}

void CombatTimeUI::SetActiveTimer() {
    Clear();
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    Helper_UI::SetActive(timerType1, battle->isChapterMap() || battle->isDailyBattleMap());
}

void CombatTimeUI::Clear() {
    Helper_UI::SetActive(timerType1, false);
    Helper_UI::SetActive(timerType2, false);
}

void BattleEnergyBar::SetEnergyValue(float energy) {
    if (EnergyBar) EnergyBar->SetFill(Gauges::Ratio(energy, static_cast<float>(GameDB::TeamMaxEnergy)));
}

void TargetFrame::OnStart() { _targetFrame = _curTargetFrame = Quality::GetTargetFrameRate(); }

void TargetFrame::OnUpdate() {
    if (_targetFrame != _curTargetFrame) Quality::SetTargetFrameRate(_targetFrame);
    _targetFrame = _curTargetFrame = Quality::GetTargetFrameRate();
}

void AreaNumberUI::SetNumber(int32_t number) {
    if (NumberImg && number >= 0 && number <= 9 && number < std::ssize(numberList))
        NumberImg->SetSprite(numberList[static_cast<size_t>(number)]);
}

void ActorAlignBoard::Init(GDE_ActorClassType) {
    Clear();
    Helper_UI::SetActive(classUI, true);
}

void ActorAlignBoard::Clear() {
    Helper_UI::SetActive(classUI, false);
    Helper_UI::SetActive(postionColor, false);
}
