/*
 * Warps an agent to the first point, waits, then hands it the next point whenever less than 1 of
 * its way is left.
 */
#include "battle/actor/ActorMoveTest.h"

#include "engine/walk/WalkAgent.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(ActorMoveTest, Component, FIELDS(_agent, _points, _delay))

Routine ActorMoveTest::Walk() {
    if (_points.empty()) co_return;
    const bool isPlaced = _agent->Warp(_points[0]->GetPosition());
    co_await WaitSeconds(_delay);
    // A failed first warp gets one more try after the delay.
    if (!isPlaced) _agent->Warp(_points[0]->GetPosition());
    for (size_t next = 1; next < _points.size(); co_await NextFrame())
        if (_agent->GetDistanceLeft() < 1) _agent->SetDestination(_points[next++]->GetPosition());
}
