#include "lobby/select/subWindow_ExploreStart.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(subWindow_ExploreStart, SubWindow,
                   FIELDS(_desc, _cost, _txtButton, btnImg, enableSprite, disableSprite),
                   OPERATIONS(OnConfirm))

Routine subWindow_ExploreStart::OnProcess_Open() {
    _curSelecExploreId = AccountMgr::Instance()->selectExplore;
    const DataRef<GDS_Explore> row = GameDB::Instance()->GetExplore(_curSelecExploreId);
    _costValue = row ? row->CostGold : 0;
    ShowQuestion();
    ListenWhileOpen(GameMgr::eventNewDay, Bind<&subWindow_ExploreStart::ShowQuestion>(this));
    UpdateCost(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold));
    co_await NextFrame();
}

Routine subWindow_ExploreStart::OnProcess_Close() { co_await NextFrame(); }

void subWindow_ExploreStart::ShowQuestion() {
    const DataRef<GDS_Explore> row = GameDB::Instance()->GetExplore(_curSelecExploreId);
    std::string question = Localized("ui_msg_explore_start", {row ? Localized(row->InName) : std::string()});
    if (AccountMgr::Instance()->IsBonusExplore(_curSelecExploreId))
        question +=
            "\n" + Localized("ui_msg_explore_bonus", {std::to_string(GameDB::ExploreBonusMapRatioBigWin)});
    Helper_UI::Write(_desc, question);
}

void subWindow_ExploreStart::UpdateCost(int32_t accountGold) {
    const bool isEnough = accountGold >= _costValue;
    Helper_UI::Write(_cost, Helper_UI::GetCostText(accountGold, _costValue));
    btnImg->SetSprite(isEnough ? enableSprite : disableSprite);
    Helper_UI::SetKey(_txtButton, isEnough ? "ui_btn_confirm" : "ui_btn_purchase");
}

void subWindow_ExploreStart::OnConfirm() {
    if (_curSelecExploreId == 0 || RefuseWhileWaiting()) return;
    if (CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold) < _costValue)
        return ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gold);
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    AwaitReply(
        *this, [&] { network->SendExploreStart(_curSelecExploreId, 1); },
        Bind<&subWindow_ExploreStart::RecvExploreStart>(this));
}

void subWindow_ExploreStart::RecvExploreStart(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    _curSelecExploreId = 0;
    StartRoutine(OnProcessExploreStart());
}

Routine subWindow_ExploreStart::OnProcessExploreStart() {
    co_await NextFrame();
    if (!AccountMgr::Instance()->allRevExplore) MessageBoxMgr::Instance()->ShowExploreStart();
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::reward);
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::exploreStart);
}
