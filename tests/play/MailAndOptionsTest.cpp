#include "MetaRun.h"
#include "core/storage/Account.h"
#include "core/storage/Push.h"
#include "data/tables/MissionTables.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/Mailbox.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/mail/MailListData.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/options/OptionPopup_GameReset.h"
#include "net/account/PlayerData.h"
#include "net/packets/MissionPackets.h"

namespace {

using enum GDE_MailType;

struct MailTest : MetaRun {
    void OpenMailbox() { Menu("Mail", "MailBoxWindow"); }
    static int32_t Gems() { return CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem); }
};

struct OptionsTest : MetaRun {
    static void Fill(const std::string& path, const std::string& text) {
        const Ref<InputField> field = ScreenReader::FindObjects(path).at(0)->GetComponent<InputField>();
        field->BeginEditing();
        field->SetText(text);
        field->EndEditing();
    }
    static bool CanTap(const std::string& path) {
        return ScreenReader::FindObjects(path).at(0)->GetComponent<Button>()->IsInteractive();
    }
};

TEST_F(MailTest, TheDailyGiftIsShownOnceAndComesByMail) {
    Enter();
    Play("see no window AttendanceWindow");
    rules.SetNow(rules.Now() + day);
    ComeBack();
    Play("wait window SubWindow_Reward\nwait text \"waiting in your mail\"");
    EXPECT_EQ(TakeRewards(), "FreeGem 50");
    EXPECT_EQ(CountShown("clearAni"), 7u);
    Look("attendance");
    Play("tap btnAttendanceClose\nrun 0.5");
    EXPECT_EQ(Gems(), 1000);
    OpenMailbox();
    Play("tap \"Day 7\"\ntap btnReceive");
    EXPECT_EQ(TakeRewards(), "FreeGem 50");
    EXPECT_EQ(Gems(), 1050);
    ExpectTheSameAfterAnotherStart();
    Play("run 1\nsee no window AttendanceWindow");

    account().attendance->attendanceDay = 28;
    rules.SetNow(rules.Now() + day);
    Start();
    Play(R"(
        wait window AttendanceWindow 60
        run 0.5
        tap btnAttendanceClose
        see window AttendanceWindow
        back
        run 2
        see no window AttendanceWindow
        see no window SubWindow_Reward
    )");
    OpenMailbox();
    Play("see text \"Day 1\"\nsee no text \"Day 7\"");
    Errors();
}

TEST_F(MailTest, MailIsReadClaimedAndDeleted) {
    Enter();
    while (account().itemlist->size() < 100)
        Holdings(player(), rules).Give(GDE_RewardType::ItemEquip, 20101, 1);
    ComeBack();

    // The notices lead there, and lose a row.
    NoticeMgr::Instance()->AddNotice(NoticeType::UnlockDailyDungeon, 0, 0);
    Play("tap NoticeBell\nwait text \"A daily dungeon is open\"\nrun 0.3");
    Look("notices");
    const auto tapInRow = [&](const std::string& text, const std::string& button) {
        for (const Ref<SceneObject>& note : ScreenReader::FindObjects("Note"))
            if (note->GetComponent<Text>()->GetText() == text) note->GetParent()->name = "Wanted";
        Play("tap Wanted/" + button + "\nrun 0.3");
    };
    tapInRow("A daily dungeon is open.", "Drop");
    Play("see no text \"A daily dungeon is open\"");
    EXPECT_FALSE(HasNotice(NoticeType::UnlockDailyDungeon));
    tapInRow("There is new mail.", "Go");
    Play(R"(
        wait window MailBoxWindow
        wait text "A present"
        see no window SubWindow_Notice
    )");

    // The options' tabs are not this window's.
    Play(R"(
        open option
        run 0.3
        tap optionTap/Language
        back
        run 0.3
    )");
    Look("mailbox");

    Play(R"(
        tap "Welcome to Cinderhold"
        wait text "The gates are open"
        see no object btnUp
        see no object btnDelete
    )");
    Look("mail-notice");
    Play(R"(
        tap btnReceive
        tap btnDelete
        tap OK
        wait object _listWindow
        see no text Welcome
    )");

    Play(R"(
        tap btnRecvAll
        wait text 100/100
        run 0.5
        back
        run 0.5
        tap "A present"
        run 0.3
    )");
    Look("mail-present");
    Play(R"(
        tap btnReceive
        wait text 100/100
        tap Three/Other
        wait window InventoryWindow
    )");
    EXPECT_EQ(Requests<CS_MailRecv>().size() + Requests<CS_MailRecvAll>().size(), 1u);

    account().itemlist->pop_back();
    ComeBack();
    OpenMailbox();
    Play("tap \"A present\"\nrun 0.3");
    host->Order({.kind = GameHost::Trouble::CutsOff, .isCarriedOut = true});
    Play("tap btnReceive");
    EXPECT_EQ(TakeRewards(), "FreeGem 30, Gold 2000, ItemEquip 1");
    Errors();
    Play("see text \"You have no mail\"\nsee no object btnRecvAll");
    Look("mailbox-empty");
    EXPECT_EQ(account().diamond, 1030);
    EXPECT_EQ(account().itemlist->back()->level, account().level);
    EXPECT_FALSE(HasNotice(NoticeType::HaveMail));
    ExpectTheSameAfterAnotherStart();
    EXPECT_FALSE(HasNotice(NoticeType::HaveMail));
}

TEST_F(MailTest, ARewardIsShownBeforeTheGuideGoesOn) {
    Enter();
    OpenMailbox();
    const Shared<MissionData> step = MissionMgr::Instance()->_curGuideMission;
    const_cast<GDS_GuideMission&>(*step->GetGuideMissionScript()).MissionType = GDE_MissionType::CollectGold;
    Play("tap \"A present\"\nrun 0.3\ntap btnReceive");
    EXPECT_EQ(TakeRewards(), "FreeGem 30, Gold 2000, ItemEquip 1");
    Play("wait window SubWindow_GuideMissionClear");
}

TEST_F(MailTest, MailExpiresAndTheRestIsClaimedAtOnce) {
    Enter();
    player().mails->pop_back();
    Mailbox mailbox(player(), rules);
    for (int32_t i = 0; i < 3; ++i)
        mailbox.Send(Mail_Event_Push, {{GDE_RewardType::Gold, 0, 7}}).expireDate = rules.Now() + 30;
    mailbox.Send(Mail_Package, {{GDE_RewardType::ShopPackage, 1, 1}}, 41);
    mailbox.Send(Mail_DailyGem1, {{GDE_RewardType::PaidGem, 0, 10}});
    OpenMailbox();
    Look("mailbox-full");
    Play(R"(
        tap "A present"
        tap btnDown
        tap btnDown
        tap btnDown
        wait text "what you bought"
    )");
    Look("mail-package");
    Play("see no text Expires");  // what was paid for
    Play(R"(
        tap btnUp
        wait object _listWindow 130
        see no text "A present"
        see text "Daily gems"
    )");

    host->Order(GameHost::Refusal(500, "network_err_server"));
    Play(R"(
        tap btnRecvAll
        wait text "went wrong"
        tap OK
        run 0.5
        see text "Daily gems"
        tap btnRecvAll
    )");
    Errors();
    EXPECT_EQ(TakeRewards(), "PaidGem 210, Gold 10000, Material 3");
    Play("see no object btnRecvAll\nsee text Welcome");
    EXPECT_TRUE(HasNotice(NoticeType::HaveMail));

    // The gain list makes one of equal things only.
    for (const int32_t id : {20101, 20102, 20101})
        MailDataMgr::Instance()->AddGainData(MakeShared<MailListData>(
            MailListData{.eRewardType = GDE_RewardType::ItemEquip, .rewardID = id, .rewardCount = 1}));
    Play("open mailGain\nwait text \"× 2\"\nsee text \"× 1\"");
    Look("mail-gains");

    Play(R"(
        back
        tap Welcome
        tap btnReceive
        wait object btnDelete
    )");
    EXPECT_FALSE(HasNotice(NoticeType::HaveMail));  // what was read is not new
    ExpectTheSameAfterAnotherStart();
}

TEST_F(MailTest, TheMailboxBearsRefusedAndSlowReplies) {
    rules.SetNow(rules.Now() + 90);  // in the first minute of an hour no list is drawn again
    Enter();
    const auto openRefused = [&] {
        host->Order(GameHost::Refusal(500, "network_err_server"));
        Play("open mailbox\ntap OK\nrun 0.5");
        Errors();
    };
    openRefused();
    Play("see no object Mails/Mail\nback\nrun 1");
    EXPECT_TRUE(HasNotice(NoticeType::HaveMail));

    OpenMailbox();
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 300});
    Play("tap btnRecvAll\nback");
    EXPECT_EQ(TakeRewards(), "FreeGem 30, Gold 2000, ItemEquip 1");

    Play("wait no window SubWindow_MissionAlarm\nsee no window MailBoxWindow");
    openRefused();
    Play("see text Welcome\nsee no text \"A present\"");
    ExpectTheSameAfterAnotherStart();
}

TEST_F(OptionsTest, NameQuietHoursAndLanguageOutliveARestart) {
    Enter();
    Menu("Options", "SubWindow_Option");
    Look("options-game");
    Play("tap Notifications\nwait text \"22 : 00\"\nrun 0.3");
    Look("push-silent");
    EXPECT_FALSE(ScreenReader::FindTouchPoint(ScreenReader::FindObjects("_OptionPushTimer").at(0)).position);
    const Vector2 knob =
        *ScreenReader::FindTouchPoint(ScreenReader::FindObjects("Silence/Switch").at(0)).position;
    Play(FormatText(R"(
        tap {0:F0} {1:F0}
        tap _OptionPushTimer
        wait object Editor
    )",
                    knob.x + 34, knob.y));
    Fill("From/Hour", "21");
    Fill("From/Minute", "5");
    Fill("Until/Hour", "");
    Fill("Until/Minute", "75");
    Play("see text 05\nsee text 60");
    Look("push-editor");
    Play("tap Done\nsee text \"21 : 05\"\nsee text \"08 : 00\"");
    Look("push");
    Play("tap _OptionPushTimer\nwait object Editor\nback\nwait no object Editor");
    Play("tap Save\nwait no window subwindowPushOption");

    Play(R"(
        tap optionTap/Account
        wait text "User No : 1001"
        see text "Game Version 1.0.34"
    )");
    Look("options-account");
    Play("tap Rename\nwait text \"Your name is Brynhild\"\ntap toggle");
    Fill("inputNickName", "Brynhild");  // the name he has
    Play(R"(
        tap CheckName
        tap changeButton
        wait text "Your name is now Brynhild"
        tap OK
        run 0.5
        tap Rename
        wait text "Your name is Brynhild"
        tap toggle
    )");
    for (const auto& [name, why] : {std::pair{"", "enter a name"},
                                    {"A", "longer name"},
                                    {"Abcdefghijklmnopq", "A name needs 2 to 16"},
                                    {"A$b", "not allowed"}}) {
        Fill("inputNickName", name);
        Play(FormatText(R"(
            tap CheckName
            wait text "{0}"
            tap OK
            run 0.5
        )",
                        why));
        EXPECT_FALSE(CanTap("changeButton")) << name;
    }
    Fill("inputNickName", "Sigru");
    Play("tap CheckName");
    EXPECT_TRUE(CanTap("changeButton"));
    Fill("inputNickName", "Sigrun");
    EXPECT_FALSE(CanTap("changeButton"));
    Play("tap toggle\ntap CheckName");
    EXPECT_FALSE(CanTap("changeButton"));
    Play("tap toggle\nrun 0.3");
    Look("rename");
    Play(R"(
        tap changeButton
        wait text "Your name is now Sigrun"
        tap OK
        run 0.5
        see no text Brynhild
    )");

    Play("tap optionTap/Language\nwait text Deutsch\nsee no object Korean");
    Look("options-language");
    Play(R"(
        tap Deutsch
        wait text "now restarts"
        run 0.5
        back
        wait no scene scLobby
    )");
    EnterAgain();
    Errors();
    Play(R"(
        see text Sigrun
        open option
        wait text Optionen
        tap optionTap/Game
        see text Bildrate
    )");
    Look("options-german");
    ComeBack();
    Play(R"(
        open option
        wait text Optionen
        open pushoption
        wait text "21 : 05"
        see text "08 : 00"
    )");
    EXPECT_TRUE(DataStorage::Push::LoadAllPushAlram());
}

TEST_F(OptionsTest, TheNextAccountFindsNothingOfTheOneThatLoggedOut) {
    Enter();
    Holdings(player(), rules).missions().Count(GDE_MissionType::Kill, 100);
    Mailbox(player(), rules).Send(Mail_DailyGem1, {{GDE_RewardType::PaidGem, 0, 10}});
    ComeBack();
    Menu("Mail", "MailBoxWindow");
    Play("see text \"Daily gems\"");
    EXPECT_TRUE(HasNotice(NoticeType::AchieveClear));
    PlayerData::instance()->AddSeenCine(2001);
    Menu("Options", "SubWindow_Option");
    Play(R"(
        tap optionTap/Account
        tap btnLogout
        wait text "want to log out"
        tap Yes
        wait text "Social account" 60
    )");
    EXPECT_EQ(DataStorage::Account::LoadID(), "");
    Play(R"(
        tap "Social account"
        wait window CreateNickNameWindow 60
        tap Confirm
        see text "A name needs"
        type Gudrun
        enter
    )");
    EnterAgain();
    Menu("Mail", "MailBoxWindow");
    Play("see text Welcome\nsee no text \"Daily gems\"");
    EXPECT_EQ(MailDataMgr::Instance()->curMailListCount(), 2);
    EXPECT_FALSE(PlayerData::instance()->IsInSeenCine(2001));
    for (const NoticeType type :
         {NoticeType::MissionClear, NoticeType::WeeklyMissionClear, NoticeType::AchieveClear})
        EXPECT_FALSE(HasNotice(type));
    EXPECT_EQ(MissionMgr::Instance()->GetNumAchieveMissionComplete() +
                  MissionMgr::Instance()->GetNumDailyMissionComplete(),
              0);
    Errors();

    for (const int32_t id : {1, 2}) NoticeMgr::Instance()->AddNotice(NoticeType::AchieveClear, id, 0);
    NoticeMgr::Instance()->AddNotice(NoticeType::MissionClear, 3, 0);
    Play("open noticeWindow\nrun 0.5");
    const Vector2 cross = *ScreenReader::FindTouchPoint(ScreenReader::FindObjects("Drop").at(0)).position;
    for (size_t left = NoticeMgr::Instance()->_items.size(); left > 0; --left)
        Play(FormatText("tap {0:F0} {1:F0}\nrun 0.1", cross.x, cross.y));
    Play("see text \"There is nothing new\"");
    EXPECT_TRUE(NoticeMgr::Instance()->_items.empty());
    Look("notices-empty");
    Play("back");

    // What no button opens.
    Play("open option\ntap optionTap/Account\nrun 0.3");
    UIMgr::Instance()->canvasTransform()->GetComponentInChildren<OptionPopup_GameReset>(true)->OpenPopup();
    std::string code = ScreenReader::FindObjects("captchaText").at(0)->GetComponent<Text>()->GetText();
    EXPECT_FALSE(CanTap("acceptResetButton"));
    std::erase(code, ' ');
    Fill("captchaInputField", code);
    EXPECT_TRUE(CanTap("acceptResetButton"));
    Look("reset");
    Play("open devwindow\nwait text 1.01");
    Look("developer");
}

}  // namespace
