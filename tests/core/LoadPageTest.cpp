#include <gtest/gtest.h>

#include "core/loading/LoadPage_BattleIntro.h"
#include "core/loading/LoadPage_Intro.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/assets/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace {

struct LoadPageTest : ::testing::Test {
    LoadPageTest() { EXPECT_TRUE(Resources::SetRoot("content/resources")); }

    template <class Page> Ref<Page> Make() {
        const Ref<SceneObject> object = SceneObject::CreateRectangle("Page");
        object->AddComponent<Canvas>();
        const Ref<Page> page = object->AddComponent<Page>();
        page->SetLoadPageEventFunc(Bind(page, [this] { log += "begin "; }),
                                   Bind(page, [this] { log += "end "; }));
        return page;
    }
    static Ref<SceneObject> AddTo(const Ref<LoadPage>& page) {
        return SceneObject::CreateRectangle("Widget", page->GetObject());
    }

    TestWorld world;
    std::string log;
};

struct PrologueTest : LoadPageTest {
    PrologueTest() {
        *LoadPage_BattleIntro::_mapDoneReady = true;  // a prologue before this one
        page = Make<LoadPage_BattleIntro>();
        page->imageTarget = AddTo(page)->AddComponent<Image>();
        page->_nextButton = AddTo(page);
        page->_skipButton = AddTo(page);
        for (int i = 0; i < 5; ++i) {
            page->_prologueTxts.push_back(AddTo(page));
            page->_prologueTxts.back()->SetActive(false);
        }
        EXPECT_TRUE(page->OpenLoadPage());
        Testing::RunSeconds(0.1f);
        page->CloseLoadPage();
    }
    // The texts that show, and N for the button that goes on.
    std::string Shown() const {
        std::string result;
        for (size_t i = 0; i < 5; ++i)
            if (page->_prologueTxts[i]->IsActive()) result += std::to_string(i);
        return page->_nextButton->IsActive() ? result + "N" : result;
    }

    Ref<LoadPage_BattleIntro> page;
};

}  // namespace

TEST_F(LoadPageTest, TheIntroPageFadesInRealTime) {
    const Ref<LoadPage_Intro> page = Make<LoadPage_Intro>();
    page->canvasGroup = page->GetObject()->AddComponent<CanvasGroup>();
    page->progressText = AddTo(page)->AddComponent<Text>();
    Time::SetScale(0);
    EXPECT_TRUE(page->OpenLoadPage());
    Testing::RunSeconds(0.25f);
    EXPECT_NEAR(page->canvasGroup->GetAlpha(), 0.5f, 0.1f);
    EXPECT_EQ(log, "");
    Testing::RunSeconds(0.35f);
    EXPECT_EQ(log, "begin ");
    page->CloseLoadPage();
    Testing::RunSeconds(0.6f);
    EXPECT_EQ(log, "begin end ");

    page->SetProgress(0.999f);
    EXPECT_EQ(page->progressText->GetText(), "99%");
    page->transTime = 0;
    page->OpenLoadPage();
    page->CloseLoadPage();
    EXPECT_EQ(log, "begin end begin end ");
}

TEST_F(PrologueTest, ItsTextsComeOneByOneAndLeaveInPairs) {
    Testing::RunSeconds(3);
    EXPECT_EQ(Shown(), "");  // the battle is not ready
    *LoadPage_BattleIntro::_mapDoneReady = true;
    Testing::RunSeconds(0.5f);
    for (const char* shown : {"0", "01", "2", "23", "4", "4N", "4N"}) {
        EXPECT_EQ(Shown(), shown);
        Testing::RunSeconds(1.01f);
    }
    EXPECT_EQ(log, "begin ");
    page->OnClickNext();
    Testing::RunSeconds(0.1f);
    EXPECT_EQ(log, "begin end ");
}

TEST_F(PrologueTest, SkippingAsksFirst) {
    *LoadPage_BattleIntro::_mapDoneReady = true;
    Testing::RunSeconds(0.5f);
    page->OnClickSkip();
    Testing::RunSeconds(5);
    EXPECT_EQ(Shown(), "0");  // it waits for the answer
    page->SkipConfrim(false);
    Testing::RunSeconds(0.5f);
    EXPECT_EQ(Shown(), "01");
    page->OnClickSkip();
    page->SkipConfrim(true);
    Testing::RunSeconds(0.1f);
    EXPECT_EQ(log, "begin end ");
}
