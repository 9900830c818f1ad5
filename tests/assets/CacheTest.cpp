#include "PatchWorld.h"
#include "assets/CacheMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/GameDB.h"
#include "support/GameData.h"

namespace {

// The real content, downloaded and opened as in the game.
class CacheTest : public PatchWorld {
protected:
    CacheTest() {
        Serve(GameDataFolder());
        BeginStart();
        EXPECT_TRUE(RunUntil([this] { return IsStarted(); }));
        AssetBundleMgr::Instance();
        raider = GameDB::Instance()->FindActor(5010);
        hunter = GameDB::Instance()->FindActor(5020);
    }
    ~CacheTest() override { SingletonData<>::ReleaseSingletons(); }

    void Apply(const DataRows<GDS_Actor>& wanted, bool dontRemove) {
        Routine work = CacheMgr::Instance()->IEnum_ApplyDontDestoryCache_ActorList(wanted, dontRemove);
        EXPECT_TRUE(RunUntil([&] { return !work.Step(); }));
    }
    static int32_t Count(PoolObjType pool, const char* file) {
        return ObjectPoolMgr::Instance()->GetUsableInstanceCount(pool, file);
    }

    DataRef<GDS_Actor> raider, hunter;
};

TEST_F(CacheTest, WhatABattleNeedsIsThereBeforeIt) {
    ASSERT_TRUE(raider && hunter);
    Apply({raider, raider, hunter}, false);
    EXPECT_EQ(Count(PoolObjType::ActorModel, "m_raider"), 2);
    EXPECT_EQ(Count(PoolObjType::ActorModel, "m_hunter"), 1);
    EXPECT_GE(Count(PoolObjType::Projectile, "arrow"), 1);
    EXPECT_EQ(Count(PoolObjType::Effect_Affect, "bleed_01"), 2);  // by the raiders' skill
    EXPECT_TRUE(CacheMgr::Instance()->IsCachedActor(hunter));

    Apply({raider}, true);  // the next part of the same battle
    EXPECT_EQ(Count(PoolObjType::ActorModel, "m_raider"), 2);
    EXPECT_TRUE(CacheMgr::Instance()->IsCachedActor(hunter));

    Apply({raider}, false);
    EXPECT_EQ(Count(PoolObjType::ActorModel, "m_hunter"), 0);
    EXPECT_FALSE(CacheMgr::Instance()->IsCachedActor(hunter));
}

}  // namespace
