#include "assets/patch/CustomFileDownloadBundle.h"

#include <cstdio>

#include <zlib.h>

#include "assets/bundles/BundlePath.h"
#include "assets/patch/AssetBundlePatch.h"
#include "core/ExceptionHandler.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

CustomFileDownloadBundle::CustomFileDownloadBundle(std::string targetFilePath, int32_t size, uint32_t crc)
    : DownloadHandler(4096), _targetFilePath(std::move(targetFilePath)), _partPath(_targetFilePath + ".part"),
      _size(size), _crc(crc) {}

CustomFileDownloadBundle::~CustomFileDownloadBundle() { Stop(); }

bool CustomFileDownloadBundle::CreatePath(const std::string& name) {
    const std::string folder = AssetBundlePatch::GetHashFolderName(name);
    if (folder.empty()) return false;
    const std::string path = Bundle::Path::DataStoragePath() + folder;
    if (Files::MakeFolder(path)) return true;
    const std::string message = FormatText("fail create directory : {0} {1}", path, "see the line before");
    Log::Error(message);
    ExceptionHandler::Instance()->SendLog(message);
    return false;
}

bool CustomFileDownloadBundle::ReceiveData(std::string_view piece) {
    if (_result != Result::Open) return false;
    if (!_fileStream.IsOpen()) {
        Files::Delete(_partPath);  // of a download that was broken off; it may be longer
        if (!_fileStream.Open(_partPath)) return Fail("cannot open");
    }
    _received += static_cast<int64_t>(piece.size());
    if (_size != 0 && _received > _size) {
        Stop();
        _result = Result::Damaged;
        return false;
    }
    _receivedCrc = static_cast<uint32_t>(
        crc32_z(_receivedCrc, reinterpret_cast<const Bytef*>(piece.data()), piece.size()));
    return _fileStream.Write(piece) || Fail("cannot write");
}

void CustomFileDownloadBundle::CompleteContent() {
    if (_result != Result::Open) return;
    if (!_fileStream.IsOpen()) {
        Log::Error(FormatText("fileStream is NULL. {0}", _targetFilePath));
        _result = Result::Damaged;
        return;
    }
    if (!_fileStream.Close()) {
        Fail("cannot write");
    } else if ((_size != 0 && _received != _size) || (_crc != 0 && _receivedCrc != _crc)) {
        _result = Result::Damaged;
        Files::Delete(_partPath);
    } else if (std::rename(_partPath.c_str(), _targetFilePath.c_str()) != 0) {
        Fail("cannot rename");
    } else {
        _result = Result::Complete;
    }
}

void CustomFileDownloadBundle::Stop() {
    if (!_fileStream.IsOpen()) return;
    _fileStream.Close();
    Files::Delete(_partPath);
}

bool CustomFileDownloadBundle::Fail(const char* what) {
    Stop();
    Files::Delete(_partPath);
    Log::Error(FormatText("the download ends: {0} {1}", what, _partPath));
    _result = Result::NotWritten;
    return false;
}
