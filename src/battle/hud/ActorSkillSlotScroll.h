#pragma once

#include <span>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
}
class Actor;
class ActorSkillSlot;
class SkillInfo;
struct ProgramSkillScript;

// The skill buttons of one hero slot: one for each active skill, and one for the ultimate.
class ActorSkillSlotScroll : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& owner, float fillAmount);
    void Init(std::span<const DataRef<ProgramSkillScript>> scripts);  // only the icons of a deck
    void Release();

    // The first button shows the skill that was just fired, and after the global cool-down the next one.
    bool _showNextActiveSkillMode = false;
    Ref<RectTransform> content;
    std::vector<Ref<SceneObject>> skillSlotObjList;  // by the skills' places in the deck
    Ref<SceneObject> actorUltimateSkillSlot;

    std::vector<Ref<ActorSkillSlot>> ActorSkillSlotList;  // those in use, in the order of his skills
    Ref<ActorSkillSlot> cskillslot;                       // the ultimate's

protected:
    void OnUpdate() override;

private:
    Ref<ActorSkillSlot> ButtonAt(size_t slotNum) const;
    void OnFireSkill(const Ref<Actor>& owner, const Shared<SkillInfo>& skill);
    void ShowNextActiveSkill();

    Ref<Actor> _owner;
    Listening _following;
    float _nextSkillShowTime = 0;  // play time
    bool _updateNextSkillShow = false;
};

// Lets one hero use his active skills by himself, and remembers that for later battles.
class ActorSkillAutoButton : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& owner);
    void ToggleAutoButton();
    void SetAutoImage(bool value);

    Ref<Image> AutoImage;
    Color auto_ = Color::white, normal = Color::gray;

private:
    void SetAuto(bool value);

    Ref<Actor> _owner;
    bool isAuto = false;
};

// Marks a group of skill buttons for those who look for it.
class BattleSkillSlotGroup : public Component {
    DESCRIBED_COMPONENT
};
