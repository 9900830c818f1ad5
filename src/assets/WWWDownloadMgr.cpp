/*
 * Gives the download steps of WWWDownloadMgr their bodies: each calls NotBuilt and, where a result
 * is due, returns an empty one. Only the singleton hooks at the end do without that call.
 */
#include "assets/WWWDownloadMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(WWWDownloadMgr, SingletonComponent<WWWDownloadMgr>, FIELDS())

Routine WWWDownloadMgr::Init_Config() {
    // If NotBuilt returns, the caller gets an empty Routine.
    NotBuilt();
    return {};
}

Routine WWWDownloadMgr::Init_PatchList() {
    NotBuilt();
    return {};
}

Routine WWWDownloadMgr::AskBundleDownloadMsgBox(Callback<void(Answer, float)>) {
    NotBuilt();
    return {};
}

Routine WWWDownloadMgr::DownloadBundles() {
    NotBuilt();
    return {};
}

void WWWDownloadMgr::OnDownloadProgress(const Shared<WWWDownloadData>&) { NotBuilt(); }

void WWWDownloadMgr::OnDownloadErr(const Answer&, FailDownload, const std::string&) { NotBuilt(); }

void WWWDownloadMgr::OnDownloadErrToGameRestart(const std::string&) { NotBuilt(); }

std::string WWWDownloadMgr::GetFileSizeString(int64_t) {
    NotBuilt();
    return {};
}

std::string WWWDownloadMgr::GetDownloadPercentString(float) {
    NotBuilt();
    return {};
}

void WWWDownloadMgr::AwakeInstance() {}

// Reports success with nothing to prepare, so the singleton can come up without any download
// having begun.
bool WWWDownloadMgr::InitInstance() { return true; }

void WWWDownloadMgr::ReleaseInstance() {}
