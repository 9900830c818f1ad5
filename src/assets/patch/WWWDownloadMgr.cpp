#include "assets/patch/WWWDownloadMgr.h"

#include <algorithm>
#include <limits>

#include "assets/bundles/BundleMgr.h"
#include "assets/bundles/BundleStorageHandler.h"
#include "assets/bundles/StreamingBundle.h"
#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/GameConfigFile.h"
#include "assets/patch/WWWDownloadData.h"
#include "assets/patch/WWWDownloader.h"
#include "core/BuildInfo.h"
#include "core/ExceptionHandler.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "net/ServerConfig.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeMgr.h"

DESCRIBE_COMPONENT(WWWDownloadMgr, SingletonComponent<WWWDownloadMgr>, FIELDS())

void WWWDownloadMgr::ReleaseInstance() {
    notifyDownloadErrorGameRestart.Clear();
    notifyDownloadErrorRetry.Clear();
    notifyConfigErrorContinue.Clear();
    notifyDownloadFileName.Clear();
    notifyTotalProgress.Clear();
    notifyCurrentProgress.Clear();
}

// ---- The two files that a start cannot do without ----

Routine WWWDownloadMgr::Init_Config() {
    const std::string fileName = DefGameConfig::CONFIG_FILENAME;
    const std::string url = ReleaseInfo::cdnBaseUrl() + ReleaseInfo::curVersionDownloadURL + fileName;
    while (true) {
        WWWDownloader::Instance()->DownloadFile(url, fileName);
        co_await WaitForFile(fileName);
        std::string text;
        if (!TakeFile(fileName, text)) co_await WaitForEnd();

        PatchIssue issue;
        ServiceType service;
        bool reDownloadAndParsing;
        std::string error;
        _waitRetryConfigParsing = true;
        if (GameConfigFile::Parse(text, issue, service, reDownloadAndParsing, error)) co_return;

        const Answer answer = Bind<&WWWDownloadMgr::OnNotify_ConfigParsing>(Ref<WWWDownloadMgr>(this));
        if (notifyConfigErrorContinue.HasListeners())
            notifyConfigErrorContinue.Raise(answer, error);
        else
            answer(true);
        while (_waitRetryConfigParsing) co_await NextFrame();
    }
}

Routine WWWDownloadMgr::Init_PatchList() {
    const std::string fileName = DefPatchList::GetPatchListFileName(*ServerConfig::_bundleVersion);
    WWWDownloader::Instance()->DownloadFile(GameConfigFile::GetPatchDownloadURL() + fileName, fileName);
    co_await WaitForFile(fileName);
    std::string text;
    if (!TakeFile(fileName, text)) co_await WaitForEnd();

    AssetBundlePatch::LoadPatchData(text);
    if (!AssetBundlePatch::IsValid()) {
        const std::string error = "[PatchProcessor] invalid patch list. require restart game.";
        Log::Error(error);
        OnDownloadErrToGameRestart(error);
        co_await WaitForEnd();
    }
    BundleMgr::CloseOutdatedAssetBundles();
    Log::Info("[PatchProcessor] initialize finish.");
}

Routine WWWDownloadMgr::WaitForFile(std::string fileName) {
    float reported = 0;
    while (WWWDownloader::Instance()->IsProcessing()) {
        const float progress = WWWDownloader::Instance()->curDownloadProgress();
        if (progress != reported) UpdateCurrentProgress(progress, fileName);
        reported = progress;
        co_await NextFrame();
    }
}

// False, and the listeners know that the game must end, when the file did not come.
bool WWWDownloadMgr::TakeFile(const std::string& fileName, std::string& text) {
    const Shared<WWWDownloadData> data = WWWDownloader::Instance()->GetDownloadedFileData(fileName);
    if (!data) {
        const std::string error = FormatText("failed {0} download.", fileName);
        ExceptionHandler::Instance()->SendLog(error);
        OnDownloadErrToGameRestart(error);
        return false;
    }
    UpdateCurrentProgress(1, fileName);
    text = data->www->GetText();
    WWWDownloader::Instance()->RemoveDownloadedFileData(fileName);
    return true;
}

// The listener ends the game meanwhile.
Routine WWWDownloadMgr::WaitForEnd() {
    while (true) co_await NextFrame();
}

// ---- Bundles ----

bool WWWDownloadMgr::NeedsDownload(const std::string& bundleName) {
    return !StreamingBundle::Handler::IsStreamingBundle(bundleName) &&
           !BundleStorageHandler::Exist(bundleName, AssetBundlePatch::GetBundleSize(bundleName));
}

bool WWWDownloadMgr::FindAssetBundleDownloadInfo() {
    int32_t count = 0;
    int64_t size = 0;
    for (const auto& [name, data] : AssetBundlePatch::totalDic()) {
        if (!NeedsDownload(name)) continue;
        ++count;
        size += data.size;
    }
    *downloadFileTotalCount = count;
    *downloadFileTotalSize =
        static_cast<int32_t>(std::clamp<int64_t>(size, 0, std::numeric_limits<int32_t>::max()));
    totalBundleDownloadSize = 0;
    return count > 0;
}

Routine WWWDownloadMgr::AskBundleDownloadMsgBox(Callback<void(Answer, float)> _funcAskDownload) {
    if (!FindAssetBundleDownloadInfo()) co_return;
    _isPauseProcess_ForContinueDownload = true;
    const float megabytes = static_cast<float>(*downloadFileTotalSize) / 1'048'576;
    Log::Info(FormatText("[PatchProcessor] asset bundle download continue. size = {0}MB", megabytes));
    const Answer answer = Bind<&WWWDownloadMgr::MsgBoxEvent_ContinueDownload>(Ref<WWWDownloadMgr>(this));
    if (_funcAskDownload)
        _funcAskDownload(answer, megabytes);
    else
        answer(true);
    while (_isPauseProcess_ForContinueDownload) co_await NextFrame();
}

Routine WWWDownloadMgr::DownloadBundles() {
    if (!AssetBundlePatch::IsValid()) co_return;
    const std::vector<std::string> bundles = AssetBundlePatch::allBundleList();
    UpdateTotalProgress(0, *downloadFileTotalSize);
    if (*downloadFileTotalCount > 0) {
        for (const std::string& name : bundles) {
            UpdateCurrentDownload(name);
            if (NeedsDownload(name)) {
                WWWDownloader::Instance()->DownloadAssetBundle(name);
                while (WWWDownloader::Instance()->IsProcessing()) co_await NextFrame();
            }
            UpdateTotalProgress(totalBundleDownloadSize, *downloadFileTotalSize);
        }
    }
    const int32_t count = static_cast<int32_t>(bundles.size());
    UpdateTotalProgress(count, count);
}

// ---- What the downloader reports ----

void WWWDownloadMgr::OnDownloadProgress(const Shared<WWWDownloadData>& data) {
    if (data->fileSize == 0) return;
    totalBundleDownloadSize += static_cast<int32_t>(data->downloadedBytes - data->downloadedOldBytes);
    const float progress =
        static_cast<float>(totalBundleDownloadSize) / static_cast<float>(*downloadFileTotalSize);
    const LocalizeMgr::Args sizes = {GetFileSizeString(totalBundleDownloadSize),
                                     GetFileSizeString(*downloadFileTotalSize)};
    UpdateCurrentProgress(progress, Localized("ui_login_filedownload", sizes));
}

void WWWDownloadMgr::OnDownloadErr(const Answer& answer, FailDownload kind, const std::string& error) {
    Log::Error(FormatText("[WWWDownloadMgr] Error = {0}", error));
    if (notifyDownloadErrorRetry.HasListeners())
        notifyDownloadErrorRetry.Raise(answer, kind, error);
    else
        answer(true);
}

void WWWDownloadMgr::OnDownloadErrToGameRestart(const std::string& error) {
    Log::Error(FormatText("[WWWDownloadMgr] Error = {0}", error));
    notifyDownloadErrorGameRestart.Raise(error);
}

// ---- Texts and notices ----

std::string WWWDownloadMgr::GetFileSizeString(int64_t bytes) const {
    const float size = static_cast<float>(bytes);
    return bytes > 1'048'576 ? FormatNumber(size / 1'048'576, "F1") + "MB"
                             : FormatNumber(size / 1'024, "F1") + "KB";
}

std::string WWWDownloadMgr::GetDownloadPercentString(float progress) const {
    return FormatNumber(progress * 100, "F1");
}

void WWWDownloadMgr::UpdateCurrentDownload(const std::string& bundleName) {
    Log::Info(FormatText("[WWWDownloadMgr] file name. {0}", bundleName));
    notifyDownloadFileName.Raise(bundleName);
}

void WWWDownloadMgr::UpdateTotalProgress(int32_t current, int32_t total) {
    Log::Info(FormatText("[WWWDownloadMgr] total progress {0} / {1}", current, total));
    notifyTotalProgress.Raise(current, total);
}

void WWWDownloadMgr::UpdateCurrentProgress(float progress, const std::string& text) {
    Log::Info(FormatText("[WWWDownloadMgr] current progress. {0}, {1}, ", progress, text));
    notifyCurrentProgress.Raise(progress, text);
}
