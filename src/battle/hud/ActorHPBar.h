#pragma once

#include "battle/actor/ActorTypes.h"
#include "battle/hud/SkillCasting.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine
class Actor;

// The health, energy and break gauges over a monster or an ally, and the frame that marks it as a target. Every
// unit takes one from the pool; those of heroes and bosses stay unbound and hidden.
class ActorHPBar : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& owner);
    void Reset();  // all but the health
    void Clear();

    // Unless forced, it leaves the bar alone while the player aims an ultimate.
    void SetVisible(bool visible, bool force);
    void SetVisibleForce(bool visible) { SetVisible(visible, true); }
    void SetForceHide(bool hide);                // nothing shows it until this is lifted
    void SetTargetFrame(bool isAll, bool isOn);  // isAll: of the whole team, else of the main hero
    void UpdatePosition();
    SkillCasting& casting() { return _casting; }
    void OnClickActorHPBar();

    void SetHPBar(int32_t curHP, int32_t maxHP, bool applyImmediately);
    void SetEnergyBar(float cur, float max);
    void SetBreakBar(const Ref<Actor>& owner, float pre, float cur, float max);
    void UpdateHPBarSprite();
    Ref<Sprite> GetHPBarSprite(ActorType type) const;

    Ref<Image> hpBarImage;
    Ref<Image> HpBarDecImage;  // trails behind it
    Ref<Sprite> playerHPBarSprite, enemyHPBarSprite;
    Ref<SceneObject> _SkillArea;
    Ref<Image> skillGaugeImage;
    Ref<Transform> _skillGaugeDot;
    Ref<SceneObject> bg_1, bg_2;  // with the break gauge, and without
    // 1: the plain bar; 2: with energy; 3: with the break gauge alone.
    Ref<SceneObject> targetObject_1_one, targetObject_2_one, targetObject_3_one;
    Ref<SceneObject> targetObject_1_all, targetObject_2_all, targetObject_3_all;
    Ref<SceneObject> _BreakArea;
    Ref<Image> _breakGaugeImage;

protected:
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void BindTo(const Ref<Actor>& owner);
    void ShowGauges();
    void OnChangedHP(const Ref<Actor>& unit, int32_t curHP, int32_t maxHP, bool applyImmediately);
    void OnChangedEnergy(const Ref<Actor>&, float cur, float max) { SetEnergyBar(cur, max); }
    static Routine ChangeGauge(const Ref<Image>& image, float target, float speed);

    Ref<Actor> _owner;
    Listening _following;
    bool _forceHide = false;
    SkillCasting _casting;
    bool _showSkillEnergy = false;
    bool _showBreakGauge = false;
    RoutineHandle curProcess;
    RoutineHandle _breakProcess;
    float _breakForceEndTime = 0;  // until then an empty or full gauge stays
};
