/*
 * Turns one fired shot into a timed volley: Insert copies the order into a DuplicateInfo, and a
 * routine fires it through the given callback until the count runs out.
 */
#include "battle/combat/projectiles/ProjectileDuplicator.h"

#include "data/sync/ProjectileData.h"
#include "engine/Time.h"

DESCRIBE_COMPONENT(ProjectileDuplicator, Component, FIELDS())

void ProjectileDuplicator::Insert(const FireProjectileInfo& info, const DataRef<AnimEvent>& animEvent,
                                  const DataRef<ProjectileData>& data) {
    if (!data || !funcFireProjectile || data->info.copy_count < 1) return;
    const int32_t count = data->info.copy_count;
    // Four copies over 2 seconds come 0.5 seconds apart, the first of them 0.5 after the original.
    DuplicateInfo volley{count, data->info.copy_time_range / static_cast<float>(count), info, data,
                         animEvent};
    volley.fireInfo.isDuplicateProjectile = true;
    StartRoutine(FireDuplicatedProjectile(std::move(volley)));
}

// Counted from the first shot, so that long frames do not draw the volley out.
Routine ProjectileDuplicator::FireDuplicatedProjectile(DuplicateInfo volley) {
    float due = Time::SinceStart();
    for (; volley.remain_count > 0; --volley.remain_count) {
        due += volley.interval;
        // With an interval of 0.5, a routine resumed late at 0.6 waits only 0.4 for the next copy.
        co_await WaitSeconds(due - Time::SinceStart());
        funcFireProjectile(volley.fireInfo, volley.animEvent, volley.projectileData);
    }
}
