#include "assets/patch/GameConfigFile.h"

#include "core/BuildInfo.h"
#include "engine/platform/Log.h"
#include "net/ServerConfig.h"

bool GameConfigFile::Parse(const std::string& text, PatchIssue& issue, ServiceType& service,
                           bool& reDownloadAndParsing, std::string& error) {
    issue = PatchIssue::None;
    service = ServiceType::None;
    reDownloadAndParsing = false;
    error.clear();

    const JsonNode document = ParseJSON(text, error);
    if (!document) {
        reDownloadAndParsing = true;
        return false;
    }
    const std::string& issueName = document[KEY_ISSUE].Text();
    const EnumMember* const member = TypeOf<PatchIssue>().FindMember(issueName);
    if (member == nullptr) {
        error = "invalid issueType = " + issueName;
        if (Log::IsDebugBuild()) Log::Error(error);
        return false;
    }
    issue = static_cast<PatchIssue>(member->value);
    if (issue != PatchIssue::None) {
        error = issueName;
        return false;
    }
    if (const EnumMember* const found = TypeOf<ServiceType>().FindMember(document[KEY_SERVICE].Text()))
        service = static_cast<ServiceType>(found->value);
    ServerConfig::Init(document);
    return true;
}

JsonNode GameConfigFile::ParseJSON(const std::string& text, std::string& error) {
    if (text.empty()) return {};
    try {
        return JsonNode::Parse(text);
    } catch (const JsonError& failure) {
        error = failure.what();
        return {};
    }
}

std::string GameConfigFile::GetPatchDownloadURL() {
    return ServerConfig::CurCDNServerIP() + ReleaseInfo::curVersionDownloadURL;
}
