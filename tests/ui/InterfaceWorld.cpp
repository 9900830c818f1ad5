#include "InterfaceWorld.h"

#include <map>

#include "PackedContent.h"
#include "assets/bundles/AssetBundlePath.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/windows/MainWindowScene.h"
#include "ui/windows/SubWindowScene.h"

DESCRIBE_COMPONENT(TestWindow, MainWindow, FIELDS(type))
DESCRIBE_COMPONENT(TestSubWindow, SubWindow, FIELDS(type, parent))

Routine TestWindow::OnProcess_Open() {
    ++openings;
    isOpened = false;
    co_await WaitSeconds(0.2f);
    isOpened = true;
}

Routine TestWindow::OnProcess_Close() {
    co_await NextFrame();
    ADD_FAILURE() << "a hidden window does nothing any more";
}

namespace {

using Files = std::map<std::string, std::string>;

// A scene that holds one window, with its name for a title and a button that leads on.
void AddWindow(Files& files, AssetBundleSceneType bundle, const std::string& scene, const std::string& title,
               const std::string& component) {
    files["bundles/" + AssetBundlePath::GetPath(bundle) + "/" + scene + ".scene"] =
        "Sheet [fill] Canvas\n  " + title + " [fill] " + component + "\n    Title Text(text=" + title + R"()
    Close : interface/Close
    Go : interface/Button [bottom 0 0 200 64] Button(clicked=UIControl_MainWindow.OpenMainWindow) UIControl_MainWindow(windowType=selectBattle)
)";
}

Files MakeFiles() {
    Files files;
    for (const WindowType type : {WindowType::adventure, WindowType::actorInfo, WindowType::shop,
                                  WindowType::mailbox, WindowType::inventory, WindowType::selectBattle})
        AddWindow(files, MainWindowScene::GetMainWindowBundleSceneType(type),
                  MainWindowScene::GetSceneName(type), EnumText(type),
                  "TestWindow(type=" + EnumText(type) + ")");
    for (const SubWindowType type : {SubWindowType::option, SubWindowType::reward, SubWindowType::mailGain,
                                     SubWindowType::SectorResult, SubWindowType::hideUI}) {
        const std::string parent = type == SubWindowType::mailGain ? " parent=mailbox)" : ")";
        AddWindow(files, SubWindowScene::GetSubWindowBundleSceneType(type),
                  SubWindowScene::GetSceneName(type), EnumText(type),
                  "TestSubWindow(type=" + EnumText(type) + parent);
    }
    AddWindow(files, AssetBundleSceneType::LobbyAlways, "windowMission", "Nothing",
              "");  // it has lost its window
    files["bundles/Scenes/Common/mailbox-layout.scene"] =
        engine::Files::ReadAnywhere("tests/ui/windowMailbox.scene").value();
    files["bundles/Scenes/Common/templates.scene"] =
        engine::Files::ReadAnywhere("tests/ui/Templates.scene").value();
    return files;
}

// Main scenes with nothing in them.
struct BareScenes : SceneSource {
    bool HasScene(std::string_view name) const override { return name == "Lobby" || name == "Battle"; }
    void BuildScene(std::string_view, Scene&) override {}
};

}  // namespace

InterfaceWorld::InterfaceWorld() {
    static const PackedContent content(MakeFiles(), {"resources", "texts", "bundles/UI"});
    static BareScenes bare;
    Scenes::RemoveSource(bare);
    Scenes::AddSource(bare);
    content.Use();
    *LoadTaskMgr::_isPassedDownloadBundle = true;
    LocalizeMgr::Instance()->Initialize();
    LocalizeMgr::Instance()->ChangeLocale(LanguageType::English, false, true);
    windows = UIMgr::Instance();
    windows->Initialize();
    GameMgr::Instance();
    Log::SetOutput(true);
    LoadTaskMgr::Instance()->IsLoading = true;  // else it goes on to the logo
    Testing::RunFrame();
    LoadTaskMgr::Instance()->IsLoading = false;
}

void InterfaceWorld::TearDown() {
    for (const LogRecorder::Line& line : log.lines)
        for (const char* file : {".object:", ".scene:"})
            if (line.text.find(file) != std::string::npos) ADD_FAILURE() << line.text;
}

void InterfaceWorld::ChangeScene(const std::string& name) {
    GameMgr::OnChangeScene_Begin();
    Scenes::Load(name);
    Testing::RunFrames(2);
    GameMgr::OnChangeScene_End();
}
