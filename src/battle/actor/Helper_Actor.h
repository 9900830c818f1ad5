#pragma once

#include <string>
#include <vector>

#include "battle/actor/ActorTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"

class Actor;
struct ActorBasicStat;
struct ExpData;
struct GDS_Actor;
struct ProgramSkillScript;

// Small questions about units and their rows, for the battle and the hero screens.
struct Helper_Actor {
    using Row = const DataRef<GDS_Actor>&;
    using SkillRow = DataRef<ProgramSkillScript>;

    // ---- Rows. A missing one has none of the properties. ----

    static int32_t GetBundleID(int32_t actorID) { return actorID >= 1 ? actorID / 10 : 0; }
    static bool IsSameBundle(int32_t first, int32_t second, GDE_ActorClassType) { return first == second; }
    static const std::string& GetActorResFilename(Row row);
    static std::string GetActorResFilename(const std::string& baseName, int32_t /*skin*/) { return baseName; }
    static std::string GetActorBaseName(const std::string& name) { return name; }
    static int32_t GetNumSkin(int32_t /*actorID*/) { return 1; }
    static bool IsNoMove(Row row);
    static bool IsNoStruck(Row row);
    static bool HasImmuneForceMove(Row row);
    static bool HasImmuneCC(Row row);
    static bool IsMeleeClass(GDE_ActorClassType type);
    static void SetDefaultStat(ActorBasicStat& basicStat, int32_t level, Row row);  // unchanged without a row
    static bool IsvalidExpData(const DataRef<ExpData>& data);

    // ---- Teams and the running battle ----

    static bool HasTeamMemberInConsumeActorList(const std::vector<uint64_t>& serials);
    static bool IsNeedActiveSkillCastingBar(const Ref<Actor>& attacker);
    static void IncreaseTeamEnergy(ActorType side, float value);

    // ---- Elements. Battles take no notice of them. ----

    static InfluenceType GetInfluenceType() { return InfluenceType::None; }
    static bool IsSameElementType() { return false; }
    static std::string GetActorElementResName(GDE_ActorElement element);
    static GDE_ActorElement GetWeakElement(GDE_ActorElement element);
    static GDE_ActorElement GetStrongElement(GDE_ActorElement element);

    // ---- Leader skills. They come from talents, so no row has one. ----

    static bool IsValidLeaderSkill(const SkillRow& skill, GDE_ActorElement element);
    static bool CheckElement(GDE_ReqElement required, GDE_ActorElement element);
    static bool CheckContents(GDE_ReqContents required);  // against the selected map
    static SkillRow FindPlayerLeaderSkill(Row) { return nullptr; }
    static SkillRow GetLeaderSkill(Row) { return nullptr; }
    static SkillRow GetArenaLeaderSkill(Row) { return nullptr; }
    static SkillRow GetTeamArenaLeaderSkill(Row) { return nullptr; }
    static SkillRow GetGuildSiegeLeaderSkill(Row) { return nullptr; }
    static SkillRow GetExpeditionLeaderSkill(Row) { return nullptr; }
    static uint64_t GetActorUidByLeaderSkill(int32_t /*skillID*/) { return 0; }
    static int32_t GetLeaderSkillByActorUid(uint64_t serial);  // 0 for an unknown hero
};
