#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class ActorClassUI;
class HeroInfoWindow_Skill;
class LocalizeString;
class StandardItemSlot;

// Asks whether a style is to be forgotten: what comes back, and what it costs. A material goes before gems.
class HeroInfoWindow_SkillReset : public Component {
    DESCRIBED_COMPONENT
public:
    // `curTalentLv` is the style's next level.
    void InitResetWindow(const std::string& actorName, GDE_ActorClassType heroClass,
                         GDE_SkillTalentType style, int32_t curTalentLv,
                         const Ref<HeroInfoWindow_Skill>& panel);
    void closeResetWindow();
    bool Confirm() const { return IsReset; }

    bool IsReset = false;  // the player can pay

private:
    void OfferGems();
    void ShowPrice(int32_t price, bool canPay);

    Ref<HeroInfoWindow_Skill> _herowin;
    Ref<ActorClassUI> talentTypoIcon;
    Ref<LocalizeString> resetDesc, returnPointDesc, _costCount, _txtButton;
    Ref<Text> TalentTypeText;
    Ref<Image> costType, buttonImg;
    Ref<Sprite> gemSprite, ableSprite, disAbleSprite;
    Ref<StandardItemSlot> _standardItemSlot;
    Ref<SceneObject> defaultInfo, confirmInfo;
};
