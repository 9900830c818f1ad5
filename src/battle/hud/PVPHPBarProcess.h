#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"

class Actor;
class FillBarUI;

// The health of a whole team in one bar. Every unit counts the same, however strong it is.
class PVPHPBarProcess {
public:
    static constexpr int32_t ACTOR_HP_STANDARD = 1000;

    void Init(const Ref<FillBarUI>& bar);
    void Clear();
    void AddActor(const Ref<Actor>& actor);
    void RemoveActor(const Ref<Actor>& actor);
    void UpdateHP(const Ref<Actor>& actor);  // adds one that it does not know
    int32_t GetCurHP() const;

private:
    struct HPState {
        Ref<Actor> actor;
        int32_t curRatio;
    };

    void RestartBar();

    Ref<FillBarUI> _fillBarUI;
    std::vector<HPState> _dic;
};
