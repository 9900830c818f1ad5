#include "battle/hud/ActorGameOption.h"

#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorHPBar.h"
#include "core/storage/GameOption.h"
#include "engine/ui/Toggle.h"
#include "ui/Helper_UI.h"

DESCRIBE(CombatOptionToggle, ToggleHpBar, ToggleCombatText, ToggleSkillIcon, ToggleSkillName, ToggleThirdTone,
         ToggleDirection)
DESCRIBE_COMPONENT(ActorGameOption, Component, FIELDS(_combatOptionToggle))

namespace {

using Option = DataStorage::GameOption;

constexpr struct {
    Ref<Toggle> CombatOptionToggle::*toggle;
    bool (*load)();
    void (*save)(bool);
} switches[] = {
    {&CombatOptionToggle::ToggleHpBar, Option::LoadHPBarTimer, Option::SaveHPBarTimer},
    {&CombatOptionToggle::ToggleCombatText, Option::LoadCombatText, Option::SaveCombatText},
    {&CombatOptionToggle::ToggleSkillIcon, Option::LoadCombatSkillEffectIcon,
     Option::SaveCombatSkillEffectIcon},
    {&CombatOptionToggle::ToggleSkillName, Option::LoadSkillName, Option::SaveSkillName},
    {&CombatOptionToggle::ToggleThirdTone, Option::LoadSkillThirdTone, Option::SaveSkillThirdTone},
    {&CombatOptionToggle::ToggleDirection, Option::LoadSkillDirection, Option::SaveSkillDirection},
};

}  // namespace

void CombatOptionToggle::LoadCombatGameOption() const {
    for (const auto& each : switches) Helper_UI::SetToggleOn(this->*each.toggle, each.load());
}

void CombatOptionToggle::SaveCombatGameOption() const {
    for (const auto& each : switches)
        if (const Ref<Toggle>& toggle = this->*each.toggle) each.save(toggle->IsOn());
}

void ActorGameOption::OnDisable() {
    _combatOptionToggle.SaveCombatGameOption();
    eventChangeOnThridThon.Raise(Option::LoadSkillThirdTone());
    ActorHpBarChange();
}

void ActorGameOption::ActorHpBarChange() {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return;
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : stage->GetStandingActors(side))
            if (unit->hpBarUI) unit->hpBarUI->SetVisible(*Option::showHPBar, false);
}
