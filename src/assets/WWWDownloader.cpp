/*
 * Holds the bodies of WWWDownloader, which call NotBuilt and then return false, zero or an empty
 * value where one is expected. No state is kept, so no call here affects a later one.
 */
#include "assets/WWWDownloader.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(WWWDownloader, SingletonComponent<WWWDownloader>, FIELDS())

void WWWDownloader::DownloadFile(const std::string&, const std::string&) { NotBuilt(); }

void WWWDownloader::DownloadAssetBundle(const std::string&) { NotBuilt(); }

void WWWDownloader::AddDownloadData(DownloadDataType, const std::string&, const std::string&) { NotBuilt(); }

bool WWWDownloader::IsDownloading(const std::string&) {
    NotBuilt();
    return false;
}

// The result is an empty Shared, so test it before use.
Shared<WWWDownloadData> WWWDownloader::GetDownloadedFileData(const std::string&) {
    NotBuilt();
    return {};
}

void WWWDownloader::RemoveDownloadedFileData(const std::string&) { NotBuilt(); }

float WWWDownloader::curDownloadProgress() {
    NotBuilt();
    return {};
}

void WWWDownloader::AddFlag(AssetBundleFlag) { NotBuilt(); }

void WWWDownloader::RemoveFlag(AssetBundleFlag) { NotBuilt(); }

// The flag methods above store nothing, so the answer does not depend on them.
bool WWWDownloader::HasFlag(AssetBundleFlag) {
    NotBuilt();
    return false;
}

bool WWWDownloader::IsProcessing() {
    NotBuilt();
    return false;
}

void WWWDownloader::OnMsgBox_Retry(bool) { NotBuilt(); }

void WWWDownloader::OnMsgBox_Retry_CRC(bool) { NotBuilt(); }

void WWWDownloader::AwakeInstance() {}

// True without any setup; ReleaseInstance accordingly has nothing to undo.
bool WWWDownloader::InitInstance() { return true; }

void WWWDownloader::ReleaseInstance() {}
