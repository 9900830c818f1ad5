#include "engine/platform/Device.h"

#include <algorithm>
#include <cstdlib>
#include <ifaddrs.h>
#include <memory>
#include <net/if.h>
#include <netinet/in.h>
#include <optional>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

#include <SDL.h>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/text/Utf.h"
#include "engine/world/Lasting.h"

namespace engine {
namespace {

constexpr const char* idFile = "device.id";
constexpr size_t idLength = 32;

struct DeviceState {
    std::optional<Device::Properties> properties;
    std::string id;
    std::string newId;  // not on the disk yet
    int64_t triedAt = -Time::ticksPerSecond;
    std::optional<bool> network;
    int32_t sleepTimeout = -2;
    bool backWasPressed = false;
    bool isBackPressed = false;
    std::vector<std::string> pages;
};
Lasting<DeviceState> device;

void BeginFrame() { device->isBackPressed = std::exchange(device->backWasPressed, false); }
const bool readsBackKey = Engine::OnPhase(Phase::Input, &BeginFrame);

std::string FirstLine(const std::string& path) {
    const std::optional<std::string> text = Files::ReadAnywhere(path);
    return text ? text->substr(0, text->find('\n')) : "";
}

std::string LanguageName() {
    static constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"af", "Afrikaans"},     {"ar", "Arabic"},        {"eu", "Basque"},    {"be", "Belarusian"},
        {"bg", "Bulgarian"},     {"ca", "Catalan"},       {"cs", "Czech"},     {"da", "Danish"},
        {"nl", "Dutch"},         {"en", "English"},       {"et", "Estonian"},  {"fo", "Faroese"},
        {"fi", "Finnish"},       {"fr", "French"},        {"de", "German"},    {"el", "Greek"},
        {"he", "Hebrew"},        {"hu", "Hungarian"},     {"is", "Icelandic"}, {"id", "Indonesian"},
        {"it", "Italian"},       {"ja", "Japanese"},      {"ko", "Korean"},    {"lv", "Latvian"},
        {"lt", "Lithuanian"},    {"nb", "Norwegian"},     {"nn", "Norwegian"}, {"no", "Norwegian"},
        {"pl", "Polish"},        {"pt", "Portuguese"},    {"ro", "Romanian"},  {"ru", "Russian"},
        {"sr", "SerboCroatian"}, {"hr", "SerboCroatian"}, {"sk", "Slovak"},    {"sl", "Slovenian"},
        {"es", "Spanish"},       {"sv", "Swedish"},       {"th", "Thai"},      {"tr", "Turkish"},
        {"uk", "Ukrainian"},     {"vi", "Vietnamese"},    {"c", "English"},    {"posix", "English"},
    };
    std::string locale;
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const value = std::getenv(variable);
        if (locale.empty() && value != nullptr) locale = ToLower(value);  // "ko_kr.utf-8"
    }
    const std::string code = locale.empty() ? "c" : locale.substr(0, locale.find_first_of("_.@"));
    if (code == "zh") {
        const std::string region = locale.substr(0, 5);
        return region == "zh_tw" || region == "zh_hk" ? "ChineseTraditional" : "ChineseSimplified";
    }
    for (const auto& [known, name] : names)
        if (known == code) return std::string(name);
    return "Unknown";
}

Device::Properties FindOut() {
    Device::Properties result;
    result.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (result.model.empty()) result.model = "PC";
    result.language = LanguageName();
    result.memoryMegabytes =
        static_cast<int32_t>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
    const std::string commandLine = Files::ReadAnywhere("/proc/self/cmdline").value_or("");
    for (const std::string_view argument : Split(commandLine, '\0')) result.arguments.emplace_back(argument);
    if (!result.arguments.empty()) result.arguments.pop_back();  // each ends with a zero
    return result;
}

// On a full disk it is tried again until there is room: a guest's account opens with nothing else.
void SaveNewId() {
    if (device->newId.empty() || Time::MonotonicTicks() - device->triedAt < Time::ticksPerSecond) return;
    device->triedAt = Time::MonotonicTicks();
    if (Files::Write(idFile, device->newId, Files::Access::UserOnly)) device->newId.clear();
}
const bool savesNewId = Engine::OnPhase(Phase::EndOfFrame, &SaveNewId);

std::string StoredId() {
    if (!device->newId.empty()) return device->newId;
    // An editor may have added a line end.
    const std::string known(Trimmed(Files::ReadSecret(idFile).value_or("")));
    if (known.size() == idLength) return known;
    Files::SetAside(idFile);
    std::random_device random;
    for (size_t i = 0; i < idLength; ++i) device->newId += "0123456789abcdef"[random() % 16];
    const std::string id = device->newId;
    SaveNewId();
    return id;
}

bool LeadsElsewhere(const ifaddrs& entry) {
    if (entry.ifa_addr == nullptr || (entry.ifa_flags & IFF_LOOPBACK) != 0 ||
        (entry.ifa_flags & IFF_RUNNING) == 0)
        return false;
    if (entry.ifa_addr->sa_family == AF_INET) return true;
    return entry.ifa_addr->sa_family == AF_INET6 &&
           !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(entry.ifa_addr)->sin6_addr);
}

bool IsWebAddress(std::string_view address) {
    const std::string scheme = ToLower(address.substr(0, address.find("://")));
    return (scheme == "http" || scheme == "https") && address.size() > scheme.size() + 3 &&
           std::none_of(address.begin(), address.end(),
                        [](char c) { return static_cast<unsigned char>(c) <= ' '; });
}

// A process in between starts the browser, which then neither ends with the game nor has to be waited for.
void Show(const std::string& address) {
    const pid_t between = fork();
    if (between == 0) {
        if (fork() == 0) {
            setsid();
            execlp("xdg-open", "xdg-open", address.c_str(), nullptr);
        }
        _exit(0);
    }
    if (between > 0) waitpid(between, nullptr, 0);
}

}  // namespace

Device::Properties& Device::Get() {
    if (!device->properties) device->properties = FindOut();
    return *device->properties;
}

std::string Device::GetId() {
    if (device->id.empty()) device->id = StoredId();
    return device->id;
}
void Device::SetId(std::string id) { device->id = std::move(id); }

bool Device::HasNetwork() {
    if (device->network) return *device->network;
    ifaddrs* list = nullptr;
    if (getifaddrs(&list) != 0) return false;
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> owner(list, &freeifaddrs);
    for (const ifaddrs* entry = list; entry != nullptr; entry = entry->ifa_next)
        if (LeadsElsewhere(*entry)) return true;
    return false;
}
void Device::SetNetwork(bool reachable) { device->network = reachable; }

void Device::SetSleepTimeout(int32_t seconds) {
    device->sleepTimeout = seconds;
    if (seconds == -1)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();  // the system knows no other times than its own
}
int32_t Device::GetSleepTimeout() { return device->sleepTimeout; }

bool Device::IsBackPressed() { return device->isBackPressed; }
void Device::PressBack() { device->backWasPressed = true; }

bool Device::OpenPage(std::string_view address) {
    if (!IsWebAddress(address)) {
        Log::Error("refused to open \"" + std::string(address) + "\": it is no web address");
        return false;
    }
    device->pages.emplace_back(address);
    if (IsOnDisplay()) Show(device->pages.back());
    return true;
}
const std::vector<std::string>& Device::OpenedPages() { return device->pages; }

bool Device::IsOnDisplay() {
    const char* const driver = SDL_GetCurrentVideoDriver();
    return driver != nullptr && driver != std::string_view("offscreen") &&
           driver != std::string_view("dummy");
}

}  // namespace engine
