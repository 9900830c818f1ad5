#pragma once

#include "battle/combat/projectiles/FireProjectileInfo.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

struct ProjectileData;

// Fires the copies that turn one projectile into a volley, spread over the time that its design gives. They are
// only seen, so they go by game time and not by the battle's step.
class ProjectileDuplicator : public Component {
    DESCRIBED_COMPONENT
public:
    using FireFunction =
        Callback<void(const FireProjectileInfo&, const DataRef<AnimEvent>&, const DataRef<ProjectileData>&)>;

    void SetFireProjectileFunction(const FireFunction& function) { funcFireProjectile = function; }
    void Insert(const FireProjectileInfo& info, const DataRef<AnimEvent>& animEvent,
                const DataRef<ProjectileData>& data);

private:
    struct DuplicateInfo {
        int32_t remain_count = 0;
        float interval = 0;
        FireProjectileInfo fireInfo;
        DataRef<ProjectileData> projectileData;
        DataRef<AnimEvent> animEvent;
    };

    Routine FireDuplicatedProjectile(DuplicateInfo volley);

    FireFunction funcFireProjectile;
};
