#include "battle/flow/BattleData_Score.h"

#include "battle/actor/Actor.h"
#include "battle/combat/ActorLastStat.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/flow/stages/BattleStage.h"

namespace {

int32_t DamageOf(const BattleData_Score::Scores& scores) {
    int32_t total = 0;
    for (const Shared<BattleActorScore>& score : scores) total += score->totalAttackDamage;
    return total;
}

}  // namespace

void BattleData_Score::Clear() { *this = {}; }

void BattleData_Score::AddActor(Actor& actor) {
    if (actor.isPlayerType() && !BattleStage::IsHero(actor)) return;
    Shared<BattleActorScore>& score = _byUniqueID[actor.battleActorUniqueID()];
    for (const Shared<BattleActorScore>& earlier : _players)
        if (earlier->actorServerSerial == actor.actorServerSerial) score = earlier;
    if (score) return;
    score = MakeShared<BattleActorScore>();
    score->actorServerSerial = actor.actorServerSerial;
    score->name = actor.GetName();
    score->level = actor.actorLevel();
    score->actorScript = actor.actorScript();
    (actor.isPlayerType() ? _players : _enemies).push_back(score);
}

void BattleData_Score::IncreaseScore(const Shared<AttackResultInfo>& attackResult, const Ref<Actor>& victim) {
    const ActorLastStat* const attacker = attackResult->attackerInfo();
    if (attacker == nullptr || !victim) return;
    const int32_t amount = attackResult->finalDamage + attackResult->_finalAddDmg;
    BattleActorScore* const dealer = Find(attacker->actorUniqueID);
    if (attackResult->hitType == HitType::Heal) {
        if (dealer != nullptr) dealer->totalHealAttack += amount;
        return;
    }
    if (BattleActorScore* const struck = Find(victim->battleActorUniqueID()))
        struck->totalStruckDamage += amount;
    if (dealer == nullptr) return;
    dealer->totalAttackDamage += amount;
    dealer->totalHealAttack += attackResult->stoleLife;
    dealer->totalElementBouns += static_cast<float>(attackResult->elementBonusDamage);
    dealer->totalPositionBonus += static_cast<float>(attackResult->positionBonusDamage);
}

void BattleData_Score::IncreaseHealScore(int32_t attackerUniqueID, ActorType, ActorFlag, int32_t, ActorType,
                                         ActorFlag, int32_t damage) {
    if (BattleActorScore* const healer = Find(attackerUniqueID)) healer->totalHealAttack += damage;
}

void BattleData_Score::IncreaseStoleScore(int32_t attackerUniqueID, ActorType, ActorFlag, int32_t, ActorType,
                                          ActorFlag, int32_t stoleLife) {
    if (BattleActorScore* const thief = Find(attackerUniqueID)) thief->totalHealAttack += stoleLife;
}

void BattleData_Score::FindPlayerTotalScore(int32_t& total, Scores& list) const {
    list = _players;
    total = DamageOf(list);
}

void BattleData_Score::FindEnemyTotalScore(int32_t& total, Scores& list) const {
    list = _enemies;
    total = DamageOf(list);
}

void BattleData_Score::FindPlayerMaxScore(int32_t& maxAttack, int32_t& maxStruck, Scores& list) const {
    list = _players;
    maxAttack = maxStruck = 0;
    for (const Shared<BattleActorScore>& score : list) {
        maxAttack = std::max(maxAttack, score->totalAttackDamage);
        maxStruck = std::max(maxStruck, score->totalStruckDamage);
    }
}

BattleActorScore* BattleData_Score::Find(int32_t uniqueID) const {
    const auto found = _byUniqueID.find(uniqueID);
    return found == _byUniqueID.end() ? nullptr : found->second.Get();
}
