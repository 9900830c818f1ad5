#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Text;
}  // namespace engine
class Actor;
class SkillInfo;
class SkillReadyEffect;
struct ProgramSkillScript;

// The button of one skill of a hero. A tap reserves the skill, and he uses it as soon as he can. The button keeps
// that reservation for him, and clears it when the skill is fired.
class ActorSkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    using Skill = Shared<SkillInfo>;

    void InitSlot(const Ref<Actor>& actor, const Skill& info);
    void Refresh(const Ref<Actor>& actor, const Skill& info);  // goes on listening to whom it did
    // Only the icon, for a hero without a unit.
    void InitSlotImage(const DataRef<ProgramSkillScript>& script);
    void Clear();

    void OnActiveSkill();    // the tap
    void ForceReadySkill();  // ends its cool-down, and whatever is reserved
    void ShowSkillCool(bool show);
    void ActiveEffect();  // as if it were pressed
    void OnFireSkill() { ActiveEffect(); }
    const Ref<Actor>& CurActor() const { return _owner; }
    const Skill& GetCurSkillInfo() const { return _info; }

    Ref<Image> skillImage;
    Ref<Image> skillCoolingImage;        // the counter lies below it
    Ref<Image> skillGlobalCoolingImage;  // after any skill of the hero
    Ref<Text> skillCoolTimeText;
    Ref<SceneObject> skillReserveObject;
    Color ableSkillColor = Color::white;
    Color disableSkillColor{120 / 255.0f, 120 / 255.0f, 120 / 255.0f, 1};
    Ref<SkillReadyEffect> skillReady;

protected:
    void OnUpdate() override;

private:
    void InitSlotImage();
    void UnloadSlotImage() { ShowIcon("sk_none"); }
    void ShowIcon(const std::string& name);
    void InitUIToDisabled();
    void Tint(bool isUsable);
    void SetCool(const Ref<Image>& coolImage, float value);
    void ShowReady(bool isReady, bool& wasShown);
    bool IsUltimate() const;
    void ShowUltimate();

    void OnActorDie(const Ref<Actor>& owner);
    void UpdateCoolTime(const DataRef<ProgramSkillScript>& skillScript, float curCool, float maxCool);
    void UpdateGlobalCoolTime(const Skill& info, float curCool);
    void OnChangedEnergy(const Ref<Actor>& owner, float curEnergy, float maxEnergy);
    void OnReserveSkill(const Skill& reserveSkill);
    void OnReserveFireSkill(const Skill& reserveSkill);
    void OnChangeSector() { DropReservation(); }
    void DropReservation();

    Ref<Actor> _owner;
    Skill _info;
    Listening _following;
    bool _showSkillCool = true;
    bool isActiveLoad = false;  // these two: the effect has played since the skill became ready
    bool isUltimateLoad = false;
};
