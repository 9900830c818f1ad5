#include <functional>

#include "InterfaceWorld.h"
#include "Look.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "engine/assets/Resources.h"
#include "engine/scenefile/Template.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "support/SampleWorld.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/lists/ScrollContent.h"

namespace {

class Letter : public Component {
    DESCRIBED_COMPONENT
};
DESCRIBE_COMPONENT(Letter, Component, FIELDS())

class LetterList : public ScrollContent<Letter> {
    DESCRIBED_COMPONENT
};
DESCRIBE_COMPONENT(LetterList, ScrollContent<>, FIELDS())

class PicturesTest : public InterfaceWorld {
protected:
    PicturesTest() { OpenScreen(); }

    Ref<MessageBoxMgr> boxes = MessageBoxMgr::Instance();
};

TEST_F(PicturesTest, Boxes) {
    const std::string longText =
        "The road north is snowed in, and the caravan cannot wait. If you leave now, the heroes who are "
        "still on "
        "their expedition come back without their finds, and the smith begins his work anew.";
    boxes->ShowMessage_Default({}, "Leave the camp", "Do you want to end the game?",
                               MessageButtonType::OK_CANCEL);
    Look("box-default");
    pilot.Run("tap Cancel");
    boxes->ShowMessage_Default({}, "The gate is closed", longText, MessageButtonType::THIRD);
    Look("box-long");
    pilot.Run("tap Cancel");
    boxes->ShowMessage_Desc({}, "Expedition", longText, "Back in 3 hours and 20 minutes");
    Look("box-desc");
    pilot.Run("tap Ok/Yes");
    boxes->ShowMessage_DailyTicket({}, "Daily dungeon", "Buy a ticket for the gold mine?", "One ticket", 300,
                                   120, 2, false, {}, MessageButtonType::OK_CANCEL);
    Look("box-ticket");
    pilot.Run("tap OkCancel/No");
    const Shared<MaterialItem> books = MakeShared<MaterialItem>();
    books->_count = 12;
    MaterialItemMgr::Instance()->SetUseCount(7);
    boxes->ShowMessage_SliderMaterial({}, "Use materials", "How many books does the hero read?", books);
    Look("box-slider");
}

TEST_F(PicturesTest, IndicatorAndMessages) {
    const SampleWorld tables;
    windows->OnWaitingNetRecv();
    Testing::RunSeconds(0.6f);
    Look("wait");
    windows->OpenLoadingUI(false, 0);
    boxes->ShowPopup_SystemMsg("The hero has learned a new skill");
    Look("system-message");
    Testing::RunSeconds(3);
    boxes->ShowSectorPopUp("The drowned gate", 2);
    Testing::RunSeconds(0.5f);
    Look("sector-start");
    Testing::RunSeconds(3);
    boxes->ShowLearnSkillPopUp(5, nullptr);
    Look("learned-skill");
    Testing::RunSeconds(3);
    boxes->ShowExploreStart();
    Testing::RunSeconds(0.5f);
    Look("expedition-start");
    Testing::RunSeconds(3);
    pilot.Run("see no text \"The drowned gate\"");
}

TEST_F(PicturesTest, CommonPieces) {
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::Common, "", "templates", true);
    Look("common-pieces");
    const Ref<SceneObject> popup =
        Resources::Load<Template>("interface/Popup")->MakeCopy(Scenes::FindObject("Sheet"));
    popup->FindChild("Panel/Title")->GetComponent<Text>()->SetText("A sub-window");
    Look("popup");
}

TEST_F(PicturesTest, SampleWindow) {
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::Common, "", "mailbox-layout", true);
    Testing::RunFrames(2);
    const Ref<SceneObject> view = Scenes::FindObject("View");
    ASSERT_TRUE(view);
    const Ref<SceneObject> letter = view->FindChild("Letters/Letter");
    letter->AddComponent<Letter>();
    const Ref<LetterList> list = view->AddComponent<LetterList>();
    list->scrollRect = view->GetComponent<ScrollView>();
    list->itemPrefab = letter;
    list->itemMargin = {0, 0, 0, 10};
    list->PreInit();
    list->TryListUpdate(40);
    Look("window-mailbox");
}

}  // namespace
