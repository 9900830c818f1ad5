/*
 * Fades one label between two prepared texts. setLevelAndEnchant stores both and shows the level;
 * OnUpdate moves the alpha towards its goal and starts SwitchText when a turn is over. SwitchText
 * only sets that goal and swaps the text, so the fade depends on OnUpdate running.
 */
#include "roster/display/CItemLevelEnchant.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(CItemLevelEnchant, Component, FIELDS(_levelAndEnchantText, _showDuration))

static constexpr float fadeSeconds = 0.5f;

void CItemLevelEnchant::setLevelAndEnchant(int32_t ilevel, int32_t ienchant) {
    StopAllRoutines();
    _levelTxt = FormatText("Lv.{0}", ilevel);
    _enchantTxt = ienchant != 0 ? FormatText("+{0}", ienchant) : "";
    // A stopped SwitchText may have left the goal at 0, which would keep the label invisible.
    _alphaGoal = 1;
    _elapsedTime = 0;
    _bShowingLevel = true;
    Helper_UI::Write(_levelAndEnchantText, _levelTxt);
}

void CItemLevelEnchant::OnUpdate() {
    if (!_levelAndEnchantText) return;
    _levelAndEnchantText->SetRendererAlpha(Math::MoveTowards(
        _levelAndEnchantText->GetRendererAlpha(), _alphaGoal, Time::UnscaledDeltaTime() / fadeSeconds));
    if (_enchantTxt.empty()) return;
    _elapsedTime += Time::DeltaTime();
    if (_elapsedTime <= _showDuration) return;
    // The turn is counted from the start of the fade: with 2 seconds, about one goes to fading out
    // and in.
    _elapsedTime = 0;
    _bShowingLevel = !_bShowingLevel;
    StartRoutine(SwitchText());
}

Routine CItemLevelEnchant::SwitchText() {
    _alphaGoal = 0;
    co_await WaitSeconds(fadeSeconds);
    Helper_UI::Write(_levelAndEnchantText, _bShowingLevel ? _levelTxt : _enchantTxt);
    _alphaGoal = 1;
}
