#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

class ActorInfluence;

// The floating texts of one unit. It starts them one after the other, so that a burst of hits can be read.
class ActorinfluanceContainer : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<ActorInfluence>& text);  // it starts now, or when its turn comes
    void OnEndInfluence(const Ref<ActorInfluence>& text);
    void RemoveAllToPool();

    Ref<ActorInfluence> GetWaitingInfluence() const;
    bool IsThereWaitingInfluence() const;
    bool IsInfluanceList() const { return !actorInfluances.empty(); }

private:
    Routine SetInfluance();

    static constexpr float _delaySec = 0.2f;  // from one start to the next
    std::vector<Ref<ActorInfluence>> actorInfluances;
    RoutineHandle _starting;
};
