#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine
class Actor;
class FillBarUI;
class TooltipData_Skill;
struct ProgramSkillScript;

// The parts of a raid's boss panel.

// His health as one plain bar.
class BossHPBarUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& target);
    void Clear();
    void UpdateHPBar();
    void AddActor(const Ref<Actor>& actor);  // shows it full

    Ref<Slider> _HpSlider;
    Ref<FillBarUI> _fillBarUI;

private:
    void OnChangedHP(const Ref<Actor>& unit, int32_t cur, int32_t max, bool applyImmediately);

    Ref<Actor> _owner;
    Listening _following;
};

// One of his skills, covered as far as its stacks are missing.
class BattleBossSkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& boss, const DataRef<ProgramSkillScript>& skill);
    void SetSkillUI();
    void ChangedSkillStack(const DataRef<ProgramSkillScript>& skill, int32_t curr, int32_t max);
    void SetReadyAttackCount(int32_t value);
    void Clear();

    Ref<Image> skillImage, skillCoolingImage;
    Ref<Text> skillCoolingText;
    Ref<TooltipData_Skill> tooltipData;

protected:
    void OnDisable() override { Clear(); }

private:
    Routine OnProcess_Cooling();

    Ref<Actor> _owner;
    DataRef<ProgramSkillScript> _skillScript;
    Listening _following;
    RoutineHandle _cooling;
    float _startCoolingValue = 1;
    float _goalCoolingValue = 1;
};

class BattleBossSkillSlotGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>&) { Clear(); }  // no boss has skills with stacks
    void Clear();
    static bool IsSkillList(const DataRows<ProgramSkillScript>& list) { return !list.empty(); }

    std::vector<Ref<BattleBossSkillSlot>> bossSkillArray;
};
