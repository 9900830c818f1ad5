#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"

#include "assets/IconCacheMgr.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "roster/heroes/ActorTalentData.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(HeroInfoWindow_SkillSlot, Component, FIELDS(skillImg, skillName, _grayUI))

void HeroInfoWindow_SkillSlot::Init(int32_t, const DataRef<ProgramSkillScript>& script, SlotType,
                                    const Shared<ActorTalentData>& actorTalent, bool,
                                    const Shared<ActorData>&, const Shared<ActorSkillData>&) {
    GetObject()->SetActive(true);
    Helper_UI::SetSprite(skillImg,
                         !script && actorTalent
                             ? Helper_UI::GetAbilityIcon(actorTalent->_script->BonusAbilityType)
                             : IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Skill,
                                                              script ? script->IconPath : "sk_none"));
    Helper_UI::SetKey(skillName, script ? script->InName : "");
}

void HeroInfoWindow_SkillSlot::SetGray(bool isOn) {
    if (_grayUI) _grayUI->SetGrayMaterial(isOn);
}
