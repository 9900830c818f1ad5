#include "InterfaceWorld.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "net/ActionCode.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/PopupUI.h"
#include "ui/windows/UIMgr.h"

namespace {

class BoxesTest : public InterfaceWorld {
protected:
    // Writes down what was answered.
    MessageBoxMgr::Answer Note(const std::string& name) {
        return Bind(boxes, [this, name](bool ok) { answers += name + (ok ? "+ " : "- "); });
    }
    std::string Take() { return std::exchange(answers, ""); }
    void PressBack() {
        Device::PressBack();
        Testing::RunFrames(2);
    }

    Ref<MessageBoxMgr> boxes = MessageBoxMgr::Instance();
    std::string answers;
};

TEST_F(BoxesTest, AskAndTakeTheAnswerFromTheirButtons) {
    const struct {
        MessageButtonType buttons;
        const char* tap;
        const char* answer;
    } cases[] = {{MessageButtonType::OK, "tap Ok/Yes", "a+ "},
                 {MessageButtonType::OK_CANCEL, "tap OkCancel/Yes", "a+ "},
                 {MessageButtonType::YES_NO, "tap OkCancel/No", "a- "},
                 {MessageButtonType::THIRD, "tap Three/Yes", "a+ "},
                 {MessageButtonType::THIRD, "tap Three/No", "a- "},
                 {MessageButtonType::THIRD, "tap Three/Other", "b+ "}};
    for (const bool isDownloaded : {false, true}) {  // the first boxes ship with the program
        *LoadTaskMgr::_isPassedDownloadBundle = isDownloaded;
        for (const auto& [buttons, tap, answer] : cases) {
            boxes->ShowMessage_Default(Note("a"), "Title", "Question", buttons, true, Note("b"));
            pilot.Run("see text Question");
            pilot.Run(tap);
            EXPECT_EQ(Take(), answer) << tap;
            pilot.Run("see no text Question");
        }
    }
}

TEST_F(BoxesTest, TheBuiltInBoxAsksPlainlyWhatTheOthersWouldShow) {
    *LoadTaskMgr::_isPassedDownloadBundle = false;
    boxes->ShowMessage_Desc(Note("a"), "Title", "Question", "more");
    pilot.Run("see text Question\ntap Ok/Yes");
    boxes->ShowMessage_DailyTicket(Note("b"), "Title", "Question", "more", 10, 20, 1, true, {},
                                   MessageButtonType::OK_CANCEL);
    pilot.Run("see text Question\ntap OkCancel/No");
    EXPECT_EQ(Take(), "a+ b- ");
}

TEST_F(BoxesTest, TheBackKeyAnswersTheNewestBoxUnlessThatMustBeAnswered) {
    boxes->ShowMessage_Default(Note("a"), "A", "first");
    boxes->ShowMessage_Desc(Note("b"), "B", "second", "more");
    pilot.Run("see text first\nsee text second\nsee text more");
    PressBack();
    PressBack();
    PressBack();
    EXPECT_EQ(Take(), "b- a- ");

    boxes->ShowMessage_Default(Note("a"), "A", "first");
    boxes->ShowMessage_Default(Note("b"), "B", "second", MessageButtonType::OK, false);
    PressBack();
    EXPECT_EQ(Take(), "");
    pilot.Run("tap Ok/Yes");  // of the one on top
    PressBack();
    EXPECT_EQ(Take(), "b+ a- ");

    // A lesson keeps the key from the windows before, beneath and after a box.
    GameMgr::PushEscapeFunc(Bind(boxes, [this] { answers += "window "; }));
    Hold lesson = GameMgr::HoldEscapeKey();
    boxes->ShowMessage_Default(Note("a"), "A", "first");
    boxes->ShowMessage_Default(Note("b"), "B", "second", MessageButtonType::OK, false);
    pilot.Run("tap Ok/Yes");
    PressBack();
    PressBack();
    EXPECT_EQ(Take(), "b+ a- ");
    lesson = nullptr;
    PressBack();
    EXPECT_EQ(Take(), "window ");
}

TEST_F(BoxesTest, AForcedRestartStopsTimeAsLongAsItsBoxIsThere) {
    const std::function<void(MessageBox&)> ends[] = {
        [](MessageBox& box) { box.OnClick_Ok(); },
        [](MessageBox& box) { DestroyNow(box.GetObject()); }};  // with its scene
    for (const auto& end : ends) {
        GameMgr::RestartGameForce("GameDB");
        EXPECT_EQ(Time::GetScale(), 0);
        end(*Scenes::FindComponent<MessageBox>());
        EXPECT_EQ(Time::GetScale(), 1);
    }
}

TEST_F(BoxesTest, AReusedBoxKnowsNothingOfTheLastQuestion) {
    const Ref<MessageBox> first =
        boxes->GetMessageBox(Bind(boxes, [this](bool, Shared<ActorData>) { answers += "hero "; }));
    first->SetResultFunction(Note("a"), Note("a"));
    first->GetObject()->SetActive(false);  // closed without an answer
    boxes->UnloadMsgBox(first->GetObject());
    const Ref<MessageBox> second = boxes->ShowMessage_Default(Note("b"), "B", "second");
    EXPECT_EQ(first, second);
    second->SetActorData(nullptr);
    second->OnClick_Ok();
    second->OnClick_Ok();
    EXPECT_EQ(Take(), "b+ ");
}

TEST_F(BoxesTest, GrowWithTheirTextBeforeTheyAreFirstShownAndShrinkAgain) {
    const auto height = [](const Ref<MessageBox>& box) {
        return box->GetObject()->FindChild("Default")->GetRect().GetHeight();
    };
    std::string lines;
    for (int i = 0; i < 12; ++i) lines += "One more line\n";
    const Ref<MessageBox> large = boxes->ShowMessage_Default({}, "A", lines);
    const float largeHeight = height(large);
    EXPECT_GT(largeHeight, 350);
    Testing::RunFrames(3);
    EXPECT_EQ(height(large), largeHeight);
    large->OnClick_Ok();
    EXPECT_EQ(height(boxes->ShowMessage_Default({}, "A", "short")), 290);
}

TEST_F(BoxesTest, TheCountOfMaterialsStaysWithinTheStack) {
    const Shared<MaterialItem> stack = MakeShared<MaterialItem>();
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    stack->_count = 5;
    materials->SetUseCount(9);
    boxes->ShowMessage_SliderMaterial(Note("a"), "Books", "How many?", stack);
    pilot.Run("see text 5");
    EXPECT_EQ(materials->GetUseCount(), 5);
    for (const auto& [press, count] : {std::pair("tap More", 5),
                                       {"tap Less", 4},
                                       {"tap Less", 3},
                                       {"tap More", 4},
                                       {"tap All", 5},
                                       {"tap _slider/Track", 3}}) {
        pilot.Run(press);
        EXPECT_EQ(materials->GetUseCount(), count) << press;
    }
    pilot.Run("tap OkCancel/Yes");
    EXPECT_EQ(Take(), "a+ ");
    stack->_count = 1;
    materials->SetUseCount(0);
    boxes->ShowMessage_SliderMaterial({}, "Books", "How many?", stack);
    EXPECT_EQ(materials->GetUseCount(), 1);
    pilot.Run("tap Less");
    EXPECT_EQ(materials->GetUseCount(), 0);
}

TEST_F(BoxesTest, HelpersAskByTheCodesOfActions) {
    EXPECT_FALSE(Helper_MsgBox::LocalizeDefault(Note("a"), "title", ""));
    Helper_MsgBox::ShowAsk(ActionCode::Common::QuitGame, Note("a"), false);
    PressBack();
    EXPECT_EQ(Take(), "");
    pilot.Run("tap OkCancel/No");
    EXPECT_EQ(Take(), "a- ");
    Helper_MsgBox::ShowAsk(ActionCode::Common::QuitGame, Note("b"), "Brynhild");
    pilot.Run("see text Brynhild");
}

TEST_F(BoxesTest, ABannerThatWasCutShortForgetsItsText) {
    boxes->ShowSectorPopUp("First", 1);
    const Ref<SceneObject> banner = UIMgr::Instance()->canvasTransform()->GetChildren().back();
    ObjectPoolMgr::Instance()->RemoveInstanceToDontDestroyCache(banner);
    boxes->ShowSectorPopUp("Second", 2);
    EXPECT_TRUE(banner->IsActiveSelf());
    pilot.Run("wait text Second 1\nsee no text First");
}

TEST_F(BoxesTest, ANewSystemMessageTakesThePlaceOfTheLastAndIsFullyThere) {
    boxes->ShowPopup_SystemMsg("First");
    pilot.Run("see text First\nrun 1.4");  // it is fading
    boxes->ShowPopup_SystemMsg("Second", 2);
    pilot.Run(R"(
        see no text First
        see text Second
        run 1.9
        see text Second
    )");
    for (const Ref<Graphic>& graphic : boxes->systemPopup->GetObject()->GetComponentsInChildren<Graphic>())
        EXPECT_EQ(graphic->GetRendererAlpha(), 1);
    pilot.Run("run 0.7\nsee no text Second");
    ChangeScene("Battle");
    ObjectPoolMgr::Instance()->Clear();
    boxes->ShowPopup_SystemMsg("Third");
    pilot.Run("see text Third");
}

}  // namespace
