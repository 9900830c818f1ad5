#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Sprite;
class Text;
class WidgetAnimator;
}  // namespace engine

class Actor;
class ActorData;
class SpriteList;
class UIAssetIcon;
struct GDS_Actor;
struct ProgramSkillScript;

// A skill's icon with border and tooltip. As the master skill it also shows the energy that is still missing.
// The tooltip's components lie on its own object.
class LobbySkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    using Skill = DataRef<ProgramSkillScript>;

    // Without `_is_skill_tooltip` it has the tooltip of a closed skill.
    virtual void Init(const Skill& skill, bool _activated, int32_t _needActorGrade, bool _is_skill_tooltip,
                      bool _isLeaderSKill);
    virtual void Clear();

    void SetSkillImage(const std::string& path, bool activated, bool isLeaderSkill);
    void SetSkillBGImage(const std::string& path, bool activated);
    void SetTooltip(const Skill& skill, bool _activated, int32_t _needActorGrade, bool _is_skill_tooltip,
                    bool _isLeaderSKill);
    void SetUseTooltip(bool on);
    void SetBorder(const Skill& skill);
    void SetBorderText(const std::string& text);
    void SetBorderImage(int32_t index);
    void SetCost(int32_t hundredths);
    void SetName(const std::string& key);  // and its description

    void SetMasterSkill(bool on) { _isMasterSkill = on; }
    void SetCool(float fill);
    void UpdateCollValue(float energy);
    void OnCoolZero();
    void OnReserve(const Ref<Actor>& actor);
    void OnFireSkill(const Skill& skill);
    void CancelSkill() { ShowReserved(false); }
    void OnClickOnBattle() {}

    Ref<UIAssetIcon> skillBGImage, skillImage;
    Ref<Image> borderSprite;
    Ref<Text> borderText;
    Ref<SpriteList> borderSpriteList;
    Ref<Sprite> defaultBorderSprite;
    Ref<Image> _skillCoolingImage;
    Ref<Text> _skillCost, _skillName, _skillDesc;
    Ref<WidgetAnimator> _masterSkillReadyAnimator, _masterSkillTouchAnimator;
    Ref<SceneObject> _activeEffect;  // while the skill is ready
    Ref<SceneObject> _collingImage;  // while it is not
    std::vector<Ref<SceneObject>> _reserveEffect;
    bool isReadySkill = false;

private:
    void ShowReserved(bool on);

    Skill _skillscript;
    bool _isMasterSkill = false;
};

// With a picture of whom the leader skill reaches.
class LobbyLederSkillSlot : public LobbySkillSlot {
    DESCRIBED_COMPONENT
public:
    void Init(const Skill& skill, bool _activated, int32_t _needActorGrade, bool _is_skill_tooltip,
              bool _isLeaderSKill) override;

    Ref<Image> leaderSkillArea;
    Ref<SpriteList> leaderSkillAreaSpriteList;
};

// A hero's skills. Each grade opens one more slot.
class LobbySkillSlotGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<ActorData>& hero) { actorData = hero; }
    void Init(const DataRef<GDS_Actor>&, int32_t /*leaderSkill*/) {}
    void SetLeaderSkill(const DataRef<GDS_Actor>&, int32_t /*_leader_skill_id*/) {}
    void SetSkillSlot(int32_t _index, const LobbySkillSlot::Skill& skill, int32_t _actor_grade);

    std::vector<Ref<LobbySkillSlot>> skillSlotArray;
    Ref<LobbyLederSkillSlot> leaderSkillSlot;
    Shared<ActorData> actorData;
};
