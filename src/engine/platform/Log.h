#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel : uint8_t { Info, Warning, Error };

// The log of the whole program. The game may switch the output off; recorders hear every line all the same.
class Log {
public:
    static void Info(std::string_view text) { Write(LogLevel::Info, text); }
    static void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
    static void Error(std::string_view text) { Write(LogLevel::Error, text); }
    // An exception that ended a hook, a listener or a routine step; `where` names it.
    static void Exception(std::string_view where, const std::exception& error);
    // The one that is being handled, of whatever type: for `catch (...)`.
    static void CurrentException(std::string_view where);

    static void SetOutput(bool on);
    static bool HasOutput();

    // Many messages and checks of the game exist in debug builds only. One program plays both.
    static void SetDebugBuild(bool on);
    static bool IsDebugBuild();
    static void DebugInfo(std::string_view text);
    static void DebugWarning(std::string_view text);
    static void DebugError(std::string_view text);

    // For work that no failure may leave: what it throws is logged.
    template <class Work> static void Guarded(std::string_view where, const Work& work) {
        try {
            work();
        } catch (...) {
            CurrentException(where);
        }
    }

private:
    static void Write(LogLevel level, std::string_view text);
};

// Collects what is logged while it lives; for tests and the pilot.
class LogRecorder {
public:
    struct Line {
        LogLevel level;
        std::string text;
    };

    LogRecorder();
    ~LogRecorder();
    LogRecorder(const LogRecorder&) = delete;

    bool Contains(std::string_view part) const;
    size_t Count(LogLevel level) const;

    std::vector<Line> lines;
};

}  // namespace engine
