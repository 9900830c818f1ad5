#pragma once

#include "data/tables/DataRef.h"
#include "engine/world/Component.h"
#include "screens/heroes/HeroScreenTypes.h"

namespace engine {
class Image;
}

class ActorData;
class ActorSkillData;
class GrayUI;
class LocalizeString;
struct ActorTalentData;
struct ProgramSkillScript;

// A skill or a talent of a hero, by its icon and its name. It knows nothing yet of what can be learned.
class HeroInfoWindow_SkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t skillslotNum, const DataRef<ProgramSkillScript>& script, SlotType slotType,
              const Shared<ActorTalentData>& actorTalent, bool isLearn, const Shared<ActorData>& owner,
              const Shared<ActorSkillData>& skilldata);
    void SetGray(bool isOn);

    Ref<Image> skillImg;
    Ref<LocalizeString> skillName;
    Ref<GrayUI> _grayUI;
};
