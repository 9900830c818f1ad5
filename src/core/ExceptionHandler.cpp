#include "core/ExceptionHandler.h"

#include "core/BuildInfo.h"
#include "core/Settings.h"
#include "core/util/Crypt.h"
#include "core/util/Helper_Device.h"
#include "engine/platform/Log.h"

DESCRIBE_COMPONENT(ExceptionHandler, Component, FIELDS(_sendType))

Ref<ExceptionHandler> ExceptionHandler::Instance() {
    if (!*_instance) {
        const Ref<SceneObject> object = SceneObject::Create("ExceptionHandler");
        *_instance = object->AddComponent<ExceptionHandler>();
        object->SurviveSceneLoads();
    }
    return *_instance;
}

void ExceptionHandler::SendLog(const std::string& _msg) {
    if constexpr (!USE_EXCEPTION_LOG) return;
    _sendType == SendType::Get ? SendGet(_msg) : SendPost(_msg);
}

void ExceptionHandler::SendPost(const std::string& _msg) {
    StartRoutine(IEnumPost(HttpExchange::PostForm(Settings::Get("errorLogUrl"), MakeReport(_msg))));
}

void ExceptionHandler::SendGet(const std::string& _msg) {
    std::string address = Settings::Get("errorLogUrl");
    char separator = '?';
    // A server reads a bare "+" as a space.
    for (const auto& [name, value] : MakeReport(_msg)) {
        address += separator + name + "=";
        for (const char letter : value) address += letter == '+' ? "%2B" : std::string(1, letter);
        separator = '&';
    }
    StartRoutine(IEnumPost(HttpExchange::Get(address)));
}

HttpExchange::Fields ExceptionHandler::MakeReport(const std::string& message) {
    return {{"deviceId", uniqueID()},
            {"param1", EncodedString(ReleaseInfo::releaseFolderName)},
            {"param2", EncodedString(RunTime::curGameVersion())},
            {"param3", EncodedString(ReleaseInfo::BuildDate)},
            {"param4", EncodedString("Android")},
            {"param5", EncodedString(UserNickName())},
            {"info", EncodedString(message)}};
}

Routine ExceptionHandler::IEnumPost(Shared<HttpExchange> exchange) {
    while (!exchange->IsDone()) co_await NextFrame();
    if (exchange->GetError().empty())
        Log::Info("[SendPost] success");
    else
        Log::Error("[SendPost] fail " + exchange->GetError());
}

std::string ExceptionHandler::EncodedString(const std::string& msg) { return Crypt::EncodeBase64(msg); }
std::string ExceptionHandler::DecodedString(const std::string& encodedString) {
    return Crypt::DecodeBase64(encodedString);
}
std::string ExceptionHandler::uniqueID() { return Helper_Device::GetServiceId(); }
