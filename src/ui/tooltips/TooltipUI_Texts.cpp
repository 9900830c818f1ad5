/*
 * Fills four small tooltips and fits them to their text. Each SetData casts the record to its own
 * type and writes the texts; Align, called later by Show, measures the main text and sets the
 * window size from it. Heights start from the template size or from the position of the label, so
 * aligning twice gives the same result. Only the unit tooltip has something to release when it is
 * hidden.
 */
#include "ui/tooltips/TooltipUI_Texts.h"

#include <cmath>

#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "roster/display/StandardItem.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(TooltipUI_Desc, TooltipUIBase,
                   FIELDS(name, desc, buttonName, button, icon, _refRewardSprites, _button_charge, addHeight))
DESCRIBE_COMPONENT(TooltipUI_TitleDesc, TooltipUIBase, FIELDS(title, desc))
DESCRIBE_COMPONENT(TooltipUI_Actor, TooltipUIBase, FIELDS(actorImage, actorName, classType, actorDesc))
DESCRIBE_COMPONENT(TooltipUI_SkillAffect, TooltipUIBase, FIELDS(iconImage, skilldesc, dispellFrame))

static float DistanceFromTop(const Ref<LocalizeString>& label) {
    // An offset of -80 counts as 80. The label is dereferenced, so callers test it first.
    return std::abs(label->GetRect().GetAnchoredPosition().y);
}

// ---- A currency or an ability ----

void TooltipUI_Desc::SetData(const Ref<TooltipDataBase>& data) {
    // Clears the icon and hides the button left from the last use, since a record without an item
    // would not reach SetIcon again.
    SetIcon(CDE_MenuIcon::None, false);
    if (const auto standard = RefCast<TooltipData_Standard>(data)) {
        SetDesc(standard->GetTooltipName(), standard->GetDesc(), {});
        if (const Shared<StandardItem> item = standard->GetItemData())
            SetIcon(TooltipDataBase::GetMenuIcon(item->GetRewardType()), false);
    } else if (const auto record = RefCast<TooltipData_Desc>(data)) {
        SetDesc(record->kName, record->kDesc, record->paramList);
        // A record without a sprite switches the image off instead of leaving an empty one.
        Helper_UI::SetEnabled(icon, record->kSprite != nullptr);
        if (icon) icon->SetSprite(record->kSprite);
    }
}

void TooltipUI_Desc::SetDesc(const std::string& nameKey, const std::string& desckey,
                             const std::vector<std::string>& params) {
    Helper_UI::SetKey(desc, desckey, params);
    Helper_UI::SetKey(name, nameKey);
}

void TooltipUI_Desc::SetIcon(CDE_MenuIcon kind, bool bshowRefButton) {
    using enum GDE_RewardType;
    // By menu icon.
    constexpr GDE_RewardType pictured[] = {None,         Gold,    PaidGem,         TicketDailiyDungeon,
                                           MissionToken, TeamExp, MarkTalentPoint, EquipExp};
    // Needs both widgets: without the button the icon is not changed either.
    if (!button || !icon) return;
    const auto index = static_cast<size_t>(kind);
    const GDE_RewardType type = index < std::size(pictured) ? pictured[index] : None;
    const bool isSold = type == Gold || type == PaidGem || type == TicketDailiyDungeon;
    // The caller has to ask for the button and the type has to be one of the three sold; both
    // fills above pass false.
    Helper_UI::SetActive(button, bshowRefButton && isSold);
    if (isSold) Helper_UI::SetKey(buttonName, _button_charge);
    icon->SetEnabled(type != None);
    icon->SetSprite(GetMenuIcon(type));
}

Ref<Sprite> TooltipUI_Desc::GetMenuIcon(GDE_RewardType type) const {
    if (type == GDE_RewardType::None || !_refRewardSprites) return nullptr;
    return _refRewardSprites->GetSprite(ToInt(type));
}

// addHeight counts in the label and in the window. With a default height of 200, a text of 60 and
// addHeight at 1, the label is 61 high and the window 100 + 60 + 1 = 161.
void TooltipUI_Desc::Align() {
    if (!desc) return;
    const float height = MeasureHeight(desc);
    desc->GetRect().SetHeight(height + addHeight);
    GetRect().SetSize({defaultSize().x, defaultSize().y * 0.5f + height + addHeight});
}

// ---- A title and a text ----

void TooltipUI_TitleDesc::SetData(const Ref<TooltipDataBase>& data) {
    const auto record = RefCast<TooltipData_TitleDesc>(data);
    if (!record) return;
    Helper_UI::SetKey(title, record->title);
    // The text is either a key, resolved with its parameters, or finished text written as it is,
    // for which the parameters are not used.
    if (record->isLocalKey)
        Helper_UI::SetKey(desc, record->desc, record->paramList);
    else
        Helper_UI::Write(desc, record->desc);
}

void TooltipUI_TitleDesc::Align() {
    if (!desc) return;
    const float height = MeasureHeight(desc);
    desc->GetRect().SetHeight(height + 5);
    // The text starts below the title, so its distance from the top counts too: 40 above, a text
    // of 60 and 20 below give 120.
    GetRect().SetSize({defaultSize().x, DistanceFromTop(desc) + height + BOTTOM_OFFSET});
}

// ---- A unit ----

void TooltipUI_Actor::SetData(const Ref<TooltipDataBase>& data) {
    const auto record = RefCast<TooltipData_Actor>(data);
    if (!record) return;
    if (actorImage) actorImage->LoadImage(record->iconPath);
    Helper_UI::SetKey(actorName, record->kActorName);
    Helper_UI::SetKey(classType, record->kClassType);
    Helper_UI::SetKey(actorDesc, record->kActorDesc);
}

// Counterpart of the LoadImage in SetData. Hide calls it while the window is still active.
void TooltipUI_Actor::Clear() { Helper_UI::Unload_UIAssetIcon(actorImage); }

void TooltipUI_Actor::Align() {
    if (actorDesc)
        GetRect().SetSize(
            {defaultSize().x, DistanceFromTop(actorDesc) + MeasureHeight(actorDesc) + BOTTOM_OFFSET});
}

// ---- An affect ----

void TooltipUI_SkillAffect::SetData(const Ref<TooltipDataBase>& data) {
    const auto record = RefCast<TooltipData_SkillAffect>(data);
    if (!record) return;
    if (iconImage) {
        // Set before the load, because LoadImage itself is given nothing but the affect name.
        iconImage->iconType = UIAssetIcon::IconType::Condition;
        iconImage->LoadImage(record->affectType);
    }
    const std::string key = record->affectType + "_desc";
    if (record->conNotDispell)
        Helper_UI::Write(skilldesc, Localized(key) + Localized("Affect_CanNotDispel"));
    else
        Helper_UI::SetKey(skilldesc, key);
    Helper_UI::SetActive(dispellFrame, record->conNotDispell);
}

void TooltipUI_SkillAffect::Align() {
    // Sets the height alone and leaves the width: a text of 40 gives 55.
    if (skilldesc) GetRect().SetHeight(MeasureHeight(skilldesc) + 15);
}
