/*
 * Rates a battle by comparing the bosses' strength with the team's. Each side's damage depends on
 * the other's avoid and its armour on the other's hit, so the work goes in rounds: first the
 * team's average avoid and hit, then all values of the bosses, then the team's damage and armour.
 * The result is the quotient of the two products of armour and damage.
 */
#include "screens/heroes/prepare/BattleDifficulty.h"

#include <deque>
#include <limits>
#include <map>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/heroes/TeamMgr.h"

namespace {

using enum PreviewAbilType;

struct Side {
    float avoid = 0, hit = 0;
    float damage = 0, armor = 0;  // against the other side's two
};

// A deque leaves its elements where they are as it grows, so each status is built in place and
// stays put. Without a leader the heroes are given a null leader skill.
std::deque<LobbyActor_Status> TeamStatus() {
    const Shared<ActorData> leader = ActorDataMgr::Instance()->FindActor(TeamMgr::Instance()->GetLeader());
    std::deque<LobbyActor_Status> team;
    for (const Shared<ActorData>& hero : TeamMgr::Instance()->GetCurTeamActors()) {
        team.emplace_back().Init(hero->actorScript(), hero->actorSerialID());
        team.back().ApplyLeaderSkill(leader ? leader->GetLeaderSkill() : nullptr);
    }
    return team;
}

// A boss of a class without a row counts as he is.
float FactorOf(const BattleActorData& boss) {
    const Shared<GameDB> tables = GameDB::Instance();
    const DataRef<GDS_Actor> row = tables->FindActor(boss.actorID);
    const auto define = row ? tables->GetActorClassDefine(row->ActorClassType) : nullptr;
    if (!define) return 1;
    return static_cast<float>(boss.GetActorGrade() == GDE_ActorGradeType::Boss ? define->DifficultyBoss
                                                                               : define->DifficultyElite);
}

// The factor weighs damage alone: damage 100 with factor 2 adds 200, while armour is added as it
// is.
void AddPower(Side& bosses, const BattleActorData& boss, const Side& players) {
    bosses.damage += FactorOf(boss) * boss._status->GetPreviewAbility(CombatDamage, players.avoid);
    bosses.armor += boss._status->GetPreviewAbility(CombatArmor, players.hit);
}

// Of those who share a spawn point only one comes, so the strongest stands for them. Avoid and hit are those of
// the first boss in the table.
Side TowerBosses(const DataRef<GDS_BattleTower>& floor, const Side& players) {
    Side bosses;
    const auto group = floor ? GameDB::Instance()->FindTowerBattleMapID(floor->BattleMapGroupID) : nullptr;
    if (!group) return bosses;
    std::map<int32_t, Side> strongest;  // by spawn point
    const auto rows = GameDB::Instance()->GetMapSpawnerRandom(group->MapID);
    // Walked backwards so that the first boss in the table writes avoid and hit last, over those
    // of the others. Of two equally strong bosses at a spawn point the later row is kept, since a
    // tie does not replace.
    for (auto row = rows->rbegin(); row != rows->rend(); ++row) {
        if (!(*row)->IsMapBoss) continue;
        BattleActorData boss;
        boss.InitData((*row)->ActorID, floor->MobLevel, (*row)->IsBoss, true, floor->AILevel, 0);
        if (!boss._status) continue;
        bosses.avoid = boss._status->GetPreviewAbility(RatioAvd, 0);
        bosses.hit = boss._status->GetPreviewAbility(RatioHit, 0);
        Side power;
        AddPower(power, boss, players);
        Side& known = strongest[(*row)->SpawnerGroupID];
        // Compared by product: 200 damage with 50 armour makes 10000 and beats 90 with 100, which
        // makes 9000. Both values come from the same boss.
        if (power.damage * power.armor > known.damage * known.armor) known = power;
    }
    for (const auto& [point, boss] : strongest) {
        bosses.damage += boss.damage;
        bosses.armor += boss.armor;
    }
    return bosses;
}

// Here every map boss with a status counts: damage and armour are sums, while avoid and hit are
// averages, so 10 and 30 give 20.
Side MapBosses(int32_t mapID, const Side& players) {
    Side bosses;
    float count = 0;
    for (const BattleActorData& boss : BattleDataMgr::Instance()->FindFieldMapBossEneymy(mapID)) {
        if (!boss.isMapBoss || !boss._status) continue;
        bosses.avoid += boss._status->GetPreviewAbility(RatioAvd, 0);
        bosses.hit += boss._status->GetPreviewAbility(RatioHit, 0);
        AddPower(bosses, boss, players);
        ++count;
    }
    // Divides by at least 1, so that a map without bosses gives 0 and not 0 / 0.
    bosses.avoid /= std::max(count, 1.0f);
    bosses.hit /= std::max(count, 1.0f);
    return bosses;
}

}  // namespace

float GetBattleDifficulty(const BattleHandle& battle) {
    std::deque<LobbyActor_Status> team = TeamStatus();
    Side players;
    for (LobbyActor_Status& hero : team) {
        // Adding shares gives the average. An empty team skips the loop, so there is no division
        // by 0.
        players.avoid += hero.GetPreviewAbility(RatioAvd, 0) / static_cast<float>(team.size());
        players.hit += hero.GetPreviewAbility(RatioHit, 0) / static_cast<float>(team.size());
    }
    const Side bosses = battle.curMapType() == GDE_MapType::Tower
                            ? TowerBosses(battle.curTowerScript, players)
                            : MapBosses(battle.curMapID(), players);
    for (LobbyActor_Status& hero : team) {
        players.damage += hero.GetPreviewAbility(CombatDamage, bosses.avoid);
        players.armor += hero.GetPreviewAbility(CombatArmor, bosses.hit);
    }
    const float strength = players.armor * players.damage;
    // Bosses with 300 armour and 200 damage against a team with 400 and 300 give 60000 / 120000 =
    // 0.5. An empty team has strength 0 and gets infinity, even where there are no bosses.
    const float difficulty =
        strength > 0 ? bosses.armor * bosses.damage / strength : std::numeric_limits<float>::infinity();
    Log::DebugInfo(
        FormatText("PlayerDamage: {0}, PlayerArmor: {1}, BossDamage: {2}, BossArmor: {3}, Difficulty: {4}",
                   players.damage, players.armor, bosses.damage, bosses.armor, difficulty));
    return difficulty;
}
