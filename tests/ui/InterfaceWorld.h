#pragma once

#include <string>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/pilot/Pilot.h"
#include "engine/platform/Log.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindow.h"
#include "ui/windows/UIMgr.h"

// The game's own interface with its bundles, as after a start, and a window of each type that the tests ask
// for.
class InterfaceWorld : public ::testing::Test {
protected:
    InterfaceWorld();
    void TearDown() override;  // complains about scenes and templates that do not fit their classes

    // A change of the main scene as the loading tasks do it.
    void ChangeScene(const std::string& name);

    engine::TestWorld world;
    engine::LogRecorder log;
    engine::Ref<UIMgr> windows;
    engine::Pilot pilot;
};

// Says in its title which window it is.
class TestWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    using MainWindow::ListenWhileOpen;

    WindowType type = WindowType::none;
    int32_t openings = 0;
    bool isOpened = false;  // its opening routine, which takes a moment, has come to its end

protected:
    WindowType GetWindowType() const override { return type; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
};

class TestSubWindow : public SubWindow {
    DESCRIBED_COMPONENT
public:
    SubWindowType type = SubWindowType::none;
    WindowType parent = WindowType::none;

protected:
    SubWindowType GetWindowType() const override { return type; }
    WindowType GetParentType() const override { return parent; }
    void InitWindow() override {}
    Routine OnProcess_Open() override { co_return; }
    Routine OnProcess_Close() override { co_return; }
};
