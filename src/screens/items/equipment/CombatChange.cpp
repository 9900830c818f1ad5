/*
 * Turns the difference between two ratings into a percentage and shows it as a text with a colour
 * and an arrow.
 */
#include "screens/items/equipment/CombatChange.h"

#include <cmath>

#include "core/util/ExtendMath.h"
#include "engine/math/Math.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

float CombatChange::Percent(float before, float after) { return ExtendMath::Percent(before, after - before); }

void CombatChange::Show(float percent, const Ref<Text>& text, const Ref<Image>& arrow, const Ref<Sprite>& up,
                        const Ref<Sprite>& down) {
    // Rounding comes first, so that text, colour and arrow agree: 0.04 becomes 0 and shows as a
    // white 0, while -12.34 becomes -12.3 and shows as a red 12.3%.
    const float value = Math::Round(percent * 10) * 0.1f;
    Helper_UI::SetActive(arrow, value != 0);
    if (arrow && value != 0) arrow->SetSprite(value > 0 ? up : down);
    if (!text) return;
    text->SetText(value == 0 ? "0" : FormatText("{0:F1}%", std::abs(value)));
    text->SetColor(value == 0 ? Color::white : value > 0 ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
}
