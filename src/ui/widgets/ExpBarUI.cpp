/*
 * Draws an experience bar from three states and a limit. _cur is the present state, _next the one
 * to preview, and _beforeNext the point a motion starts from. Init sets the first and clears the
 * others; SetData moves the old preview to _beforeNext and cuts the new one to the limit, and
 * SetNextExpUI draws the result. PlayNextState moves the front bar, while the increase and
 * decrease routines move the bar behind it. OldExpBarUI shares none of this and just fills two
 * images.
 */
#include "ui/widgets/ExpBarUI.h"

#include <cstdlib>

#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(ExpBarUI, Component,
                   FIELDS(eventEndExpMotion, GetExpRect, ExpBarRect, curBarImage, curLevelText, curExpText,
                          curExpPercent, preBarImage, nextLevelText, nextExpText, nextLevelExpText))
DESCRIBE_COMPONENT(OldExpBarUI, Component, FIELDS(curr_bar, prev_bar))

static void Write(const Ref<Text>& label, const std::string& text) {
    if (label) label->SetText(text);
}

float ExpBarUI::State::Ratio() const { return ExtendMath::GetRatio(exp, min, max); }

// The highest level has no way to go.
float ExpBarUI::FillOf(const State& state) const {
    return state.level == _limit.level ? 1 : Math::Clamp01(state.Ratio());
}

// ---- Now ----

void ExpBarUI::Init(int32_t _cur_level, int32_t _cur_exp, int32_t _min_exp, int32_t _max_exp,
                    bool _awakeLevel) {
    _cur = {_cur_level, _cur_exp, _min_exp, _max_exp};
    // Replaces only the level of the limit; its bounds stay as SetLimit left them. A different
    // highest level has to be set after Init.
    _limit.level = GameDB::MaxAccountLevel;
    // Comes first because it empties _beforeNext, which UpdateCurState then fills from the
    // account.
    ClearNextState();
    UpdateCurState(_awakeLevel);
}

void ExpBarUI::Init(uint64_t _actor_serial, int32_t _cur_level, int32_t _cur_exp, int32_t _min_exp,
                    int32_t _max_exp, bool _awakeLevel) {
    _actorSerialID = _actor_serial;
    Init(_cur_level, _cur_exp, _min_exp, _max_exp, _awakeLevel);
}

void ExpBarUI::SetLimit(int32_t _level, int32_t _min_exp, int32_t _max_exp) {
    _limit = {_level, 0, _min_exp, _max_exp};
}

void ExpBarUI::UpdateCurState(bool _awake) {
    constexpr int32_t awakeLevels = 5;
    Write(curLevelText, _awake ? FormatText("{0}<color=#B0997DFF>/{1}</color>", _cur.level, awakeLevels)
                               : std::to_string(_cur.level));
    // The limit counts only with a minimum of 1 or more; below that the plain number is written.
    Write(curExpText, _limit.min >= 1 && _cur.exp >= _limit.min ? MAX_EXP_STRING : std::to_string(_cur.exp));
    // What is left up to the upper bound: with 130 of 200, it writes +70.
    Write(nextLevelExpText, FormatText("+{0} {1}", _cur.max - _cur.exp, Localized("ui_battlereward_exp")));
    if (!curBarImage) return;
    SetCurGuage(FillOf(_cur));
    const Shared<AccountMgr> account = AccountMgr::Instance();
    // Where the motion of PlayNextState starts. Without curBarImage this is not reached.
    _beforeNext = {account->beforeAccountLevel, account->beforeAccountExp, account->beforeAccountMinExp,
                   account->beforeAccountMaxExp};
}

void ExpBarUI::SetCurGuage(float fill) {
    if (curBarImage) curBarImage->SetFill(fill);
    // Follows the end of the fill and keeps its height: a width of 300 filled to 0.4 puts it at x
    // = 120.
    if (ExpBarRect && GetExpRect)
        GetExpRect->SetAnchoredPosition({ExpBarRect->GetWidth() * fill, GetExpRect->GetAnchoredPosition().y});
}

void ExpBarUI::PlayNextState(int32_t, int32_t, int32_t, int32_t, float) {
    // Start and goal come from _beforeNext and _cur, so Init has to run before this.
    StartRoutine(OnProcess_GaugeProgress());
}

// However many levels were gained, the bar fills up and begins anew once.
Routine ExpBarUI::OnProcess_GaugeProgress() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    float start = FillOf(_beforeNext);
    // From level 3 at 0.6 to level 4 at 0.2, the bar moves from 0.6 to 1 and then from 0 to 0.2.
    if (account->accountLevel != account->beforeAccountLevel) {
        co_await MoveGauge(start, 1);
        start = 0;
    }
    co_await MoveGauge(start, FillOf(_cur));
}

Routine ExpBarUI::MoveGauge(float start, float goal) {
    for (float factor = 0; factor < 1;) {
        // Seconds are added as they are, so each move takes one second of game time, and a gained
        // level makes it two.
        factor = Math::Clamp01(factor + Time::DeltaTime());
        SetCurGuage(start + (goal - start) * factor);
        co_await NextFrame();
    }
}

// ---- Next ----

void ExpBarUI::ClearNextState() {
    _isExistNextState = false;
    _next = _beforeNext = {};
    StopMotionProcess();
    SetNaxtBarActive(false);
}

void ExpBarUI::PlayNextStateNoAni(int32_t _new_next_level, int32_t _new_next_exp, int32_t _new_min_exp,
                                  int32_t _new_max_exp, float _trans_time) {
    if (State{_new_next_level, _new_next_exp, _new_min_exp, _new_max_exp} == _next) return;
    SetData(_new_next_level, _new_next_exp, _new_min_exp, _new_max_exp, _trans_time);
    SetNextExpUI(true);
}

void ExpBarUI::SetData(int32_t level, int32_t exp, int32_t min, int32_t max, float trans_time) {
    // The motions read _beforeNext and _next in every frame, so a running one is stopped before
    // these change.
    StopMotionProcess();
    if (_isExistNextState) {
        // A further preview starts where the last one was to end; the first one starts from the
        // present state.
        _beforeNext = _next;
        if (_next.level != _cur.level) SetCurBarActive(false);
    } else {
        _isExistNextState = true;
        _beforeNext = _cur;
    }
    _next = {level, exp, min, max};
    // With a limit maximum of 1000, an exp of 1200 becomes the highest level at 1000. A maximum of
    // 0 cuts nothing.
    if (_limit.max > 0 && _limit.max < exp) _next = {_limit.level, _limit.max, _limit.min, _limit.max};
    _motionTransTime = trans_time;
    SetNaxtBarActive(true);
}

bool ExpBarUI::CheckMaxLevel(bool _isMax) const {
    // _isMax only permits the full bar. One of the states must also stand at the highest level,
    // the next one with its exp inside its bounds.
    return _isMax && (_cur.level == _limit.level ||
                      (_next.level == _limit.level && _next.min <= _next.exp && _next.exp <= _next.max));
}

void ExpBarUI::SetNextExpUI(bool _isMax) {
    // Hidden while the preview is on a higher level, as its fill belongs to the lower one. At the
    // highest level it stays.
    SetCurBarActive(_cur.level == _limit.level || _cur.level >= _next.level);
    SetNextLevelText(_next.level);
    SetNextExpText(_next.exp);
    SetNextGuage(CheckMaxLevel(_isMax) ? 1 : _next.Ratio());
}

void ExpBarUI::SetNextLevelText(int32_t level) {
    Write(nextLevelText, _limit.level > 0 && level >= _limit.level ? MAX_EXP_STRING : std::to_string(level));
}

void ExpBarUI::SetNextExpText(int32_t exp) {
    int32_t gain = exp - _cur.exp;
    // Counts only what is still missing to the limit: from 950 to 1200 with a limit minimum of
    // 1000 the gain is 50, and from 1000 on it is 0.
    if (_limit.min >= 1 && exp >= _limit.min) gain = std::max(_limit.min - _cur.exp, 0);
    // The sign is written apart from the number, hence the absolute value: -30 becomes "- 30".
    Write(nextExpText, (gain < 0 ? "- " : "+ ") + std::to_string(std::abs(gain)));
}

void ExpBarUI::SetNextGuage(float fill) {
    if (preBarImage) preBarImage->SetFill(fill);
    // A full bar below the highest level reads 99%; a fill of 0.5 reads 50%.
    Write(curExpPercent, _cur.level == _limit.level ? "Max"
                         : fill >= 1                ? "99%"
                                                    : std::to_string(Math::ToInt(fill * 100)) + "%");
}

// ---- Motions of the bar behind. They count levels in whole numbers: 1.5 is the middle of the next one. ----

Routine ExpBarUI::OnProcess_Increase() {
    const float start = _beforeNext.Ratio();
    // Counted from the level at the start: level 3 at 0.5 to level 5 at 0.2 runs from 0.5 to 2.2.
    const float goal = _next.Ratio() + static_cast<float>(_next.level - _beforeNext.level);
    bool isNewLevel = false;
    for (float factor = 0; factor < 1;) {
        // Works as a speed: 2 ends the motion in half a second. It must be above 0, or the factor
        // never grows.
        factor = Math::Clamp01(factor + Time::DeltaTime() * _motionTransTime);
        const float eased = ExtendMath::EaseOutCirc(0, 1, factor);
        const float value = start + (goal - start) * eased;
        const int32_t exp = ExtendMath::Lerp(_beforeNext.exp, _next.exp, eased);
        // Takes one level back when exp stands at the upper bound: a value of 1.0 then gives level
        // 0 with a full bar, not level 1 with an empty one.
        const int32_t levels = Math::ToInt(value) - (exp == _next.max ? 1 : 0);
        // The exchange lets this happen once, at the first level gained.
        if (levels > 0 && !std::exchange(isNewLevel, true)) SetCurBarActive(false);
        SetNextLevelText(_beforeNext.level + levels);
        // The gain stands at its final value from the first frame, while level and fill still
        // move.
        SetNextExpText(_next.exp);
        SetNextGuage(value - static_cast<float>(levels));
        co_await NextFrame();
    }
    // Emptied before the event, so that a listener which starts a new motion does not lose its
    // handle.
    _motionProcess = nullptr;
    eventEndExpMotion.Raise(_actorSerialID);
}

Routine ExpBarUI::OnProcess_Decrease() {
    // Counted from the lower level this time: level 5 at 0.2 down to level 3 at 0.5 runs from 2.2
    // to 0.5.
    const float start = _beforeNext.Ratio() + static_cast<float>(_beforeNext.level - _next.level);
    const float goal = _next.Ratio();
    bool isCurLevel = false;
    for (float factor = 0; factor < 1;) {
        factor = Math::Clamp01(factor + Time::DeltaTime() * _motionTransTime);
        const float eased = ExtendMath::EaseOutCirc(0, 1, factor);
        const float value = start + (goal - start) * eased;
        const int32_t exp = ExtendMath::Lerp(_beforeNext.exp, _next.exp, eased);
        const int32_t levels = Math::ToInt(value) - (exp == _next.max ? 1 : 0);
        // The front bar returns once, when the falling one reaches the present level.
        if (_next.level + levels == _cur.level && !std::exchange(isCurLevel, true)) SetCurBarActive(true);
        SetNextLevelText(_next.level + levels);
        SetNextExpText(exp);
        SetNextGuage(value - static_cast<float>(levels));
        co_await NextFrame();
    }
    _motionProcess = nullptr;
}

void ExpBarUI::StopMotionProcess() {
    StopRoutine(_motionProcess);
    _motionProcess = nullptr;
}

// Sets the start directly, without the stop and the shift of states that SetData does.
void ExpBarUI::SetBeforNextData(int32_t level, int32_t exp, int32_t min, int32_t max) {
    _beforeNext = {level, exp, min, max};
}

void ExpBarUI::SetNextData(int32_t level, int32_t exp, int32_t min, int32_t max) {
    _next = {level, exp, min, max};
}

void ExpBarUI::SetCurBarActive(bool on) {
    if (curBarImage) curBarImage->SetEnabled(on);
}

void ExpBarUI::SetNaxtBarActive(bool on) {
    if (preBarImage) preBarImage->SetEnabled(on);
}

// ---- The old one ----

void OldExpBarUI::SetGauge(int32_t _curr, int32_t _min, int32_t _max, int32_t _prev) {
    const auto show = [&](const Ref<Image>& bar, int32_t value) {
        const int32_t span = _max - _min;
        // Equal or reversed bounds give an empty bar and no division by zero; 150 between 100 and
        // 300 gives 0.25.
        if (bar) bar->SetFill(span < 1 ? 0 : static_cast<float>(value - _min) / static_cast<float>(span));
    };
    show(curr_bar, _curr);
    show(prev_bar, _prev);
}
