#pragma once

#include <string>

#include "assets/DownloadTypes.h"
#include "core/SingletonComponent.h"

class WWWDownloadData;

// Fetches single files and bundles and watches over them. WWWDownloadMgr leads it and hears its reports.
class WWWDownloader : public SingletonComponent<WWWDownloader> {
    DESCRIBED_COMPONENT
public:
    void DownloadFile(const std::string& url, const std::string& name);
    void DownloadAssetBundle(const std::string& name);
    void AddDownloadData(DownloadDataType kind, const std::string& url, const std::string& name);

    bool IsDownloading(const std::string& name);
    // A finished plain file; empty for bundles and for anything that is not finished.
    Shared<WWWDownloadData> GetDownloadedFileData(const std::string& name);
    void RemoveDownloadedFileData(const std::string& name);
    float curDownloadProgress();  // 1 while nothing downloads

    void AddFlag(AssetBundleFlag flag);
    void RemoveFlag(AssetBundleFlag flag);
    bool HasFlag(AssetBundleFlag flags);  // any of them
    bool IsProcessing();

    // The answers that go out with an error report.
    void OnMsgBox_Retry(bool isOk);
    void OnMsgBox_Retry_CRC(bool isOk);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
