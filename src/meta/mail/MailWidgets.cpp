/*
 * A mail is drawn as a list row, as the open mail, or as a line among the claimed rewards. The
 * first two share ShowHead, which fills the common part and reports whether the mail's type has a
 * table row; the rest is filled only if it does. Both keep a shared pointer to the mail and read
 * it again on each refresh, so a change to the mail shows after the next one.
 */
#include "meta/mail/MailWidgets.h"

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/RewardTables.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/mail/MailBoxWindow.h"
#include "meta/mail/MailListData.h"
#include "meta/rewards/RewardGroup.h"
#include "meta/rewards/RewardItem.h"
#include "meta/rewards/Rewards.h"
#include "net/QWNetworkMgr.h"
#include "roster/items/Helper_Item.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/TextWidgets.h"

DESCRIBE_COMPONENT(MailHead, Component,
                   FIELDS(titleText, txtMailType, imgMailTypeBG, imgMailType, imgMailTabType, _remainedTime))
DESCRIBE_COMPONENT(MailboxListItem, MailHead, FIELDS(rewardItem), OPERATIONS(OnClick))
DESCRIBE_COMPONENT(MailDetailWindow, MailHead,
                   FIELDS(contentText, _groupReward, btnDown, btnUp, btnReceive, btnDelete))
DESCRIBE_COMPONENT(GainListItem, Component, FIELDS(rewardItem, descText))
DESCRIBE_COMPONENT(ScrollContent_MailboxListItem, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ScrollContent_GainListItem, ScrollContent<>, FIELDS())

namespace {

// Sprite names for one state of a mail; the three change together so that background, icon and tab
// match.
struct Look {
    const char* background;
    const char* icon;
    const char* tab;
};

constexpr Look rewardLook{"Mail_normal_bg", "icon_mail_receive", "Mail_normal_tab"};
constexpr Look unreadLook{"Mail_notice_bg", "icon_mail_notice", "Mail_notice_tab"};
constexpr Look readLook{"Mail_read_bg", "icon_mail_read", "Mail_read_tab"};

void Show(const Ref<Image>& image, const char* name) {
    Helper_UI::SetSprite(image, IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_ETC, name));
}

}  // namespace

uint64_t MailHead::GetMailID() const { return _mailData ? _mailData->mailID : 0; }

// Needs _mailData to be set. The remaining time is updated before the row is checked, so a mail of
// an unknown type still gets it.
bool MailHead::ShowHead() {
    const MailListData& mail = *_mailData;
    _remainedTime->SetFinishTime(mail.expireTime, false);
    Helper_UI::SetActive(_remainedTime, mail.expireTime != MailListData::never);
    if (!mail.Row()) return false;
    // param is consulted for notices only, because in other mails it does not tell whether they
    // were read.
    const Look& look = !mail.IsNotice() ? rewardLook : mail.param == 0 ? unreadLook : readLook;
    Show(imgMailTypeBG, look.background);
    Show(imgMailType, look.icon);
    Show(imgMailTabType, look.tab);
    // Their category has two names.
    txtMailType->SetText(Localized(mail.IsNotice() ? "Notice" : EnumText(mail.Row()->MailCategoryType)));
    titleText->SetText(mail.Title());
    return true;
}

// ---- A row ----

void MailboxListItem::Init(const Shared<MailListData>& mail) {
    if (!mail) return;
    _mailData = mail;
    if (ShowHead()) SetReward(mail);
}

void MailboxListItem::SetReward(const Shared<MailListData>& mail) {
    if (!rewardItem) return;
    // Cleared first, so a row that showed another mail does not keep its item when this one has no
    // rewards.
    rewardItem->Clear();
    const Shared<Rewards> set = mail->GetRewards();
    if (set->_rewards.empty()) return;
    const RewardInfo& first = set->_rewards.front();
    Helper_Item::SetReward(rewardItem, first._rewardType, first._rewardItemID, first._num, mail->isRead(), 0);
}

// The row has to sit somewhere below a MailBoxWindow.
void MailboxListItem::OnClick() { GetObject()->GetComponentInParents<MailBoxWindow>()->OnClickMail(this); }

// ---- The open mail ----

void MailDetailWindow::OnEnable() {
    Listen(MailBoxWindow::eventUpdateMail, Bind<&MailDetailWindow::OnUpdateMail>(this));
}

void MailDetailWindow::OpenWindow(const Shared<MailListData>& mail, bool before, bool next) {
    if (!mail) return CloseWindow();
    GetObject()->SetActive(true);
    _mailData = mail;
    OnUpdateMail();
    Helper_UI::SetActive(btnDown, before);
    Helper_UI::SetActive(btnUp, next);
}

void MailDetailWindow::CloseWindow() {
    for (const Ref<Text>& label : {titleText, contentText, txtMailType}) Helper_UI::Write(label, "");
    // Without a mail, GetMailID gives 0 and a late eventUpdateMail changes nothing here.
    _mailData = nullptr;
    GetObject()->SetActive(false);
}

void MailDetailWindow::OnUpdateMail() {
    if (!_mailData || !ShowHead()) return;
    const bool isRead = _mailData->IsNotice() && _mailData->param != 0;
    // Just one of the two buttons is on: a read notice can be deleted, anything else claimed or
    // marked as read.
    Helper_UI::SetActive(btnReceive, !isRead);
    Helper_UI::SetActive(btnDelete, isRead);
    if (const Ref<Text> label = btnReceive->GetComponentInChildren<Text>(true))
        label->SetText(Localized(_mailData->IsNotice() ? "ui_mail_btn_read" : "ui_mission_btn_claim"));
    contentText->SetText(_mailData->Body());
    SetReward(_mailData);
}

void MailDetailWindow::SetReward(const Shared<MailListData>& mail) {
    if (_groupReward) _groupReward->InitRewards(mail->GetRewards());
}

// ---- What a claim brought ----

void GainListItem::Init(const Shared<MailListData>& mail) {
    // Only the first reward slot is shown, the same one by which AddGainData compares mails.
    SetData(mail->eRewardType, mail->rewardID, mail->rewardCount);
}

void GainListItem::SetData(GDE_RewardType type, int32_t id, int32_t count) {
    rewardItem->Clear();
    Helper_Item::SetReward(rewardItem, type, id, count, false, 0);
    // With id 7 and count 300, the value is 7 for a type that IsRewardValueType accepts and 300
    // otherwise. Pieces and heroes must be accepted, since GetDescText looks them up by this
    // value.
    descText->SetText(GetDescText(type, QWNetworkMgr::IsRewardValueType(type) ? id : count, count));
}

std::string GainListItem::GetDescText(GDE_RewardType type, int32_t value, int32_t count) {
    // A missing row gives the plain word in place of a name, and the count is still shown.
    const auto countOf = [&](const char* key, const auto& row, const char* unknown) {
        return Localized(key, {row ? Localized(row->InName) : unknown, std::to_string(count)});
    };
    if (type == GDE_RewardType::ItemEquip)
        return countOf("ui_mail_item", GameDB::Instance()->FindItem(value), "Item");
    if (type == GDE_RewardType::Actor)
        return countOf("ui_mail_hero_card", GameDB::Instance()->FindActor(value), "Actor");
    return QWNetworkMgr::GetDescText(type, value);
}
