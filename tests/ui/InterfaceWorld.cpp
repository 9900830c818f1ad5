#include "InterfaceWorld.h"

#include <filesystem>
#include <stdlib.h>

#include "assets/AssetBundlePatch.h"
#include "assets/AssetBundlePath.h"
#include "assets/StreamingBundle.h"
#include "core/GameMgr.h"
#include "core/LoadTaskMgr.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include "pack/Packer.h"
#include "ui/MainWindowScene.h"
#include "ui/SubWindowScene.h"
#include "ui/localize/LocalizeMgr.h"

namespace fs = std::filesystem;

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

// Packed once for all tests.
class Bundles {
public:
    Bundles() {
        std::string name = fs::temp_directory_path() / "interface-XXXXXX";
        folder = mkdtemp(name.data());
        for (const char* each : {"config.json", "resources", "texts", "bundles/UI"})
            fs::copy(std::string("content/") + each, Place(each), fs::copy_options::recursive);
        for (const WindowType type : {WindowType::adventure, WindowType::actorInfo, WindowType::shop,
                                      WindowType::mailbox, WindowType::inventory, WindowType::selectBattle})
            Write(MainWindowScene::GetMainWindowBundleSceneType(type), MainWindowScene::GetSceneName(type),
                  "TestWindow(type=" + EnumText(type) + ")", EnumText(type));
        for (const SubWindowType type :
             {SubWindowType::option, SubWindowType::reward, SubWindowType::noticeWindow,
              SubWindowType::mailGain, SubWindowType::SectorResult, SubWindowType::hideUI})
            Write(SubWindowScene::GetSubWindowBundleSceneType(type), SubWindowScene::GetSceneName(type),
                  "TestSubWindow(type=" + EnumText(type) +
                      (type == SubWindowType::mailGain ? " parent=mailbox)" : ")"),
                  EnumText(type));
        fs::copy("content/bundles/Scenes/LobbyAlways/windowMailbox.scene",
                 Place("bundles/Scenes/Common/windowMailbox-layout.scene"));
        fs::copy("tests/ui/Templates.scene", Place("bundles/Scenes/Common/templates.scene"));
        // This one has lost its window.
        Write(AssetBundleSceneType::LobbyAlways, "windowMission", "", "Nothing");
        Packer(folder + "/content", folder + "/out").Run();
    }
    ~Bundles() { fs::remove_all(folder); }

    std::string Resources() const { return folder + "/out/resources.pak"; }
    std::string Release() const { return folder + "/out/server/" + Packer::releaseFolder; }

private:
    std::string Place(const std::string& file) const {
        const fs::path place = folder + "/content/" + file;
        fs::create_directories(place.parent_path());
        return place;
    }
    void Write(AssetBundleSceneType bundle, const std::string& scene, const std::string& component,
               const std::string& title) const {
        Files::WriteAnywhere(
            Place("bundles/" + AssetBundlePath::GetPath(bundle) + "/" + scene + ".scene"),
            "Sheet [fill] Canvas\n  " + title + " [fill] " + component + "\n    Title Text(text=" + title +
                ")\n    Close : interface/Close\n    Go : interface/Button [bottom 0 0 200 64] "
                "Button(clicked=UIControl_MainWindow.OpenMainWindow) "
                "UIControl_MainWindow(windowType=selectBattle)\n");
    }

    std::string folder;
};

// Main scenes with nothing in them.
struct BareScenes : SceneSource {
    bool HasScene(std::string_view name) const override { return name == "Lobby" || name == "Battle"; }
    void BuildScene(std::string_view, Scene&) override {}
};

std::string ReadPatchList(const std::string& release) {
    for (const fs::directory_entry& entry : fs::directory_iterator(release))
        if (entry.path().filename().native().starts_with("patch_list"))
            return Files::ReadAnywhere(entry.path()).value();
    return {};
}

}  // namespace

InterfaceWorld::InterfaceWorld() {
    static const Bundles bundles;
    static BareScenes bare;
    Scenes::RemoveSource(bare);
    Scenes::AddSource(bare);
    Device::Get().arguments = {"test", "--streamingAssets=" + bundles.Release()};
    Resources::SetRoot(bundles.Resources());
    AssetBundlePatch::LoadPatchData(ReadPatchList(bundles.Release()));
    for (const std::string& name : AssetBundlePatch::allBundleList())
        StreamingBundle::Handler::AddValidStreamingBundle(name);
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
