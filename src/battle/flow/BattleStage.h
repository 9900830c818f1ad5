#pragma once

#include "core/Game.h"
#include "engine/Component.h"

class BattleUI;

// The running battle of a map scene.
class BattleStage : public Component {
    DESCRIBED_COMPONENT
public:
    virtual bool IsReadyForPlay();  // prepared: the battle can run
    virtual void Restart();         // from the beginning
    void SetVisible_CombatPrepareArea(bool _is_visible);

    Ref<BattleUI> CurBattleUI;
};
