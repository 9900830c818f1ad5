#include <gtest/gtest.h>

#include "core/pools/ObjectPoolMgr.h"
#include "core/pools/SelfPoolClass.h"
#include "core/pools/SelfPoolObject.h"
#include "engine/Testing.h"

// Sends others back when it is put away itself.
class PooledPart : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<SceneObject> companion;

protected:
    void OnDisable() override {
        if (!ObjectPoolMgr::IsQuitting()) ObjectPoolMgr::Instance()->RemoveInstance(companion);
    }
};
DESCRIBE_COMPONENT(PooledPart, Component, FIELDS())

namespace {

struct PoolTest : ::testing::Test {
    static constexpr PoolObjType pool = PoolObjType::Effect;

    PoolTest() : pools(ObjectPoolMgr::Instance()), shelf(SceneObject::Create("Shelf")) {
        shelf->SetActive(false);
        shelf->SurviveSceneLoads();
    }

    Ref<Template> MakeTemplate(const std::string& name) {
        const Ref<SceneObject> root = SceneObject::Create(name, shelf);
        root->AddComponent<PooledPart>();
        return Template::Create(root);
    }
    // A background load leaves an entry behind that waits for its template.
    ObjectPoolMgr::Entry Add(const std::string& name, PoolObjType type = pool) {
        pools->LoadAsync<PooledPart>(pools, {}, type, AssetBundleType::Effects, name, {});
        const ObjectPoolMgr::Entry entry = pools->GetLoadedPoolObjectData(type, name);
        entry->SetPrefabOrg(MakeTemplate(name));
        entry->NowAsyncLoading = false;
        return entry;
    }
    Ref<SceneObject> Take(const std::string& name, PoolObjType type = pool) {
        const Ref<SceneObject> taken = pools->Load(type, AssetBundleType::Effects, name, {});
        taken->SetActive(true);
        return taken;
    }
    void Pin(int32_t count, const std::string& name) {
        pools->IncreaseDontDestroyCache(count, pool, AssetBundleType::Effects, name, {});
    }

    TestWorld world;
    Ref<ObjectPoolMgr> pools;
    Ref<SceneObject> shelf;
};

TEST_F(PoolTest, AReturnedCopyIsTakenAgainAndAnythingElseIsIgnored) {
    const ObjectPoolMgr::Entry entry = Add("spark");
    const Ref<SceneObject> first = Take("spark");
    const Ref<SceneObject> second = Take("spark");
    EXPECT_NE(first, second);
    pools->RemoveInstance(first);
    pools->RemoveInstance(first);
    pools->RemoveInstance(SceneObject::Create("stranger"));
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(entry->usableInstanceCount(), 1);
    EXPECT_EQ(entry->totalInstanceCount(), 2);
    EXPECT_EQ(Take("spark"), first);
}

TEST_F(PoolTest, ACopyWithoutTheWantedComponentGoesBackAtOnce) {
    const ObjectPoolMgr::Entry entry = Add("spark");
    EXPECT_FALSE(pools->Load<ObjectPoolMgr>(pool, AssetBundleType::Effects, "spark", {}));
    EXPECT_EQ(entry->usableInstanceCount(), 1);
    EXPECT_EQ(entry->totalInstanceCount(), 1);
    EXPECT_FALSE(pools->Load(pool, AssetBundleType::Effects, "unknown", {}));
    EXPECT_FALSE(pools->IsExistObject(pool, "unknown"));
}

TEST_F(PoolTest, AReturnFromInsideAReturnWaitsForTheNextTake) {
    const ObjectPoolMgr::Entry entry = Add("spark");
    const Ref<SceneObject> outer = Take("spark");
    const Ref<SceneObject> inner = Take("spark");
    outer->GetComponent<PooledPart>()->companion = inner;

    pools->RemoveInstance(outer);
    EXPECT_FALSE(inner->IsActive());
    EXPECT_EQ(entry->usableInstanceCount(), 1);
    EXPECT_EQ(entry->totalInstanceCount(), 2);
    Take("spark");
    EXPECT_EQ(entry->usableInstanceCount(), 1);
    EXPECT_EQ(entry->totalInstanceCount(), 2);
}

TEST_F(PoolTest, PinnedCopiesSurviveAClearAndTheOthersGo) {
    const ObjectPoolMgr::Entry entry = Add("spark");
    Add("smoke");
    Take("spark");
    Take("smoke");
    Pin(3, "spark");
    pools->ApplyDontDestoryCache();
    EXPECT_EQ(entry->usableInstanceCount(), 2);  // the one in use counts
    pools->ApplyDontDestoryCache();
    EXPECT_EQ(entry->usableInstanceCount(), 2);

    pools->Clear();
    Testing::RunFrame();
    EXPECT_EQ(entry->totalInstanceCount(), 3);
    EXPECT_FALSE(pools->IsExistObject(pool, "smoke"));
    const Ref<SceneObject> pinned = Take("spark");
    EXPECT_EQ(entry->usableInstanceCount(), 2);
    pools->RemoveInstance(pinned);

    pools->DecreaseDontDestoryCache(5, pool, AssetBundleType::Effects, "spark", {});  // not below 0
    pools->ApplyDontDestoryCache();
    EXPECT_FALSE(pools->IsExistObject(pool, "spark"));
}

TEST_F(PoolTest, WhatNobodyPinsAnyMoreGoesWithItsEntry) {
    Add("spark");
    Pin(1, "spark");
    pools->ApplyDontDestoryCache();
    const Ref<SceneObject> pinned = Take("spark");
    pools->RemoveInstance(pinned);
    pools->ClearDontDestroyCacheCount(pool);
    pools->Clear();
    Testing::RunFrame();
    EXPECT_FALSE(pools->IsExistObject(pool, "spark"));
    EXPECT_FALSE(pinned);
}

TEST_F(PoolTest, AClearTakesBackEvenWhatSomebodyDestroyed) {
    const ObjectPoolMgr::Entry entry = Add("spark");
    DestroyNow(Take("spark"));
    Take("spark");
    pools->Clear();
    EXPECT_EQ(entry->totalInstanceCount(), 0);
    EXPECT_FALSE(pools->IsExistObject(pool, "spark"));
}

TEST_F(PoolTest, OneIdleModelTooManyEmptiesTheIdleModels) {
    constexpr PoolObjType models = PoolObjType::ActorModel;
    const ObjectPoolMgr::Entry kept = Add("hero", models);
    Add("monster", models);
    pools->IncDontDestroy(Take("hero", models));
    pools->SetOverflowSmallUpperLimit(true);
    std::vector<Ref<SceneObject>> taken;
    for (int i = 0; i < 3; ++i) taken.push_back(Take("monster", models));
    pools->RemoveInstance(taken[0]);
    pools->RemoveInstance(taken[1]);
    EXPECT_EQ(pools->GetUsableInstanceCount(models, "monster"), 2);
    pools->RemoveInstance(taken[2]);
    EXPECT_FALSE(pools->IsExistObject(models, "monster"));
    EXPECT_EQ(kept->totalInstanceCount(), 1);
}

TEST_F(PoolTest, AWalkOverSeveralFramesMayLoseEntries) {
    for (const char* name : {"a", "b", "c"}) {
        Add(name);
        Pin(1, name);
    }
    pools->StartRoutine(pools->IEnum_ApplyDontDestoryCache());
    while (pools->GetTotalInstanceCount(pool, "a") == 0) Testing::RunFrame();
    pools->ClearDontDestroyCacheCount(pool);
    pools->Clear();
    Testing::RunFrames(40);
    for (const char* name : {"a", "b", "c"}) EXPECT_FALSE(pools->IsExistObject(pool, name));
}

// ---- Pools of plain objects ----

struct Record {
    int32_t value = 0;
};

TEST_F(PoolTest, PlainObjectsComeBackInTheOrderInWhichTheyWentAndEachPoolCountsItsOwn) {
    SelfPoolClass<Record> left;
    SelfPoolClass<Record> right;
    const Shared<Record> a = left.Load();
    const Shared<Record> b = left.Load();
    left.Unload(a);
    right.Unload(b);
    right.Unload(nullptr);
    EXPECT_EQ(left.useCount(), 1);
    EXPECT_EQ(right.useCount(), -1);
    EXPECT_EQ(right.Load(), a);
    EXPECT_EQ(left.Load(), b);
}

TEST_F(PoolTest, EveryRestartEmptiesThePlainPoolsNotJustTheFirst) {
    static SelfPoolClass<Record> lasting;
    for (int restart = 0; restart < 2; ++restart) {
        const Shared<Record> used = lasting.Load();
        lasting.Unload(used);
        lasting.Load();
        lasting.Unload(used);
        SelfPoolMgr::Release();
        EXPECT_EQ(lasting.useCount(), 0);
        EXPECT_NE(lasting.Load(), used);
    }
}

TEST_F(PoolTest, ASmallPoolTellsItsTemplatesApartAndTakesNothingBackAfterItsRelease) {
    const Ref<Template> red = MakeTemplate("red");
    const Ref<Template> blue = MakeTemplate("blue");
    SelfPoolObject small;
    const Ref<SceneObject> parent = SceneObject::Create("parent");
    const Ref<SceneObject> first = small.Load(red, parent, "red");
    small.Unload(first);
    EXPECT_NE(small.Load(blue, parent, "blue"), first);
    EXPECT_EQ(small.Load(red, parent, "red"), first);
    small.Release();
    Testing::RunFrame();
    EXPECT_FALSE(first);
    EXPECT_FALSE(small.Load(parent));
    const Ref<SceneObject> late = small.Load(blue, parent, "blue");
    small.Unload(late);
    EXPECT_TRUE(late->IsActive());
}

}  // namespace
