#pragma once

#include <string>
#include <vector>

#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/DownloadTypes.h"
#include "engine/platform/Http.h"

class CustomFileDownloadBundle;

// One download under its name: the request, and how far it got. The record asks anew when told to retry.
class WWWDownloadData {
public:
    static constexpr float DOWNLOAD_TIMEOUT = 30;  // seconds without a byte

    // Sends the request. Empty for an unknown kind.
    static Shared<WWWDownloadData> Create(DownloadDataType kind, const std::string& url,
                                          const std::string& name);
    virtual ~WWWDownloadData();  // ends the request

    virtual void Retry();
    virtual bool IsValid() const { return true; }
    virtual void Update(float deltaTime);
    // All of it has arrived, and it is what was asked for.
    virtual bool IsFinished() const;
    void Release();
    // The first rule that matches; None while all is well.
    FailDownload FindFailure() const;

    Shared<HttpExchange> www;
    DownloadDataType dataType = DownloadDataType::File;
    std::string url;
    std::string fileName;
    int32_t fileSize = 0;  // as the patch list says; 0 for plain files, like the two below
    uint32_t fileCRC = 0;
    AssetBundlePatch::Hash128 hashCode{};
    bool isCached = false;
    float lastProgress = 0;
    float delayTime = 0;  // seconds since the last byte
    float downloadedBytes = 0;
    float downloadedOldBytes = 0;  // up to the frame before
    std::vector<std::string> errorList;
    WWWDownloadError error = WWWDownloadError::None;

protected:
    virtual void Request() = 0;

    int32_t _numTry = 0;
};

class WWWDownloadData_File final : public WWWDownloadData {
    void Request() override;
};

class WWWDownloadData_Bundle final : public WWWDownloadData {
public:
    ~WWWDownloadData_Bundle() override;
    void Update(float deltaTime) override;
    bool IsFinished() const override;

private:
    void Request() override;

    Shared<CustomFileDownloadBundle> _writer;
};
