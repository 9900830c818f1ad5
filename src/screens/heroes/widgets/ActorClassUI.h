#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

// The emblem of a hero's talent style. Warriors, clerics and rangers have the basic style and three of five
// others; for any other class there is no sprite, and the image stays as it is.
class ActorClassUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetClassImage(GDE_ActorClassType classType, GDE_SkillTalentType talentType, bool active);
    void SetSkillTabImage(GDE_ActorClassType classType, GDE_SkillTalentType SelectTalentType, bool isTabOn);
    // For the four tabs of the class, with that style's switched on; empty without sprites.
    std::vector<Ref<Sprite>> GetSkillTab_OnOff(GDE_ActorClassType classType,
                                               GDE_SkillTalentType talentType) const;
    void UnloadClassImage();

    Ref<Sprite> GetStyle_Material(GDE_ActorClassType classType, GDE_SkillTalentType talentType) const;
    Ref<Sprite> GetStyle_MaterialTab(GDE_ActorClassType classType, GDE_SkillTalentType talentType,
                                     bool isTabOn) const;

    Ref<Image> classImage;
    std::vector<Ref<Image>> skillTabImageList;
    Ref<Sprite> styleBasic, styleAttacker, styleBreaker, styleBuster, styleController, styleDefender;
    Ref<Sprite> styleBasicOn, styleAttackerOn, styleBreakerOn, styleBursterOn, styleControllerOn,
        styleDefenderOn;
    Ref<Sprite> styleBasicOff, styleAttackerOff, styleBreakerOff, styleBursterOff, styleControllerOff,
        styleDefenderOff;
};
