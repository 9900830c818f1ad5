#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

namespace engine {
class Image;
class RectTransform;
class Text;
}  // namespace engine

// A level with its experience, of the account or of a hero; behind it lies a second bar with what comes next.
// Experiences are totals: a level goes from one of them to another. A scene may leave out any of the widgets.
class ExpBarUI : public Component {
    DESCRIBED_COMPONENT
public:
    inline static const std::string MAX_EXP_STRING = "MAX";

    SceneEvent<uint64_t> eventEndExpMotion;  // the hero, when an increase has been shown

    // With _awakeLevel the level shows as one of five.
    void Init(int32_t _cur_level, int32_t _cur_exp, int32_t _min_exp, int32_t _max_exp, bool _awakeLevel);
    void Init(uint64_t _actor_serial, int32_t _cur_level, int32_t _cur_exp, int32_t _min_exp,
              int32_t _max_exp, bool _awakeLevel);
    void SetLimit(int32_t _level, int32_t _min_exp, int32_t _max_exp);  // the highest level; 0: no limit

    // Fills the bar from where the account was before its last change to where it is now. The arguments do
    // not count.
    void PlayNextState(int32_t _new_next_level, int32_t _new_next_exp, int32_t _new_min_exp,
                       int32_t _new_max_exp, float _trans_time);
    // Shows what comes next at once.
    void PlayNextStateNoAni(int32_t _new_next_level, int32_t _new_next_exp, int32_t _new_min_exp,
                            int32_t _new_max_exp, float _trans_time);
    void SetData(int32_t level, int32_t exp, int32_t min, int32_t max, float trans_time);
    void SetNextExpUI(bool _isMax);
    bool CheckMaxLevel(bool _isMax) const;
    void ClearNextState();
    void StopMotionProcess();
    void SetBeforNextData(int32_t level, int32_t exp, int32_t min, int32_t max);
    void SetNextData(int32_t level, int32_t exp, int32_t min, int32_t max);
    void SetCurBarActive(bool on);
    void SetNaxtBarActive(bool on);

    // Move the bar behind from the state before to the next one.
    Routine OnProcess_Increase();
    Routine OnProcess_Decrease();

private:
    struct State {
        int32_t level = 0;
        int32_t exp = 0;
        int32_t min = 0;
        int32_t max = 0;
        bool operator==(const State&) const = default;

        float Ratio() const;
    };

    float FillOf(const State& state) const;
    void UpdateCurState(bool _awake);
    void SetCurGuage(float fill);
    void SetNextGuage(float fill);
    void SetNextLevelText(int32_t level);
    void SetNextExpText(int32_t exp);
    Routine OnProcess_GaugeProgress();
    Routine MoveGauge(float start, float goal);

    Ref<RectTransform> GetExpRect;  // a mark that travels along the bar
    Ref<RectTransform> ExpBarRect;
    Ref<Image> curBarImage;
    Ref<Text> curLevelText;
    Ref<Text> curExpText;
    Ref<Text> curExpPercent;
    Ref<Image> preBarImage;
    Ref<Text> nextLevelText;
    Ref<Text> nextExpText;
    Ref<Text> nextLevelExpText;

    uint64_t _actorSerialID = 0;
    State _cur;
    State _limit;  // without an experience of its own
    State _next;
    State _beforeNext;  // from which a motion starts
    bool _isExistNextState = false;
    float _motionTransTime = 0;  // lengths of a motion in a second
    RoutineHandle _motionProcess;
};

// Two bars, one for now and one for before.
class OldExpBarUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetGauge(int32_t _curr, int32_t _min, int32_t _max, int32_t _prev);

private:
    Ref<Image> curr_bar;
    Ref<Image> prev_bar;
};
