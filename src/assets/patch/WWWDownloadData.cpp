#include "assets/patch/WWWDownloadData.h"

#include <utility>

#include "assets/bundles/BundlePath.h"
#include "assets/bundles/BundleStorageHandler.h"
#include "assets/patch/CustomFileDownloadBundle.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"

Shared<WWWDownloadData> WWWDownloadData::Create(DownloadDataType kind, const std::string& url,
                                                const std::string& name) {
    Shared<WWWDownloadData> data;
    if (kind == DownloadDataType::File)
        data = MakeShared<WWWDownloadData_File>();
    else if (kind == DownloadDataType::Bundle)
        data = MakeShared<WWWDownloadData_Bundle>();
    else
        return nullptr;
    data->dataType = kind;
    data->url = url;
    data->fileName = name;
    if (kind == DownloadDataType::Bundle) {
        data->hashCode = AssetBundlePatch::GetBundleHash128(name);
        data->fileSize = AssetBundlePatch::GetBundleSize(name);
        data->fileCRC = AssetBundlePatch::GetBundleCRC(name);
        data->isCached = BundleStorageHandler::Exist(name, data->fileSize);
    }
    data->Request();
    return data;
}

// A restart of the game downloads anew: nothing may go on beside it, least of all into the same file.
WWWDownloadData::~WWWDownloadData() {
    if (www) www->Abort();
}

void WWWDownloadData::Update(float deltaTime) {
    lastProgress = www->GetProgress();
    downloadedOldBytes = std::exchange(downloadedBytes, static_cast<float>(www->GetReceivedBytes()));
    delayTime = downloadedBytes == downloadedOldBytes ? delayTime + deltaTime : 0;
}

bool WWWDownloadData::IsFinished() const {
    return www->IsDone() && www->GetReceivedBytes() > 0 && www->GetError().empty();
}

FailDownload WWWDownloadData::FindFailure() const {
    if (delayTime >= DOWNLOAD_TIMEOUT) return FailDownload::TimeOut;
    if (error == WWWDownloadError::WWW_Error) return FailDownload::WWWError;
    if (error >= WWWDownloadError::CRC_Error) return FailDownload::CRC;
    if (www && !www->GetError().empty())
        return www->GetStatus() == 404 ? FailDownload::NotFound : FailDownload::WWWError;
    // An empty answer is no file, and nothing more will come.
    if (www && www->IsDone() && www->GetReceivedBytes() == 0) return FailDownload::TimeOut;
    // Plain http leads to this very machine, which needs no network.
    if (!url.starts_with("http://") && !Device::HasNetwork()) return FailDownload::NotReachable;
    return FailDownload::None;
}

void WWWDownloadData::Retry() {
    error = WWWDownloadError::None;
    lastProgress = delayTime = 0;  // not the bytes: the next update takes them back from the total
    ++_numTry;
    if (www) {
        // One that still runs would go on writing beside the new one.
        Log::Info("[begin dispose] " + url);
        www->Abort();
        Log::Info("[end dispose] " + url);
    }
    Request();
}

void WWWDownloadData::Release() {
    if (www) www->Abort();
    www = nullptr;
    _numTry = 0;
}

void WWWDownloadData_File::Request() {
    www = HttpExchange::Get(url);
    Log::Info("--send donwload file request : " + url);
}

WWWDownloadData_Bundle::~WWWDownloadData_Bundle() {
    if (_writer) _writer->Stop();
}

void WWWDownloadData_Bundle::Request() {
    const std::string target =
        AssetBundlePatch::MakeHashBundlePath(Bundle::Path::DataStoragePath(), fileName);
    if (_writer) _writer->Stop();
    _writer = MakeShared<CustomFileDownloadBundle>(target, fileSize, fileCRC);
    if (!CustomFileDownloadBundle::CreatePath(fileName)) error = WWWDownloadError::WWW_Error;
    www = HttpExchange::Get(url, _writer);
    Log::Info("--tavi no UseBundleCache req bundle : " + url + "dst : " + target);
}

void WWWDownloadData_Bundle::Update(float deltaTime) {
    WWWDownloadData::Update(deltaTime);
    if (_writer->result() == CustomFileDownloadBundle::Result::Damaged) error = WWWDownloadError::CRC_Error;
    if (_writer->result() == CustomFileDownloadBundle::Result::NotWritten)
        error = WWWDownloadError::WWW_Error;
}

bool WWWDownloadData_Bundle::IsFinished() const {
    return WWWDownloadData::IsFinished() && _writer->result() == CustomFileDownloadBundle::Result::Complete;
}
