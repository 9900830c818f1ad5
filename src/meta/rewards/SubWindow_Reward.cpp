#include "meta/rewards/SubWindow_Reward.h"

#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/RewardTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/WidgetAnimator.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/RewardGroup.h"
#include "meta/rewards/Rewards.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_Reward, SubWindow,
                   FIELDS(missionTitle, missionDesc, unlockContentTitle, unlockContentDesc, exploreBigSucces,
                          _rewardGroup, _RewardItemName, _anim, _confirmButton, _confirmTxt, _cancelButton,
                          _delay),
                   OPERATIONS(OnClickClose))

void SubWindow_Reward::Show() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    if (const Ref<SubWindow> window = windows->GetSubWindowUI(SubWindowType::reward)) window->CloseWindowUI();
    windows->OpenSubWindow(SubWindowType::reward);
}

Routine SubWindow_Reward::OnProcess_Open() {
    Fill();
    isPlaying = true;
    co_await Reveal();
    co_await NextFrame();
}

Routine SubWindow_Reward::OnProcess_Close() {
    if (_RewardItemName) Helper_UI::SetActive(_RewardItemName->GetObject()->GetParent(), false);
    isPlaying = true;
    if (rewards && rewards->UnlockContent != GDE_ContentsType::None)
        ContentsUnlockChecker::eventChangedUnlockContent.Raise(false);
    rewards = nullptr;
    eventClosed.Raise();
    co_await NextFrame();
}

void SubWindow_Reward::OnEscapeProcess() {
    if (!isPlaying) SubWindow::OnEscapeProcess();
}

void SubWindow_Reward::Fill() {
    SetTexts("ui_mission_complete", "ui_msg_mission_complete");
    Helper_UI::SetActive(exploreBigSucces, false);
    rewards = std::exchange(*_paramReward, nullptr);
    if (!rewards) rewards = MissionMgr::Instance()->_latestRewards;
    if (_rewardGroup) {
        _rewardGroup->InitRewardsAnim(rewards);
        _rewardGroup->SetGrownUp();
        _rewardGroup->SetExploreRare();
    }
    IsRewardGetAnimLongType = IsBigSucces = false;
    Helper_UI::SetActive(_cancelButton, false);
    SetConfirm("ui_btn_confirm", Bind<&SubWindow::CloseWindow>(this));
    if (rewards && !rewards->_rewards.empty()) ShowOccasion();
    ShowItemName();
    ShowUnlockedContent();
    AddWaitingExp();
    Appear();
}

void SubWindow_Reward::RenewRewards() {
    if (!rewards || !_rewardGroup) return;
    _rewardGroup->InitRewards(rewards);
    _rewardGroup->SetGrownUp();
}

void SubWindow_Reward::ShowOccasion() {
    switch (rewards->popupType) {
        case RewardPopupType::Craft:
            if (!GameDB::Instance()->FindItem(rewards->_rewards.front()._rewardItemID)) return;
            IsRewardGetAnimLongType = true;
            return SetTexts("ui_msgbox_craft_complete", "ui_msg_craft_complete");
        case RewardPopupType::Disassamble:
            IsRewardGetAnimLongType = true;
            return SetTexts("ui_smithy_disassemble_complete", "ui_smithy_disassemble_complete_msg");
        case RewardPopupType::ShopGamble:
            IsRewardGetAnimLongType = true;
            return SetTexts("ui_mail_reward", "ui_touch_screen");
        case RewardPopupType::Mail: _delay = 0; return SetTexts("ui_mail_claim_title", "ui_mail_claim_desc");
        case RewardPopupType::Attendance:
            _delay = 0;
            return SetTexts("ui_attendance_claim_title", "ui_attendance_claim_desc");
        case RewardPopupType::PackageMaterial:
            // By its row: the player may have opened his last one.
            if (const DataRef<GDS_ItemMaterial> package =
                    GameDB::Instance()->FindMaterialItem(rewards->UsedItemID))
                SetTexts(package->InName, "ui_package_open_Desc", {Localized(package->InName)});
            return;
        case RewardPopupType::Explore: return ShowExplore();
        default: _delay = 0;
    }
}

void SubWindow_Reward::ShowExplore() {
    IsBigSucces = rewards->BigSucces;
    const DataRef<GDS_Explore> explore =
        GameDB::Instance()->GetExplore(AccountMgr::Instance()->selectExplore);
    SetTexts(IsBigSucces ? "ui_common_mission_success_2" : "ui_common_mission_success_1",
             "ui_msg_explore_complete", {explore ? Localized(explore->InName) : ""});
    Helper_UI::SetActive(exploreBigSucces, IsBigSucces);
    Helper_UI::SetKey(exploreBigSucces, "ui_msg_explore_get_bonus",
                      {FormatNumber((GameDB::ExploreBigWinRatioRewardCount - 1) * 100, "0.##")});
    Helper_UI::SetActive(_cancelButton, true);
    SetConfirm("ui_common_restart", Bind<&SubWindow_Reward::OpenExploreStart>(this));
}

void SubWindow_Reward::OpenExploreStart() { UIMgr::Instance()->OpenSubWindow(SubWindowType::exploreStart); }

void SubWindow_Reward::SetTexts(const std::string& title, const std::string& desc,
                                const std::vector<std::string>& params) {
    Helper_UI::SetKey(missionTitle, title);
    Helper_UI::SetKey(missionDesc, desc, params);
}

void SubWindow_Reward::SetConfirm(const std::string& key, const Callback<void()>& action) {
    Helper_UI::SetKey(_confirmTxt, key);
    if (!_confirmButton) return;
    _confirmButton->clicked = {};
    _confirmButton->clicked.Add(action);
}

void SubWindow_Reward::ShowItemName() {
    if (!_RewardItemName) return;
    Helper_UI::CommonRewardInfo single;
    if (rewards && rewards->_rewards.size() == 1)
        single =
            Helper_UI::GetRewardInfo(rewards->_rewards[0]._rewardType, rewards->_rewards[0]._rewardItemID);
    Helper_UI::SetActive(_RewardItemName->GetObject()->GetParent(), single.IsActive);
    if (single.IsActive)
        _RewardItemName->SetCustomText(
            LocalizeMgr::Instance()->GetItemColorLocalizeStr(single.InName, EnumText(single.itemGrade)));
}

void SubWindow_Reward::ShowUnlockedContent() {
    const bool hasUnlocked = rewards && rewards->UnlockContent != GDE_ContentsType::None;
    Helper_UI::SetActive(unlockContentTitle, hasUnlocked);
    Helper_UI::SetActive(unlockContentDesc, hasUnlocked);
    if (!hasUnlocked) return;
    const std::string content = EnumText(rewards->UnlockContent);
    Helper_UI::SetKey(unlockContentTitle, "ui_content_unlock_desc",
                      {"<color=#ffffff>" + Helper_MsgBox::GetContentsName(content) + "</color>"});
    Helper_UI::SetKey(unlockContentDesc, content + "_desc");
}

void SubWindow_Reward::AddWaitingExp() {
    AccountMgr::Instance()->ProcessDealyedExp();
    if (AccountMgr::Instance()->HasUnseenLevel())
        AutoPopupMgr::Instance()->InsertAutoPopup(0, SubWindowType::teamLevelUP);
}

void SubWindow_Reward::Appear() {
    const bool isGrand = IsRewardGetAnimLongType || IsBigSucces;
    _StartDelay = isGrand ? 0.95f : 0.25f;
    SoundMgr::Instance()->PlayUISound(isGrand ? UISoundType::Get_Item_1 : UISoundType::Get_Item_2);
    if (_anim)
        _anim->SetBool(IsRewardGetAnimLongType ? "RewardGet_long"
                       : IsBigSucces           ? "RewardGet_big"
                                               : "RewardGet_normal",
                       true);
}

Routine SubWindow_Reward::Reveal() {
    co_await WaitSeconds(_StartDelay);
    float rest = 0.6f;
    if (_rewardGroup) {
        const std::vector<Ref<RewardItemAnimation>> items = _rewardGroup->rewardAnimList;
        for (const Ref<RewardItemAnimation>& item : items) {
            if (_delay > 0) co_await WaitSeconds(_delay);
            if (item) Helper_UI::SetActive(item->animObj, true);
        }
        co_await NextFrame();
        rest += _delay * static_cast<float>(items.size());
    }
    co_await WaitSeconds(rest);
    isPlaying = false;
}
