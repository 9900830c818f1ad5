#include "battle/actor/ActorSound.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/FireSoundInfo.h"
#include "presentation/sound/SoundMgr.h"

bool ActorSound::Init() {
    _owner.eventHandle().eventFireSound.Add(Bind<&ActorSound::OnFireSound>(this));
    return true;
}

void ActorSound::Release() {
    _owner.eventHandle().eventFireSound.Remove(Bind<&ActorSound::OnFireSound>(this));
}

void ActorSound::OnFireSound(const FireSoundInfo& info) { SoundMgr::Instance()->PlayEffect(info); }
