#pragma once

#include "core/Game.h"
#include "data/DataRef.h"
#include "data/DesignEnums.h"
#include "engine/Shared.h"

struct GDS_Actor;

// How far the player has come with one mission.
class MissionData {
public:
    virtual ~MissionData() = default;

    virtual int32_t GetID() const = 0;
    virtual GDE_MissionType GetMissionType() const = 0;
    virtual int32_t GetMissionParam() const = 0;
    bool IsInProgress() const;

    static bool IsSuccessKillMission(const Shared<MissionData>& mission, const DataRef<GDS_Actor>& victim,
                                     int32_t attackerID, int32_t attackSkill);
    bool CheckTrophyComplete();  // at the end of a won battle

    int32_t _count = 0;
};
