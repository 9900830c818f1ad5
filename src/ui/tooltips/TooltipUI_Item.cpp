/*
 * Fills one window for three kinds of item. SetData resolves the record to a StandardItem,
 * switches on the widget group that matches its script and fills that group. Runes take the longer
 * path through ShowRune, which adds the upgrade text, the owner and the skill the rune belongs to.
 * Align is not overridden, so the window keeps its size and only the skill frame grows with its
 * text.
 */
#include "ui/tooltips/TooltipUI_Item.h"

#include "data/GameDB.h"
#include "engine/ui/RectTransform.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/StandardItem.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/RuneItem.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(TooltipUI_Item, TooltipUIBase,
                   FIELDS(itemName, materialContent, materialItem, _materialDesc, jewelContent, jewelItem,
                          _itemAbilityArr, _jewelDesc, runeContet, runeitem, runeTargetSkill, _runeDesc,
                          runeOwner, _skillDesc, _skillDescframe))

static void ShowIn(const Ref<StandardItemSlot>& slot, GDE_RewardType type, const StandardItem& item) {
    if (!slot) return;
    slot->InitRewardItem(type, item.GetScriptID(), item.GetLevel(), item.GetCount(), item.GetSerialID());
    // A rune is the one kind here that keeps its count visible.
    if (type != GDE_RewardType::Rune) slot->HideCount();
}

void TooltipUI_Item::SetData(const Ref<TooltipDataBase>& data) {
    const Shared<StandardItem> item = ItemOf(data);
    // Narrows the check made by InitData: a record of the right type still fails if its item has
    // none of the three scripts.
    isValidData =
        item && (item->GetMaterialItemScript() || item->GetJewelItemScript() || item->GetRuneItemScript());
    if (!isValidData) return;
    // The three groups are set on every fill, so the one used last time is switched off.
    Helper_UI::SetActive(materialContent, item->GetMaterialItemScript() != nullptr);
    Helper_UI::SetActive(jewelContent, item->GetJewelItemScript() != nullptr);
    Helper_UI::SetActive(runeContet, item->GetRuneItemScript() != nullptr);
    if (const auto& material = item->GetMaterialItemScript()) {
        ShowIn(materialItem, GDE_RewardType::Material, *item);
        Helper_UI::SetKey(itemName, material->InName);
        // The description key is derived from the name key: "ore" gives "ore_desc".
        Helper_UI::SetKey(_materialDesc, material->InName + "_desc");
    } else if (const auto& jewel = item->GetJewelItemScript()) {
        ShowIn(jewelItem, GDE_RewardType::Jewel, *item);
        Helper_UI::SetKey(itemName, jewel->InName);
        Helper_UI::SetKey(_jewelDesc, jewel->InName + "_desc");
        ItemAbilitySlotUI::SetJewelAbilities(_itemAbilityArr, *jewel);
    } else {
        // The check above leaves only a rune here, which is why ShowRune may dereference the rune
        // script without a test.
        ShowRune(*item);
    }
}

void TooltipUI_Item::ShowRune(const StandardItem& item) {
    constexpr float frameAboveText = 57;
    const GDS_ItemRune& row = *item.GetRuneItemScript();
    // Null for a rune that is not owned, such as one shown as a reward; the upgrade text and the
    // owner depend on it.
    const Shared<RuneItem> owned = item.GetRuneItem();
    ShowIn(runeitem, GDE_RewardType::Rune, item);
    Helper_UI::SetKey(itemName, row.InName);
    Helper_UI::Write(_runeDesc, GetUpgradeDesc(owned));
    Helper_UI::SetKey(runeOwner, owned ? GetActorName(row.ActorClassType) : "");

    const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindSkill(row.EquipSkillID);
    // The frame is switched before the early return, so a rune without a skill does not show the
    // frame of the previous one.
    Helper_UI::SetActive(_skillDescframe, skill != nullptr);
    if (!skill) return;
    if (runeTargetSkill) {
        runeTargetSkill->Init(0, skill, SlotType::Active, nullptr, true, nullptr, nullptr);
        runeTargetSkill->SetGray(false);
    }
    Helper_UI::Write(_skillDesc, ActorSkillData::GetSkillDesc(skill));
    // Measured after the text is written: a text 100 high gives a frame of 157.
    if (_skillDescframe) _skillDescframe->SetHeight(MeasureHeight(_skillDesc) + frameAboveText);
}

// Describes the passive skill at level 1 with the upgrade skill added at the level of the rune.
// Without an upgrade row the passive is described alone; without a rune, its script or the passive
// row the result is empty.
std::string TooltipUI_Item::GetUpgradeDesc(const Shared<RuneItem>& rune) {
    if (!rune || !rune->_script) return {};
    const DataRef<ProgramSkillScript> passive = GameDB::Instance()->FindSkill(rune->_script->PassiveSkillID);
    if (!passive) return {};
    const Shared<ActorSkillData> skill = MakeShared<ActorSkillData>(passive, 1);
    if (const DataRef<ProgramSkillScript> upgrade =
            GameDB::Instance()->FindSkill(rune->_script->UpgradeSkillID))
        skill->AddUpgradeSkill(MakeShared<ActorSkillData>(upgrade, rune->_level));
    return ActorSkillData::GetSkillDesc(skill, true);
}

std::string TooltipUI_Item::GetActorName(GDE_ActorClassType type) {
    switch (type) {
        case GDE_ActorClassType::Warrior: return "act_mark";
        case GDE_ActorClassType::Cleric: return "act_lion";
        case GDE_ActorClassType::Ranger: return "act_scarlet";
        default: return "";
    }
}
