/*
 * Fills the result of one side: banner, name line and a list of unit scores. The slots are a fixed
 * list, of which ShowSlots switches on as many as are needed, and both InitScoreList overloads
 * fill just those. The overload with an actor type scales bars and percentages by the player's
 * team, the other one measures every line against a given maximum.
 */
#include "battle/hud/results/ActorScoreSlotGroupUI.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/hud/results/ActorScoreSlotUI.h"
#include "battle/hud/results/BattleResultUI.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(ActorScoreSlotGroupUI, Component, FIELDS(battleResultUI, nickName, scoreSlotList))

void ActorScoreSlotGroupUI::InitPlayerResult() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    SetBattleResult(battle->selectedBattleHandle()->lastBattleFinishType);
    SetNickName(AccountMgr::Instance()->accountLevel, AccountMgr::Instance()->nickName());
    int32_t total = 0;
    Scores scores;
    battle->score->FindPlayerTotalScore(total, scores);
    InitScoreList(ScoreActorType::Player, scores);
}

void ActorScoreSlotGroupUI::SetBattleResult(BattleFinishType type) {
    // A grade of -1 matches no sprite, so the grade image stays as it is.
    if (battleResultUI) battleResultUI->Init(type, -1);
}

void ActorScoreSlotGroupUI::SetNickName(int32_t level, const std::string& name) {
    Helper_UI::Write(nickName, ActorScoreSlotUI::LevelAndName(level, name));
}

void ActorScoreSlotGroupUI::InitScoreList(ScoreActorType, const Scores& scorelists) {
    int32_t maxAttack = 0, maxStruck = 0, accumulateAttack = 0, accumulateDamage = 0;
    Scores players;
    BattleDataMgr::Instance()->score->FindPlayerMaxScore(maxAttack, maxStruck, players);
    // These sums are the whole for the percentages, so they run over the player's units even when
    // `scorelists` holds the other side.
    for (const Shared<BattleActorScore>& player : players) {
        accumulateAttack += player->totalAttackDamage;
        accumulateDamage += player->totalStruckDamage;
    }
    const size_t count = ShowSlots(scorelists.size());
    for (size_t i = 0; i < count; ++i) {
        // The maximum comes first, because it sets the bars back to 0 and Init then puts in the
        // values.
        scoreSlotList[i]->InitMaxScore({maxAttack, maxStruck});
        scoreSlotList[i]->Init(scorelists[i], accumulateAttack, accumulateDamage, {false, false});
    }
}

void ActorScoreSlotGroupUI::InitScoreList(int32_t max_score, const Scores& scorelists) {
    const size_t count = ShowSlots(scorelists.size());
    for (size_t i = 0; i < count; ++i) scoreSlotList[i]->Init(scorelists[i], max_score);
}

size_t ActorScoreSlotGroupUI::ShowSlots(size_t count) {
    for (size_t i = 0; i < scoreSlotList.size(); ++i) Helper_UI::SetActive(scoreSlotList[i], i < count);
    // With 5 slots, 3 scores hide two slots, and 8 scores fill all five while the last three are
    // left out.
    return std::min(count, scoreSlotList.size());
}

void ActorScoreSlotGroupUI::BestBattleScore(const Scores& list, int32_t& bestTotalContribution,
                                            int32_t& bsetContribution, int32_t& bestFormation,
                                            int32_t& bestElement) {
    bestTotalContribution = bsetContribution = bestFormation = bestElement = 0;
    for (const Shared<BattleActorScore>& score : list) {
        bestTotalContribution = std::max(bestTotalContribution, score->totalContribution());
        bsetContribution = std::max(bsetContribution, score->contribution());
        // Bonuses are rounded up, so 12.1 counts as 13. As the results begin at 0, an empty list
        // leaves them at 0.
        bestFormation = std::max(bestFormation, static_cast<int32_t>(std::ceil(score->totalPositionBonus)));
        bestElement = std::max(bestElement, static_cast<int32_t>(std::ceil(score->totalElementBouns)));
    }
}
