#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/widgets/ESlotBorderType.h"

class ActorSlotUI;

// The enemies of a map, a slot for each kind. A tap on one tells of its skills.
class EnemyTeamUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t mapid, bool /*_is_power_local*/) { ChangedSlotData(mapid, false); }
    void ChangedSlotData(int32_t mapid, bool _is_power_local);
    void Clear();
    void OnSlotClick(Ref<ActorSlotUI> actorSlot, ESlotBorderType type);

    std::vector<Ref<ActorSlotUI>> enemySlotList;
    Ref<SceneObject> tempActorSlot;
    Ref<SceneObject> parentTr;

protected:
    void OnEnable() override;
};
