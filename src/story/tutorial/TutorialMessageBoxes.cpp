/*
 * Fills the small boxes of the tutorial with localized texts and answers their buttons. Each Init
 * chooses the words and the buttons and calls the shared Show, which activates the object and
 * writes the labels; the handlers act and hide the box. The skip box hands the player's choice to
 * TutorialMgr, which plays the entry or ends it.
 */
#include "story/tutorial/TutorialMessageBoxes.h"

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardItem.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(TutorialMessageBox, Component,
                   FIELDS(titleText, descText, type_ok, type_ok_cancel, onlyOkBtnText, okBtnText,
                          cancelBtnText),
                   OPERATIONS(Hide))
DESCRIBE_COMPONENT(TutorialMessageBox_Skip, TutorialMessageBox, FIELDS(), OPERATIONS(OnPlayTutorial, OnSkip))
DESCRIBE_COMPONENT(TutorialMessageBox_Slot, TutorialMessageBox, FIELDS(rewardItem), OPERATIONS(OnClickOk))
DESCRIBE_COMPONENT(TutorialMessageBox_ImgIcon, TutorialMessageBox, FIELDS(shopItemImage),
                   OPERATIONS(OnClickOk))

namespace {

// Both the picture on offer and the test in OnClickOk use this id, so they cannot drift apart.
constexpr int32_t promotedHero = 3021;
constexpr int32_t giftItem = 2002;

}  // namespace

void TutorialMessageBox::Show(const std::string& title, const std::string& desc, MessageButtonType buttons,
                              const std::string& ok, const std::string& cancel) {
    GetObject()->SetActive(true);
    Helper_UI::Write(titleText, title);
    Helper_UI::Write(descText, desc);
    // Another button type keeps the title and text just written but leaves the buttons as the last
    // call set them.
    if (buttons != MessageButtonType::OK && buttons != MessageButtonType::OK_CANCEL) return;
    Helper_UI::SetActive(type_ok, buttons == MessageButtonType::OK);
    Helper_UI::SetActive(type_ok_cancel, buttons == MessageButtonType::OK_CANCEL);
    Helper_UI::Write(onlyOkBtnText, Localized("ui_btn_ok"));
    // Written even while the pair of buttons is hidden, which is why callers with a single button
    // pass empty labels.
    Helper_UI::Write(okBtnText, ok);
    Helper_UI::Write(cancelBtnText, cancel);
}

void TutorialMessageBox_Skip::Init(MessageButtonType buttonType) {
    // Needs a running entry. For entry 12 the key is ui_tutorial_12_title, which is put into words
    // before it goes into the description.
    const std::string lesson = FormatText("ui_tutorial_{0}_title", TutorialMgr::Instance()->curTutorialID());
    Show(Localized("msgbox_tutorial_process"), Localized("msgbox_tutorial_process_desc", {Localized(lesson)}),
         buttonType, Localized("msgbox_tutorial_process_btn_ok"),
         Localized("msgbox_tutorial_process_btn_jump"));
}

void TutorialMessageBox_Skip::OnPlayTutorial() {
    Hide();
    TutorialMgr::Instance()->TutorialTask_Start(true);
}

void TutorialMessageBox_Skip::OnSkip() {
    Hide();
    // False still completes the entry: its tasks are not played, but it counts as done.
    TutorialMgr::Instance()->TutorialTask_Start(false);
}

void TutorialMessageBox_Slot::Init(bool promote) {
    if (promote) {
        Show(Localized("actor_promote"), Localized("actor_promote_will_question"),
             MessageButtonType::OK_CANCEL, Localized("ui_btn_ok"), Localized("ui_btn_cancel"));
        if (rewardItem) rewardItem->SetRewardActor(promotedHero);
    } else {
        Show(Localized("ui_battlereward_acquire_list"),
             Localized("ui_mail_item", {Localized("item_actorsummon_normal"), "1"}), MessageButtonType::OK,
             {}, {});
        if (rewardItem) rewardItem->SetRewardItem(giftItem, 0, 0, false, GDE_RewardType::None, 0, false);
    }
}

void TutorialMessageBox_Slot::OnClickOk() {
    // The hero selected at the moment of the click decides, not the one drawn in the box. With
    // another hero, or none, the button merely closes the box.
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    if (hero && hero->actorID() == promotedHero) ActorDataMgr::Instance()->TryPromoteActor(hero);
    Hide();
}

void TutorialMessageBox_ImgIcon::Init(bool recharge) {
    // Kept for OnClickOk, which sends an update only for a box that was shown with false.
    _recharge = recharge;
    const std::string title = Localized("ui_scenario_stamina_recharge");
    const std::string amount = std::to_string(GameDB::StaminaRecharge);
    if (recharge)
        Show(title,
             Localized("ui_inapp_buy_desc", {FormatText("{0} {1}", amount, Localized("ui_reward_stamina"))}),
             MessageButtonType::OK, {}, {});
    else
        Show(title, Localized("ui_scenario_stamina_recharge_done", {amount}), MessageButtonType::OK_CANCEL,
             "0", Localized("ui_btn_cancel"));
    Helper_UI::SetSprite(shopItemImage,
                         IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Shop, "PurchaseStamina"));
}

void TutorialMessageBox_ImgIcon::OnClickOk() {
    // The id is read at the click and not when the box was shown, so the entry must still be the
    // running one.
    if (!_recharge) QWNetworkMgr::Instance()->SendTutorialUpdate(TutorialMgr::Instance()->curTutorialID());
    Hide();
}
