#include "screens/items/smithy/SmithyCraftEnchantDetail.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/SmithyTables.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/EquipItem.h"
#include "roster/items/Helper_Item.h"
#include "rules/SmithyPrices.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftEnchantInfo.h"
#include "screens/items/smithy/SmithyCraftEnchantInven.h"
#include "screens/items/smithy/SmithyCraftEnchantSlot.h"
#include "screens/items/smithy/SmithyCraftEquipMaterial.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCraftEnchantDetail, Component,
                   FIELDS(_itemSlot, itemNmae, itemGrade, itemLv, _primarySlot, _AbilityList,
                          _selectAbilityList, _materialList, costText, enchantBtn, buttonImg, ableSprite,
                          disableSprite, enchantBtnText, enchantStartObj, enchantFinishObj, enchantSelectAnim,
                          enchantStartAnim, enchantFnishAnim, _infoWindow),
                   OPERATIONS(OnOpenEnchantInfo, infoClose))

using Detail = SmithyCraftEnchantDetail;

void SmithyCraftEnchantDetail::SetDetailEnchant(Shared<EquipItem> item, Ref<SmithyCraftEnchantInven> inven) {
    if (!item) return;
    CloseDetatil();
    _item = item;
    _inven = inven;
    _step = Step::Choose;
    GetObject()->SetActive(true);
    SetItemInfo();
    ShowPrice();
    ShowButton("ui_enchant_start", Bind<&Detail::OnEnchantStart>(this), false);
    ShowAbilities();
    Listen(SubWindow_Reward::eventClosed, Bind<&Detail::ShowPrice>(this));
    GameMgr::PushEscapeFunc(Bind<&Detail::OnEscapeProcess>(this));
}

void SmithyCraftEnchantDetail::CloseDetatil() {
    SendPick();
    infoClose();
    for (const Ref<SceneObject>& part : {GetObject(), enchantStartObj, enchantFinishObj, enchantSelectAnim,
                                         enchantStartAnim, enchantFnishAnim})
        Helper_UI::SetActive(part, false);
    GameMgr::PopEscapeFunc(Bind<&Detail::OnEscapeProcess>(this));
}

// Whoever has paid sees the offer before he leaves.
void SmithyCraftEnchantDetail::OnEscapeProcess() {
    if (!RefuseWhileWaiting()) CloseDetatil();
}

void SmithyCraftEnchantDetail::OnOpenEnchantInfo() { _infoWindow->OpenInfo(*_item); }

void SmithyCraftEnchantDetail::infoClose() { _infoWindow->CloseInfo(); }

bool SmithyCraftEnchantDetail::Shows(uint64_t serial) const {
    return IsActiveAndEnabled() && _item->_serialID == serial;
}

// ---- Drawing ----

void SmithyCraftEnchantDetail::SetItemInfo() {
    const std::string grade = EnumText(_item->_script->ItemGradeType);
    Helper_Smithy::ShowItem(_itemSlot, *_item);
    Helper_UI::Write(itemNmae, Helper_Item::ColoredName(*_item));
    Helper_UI::Write(itemGrade, LocalizeMgr::Instance()->GetItemColorLocalizeStr(grade, grade));
    std::string level = Localized("ui_common_level", {std::to_string(_item->CurLevel())});
    if (_item->GetExpBonus(0) != 0)
        level += " / " + std::to_string(_item->baseLevel() + GameDB::ItemExpertiseMaxLevel);
    Helper_UI::Write(itemLv, level);
}

void SmithyCraftEnchantDetail::ShowAbilities() {
    const auto lines = SmithyCraftEnchantSlot::ShowAbilities(_item, _primarySlot, _AbilityList);
    const int32_t fixedType = _item->_info->enchanttype;
    int32_t type = 0;
    for (const Ref<ItemAbilitySlotUI>& line : lines) {
        ++type;
        line->button->clicked.Clear();
        line->button->clicked.Add(Bind<&Detail::OnSelectAbility>(this, line, type));
        line->SetNonSelectImg(fixedType != 0);
        if (type == fixedType) OnSelectAbility(line, type);
    }
}

void SmithyCraftEnchantDetail::ShowPrice() {
    for (const Ref<SmithyCraftEquipMaterial>& cell : _materialList) Helper_UI::SetActive(cell, false);
    _script = GameDB::Instance()->FindItemEnchant(_item->_script->EnchantID);
    if (!_script) return Helper_UI::Write(costText, "");
    cost = SmithyPrices::NextEnchant(*_script, *_item);
    Helper_UI::Write(costText, std::to_string(cost));

    const std::pair<int32_t, int32_t> needs[] = {{_script->MaterialID1, _script->MaterialCount1},
                                                 {_script->MaterialID2, _script->MaterialCount2},
                                                 {_script->MaterialID3, _script->MaterialCount3}};
    isEnoughtMaterial = true;
    for (size_t i = 0; i < std::size(needs); ++i) {
        const auto [id, count] = needs[i];
        if (id == 0) continue;
        _materialList.at(i)->SetMaterialItem(id, count);
        isEnoughtMaterial = isEnoughtMaterial && _materialList[i]->isEnoughMaterial(count);
    }
    if (isStartSelect()) Helper_UI::SetSprite(buttonImg, isAbleEnchant() ? ableSprite : disableSprite);
}

void SmithyCraftEnchantDetail::ShowView(bool isOffer) {
    Helper_UI::SetActive(enchantStartObj, !isOffer);
    Helper_UI::SetActive(enchantFinishObj, isOffer);
}

// It is away while an answer is on its way: what it asks next, and costs, is then something new to see.
void SmithyCraftEnchantDetail::ShowButton(const char* key, const Callback<void()>& tap, bool isAble) {
    Helper_UI::SetActive(enchantBtn, true);
    enchantBtn->clicked.Clear();
    enchantBtn->clicked.Add(tap);
    Helper_UI::SetKey(enchantBtnText, key);
    Helper_UI::SetSprite(buttonImg, isAble ? ableSprite : disableSprite);
}

// ---- Choosing and paying ----

bool SmithyCraftEnchantDetail::isAbleEnchant() const {
    return _script && cost <= Helper_Smithy::Gold() && isEnoughtMaterial;
}

void SmithyCraftEnchantDetail::OnSelectAbility(const Ref<ItemAbilitySlotUI>& slot, int32_t enchatType) {
    const int32_t fixedType = _item->_info->enchanttype;
    if ((fixedType != 0 && fixedType != enchatType) || Helper_UI::IsActive(enchantStartAnim)) return;
    _enchantType = enchatType;
    _step = Step::Pay;
    Helper_UI::SetActive(_primarySlot->selectImg, _primarySlot == slot);
    for (const Ref<ItemAbilitySlotUI>& line : _AbilityList)
        Helper_UI::SetActive(line->selectImg, line == slot);
    Helper_UI::SetSprite(buttonImg, isAbleEnchant() ? ableSprite : disableSprite);
    Helper_UI::SetActive(enchantSelectAnim, true);
    ShowView(false);
}

void SmithyCraftEnchantDetail::OnEnchantStart() {
    if (RefuseWhileWaiting()) return;
    if (!isStartSelect() || !isAbleEnchant()) {
        Helper_Smithy::Refuse(!isStartSelect()               ? "ui_enchant_ability_select_error"
                              : !_script                     ? "ui_msg_equip_enchant_none"
                              : cost > Helper_Smithy::Gold() ? "ui_msg_enchant_lack_gold"
                                                             : "ui_msg_enchant_lack_material");
        return;
    }
    const bool isAsked = Helper_Smithy::Ask(
        [this] { QWNetworkMgr::Instance()->SenditemEnchantStart(_item->_serialID, _enchantType); },
        Bind<&Detail::RecvPacketEnchantStart>(this, _item->_serialID));
    Helper_UI::SetActive(enchantSelectAnim, !isAsked);
    Helper_UI::SetActive(enchantStartAnim, isAsked);
    Helper_UI::SetActive(enchantBtn, !isAsked);
}

void SmithyCraftEnchantDetail::RecvPacketEnchantStart(uint64_t serial, const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) {
        Helper_UI::SetActive(enchantStartAnim, false);
        return Helper_UI::SetActive(enchantBtn, true);
    }
    _inven->UpdateInventory();
    if (!IsActiveAndEnabled()) return;
    SetDetailEnchant(_item, _inven);  // the next price, and the ability that the piece is bound to now
    if (Shows(serial)) SetSelectAbilList();
}

// ---- The offer ----

void SmithyCraftEnchantDetail::SetSelectAbilList() {
    const std::vector<Shared<ServerDefAbility>>& offer = _item->GetSelectAbilList();
    if (offer.empty()) return;
    _step = Step::Pick;
    for (size_t i = 0; i < _selectAbilityList.size(); ++i) {
        const Ref<ItemAbilitySlotUI>& line = _selectAbilityList[i];
        Helper_UI::SetActive(line, i < offer.size());
        if (i >= offer.size()) continue;
        line->SetAbility(_item, static_cast<GDE_AbilityType>(offer[i]->type), _enchantType == 1, 0, true,
                         offer[i]->value, i == 0);
        line->button->clicked.Add(
            Bind<&Detail::OnConfirmSelectAbility>(this, line, static_cast<int32_t>(i) + 1));
    }
    ShowButton("ui_btn_choose_complete", Bind<&Detail::OnEnchantFinish>(this), false);
    Helper_UI::SetActive(enchantSelectAnim, false);
    Helper_UI::SetActive(enchantStartAnim, true);
    ShowView(true);
}

void SmithyCraftEnchantDetail::OnConfirmSelectAbility(const Ref<ItemAbilitySlotUI>& slot,
                                                      int32_t enchantIndex) {
    if (_confirmed) return;
    _step = Step::Keep;
    _curSelectEnchantIndex = enchantIndex;
    for (const Ref<ItemAbilitySlotUI>& line : _selectAbilityList)
        Helper_UI::SetActive(line->selectImg, line == slot);
    Helper_UI::SetSprite(buttonImg, ableSprite);
}

void SmithyCraftEnchantDetail::OnEnchantFinish() {
    if (_confirmed) return Log::DebugWarning("Enchant is not finished !!");
    if (RefuseWhileWaiting()) return;
    if (!isFinishSelect()) {
        Helper_Smithy::Refuse("ui_enchant_ability_select_error");
        return;
    }
    _confirmed = {_item->_serialID, _curSelectEnchantIndex};
    Helper_UI::SetActive(enchantStartAnim, false);
    Helper_UI::SetActive(enchantBtn, false);
    StartRoutine(OnFinishEnchat());
}

Routine SmithyCraftEnchantDetail::OnFinishEnchat() {
    enchantFnishAnim->SetActive(true);
    const Ref<WidgetAnimator> animator = enchantFnishAnim->GetComponent<WidgetAnimator>();
    const float finishTime = animator ? animator->GetFirstClipLength() : 0;
    co_await WaitSeconds(finishTime);
    SendPick();
}

// Also when the player leaves during the animation: what he confirmed is not thrown away.
void SmithyCraftEnchantDetail::SendPick() {
    const std::optional<Pick> pick = std::exchange(_confirmed, std::nullopt);
    if (!pick) return;
    enchantFnishAnim->SetActive(false);
    const bool isAsked = Helper_Smithy::Ask(
        [&] { QWNetworkMgr::Instance()->SenditemEnchantFinish(pick->serial, pick->index); },
        Bind<&Detail::RecvPacketEnchantFinish>(this, pick->serial));
    Helper_UI::SetActive(enchantBtn, !isAsked);
}

void SmithyCraftEnchantDetail::RecvPacketEnchantFinish(uint64_t serial, const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return Helper_UI::SetActive(enchantBtn, true);
    if (Shows(serial)) SetDetailEnchant(_item, _inven);
    _inven->UpdateInventory();
}
