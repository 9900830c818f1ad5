/*
 * Fills a help bubble from the table row of helpId and fits its box to the text. InitTooltip
 * stores the row's type, asks whether the content it depends on is unlocked, then writes and
 * measures the description. The type selects the font size through GetTextSize.
 */
#include "ui/tooltips/HelpTooltip.h"

#include "data/GameDB.h"
#include "data/tables/MissionTables.h"
#include "data/tables/StoryTables.h"
#include "engine/space/Material.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "meta/missions/Helper_Mission.h"
#include "net/account/ContentsUnlockChecker.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/widgets/Tweens.h"

DESCRIBE_COMPONENT(HelpTooltip, Component,
                   FIELDS(helpId, _helpDesc, _bg, isUnlock, targetRect, tween, glowUI))

void HelpTooltip::InitTooltip() {
    const DataRef<GDS_HelpTooltip> row = GameDB::Instance()->GetHelpTooltip(helpId);
    if (!row) return;
    _type = row->HelpTooltipType;
    LocalizeMgr::Args params;
    if (row->ContentsUnlockID != 0) {
        isUnlock = ContentsUnlockChecker::Instance()->IsContentUnlock(row->ContentsUnlockID);
        // The guide mission's number becomes the only text parameter; without such a mission
        // params stays empty.
        if (const auto guide = GameDB::Instance()->FindGuideMissionByUnLockContentID(row->ContentsUnlockID))
            params = {std::to_string(Helper_Mission::GetGuideNumber(guide->ID))};
    }
    if (targetRect && !tween) tween = targetRect->GetComponent<TweenColorCustom>();
    if (!_helpDesc) return;
    // Font size and text are set before measuring, since the preferred size depends on both.
    _helpDesc->SetFontSize(GetTextSize(_type));
    _helpDesc->SetText(Localized(row->InName, params));
    const float width = _helpDesc->GetPreferredWidth();
    // Measured at width + 20, the width the text box gets below. A text 200 wide and 40 high gets
    // a box of 220 by 70 on a background of 245 by 75.
    const float height = _helpDesc->GetPreferredHeight(width + 20);
    if (_bg) _bg->GetRect().SetSize({width + 45, height + 35});
    _helpDesc->GetRect().SetSize({width + 20, height + 30});
}

int32_t HelpTooltip::GetTextSize(GDE_HelpTooltipType type) {
    using enum GDE_HelpTooltipType;
    return type == Main ? 24 : type == Sub || type == Lock ? 22 : 26;
}

Color HelpTooltip::GetBGColor(GDE_HelpTooltipType type) {
    using enum GDE_HelpTooltipType;
    return type == Main || type == Sub ? Color::white : type == Lock ? Color{0, 1, 0, 1} : Color::black;
}
