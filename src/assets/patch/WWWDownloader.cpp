#include "assets/patch/WWWDownloader.h"

#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/GameConfigFile.h"
#include "assets/patch/WWWDownloadData.h"
#include "assets/patch/WWWDownloadMgr.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

DESCRIBE_COMPONENT(WWWDownloader, SingletonComponent<WWWDownloader>, FIELDS())

// ---- Asking ----

void WWWDownloader::DownloadFile(const std::string& url, const std::string& name) {
    AddDownloadData(DownloadDataType::File, url, name);
}

void WWWDownloader::DownloadAssetBundle(const std::string& name) {
    const std::string url = AssetBundlePatch::MakeHashBundlePath(GameConfigFile::GetPatchDownloadURL(), name);
    AddDownloadData(DownloadDataType::Bundle, url, name);
}

void WWWDownloader::AddDownloadData(DownloadDataType kind, const std::string& url, const std::string& name) {
    if (kind == DownloadDataType::Bundle && !AssetBundlePatch::IsValid()) {
        if (Log::IsDebugBuild()) Log::Error("not yet Assetbundle initialize");
        return;
    }
    if (IsDownloading(name)) return Log::Error("already downloading. " + name);
    const Shared<WWWDownloadData> data = WWWDownloadData::Create(kind, url, name);
    if (!data) return Log::Error("WWWDownloadData is null");
    Log::Info("[Download] " + url);
    _downloadingDic[name] = data;
    AddFlag(AssetBundleFlag::Downloading);
}

bool WWWDownloader::IsDownloading(const std::string& name) const { return _downloadingDic.contains(name); }

Shared<WWWDownloadData> WWWDownloader::GetDownloadedFileData(const std::string& name) const {
    const auto found = _downloadedDic.find(name);
    return found == _downloadedDic.end() ? nullptr : found->second;
}

void WWWDownloader::RemoveDownloadedFileData(const std::string& name) {
    if (const Shared<WWWDownloadData> data = GetDownloadedFileData(name)) data->Release();
    _downloadedDic.erase(name);
}

float WWWDownloader::curDownloadProgress() {
    return HasFlag(AssetBundleFlag::Downloading) ? _curDownloadProgress : 1;
}

void WWWDownloader::AddFlag(AssetBundleFlag flag) { _assetBundleFlag |= flag; }
void WWWDownloader::RemoveFlag(AssetBundleFlag flag) { _assetBundleFlag = _assetBundleFlag & ~flag; }
bool WWWDownloader::HasFlag(AssetBundleFlag flags) const { return ::HasFlag(_assetBundleFlag, flags); }
bool WWWDownloader::IsProcessing() const { return _assetBundleFlag != AssetBundleFlag::None; }

// ---- Watching ----

void WWWDownloader::OnUpdate() {
    constexpr AssetBundleFlag pausing =
        AssetBundleFlag::AskRetry | AssetBundleFlag::FailBundleWrite | AssetBundleFlag::AskRetry_CRC;
    if (HasFlag(AssetBundleFlag::Downloading) && !HasFlag(pausing)) PollDownloads();
}

void WWWDownloader::PollDownloads() {
    if (_downloadingDic.empty()) return;
    Shared<WWWDownloadData> first;
    float progressSum = 0;
    std::vector<std::string> finished;
    for (const auto& [name, data] : _downloadingDic) {
        if (!data->www) continue;
        data->Update(Time::UnscaledDeltaTime());
        if (!first) first = data;
        progressSum += data->lastProgress;
        if (!data->IsFinished()) continue;
        if (data->dataType == DownloadDataType::File) _downloadedDic.emplace(name, data);
        finished.push_back(name);
    }
    if (first && !first->isCached) WWWDownloadMgr::Instance()->OnDownloadProgress(first);
    _curDownloadProgress = progressSum / static_cast<float>(_downloadingDic.size());
    for (const std::string& name : finished) _downloadingDic.erase(name);

    ReportFailures();
    if (_downloadingDic.empty()) RemoveFlag(AssetBundleFlag::Downloading);
}

static std::string MakeErrorText(const WWWDownloadData& data, FailDownload kind) {
    return FormatText("{0}_{1}_{2}", data.fileName.empty() ? "null" : data.fileName,
                      data.url.starts_with("http://dev") ? "(no_server)" : "(serve)", kind);
}

// All failures of a frame make one question: with the first text, and the kind of the last.
void WWWDownloader::ReportFailures() {
    FailDownload kind = FailDownload::None;
    std::string text;
    for (const auto& [name, data] : _downloadingDic) {
        const FailDownload found = data->FindFailure();
        if (found == FailDownload::None) continue;
        kind = found;
        data->errorList.push_back(MakeErrorText(*data, found));
        if (text.empty()) text = data->errorList.back();
    }
    if (kind == FailDownload::None) return;

    const Ref<WWWDownloader> self(this);
    if (kind == FailDownload::CRC) {
        AddFlag(AssetBundleFlag::AskRetry_CRC);
        WWWDownloadMgr::Instance()->OnDownloadErr(Bind<&WWWDownloader::OnMsgBox_Retry_CRC>(self), kind, text);
    } else {
        AddFlag(AssetBundleFlag::AskRetry);
        WWWDownloadMgr::Instance()->OnDownloadErr(Bind<&WWWDownloader::OnMsgBox_Retry>(self), kind, text);
    }
}

// ---- Trying again. A damaged file is never accepted, so both answers mean the same. ----

void WWWDownloader::OnMsgBox_Retry(bool) { StartRoutine(WaitAndRetry(AssetBundleFlag::AskRetry)); }
void WWWDownloader::OnMsgBox_Retry_CRC(bool) { StartRoutine(WaitAndRetry(AssetBundleFlag::AskRetry_CRC)); }

Routine WWWDownloader::WaitAndRetry(AssetBundleFlag question) {
    co_await WaitSeconds(3);
    for (const auto& [name, data] : _downloadingDic) data->Retry();
    co_await WaitSeconds(2);
    RemoveFlag(question);
}
