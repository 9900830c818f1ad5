#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/Component.h"

class Actor;

// The row of hero slots at the bottom of the battle's interface.
class BattleStageActorSlotScroll : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const std::vector<Ref<Actor>>& players, bool isFirst);
    void mainActorLine(const Ref<Actor>& mainActor, bool showChange);  // he comes to the first slot
};
