/*
 * Answers questions about units from three sources: a row passed in, the hero that ActorDataMgr
 * finds for a serial, and the map and stage held by BattleDataMgr. The functions keep no state of
 * their own. SetDefaultStat writes to the stat passed in, and IncreaseTeamEnergy changes the
 * energy of the current stage. IsValidLeaderSkill joins CheckElement and CheckContents, so its
 * answer can change with the selected map.
 */
#include "battle/actor/Helper_Actor.h"

#include <algorithm>

#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "data/ExpData.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "roster/heroes/ActorBasicStat.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"

// ---- Rows ----

const std::string& Helper_Actor::GetActorResFilename(Row row) { return row->Model; }

bool Helper_Actor::IsNoMove(Row row) { return row && row->MoveSpeed < 0.001f; }

bool Helper_Actor::IsNoStruck(Row row) { return row && row->NoStruck; }

bool Helper_Actor::HasImmuneForceMove(Row row) {
    return row && row->ImmuneControl == GDE_SkillImmuneType::Immune;
}

bool Helper_Actor::HasImmuneCC(Row row) { return row && row->ImmuneStun == GDE_SkillImmuneType::Immune; }

bool Helper_Actor::IsMeleeClass(GDE_ActorClassType type) {
    return type == GDE_ActorClassType::Warrior || type == GDE_ActorClassType::Ranger;
}

void Helper_Actor::SetDefaultStat(ActorBasicStat& basicStat, int32_t level, Row row) {
    // A missing row is reported in debug builds alone; in other builds the stat silently keeps its
    // old values.
    if (row)
        basicStat.Init(row, level);
    else if (Log::IsDebugBuild())
        Log::Error("Helper_Actor::SetDefaultStat() actor script is null");
}

bool Helper_Actor::IsvalidExpData(const DataRef<ExpData>& data) {
    // Neither range may have equal ends, and the next must begin above the end of the current one.
    // With 0 to 100 as the current range, 101 to 250 passes, but 100 to 250 fails because 100 <
    // 100 is false.
    return data && data->curr_max_exp != data->curr_min_exp && data->next_min_exp != data->next_max_exp &&
           data->curr_max_exp < data->next_min_exp;
}

// ---- Teams and the running battle ----

bool Helper_Actor::HasTeamMemberInConsumeActorList(const std::vector<uint64_t>& serials) {
    // Stops at the first hero in use. Serials without a hero are passed over, and an empty list
    // gives false.
    return std::ranges::any_of(serials, [](uint64_t serial) {
        const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(serial);
        return hero && (hero->isTeamMember() || hero->isDefenseMember());
    });
}

bool Helper_Actor::IsNeedActiveSkillCastingBar(const Ref<Actor>& attacker) {
    return attacker && attacker->battleStage() && attacker->isEnemyType() &&
           BattleDataMgr::Instance()->selectedMapType() != GDE_MapType::Arena;
}

void Helper_Actor::IncreaseTeamEnergy(ActorType side, float value) {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return;
    // Any other side changes nothing, and a negative value lowers the energy.
    if (side == ActorType::Enemy) stage->SetEnemy_Energy(stage->Enemy_Energy() + value);
    if (side == ActorType::Player) stage->SetPlayer_Energy(stage->Player_Energy() + value);
}

// ---- Elements ----

std::string Helper_Actor::GetActorElementResName(GDE_ActorElement element) {
    constexpr const char* names[] = {"fire", "water", "earth", "light", "dark"};
    const auto index = static_cast<size_t>(element);
    // The element's number is the index, so the names must stay in enum order. A number outside
    // the five, negative ones included, gets the enum's own text.
    return index < std::size(names) ? names[index] : EnumText(element);
}

GDE_ActorElement Helper_Actor::GetWeakElement(GDE_ActorElement element) {
    using enum GDE_ActorElement;
    // For fire, water and earth this undoes GetStrongElement: Fire gives Earth here, and Earth
    // gives Fire there. Light and Dark name each other here but give None there.
    switch (element) {
        case Fire: return Earth;
        case Water: return Fire;
        case Earth: return Water;
        case Light: return Dark;
        case Dark: return Light;
        default: return None;
    }
}

GDE_ActorElement Helper_Actor::GetStrongElement(GDE_ActorElement element) {
    using enum GDE_ActorElement;
    switch (element) {
        case Fire: return Water;
        case Water: return Earth;
        case Earth: return Fire;
        default: return None;
    }
}

// ---- Leader skills ----

bool Helper_Actor::IsValidLeaderSkill(const SkillRow& skill, GDE_ActorElement element) {
    return skill &&
           (skill->SkillType == GDE_SkillType::Passive || skill->SkillType == GDE_SkillType::PassiveProc) &&
           CheckElement(skill->ReqElement, element) && CheckContents(skill->ReqContents);
}

bool Helper_Actor::CheckElement(GDE_ReqElement required, GDE_ActorElement element) {
    // Compares the numbers of two different enums, so an element must have the same number in
    // both.
    return required == GDE_ReqElement::None || ToInt(required) == ToInt(element);
}

bool Helper_Actor::CheckContents(GDE_ReqContents required) {
    switch (required) {
        case GDE_ReqContents::None: return true;
        case GDE_ReqContents::Scenario: return BattleDataMgr::Instance()->isChapterMap();
        case GDE_ReqContents::Arena: return BattleDataMgr::Instance()->isArenaMap();
        case GDE_ReqContents::Daily: return BattleDataMgr::Instance()->isDailyBattleMap();
        // A requirement without a case of its own is never met, so a new kind of content needs a
        // case here.
        default: return false;
    }
}

int32_t Helper_Actor::GetLeaderSkillByActorUid(uint64_t serial) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(serial);
    return hero ? hero->leaderSkill() : 0;
}
