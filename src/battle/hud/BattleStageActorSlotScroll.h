#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class LayoutGroup;
}
class Actor;
class BattleStageActorSlot;

// The row of hero slots at the bottom of the battle's interface, and the keys that work them. The first slot is
// the main hero's.
class BattleStageActorSlotScroll : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const std::vector<Ref<Actor>>& players, bool isFirst);   // by their places in the team
    void mainActorLine(const Ref<Actor>& mainActor, bool showChange);  // he changes slots with the first
    void Release() { ActorSlotList.clear(); }

    void KeyDown_Actor1() { ChooseHero(2); }
    void KeyDown_Actor2() { ChooseHero(1); }
    void KeyDown_Ultimate1() { Reserve(2, GDE_SkillType::Ultimate, 0); }
    void KeyDown_Ultimate2() { Reserve(1, GDE_SkillType::Ultimate, 0); }
    void KeyDown_Ultimate3() { Reserve(0, GDE_SkillType::Ultimate, 0); }
    void KeyDown_Skill1() { Reserve(0, GDE_SkillType::Active, 0); }
    void KeyDown_Skill2() { Reserve(0, GDE_SkillType::Active, 1); }
    void KeyDown_TargetMode();

    Ref<RectTransform> content;
    std::vector<Ref<BattleStageActorSlot>> ActorSlotList;
    std::vector<Ref<SceneObject>> actorSlotObjList;
    Ref<LayoutGroup> _gridLayout;  // switched off, so that the slots can move

protected:
    void OnUpdate() override;

private:
    Ref<BattleStageActorSlot> SlotAt(size_t position) const;
    Ref<BattleStageActorSlot> ShowSlotOf(uint64_t serial);  // empty for one who is not in the team
    void ChooseHero(size_t position);
    void Reserve(size_t position, GDE_SkillType type, size_t index);

    bool _takesKeys = false;
};
