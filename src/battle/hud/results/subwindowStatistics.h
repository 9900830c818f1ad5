#pragma once

#include <vector>

#include "engine/world/Lasting.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class ProcessBarUI;

// What one unit gave to a battle.
struct BattleStatistics {
    int32_t TotalContribute() const { return Damage + Stuck + Heal; }

    int32_t Damage = 0;  // dealt
    int32_t Stuck = 0;   // taken
    int32_t Heal = 0;
};

// Splits a unit's contribution into its three parts. A score slot opens it.
class subwindowStatistics : public SubWindow {
    DESCRIBED_COMPONENT
public:
    inline static Lasting<BattleStatistics> BattleStatisticsInfo;  // for the next opening

    void SetData(const BattleStatistics& statistics);
    // In this order: each part begins in the stacked bar where the one before ends.
    void SetTotal(int32_t total);
    void SetDamage(int32_t damage) { SetPart(0, DamageBar, damage); }
    void SetStuck(int32_t stuck) { SetPart(1, StuckBar, stuck); }
    void SetHeal(int32_t heal) { SetPart(2, HealBar, heal); }
    void Clear() { SetData({}); }

protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    SubWindowType GetWindowType() const override { return SubWindowType::stat; }

private:
    void SetPart(size_t index, const Ref<ProcessBarUI>& bar, int32_t value);

    Ref<Text> TotalText;
    std::vector<Ref<Image>> FilListImages;  // the first lies on top
    Ref<ProcessBarUI> DamageBar, StuckBar, HealBar;
    int32_t TotalDamage = 0;
};
