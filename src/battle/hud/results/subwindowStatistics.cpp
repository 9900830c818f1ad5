#include "battle/hud/results/subwindowStatistics.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/FillBarUI.h"

DESCRIBE_COMPONENT(subwindowStatistics, SubWindow,
                   FIELDS(TotalText, FilListImages, DamageBar, StuckBar, HealBar))

Routine subwindowStatistics::OnProcess_Open() {
    SetData(*BattleStatisticsInfo);
    co_await NextFrame();
}

Routine subwindowStatistics::OnProcess_Close() {
    Clear();
    co_await NextFrame();
}

void subwindowStatistics::SetData(const BattleStatistics& statistics) {
    SetTotal(statistics.TotalContribute());
    SetDamage(statistics.Damage);
    SetStuck(statistics.Stuck);
    SetHeal(statistics.Heal);
}

void subwindowStatistics::SetTotal(int32_t total) {
    TotalDamage = total;
    Helper_UI::Write(TotalText, FormatNumber(total, "N0"));
}

void subwindowStatistics::SetPart(size_t index, const Ref<ProcessBarUI>& bar, int32_t value) {
    if (bar) {
        bar->Init(0, TotalDamage);
        bar->SetCurValue(static_cast<float>(value));
    }
    if (index >= FilListImages.size()) return;
    const float start = index > 0 ? FilListImages[index - 1]->GetFill() : 0;
    FilListImages[index]->SetFill(
        TotalDamage > 0 ? start + static_cast<float>(value) / static_cast<float>(TotalDamage) : 0);
}
