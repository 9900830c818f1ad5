#pragma once

#include <string>

#include "assets/patch/DownloadTypes.h"
#include "core/loading/LoadTask.h"
#include "engine/world/Callback.h"

// The start of the game behind the intro page: configuration, version, patch list, missing bundles, managers,
// login scene. What it cannot go on from ends in a box whose answer quits or restarts the game; until then it
// stands still.
class LoadTask_GameInitialize final : public LoadTask {
public:
    LoadTask_GameInitialize() : LoadTask(LoadTaskType::Initialize) {}

    Routine OnProcess() override;
    void Destory() override {}

    // What a failed download says behind the text of its box: which file it was, and where from.
    static std::string GetPostfix(const std::string& msg);

    // ---- Checks that the start does without ----

    // The app store's own question whether there is a newer version.
    Routine Init_CheckBundleVersionInStore(float maxProgress);
    // Three lines, or three parts with a "/" between them; false, with empty results, for anything else.
    static bool ParseGameDBScriptVersion(const std::string& _info, std::string& _build_info,
                                         std::string& _gamedb_hash);
    static bool ParseBuildInfo(const std::string& _build_info, std::string& _platform,
                               std::string& _bundle_version, std::string& _releaseName);
    static void ShowMsgBox_ScriptVersionCheck(const std::string& sub_message);
    // Logs what the device has. No device is refused.
    static bool IsExcludeDevice(std::string& deviceName);
    // Answers for boxes that would hold up the start.
    void OnNotify_ExcludeDevice(bool) { _waitExcludeDeviceCheck = false; }
    void MsgBoxEvent_Off_ChatServer(bool) { notifyUnableChattingPopup = false; }
    // What ships with the program is in no backup here.
    static Routine SetNoBackupStreamingAsset();

private:
    using Answer = Callback<void(bool)>;

    // ---- Steps, in their order ----

    Routine Init_IndispensableManager();
    Routine Check_Version();
    Routine Init_PlatformSDK(float maxProgress);
    void Init_CheckAbleDevice();
    Routine DownloadBundles();
    Routine Init_System();
    Routine Init_LoadLoginScene();
    Routine WaitForEnd();  // a box ends the game meanwhile

    // ---- What the downloads report ----

    void ListenToDownloads(bool on);
    void OnBundleDownloadErrorRestart(std::string _err_msg);
    void OnBundleDownloadError(Answer _call_back, FailDownload failkey, std::string _err_msg);
    void OnConfigIssueError(Answer _call_back, std::string _err_msg);
    void OnDownloadProgress(float progress, std::string text);

    void OnNeedUpgradeGameVersion();
    void OpenMsgBox_ContinueDownload(Answer _result, float _download_file_size);
    void SetDescriptionOr(const std::string& key, const std::string& otherwise);

    bool _waitExcludeDeviceCheck = false;
    bool notifyUnableChattingPopup = false;
};
