// One step of a battle in full swing, without a screen: three heroes against ten monsters, nobody dying.
#include <malloc.h>

#include <benchmark/benchmark.h>

#include "assets/bundles/AssetBundleMgr.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/hud/ActorInfluence.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "battle/hud/BattleStageActorSlotScroll.h"
#include "battle/hud/BattleUI.h"
#include "core/loading/SceneNameConst.h"
#include "engine/Time.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/world/Transform.h"
#include "support/BattleField.h"
#include "ui/windows/UIMgr.h"

namespace {

struct Melee : BattleField {
    Melee() {
        Log::SetOutput(false);
        BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
        for (int32_t i = 0; i < 3; ++i) AddHero(i + 1, {0, 0, static_cast<float>(2 * i - 2)});
        for (int32_t i = 0; i < 10; ++i)
            AddMonster(5010 + 10 * (i % 6),
                       {static_cast<float>(4 + i / 5 * 2), 0, static_cast<float>(i % 5 * 2 - 4)}, 30);
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : stage->GetActorList(side))  // no single step may fell anybody
                unit->actorAbility().IncAbility(AbilityFromType::Affect_Self, GDE_AbilityType::RatioHP, 5000);
        for (int32_t i = 0; i < 50000; ++i) {  // until every pool has what it needs
            RunSteps(1);
            HealAll();
        }
    }

    void HealAll() const {
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : stage->GetActorList(side))
                if (ActorStatus& status = unit->actorStatus(); status.GetCurHPRatio() < 0.9f)
                    status.SetCurHP(status.GetMaxHP(), true, nullptr);
    }
};

// The units, their affects and the projectiles. The rest of the frame, walking included, runs outside the clock.
void BattleStep(benchmark::State& state) {
    Melee field;
    const double bytesBefore = static_cast<double>(mallinfo2().uordblks);
    field.stage->SetEnabled(false);
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        field.stage->UpdateActor(Time::FixedStep());
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        field.RunSteps(1);
        field.HealAll();
    }
    state.counters["standing"] = field.stage->GetValidActorCount(ActorType::Player) +
                                 field.stage->GetValidActorCount(ActorType::Enemy);
    state.counters["bytes grown"] = static_cast<double>(mallinfo2().uordblks) - bytesBefore;
}

// With walking, effects, sounds and floating texts.
void BattleFrame(benchmark::State& state) {
    Melee field;
    for (auto _ : state) {
        field.RunSteps(1);
        field.HealAll();
    }
}

// The fullest moment: 12 monsters, a boss, the whole interface, and more than 40 floating texts. At 60 frames
// a second, with all that the canvases make ready for drawing.
void FullestFrame(benchmark::State& state) {
    Melee field;
    field.frameSeconds = 1.0f / 60;
    const Ref<SceneObject> eye = SceneObject::Create("Camera");
    eye->tag = "MainCamera";
    eye->GetTransform().SetPosition({3, 2, -16});
    eye->AddComponent<Camera>();
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::Battle, {}, SceneNameConst::BATTLE_UI_DEFAULT,
                                          true);
    for (const float z : {-3.0f, 3.0f}) field.AddMonster(5010, {8, 0, z}, 30);
    field.Add(ActorType::Enemy, {.actorID = 6010, .actorLevel = 30, .spawnPos = {9, 0, 0}}, ActorFlag::Boss)
        ->_hpGaugeCount = 3;
    field.RunSteps(2);
    field.stage->CurBattleUI->battleStageActorGroup->Init(field.stage->GetActorList(ActorType::Player),
                                                          false);
    field.stage->UpdateBossUI();

    const Ref<SceneObject> layer = UIMgr::Instance()->actorInfluence();
    double texts = 0;
    for (auto _ : state) {
        field.HealAll();
        for (const Ref<Actor>& unit : field.stage->GetActorList(ActorType::Enemy))
            if (!unit->acotrInfluenceContainer()->IsThereWaitingInfluence())
                unit->actorStatus().PrintInfluence(HitType::Normal, 1234, {});
        const std::clock_t start = std::clock();
        Testing::RunFrame(field.frameSeconds);
        for (const Ref<Canvas>& canvas : Canvas::Shown()) benchmark::DoNotOptimize(&canvas->GetDrawList());
        state.SetIterationTime(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
        texts += static_cast<double>(layer->GetComponentsInChildren<ActorInfluence>().size());
    }
    state.counters["texts"] = benchmark::Counter(texts, benchmark::Counter::kAvgIterations);
    state.counters["standing"] = field.stage->GetValidActorCount(ActorType::Player) +
                                 field.stage->GetValidActorCount(ActorType::Enemy);
}

}  // namespace

BENCHMARK(BattleStep)->UseManualTime()->Iterations(50000)->Unit(benchmark::kMicrosecond);
BENCHMARK(BattleFrame)->Iterations(20000)->Unit(benchmark::kMicrosecond);
BENCHMARK(FullestFrame)->UseManualTime()->Iterations(3000)->Unit(benchmark::kMicrosecond);
