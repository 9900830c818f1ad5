/*
 * Runs the start as one coroutine whose steps are awaited in a fixed order, from the managers and
 * the version check over the bundles to the login scene. A step that cannot go on shows a box or
 * asks for a restart, then stays in WaitForEnd, so that nothing behind it runs. Trouble with the
 * downloads comes in from the side: WWWDownloadMgr calls listeners of this task, which open a box
 * and hand the player's answer back or end the game.
 */
#include "core/loading/LoadTask_GameInitialize.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "assets/PackagePathMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/BundleStorageHandler.h"
#include "assets/bundles/StreamingBundle.h"
#include "assets/patch/WWWDownloadMgr.h"
#include "core/BuildInfo.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/loading/SceneNameConst.h"
#include "core/managers/GameMgr.h"
#include "core/managers/SystemInitializeObject.h"
#include "core/util/Helper_Device.h"
#include "core/util/TaviUtil.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/world/SceneObject.h"
#include "net/GameServer.h"
#include "net/QWNetworkMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/platform/QWLogger.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeKeyMgr.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

void ShowBox(const Callback<void(bool)>& answer, const std::string& title, const std::string& text) {
    MessageBoxMgr::Instance()->ShowMessage_Default(answer, title, text, MessageButtonType::OK, false);
}

const auto forceQuit = [] { return Bind<&GameMgr::MsgBoxNotify_ForceQuitGame>(); };

}  // namespace

Routine LoadTask_GameInitialize::OnProcess() {
    *LoadTaskMgr::_isPassedDownloadBundle = false;  // a restart may find that the boxes have changed
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::Init);
    co_await Init_IndispensableManager();

    LoadTaskMgr::Instance()->SetCopyright();
    // On before the configuration, the patch list and the bundles are fetched, and off only after
    // DownloadBundles, so that an error in between finds its handler.
    ListenToDownloads(true);
    GameServer::InitDefaultAuthServer();
    co_await WWWDownloadMgr::Instance()->Init_Config();
    co_await Check_Version();
    co_await WWWDownloadMgr::Instance()->Init_PatchList();
    co_await BundleStorageHandler::DeleteUnusedBundles();

    // The maximum of 0 means that this step ends with SetProgress(0) and takes no share of the
    // bar.
    co_await Init_PlatformSDK(0);
    co_await NextFrame();
    Init_CheckAbleDevice();

    SetDescriptionOr("ui_initialize_load_game_data", "load game data");
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::PatchStart);
    co_await StreamingBundle::Handler::Init();
    co_await DownloadBundles();
    ListenToDownloads(false);
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::PatchAfter);
    co_await WaitProgress(1, 0.1f);
    co_await NextFrame();

    // Takes back what DownloadBundles switched on; the bar stays visible through the short wait
    // above.
    LoadTaskMgr::Instance()->SetActiveDownloadBar(false);
    SetDescription({});
    co_await NextFrame();
    co_await Init_System();
    co_await Init_LoadLoginScene();
    OnTaskDone();
}

// Never returns: the awaiting step stays suspended here while frames go on, so that the box can
// still be answered.
Routine LoadTask_GameInitialize::WaitForEnd() {
    while (true) co_await NextFrame();
}

// An empty lookup result counts as a missing text, and the plain English one is shown instead.
void LoadTask_GameInitialize::SetDescriptionOr(const std::string& key, const std::string& otherwise) {
    const std::string text = Localized(key);
    SetDescription(text.empty() ? otherwise : text);
}

// ---- Steps ----

Routine LoadTask_GameInitialize::Init_IndispensableManager() {
    // The chain stops at the first failure: without localisation the asset manager is not even
    // tried, and one name at most is reported.
    std::string failed;
    if (!LocalizeKeyMgr::Instance()->Initialize() || !LocalizeMgr::Instance()->Initialize())
        failed = "Localize manager initialize";
    else if (!AssetBundleMgr::Instance()->Initialize())
        failed = "Asset manager initialize";
    if (failed.empty()) co_return;
    // Title and text are plain strings because localisation may be the very thing that failed.
    ShowBox(forceQuit(), "Error", failed);
    co_await WaitForEnd();
}

// The server says which versions of the game it still serves.
Routine LoadTask_GameInitialize::Check_Version() {
    constexpr float maxwait = 8;
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    network->Initialize();
    network->ResetServerAddress();
    network->SendVersionCheck(std::to_string(RunTime::STORE_VERSION_CODE_AOS));

    float curwait = 0;
    // The flag is set from outside this coroutine, so it is polled once a frame. Only frames with
    // m_ReconnectStatus at 0 count towards the limit: after 5 seconds of waiting and 20 with
    // another status, a little more than 3 seconds still remain before the restart.
    while (!*ServerConfig::_hasMinClientVersion) {
        const bool isPlayerAsked = network->m_ReconnectStatus != 0;
        if (!isPlayerAsked) curwait += Time::DeltaTime();
        if (curwait > maxwait) {
            GameMgr::RestartGameForce(Localized("msgbox_check_the_network_state"));
            // Without this wait the comparison below would run although no minimum has arrived.
            co_await WaitForEnd();
        }
        co_await NextFrame();
    }
    // An equal version passes: with a minimum of 120, version 120 goes on and 119 gets the update
    // box.
    if (*ServerConfig::_minClientVersion > RunTime::STORE_VERSION_CODE_AOS) {
        OnNeedUpgradeGameVersion();
        co_await WaitForEnd();
    }
}

Routine LoadTask_GameInitialize::Init_PlatformSDK(float maxProgress) {
    if (PlatformSDKMgr::usePlatform) {
        const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
        platform->Initialize();
        platform->Call_InitializePlatformSDK();
        // Only the running state is waited out. Which state follows is not looked at here, and the
        // start goes on with it.
        while (platform->curState() == PlatformState::Initialize_Ing) {
            IncreaseProgress(maxProgress, 0.01f);
            co_await NextFrame();
        }
    }
    // Reached with and without the platform, so the bar stands at the same value either way.
    SetProgress(maxProgress);
}

void LoadTask_GameInitialize::Init_CheckAbleDevice() {
    SetDescriptionOr("ui_initialize_check_device", "check device");
    std::string deviceName;
    // Called for its log lines; neither the result nor the name is used, so the check cannot stop
    // the start.
    IsExcludeDevice(deviceName);
}

Routine LoadTask_GameInitialize::DownloadBundles() {
    const Ref<WWWDownloadMgr> downloads = WWWDownloadMgr::Instance();
    // The manager gets a way to open the question, and its own callback travels through the box,
    // so the answer returns to it. The bar appears only after this step is over.
    co_await downloads->AskBundleDownloadMsgBox(
        Bind<&LoadTask_GameInitialize::OpenMsgBox_ContinueDownload>(this));
    LoadTaskMgr::Instance()->SetActiveDownloadBar(true);
    // The same callback value serves Add and Remove. The event is static, so a listener left on it
    // would stay there after this task.
    const auto listener = Bind<&LoadTask_GameInitialize::OnDownloadProgress>(this);
    WWWDownloadMgr::notifyCurrentProgress.Add(listener);
    co_await downloads->DownloadBundles();
    WWWDownloadMgr::notifyCurrentProgress.Remove(listener);
}

Routine LoadTask_GameInitialize::Init_System() {
    *LoadTaskMgr::_isPassedDownloadBundle = true;
    // Process is awaited to its end, so the login scene is not loaded before the system object is
    // through.
    const Ref<SystemInitializeObject> system =
        SceneObject::Create("initialize_game_object")->AddComponent<SystemInitializeObject>();
    co_await system->Process();
}

Routine LoadTask_GameInitialize::Init_LoadLoginScene() {
    GameMgr::OnChangeScene_Begin();
    // The old level bundles go before the new level is loaded. The last argument of LoadLevel is
    // isAdditive: false lets the login scene replace the loaded ones.
    AssetBundleMgr::Instance()->UnloadAllLevelAssetBundles();
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::Login, {}, SceneNameConst::LOGIN_UI, false);
    GameMgr::OnChangeScene_End();
    co_await NextFrame();
}

// ---- Downloads ----

void LoadTask_GameInitialize::ListenToDownloads(bool on) {
    const Ref<WWWDownloadMgr> downloads = WWWDownloadMgr::Instance();
    downloads->Initialize();  // so that a restart in the middle of the downloads forgets the listeners
    // One helper adds and removes, so both directions cover the same three events. The callbacks
    // are bound anew on each call, so removal relies on two of them being equal when method and
    // object are the same.
    const auto listen = [on](auto& event, const auto& listener) {
        on ? event.Add(listener) : event.Remove(listener);
    };
    listen(downloads->notifyDownloadErrorGameRestart,
           Bind<&LoadTask_GameInitialize::OnBundleDownloadErrorRestart>(this));
    listen(downloads->notifyDownloadErrorRetry, Bind<&LoadTask_GameInitialize::OnBundleDownloadError>(this));
    listen(WWWDownloadMgr::notifyConfigErrorContinue,
           Bind<&LoadTask_GameInitialize::OnConfigIssueError>(this));
}

void LoadTask_GameInitialize::OnDownloadProgress(float progress, std::string text) {
    LoadTaskMgr::Instance()->Send_DownloadProgress(progress);
    SetDescription(text);
}

void LoadTask_GameInitialize::OpenMsgBox_ContinueDownload(Answer _result, float _download_file_size) {
    // At least 0.01, so that a tiny download is not announced as nothing: 0.003 is shown as 0.01
    // instead of 0.00.
    const std::string size = FormatNumber(std::max(_download_file_size, 0.01f), "0.00");
    const std::string text = Localized("msgbox_patch_desc", {size});
    MessageBoxMgr::Instance()->ShowMessage_Default(_result, Localized("ui_common_notice"), text);
}

void LoadTask_GameInitialize::OnBundleDownloadErrorRestart(std::string) {
    ShowBox(forceQuit(), Localized("msgbox_gamepatch_err_title"), Localized("msgbox_gamepatch_err_desc"));
}

void LoadTask_GameInitialize::OnBundleDownloadError(Answer _call_back, FailDownload failkey,
                                                    std::string _err_msg) {
    // Decides whether the log has an output, and with it whether the raw error is added to the box
    // further down.
    Log::SetOutput(TaviUtil::IsShowDebugLog());
    struct Reason {
        FailDownload kind;
        const char* key;
    };
    static constexpr Reason reasons[] = {
        {FailDownload::WWWError, "msgbox_check_the_network_state"},
        {FailDownload::TimeOut, "msgbox_connection_error"},
        {FailDownload::NotReachable, "msgbox_check_the_network_state"},
        {FailDownload::CRC, "msgbox_check_the_network_state"},
        {FailDownload::NotFound, "msg_title_read_file_error"},
    };
    // A kind that is not in the table keeps this default: the general text, with the number of
    // None in the brackets.
    Reason reason{FailDownload::None, "msgbox_gamepatch_err_desc"};
    for (const Reason& known : reasons)
        if (known.kind == failkey) reason = known;

    // For a CRC failure with the message "patch_list_7 (serve)" the localised text is followed by
    // " (222)(1)" and then the number of CRC in brackets.
    std::string text = Localized(reason.key) + GetPostfix(_err_msg) + "(" +
                       std::to_string(static_cast<int32_t>(reason.kind)) + ")";
    if (Log::HasOutput()) text += "\n" + _err_msg;
    Helper_MsgBox::LocalizeDefault(_call_back, {}, text);
}

std::string LoadTask_GameInitialize::GetPostfix(const std::string& msg) {
    if (msg.empty()) return {};
    const auto contains = [&](const char* word) { return msg.find(word) != msg.npos; };
    // The last digit tells the source: 1 if the message contains "(serve)", otherwise 0.
    const std::string source = contains("(serve)") ? "(1)" : "(0)";
    // Tested before the patch list, so a message that names both files gets 111.
    if (contains(DefGameConfig::CONFIG_FILENAME)) return " (111)" + source;
    if (contains("patch_list_")) return " (222)" + source;
    // Neither file is named, so the message itself follows on a new line: "timeout" gives " (0)"
    // and below it "timeout".
    return " " + source + "\n" + msg;
}

void LoadTask_GameInitialize::OnConfigIssueError(Answer _call_back, std::string _err_msg) {
    // The issue arrives as the text of its enumerator. For the issues named here _call_back is
    // left uncalled, since their boxes lead to the update or out of the game; only the last box
    // hands the answer back.
    if (_err_msg == EnumText(PatchIssue::GameVersion)) return OnNeedUpgradeGameVersion();
    if (_err_msg == EnumText(PatchIssue::PreparePatch) || _err_msg == EnumText(PatchIssue::Maintenace))
        return ShowBox(forceQuit(), {}, Localized("msgbox_gamepatch_notice"));
    // The file is damaged or says what this version does not know: the next one may be better.
    ShowBox(_call_back, Localized("msgbox_gamepatch_err_title"), Localized("msgbox_gamepatch_err_desc"));
}

// Serves two callers: Check_Version stands still afterwards, while OnConfigIssueError returns to
// the download manager at once.
void LoadTask_GameInitialize::OnNeedUpgradeGameVersion() {
    ShowBox(Bind<&GameMgr::MsgBoxNotify_GotoUpdate>(), Localized("msgbox_gameversion_err_title"),
            Localized("msgbox_gameversion_err_desc"));
}

// ---- Checks that the start does without ----

// Empty unless there are exactly three parts. Empty parts do not count.
static std::vector<std::string> SplitInThree(std::string_view text, std::string_view separators) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        // Without a further separator find_first_of gives npos, which min turns into the length of
        // the rest.
        const size_t length = std::min(text.find_first_of(separators), text.size());
        // Between "\r" and "\n" the length is 0, so "a\r\nb\r\nc" still gives three parts.
        if (length > 0) parts.emplace_back(text.substr(0, length));
        // The last part has no separator behind it; removing one character more than there is
        // would be undefined.
        text.remove_prefix(std::min(length + 1, text.size()));
    }
    return parts.size() == 3 ? parts : std::vector<std::string>();
}

bool LoadTask_GameInitialize::ParseGameDBScriptVersion(const std::string& _info, std::string& _build_info,
                                                       std::string& _gamedb_hash) {
    // The third line must be there for the text to count, but it is not passed on.
    const std::vector<std::string> parts = SplitInThree(_info, "\r\n");
    _build_info = parts.empty() ? "" : parts[0];
    _gamedb_hash = parts.empty() ? "" : parts[1];
    return !parts.empty();
}

bool LoadTask_GameInitialize::ParseBuildInfo(const std::string& _build_info, std::string& _platform,
                                             std::string& _bundle_version, std::string& _releaseName) {
    // A further "/" inside the release name makes a fourth part, and the whole text is refused.
    const std::vector<std::string> parts = SplitInThree(_build_info, "/");
    _platform = parts.empty() ? "" : parts[0];
    _bundle_version = parts.empty() ? "" : parts[1];
    _releaseName = parts.empty() ? "" : parts[2];
    return !parts.empty();
}

void LoadTask_GameInitialize::ShowMsgBox_ScriptVersionCheck(const std::string& sub_message) {
    Helper_MsgBox::ShowQuitGame(Localized("msgbox_title_initialize_error"),
                                Localized("msgbox_invalid_script_version") + " (" + sub_message + ")");
}

bool LoadTask_GameInitialize::IsExcludeDevice(std::string& deviceName) {
    Log::Info(FormatText("[System momory] '{0}MB'", Device::Get().memoryMegabytes));
    Log::Info(FormatText("[Graphic momory] '{0}'MB", Device::Get().graphicsMemoryMegabytes));
    deviceName = Helper_Device::GetIOSModelName();
    return false;
}

Routine LoadTask_GameInitialize::SetNoBackupStreamingAsset() { co_await NextFrame(); }

Routine LoadTask_GameInitialize::Init_CheckBundleVersionInStore(float maxProgress) {
    constexpr float maxwait = 3;
    SetDescriptionOr("ui_initialize_check_store_version", "check store version");
    const Shared<PackagePathMgr> store = PackagePathMgr::Instance();
    store->Begin_StoreVersionCheck();
    // Unscaled time keeps the limit of 3 seconds independent of the game's time scale. The branch
    // that gives up does not wait a frame: it relies on End_StoreVersionCheck(false) to make the
    // next test of the loop fail.
    for (float waited = 0; store->storeVersionChecking();) {
        waited += Time::UnscaledDeltaTime();
        if (waited >= maxwait) {
            Log::Info("PackagePathMgr.Instance.End_StoreVersionCheck(false);");
            store->End_StoreVersionCheck(false);
        } else {
            IncreaseProgress(maxProgress, 0.01f);
            co_await NextFrame();
        }
    }
    if (store->isNeedNewVersionDownload()) {
        Log::Info("PackagePathMgr.Instance.Show_VersionUpdateMsgBox();");
        store->Show_VersionUpdateMsgBox();
        // The box has taken over, so the progress below is not set.
        co_await WaitForEnd();
    }
    SetProgress(maxProgress);
}
