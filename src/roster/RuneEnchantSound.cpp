/*
 * Plays the chosen UI sound through SoundMgr on every enable.
 */
#include "roster/RuneEnchantSound.h"

#include "presentation/SoundMgr.h"

DESCRIBE_COMPONENT(RuneEnchantSound, Component, FIELDS(soundType))

void RuneEnchantSound::OnEnable() { SoundMgr::Instance()->PlayUISound(soundType); }
