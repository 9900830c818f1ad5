#include "battle/actor/ActorSound.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/FireSoundInfo.h"
#include "presentation/sound/SoundMgr.h"

bool ActorSound::Init() {
    Listen(_owner.eventHandle().eventFireSound, Bind<&ActorSound::OnFireSound>(this));
    return true;
}

void ActorSound::OnFireSound(const FireSoundInfo& info) { SoundMgr::Instance()->PlayEffect(info); }
