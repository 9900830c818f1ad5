/*
 * Sums the health of several units into one bar. Each unit is held in `_dic` as a share of 1000
 * instead of hit points; joining or leaving starts the bar again with a new maximum, while a
 * change of health only moves its value. Init comes before the units, since it drops those added
 * until then.
 */
#include "battle/hud/PVPHPBarProcess.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "ui/widgets/FillBarUI.h"

static int32_t ShareOf(const Actor& actor) {
    // Cut to a whole number: a ratio of 0.4567 gives 456.
    return static_cast<int32_t>(actor.actorStatus().GetCurHPRatio() * PVPHPBarProcess::ACTOR_HP_STANDARD);
}

void PVPHPBarProcess::Init(const Ref<FillBarUI>& bar) {
    Clear();
    _fillBarUI = bar;
}

void PVPHPBarProcess::Clear() {
    _dic.clear();
    if (const Ref<FillBarUI> bar = std::exchange(_fillBarUI, nullptr)) bar->Clear();
}

void PVPHPBarProcess::AddActor(const Ref<Actor>& actor) {
    if (!actor || std::ranges::count(_dic, actor, &HPState::actor) > 0) return;
    _dic.push_back({actor, ShareOf(*actor)});
    RestartBar();
}

void PVPHPBarProcess::RemoveActor(const Ref<Actor>& actor) {
    if (actor && std::erase_if(_dic, [&](const HPState& state) { return state.actor == actor; }) > 0)
        RestartBar();
}

void PVPHPBarProcess::UpdateHP(const Ref<Actor>& actor) {
    const auto known = std::ranges::find(_dic, actor, &HPState::actor);
    if (!actor || known == _dic.end()) return AddActor(actor);
    const int32_t share = ShareOf(*actor);
    // The new share is stored before the sum is taken, and an unchanged one leaves the bar alone.
    if (std::exchange(known->curRatio, share) != share && _fillBarUI)
        _fillBarUI->SetCurValue(GetCurHP(), false);
}

int32_t PVPHPBarProcess::GetCurHP() const {
    int32_t sum = 0;
    for (const HPState& state : _dic) sum += state.curRatio;
    return sum;
}

void PVPHPBarProcess::RestartBar() {
    if (_fillBarUI) _fillBarUI->Init(GetCurHP(), static_cast<int32_t>(_dic.size()) * ACTOR_HP_STANDARD);
}
