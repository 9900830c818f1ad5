/*
 * Gathers what many screens need to fill their widgets: setters that put up with missing controls,
 * icon loading, and lookups that turn game values into colours, texts and names. Most setters end
 * in the SetActive pair, where a null object is ignored. The lookups answer unknown input with a
 * neutral value, such as a null sprite, white or an empty string, and the setters are made to take
 * such values.
 */
#include "ui/Helper_UI.h"

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ItemTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/rewards/RewardTypeUI.h"
#include "net/account/Helper_Account.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/UIAssetIcon.h"

// ---- Widgets ----

void Helper_UI::SetActive(const Ref<SceneObject>& object, bool on) {
    // Compares the object's own flag, not whether its parents show it, and calls the engine only
    // on a real change.
    if (object && object->IsActiveSelf() != on) object->SetActive(on);
}

void Helper_UI::SetActive(const Ref<Component>& component, bool on) {
    if (component) SetActive(component->GetObject(), on);
}

bool Helper_UI::IsActive(const Ref<SceneObject>& object) { return object && object->IsActiveSelf(); }

void Helper_UI::SetInteractive(const Ref<Selectable>& control, bool on) {
    if (control && control->IsInteractive() != on) control->SetInteractive(on);
}

// A missing control cannot answer, so the caller chooses with otherwise what its absence means.
bool Helper_UI::IsInteractive(const Ref<Selectable>& control, bool otherwise) {
    return control ? control->IsInteractive() : otherwise;
}

void Helper_UI::SetToggleOn(const Ref<Toggle>& toggle, bool on) {
    if (toggle && toggle->IsOn() != on) toggle->SetOn(on);
}

bool Helper_UI::IsToggleOn(const Ref<Toggle>& toggle, bool otherwise) {
    return toggle ? toggle->IsOn() : otherwise;
}

void Helper_UI::SetSliderValue(const Ref<Slider>& slider, float value) {
    // The comparison is exact: the smallest difference still sets the slider, and only an
    // identical value is skipped.
    if (slider && slider->GetValue() != value) slider->SetValue(value);
}

void Helper_UI::SetSprite(const Ref<Image>& image, const Ref<Sprite>& sprite) {
    // Without a sprite the whole object is hidden, so that no empty or outdated picture stays on
    // screen. A missing image ends here too, since SetActive ignores null.
    if (!image || !sprite) return SetActive(image, false);
    image->SetEnabled(true);
    image->SetSprite(sprite);
    SetActive(image, true);
}

// Also enables and shows the label, which Write below does not: use Write where the visibility
// belongs to someone else. An empty text still shows the label; only nullptr hides it.
void Helper_UI::SetText(const Ref<Text>& label, const std::string& text) {
    if (!label) return;
    label->SetEnabled(true);
    label->SetText(text);
    SetActive(label, true);
}

// Catches a literal nullptr, which would otherwise go to the string overload and build a
// std::string from a null pointer.
void Helper_UI::SetText(const Ref<Text>& label, std::nullptr_t) { SetActive(label, false); }

void Helper_UI::SetKey(const Ref<LocalizeString>& label, const std::string& key,
                       const std::vector<std::string>& params) {
    // An empty key means no text: it clears the label instead of being looked up as a key.
    if (key.empty())
        Write(label, "");
    else if (label)
        label->SetLocaleKey(key, params);
}

void Helper_UI::Write(const Ref<LocalizeString>& label, const std::string& text) {
    if (label) label->SetCustomText(text);
}

void Helper_UI::Write(const Ref<Text>& label, const std::string& text) {
    if (label) label->SetText(text);
}

void Helper_UI::WriteGoods(const Ref<Text>& label, int32_t amount) {
    if (!label) return;
    label->SetText(Helper_Account::ConvertGoodsNumber(amount));
    // Rich text is switched on only if the formatted amount carries a colour tag. It is set anew
    // each time, so a reused label goes back to plain when the next amount has none.
    label->SetRich(label->GetText().find("color") != std::string::npos);
}

void Helper_UI::SetColor(const Ref<LocalizeString>& label, const Color& color) {
    if (const Ref<Text> text = LocalizeString::TextOf(label)) text->SetColor(color);
}

void Helper_UI::SetEnabled(const Ref<Component>& component, bool on) {
    if (component) component->SetEnabled(on);
}

// Copies anchors, position, pivot and offsets, and leaves scale, rotation and parent as they are.
// If either side is missing, the destination stays untouched.
void Helper_UI::CopyRecttransform(const Ref<RectTransform>& destination, const Ref<RectTransform>& source) {
    if (!destination || !source) return;
    destination->SetAnchorMin(source->GetAnchorMin());
    destination->SetAnchorMax(source->GetAnchorMax());
    destination->SetAnchoredPosition(source->GetAnchoredPosition());
    destination->SetPivot(source->GetPivot());
    destination->SetOffsetMax(source->GetOffsetMax());
    destination->SetOffsetMin(source->GetOffsetMin());
}

// ---- Icons ----

bool Helper_UI::Load_UIAssetIcon(const Ref<Graphic>& graphic, const std::string& path) {
    return graphic && Load_UIAssetIcon(graphic->GetComponent<UIAssetIcon>(), path);
}

// True means only that a load was asked for; the outcome of LoadImage is not looked at. False
// means there was no icon or no path, and then the old picture stays.
bool Helper_UI::Load_UIAssetIcon(const Ref<UIAssetIcon>& icon, const std::string& path) {
    if (!icon || path.empty()) return false;
    icon->LoadImage(path, true);
    return true;
}

void Helper_UI::Unload_UIAssetIcon(const Ref<Graphic>& graphic) {
    if (graphic) Unload_UIAssetIcon(graphic->GetComponent<UIAssetIcon>());
}

void Helper_UI::Unload_UIAssetIcon(const Ref<UIAssetIcon>& icon) {
    if (icon) icon->UnloadImage();
}

// The names are asset names and must stay exactly as written, the capital in addVit included. An
// ability without an icon gives null, which SetSprite turns into a hidden image.
Ref<Sprite> Helper_UI::GetAbilityIcon(GDE_AbilityType ability) {
    const auto load = [](const char* name) {
        return IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Skill, name);
    };
    switch (ability) {
        case GDE_AbilityType::AddStr: return load("icon_Bonus_stat_addstr");
        case GDE_AbilityType::AddDex: return load("icon_Bonus_stat_adddex");
        case GDE_AbilityType::AddInt: return load("icon_Bonus_stat_addint");
        case GDE_AbilityType::AddVit: return load("icon_Bonus_stat_addVit");
        case GDE_AbilityType::AddAtk: return load("icon_Bonus_stat_addatk");
        case GDE_AbilityType::AddHit: return load("icon_Bonus_stat_addhit");
        case GDE_AbilityType::AddAvd: return load("icon_Bonus_stat_addavd");
        case GDE_AbilityType::AddAlldef: return load("icon_Bonus_stat_addalldef");
        default: return nullptr;
    }
}

// ---- Colours and texts ----

Color32 Helper_UI::GetGradeColor(GDE_ItemGradeType grade) {
    switch (grade) {
        case GDE_ItemGradeType::Common: return {189, 189, 189};
        case GDE_ItemGradeType::Uncommon: return {0, 255, 0};
        case GDE_ItemGradeType::Rare: return {0, 125, 255};
        case GDE_ItemGradeType::Epic: return {165, 0, 255};
        case GDE_ItemGradeType::Legendary: return {255, 125, 0};
        case GDE_ItemGradeType::Set: return {255, 225, 0};
        default: return {255, 255, 255};
    }
}

Color32 Helper_UI::GetEnableColor(bool isEnabled) {
    return isEnabled ? Color32(61, 201, 214) : Color32(217, 83, 83);
}

// Having exactly enough counts as enough. With cur 5 and need 3 the text is just "3" in the
// Legendary colour; with cur 2 and need 3 it is "2 / 3", the 2 in the Legendary colour, the slash
// white and the 3 in the colour for None.
std::string Helper_UI::GetCostText(int32_t cur, int32_t need) {
    const auto paint = [](int32_t number, GDE_ItemGradeType grade) {
        return LocalizeMgr::Instance()->GetColorLocalizeStr(FormatNumber(number, "N0"), EnumText(grade));
    };
    if (cur >= need) return paint(need, GDE_ItemGradeType::Legendary);
    return paint(cur, GDE_ItemGradeType::Legendary) + "<color=#ffffff> / </color>" +
           paint(need, GDE_ItemGradeType::None);
}

template <class Row> static Helper_UI::CommonRewardInfo InfoOf(const DataRef<Row>& row) {
    if (!row) return {};
    // Decided at compile time for each table: rows without an ItemGradeType leave the grade at its
    // default. A table that gains this field is picked up without a change here.
    if constexpr (requires { row->ItemGradeType; })
        return {true, row->InName, row->ItemGradeType};
    else
        return {true, row->InName};
}

// Only the four item types use itemid, each in its own table, and an id not found there gives an
// empty info. The other types are named by their tooltip key and always count as found.
Helper_UI::CommonRewardInfo Helper_UI::GetRewardInfo(GDE_RewardType type, int32_t itemid) {
    const Shared<GameDB> game = GameDB::Instance();
    switch (type) {
        case GDE_RewardType::ItemEquip: return InfoOf(game->FindItem(itemid));
        case GDE_RewardType::Rune: return InfoOf(game->FindRuneItem(itemid));
        case GDE_RewardType::Jewel: return InfoOf(game->FindJewelItem(itemid));
        case GDE_RewardType::Material: return InfoOf(game->FindMaterialItem(itemid));
        default: return {true, RewardTypeUI::GetRewardTooltipKey(type)};
    }
}

// The whole name must match, case included: "Portrait_Lion_Normal" gives the text of "act_lion",
// while another portrait of the same speaker gives an empty string unless it has its own row.
std::string Helper_UI::GetNarrtorNameByPortraitName(const std::string& name) {
    static constexpr std::pair<std::string_view, const char*> speakers[] = {
        {"Portrait_Blex_Normal", "act_blex"},
        {"Portrait_Lion_Normal", "act_lion"},
        {"Portrait_Alva_Normal", "act_alva"},
        {"Portrait_Scarlet_Normal", "act_scarlet"},
        {"Portrait_Mark_Normal", "act_mark"},
        {"Portrait_John_Normal", "act_john"},
        {"Portrait_m_gulamir_Normal", "act_m_gulamir"},
        {"Portrait_m_akiesmira_Normal", "act_m_akiesmira"},
        {"Portrait_m_eckdrumir_Normal", "act_m_eckdrumir"},
    };
    for (const auto& [portrait, key] : speakers)
        if (portrait == name) return Localized(key);
    return {};
}
