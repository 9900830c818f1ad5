#include "meta/MissionData.h"

#include "core/NotBuilt.h"

bool MissionData::IsInProgress() const { return NotBuilt(); }
bool MissionData::CheckTrophyComplete() { return NotBuilt(); }

bool MissionData::IsSuccessKillMission(const Shared<MissionData>&, const DataRef<GDS_Actor>&, int32_t,
                                       int32_t) {
    return NotBuilt();
}
