#pragma once

#include <string>
#include <vector>

#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleFinishType.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

class ActorScoreSlotUI;
class BattleResultUI;

enum class ScoreActorType { Player, Enemy };

// The scores of one side of the last battle, below its banner and its name.
class ActorScoreSlotGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    using Scores = BattleData_Score::Scores;

    void InitPlayerResult();  // all of it, for the player's side

    void SetBattleResult(BattleFinishType type);
    void SetNickName(int32_t level, const std::string& name);
    // Either side is measured against the player's heroes.
    void InitScoreList(ScoreActorType actorType, const Scores& scorelists);
    void InitScoreList(int32_t max_score, const Scores& scorelists);  // of lines with a single bar
    void HideScoreSlotList() { ShowSlots(0); }

    static void BestBattleScore(const Scores& list, int32_t& bestTotalContribution, int32_t& bsetContribution,
                                int32_t& bestFormation, int32_t& bestElement);

private:
    size_t ShowSlots(size_t count);  // answers for how many there is room

    Ref<BattleResultUI> battleResultUI;
    Ref<Text> nickName;
    std::vector<Ref<ActorScoreSlotUI>> scoreSlotList;
};
