#pragma once

#include <string>
#include <vector>

#include "battle/hud/HudTypes.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
class WidgetAnimator;
}  // namespace engine
class Actor;
class ActorAbilityGroup;
class BattleBossSkillSlotGroup;
class BattleStage;
class BossHPBarUI;

// Panels and banners that a kind of battle may put into its interface.

// The place and the sector.
class BattleNormalFieldGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<BattleStage>& stage);  // none hides it
    void Clear();
    void SetRegionName(const std::string& name);
    void OnChangedBattleField(int32_t curIndex, int32_t maxCount);

    Ref<Text> regionNameText, battleFieldStepText;

private:
    Ref<BattleStage> _battleStage;
};

// The boss of a raid, as soon as he is there.
class BattleRaidFieldGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<BattleStage>& stage);  // none hides it
    void Clear();
    void ApplyBossUI(const Ref<Actor>& actor);  // ignores all but bosses
    void ClearBossUI();
    void OnCreatedActor(Ref<Actor> actor) { ApplyBossUI(actor); }
    void SetBossImage() {}

    Ref<BossHPBarUI> bossHPBar;
    Ref<ActorAbilityGroup> bossAbilityGroup;
    Ref<BattleBossSkillSlotGroup> bossSkillSlotGroup;

private:
    Ref<BattleStage> _battleStage;
    Listening _waiting;
};

// Shows an object while the option "third tone" is on.
class BattleThridThon : public Component {
    DESCRIBED_COMPONENT
public:
    void OnChangeThridThon(bool isOn);

    Ref<SceneObject> _objThridThon;

protected:
    void OnEnable() override;

private:
    Listening _whileLoaded;  // it may have hidden itself
};

// Tells that a condition of the battle has begun, or has failed, for as long as its clip takes in real time.
class BattleCondition : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(ConditionType type, const std::string& text);

    Ref<WidgetAnimator> ConditionAniObj;
    Ref<Text> ConditionText;
    float AniTime = 5;
    ConditionType CurType{};

protected:
    void OnUpdate() override;

private:
    float CurTime = 0;
};

class BattleConditionGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void StartBattleCondition(ConditionType type, const std::string& text);

    std::vector<Ref<BattleCondition>> ConditionGroup;  // by type
};
