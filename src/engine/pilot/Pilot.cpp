#include "engine/pilot/Pilot.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iostream>
#include <optional>
#include <sstream>
#include <thread>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/Window.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "engine/platform/Input.h"
#include "engine/platform/Log.h"
#include "engine/text/ParseNumber.h"
#include "engine/text/Utf.h"
#include "engine/ui/InputField.h"
#include "engine/world/Scene.h"

namespace engine {

static constexpr int64_t ticksPerFrame = Time::ticksPerSecond / 50;

// Game time must not run ahead of an answer that the network still owes, or the game would give up on it.
static void RunFrame() {
    if (!HttpExchange::IsAnyUnderWay()) return Engine::RunFrame(ticksPerFrame);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    Engine::RunFrame(Time::ticksPerSecond / 500);
}

std::vector<Pilot::Command>& Pilot::Commands() {
    static std::vector<Command> commands{
        {"wait", 2, &Pilot::Wait, "wait [no] scene|object|window|text name [seconds]"},
        {"see", 2, &Pilot::See, "see [no] scene|object|window|text name"},
        {"tap", 1, &Pilot::Tap, "tap name|text [seconds], or: tap x y"},
        {"drag", 4, &Pilot::Drag, "drag x y x y [seconds]"},
        {"type", 1, &Pilot::Type, "type text"},
        {"enter", 0, &Pilot::PressEnter, "enter"},
        {"back", 0, &Pilot::PressBack, "back"},
        {"run", 1, &Pilot::RunTime, "run seconds, or: run n frames"},
        {"screen", 2, &Pilot::SetScreen, "screen width height"},
        {"picture", 1, &Pilot::TakePicture, "picture name"},
        {"print", 0, &Pilot::Print, "print"},
        {"log", 0, &Pilot::PrintLog, "log"},
    };
    return commands;
}

bool Pilot::AddCommand(Command command) {
    Commands().push_back(std::move(command));
    return true;
}

// ---- Reading commands ----

static std::vector<std::string> SplitWords(std::string_view line) {
    std::vector<std::string> words;
    for (size_t at = 0; at < line.size();) {
        const char first = line[at];
        if (first == '#') break;
        if (first == ' ' || first == '\t' || first == '\r') {
            ++at;
            continue;
        }
        const bool isQuoted = first == '"';
        if (isQuoted) ++at;
        const size_t end =
            std::min(isQuoted ? line.find('"', at) : line.find_first_of(" \t\r", at), line.size());
        words.emplace_back(line.substr(at, end - at));
        at = end + 1;
    }
    return words;
}

static float NumberAt(const std::vector<std::string>& words, size_t index) {
    if (const std::optional<float> number = ParseNumber<float>(words.at(index))) return *number;
    throw PilotError("\"" + words[index] + "\" is no number");
}

Pilot::Pilot() : log(std::make_unique<LogRecorder>()), output(&std::cout) { Clock::DriveByHand(); }
Pilot::~Pilot() = default;

void Pilot::Run(std::string_view commands) { RunLines(commands, ""); }

void Pilot::RunFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw PilotError("The script " + path + " cannot be read");
    std::stringstream text;
    text << file.rdbuf();
    RunLines(text.str(), path);
}

void Pilot::RunLines(std::string_view lines, const std::string& file) {
    int32_t number = 0;
    for (const std::string_view line : Split(lines, '\n')) {
        ++number;
        const Words words = SplitWords(line);
        if (words.empty()) continue;
        try {
            RunWords(words);
        } catch (const PilotError& error) {
            const std::string place = file.empty() ? "" : file + ":" + std::to_string(number) + ": ";
            throw PilotError(place + std::string(line) + "\n" + error.what() + "\nOn the screen:\n" +
                             ScreenReader::Describe());
        }
    }
}

void Pilot::RunWords(const Words& words) {
    for (const Command& command : Commands()) {
        if (command.name != words.front()) continue;
        if (words.size() <= command.fewestArguments) throw PilotError("Usage: " + std::string(command.usage));
        command.run(*this, words);
        return;
    }
    std::string names;
    for (const Command& command : Commands())
        names += (names.empty() ? "" : ", ") + std::string(command.name);
    throw PilotError("There is no such command. There are: " + names);
}

// ---- Time ----

void Pilot::RunFrames(int32_t count) {
    for (int32_t i = 0; i < count && !Engine::IsQuitting(); ++i) RunFrame();
}

bool Pilot::RunUntil(const std::function<bool()>& isDone, float seconds) {
    const int64_t end = Time::MonotonicTicks() + Clock::TicksOf(seconds);
    while (!isDone()) {
        if (Engine::IsQuitting()) throw PilotError("The game has ended");
        if (Time::MonotonicTicks() >= end) return false;
        RunFrame();
    }
    return true;
}

void Pilot::RunTime(const Words& words) {
    const float amount = NumberAt(words, 1);
    if (words.size() > 2 && words[2].starts_with("frame")) {
        RunFrames(static_cast<int32_t>(amount));
        return;
    }
    const int64_t end = Time::MonotonicTicks() + Clock::TicksOf(amount);
    while (Time::MonotonicTicks() < end && !Engine::IsQuitting()) RunFrame();
}

// ---- Looking ----

namespace {

// "text Gold", "no scene Title": something that is on the screen, or is not.
struct Condition {
    Condition(const std::vector<std::string>& words) {
        size_t at = 1;
        if (words[at] == "no") {
            isWanted = false;
            ++at;
        }
        if (at + 1 >= words.size()) throw PilotError("Say what to look for, and its name");
        kind = words[at];
        name = words[at + 1];
        next = at + 2;
        if (kind != "scene" && kind != "object" && kind != "window" && kind != "text")
            throw PilotError("\"" + kind + "\" is neither scene, object, window nor text");
    }

    bool IsThere() const {
        if (kind == "text") return !ScreenReader::FindTexts(name).empty();
        if (kind == "object") return !ScreenReader::FindObjects(name).empty();
        if (kind == "window")
            return !ScreenReader::FindComponents(name).empty() || !ScreenReader::FindObjects(name).empty();
        const std::vector<Scene*> scenes = Scenes::Loaded();
        return std::any_of(scenes.begin(), scenes.end(),
                           [this](const Scene* scene) { return scene->GetName() == name; });
    }
    bool Holds() const { return IsThere() == isWanted; }

    std::string Failure() const {
        return isWanted ? "There is no " + kind + " \"" + name + "\""
                        : "The " + kind + " \"" + name + "\" is there";
    }

    bool isWanted = true;
    std::string kind;
    std::string name;
    size_t next;  // index of the word behind it
};

}  // namespace

void Pilot::Wait(const Words& words) {
    const Condition condition(words);
    const float seconds = words.size() > condition.next ? NumberAt(words, condition.next) : patience;
    if (!RunUntil([&] { return condition.Holds(); }, seconds)) throw PilotError(condition.Failure());
}

void Pilot::See(const Words& words) {
    const Condition condition(words);
    if (!condition.Holds()) throw PilotError(condition.Failure());
}

void Pilot::Print(const Words&) { *output << ScreenReader::Describe() << std::flush; }

void Pilot::PrintLog(const Words&) {
    for (const LogRecorder::Line& line : log->lines) *output << line.text << '\n';
    *output << std::flush;
    log->lines.clear();
}

void Pilot::SetScreen(const Words& words) {
    Device::Get().screenWidth = std::clamp(static_cast<int32_t>(NumberAt(words, 1)), 1, 8192);
    Device::Get().screenHeight = std::clamp(static_cast<int32_t>(NumberAt(words, 2)), 1, 8192);
    RunFrames(1);
}

void Pilot::TakePicture(const Words& words) {
    // Without any way to draw, the log says so and the script goes on.
    if (!Window::IsOpen() && !Window::Open("Pictures", false)) return;
    const std::string path = pictures + "/" + words[1] + ".png";
    if (!Window::TakePicture().WritePng(path)) throw PilotError("The picture cannot be written to " + path);
    ++pictureCount;
}

// ---- Touching ----

void Pilot::Tap(const Words& words) {
    const std::string& target = words[1];
    Vector2 position;
    if (words.size() == 3 && ParseNumber<float>(target)) {
        position = {NumberAt(words, 1), NumberAt(words, 2)};
    } else {
        std::string obstacle;
        const auto findTarget = [&] {
            std::vector<Ref<SceneObject>> found = ScreenReader::FindObjects(target);
            if (found.empty()) found = ScreenReader::FindTexts(target);
            obstacle = "There is nothing of that name or text";
            for (const Ref<SceneObject>& each : found) {
                const ScreenReader::TouchPoint point = ScreenReader::FindTouchPoint(each);
                if (point.position) {
                    position = *point.position;
                    return true;
                }
                obstacle = "It cannot be touched: " + point.obstacle;
            }
            return false;
        };
        if (!RunUntil(findTarget, words.size() > 2 ? NumberAt(words, 2) : patience))
            throw PilotError(obstacle);
    }
    Input::PutDown(0, position);
    Input::PutUp(0, position);
    RunFrames(3);  // down, up, and what follows from it
}

void Pilot::Drag(const Words& words) {
    const Vector2 from(NumberAt(words, 1), NumberAt(words, 2));
    const Vector2 to(NumberAt(words, 3), NumberAt(words, 4));
    const float seconds = words.size() > 5 ? NumberAt(words, 5) : 0.3f;
    const auto steps = std::max(static_cast<int32_t>(seconds * Time::ticksPerSecond / ticksPerFrame), 2);
    Input::PutDown(0, from);
    RunFrames(1);
    for (int32_t step = 1; step <= steps; ++step) {
        Input::PutMove(0, from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps)));
        RunFrames(1);
    }
    Input::PutUp(0, to);
    RunFrames(2);
}

void Pilot::Type(const Words& words) {
    if (!RunUntil([] { return static_cast<bool>(InputField::Current()); }, patience))
        throw PilotError("No input field is being edited: tap one first");
    Input::PutText(words[1]);
    RunFrames(2);
}

void Pilot::PressEnter(const Words&) {
    for (const bool down : {true, false}) {
        Input::PutKey(Key::Return, down);
        RunFrames(1);
    }
}

void Pilot::PressBack(const Words&) {
    Input::PutKey(Key::Escape, true);
    Device::PressBack();
    RunFrames(1);
    Input::PutKey(Key::Escape, false);
    RunFrames(1);
}

}  // namespace engine
