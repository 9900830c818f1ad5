/*
 * Shows the pieces of an item set, which of them a hero wears, and which set bonuses that brings.
 * SetItem first goes back to the view without a set, then has ShowMembers fill the slots and count
 * the worn pieces, and passes that count to ShowBonuses for the colours. Each CUISetItemSlot draws
 * a single piece.
 */
#include "roster/display/CUISetItemInfo.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(CUISetItemSlot, Component, FIELDS(setItemName, setEffectImage, SetOn, SetOff))
DESCRIBE_COMPONENT(CUISetItemInfo, Component,
                   FIELDS(_NoSetItemArea, _SetItemArea, _setItemInfoArea, _setItemDescArea, itemslotList,
                          set2Txt, set3Txt, _setNameTitle, _setName_1, _setItemDesc_1, _setItemDesc_2,
                          activeColor, grayColor),
                   OPERATIONS(OnSetItemInfo, OnSetItemDescription))

void CUISetItemSlot::SetItemSlot(const DataRef<ProgramItemScript>& item, bool isEquip, bool isSetEffect) {
    if (!item) return;
    _item = item;
    Helper_UI::SetKey(setItemName, item->InName);
    // The lit sprite needs both: the piece is worn and set effects are to be shown.
    if (setEffectImage) setEffectImage->SetSprite(isEquip && isSetEffect ? SetOn : SetOff);
}

void CUISetItemInfo::SetItem(const Shared<EquipItem>& item, uint64_t actorid, int32_t preset,
                             bool IsSetEffect) {
    // Resetting first means that an empty item, or one that is not of the Set grade, ends in the
    // view without a set.
    Release();
    if (!item || item->_script->ItemGradeType != GDE_ItemGradeType::Set) return;
    const int32_t worn = ShowMembers(item->_script->SetID, actorid, preset, IsSetEffect);
    // With set effects off the count goes in as 0, so every bonus is grey however many pieces are
    // worn.
    ShowBonuses(item->_script->SetID, IsSetEffect ? worn : 0);
    Helper_UI::SetActive(_NoSetItemArea, false);
    Helper_UI::SetActive(_SetItemArea, true);
}

void CUISetItemInfo::Release() {
    Helper_UI::SetActive(_NoSetItemArea, true);
    Helper_UI::SetActive(_SetItemArea, false);
    OnSetItemInfo();
}

void CUISetItemInfo::ShowAreas(bool members, bool bonuses) {
    Helper_UI::SetActive(_setItemInfoArea, members);
    Helper_UI::SetActive(_setItemDescArea, bonuses);
}

int32_t CUISetItemInfo::ShowMembers(int32_t setID, uint64_t actorid, int32_t preset, bool isSetEffect) {
    const DataRows<ProgramItemScript> members = GameDB::Instance()->FindItemSetList(setID);
    std::vector<Shared<EquipItem>> worn;
    // An actorid of 0 stands for no wearer: nothing is looked up and no piece counts as worn.
    if (actorid != 0) worn = EquipItemMgr::Instance()->GetEquipSetItemList(actorid, preset);
    for (size_t i = 0; i < itemslotList.size(); ++i)
        Helper_UI::SetActive(itemslotList[i], i < members.size());
    int32_t total = 0;
    for (size_t i = 0; i < members.size(); ++i) {
        // Worn items are matched by their script row, so any copy of the piece counts, whatever
        // its level or serial.
        const auto count =
            std::ranges::count(worn, members[i], [](const Shared<EquipItem>& item) { return item->_script; });
        // Counted before the slot check: with five members and four slots the fifth is not drawn
        // but still counts towards the bonuses.
        total += static_cast<int32_t>(count);
        if (i < itemslotList.size() && itemslotList[i])
            itemslotList[i]->SetItemSlot(members[i], count > 0, isSetEffect);
    }
    return total;
}

void CUISetItemInfo::ShowBonuses(int32_t setID, int32_t worn) {
    const DataRef<GDS_ItemEquipSet> found = GameDB::Instance()->GetItemEquipSet(setID);
    // An unknown set falls back to a default row, so the labels below are overwritten instead of
    // keeping the text of the previous set.
    const GDS_ItemEquipSet set = found ? *found : GDS_ItemEquipSet();
    // Writes one bonus line; a skill that is not found gives an empty description, but the colours
    // are still set.
    const auto show = [this](const Ref<Text>& label, const Ref<LocalizeString>& desc, int32_t skillID,
                             bool isActive) {
        const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindSkill(skillID);
        Helper_UI::Write(desc, skill ? ActorSkillData::GetSkillDesc(skill) : "");
        Helper_UI::SetColor(desc, isActive ? activeColor : grayColor);
        if (label) label->SetColor(isActive ? activeColor : grayColor);
    };
    Helper_UI::SetKey(_setNameTitle, set.InName);
    Helper_UI::SetKey(_setName_1, set.InName);
    // Two worn pieces light the set name and the first bonus, a third lights the second bonus as
    // well. With one piece everything stays grey.
    Helper_UI::SetColor(_setName_1, worn >= 2 ? activeColor : grayColor);
    show(set2Txt, _setItemDesc_1, set.SetSkillID1, worn >= 2);
    show(set3Txt, _setItemDesc_2, set.SetSkillID2, worn >= 3);
}
