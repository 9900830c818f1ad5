#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/hud/results/subwindowStatistics.h"
#include "data/tables/DataRef.h"

class ActorSlotUI;
class FillBarUI;
struct BattleActorScore;
struct GDS_Actor;

// One unit's line in a list of scores: the damage that it dealt and took, as bars and as shares.
class ActorScoreSlotUI : public Component {
    DESCRIBED_COMPONENT
public:
    static std::string LevelAndName(int32_t level, const std::string& name);

    // Pairs are damage dealt, then damage taken. `args` marks a value as the best.
    void InitMaxScore(std::array<int32_t, 2> maxScore);
    void Init(const Shared<BattleActorScore>& data, int32_t accumulateAttack, int32_t accumulateDamage,
              std::array<bool, 2> args);
    void Init(const Shared<BattleActorScore>& data, int32_t max_score);  // a line with a single bar

    void SetLevelAndName(int32_t level, const std::string& name);
    void SetActorSlot(const DataRef<GDS_Actor>& script, int32_t leaderSkill);
    static void SetPercent(const Ref<Text>& target, float value);
    void OnClick_BattleStatistics();

private:
    void ShowUnit(const BattleActorScore& data);

    Ref<Text> levelText, atkPercentText, damPercentText;
    Ref<ActorSlotUI> actorSlotUI;
    std::vector<Ref<FillBarUI>> scoreBarLists;
    Ref<FillBarUI> scoreBar;
    int32_t _level = 0;
    BattleStatistics contributionStatistics;
};
