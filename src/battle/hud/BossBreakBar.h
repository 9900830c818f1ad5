#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine
class Actor;
class ActorAbilityGroup;
class ActorAbilityIcon;
class AttackInfoAffect;

// The panel of a boss at the top of the battle's interface: his health as a stack of gauges, his break gauge, his
// rage, and what lies on him. A tap makes him the target.
class BossBreakBar : public Component {
    DESCRIBED_COMPONENT
public:
    // The bar of a `treasure` map stays, in grey, when its boss has fallen.
    void InitSlot(const Ref<Actor>& actor, bool treasure, bool active);
    void Clear();  // and hides it
    void SetTargetFrame(bool isAll, bool isOn);
    void OnClickActorHPBar();
    const Ref<Actor>& CurActor() const { return _owner; }

    void SetHpBar(const Ref<Actor>& owner, int32_t curHP, int32_t maxHP, bool applyImmediately);
    void SetBreakBar(const Ref<Actor>& owner, float pre, float cur, float max);
    void SetSkillEnergyBar(const Ref<Actor>& owner, float cur, float max);
    void OnChangedAffect(const Shared<AttackInfoAffect>& affect, uint32_t serial, bool added);
    void OnActorDie(const Ref<Actor>& owner);

    Ref<Image> bossActorImage;
    // The third child beside `tempImg`, and the last: it moves to just behind the gauge that is being emptied.
    Ref<Image> bossHpDecImage;
    Ref<Image> bossActorBreakImage;
    Ref<Image> rageImage, rageEffectImg;
    Ref<SceneObject> rageEffect_1, rageEffect_2, bustEffect;
    Ref<SceneObject> targetFrame_one, targetFrame_all;
    Ref<RectTransform> hpBarRc, hpdotImg, breakBarRc, breakdotImg;
    Ref<Text> bossHpMultipleText;
    Ref<SceneObject> _breakSkillUI;  // holds the icons of the affects that are meant for this bar
    Ref<ActorAbilityGroup> _AbilityGroup;
    Ref<Image> tempImg;
    std::vector<Ref<Sprite>> bossHpBarList;  // the last is that of the lowest gauge

    std::vector<Ref<Image>> hpImageList;  // the lowest first

protected:
    void OnEnable() override;
    void OnDisable() override { RemoveIcons(); }

private:
    void MakeGauges();
    void RemoveGauges();
    float FillGauges(int32_t curHP, int32_t maxHP);  // answers the fill of the one that is being emptied
    void RemoveIcons();
    void SetDecGauge(float fill);
    void SetBreakGauge(float fill);
    void SetRageGauge(float fill);
    void HideRageEffects();

    Ref<Actor> _owner;
    Listening _following;
    bool _isTreasure = false;
    std::vector<Ref<ActorAbilityIcon>> abilityIconList;
    RoutineHandle _decProcess, _breakProcess, _rageProcess;
    float _breakForceEndTime = 0;
    int32_t hpBarCount = 0;
    int32_t _gauge = 0;              // the one that is being emptied
    float curDecHpBarFillValue = 1;  // its fill, as of the last change
};
