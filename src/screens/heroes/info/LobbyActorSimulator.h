#pragma once

#include <vector>

#include "engine/world/Lasting.h"
#include "engine/world/Object.h"
#include "roster/AbilityTypes.h"
#include "roster/TotalAbility.h"
#include "roster/heroes/ActorBasicStat.h"

class AbilityPreviewUI;
class AbilityRuneSetUI;

// The stats of a hero's row at any level, by the rules of battle; one simulation at a time, between Begin and End.
// It knows only health and a few rates: all else, and so every preview, is 0.
class LobbyActorSimulator {
public:
    using Row = DataRef<GDS_Actor>;
    using Lines = std::vector<Ref<AbilityPreviewUI>>;

    // False while another is open, and without a row or for the stored one; nothing is begun then.
    static bool Begin(const Row& selected_actor_script, int32_t level, float _fieldRatioAttackPower = 0,
                      float _fieldRatioMagicPower = 0, float _fieldRatioMaxHP = 0,
                      float _fieldRatioEnergyRegen = 0, float _fieldRatioDefense = 0,
                      float _fieldRatioResist = 0);
    static void End();  // the results stay

    static Row ActorScript() { return state->input._actor_script; }
    static void SetActorScript(const Row& row);
    static int32_t Level() { return state->input._actor_level; }
    static void SetLevel(int32_t level);
    static void Initialize();
    static void Changed();  // computes anew

    static float GetAbil(GDE_AbilityType type);
    static float GetAllBaseAbil();
    static float GetPrevAbility(PreviewAbilType type, bool isHeroOnly);

    // isHeroOnly: without his abilities.
    static int32_t GetMaxHP(bool isHeroOnly);
    static float GetLifeStealRate(bool isHeroOnly);
    static float GetPhysicalDamageRate(bool isHeroOnly);
    static float GetMagicalDamageRate(bool isHeroOnly);
    static float GetHealRate(bool isHeroOnly);
    static float GetEnergyRegenRate(bool isHeroOnly);
    static float GetStrength(bool) { return 0; }
    static float GetAgility(bool) { return 0; }
    static float GetInteligence(bool) { return 0; }
    static float GetStamina(bool) { return 0; }
    static float GetDefense(bool) { return 0; }
    static float GetResist(bool) { return 0; }
    static float GetAttackPower(bool) { return 0; }
    static float GetMagicPower(bool) { return 0; }
    static float GetCriticalRate(bool) { return 0; }
    static float GetCriticalDamageRate(bool) { return 0; }
    static float GetHasteRate(bool) { return 0; }
    static float GetDodgeRate(bool) { return 0; }
    static float GetHitRate(bool) { return 0; }
    static float GetMoveSpeedRate(bool) { return 0; }
    static float GetFinalMoveSpeed(bool) { return 0; }
    static float GetCombatPower(bool) { return 0; }

    // Each is a whole simulation; false when that cannot begin.
    static bool ApplySimulator_RuneSet(const std::vector<Ref<AbilityRuneSetUI>>& lines, const Row& row,
                                       int32_t level);
    static bool ApplySimulator_WithNextLevel(const Lines& lines, const Row& row, int32_t level);
    static bool ApplySimulator_ForDetailView(const Lines& lines, const Row& row, int32_t level);

private:
    struct Input {
        Row _actor_script;
        int32_t _actor_level = 1;
        float inFieldRatioAttackPower = 0, inFieldRatioMagicPower = 0, inFieldRatioMaxHP = 0;
        float inFieldRatioEnergyRegen = 0, inFieldRatioDefense = 0, inFieldRatioResist = 0;
    };
    struct State {
        Input input;
        ActorBasicStat basicStat;
        TotalAbility _totalAbility;
        AbilityMap _zeroAbility;
        bool _initialized = false;
        bool _began = false;
    };

    static void ExpectBegun();
    template <auto Formula> static float Rate(bool isHeroOnly);

    static Lasting<State> state;
};
