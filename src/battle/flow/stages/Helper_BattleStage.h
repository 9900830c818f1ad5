#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"

namespace engine {
class Camera;
}
class Actor;

class Helper_BattleStage {
public:
    static bool IsDailyBattleMap(GDE_MapType mapType);
    // Percent of gold that the stored grade of the chosen map adds.
    static int32_t GetBonusValue();
    // The living unit of his side with the least health, he himself when none has less. Empty without a stage.
    static Ref<Actor> FindLowestHpMemberOf(const Ref<Actor>& actor);
    // The size at which the camera shows on this screen what it shows at 16:9. Both are 0 without a camera.
    static float GetScreenToOrthographicSize(const Ref<engine::Camera>& camera, float& defaultSize);
};
