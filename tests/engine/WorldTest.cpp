#include <gtest/gtest.h>

#include <map>
#include <unordered_map>

#include "engine/Testing.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

std::string calls;
std::string Calls() { return std::exchange(calls, ""); }

// Notes each hook as a letter and the object's name, then does what the test wants done in it.
class Probe : public Component {
    DESCRIBED_COMPONENT
public:
    using Action = std::function<void(Probe&)>;
    std::map<char, Action> actions;

protected:
    void OnCreate() override { Run('C'); }
    void OnEnable() override { Run('E'); }
    void OnStart() override { Run('S'); }
    void OnDisable() override { Run('D'); }
    void OnDestroy() override { Run('X'); }

private:
    void Run(char hook) {
        calls += hook + GetName() + " ";
        if (const auto found = actions.find(hook); found != actions.end()) Action(found->second)(*this);
    }
};
DESCRIBE_COMPONENT(Probe, Component, FIELDS())

class Updater : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnFixedUpdate() override { calls += "F" + GetName() + " "; }
    void OnUpdate() override { calls += "U" + GetName() + " "; }
    void OnLateUpdate() override { calls += "L" + GetName() + " "; }
};
DESCRIBE_COMPONENT(Updater, Component, FIELDS())

struct WorldTest : ::testing::Test {
    TestWorld world;
    LogRecorder log;

    WorldTest() { calls.clear(); }
    ~WorldTest() override {
        for (const LogRecorder::Line& line : log.lines) EXPECT_TRUE(expectErrors) << line.text;
    }

    bool expectErrors = false;

    // An inactive object with a probe on it and on each child.
    static Ref<SceneObject> Family(const std::string& name, std::initializer_list<const char*> children,
                                   std::map<char, Probe::Action> actions = {}) {
        const Ref<SceneObject> parent = SceneObject::Create(name);
        parent->SetActive(false);
        parent->AddComponent<Probe>()->actions = std::move(actions);
        for (const char* child : children) SceneObject::Create(child, parent)->AddComponent<Probe>();
        return parent;
    }
    static Ref<Probe> ProbeOf(const Ref<SceneObject>& parent, const char* child) {
        return parent->FindChild(child)->GetComponent<Probe>();
    }
};

// ---- Create, enable, start ----

TEST_F(WorldTest, HooksOfASubtreeRunInOrder) {
    const Ref<SceneObject> a = Family("a", {"b", "c"});
    EXPECT_EQ(Calls(), "");
    a->SetActive(true);
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Ca Cb Cc Ea Eb Ec ");
    Testing::RunFrames(2);
    EXPECT_EQ(Calls(), "Sa Sb Sc ");
    a->SetActive(false);
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Da Db Dc Ea Eb Ec ");
    Testing::RunFrame();
    DestroyNow(a);
    EXPECT_EQ(Calls(), "Da Db Dc Xa Xb Xc ");
}

TEST_F(WorldTest, AnObjectMaySwitchItselfOffAndOnInItsOwnCreateHook) {
    const Ref<SceneObject> a = Family("a", {"b"}, {{'C', [](Probe& self) {
                                                        self.GetObject()->SetActive(false);
                                                        self.GetObject()->SetActive(true);
                                                    }}});
    a->AddComponent<Probe>();
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Ca Ca Cb Ea Ea Eb ");

    // The same in a component that is added to an active object.
    class Flicker : public Component {
        void OnCreate() override {
            GetObject()->SetActive(false);
            GetObject()->SetActive(true);
            calls += "| ";
        }
        void OnEnable() override { calls += "flicker "; }
    };
    a->AddComponent<Flicker>();
    EXPECT_EQ(Calls(), "Da Da Db Ea Ea flicker Eb | ");
}

TEST_F(WorldTest, WhatIsActivatedInsideAHierarchyThatIsSwitchedOnIsEnabledWithIt) {
    const Ref<SceneObject> a = Family("a", {"b", "c"});
    const Ref<SceneObject> outside = Family("o", {});
    a->FindChild("c")->SetActive(false);
    a->GetComponent<Probe>()->actions['C'] = [&](Probe& self) {
        self.GetObject()->FindChild("c")->SetActive(true);
        SceneObject::Create("n", self.GetObject())->AddComponent<Probe>();
        outside->SetActive(true);  // is no part of it
        calls += "| ";
    };
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Ca Cc Cn Co Eo | Cb Ea Eb Ec En ");
}

TEST_F(WorldTest, AChildThatHidesItselfInItsCreateHookIsShownByItsParentsEnableHook) {
    const Ref<SceneObject> a = Family("a", {"b"});
    ProbeOf(a, "b")->actions['C'] = [](Probe& self) { self.GetObject()->SetActive(false); };
    a->GetComponent<Probe>()->actions['E'] = [](Probe& self) {
        self.GetObject()->GetChild(0)->SetActive(true);
    };
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Ca Cb Ea Eb ");
    EXPECT_TRUE(a->GetChild(0)->IsActive());
}

TEST_F(WorldTest, ADisabledComponentIsCreatedButNeitherEnabledNorStarted) {
    const Ref<SceneObject> a = Family("a", {});
    a->GetComponent<Probe>()->SetEnabled(false);
    a->SetActive(true);
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Ca ");
    a->GetComponent<Probe>()->SetEnabled(true);
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Ea Sa ");
}

TEST_F(WorldTest, AWindowMovesAndFlickersInItsStartHookWhileComponentsInsideWaitForTheirs) {
    const Ref<SceneObject> canvas = SceneObject::Create("canvas");
    const Ref<SceneObject> a = Family("a", {"b"});
    a->GetComponent<Probe>()->actions['S'] = [&](Probe& self) {
        self.GetObject()->SetParent(canvas);
        self.GetObject()->SetActive(false);
        self.GetObject()->SetActive(true);
        SceneObject::Create("n", canvas)->AddComponent<Probe>();
    };
    a->SetActive(true);
    Calls();
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Sa Da Db Ea Eb Cn En Sb ");  // what a start hook makes starts a frame later
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Sn ");
}

TEST_F(WorldTest, NoUpdateComesBeforeTheStartHook) {
    const Ref<SceneObject> a = SceneObject::Create("a");
    a->AddComponent<Updater>();
    a->AddComponent<Probe>();
    Testing::RunFrame(0.04f);
    EXPECT_EQ(Calls(), "Ca Ea Sa Fa Ua La ");
    a->SetActive(false);
    Testing::RunFrame(0.04f);
    EXPECT_EQ(Calls(), "Da ");
    a->SetActive(true);
    Testing::RunFrame(0.1f);
    EXPECT_EQ(Calls(), "Ea Fa Fa Ua La ");
}

TEST_F(WorldTest, AThrowingHookEndsOnlyItself) {
    expectErrors = true;
    const Ref<SceneObject> a = Family("a", {"b"}, {{'C', [](Probe&) { Ref<Probe>()->GetName(); }}});
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Ca Cb Ea Eb ");
    EXPECT_TRUE(log.Contains("Probe.OnCreate of \"a\""));
    EXPECT_EQ(log.lines.size(), 1u);
}

// ---- Disabling ----

TEST_F(WorldTest, AnObjectCannotActivateItselfInItsDisableHookButThoseBelowTakeWrites) {
    const Ref<SceneObject> a =
        Family("a", {"b"}, {{'D', [](Probe& self) { self.GetObject()->SetActive(true); }}});
    ProbeOf(a, "b")->actions['D'] = [](Probe& self) { self.GetObject()->SetActive(false); };
    a->SetActive(true);
    Calls();
    a->SetActive(false);
    EXPECT_EQ(Calls(), "Da Db ");
    EXPECT_FALSE(a->IsActiveSelf());
    EXPECT_FALSE(a->GetChild(0)->IsActiveSelf());
    a->SetActive(true);
    EXPECT_EQ(Calls(), "Ea ");
}

TEST_F(WorldTest, DisableHooksMayMoveChildrenOutAndDestroyFormerAncestors) {
    const Ref<SceneObject> pool = SceneObject::Create("pool");
    const Ref<SceneObject> top = SceneObject::Create("top");
    const Ref<SceneObject> a = Family("a", {"b", "c"});
    a->SetParent(top);
    a->SetActive(true);
    const Ref<SceneObject> b = a->FindChild("b");
    const Ref<SceneObject> c = a->FindChild("c");
    a->GetComponent<Probe>()->actions['D'] = [&](Probe& self) {
        b->SetParent(pool);  // goes on as if nothing had happened
        self.GetObject()->SetParent(nullptr);
        DestroyNow(top);
        DestroyNow(self.GetObject());
        calls += "| ";
    };
    Calls();
    a->SetActive(false);
    EXPECT_EQ(Calls(), "Da Dc Xa Xc | ");
    EXPECT_TRUE(b->IsActive());
    EXPECT_FALSE(a);
    EXPECT_FALSE(c);
    EXPECT_FALSE(top);
    Testing::RunFrame();
    EXPECT_EQ(pool->GetChildCount(), 1u);
}

TEST_F(WorldTest, AnObjectThatIsDestroyedBeforeItsTurnIsDisabledFirst) {
    const Ref<SceneObject> x = Family("x", {});
    const Ref<SceneObject> a = Family("a", {"b"}, {{'D', [&](Probe&) { DestroyNow(x); }}});
    x->GetComponent<Probe>()->actions['D'] = [&](Probe&) { a->GetChild(0)->SetParent(x); };
    a->SetActive(true);
    x->SetActive(true);
    Calls();
    a->SetActive(false);
    EXPECT_EQ(Calls(), "Da Dx Db Xx Xb ");
}

// ---- Destroying ----

TEST_F(WorldTest, DestroyKeepsTheObjectWholeUntilTheEndOfTheFrame) {
    const Ref<SceneObject> a = Family("a", {"b"});
    a->SetActive(true);
    const Ref<Probe> probe = ProbeOf(a, "b");
    Calls();
    Destroy(a);
    Destroy(a);
    EXPECT_TRUE(probe->IsActiveAndEnabled());
    EXPECT_EQ(Calls(), "");
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Sa Sb Da Db Xa Xb ");
    EXPECT_FALSE(a);
    EXPECT_FALSE(probe);
}

TEST_F(WorldTest, ReferencesHoldUntilTheLastDestroyHookAndNothingCanBeAttachedMeanwhile) {
    expectErrors = true;
    const Ref<SceneObject> other = SceneObject::Create("other");
    const Ref<SceneObject> a = Family("a", {"b"});
    a->SetActive(true);
    ProbeOf(a, "b")->actions['X'] = [&](Probe& self) {
        EXPECT_EQ(a->name, "a");
        EXPECT_TRUE(a->GetComponent<Probe>());
        other->SetParent(a);
        EXPECT_FALSE(SceneObject::Create("new", a));
        EXPECT_FALSE(a->AddComponent<Probe>());
        self.GetObject()->SetParent(nullptr);
        EXPECT_FALSE(SceneObject::Copy(a));
    };
    DestroyNow(a);
    EXPECT_EQ(log.lines.size(), 5u);
    EXPECT_FALSE(a);
    EXPECT_FALSE(other->GetParent());
}

TEST_F(WorldTest, DestroyHooksRunOnlyWhereCreateRan) {
    const Ref<SceneObject> a = Family("a", {"b"});
    a->GetChild(0)->SetActive(false);
    a->SetActive(true);
    Calls();
    DestroyNow(a);
    EXPECT_EQ(Calls(), "Da Xa ");
}

TEST_F(WorldTest, CodeThatDestroysItsOwnObjectRunsToItsEnd) {
    class Closing : public Component {
    public:
        std::string text = "still here, and long enough for the heap";
        std::string result;
        void OnUpdate() override {
            const Ref<SceneObject> object = GetObject();
            DestroyNow(object);
            EXPECT_FALSE(object);
            EXPECT_FALSE(GetObject());
            EXPECT_FALSE(IsActiveAndEnabled());
            result = text;
            calls = result;
        }
    };
    SceneObject::Create("a")->AddComponent<Closing>();
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "still here, and long enough for the heap");
}

TEST_F(WorldTest, AComponentCanBeDestroyedAlone) {
    expectErrors = true;
    const Ref<SceneObject> a = Family("a", {});
    a->SetActive(true);
    const Ref<Probe> probe = a->GetComponent<Probe>();
    DestroyNow(Ref<Transform>(&a->GetTransform()));
    EXPECT_TRUE(log.Contains("cannot be destroyed without its object"));
    DestroyNow(probe);
    EXPECT_EQ(Calls(), "Ca Ea Da Xa ");
    EXPECT_FALSE(probe);
    EXPECT_FALSE(a->GetComponent<Probe>());
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "");
}

// ---- References ----

TEST_F(WorldTest, ReferencesToTheDestroyedAreEmptyButStayApartAsKeys) {
    Ref<SceneObject> a = SceneObject::Create("a");
    Ref<SceneObject> b = SceneObject::Create("b");
    std::map<Ref<SceneObject>, int> ordered{{a, 1}, {b, 2}};
    std::unordered_map<Ref<Object>, int> hashed{{a, 1}, {b, 2}};
    EXPECT_NE(a, b);
    DestroyNow(a);
    DestroyNow(b);
    EXPECT_EQ(a, b);
    EXPECT_EQ(a, nullptr);
    Testing::RunFrame();
    const Ref<SceneObject> c = SceneObject::Create("c");  // in the memory of one of them
    EXPECT_EQ(a, nullptr);
    EXPECT_NE(c, a);
    EXPECT_EQ(ordered[a] + 10 * ordered[b] + 100 * ordered[c], 21);
    EXPECT_EQ(hashed[a] + 10 * hashed[b] + 100 * hashed[c], 21);
    EXPECT_THROW(a->GetParent(), EmptyReferenceError);
}

// ---- The tree ----

TEST_F(WorldTest, BadMovesAreRefused) {
    expectErrors = true;
    const Ref<SceneObject> a = SceneObject::Create("a");
    const Ref<SceneObject> b = SceneObject::Create("b", a);
    a->SetParent(b);
    a->SetParent(a);
    EXPECT_FALSE(a->GetParent());
    EXPECT_EQ(log.Count(LogLevel::Error), 2u);
}

TEST_F(WorldTest, AMoveKeepsTheWorldPlacementOrTheLocalValues) {
    const Ref<SceneObject> parent = SceneObject::Create("parent");
    parent->GetTransform().SetPosition({10, 0, 0});
    const Ref<SceneObject> a = SceneObject::Create("a");
    const Ref<SceneObject> b = SceneObject::Create("b");
    for (const Ref<SceneObject>& object : {a, b}) object->GetTransform().SetPosition({1, 0, 0});
    a->SetParent(parent);
    b->SetParent(parent, false);
    EXPECT_EQ(a->GetTransform().GetPosition().x, 1);
    EXPECT_EQ(b->GetTransform().GetPosition().x, 11);
}

TEST_F(WorldTest, SiblingsKeepTheirOrder) {
    const Ref<SceneObject> parent = SceneObject::Create("parent");
    for (const char* name : {"a", "b", "c", "d"}) SceneObject::Create(name, parent);
    const auto order = [&] {
        std::string names;
        for (const Ref<SceneObject>& child : parent->GetChildren()) names += child->name;
        return names;
    };
    parent->FindChild("a")->SetAsLastSibling();
    EXPECT_EQ(order(), "bcda");
    parent->FindChild("d")->SetAsFirstSibling();
    EXPECT_EQ(order(), "dbca");
    parent->FindChild("d")->SetSiblingIndex(2);
    EXPECT_EQ(order(), "bcda");
    parent->FindChild("c")->SetParent(parent);
    EXPECT_EQ(order(), "bcda");
    EXPECT_EQ(parent->FindChild("a")->GetSiblingIndex(), 3u);
}

TEST_F(WorldTest, ComponentsAreFoundUpAndDownTheTreeInOrder) {
    const Ref<SceneObject> a = Family("a", {"b", "c"});
    const Ref<SceneObject> deep = SceneObject::Create("deep", a->FindChild("b"));
    const Ref<Probe> probe = deep->AddComponent<Probe>();
    EXPECT_EQ(deep->GetComponentInParents<Probe>(), probe);
    EXPECT_EQ(deep->GetOutermostComponentInParents<Component>()->GetName(), "a");
    EXPECT_EQ(a->FindChild("b/deep"), deep);
    EXPECT_FALSE(a->FindChild("deep"));

    EXPECT_FALSE(a->GetComponentInChildren<Probe>());
    std::string names;
    for (const Ref<Probe>& found : a->GetComponentsInChildren<Probe>(true)) names += found->GetName() + " ";
    EXPECT_EQ(names, "a b deep c ");
    a->SetActive(true);
    a->FindChild("b")->SetActive(false);
    EXPECT_EQ(a->GetComponentsInChildren<Probe>().size(), 2u);
    EXPECT_EQ(Scenes::FindObject("c"), a->FindChild("c"));
    EXPECT_FALSE(Scenes::FindObject("deep"));
}

}  // namespace
