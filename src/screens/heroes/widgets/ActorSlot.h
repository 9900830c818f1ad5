#pragma once

#include <string>

#include "battle/flow/BattleActorData.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

class ActorClassUI;
class ActorGradeUI;
class UIAssetIcon;
struct GDS_Actor;

// A hero or a monster as a small picture with its level. Every Init ends in the one that takes a row. A slot
// may lack any of its widgets.
class ActorSlot : public Component {
    DESCRIBED_COMPONENT
public:
    virtual void Init(const Shared<ActorData>& _actor_data, bool IsExpMulti, float _ProbPoint);
    virtual void Init(const Shared<ActorData>& _actor_data, GDE_SkillTalentType talent_type);  // as in battle
    virtual void Init(const BattleActorData& _battle_actor_data);  // does not keep the record
    virtual void Init(int32_t _actor_id, int32_t _actor_level, int32_t _leader_skill, bool _isEnemy,
                      int32_t ailevel);
    virtual void Init(const DataRef<GDS_Actor>& _script, int32_t _actor_level, int32_t _leader_skill,
                      bool _isEnemy, int32_t ailevel);
    virtual void Clear();

    void SetClass(GDE_ActorClassType classType, GDE_SkillTalentType style, int32_t talentLevel,
                  GDE_ActorSizeType sizeType);
    void LoadIcon(const std::string& iconPath);
    void SetLevel(int32_t _level, bool _isEnemy, int32_t ailevel);
    void SetLeaderSkillSlot(int32_t _leader_skill);
    void CloseActiveLevelObj();
    void SetGrade(int32_t /*_grade*/, int32_t /*awakelevel*/) {}  // heroes have no grades

    const Shared<ActorData>& curActorData() const { return _actorData; }
    const DataRef<GDS_Actor>& curScript() const { return _actorScript; }
    int32_t actorID() const;  // 0 while it is empty
    int32_t curLevel() const { return _actorLevel; }
    int32_t awakeLevel() const { return 0; }
    int32_t aiLevel() const { return _aiLevel; }
    int32_t LeaderSKillID() const { return _leaderSkill; }

    BattleActorData curBattleActorData;
    Ref<UIAssetIcon> actorImage;
    Ref<Text> actorLevelText;
    Ref<SceneObject> levelMaxObj;
    Ref<Text> curTalnetLevel;
    Ref<Text> actorClassName;
    Ref<Text> actorSizeType;
    Ref<ActorClassUI> actorClassUI;
    Ref<ActorGradeUI> actorGradeUI;
    Ref<SceneObject> _ExpMulti;
    Ref<SceneObject> leaderSlotImage;

private:
    bool InitHero(const Shared<ActorData>& hero);

    Shared<ActorData> _actorData;
    DataRef<GDS_Actor> _actorScript;
    int32_t _actorLevel = 0;
    int32_t _leaderSkill = 0;
    int32_t _aiLevel = 1;
};
