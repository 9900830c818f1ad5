/*
 * Computes a hero's stats for a table row and a level, in one state shared by all callers. Begin
 * stores the input and runs Changed, which fills basicStat and _totalAbility; GetMaxHP and the
 * rates hand these two to GameCalculation, and End empties the input. The ApplySimulator functions
 * each wrap a whole run. As there is only one state, runs cannot nest.
 */
#include "screens/heroes/info/LobbyActorSimulator.h"

#include "battle/actor/Helper_Actor.h"
#include "battle/combat/GameCalculation.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "screens/heroes/info/AbilityPreviewUI.h"
#include "screens/heroes/info/AbilityRuneSetUI.h"

Lasting<LobbyActorSimulator::State> LobbyActorSimulator::state;

bool LobbyActorSimulator::Begin(const Row& selected_actor_script, int32_t level, float _fieldRatioAttackPower,
                                float _fieldRatioMagicPower, float _fieldRatioMaxHP,
                                float _fieldRatioEnergyRegen, float _fieldRatioDefense,
                                float _fieldRatioResist) {
    // Refused before anything is written, so the run that is open keeps its input and its results.
    if (state->_began) {
        Log::DebugError("LobbyActorSimulator::Begin() already call Begin()");
        return false;
    }
    // End empties the stored row, so the second test can only match when SetActorScript stored a
    // row outside a run.
    if (!selected_actor_script || selected_actor_script == ActorScript()) return false;
    state->_began = true;
    // Filled by position, so the order must match the fields of Input; two swapped ratios would
    // still compile.
    state->input = {selected_actor_script,  level,
                    _fieldRatioAttackPower, _fieldRatioMagicPower,
                    _fieldRatioMaxHP,       _fieldRatioEnergyRegen,
                    _fieldRatioDefense,     _fieldRatioResist};
    // Changed reads the input from the state, so it has to follow the assignment.
    Changed();
    return true;
}

void LobbyActorSimulator::End() {
    if (!state->_began) Log::DebugError("LobbyActorSimulator::End() no call Begin()");
    state->_began = false;
    // Back to no row and level 1. GetMaxHP and the rates check the row and answer 0 from here on,
    // though basicStat and _totalAbility keep their values until the next Changed.
    state->input = {};
}

// Only reports: the callers go on with their work outside a run too.
void LobbyActorSimulator::ExpectBegun() {
    if (!state->_began) Log::DebugError("LobbyActorSimulator::GetPrevAbility() no call Begin()");
}

void LobbyActorSimulator::SetActorScript(const Row& row) {
    ExpectBegun();
    // std::exchange stores the new row and hands back the old one, so an equal row costs no new
    // computation. A null row is stored as well, but Changed then leaves the results alone.
    if (std::exchange(state->input._actor_script, row) != row) Changed();
}

void LobbyActorSimulator::SetLevel(int32_t level) {
    ExpectBegun();
    // Going from level 5 to 5 computes nothing; from 5 to 6 the stored row is computed again.
    if (std::exchange(state->input._actor_level, level) != level) Changed();
}

void LobbyActorSimulator::Initialize() {
    // The exchange gives back false only the first time, so the abilities are cleared once and not
    // on every change.
    if (!std::exchange(state->_initialized, true)) state->_totalAbility.Clear();
}

void LobbyActorSimulator::Changed() {
    const Input& input = state->input;
    if (!input._actor_script) return;
    Initialize();
    // The formulas combine basicStat with _totalAbility, so both must be renewed together from the
    // same row and level.
    Helper_Actor::SetDefaultStat(state->basicStat, input._actor_level, input._actor_script);
    state->_totalAbility.Apply(input._actor_script, input._actor_level, input.inFieldRatioAttackPower,
                               input.inFieldRatioMagicPower, input.inFieldRatioMaxHP,
                               input.inFieldRatioEnergyRegen, input.inFieldRatioDefense,
                               input.inFieldRatioResist);
}

// ---- Results ----

float LobbyActorSimulator::GetAbil(GDE_AbilityType type) {
    ExpectBegun();
    return state->_totalAbility.GetAbil(type);
}

float LobbyActorSimulator::GetAllBaseAbil() {
    ExpectBegun();
    return state->_totalAbility.GetAllBaseAbil();
}

float LobbyActorSimulator::GetPrevAbility(PreviewAbilType, bool) {
    ExpectBegun();
    return 0;
}

int32_t LobbyActorSimulator::GetMaxHP(bool isHeroOnly) {
    if (!ActorScript()) return 0;
    // Nothing here fills _zeroAbility, so with isHeroOnly the health rests on basicStat alone.
    return GameCalculation::GetMaxHP(state->basicStat,
                                     isHeroOnly ? state->_zeroAbility : state->_totalAbility.total_ability());
}

// Formula is the GameCalculation function to call, fixed at compile time; the five getters below
// differ in nothing else. Without a row, or with isHeroOnly, the result is 0 and Formula is not
// called.
template <auto Formula> float LobbyActorSimulator::Rate(bool isHeroOnly) {
    return ActorScript() && !isHeroOnly ? Formula(state->basicStat, state->_totalAbility.total_ability()) : 0;
}

float LobbyActorSimulator::GetLifeStealRate(bool isHeroOnly) {
    return Rate<&GameCalculation::GetLifeStealRate>(isHeroOnly);
}

float LobbyActorSimulator::GetPhysicalDamageRate(bool isHeroOnly) {
    return Rate<&GameCalculation::GetPhysicalDamageRate>(isHeroOnly);
}

float LobbyActorSimulator::GetMagicalDamageRate(bool isHeroOnly) {
    return Rate<&GameCalculation::GetMagicalDamageRate>(isHeroOnly);
}

float LobbyActorSimulator::GetHealRate(bool isHeroOnly) {
    return Rate<&GameCalculation::GetHealRate>(isHeroOnly);
}

float LobbyActorSimulator::GetEnergyRegenRate(bool isHeroOnly) {
    return Rate<&GameCalculation::GetEnergyRegenRate>(isHeroOnly);
}

// ---- Lines ----

bool LobbyActorSimulator::ApplySimulator_RuneSet(const std::vector<Ref<AbilityRuneSetUI>>& lines,
                                                 const Row& row, int32_t level) {
    // Runs before Begin, so the lines are initialised even when the answer is false.
    for (const Ref<AbilityRuneSetUI>& line : lines)
        if (line) line->InitRuneAbility();
    if (!Begin(row, level)) return false;
    End();
    return true;
}

bool LobbyActorSimulator::ApplySimulator_WithNextLevel(const Lines& lines, const Row& row, int32_t level) {
    // On false the lines are not touched and keep what they showed.
    if (!Begin(row, level)) return false;
    for (const Ref<AbilityPreviewUI>& line : lines)
        if (line)
            line->SetAbility(GetPrevAbility(line->prevAbilType, true),
                             GetPrevAbility(line->prevAbilType, false));
    // Every run that began must end here, or the next Begin would be refused.
    End();
    return true;
}

bool LobbyActorSimulator::ApplySimulator_ForDetailView(const Lines& lines, const Row& row, int32_t level) {
    if (!Begin(row, level)) return false;
    for (const Ref<AbilityPreviewUI>& line : lines) {
        if (!line) continue;
        // The difference is taken from the rounded total, so that both numbers add up to the
        // rounded full value: 10.4 and 12.6 would give 10 and 3. As GetPrevAbility answers 0, both
        // are 0 here.
        const auto total = static_cast<float>(Math::RoundToInt(GetPrevAbility(line->prevAbilType, true)));
        line->SetAbilityWithDetail(total,
                                   Math::RoundToInt(GetPrevAbility(line->prevAbilType, false) - total));
    }
    End();
    return true;
}
