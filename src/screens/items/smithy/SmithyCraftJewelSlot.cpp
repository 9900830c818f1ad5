#include "screens/items/smithy/SmithyCraftJewelSlot.h"

#include "data/GameDB.h"
#include "data/tables/SmithyTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/WidgetAnimator.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "roster/display/StandardItemSlot.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftJewelMaterial.h"
#include "screens/items/smithy/SmithyCraftJewelWindow.h"
#include "screens/items/smithy/SynthesisGoods.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(SmithyCraftJewelSlot, Component,
                   FIELDS(_window, _itemSlot, _itemName, _material1, buttonImg, enableSprite, disalbeSprite,
                          minusBg, plusBg, maxBg, _combineAnim, _emptyNote),
                   OPERATIONS(OnCraftCalculate, OnRequestCraft))

void SmithyCraftJewelSlot::SetCraftInfo(DataRef<GDS_ItemCraftMaterial> script) {
    if (!script) return;
    const auto result = SynthesisGoods::Find(script->ItemCraftType, script->ResultItemID);
    if (!result) return;
    _script = script;
    _multicraft = 0;
    if (result->type == GDE_RewardType::Jewel)
        _window->SetJewelAbility(GameDB::Instance()->FindJewelItem(script->ResultItemID));
    Helper_UI::SetActive(_emptyNote, false);
    Helper_UI::SetActive(_itemSlot, true);
    _itemSlot->InitRewardItem(result->type, script->ResultItemID, 0, 0, 0);
    _itemSlot->HideCount();
    Helper_UI::SetKey(_itemName, result->InName);
    _material1->SetMaterialItem(script->ItemCraftType, script->Material1, script->MaterialCount1,
                                script->MaxMultiCraft, script->Cost);
    SetButtonGray();
}

void SmithyCraftJewelSlot::RefreshData() {
    const int32_t chosen = _multicraft;
    SetCraftInfo(_script);
    SetCount(chosen);
}

void SmithyCraftJewelSlot::Release() {
    _script = nullptr;
    _multicraft = 0;
    Helper_UI::SetActive(_emptyNote, true);
    Helper_UI::SetActive(_itemSlot, false);
    Helper_UI::Write(_itemName, "");
    _material1->Release();
    SetButtonGray();
}

// ---- How many ----

void SmithyCraftJewelSlot::OnCraftCalculate(Calculate type) {
    switch (type) {
        case Calculate::Plus: return SetCount(_multicraft + 1);
        case Calculate::Minus: return SetCount(_multicraft - 1);
        case Calculate::Max: return SetCount(_material1->_ableMaxCraftCount);
        case Calculate::Refresh: return SetCount(0);
    }
}

void SmithyCraftJewelSlot::SetCount(int32_t count) {
    if (!_script) return;
    _multicraft = std::clamp(count, 0, _material1->_ableMaxCraftCount);
    _material1->SetMultiCraftCount(_multicraft);
    SetButtonGray();
}

void SmithyCraftJewelSlot::SetButtonGray() {
    const bool isMost = _multicraft == _material1->_ableMaxCraftCount;
    minusBg->SetGrayMaterial(_multicraft == 0);
    plusBg->SetGrayMaterial(isMost);
    maxBg->SetGrayMaterial(isMost);
    Helper_UI::SetSprite(buttonImg, WhyNot() == nullptr ? enableSprite : disalbeSprite);
}

const char* SmithyCraftJewelSlot::WhyNot() const {
    if (!_script) return "ui_msg_synthesis_no_item";
    if (!_material1->IsEnoughMaterial()) return "ui_msg_synthesis_lack_material";
    if (_multicraft == 0) return "ui_msg_synthesis_no_count";
    if (AccountMgr::Instance()->accountLevel < _script->ReqLevel) return "ui_smithy_craft_notice_msg";
    return _material1->isEnoughCost() ? nullptr : "ui_msg_synthesis_lack_gold";
}

// ---- Making it ----

void SmithyCraftJewelSlot::OnRequestCraft() {
    if (_confirmed || RefuseWhileWaiting()) return;
    if (const char* const reason = WhyNot()) {
        Helper_Smithy::Refuse(reason);
        return;
    }
    _confirmed = {_script->ID, _multicraft};
    StartRoutine(StartCombine());
}

Routine SmithyCraftJewelSlot::StartCombine() {
    Helper_UI::SetActive(_combineAnim, true);
    co_await WaitSeconds(_combineAnim->GetFirstClipLength());
    SendConfirmed();
}

void SmithyCraftJewelSlot::SendConfirmed() {
    const std::optional<Order> order = std::exchange(_confirmed, std::nullopt);
    if (!order) return;
    Helper_UI::SetActive(_combineAnim, false);
    Helper_Smithy::Ask(
        [&] { QWNetworkMgr::Instance()->SendItemCraftMaterialStart(order->craftid, order->count); },
        Bind<&SmithyCraftJewelSlot::RecvPacketStart>(this));
}

void SmithyCraftJewelSlot::RecvPacketStart(const ReplyOutcome& reply) {
    if (!reply.IsAccepted() || !IsActiveAndEnabled()) return;
    _multicraft = 0;
    _window->RefreshData();
}
