#include <gtest/gtest.h>

#include "core/managers/SingletonComponent.h"
#include "core/managers/SingletonData.h"
#include "engine/Testing.h"
#include "engine/world/Callback.h"

static std::string hooks;  // what ran, in order

class FirstMgr : public SingletonComponent<FirstMgr> {
    DESCRIBED_COMPONENT
protected:
    void AwakeInstance() override { hooks += "first.awake "; }
    bool InitInstance() override {
        hooks += "first.init ";
        return true;
    }
    void ReleaseInstance() override { hooks += "first.release "; }
};

class SecondMgr : public SingletonComponent<SecondMgr> {
    DESCRIBED_COMPONENT
public:
    static inline bool fails = false;

protected:
    void AwakeInstance() override { hooks += "second.awake "; }
    bool InitInstance() override {
        hooks += "second.init ";
        return !fails;
    }
    void ReleaseInstance() override { hooks += "second.release "; }
};

class ThirdMgr : public SingletonComponent<ThirdMgr> {
    DESCRIBED_COMPONENT
protected:
    void ReleaseInstance() override { hooks += "third.release "; }
    void OnDisable() override { hooks += IsQuitting() ? "third.closed " : "third.open "; }
};

DESCRIBE_COMPONENT(FirstMgr, SingletonComponent<FirstMgr>, FIELDS())
DESCRIBE_COMPONENT(SecondMgr, SingletonComponent<SecondMgr>, FIELDS())
DESCRIBE_COMPONENT(ThirdMgr, SingletonComponent<ThirdMgr>, FIELDS())

struct StoreMgr : SingletonData<StoreMgr> {
    static inline std::function<bool(StoreMgr&)> init;
    int32_t value = 0;
    bool InitInstance() override {
        hooks += "store.init ";
        return !init || init(*this);
    }
    void ReleaseInstance() override { hooks += "store.release "; }
    void Add(int32_t more) { value += more; }
};

// Uses the other one when it is released, which makes that one anew.
struct NeedyMgr : SingletonData<NeedyMgr> {
    void ReleaseInstance() override {
        hooks += "needy.release ";
        StoreMgr::Instance()->value = 1;
    }
};

struct SingletonTest : ::testing::Test {
    SingletonTest() {
        hooks.clear();
        SecondMgr::fails = false;
        StoreMgr::init = nullptr;
    }
    std::string Hooks() { return std::exchange(hooks, {}); }
    TestWorld world;
};

TEST_F(SingletonTest, AComponentManagerIsMadeFoundAndKeptOnce) {
    const Ref<FirstMgr> made = FirstMgr::Instance();
    EXPECT_EQ(made->GetName(), "(Singleton)FirstMgr");
    EXPECT_EQ(Hooks(), "first.awake ");
    EXPECT_EQ(FirstMgr::Instance(), made);
    EXPECT_FALSE(made->isInitialized());

    // One that stands in a scene registers itself; a second one stays idle.
    const Ref<SecondMgr> placed = SceneObject::Create("Placed")->AddComponent<SecondMgr>();
    const Ref<SecondMgr> spare = SceneObject::Create("Spare")->AddComponent<SecondMgr>();
    EXPECT_EQ(Hooks(), "second.awake ");
    EXPECT_EQ(SecondMgr::Instance(), placed);
    EXPECT_TRUE(SingletonComponent<>::InitSingletons());
    EXPECT_FALSE(spare->isInitialized());
    EXPECT_EQ(Hooks(), "first.init second.init ");
}

TEST_F(SingletonTest, TheFirstFailureStopsTheOthersAndNamesItself) {
    FirstMgr::Instance();
    SecondMgr::Instance();
    ThirdMgr::Instance();
    SecondMgr::fails = true;
    Hooks();
    EXPECT_FALSE(SingletonComponent<>::InitSingletons());
    EXPECT_EQ(Hooks(), "first.init second.init ");
    EXPECT_FALSE(ThirdMgr::Instance()->isInitialized());
    // It gave no reason, but the player must read who it was; and it stays failed.
    EXPECT_EQ(SecondMgr::Instance()->initInstanceError, "SecondMgr");
    EXPECT_FALSE(SecondMgr::Instance()->Initialize());
    EXPECT_EQ(Hooks(), "");
}

TEST_F(SingletonTest, ReleaseGoesFromTheLastToTheFirstWhileLookUpsAreClosed) {
    const Ref<FirstMgr> first = FirstMgr::Instance();
    const Ref<SceneObject> object = first->GetObject();
    ThirdMgr::Instance();
    SecondMgr::Instance();
    SingletonComponent<>::InitSingletons();
    Hooks();

    SingletonComponent<>::ReleaseSingletons();
    EXPECT_EQ(Hooks(), "third.closed second.release third.release first.release ");
    EXPECT_TRUE(SingletonComponent<>::singletonList->empty());
    Testing::RunFrame();
    EXPECT_FALSE(first);
    EXPECT_FALSE(object);

    EXPECT_FALSE(FirstMgr::Instance()->isInitialized());
    *AbleInstance::isAble = false;
    try {
        FirstMgr::Instance();
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "Instance(FirstMgr) already destroyed on application quit.");
    }
}

TEST_F(SingletonTest, ADataManagerInitialisesInsideItsFirstUse) {
    StoreMgr::init = [](StoreMgr& self) { return StoreMgr::Instance().Get() == &self; };
    const Callback<void(int32_t)> add = Bind<&StoreMgr::Add>(StoreMgr::Instance());
    add(2);
    EXPECT_EQ(StoreMgr::Instance()->value, 2);
    EXPECT_EQ(StoreMgr::Instance()->initInstanceError, "");
    EXPECT_EQ(Hooks(), "store.init ");
}

TEST_F(SingletonTest, AThrowInAnInitialisationIsItsError) {
    StoreMgr::init = [](StoreMgr&) -> bool { throw std::runtime_error("table missing"); };
    EXPECT_EQ(StoreMgr::Instance()->initInstanceError, "table missing");
    EXPECT_FALSE(SingletonData<>::InitSingletons());
}

TEST_F(SingletonTest, ADataManagerThatAReleaseBroughtBackIsReleasedToo) {
    StoreMgr::Instance();
    NeedyMgr::Instance();
    Hooks();
    SingletonData<>::ReleaseSingletons();
    EXPECT_EQ(Hooks(), "store.release needy.release store.init store.release ");
    EXPECT_TRUE(SingletonData<>::singletonList->empty());
    EXPECT_EQ(StoreMgr::Instance()->value, 0);
}
