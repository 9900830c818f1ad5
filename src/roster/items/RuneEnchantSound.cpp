#include "roster/items/RuneEnchantSound.h"

#include "presentation/sound/SoundMgr.h"

DESCRIBE_COMPONENT(RuneEnchantSound, Component, FIELDS(soundType))

void RuneEnchantSound::OnEnable() { SoundMgr::Instance()->PlayUISound(soundType); }
