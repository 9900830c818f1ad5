#include "battle/flow/stages/Helper_BattleStage.h"

#include <algorithm>

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "lobby/select/MapDataMgr.h"

bool Helper_BattleStage::IsDailyBattleMap(GDE_MapType mapType) {
    return mapType == GDE_MapType::DailyEquipExp || mapType == GDE_MapType::DailyTalentPoint ||
           mapType == GDE_MapType::DailyGold;
}

int32_t Helper_BattleStage::GetBonusValue() {
    const int32_t grade = MapDataMgr::Instance()->curClearLevel;
    return grade == 3 ? GameDB::MapGoldBonus3Star : grade == 2 ? GameDB::MapGoldBonus2Star : 0;
}

Ref<Actor> Helper_BattleStage::FindLowestHpMemberOf(const Ref<Actor>& actor) {
    if (!actor || !actor->battleStage()) return nullptr;
    Ref<Actor> lowest = actor;
    for (const Ref<Actor>& member : actor->battleStage()->GetActorList(actor->actorType())) {
        const int32_t health = member->actorStatus().GetCurHP();
        if (health > 0 && health < lowest->actorStatus().GetCurHP()) lowest = member;
    }
    return lowest;
}

float Helper_BattleStage::GetScreenToOrthographicSize(const Ref<Camera>& camera, float& defaultSize) {
    defaultSize = camera ? camera->orthographicSize : 0;
    const float aspect =
        static_cast<float>(Device::Get().screenWidth) / static_cast<float>(Device::Get().screenHeight);
    constexpr float flattest = 2.4f;  // towards 32:9 nothing would be left to see
    return 2 * defaultSize - defaultSize * std::min(aspect, flattest) / 1.7777778f;
}
