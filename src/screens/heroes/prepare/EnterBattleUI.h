#pragma once

#include "engine/world/Component.h"
#include "screens/heroes/HeroScreenTypes.h"

namespace engine {
class Image;
class Sprite;
class Text;
class WidgetAnimator;
}  // namespace engine

// A face of the start button. It hides itself when it is made, unless the button has chosen it before.
class EnterBattleUIBase : public Component {
    DESCRIBED_COMPONENT
public:
    void Show(bool on);
    virtual void Init() {}
    virtual void Clear() {}
    virtual void Execute() {}  // the battle starts

    EnterBattleBtnType btnType = EnterBattleBtnType::None;
    float aniDelayTime = 0;  // how long Execute takes

protected:
    virtual void AwakeInstance() {}
    void OnCreate() final;

private:
    bool _isChosen = false;
};

class EnterBattleUI_Normal : public EnterBattleUIBase {
    DESCRIBED_COMPONENT
public:
    EnterBattleUI_Normal() { btnType = EnterBattleBtnType::Normal; }

protected:
    void AwakeInstance() override { aniDelayTime = 0; }
};

// With the ticket that the battle costs; the animator on its object spends it.
class EnterBattleUI_Ticket : public EnterBattleUIBase {
    DESCRIBED_COMPONENT
public:
    EnterBattleUI_Ticket() { btnType = EnterBattleBtnType::Ticket; }

    void Init() override;
    void Clear() override;
    void Execute() override;
    void UpdateCostImage();
    void UpdateCostValueText();

    Ref<Image> costImage, costBGImage;
    Ref<Text> costValueText;
    Ref<Sprite> sprDailyBattle, sprNoxBattle, sprAdvHardBattle;

protected:
    void AwakeInstance() override;

private:
    void notifyChangedDailyTicket(int32_t value);

    Ref<WidgetAnimator> _animEffect;
};
