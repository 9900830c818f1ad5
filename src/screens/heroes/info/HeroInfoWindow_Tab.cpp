/*
 * Draws the tab of one talent style and picks the sprite that stands for a style in each class.
 * InitTabInfo stores class, style and icon kind and draws the tab as inactive; UpdateTabInfo then
 * redraws it from those stored values, so it has to come second. Show runs both in that order with
 * the hero's data. ShowActiveStyle serves widgets passed in by the caller and leaves the tab's own
 * fields alone.
 */
#include "screens/heroes/info/HeroInfoWindow_Tab.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/heroes/ActorData.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(HeroInfoWindow_Tab, Component,
                   FIELDS(_icon, talentTypeText, levelTxt, _active, _islock, selectImage, frameImage,
                          levelBgImage, nameFrameImage, activeSprite, activeFrameSprite, activeLevelSprite,
                          activeNameSprite, deactiveSprite, deactiveFrameSprite, deactiveLevelSprite,
                          deactiveNameSprite))
DESCRIBE_COMPONENT(UITalnetTypeSprite, Component,
                   FIELDS(styleBreaker, styleDefender, styleAttacker, styleController, styleBuster))

static std::string NameKey(const ActorData& hero, GDE_SkillTalentType style) {
    // InitResetWindow in HeroInfoWindow_SkillReset builds a key of the same shape, so the two
    // should change together.
    return hero.actorName() + "_" + EnumText(style);
}

void HeroInfoWindow_Tab::InitTabInfo(GDE_ActorClassType actortype, GDE_SkillTalentType talenttype,
                                     const std::string& nameKey, bool tab_type, int32_t level) {
    _actortype = actortype;
    _talenttype = talenttype;
    _tab_icon_type = tab_type;
    // Comes after the three fields are stored, because _UpdateImage reads them.
    _UpdateImage(false);
    Helper_UI::SetKey(talentTypeText, nameKey);
    Helper_UI::Write(levelTxt, std::to_string(level));
}

void HeroInfoWindow_Tab::UpdateTabInfo(bool isActive, bool isUnLock) {
    // Lock and level take turns, so they are switched only if the tab has both; a locked style
    // hides its level.
    if (_islock && levelTxt) {
        _islock->SetActive(!isUnLock);
        Helper_UI::SetActive(levelTxt, isUnLock);
    }
    _UpdateImage(isActive);
}

void HeroInfoWindow_Tab::_UpdateImage(bool isActive) {
    // A tab without an icon stops here, so its frames and _active do not change either.
    if (!_icon) return;
    if (_tab_icon_type)
        _icon->SetSkillTabImage(_actortype, _talenttype, isActive);
    else
        _icon->SetClassImage(_actortype, _talenttype, isActive);
    const auto choose = [isActive](const Ref<Image>& image, const Ref<Sprite>& on, const Ref<Sprite>& off) {
        if (image) image->SetSprite(isActive ? on : off);
    };
    choose(selectImage, activeSprite, deactiveSprite);
    choose(frameImage, activeFrameSprite, deactiveFrameSprite);
    choose(levelBgImage, activeLevelSprite, deactiveLevelSprite);
    choose(nameFrameImage, activeNameSprite, deactiveNameSprite);
    Helper_UI::SetActive(_active, isActive);
}

void HeroInfoWindow_Tab::Show(const ActorData& hero, GDE_SkillTalentType style, bool tab_type,
                              bool isActive) {
    InitTabInfo(hero.actorClass(), style, NameKey(hero, style), tab_type, hero.GetTalentLevel(style));
    UpdateTabInfo(isActive, hero.IsUnlockTalent(style));
}

void HeroInfoWindow_Tab::ShowActiveStyle(const ActorData& hero, const Ref<ActorClassUI>& emblem,
                                         const Ref<LocalizeString>& name, const Ref<Text>& level) {
    // The style in use is by definition the active one, so its emblem gets the active look.
    if (emblem) emblem->SetClassImage(hero.actorClass(), hero.talent_type, true);
    Helper_UI::Write(level,
                     Localized("ui_style_lv", {std::to_string(hero.GetTalentLevel(hero.talent_type))}));
    Helper_UI::SetKey(name, NameKey(hero, hero.talent_type));
}

Ref<Sprite> UITalnetTypeSprite::GetStyle_Material(GDE_ActorClassType classType,
                                                  GDE_SkillTalentType style) const {
    // pick treats whatever is neither Spec1 nor Spec2 as the third, so a style outside the range
    // would get the third sprite without this test.
    if (style < GDE_SkillTalentType::Spec1 || style > GDE_SkillTalentType::Spec3) return nullptr;
    const auto pick = [style](const Ref<Sprite>& first, const Ref<Sprite>& second, const Ref<Sprite>& third) {
        return style == GDE_SkillTalentType::Spec1   ? first
               : style == GDE_SkillTalentType::Spec2 ? second
                                                     : third;
    };
    // The same Spec number means a different style in each class: Spec2 gives styleAttacker for a
    // Warrior but styleController for a Cleric. A new class needs its own case, or it gets no
    // sprite.
    switch (classType) {
        case GDE_ActorClassType::Warrior: return pick(styleBreaker, styleAttacker, styleDefender);
        case GDE_ActorClassType::Cleric: return pick(styleDefender, styleController, styleAttacker);
        case GDE_ActorClassType::Ranger: return pick(styleAttacker, styleBreaker, styleBuster);
        default: return nullptr;
    }
}
