#include "engine/world/Event.h"

#include <string>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/world/Component.h"

using namespace engine;

namespace {

std::string trace;  // who was called, in order

void NoteFree(int value) { trace += "free" + std::to_string(value) + " "; }

class Door : public Component {
    DESCRIBED_COMPONENT
public:
    virtual void OnOpen() { trace += "door "; }
    virtual void OnClose() { trace += "close "; }
    void OnKnock(std::string who) { trace += who + " "; }
    void OnRow(int row, int value) { trace += std::to_string(row) + ":" + std::to_string(value) + " "; }
    void OnValue(int value) { trace += std::to_string(value) + " "; }
    int Answer() const { return 7; }

    Event<>* event = nullptr;
    SceneEvent<int>* sceneEvent = nullptr;
    void RemoveAll() {
        trace += "remove ";
        event->Clear();
    }
    void AddAnother() {
        trace += "add ";
        event->Add(Bind<&Door::OnOpen>(this));
    }
    void Vanish() {
        trace += "vanish ";
        DestroyNow(GetObject());
    }
    void Fail() { throw std::runtime_error("a broken door"); }
    void Replace() {
        trace += "replace ";
        *sceneEvent = SceneEvent<int>();
    }
};
DESCRIBE_COMPONENT(Door, Component, FIELDS(), OPERATIONS(OnOpen, OnValue, Replace))

class Gate : public Door {
    DESCRIBED_COMPONENT
public:
    void OnOpen() override { trace += "gate "; }
};
DESCRIBE_COMPONENT(Gate, Door, FIELDS())

struct Bell : SharedSelf<Bell> {
    ~Bell() { trace += "~bell "; }
    void Ring() { trace += "ring "; }
    Callback<void()> MakeCallback() { return Bind<&Bell::Ring>(this); }
};

struct EventTest : testing::Test {
    EventTest() { trace.clear(); }

    static Ref<Door> MakeDoor() { return SceneObject::Create("door")->AddComponent<Door>(); }
    template <class Event, class... Args> static std::string Raise(const Event& event, Args... args) {
        trace.clear();
        event.Raise(args...);
        return trace;
    }

    TestWorld world;
    Ref<Door> door = MakeDoor();
};

}  // namespace

using CallbackTest = EventTest;

TEST_F(CallbackTest, EqualWhenTargetAndOperationAre) {
    using Call = Callback<void()>;
    const Ref<Gate> gate = SceneObject::Create("gate")->AddComponent<Gate>();
    const Call open = Bind<&Door::OnOpen>(door);
    EXPECT_EQ(open, Call(Bind<&Door::OnOpen>(door.Get())));
    EXPECT_NE(open, Call(Bind<&Door::OnClose>(door)));
    EXPECT_NE(open, Call(Bind<&Door::OnOpen>(MakeDoor())));
    EXPECT_EQ(Call(Bind<&Door::OnOpen>(gate)), Call(Bind<&Gate::OnOpen>(gate)));  // overridden
    EXPECT_EQ(TypeOf<Door>().FindOperation("OnOpen")->identity, detail::OperationIdentity<&Gate::OnOpen>());
    EXPECT_EQ(Callback<void(int)>(Bind<&Door::OnRow>(door, 1)),
              Callback<void(int)>(Bind<&Door::OnRow>(door, 2)));

    const auto lambda = [] { trace += "lambda "; };
    const Call first = Bind(door, lambda);
    const Call copy = first;
    EXPECT_EQ(first, copy);
    EXPECT_NE(first, Call(Bind(door, lambda)));
    EXPECT_EQ(Call(), Call(Bind<&Door::OnOpen>(Ref<Door>())));
}

TEST_F(CallbackTest, DoesNothingOnceItsTargetIsDestroyedButKeepsAPlainOneAlive) {
    const Callback<int()> answer = Bind<&Door::Answer>(door);
    const Callback<void()> lambda = Bind(door, [] { trace += "lambda "; });
    const Callback<void(int)> row = Bind<&Door::OnRow>(door, 3);
    EXPECT_EQ(answer(), 7);
    row(4);
    DestroyNow(door->GetObject());
    EXPECT_FALSE(answer || lambda || row);
    EXPECT_EQ(answer(), 0);
    lambda();
    row(5);
    EXPECT_EQ(trace, "3:4 ");

    trace.clear();
    Callback<void()> ring = MakeShared<Bell>()->MakeCallback();
    ring();
    ring = nullptr;
    EXPECT_EQ(trace, "ring ~bell ");
}

TEST_F(CallbackTest, MayReplaceItselfDuringTheCall) {
    Callback<void()> callback;
    callback = Bind(door, [&callback, text = std::string("still here after the callback is gone ")] {
        callback = nullptr;
        trace += text;
    });
    callback();
    EXPECT_EQ(trace, "still here after the callback is gone ");
}

TEST_F(EventTest, TheSameListenerCountsTwiceAndTheLastOneGoesFirst) {
    Event<int> event;
    event.Add(Bind<&NoteFree>());
    event.Add(Bind<&Door::OnValue>(door));
    event.Add(Bind<&NoteFree>());
    EXPECT_EQ(Raise(event, 1), "free1 1 free1 ");
    event.Remove(Bind<&NoteFree>());
    event.Remove(Bind<&Door::OnRow>(door, 1));  // unknown
    EXPECT_EQ(Raise(event, 2), "free2 2 ");
}

TEST_F(EventTest, ARaiseCallsTheListenersThatItBeganWith) {
    Event<> event;
    door->event = &event;
    event.Add(Bind<&Door::AddAnother>(door));
    event.Add(Bind<&Door::RemoveAll>(door));
    event.Add(Bind<&Door::OnClose>(door));
    EXPECT_EQ(Raise(event), "add remove close ");
    EXPECT_FALSE(event.HasListeners());
    EXPECT_EQ(Raise(event), "");
}

TEST_F(EventTest, DeadListenersAreSkippedAndDoNotCount) {
    const Ref<Door> other = MakeDoor();
    Event<> event;
    event.Add(Bind<&Door::Vanish>(door));
    event.Add(Bind<&Door::OnOpen>(door));
    event.Add(Bind<&Door::OnClose>(other));
    EXPECT_EQ(Raise(event), "vanish close ");
    EXPECT_TRUE(event.HasListeners());
    DestroyNow(other);
    EXPECT_FALSE(event.HasListeners());
    event.Add(Bind<&Door::OnClose>(other));
    EXPECT_FALSE(event.HasListeners());
}

TEST_F(EventTest, AThrowEndsOnlyItsOwnCall) {
    LogRecorder log;
    Event<std::string> event;
    event.Add(Bind(door, [](const std::string&) { throw 5; }));
    event.Add(Bind(door, [](std::string text) { std::string(std::move(text)).clear(); }));
    event.Add(Bind<&Door::OnKnock>(door));
    EXPECT_EQ(Raise(event, std::string("a visitor with a long enough name")),
              "a visitor with a long enough name ");
    EXPECT_TRUE(log.Contains("event listener Door of \"door\": "));
}

TEST_F(EventTest, CopiesAndReplacementsAreIndependent) {
    Event<> event, copy;
    event.Add(Bind<&Door::OnOpen>(door));
    copy = event;
    copy.Add(Bind<&Door::OnClose>(door));
    EXPECT_EQ(Raise(event), "door ");
    event = {};
    EXPECT_EQ(Raise(event), "");
    EXPECT_EQ(Raise(copy), "door close ");
}

TEST_F(EventTest, WhatTheSceneBindsComesBeforeListeners) {
    using Argument = SceneBinding::Argument;
    const auto operation = [](const char* name) { return TypeOf<Door>().FindOperation(name); };
    SceneEvent<int> event;
    event.Add(Bind<&NoteFree>());
    event.bindings = {
        {door, operation("OnValue"), Argument::FromEvent, nullptr},
        {door, operation("OnValue"), Argument::Fixed, std::make_shared<int>(5)},
        {door, operation("OnOpen"), Argument::None, nullptr},
        {nullptr, operation("OnOpen"), Argument::None, nullptr},
    };
    EXPECT_EQ(Raise(event, 1), "1 5 door free1 ");
    event.bindingsEnabled = false;
    EXPECT_EQ(Raise(event, 2), "free2 ");
    event.bindingsEnabled = true;
    event.Clear();
    EXPECT_EQ(Raise(event, 3), "3 5 door ");

    // A binding that takes an argument gets none: an error in the scene, not a crash.
    LogRecorder log;
    event.bindings = {{door, operation("OnValue"), Argument::None, nullptr}};
    EXPECT_EQ(Raise(event, 4), "");
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);

    // The event is replaced while it calls.
    door->sceneEvent = &event;
    event.bindings = {{door, operation("Replace"), Argument::None, nullptr},
                      {door, operation("OnOpen"), Argument::None, nullptr}};
    event.Add(Bind<&NoteFree>());
    EXPECT_EQ(Raise(event, 5), "replace door free5 ");
    EXPECT_EQ(Raise(event, 6), "");
}
