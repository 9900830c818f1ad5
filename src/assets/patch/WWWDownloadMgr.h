#pragma once

#include <string>

#include "assets/patch/DownloadTypes.h"
#include "core/managers/SingletonComponent.h"
#include "engine/world/Callback.h"
#include "engine/world/Event.h"
#include "engine/world/StaticEvent.h"
#include "engine/world/Routine.h"

class WWWDownloadData;

// Leads the downloads of a start: configuration, patch list, the question, the bundles. Its routines are
// stepped once per frame by the start-up task, and wait for the answer wherever a listener was handed one to
// give.
class WWWDownloadMgr : public SingletonComponent<WWWDownloadMgr> {
    DESCRIBED_COMPONENT
public:
    using Answer = Callback<void(bool)>;

    Event<std::string> notifyDownloadErrorGameRestart;  // the start cannot go on
    Event<Answer, FailDownload, std::string> notifyDownloadErrorRetry;
    // The configuration cannot be read.
    inline static StaticEvent<Answer, std::string> notifyConfigErrorContinue;
    inline static StaticEvent<std::string> notifyDownloadFileName;        // the bundle whose turn it is
    inline static StaticEvent<int32_t, int32_t> notifyTotalProgress;      // bytes: received, total
    inline static StaticEvent<float, std::string> notifyCurrentProgress;  // of the current file, with a text

    Routine Init_Config();
    Routine Init_PatchList();
    // Asks before a download; `_funcAskDownload` gets the answer callback and the size in megabytes.
    Routine AskBundleDownloadMsgBox(Callback<void(Answer, float)> _funcAskDownload);
    Routine DownloadBundles();

    // Reports of the downloader.
    void OnDownloadProgress(const Shared<WWWDownloadData>& data);
    void OnDownloadErr(const Answer& answer, FailDownload kind, const std::string& error);
    void OnDownloadErrToGameRestart(const std::string& error);

    std::string GetFileSizeString(int64_t bytes) const;
    std::string GetDownloadPercentString(float progress) const;

    inline static Lasting<int32_t> downloadFileTotalCount;
    inline static Lasting<int32_t> downloadFileTotalSize;  // bytes
    int32_t totalBundleDownloadSize = 0;                   // bytes received since the count

protected:
    void ReleaseInstance() override;

private:
    static bool NeedsDownload(const std::string& bundleName);
    bool FindAssetBundleDownloadInfo();  // counts; true when anything is missing
    Routine WaitForFile(std::string fileName);
    bool TakeFile(const std::string& fileName, std::string& text);
    Routine WaitForEnd();

    void OnNotify_ConfigParsing(bool) { _waitRetryConfigParsing = false; }
    void MsgBoxEvent_ContinueDownload(bool) { _isPauseProcess_ForContinueDownload = false; }

    void UpdateCurrentDownload(const std::string& bundleName);
    void UpdateTotalProgress(int32_t current, int32_t total);
    void UpdateCurrentProgress(float progress, const std::string& text);

    bool _waitRetryConfigParsing = true;
    bool _isPauseProcess_ForContinueDownload = false;
};
