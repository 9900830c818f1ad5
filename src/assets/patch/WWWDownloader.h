#pragma once

#include <string>

#include "assets/patch/DownloadTypes.h"
#include "core/managers/SingletonComponent.h"
#include "core/util/OrderedMap.h"
#include "engine/world/Routine.h"

class WWWDownloadData;

// Fetches single files and bundles and watches over them. WWWDownloadMgr leads it and hears its reports.
// After a failure it looks at nothing until the player has answered, while the other downloads go on.
class WWWDownloader : public SingletonComponent<WWWDownloader> {
    DESCRIBED_COMPONENT
public:
    void DownloadFile(const std::string& url, const std::string& name);
    void DownloadAssetBundle(const std::string& name);
    void AddDownloadData(DownloadDataType kind, const std::string& url, const std::string& name);

    bool IsDownloading(const std::string& name) const;
    // A finished plain file; empty for bundles and for anything that is not finished.
    Shared<WWWDownloadData> GetDownloadedFileData(const std::string& name) const;
    void RemoveDownloadedFileData(const std::string& name);
    float curDownloadProgress();  // 1 while nothing downloads

    void AddFlag(AssetBundleFlag flag);
    void RemoveFlag(AssetBundleFlag flag);
    bool HasFlag(AssetBundleFlag flags) const;  // any of them
    bool IsProcessing() const;

    // The answers that go out with an error report.
    void OnMsgBox_Retry(bool isOk);
    void OnMsgBox_Retry_CRC(bool isOk);

protected:
    void OnUpdate() override;

private:
    using Records = OrderedMap<std::string, Shared<WWWDownloadData>>;

    void PollDownloads();
    void ReportFailures();
    Routine WaitAndRetry(AssetBundleFlag question);

    AssetBundleFlag _assetBundleFlag = AssetBundleFlag::None;
    Records _downloadingDic;
    Records _downloadedDic;  // plain files that wait for whoever asked
    float _curDownloadProgress = 0;
};
