#pragma once

#include "battle/actor/ActorHandle.h"

struct FireSoundInfo;

// Plays the sounds of a unit's clips, hits and projectiles.
class ActorSound final : public ActorHandle {
public:
    explicit ActorSound(Actor& owner) : ActorHandle(owner, ActorHandleType::Sound) {}
    bool Init() override;

    void OnFireSound(const FireSoundInfo& info);
};
