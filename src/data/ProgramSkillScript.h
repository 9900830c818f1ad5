#pragma once

#include "core/Game.h"

#include <string_view>

#include "data/tables/SkillTables.h"

// The names by which the texts of skills refer to a skill's values.
DESCRIBED_ENUM(LocalizeSkillParam, int32_t, unknown = -1, id, inname, actorclasstype, skilltype,
               skillfiretype, targettype, targetprioritytype, upgradeskillid, upgradeskillid2,
               upgradeskillid3, uiupgradeid, cooltime, energycost, gainenergy, reqaffectid, minaffectstack,
               maxaffectstack, istargetaffect, maxmultitarget, multifirecount, skillresulttype,
               skillresultproctype, damagetype, isdamageskill, skillhittype, skillpower, breakpower,
               adddamagetype, affectskillid1, affectskillid2, affectskillid3, selfaffectskillid, affectprob1,
               affectprob2, affectprob3, selfaffectprob, affectproctype, affectproctype2, affectproctype3,
               selfaffectproctype, affectupgradeid1, affectupgradeid2, affectupgradeid3, selfaffectupgradeid,
               passiveabilitytype1, passiveability1, passiveabilitytype2, passiveability2, passiveproctype,
               passiveprocreqskillid, overwriteaffect, badconditiontype, procrate, skillparam1, skillparam2,
               skillparam3, stringparam, iconpath, skillaniid, anispeed, camera, skillrange, setfront,
               reqelement, reqcontents, projectilemaxpenetration, areaeffecttype, areaeffectrange,
               additionalrange, splashrange, areaeffectmaxtarget, readyattackcount, rechargeattackcount,
               skilllevel, fixrotation, upbreakpower, skillpower_0, skillpower_100, skillpower_r,
               skillparam1_0, skillparam1_100, skillparam2_0, skillparam2_100, skillparam3_0, skillparam3_100,
               end)

// One skill as the game uses it. GameDB makes one for every row of the skill table; all users share it.
struct ProgramSkillScript : GDS_Skill {
    ProgramSkillScript() = default;
    explicit ProgramSkillScript(const GDS_Skill& row)
        : GDS_Skill(row), UISkillType(row.SkillUIType), AffectProcType(row.AffectProcType1) {}

    // `unknown` for a text that names no value; upper and lower case differ.
    static LocalizeSkillParam GetLocalizeSkillParam(std::string_view name);

    GDE_SkillType UISkillType{};
    GDE_AffectProcType AffectProcType{};

    // No table fills these. Leader skills ask for the element Fire and the content Scenario because of it.
    int32_t Camera = 0;
    bool SetFront = false;
    GDE_ReqElement ReqElement = GDE_ReqElement::Fire;
    GDE_ReqContents ReqContents = GDE_ReqContents::Scenario;
    int32_t ReadyAttackCount = 0;
    int32_t RechargeAttackCount = 0;
    int32_t SkillLevel = 0;
};
