#pragma once

#include <functional>

#include "battle/actor/Actor.h"
#include "battle/flow/BattleActorData.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/Testing.h"
#include "engine/platform/Log.h"
#include "support/SampleWorld.h"

// A level field of the packed sample world with a battle that plays, without map or interface. The player is
// logged in and owns heroes 1 to 3 (Mark, Lion and Scarlet) with their skills and equipment. A test may change
// rows of `sample` only before the field exists: see the constructor.
//
//     struct DuelTest : ::testing::Test, BattleField {};
//     TEST_F(DuelTest, ...) {
//         AddHero(1, {0, 0, 0});
//         const Ref<Actor> monster = AddMonster(5010, {4, 0, 0});
//         EXPECT_TRUE(RunUntil([&] { return monster->isDie(); }));
//         EXPECT_EQ(Errors(), "");
//     }
struct BattleField {
    explicit BattleField(uint64_t seed = 1, const std::function<void(SampleWorld&)>& changeData = nullptr);
    ~BattleField();

    // Gives all units back and begins anew; the pools keep what they have.
    void NewFight(uint64_t seed);
    // Units stand idle at once. Empty when one cannot be made.
    Ref<Actor> AddHero(uint64_t serial, const Vector3& place);
    Ref<Actor> AddMonster(int32_t actorID, const Vector3& place, int32_t level = 1,
                          ActorFlag flag = ActorFlag::None);
    Ref<Actor> Add(ActorType side, const BattleActorData& data, ActorFlag flag = ActorFlag::None);

    void RunSteps(int32_t count);
    // Frame by frame; false when the time ran out.
    bool RunUntil(const std::function<bool()>& isDone, float seconds = 120);
    bool IsDecided() const;      // one side has nobody left
    std::string Errors() const;  // that were logged, a line each; also those of debug builds

    TestWorld world;
    SampleWorld sample;
    LogRecorder log;
    Ref<BattleStage> stage;
    float frameSeconds = 0.04f;
};
