#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/math/Curve.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Text;
class WidgetAnimator;
}  // namespace engine
class Actor;
class ActorAbilityGroup;
class ActorData;
class ActorSkillSlotScroll;
class Affect;
class AttackInfoAffect;
class GrayUI;
class LocalizeString;

// The card of one hero in a battle: portrait, health, energy, shield, crowd control, affects and skill buttons. It
// follows his unit, also while the interface is hidden; a hero without one is shown in grey.
class BattleStageActorSlot : public Component, public DragHandler {
    DESCRIBED_COMPONENT
public:
    void InitSlot(const Ref<Actor>& actor);
    void InitSlot(const Shared<ActorData>& data);
    // The unit, or else the data. With `showChange` the card first moves towards the slot `destination`.
    void InitSlot(bool showChange, int32_t destination, Ref<Actor> actor, Shared<ActorData> data);
    void Clear(const Ref<Actor>& deadActor = nullptr);
    void ClearCC(bool gray);
    void RefreshCC();

    // During a change these two answer with the hero who is coming. A fallen hero's unit is in `_deadActor`.
    const Ref<Actor>& CurActor() const { return _needInitActorOnSlotChanger ? _slotChangeActor : _owner; }
    const Shared<ActorData>& GetOwnerData() const {
        return _needInitActorOnSlotChanger ? _slotChangerActorData : _ownerData;
    }

    void OnChangeCameraTarget();  // the portrait was tapped
    static void MakeMainHero(const Ref<Actor>& hero);
    void ActiveEffect();
    // Dragged out of his card, he chooses his targets himself again. A thumb that only slips still casts.
    void OnDrag(const PointerEvent& event) override;
    bool TakesClick(const PointerEvent&) const override { return false; }

    Ref<Image> actorImage;
    Ref<Image> hpBarImage;
    Ref<Image> HpBarDecImage;  // trails behind it
    Ref<Image> hitImage;
    float spd = 3;
    Curve animationCurve = Curve::Linear(0, 0, 1, 1);  // the alpha of `hitImage`
    Ref<Image> skillBarImage;
    Ref<Image> actorShieldImage;
    Ref<SceneObject> shieldObj;
    Ref<Text> hpText, shieldText;
    Ref<ActorAbilityGroup> _abilityGroup;
    Ref<ActorSkillSlotScroll> actorskillSlotGroup;
    Ref<RectTransform> _influnceRect;  // for the numbers that other windows show over this hero
    Ref<SceneObject> autoButton;
    Ref<SceneObject> _actorChangeCoolGO, _markActorCool;
    Ref<Image> _imgRemainedActorCool;
    Ref<Text> _txtRemainedActorCool;
    Ref<WidgetAnimator> _animator;
    std::string _aniName_slotmoveTo1, _aniName_slotmoveTo2, _aniName_slotmoveTo3, _aniName_slotscaleup;
    Ref<Image> CC_Gauge;
    Ref<LocalizeString> cc_text;
    Ref<SceneObject> GaugeObject;
    std::vector<Ref<GrayUI>> _ccSkillGrayArr;

    Ref<Actor> _deadActor;  // empty again once it is back in its pool

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void InitEventFunc();
    void InitSlotImage(const std::string& iconPath, bool gray);
    void Take(const Ref<Actor>& actor, const Shared<ActorData>& data);
    Routine moveSlot(int32_t destination, Ref<Actor> actor, Shared<ActorData> data);
    void FinishChange();
    void Play(const std::string& clip, float normalizedTime);

    void SetHpBar(int32_t curHP, int32_t maxHP);
    void OnChangedHP(const Ref<Actor>& unit, int32_t curHP, int32_t maxHP, bool applyImmediately);
    void SetDecBar(float fill);
    Routine OnProcess_HpBarDecrease(float goal);
    Routine OnProcess_HitProcess();
    void StopHitEffectProcess();
    void OnChangedEnergy(const Ref<Actor>& unit, float cur, float max);
    void InitShield();
    void OnChangedShield(const Ref<Actor>& unit, int32_t cur, int32_t max, bool isAbsolute);

    void OnChangedAffect(const Shared<AttackInfoAffect>& info, uint32_t serial, bool isAdd);
    void StartCC(const Shared<Affect>& affect);
    Routine OnProcess_CC(Shared<Affect> affect);
    void SetSkillsGray(bool gray);

    void OnActorDie(Ref<Actor> unit);
    void OnChangedActorCool(float remaining, float full);
    void OnChangeSector() { ClearCC(false); }

    Ref<Actor> _owner;
    Shared<ActorData> _ownerData;
    Listening _following;
    float curDecHpBarFillValue = 0;  // where the trailing bar sets out
    RoutineHandle _hpDecRoutine, hitProcess, _curProcess, _SlotChangerRoutine;
    bool _needInitSlotChangerUI = false;  // the card is not in its resting pose
    bool _needInitActorOnSlotChanger = false;
    Ref<Actor> _slotChangeActor;
    Shared<ActorData> _slotChangerActorData;
    bool isDonSkillCondition = false;
};
