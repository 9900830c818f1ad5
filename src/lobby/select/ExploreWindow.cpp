#include "lobby/select/ExploreWindow.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/select/CombatIconGroup.h"
#include "lobby/select/ExploreItemSlot.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ServerRecords.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/localize/TextWidgets.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ExploreWindow, MainWindow,
                   FIELDS(_chapterGroup, _explorerList, _bonusResetRemainedTime, _exploreSlotTxt, allrecvImg,
                          ableSprite, disableSprite, _helpList, _exploreSurrender, _exploreSurrenderDesc_1,
                          _exploreSurrenderDesc_2, _exploreExtendBtn, _exploreExtend, curSlotTxt,
                          extendSlotTxt, costTxt, _txtExtendButton, extendsBtnImg, extendsSprite,
                          purchaseSprite),
                   OPERATIONS(OnClickChapter, OnAllCompleteExplore, OnExplorerExtend, OnConfirmExtend,
                              OnClickExploreConfirm, OnClosePopUp))

Routine ExploreWindow::OnProcess_Open() {
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    ListenWhileOpen(CurrencyMgr::eventChangedCurrency, Bind<&ExploreWindow::notifyChangedDiamond>(this));
    ListenWhileOpen(AccountMgr::eventChangedExploreSlotCount,
                    Bind<&ExploreWindow::OnChangedExploreSlot>(this));
    ListenWhileOpen(AccountMgr::eventExploreStart, Bind<&ExploreWindow::OnUpdateExplore>(this));
    ListenWhileOpen(AccountMgr::eventRefreshExploreBonus, Bind<&ExploreWindow::OnUpdateExplore>(this));
    ListenWhileOpen(GameMgr::eventNewDay, Bind<&ExploreWindow::OnUpdateExplore>(this));
    ListenWhileOpen(SubWindow_Reward::eventClosed, Bind<&ExploreWindow::OnUpdateExplore>(this));
    ListenWhileOpen(ExploreItemSlot::eventExploreState, Bind<&ExploreWindow::OnExploreState>(this));
    ListenWhileOpen(UIMgr::eventClosedSubWindow, Bind<&ExploreWindow::OnCloseSubWindow>(this));
    ListenWhileOpen(NoticeMgr::eventOnAddNotice, Bind<&ExploreWindow::OnChangedNotice>(this));
    ListenWhileOpen(NoticeMgr::eventOnRemoveNotice, Bind<&ExploreWindow::OnChangedNotice>(this));
    _curSelectChapter = 1;
    ExploreSlotInfo();
    OnUpdateExplore();
    co_await NextFrame();
}

Routine ExploreWindow::OnProcess_Close() {
    AccountMgr::Instance()->allRevExplore = false;
    OnClosePopUp();
    co_await NextFrame();
}

// ---- Drawing ----

void ExploreWindow::OnUpdateExplore() {
    ExploreChapterInfo(_curSelectChapter);  // first: a card may find that its time is up
    if (_exploreSurrender->IsActiveSelf() && AccountMgr::Instance()->IsCompleteExplore(_curSelecExploreId))
        OnClosePopUp();  // it would still say that nothing comes back
    allrecvImg->SetSprite(AccountMgr::Instance()->GetComplteExplore() ? ableSprite : disableSprite);
    _chapterGroup->Init(CombatGroupType::exploration);
    _chapterGroup->MarkChapter(_curSelectChapter);
    _bonusResetRemainedTime->Init(static_cast<float>(ServerTime::Instance()->GetRemainedSecondToNextDay()));
}

void ExploreWindow::OnClickChapter(int32_t chapterid) {
    if (MapDataMgr::Instance()->IsClearChapter(chapterid)) ExploreChapterInfo(chapterid);
}

void ExploreWindow::ExploreChapterInfo(int32_t chapterID) {
    _curSelectChapter = chapterID;
    if (!MapDataMgr::Instance()->IsClearChapter(chapterID)) return;
    const DataRows<GDS_Explore> rows = GameDB::Instance()->FindExploreList(chapterID);
    for (size_t i = 0; i < _explorerList.size(); ++i) {
        Helper_UI::SetActive(_explorerList[i], i < rows.size());
        if (i < rows.size()) _explorerList[i]->InitSlot(rows[i]);
    }
}

void ExploreWindow::ExploreSlotInfo() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    Helper_UI::SetKey(_exploreSlotTxt, "ui_explore_slot_count",
                      {std::to_string(account->curExploreSlot()), std::to_string(account->maxExploreSlot())});
    Helper_UI::SetActive(_exploreExtendBtn, account->maxExploreSlot() != GameDB::MaxExploreSlot);
}

void ExploreWindow::OpenPopUp(const Ref<SceneObject>& popup) {
    popup->SetActive(true);
    GameMgr::PushEscapeFunc(Bind<&ExploreWindow::OnClosePopUp>(this));
}

void ExploreWindow::OnClosePopUp() {
    GameMgr::PopEscapeFunc(Bind<&ExploreWindow::OnClosePopUp>(this));
    Helper_UI::SetActive(_exploreExtend, false);
    Helper_UI::SetActive(_exploreSurrender, false);
}

// ---- Collecting and giving up ----

void ExploreWindow::OnExploreState(int32_t id, ExploreState state) {
    if (state == ExploreState::Complete && RefuseWhileWaiting()) return;
    _curSelecExploreId = id;
    OnClosePopUp();
    if (state == ExploreState::Complete) SendFinish(id, false);
    if (state != ExploreState::Surrender) return;
    const DataRef<GDS_Explore> row = GameDB::Instance()->GetExplore(id);
    Helper_UI::SetKey(_exploreSurrenderDesc_1, "ui_msg_explore_cancel",
                      {row ? Localized(row->InName) : std::string()});
    Helper_UI::SetKey(_exploreSurrenderDesc_2, "ui_msg_explore_cancel_warning");
    OpenPopUp(_exploreSurrender);
}

// One that came back while the question stood is collected, not thrown away.
void ExploreWindow::OnClickExploreConfirm() {
    if (RefuseWhileWaiting()) return;
    SendFinish(_curSelecExploreId, !AccountMgr::Instance()->IsCompleteExplore(_curSelecExploreId));
}

void ExploreWindow::OnAllCompleteExplore() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const Shared<ServerDefExplore> finished = account->GetComplteExplore();
    account->allRevExplore = static_cast<bool>(finished);
    if (finished) return SendFinish(finished->id, false);
    Tell("ui_msg_explore_none_correct");
}

void ExploreWindow::OnCloseSubWindow(SubWindowType type) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (!account->GetComplteExplore()) account->allRevExplore = false;
    if (!account->allRevExplore || (type != SubWindowType::reward && type != SubWindowType::exploreStart))
        return;
    // The question of a new start lies over the reward, and they close in either order.
    const Ref<UIMgr> windows = UIMgr::Instance();
    if (!windows->IsActiveSubWindow(SubWindowType::reward) &&
        !windows->IsActiveSubWindow(SubWindowType::exploreStart))
        OnAllCompleteExplore();
}

void ExploreWindow::SendFinish(int32_t id, bool givesUp) {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    AwaitReply(
        *this, [&] { network->SendExploreFinish(id, givesUp ? 1 : 0, 0); },
        Bind<&ExploreWindow::RecvExploreComplete>(this));
}

void ExploreWindow::RecvExploreComplete(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    OnClosePopUp();
    ExploreSlotInfo();
    OnUpdateExplore();
}

// ---- More slots ----

void ExploreWindow::OnExplorerExtend() {
    if (AccountMgr::Instance()->maxExploreSlot() == GameDB::MaxExploreSlot) return;
    InitExtendsSlot();
    OpenPopUp(_exploreExtend);
}

void ExploreWindow::InitExtendsSlot() {
    const int32_t slots = AccountMgr::Instance()->maxExploreSlot();
    const DataRef<GDS_ContentsCost> price = GameDB::Instance()->FindContentsCost(
        GDE_ContentsCostType::ExploreSlot, slots - GameDB::BaseExploreSlot + 1);
    if (!price) return;
    const int32_t held = CurrencyMgr::Instance()->GetCurrency(price->PriceType);
    _isEnougt = held >= price->Cost;
    Helper_UI::Write(curSlotTxt, std::to_string(slots));
    Helper_UI::Write(extendSlotTxt, std::to_string(slots + 1));
    Helper_UI::Write(costTxt, Helper_UI::GetCostText(held, price->Cost));
    extendsBtnImg->SetSprite(_isEnougt ? extendsSprite : purchaseSprite);
    Helper_UI::SetKey(_txtExtendButton, _isEnougt ? "ui_btn_inventory_expand" : "ui_btn_purchase");
}

void ExploreWindow::notifyChangedDiamond(GDE_PriceType priceType, int32_t) {
    if (priceType == GDE_PriceType::Gem) InitExtendsSlot();
}

void ExploreWindow::OnConfirmExtend() {
    if (!_isEnougt) return ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gem);
    if (RefuseWhileWaiting()) return;  // a second tap would pay a second time
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    AwaitReply(
        *this, [&] { network->SendExploreExtend(); }, Bind<&ExploreWindow::RecvExploreExtend>(this));
}

void ExploreWindow::RecvExploreExtend(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) OnClosePopUp();
}
