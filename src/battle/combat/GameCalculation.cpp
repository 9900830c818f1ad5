#include "battle/combat/GameCalculation.h"

#include <cmath>

#include "data/ActorTables.h"
#include "data/GameDB.h"

float GameCalculation::GetBaseLevelAbility(int32_t abilityGroupID, GDE_AbilityType abilityType, int32_t level,
                                           int32_t randomRange) {
    for (const DataRef<GDS_AbilityGroup>& row : *GameDB::Instance()->FindAbilitysGroup(abilityGroupID)) {
        if (row->AbilityType != abilityType) continue;
        const float growth = std::pow(row->LevelAbility * 0.01f + 1, static_cast<float>(level - 1));
        return (static_cast<float>(randomRange) * 0.01f + 1) * (row->BaseAbility * growth);
    }
    return 0;
}
