#include "screens/heroes/info/HeroInfoWindow_RuneSlot.h"

#include "assets/IconCacheMgr.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "roster/display/UI_RuneItem.h"
#include "roster/items/RuneItem.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipUI_Item.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(HeroInfoWindow_RuneSlot, Component,
                   FIELDS(runeBg, runeSlot, runeImage, runeName, runeDesc), OPERATIONS(OnSelectRune))

void HeroInfoWindow_RuneSlot::init(const Shared<RuneItem>& rune, const DataRef<GDS_ItemRune>& script) {
    EmptyRuneSlot();
    _runeItem = rune;
    _script = script;
    InitSlot();
}

void HeroInfoWindow_RuneSlot::EmptyRuneSlot() {
    for (const Ref<LocalizeString>& label : {runeName, runeDesc}) {
        Helper_UI::SetActive(label, false);
        Helper_UI::SetKey(label, "");
    }
    Helper_UI::SetSprite(runeImage, nullptr);
    Helper_UI::SetActive(runeBg, false);
    Helper_UI::SetActive(runeSlot, false);
    _runeItem = nullptr;
}

void HeroInfoWindow_RuneSlot::InitSlot() {
    if (!_script && _runeItem) _script = _runeItem->_script;
    if (!_script) return;
    GetObject()->SetActive(true);
    Helper_UI::SetActive(runeBg, true);
    if (runeSlot) {
        Helper_UI::SetActive(runeSlot, true);
        if (_runeItem)
            runeSlot->SetItem(_runeItem, true);
        else
            runeSlot->SetItem(_script);
    } else if (runeImage) {
        Helper_UI::SetSprite(
            runeImage, IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Rune, _script->IconPath));
        runeImage->SetColor(_runeItem ? Color::white : Color{0.5f, 0.5f, 0.5f, 1});
        if (const Ref<GrayUI> grayUI = GetComponent<GrayUI>()) grayUI->SetGrayMaterial(!_runeItem);
    }
    ShowName(_script->InName);
    ShowRuneDesc();
}

void HeroInfoWindow_RuneSlot::ShowName(const std::string& key) {
    Helper_UI::SetActive(runeName, true);
    Helper_UI::SetKey(runeName, key);
}

void HeroInfoWindow_RuneSlot::ShowRuneDesc() {
    Helper_UI::SetActive(runeDesc, true);
    Helper_UI::Write(runeDesc, GetUpgradeDesc(_runeItem));
}

void HeroInfoWindow_RuneSlot::UnEquipDesc() {
    ShowName("ui_skill_rune_no");
    Helper_UI::SetActive(runeDesc, true);
    Helper_UI::SetKey(runeDesc, "ui_skill_rune_no_desc");
}

void HeroInfoWindow_RuneSlot::MissingDesc() { Helper_UI::Write(runeDesc, Localized("ui_msg_none_rune")); }

void HeroInfoWindow_RuneSlot::SetSelectRune() {
    if (isUnEquip) return UnEquipDesc();
    ShowName(_runeItem ? _runeItem->_script->InName : "");
    ShowRuneDesc();
}

void HeroInfoWindow_RuneSlot::OnSelectRune() {
    if (!_runeItem && !isUnEquip) return Tell("ui_msg_none_rune");
    eventRuneindex.Raise(this);
}

std::string HeroInfoWindow_RuneSlot::GetUpgradeDesc(const Shared<RuneItem>& rune) {
    return TooltipUI_Item::GetUpgradeDesc(rune);
}
