/*
 * Picks the sprite for a class's talent style and puts it on classImage. Class and talent lead
 * through FindStyle() to one Style, which names the three sprite fields for badge, tab on and tab
 * off; the getters then read the field from their own component. A combination without a style
 * gives a null sprite, which the setters take as a reason to change nothing. Blanking the image
 * therefore needs UnloadClassImage().
 */
#include "screens/heroes/widgets/ActorClassUI.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE_COMPONENT(ActorClassUI, Component,
                   FIELDS(classImage, skillTabImageList, styleBasic, styleAttacker, styleBreaker, styleBuster,
                          styleController, styleDefender, styleBasicOn, styleAttackerOn, styleBreakerOn,
                          styleBursterOn, styleControllerOn, styleDefenderOn, styleBasicOff, styleAttackerOff,
                          styleBreakerOff, styleBursterOff, styleControllerOff, styleDefenderOff))

namespace {

using Self = ActorClassUI;

// Holds pointers to members rather than sprites, so that the constant tables below serve all
// components while each supplies its own sprites.
struct Style {
    Ref<Sprite> Self::*badge, Self::*on, Self::*off;
};
constexpr Style basic{&Self::styleBasic, &Self::styleBasicOn, &Self::styleBasicOff};
constexpr Style attacker{&Self::styleAttacker, &Self::styleAttackerOn, &Self::styleAttackerOff};
constexpr Style breaker{&Self::styleBreaker, &Self::styleBreakerOn, &Self::styleBreakerOff};
// The badge field is spelt styleBuster and the tab fields styleBurster; all three belong to this
// one style.
constexpr Style burster{&Self::styleBuster, &Self::styleBursterOn, &Self::styleBursterOff};
constexpr Style controller{&Self::styleController, &Self::styleControllerOn, &Self::styleControllerOff};
constexpr Style defender{&Self::styleDefender, &Self::styleDefenderOn, &Self::styleDefenderOff};

const Style* FindStyle(GDE_ActorClassType classType, GDE_SkillTalentType talentType) {
    // The position in a table is the talent: Spec2 has index 2, which is attacker for a warrior,
    // controller for a cleric and breaker for a ranger.
    static constexpr Style warrior[] = {basic, breaker, attacker, defender};
    static constexpr Style cleric[] = {basic, defender, controller, attacker};
    static constexpr Style ranger[] = {basic, attacker, breaker, burster};
    // Keeps the index within the four entries of each table, which relies on Basic to Spec3 being
    // consecutive values.
    if (talentType < GDE_SkillTalentType::Basic || talentType > GDE_SkillTalentType::Spec3) return nullptr;
    const int32_t index = ToInt(talentType) - ToInt(GDE_SkillTalentType::Basic);
    switch (classType) {
        case GDE_ActorClassType::Warrior: return &warrior[index];
        case GDE_ActorClassType::Cleric: return &cleric[index];
        case GDE_ActorClassType::Ranger: return &ranger[index];
        default: return nullptr;
    }
}

}  // namespace

void ActorClassUI::SetClassImage(GDE_ActorClassType classType, GDE_SkillTalentType talentType, bool active) {
    const Ref<Sprite> sprite = GetStyle_Material(classType, talentType);
    // Without a sprite the tint stays as it was too, so picture and colour keep belonging
    // together.
    if (!sprite || !classImage) return;
    classImage->SetSprite(sprite);
    classImage->SetColor(active ? Color::white : Color{0.5f, 0.5f, 0.5f, 1});
}

void ActorClassUI::SetSkillTabImage(GDE_ActorClassType classType, GDE_SkillTalentType SelectTalentType,
                                    bool isTabOn) {
    const Ref<Sprite> sprite = GetStyle_MaterialTab(classType, SelectTalentType, isTabOn);
    if (sprite && classImage) classImage->SetSprite(sprite);
}

std::vector<Ref<Sprite>> ActorClassUI::GetSkillTab_OnOff(GDE_ActorClassType classType,
                                                         GDE_SkillTalentType talentType) const {
    using enum GDE_SkillTalentType;
    std::vector<Ref<Sprite>> sprites;
    // One check covers all four tabs, as they share the class. A warrior with Spec1 gets basic
    // off, breaker on, attacker off and defender off, in that order.
    if (FindStyle(classType, talentType))
        for (const GDE_SkillTalentType tab : {Basic, Spec1, Spec2, Spec3})
            sprites.push_back(GetStyle_MaterialTab(classType, tab, tab == talentType));
    return sprites;
}

void ActorClassUI::UnloadClassImage() {
    if (classImage) classImage->SetSprite(nullptr);
}

Ref<Sprite> ActorClassUI::GetStyle_Material(GDE_ActorClassType classType,
                                            GDE_SkillTalentType talentType) const {
    const Style* const style = FindStyle(classType, talentType);
    // The member pointer is applied to this component, so a style whose field was left unset gives
    // null as well.
    return style ? this->*style->badge : nullptr;
}

Ref<Sprite> ActorClassUI::GetStyle_MaterialTab(GDE_ActorClassType classType, GDE_SkillTalentType talentType,
                                               bool isTabOn) const {
    const Style* const style = FindStyle(classType, talentType);
    return style ? this->*(isTabOn ? style->on : style->off) : nullptr;
}
