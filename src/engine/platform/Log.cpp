#include "engine/platform/Log.h"

#include <algorithm>
#include <cstdio>

#include "engine/world/Lasting.h"

namespace engine {

namespace {

Lasting<bool> hasOutput{true};
Lasting<bool> isDebugBuild{false};

// Never end: the last preferences may find no room on the disk.
std::vector<LogRecorder*>& Recorders() {
    static auto* const recorders = new std::vector<LogRecorder*>;
    return *recorders;
}

}  // namespace

void Log::Write(LogLevel level, std::string_view text) {
    for (LogRecorder* recorder : Recorders()) recorder->lines.push_back({level, std::string(text)});
    if (!*hasOutput) return;
    constexpr const char* marks[] = {"", "Warning: ", "Error: "};
    std::fprintf(stderr, "%s%.*s\n", marks[static_cast<size_t>(level)], static_cast<int>(text.size()),
                 text.data());
}

void Log::Exception(std::string_view where, const std::exception& error) {
    Error(std::string(where) + ": " + error.what());
}

void Log::CurrentException(std::string_view where) {
    try {
        throw;
    } catch (const std::exception& error) {
        Exception(where, error);
    } catch (...) {
        Error(std::string(where) + ": an exception of unknown type");
    }
}

void Log::SetOutput(bool on) { *hasOutput = on; }
bool Log::HasOutput() { return *hasOutput; }

void Log::SetDebugBuild(bool on) { *isDebugBuild = on; }
bool Log::IsDebugBuild() { return *isDebugBuild; }

void Log::DebugInfo(std::string_view text) {
    if (IsDebugBuild()) Info(text);
}
void Log::DebugWarning(std::string_view text) {
    if (IsDebugBuild()) Warning(text);
}
void Log::DebugError(std::string_view text) {
    if (IsDebugBuild()) Error(text);
}

LogRecorder::LogRecorder() { Recorders().push_back(this); }
LogRecorder::~LogRecorder() { std::erase(Recorders(), this); }

bool LogRecorder::Contains(std::string_view part) const {
    return std::any_of(lines.begin(), lines.end(),
                       [&](const Line& line) { return line.text.find(part) != std::string::npos; });
}

size_t LogRecorder::Count(LogLevel level) const {
    return static_cast<size_t>(
        std::count_if(lines.begin(), lines.end(), [&](const Line& line) { return line.level == level; }));
}

}  // namespace engine
