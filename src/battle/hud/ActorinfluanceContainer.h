#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/Component.h"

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
    void AddInfluance(const Ref<ActorInfluence>& text);
    void SetInfluance(float delay);
    Routine OnProcess_Interval(float delay);

    static constexpr float _delaySecOnly = 0.2f;  // after a lone text
    static constexpr float _delaySec = 0.2f;      // while others wait
    std::vector<Ref<ActorInfluence>> actorInfluances;
    float _latestShowTime = 0;
    RoutineHandle _interval;
};
