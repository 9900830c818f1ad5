#pragma once

#include "battle/flow/stages/BattleStage.h"

// A floor of the tower. The server chooses the monsters of each sector when it begins; the floor says how strong
// they are.
class BattleStage_Tower : public BattleStage {
    DESCRIBED_COMPONENT
public:
    std::optional<BattleActorData> FindSpawner(int32_t sectorIndex, int32_t number) const override;

protected:
    Routine OnProcess_Cache() override;
    Routine OnProcess_PrepareNextSector() override;
};
