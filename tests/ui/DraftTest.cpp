#include <gtest/gtest.h>

#include "PackedContent.h"
#include "TestList.h"
#include "draft/WindowDraft.h"
#include "engine/Testing.h"
#include "engine/pilot/Pilot.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

class DraftedEntry : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Text> title;
};
DESCRIBE_COMPONENT(DraftedEntry, Component, FIELDS(title))

// With more parts than a screen holds.
class DraftedShop : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void OnClickBuy() { log += "buy "; }
    void OnChangedCheap(bool on) { log += on ? "cheap " : "all "; }
    void OnClickHelp() { log += "help "; }

    Ref<Text> title;
    Ref<Button> _BtnBuy;
    Ref<Toggle> cheapToggle;
    Ref<TestList> goods;
    std::array<Ref<DraftedEntry>, 60> offers;
    std::string log;

protected:
    WindowType GetWindowType() const override { return WindowType::shop; }
    void InitWindow() override { goods->SetItemCount(20); }
    Routine OnProcess_Open() override { co_return; }
    Routine OnProcess_Close() override { co_return; }
};
DESCRIBE_COMPONENT(DraftedShop, MainWindow, FIELDS(title, _BtnBuy, cheapToggle, goods, offers),
                   OPERATIONS(OnClickBuy, OnChangedCheap, OnClickHelp))

}  // namespace

TEST(DraftTest, ADraftedWindowOpensByItsTypeAndWorksAsItIs) {
    const TestWorld world;
    std::map<std::string, std::string> files;
    for (const auto& [name, text] : WindowDraft(DraftedShop::StaticType()).files)
        files["bundles/Scenes/Common/" + name] = text;
    EXPECT_EQ(files.size(), 3u);  // the window, its entry and the cell of its list
    const PackedContent packed(files, {"resources"});
    packed.Use();

    const LogRecorder log;
    Pilot pilot;
    pilot.Run(R"(
        open shop
        tap _BtnBuy
        tap cheapToggle
        tap OnClickHelp
    )");
    EXPECT_THROW(pilot.Run("open nothing"), PilotError);
    const Ref<DraftedShop> shop = RefCast<DraftedShop>(UIMgr::Instance()->GetWindowUI(WindowType::shop));
    EXPECT_EQ(shop->log, "buy cheap help ");
    EXPECT_TRUE(shop->closeBtn && shop->title && shop->offers.back()->title && shop->goods->GetInstance(0));
    for (const Ref<DraftedEntry>& offer : shop->offers) {
        const Vector3 corner =
            shop->GetTransform().InverseTransformPoint(offer->GetTransform().TransformPoint(
                {offer->GetRect().GetWidth(), -offer->GetRect().GetHeight(), 0}));
        EXPECT_TRUE(corner.x <= 640 && corner.y >= -360) << offer->GetName();
    }
    EXPECT_FALSE(log.Contains(".scene:") || log.Contains(".object:"));
}
