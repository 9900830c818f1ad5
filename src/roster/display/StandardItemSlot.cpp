/*
 * Draws one StandardItem with the widgets of a slot. Both ways in end in Init, which hides the
 * details first and then shows what the item calls for, so a slot can change from one kind of item
 * to another. The item comes from the shared pool and goes back when it is replaced or the slot is
 * destroyed. Init also hides the marks for new and better items, so callers set those afterwards.
 */
#include "roster/display/StandardItemSlot.h"

#include "assets/IconCacheMgr.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/display/JewelSocketUI.h"
#include "roster/display/StandardItem.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(StandardItemSlot, Component,
                   FIELDS(_refIconUISprites, _refRewardSprites, _gradeBG, _itemIcon, _rewardTypeIcon,
                          _labelBg, _objLevel, _txtLevel, _txtBonusLevel, _jewelSocket, _objCount, _txtCount,
                          _iconFrame, _markFirstReward, lockImg, _equipStateObj, _equipedObj, _levelMaxObj,
                          _markNew, _grownUpObj, _grownUpBtn))

void StandardItemSlot::InitRewardItem(GDE_RewardType type, int32_t itemid, int32_t level, int32_t count,
                                      uint64_t serverSerial) {
    if (!_item) _item = StandardItem::_pool().Load();
    // Init drops the picture only when it gets another item or none. Here the same pooled item is
    // filled anew, so the old picture has to go first.
    ClearItemIcon();
    _item->InitReward(type, itemid, level, count, serverSerial);
    Init(_item);
}

void StandardItemSlot::Init(Shared<StandardItem> item) {
    // Passing the held item again must skip the unload, or the pool would get back an item that is
    // still shown. Null enters even when the slot is empty already.
    if (item != _item || !item) {
        StandardItem::_pool().Unload(std::exchange(_item, item));
        ClearItemIcon();
    }
    // This comes before the check for an item, so that an emptied slot loses its count, level and
    // marks too.
    HideDetails();
    if (!_item) return;
    // SetGrownUp may have switched the tooltip off for the item shown before.
    Helper_UI::SetEnabled(tooltip(), true);
    if (_gradeBG) _gradeBG->SetSprite(IconCacheMgr::Instance()->LoadItemGrade(_item->GetGrade()));
    ShowIcon();
    // A slot shows a count or a level, not both: the two share _labelBg. A countable item never
    // reaches the equipment details in ShowLevel.
    if (_item->IsCountableItem())
        ShowCount();
    else if (_item->IsLevelItem())
        ShowLevel();
    SetNormaFrame(!IsPartOfWornSet());
    const Shared<EquipItem> owned = _item->GetEquipItem();
    Helper_UI::SetActive(lockImg, owned && owned->IsLock());
}

void StandardItemSlot::OnDestroy() { StandardItem::_pool().Unload(std::exchange(_item, nullptr)); }

void StandardItemSlot::HideDetails() {
    HideCount();
    for (const Ref<SceneObject>& part :
         {_objLevel, _equipStateObj, _equipedObj, _levelMaxObj, _markNew, _grownUpObj})
        Helper_UI::SetActive(part, false);
    Helper_UI::SetActive(_txtBonusLevel, false);
    Helper_UI::SetActive(_rewardTypeIcon, false);
    Helper_UI::SetActive(lockImg, false);
    if (_jewelSocket) _jewelSocket->Init(nullptr);
}

void StandardItemSlot::ShowIcon() {
    // The number of the reward type is the index of its sprite. For None the icon stays as
    // HideDetails left it.
    if (_item->GetRewardType() != GDE_RewardType::None && _refRewardSprites)
        Helper_UI::SetSprite(_rewardTypeIcon, _refRewardSprites->GetSprite(ToInt(_item->GetRewardType())));
    if (!_itemIcon) return;
    const std::string path = _item->GetIconPath();
    Helper_UI::SetActive(_itemIcon, !path.empty());
    if (path.empty()) return;
    // LoadImage is given only the path, so the type has to be on the widget before the call.
    _itemIcon->iconType = _item->GetAssetIconType();
    _itemIcon->LoadImage(path);
}

void StandardItemSlot::ShowCount() {
    const int32_t count = _item->GetCount();
    if (count == 0 && !_item->GetMaterialItemScript()) return;  // recipes show what is missing, too
    Helper_UI::SetActive(_objCount, true);
    Helper_UI::SetEnabled(_labelBg, true);
    Helper_UI::Write(_txtCount, std::to_string(count));
}

void StandardItemSlot::ShowLevel() {
    const int32_t bonus = _item->GetExpBonus();
    // The level shown includes the bonus: level 10 with a bonus of 2 reads as 12, and the second
    // text names the 2. A sum of 0 leaves the label hidden.
    if (const int32_t level = _item->GetLevel() + bonus; level != 0) {
        Helper_UI::SetActive(_objLevel, true);
        Helper_UI::SetEnabled(_labelBg, true);
        Helper_UI::Write(_txtLevel, Localized("ui_common_level", {std::to_string(level)}));
    }
    if (bonus >= 1)
        Helper_UI::SetText(_txtBonusLevel, Localized("ui_common_level_up2", {std::to_string(bonus)}));
    Helper_UI::SetActive(_equipStateObj, _item->IsEquiped());
    Helper_UI::SetActive(_equipedObj, _item->IsEquiped());
    if (_jewelSocket) _jewelSocket->Init(_item->GetEquipItem());
}

bool StandardItemSlot::IsPartOfWornSet() const {
    if (!_item->IsSetItem()) return false;
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(_item->GetOwner());
    // One worn piece of a set keeps the normal frame; a count of 2 or more brings the other. The
    // count is asked for the preset the hero uses now.
    return hero && EquipItemMgr::Instance()->SetItemCount(hero->actorSerialID(), hero->presetSlot) > 1;
}

// Nothing is drawn here; the item only keeps the values. Without an item they are dropped, so an
// Init call has to come first.
void StandardItemSlot::SetRandomLevel(int32_t plusLevel, int32_t minusLevel) {
    if (!_item) return;
    _item->_plusLevel = plusLevel;
    _item->_minusLevel = minusLevel;
}

int32_t StandardItemSlot::GetScriptID() const { return _item ? _item->GetScriptID() : 0; }

int32_t StandardItemSlot::Count() const { return _item ? _item->Count : 0; }

void StandardItemSlot::SetCount(int32_t count) {
    if (_item) _item->Count = count;
    Helper_UI::Write(_txtCount, std::to_string(count));
}

Ref<TooltipTargetUI> StandardItemSlot::tooltip() const { return GetComponent<TooltipTargetUI>(); }

// ---- Marks ----

void StandardItemSlot::ClearItemIcon() { Helper_UI::Unload_UIAssetIcon(_itemIcon); }

void StandardItemSlot::HideCount() {
    Helper_UI::SetActive(_objCount, false);
    Helper_UI::SetEnabled(_labelBg, false);
}

void StandardItemSlot::SetNewMark(bool on) { Helper_UI::SetActive(_markNew, on); }

void StandardItemSlot::SetGrownMark(bool on) { Helper_UI::SetActive(_grownUpObj, on); }

void StandardItemSlot::SetExploreBonusItem() {
    if (_gradeBG)
        _gradeBG->SetSprite(IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Item, "grade_bonus"));
}

void StandardItemSlot::SetNormaFrame(bool isNormal) {
    if (_iconFrame && _refIconUISprites) _iconFrame->SetSprite(_refIconUISprites->GetFrameSprite(!isNormal));
}

void StandardItemSlot::SetGrownUp() {
    if (!_grownUpObj || !_item || TutorialMgr::Instance()->IsPlayingFirstTutorial()) return;
    const Shared<EquipItem> owned = _item->GetEquipItem();
    if (!owned) return;
    // Equipment that has a wearer already is not offered for comparison.
    if (owned->IsOwner()) return SetGrownMark(false);
    // This call also fills the compare fields of the item, so it has to run before they are bound
    // to the button below.
    const bool isBetter = _item->IsGrownUpEquipItem();
    Helper_UI::SetEnabled(tooltip(), !isBetter);
    if (_grownUpBtn) {
        // The slot is reused, and without this a tap would also open the comparisons bound for
        // earlier items.
        _grownUpBtn->clicked.Clear();
        if (isBetter)
            _grownUpBtn->clicked.Add(Bind<&StandardItemSlot::OnOpenComapreItem>(
                this, owned, _item->_compareItem, _item->_compareActor, _item->_isCompare));
    }
    SetGrownMark(isBetter);
}

void StandardItemSlot::OnOpenComapreItem(const Shared<EquipItem>& rewardItem,
                                         const Shared<EquipItem>& comapreItem,
                                         const Shared<ActorData>& compareActor, bool isCompare) {
    const Shared<EquipItemMgr> equipment = EquipItemMgr::Instance();
    // The window gets no arguments when it opens. What it is to compare is left in the manager, so
    // these fields must be set before OpenHere.
    equipment->_rewarditem = rewardItem;
    equipment->_compareItem = comapreItem;
    equipment->_compareActor = compareActor;
    equipment->_isCompare = isCompare;
    UIMgr::Instance()->OpenHere(SubWindowType::compareItem);
}
