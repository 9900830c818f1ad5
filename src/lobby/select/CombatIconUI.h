#pragma once

#include <string>

#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"
#include "lobby/BattleSelectTypes.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class RewardItem;

// The name plate of a chapter icon, in its open and its locked look.
class ScenarioIconNameUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetName(const std::string& name);
    void SetActiveNameTextObj(bool _is_lock);
    void ClearFirstReward();
    void SetRewardRuneSet(int32_t /*_map_id*/) {}  // chapters show no rune sets

    Ref<SceneObject> nameText;
    Ref<Text> _txtName;
    Ref<SceneObject> lockNameText;
    Ref<Text> _txtLockname;
    Ref<SceneObject> clearImg;
    Ref<SceneObject> rewardBGImg;
    Ref<RewardItem> tenMapFirstClear;
};

// One chapter, or one area of expeditions, in a CombatIconGroup. A tap on an open one is told through
// AdventureDataMgr; a locked one says why it is.
class CombatIconUI : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    void OnPointerClick(const PointerEvent& event) override;
    virtual void OnClickIcon() {}  // all that a tap on a child icon does

    bool isLock() const { return _isLock; }
    void SetIsLock(bool value);
    bool isOn() const { return _isOn; }
    void SetIsOn(bool value);
    void SetActiveLock(bool _is_lock);  // only the look
    void SetChapterTxt(const std::string& txt);
    void SetNotice(bool isOn);
    void SetBonus(bool isOn);
    void SetCombatValue(int32_t _value);
    void SetIconImageScale(bool _isOn);
    void SetRewardRuneSet() {}

    Event<> eventTouch;  // after a tap that was not refused
    int32_t chapterID = 0;
    bool isChild = false;

    Ref<Image> imgIcon;
    Ref<SceneObject> arrowImage;
    Ref<SceneObject> unlockImage;  // while it is open
    Ref<Text> combatValueText;
    Ref<ScenarioIconNameUI> nameUI;
    Ref<Image> notice;
    Ref<SceneObject> bonus;
    CombatIconType iconType = CombatIconType::chapter;
    float iconImageScale = 1.2f;

private:
    Routine OnProcess_Scale(float goal);

    bool _isLock = false;
    bool _isOn = false;
};
