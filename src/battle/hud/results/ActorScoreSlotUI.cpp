/*
 * Shows one unit's battle score in either of two layouts: two bars with percentages, or one bar.
 * Both Init overloads pass a missing score by and draw the unit through ShowUnit first. The
 * two-bar layout needs InitMaxScore beforehand, since its Init sets only values, while the single
 * bar gets its maximum on the spot. The figures kept by the two-bar Init are what a click hands to
 * the statistics window.
 */
#include "battle/hud/results/ActorScoreSlotUI.h"

#include "battle/flow/BattleData_Score.h"
#include "data/tables/ActorTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/FillBarUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ActorScoreSlotUI, Component,
                   FIELDS(levelText, atkPercentText, damPercentText, actorSlotUI, scoreBarLists, scoreBar),
                   OPERATIONS(OnClick_BattleStatistics))

static float PercentOf(int32_t part, int32_t total) {
    // Dividing as float keeps the fraction: 250 of 1000 gives 25, where whole numbers would give
    // 0. A total of 0 gives 0.
    return total > 0 ? static_cast<float>(part) / static_cast<float>(total) * 100 : 0;
}

std::string ActorScoreSlotUI::LevelAndName(int32_t level, const std::string& name) {
    return FormatText("{0}  {1}", Localized("ui_character_lv", {std::to_string(level)}), name);
}

void ActorScoreSlotUI::InitMaxScore(std::array<int32_t, 2> maxScore) {
    // A line may have fewer bars than values; the surplus values are not drawn.
    for (size_t i = 0; i < std::min(maxScore.size(), scoreBarLists.size()); ++i)
        scoreBarLists[i]->Init(0, maxScore[i]);
}

void ActorScoreSlotUI::Init(const Shared<BattleActorScore>& data, int32_t accumulateAttack,
                            int32_t accumulateDamage, std::array<bool, 2> args) {
    if (!data) return;
    ShowUnit(*data);
    const std::array values{data->totalAttackDamage, data->totalStruckDamage};
    for (size_t i = 0; i < std::min(values.size(), scoreBarLists.size()); ++i)
        scoreBarLists[i]->SetCurValue(values[i], args[i]);
    // Stored before the check for the texts, so the statistics work on a line without percentages
    // too.
    contributionStatistics = {data->totalAttackDamage, data->totalStruckDamage, data->totalHealAttack};
    if (!atkPercentText || !damPercentText) return;
    SetPercent(atkPercentText, PercentOf(data->totalAttackDamage, accumulateAttack));
    SetPercent(damPercentText, PercentOf(data->totalStruckDamage, accumulateDamage));
}

void ActorScoreSlotUI::Init(const Shared<BattleActorScore>& data, int32_t max_score) {
    if (!data) return;
    ShowUnit(*data);
    if (!scoreBar) return;
    scoreBar->Init(0, max_score);
    scoreBar->SetCurValue(data->totalAttackDamage, false);
}

void ActorScoreSlotUI::ShowUnit(const BattleActorScore& data) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(data.actorServerSerial);
    // This stores `_level`, which SetActorSlot then passes on, so it must go first.
    SetLevelAndName(data.level, data.name);
    // A unit that ActorDataMgr does not find is shown with leader skill 0.
    SetActorSlot(data.actorScript, hero ? hero->leaderSkill() : 0);
}

void ActorScoreSlotUI::SetLevelAndName(int32_t level, const std::string& name) {
    _level = level;
    Helper_UI::Write(levelText, LevelAndName(level, name));
}

void ActorScoreSlotUI::SetActorSlot(const DataRef<GDS_Actor>& script, int32_t leaderSkill) {
    if (!actorSlotUI || !script) return;
    actorSlotUI->Init(script, _level, leaderSkill, false, 1);
    actorSlotUI->SetActorName(Localized(script->InName));
}

void ActorScoreSlotUI::SetPercent(const Ref<Text>& target, float value) {
    Helper_UI::Write(target, FormatNumber(value, "N0") + " %");
}

// The figures go to the shared place before the window opens, so that it finds them there.
void ActorScoreSlotUI::OnClick_BattleStatistics() {
    *subwindowStatistics::BattleStatisticsInfo = contributionStatistics;
    UIMgr::Instance()->OpenHere(SubWindowType::stat);
}
