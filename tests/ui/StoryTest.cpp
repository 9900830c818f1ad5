#include "ItemWorld.h"
#include "Look.h"
#include "battle/flow/BattleDataMgr.h"
#include "core/storage/GameOption.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryTables.h"
#include "engine/ui/Text.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/sound/SoundMgr.h"
#include "story/PrintEffectWithTags.h"
#include "story/StoryMgr.h"
#include "story/Story_Dialog.h"
#include "ui/windows/UIMgr.h"

namespace {

struct StoryTest : ItemWorld {
    RoutineHandle Tell(int32_t id, bool canSkip = true, float delay = 0, int32_t chapter = 0) {
        return stories->StartRoutine(stories->LoadStoryDialog(GameDB::Instance()->GetStory(id),
                                                              GameDB::Instance()->FindBattleChapter(chapter),
                                                              nullptr, CineType::None, 0, canSkip, delay));
    }
    static GDS_Story& Row(int32_t id) { return const_cast<GDS_Story&>(*GameDB::Instance()->GetStory(id)); }
    std::string Shown() { return Read(stories->_curDialog); }

    Ref<StoryMgr> stories = StoryMgr::Instance();
};

TEST_F(StoryTest, AChapterIsNamedAndItsChainIsTypedRowByRow) {
    SoundMgr::Instance()->PlayBGM("BGM_Forest", true, 0, 0);
    Tell(111001, true, 0.4f, 1);
    EXPECT_FALSE(stories->EndDialog);
    pilot.Run("run 1\nsee text \"Chapter 1\"\nsee no text Skip");
    Look("story-chapter");
    pilot.Run("wait text \"The road\"\ntap nextBtn");
    EXPECT_EQ(Shown(), "The road ends here. The rest of the way is forest.|Mark|Skip");
    EXPECT_EQ(SoundMgr::Instance()->CurBGMPath(), "BGM_Lobby");
    pilot.Run("tap nextBtn\nwait text \"they say, and some\"\nsee no text behind");
    Look("story");
    pilot.Run(R"(
        run 2
        tap nextBtn
        run 2
        see text Scarlet
        tap nextBtn
    )");
    EXPECT_TRUE(stories->EndDialog && stories->_isLoadedDialog);
    pilot.Run("tap nextBtn\nrun 2\nsee no window Story_Dialog");
    EXPECT_EQ(SoundMgr::Instance()->CurBGMPath(), "BGM_Forest");
}

TEST_F(StoryTest, TheButtonsComeAfterThePortraits) {
    Tell(111001);
    pilot.Run(R"(
        run 0.1
        see text Mark
        see no object nextBtn
        see no text Skip
        run 0.5
        see object nextBtn
        see text Skip
    )");
}

TEST_F(StoryTest, ATapIntoTheFlashShowsTheLineThatItHeldBack) {
    Tell(2011);
    pilot.Run(R"(
        wait object nextBtn
        see no text "thousand years"
        tap nextBtn
        see text "kept this fire"
        run 2
        see text "kept this fire"
        tap nextBtn
        wait text "Let it go out"
    )");
}

TEST_F(StoryTest, AChaptersStoryComesOnceBeforeItsFirstMap) {
    const auto isTold = [&](int32_t mapID) {
        const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapID);
        BattleDataMgr::Instance()->SetBattleHandle(map, map->ParentID);
        const bool isDue = stories->PlayChapterIntro(map->ParentID);
        if (isDue)
            pilot.Run(R"(
                wait text "These walls"
                tap Skip
                run 2
                see no window Story_Dialog
            )");
        return isDue;
    };
    EXPECT_FALSE(isTold(5));
    EXPECT_FALSE(isTold(101));  // a chapter without one
    const_cast<GDS_BattleChapter&>(*GameDB::Instance()->FindBattleChapter(101)).IntermissionStoryID = 2001;
    EXPECT_TRUE(isTold(101));
    EXPECT_FALSE(isTold(101));
    EXPECT_FALSE(isTold(4));
    *DataStorage::GameOption::_Skip_seen_cinie = false;
    EXPECT_TRUE(isTold(4));
}

TEST_F(StoryTest, WhateverCannotBeShownHasEnded) {
    Row(1002).StoryType = GDE_StoryType::Cinematic;
    for (const int32_t id : {404, 1002}) {
        Tell(id);
        EXPECT_TRUE(stories->EndDialog);
    }
    // The caller goes on although the player is quicker than the first portrait.
    const RoutineHandle caller = Tell(111001);
    pilot.Run("run 2 frames");
    stories->_curDialog->NextStory();
    pilot.Run("run 3 frames\nsee no window Story_Dialog");
    EXPECT_TRUE(stories->EndDialog && !caller.IsRunning());

    Row(111001).NextStoryID = 404;
    Tell(111001, false);
    pilot.Run(R"(
        run 3
        see no text Skip
        tap nextBtn
        wait text "StoryID error ID 404"
        tap OK
        run 1
        tap Skip
    )");
    EXPECT_TRUE(stories->EndDialog);
}

TEST_F(StoryTest, AChainThatIsStillLeavingDoesNotTakeTheNextOneAlong) {
    Tell(111001, true, 0.4f);
    pilot.Run("tap Skip");
    Tell(2001);
    pilot.Run("run 3\nsee text \"These walls\"");
    EXPECT_TRUE(!stories->EndDialog && stories->_isLoadedDialog);
}

// Over one in a battle they would hold the clock, and with it the story.
TEST_F(StoryTest, TheOptionsMakeWayAndWaitForItsEnd) {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const auto isOpen = [&] {
        pilot.Run("run 1");
        return windows->IsOpenSubWindowList(SubWindowType::option);
    };
    windows->OpenSubWindow(SubWindowType::option);
    EXPECT_TRUE(isOpen());
    Tell(2001);
    EXPECT_FALSE(isOpen());
    windows->OpenSubWindow(SubWindowType::option);
    EXPECT_FALSE(isOpen());
    pilot.Run("tap Skip\nrun 1");
    windows->OpenSubWindow(SubWindowType::option);
    EXPECT_TRUE(isOpen());
}

TEST_F(StoryTest, NarrationUnderAVignetteThatLastsTwoRows) {
    Row(111001) = {.ID = 111001,
                   .StoryType = GDE_StoryType::Dialog,
                   .BG_Image = "dialog_ruins",
                   .DialogText2 = "story_111001",
                   .DialogEffectType = GDE_DialogEffectType::VignetteRed,
                   .NextStoryID = 1002};
    Row(1002).DialogEffectType = GDE_DialogEffectType::VignetteRed;
    const Ref<Custom_PostProcessingProfile> screen = UIMgr::Instance()->uiCustomPostprocessing();
    Tell(111001);
    pilot.Run("run 2");
    EXPECT_EQ(Shown(), "The road ends here. The rest of the way is forest.|Skip");
    Look("story-narration");
    const float full = screen->_vignette.intensity;
    pilot.Run("tap nextBtn\nrun 3 frames");
    EXPECT_TRUE(screen->IsActiveAndEnabled() && full > 0 && screen->_vignette.intensity == full);
    pilot.Run("tap Skip");
    EXPECT_FALSE(screen->IsActiveAndEnabled());
}

TEST_F(StoryTest, EveryTypedCharacterCarriesItsOwnTagsAtAnyFrameRate) {
    const Ref<Text> text = Place("Row")->GetComponentInChildren<Text>();
    const auto typist = text->GetObject()->AddComponent<PrintEffectWithTags>();
    const auto type = [&](const std::string& line, float frame, int32_t frames) {
        text->SetText("");
        typist->StopAllRoutines();
        typist->StartRoutine(typist->DialogTyping(text, {line, "never"}, 0.01f));
        while (frames-- > 0) Testing::RunFrame(frame);
        return text->GetText();
    };
    const std::pair<const char*, const char*> cases[] = {
        {"<color=red>a한</color>c", "<color=red>a</color><color=red>한</color>c"},
        {"<color=red><i><b>a</b>b</color>c",
         "<b><i><color=red>a</color></i></b><i><color=red>b</color></i><i>c</i>"},
        {"<size=9>a</size>", "a"},
        {"a<b", "a<b"},
        {"", ""}};
    for (const auto& [line, typed] : cases) EXPECT_EQ(type(line, 0.1f, 5), typed);
    EXPECT_EQ(type("한글", 0.001f, 2), "한");
    const std::string line(100, 'a');
    EXPECT_NEAR(type(line, 0.1f, 6).size(), type(line, 0.005f, 101).size(), 1);
}

}  // namespace
