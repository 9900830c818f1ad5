#include "screens/items/equipment/UIEquipSlot.h"

#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/Time.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/display/UIEquipItem.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/Expertise.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(UIEquipSlot, Component,
                   FIELDS(_equipItem, _button, partsType, _emptyState, _emptyIcon, _plusIcon, equipExpObj,
                          _expValue, _expGauge, maxLvObj, levelUpObj, levelUpEffect, _transSpd))

void UIEquipSlot::SetItem(const Shared<EquipItem>& item, uint64_t actorId, GDE_ItemSlotType slotType, bool) {
    _item = item;
    _actorId = actorId;
    _slotType = slotType;
    _actor = ActorDataMgr::Instance()->FindActor(_actorId);
    const bool isFilled = item && _actor;
    Helper_UI::SetActive(equipExpObj, false);
    for (const Ref<SceneObject>& part : _emptyState) Helper_UI::SetActive(part, isFilled);
    Helper_UI::SetActive(_emptyIcon, !isFilled);
    Helper_UI::SetActive(_plusIcon,
                         !isFilled && EquipItemMgr::Instance()->isEquipAbleItem(_actor, _slotType));
    _equipItem->SetItem(isFilled ? item : nullptr, isFilled ? item->GetEquipJewel(1) : nullptr, true);
}

bool UIEquipSlot::isOpenSoket() const { return _item && _item->IsOpenJewelSocket(); }

bool UIEquipSlot::isMaxLevel() const { return _item && Expertise::Of(*_item).IsMax(); }

// ---- The gauge ----

float UIEquipSlot::ItemExpertise(int32_t& level, int32_t exp, bool isMax) {
    const Expertise expertise = Expertise::Of(*_item, exp);
    level = expertise.level;
    if (isMax) ShowGauge(1);
    return isMax ? 0 : expertise.fill;
}

void UIEquipSlot::SetExp(int32_t addExp, int32_t curExp, bool isMax) {
    _curProcess.Stop();
    Helper_UI::SetActive(equipExpObj, true);
    Helper_UI::SetActive(maxLvObj, isMax);
    Helper_UI::SetActive(levelUpObj, false);
    Helper_UI::SetActive(levelUpEffect, false);
    int32_t oldLevel = 0, newLevel = 0;
    const float start = ItemExpertise(oldLevel, curExp - addExp, isMax);
    const float goal = ItemExpertise(newLevel, curExp, isMax);
    if (!isMax && _expGauge) StartRoutine(_curProcess, OnProcessMotion(start, goal, oldLevel, newLevel));
}

Routine UIEquipSlot::OnProcessMotion(float start, float goal, int32_t oldLevel, int32_t newLevel) {
    if (oldLevel < newLevel) {
        ShowBonusLevel(oldLevel);
        co_await OnLevelUp(start);
        ShowBonusLevel(newLevel);
        Helper_UI::SetActive(levelUpObj, true);
        start = 0;
    }
    co_await MoveGauge(start, goal);
    if (newLevel != GameDB::ItemExpertiseMaxLevel) co_return;
    co_await NextFrame();
    Helper_UI::SetActive(maxLvObj, true);
}

Routine UIEquipSlot::OnLevelUp(float start) {
    co_await MoveGauge(start, 1);
    Helper_UI::SetActive(levelUpEffect, true);
}

Routine UIEquipSlot::MoveGauge(float start, float goal) {
    for (float factor = 0; factor < 1;) {
        factor = Math::Clamp01(factor + Time::DeltaTime() * _transSpd);
        ShowGauge(ExtendMath::EaseOutCirc(start, goal, factor));
        co_await NextFrame();
    }
}

void UIEquipSlot::ShowGauge(float fill) {
    if (_expGauge) _expGauge->SetFill(fill);
    Helper_UI::Write(_expValue, FormatText("{0:N0}%", fill * 100));
}

void UIEquipSlot::ShowBonusLevel(int32_t level) {
    Helper_UI::SetText(_equipItem->_standardSlot->_txtBonusLevel,
                       Localized("ui_common_level_up2", {std::to_string(level)}));
}
