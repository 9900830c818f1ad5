#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"

class Actor;

// What surrounds a special skill: the mark on those it strikes, and everybody else standing still.
struct Helper_FSMSkill_Effect {
    static bool IsValidActor(const Ref<Actor>& actor);  // exists and is active
    static bool IsAbleSkillEffect(const Ref<Actor>&) { return false; }
    static bool IsAbleStruckOfSkillEffect(const Ref<Actor>& victim);

    static void Reserve_Material_Stop_ForStruck_of_SpecialSkill(const Ref<Actor>& victim);
    static void Material_Stop_ForStruck_of_SpecialSkill(const Ref<Actor>& victim);
    static void Material_Stop_ForStruck_of_SpecialSkill(const std::vector<Ref<Actor>>& victims);
    static void Clear_Material_Stop_ForStruck(const Ref<Actor>& victim);  // of all units of its battle

    static void DarkChange_Start(const Ref<Actor>&) {}
    static void DarkChange_Stop(const Ref<Actor>&) {}

    static void Pause_Start(const Ref<Actor>& owner);
    static void Pause_Stop(const Ref<Actor>& owner);
    // The cause itself, and whoever is using a skill, is freed from every pause instead.
    static void PauseActor(const Ref<Actor>& cause, const Ref<Actor>& target, bool pause);
};
