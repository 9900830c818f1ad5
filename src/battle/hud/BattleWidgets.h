#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine
class ActorClassUI;
class ActorPositionColor;

// Small things that battles and their results show.

// How long a battle took, and how long it might have. Only chapters and daily dungeons show it.
class CombatTimeUI : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr size_t TIMER_TYPE_MAX_COUNT = 2;

    void Init();
    void SetActiveTimer();
    void Clear();

    std::vector<Ref<Text>> combatTimerText;  // one for each layout
    Ref<Text> limitHourText;
    Ref<SceneObject> timerType1, timerType2;
};

// The energy of the team.
class BattleEnergyBar : public Component {
    DESCRIBED_COMPONENT
public:
    void SetEnergyValue(float energy);

    Ref<Image> EnergyBar;

protected:
    void OnCreate() override { SetEnergyValue(0); }
};

// The frame rate that the engine aims at, as a field that can be changed while the game runs.
class TargetFrame : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t _targetFrame = -1;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    int32_t _curTargetFrame = -1;
};

// One digit as a picture.
class AreaNumberUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetNumber(int32_t number);  // any but 0 to 9 leaves it as it is

    Ref<Image> NumberImg;
    std::vector<Ref<Sprite>> numberList;
};

// The class mark on a hero's card.
class ActorAlignBoard : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(GDE_ActorClassType classType);
    void Clear();

    Ref<ActorClassUI> classUI;
    Ref<ActorPositionColor> postionColor;
};
