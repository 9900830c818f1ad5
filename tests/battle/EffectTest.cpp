#include <gtest/gtest.h>

#include "assets/ResourceMgr.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorItemModel.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/DistortionMgr.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/FX_Player.h"
#include "battle/combat/effects/Helper_FSMSkill_Effect.h"
#include "battle/combat/effects/TextureAnimations.h"
#include "battle/combat/effects/UltimateSkillAction.h"
#include "battle/combat/effects/UltimateSkillActionMgr.h"
#include "battle/combat/effects/VFXElements.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/Time.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/Camera.h"
#include "engine/space/LineRenderer.h"
#include "engine/space/Material.h"
#include "engine/space/ParticleSystem.h"
#include "engine/space/Shader.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "support/BattleField.h"
#include "ui/windows/UIMgr.h"

namespace {

using Attach = EFFECT_ATTACH_TYPE;
using Forward = EFFECT_FORWARD_TYPE;

#define EXPECT_AT(actual, ...) EXPECT_LT(Vector3::Distance(actual, __VA_ARGS__), 0.001f)

struct EffectTest : ::testing::Test, BattleField {
    // From scene text; each renderer gets a material.
    static Ref<SceneObject> Build(std::string_view text) {
        const Ref<SceneObject> source = SceneBuilder("test", nullptr).Build(text, Scenes::Shelf()).front();
        const Ref<SceneObject> parent = SceneObject::Create("Parent");
        parent->SetActive(false);
        const Ref<SceneObject> copy = SceneObject::Copy(source, parent);
        for (const Ref<Renderer>& renderer : copy->GetComponentsInChildren<Renderer>(true))
            renderer->SetMaterial(Material::Create(Shader::Create("plain")));
        parent->SetActive(true);
        return copy;
    }

    static Ref<FXEffect> Start(std::string_view text) {
        const Ref<FXEffect> effect = Build(text)->GetComponent<FXEffect>();
        effect->Init_Default();
        return effect;
    }

    static Ref<FXEffect> Fire(const Ref<Actor>& unit, Attach attach, BONE_TYPE bone = {},
                              Forward forward = {}) {
        return FXEffectMgr::Instance()->CreateFXEffect(unit->GetObject(),
                                                       unit->actorModel().modelController(), unit->isPause(),
                                                       {.sEffectName = "slash_01",
                                                        .eBoneType = bone,
                                                        .eEffectAttachType = attach,
                                                        .eEffectForwardType = forward,
                                                        .vEffectOffsetPos = {0, 1, 2},
                                                        .vEffectOffsetScale = {3, 3, 3}});
    }

    static Ref<Camera> AddCamera() {
        return Build("Eye tag=MainCamera [0 5 -10 30 40 0] Camera")->GetComponent<Camera>();
    }

    static Ref<DistortionMgr> AddDistortion() {
        const Ref<SceneObject> eye =
            Build("Eye off Camera DistortionMgr(_mainCam=. _distortionCam=Bends)\n  Bends off Camera");
        const Ref<DistortionMgr> distortion = eye->GetComponent<DistortionMgr>();
        distortion->_shockwaveShader = Shader::Create("wave");
        distortion->_distortionMaterial = Material::Create(Shader::Create("bend"));
        eye->SetActive(true);
        return distortion;
    }
};

TEST_F(EffectTest, RequestsArePlacedAndFollowAsTheirTypesSay) {
    // The owner looks along +z, then steps 10 along x and looks along -x.
    const struct {
        Attach attach;
        Forward forward;
        Vector3 place, facing, laterPlace, laterFacing;
    } cases[] = {
        {Attach::ONCE_POSITION, Forward::ACTOR, {0, 1, 2}, {0, 0, 1}, {0, 1, 2}, {0, 0, 1}},
        {Attach::ONCE_FRONT, Forward::TEAM, {2, 1, 0}, {1, 0, 0}, {2, 1, 0}, {1, 0, 0}},
        {Attach::ATTACH, Forward::TEAM, {0, 1, 2}, {0, 0, 1}, {8, 1, 0}, {-1, 0, 0}},
        {Attach::UPDATE, Forward::ACTOR, {0, 1, 2}, {0, 0, 1}, {8, 1, 0}, {-1, 0, 0}},
        {Attach::TARGET_UPDATE, Forward::TEAM, {2, 1, 0}, {1, 0, 0}, {8, 1, 0}, {1, 0, 0}},
    };
    const auto model = AddMonster(5010, {})->actorModel().modelController();
    for (const auto& expected : cases) {
        SCOPED_TRACE(EnumText(expected.attach));
        const Ref<SceneObject> owner = SceneObject::Create("Owner");
        const Ref<FXEffect> effect = FXEffectMgr::Instance()->CreateFXEffect(
            owner, model, false,
            {"slash_01", {}, expected.attach, expected.forward, {0, 1, 2}, {}, {3, 3, 3}});
        const Transform& place = effect->GetTransform();
        EXPECT_AT(place.GetPosition(), expected.place);
        EXPECT_AT(place.GetForward(), expected.facing);
        EXPECT_AT(place.GetLocalScale(), {3, 3, 3});
        owner->GetTransform().SetPosition({10, 0, 0});
        owner->GetTransform().SetForward({-1, 0, 0});
        RunSteps(1);
        EXPECT_AT(place.GetPosition(), expected.laterPlace);
        EXPECT_AT(place.GetForward(), expected.laterFacing);
        effect->Release();
    }
}

TEST_F(EffectTest, NothingIsMadeForBadNamesAbsentOwnersOrWhileSkipping) {
    const Ref<FXEffectMgr> effects = FXEffectMgr::Instance();
    for (const char* name : {"", "None", "../effects/slash_01", "a\\b"}) {
        EXPECT_FALSE(effects->CreateFXEffect_Default(name));
        EXPECT_FALSE(ResourceMgr::Instance()->LoadProjectile(name));
    }
    EXPECT_EQ(Errors(), "") << "the pool was not asked";

    const Ref<Actor> unit = AddMonster(5010, {});
    effects->IsSkip = true;
    EXPECT_FALSE(Fire(unit, Attach::ATTACH));
    effects->IsSkip = false;
    unit->GetObject()->SetActive(false);
    EXPECT_FALSE(Fire(unit, Attach::ATTACH));
}

TEST_F(EffectTest, LifeTimesAreKeptWithinTheirLimits) {
    const struct {
        const char* lifeTime;
        bool isOnItem;
        int32_t frames;  // of half a second, until it is released
    } cases[] = {{"1", false, 3}, {"-1", false, 5}, {"300", false, 241}, {"0", false, 241}, {"0", true, 300}};
    for (const auto& [lifeTime, isOnItem, frames] : cases) {
        const Ref<FXEffect> effect =
            Start("Spark FXEffect FX_LifeTime(LifeTime=" + std::string(lifeTime) + ")");
        effect->_attachedToItem = isOnItem;
        int32_t lived = 0;
        for (; effect && lived < 300; ++lived) Testing::RunFrame(0.5f);
        EXPECT_EQ(lived, frames) << lifeTime;
    }
}

TEST_F(EffectTest, AnOwnersPauseHoldsHisEffectsUntilHeDies) {
    const Ref<Actor> owner = AddMonster(5010, {}), other = AddMonster(5010, {5, 0, 0});
    const Ref<FXEffect> held = Fire(owner, Attach::ONCE_POSITION), free = Fire(other, Attach::ONCE_POSITION);
    owner->PauseInc(other);
    RunSteps(150);
    EXPECT_TRUE(held);
    EXPECT_FALSE(free);
    FXEffectMgr::OnDieActor(owner->GetObject());
    RunSteps(150);
    EXPECT_FALSE(held);
}

TEST_F(EffectTest, WhatHangsOnAUnitGoesBackWithItAndTheRestPlaysOn) {
    const Ref<Actor> unit = AddMonster(5010, {});
    const Ref<SceneObject> object = unit->GetObject(), model = unit->actorModel().modelTransform();
    const Ref<FXEffect> onHand = Fire(unit, Attach::ATTACH, BONE_TYPE::Bip001_R_Hand);
    const Ref<FXEffect> onUnit = Fire(unit, Attach::ATTACH);
    const Ref<FXEffect> following = Fire(unit, Attach::UPDATE, BONE_TYPE::Bip001_Head);
    const Ref<FXEffect> standing = Fire(unit, Attach::ONCE_POSITION, BONE_TYPE::Bip001_Head);
    unit->eventHandle().OnChangedPause(true);
    NewFight(1);
    EXPECT_FALSE(onHand || onUnit || following);
    EXPECT_FALSE(object->GetComponentInChildren<FXEffect>(true) ||
                 model->GetComponentInChildren<FXEffect>(true));
    EXPECT_TRUE(standing);
    RunSteps(150);
    EXPECT_FALSE(standing);
}

TEST_F(EffectTest, AnEffectThatThePoolTookBackStartsAsNew) {
    const Ref<Actor> unit = AddMonster(5010, {});
    const Ref<FXEffect> first = Fire(unit, Attach::ATTACH, BONE_TYPE::Bip001_Spine);
    const Ref<SceneObject> object = first->GetObject();
    unit->actorModel().modelController()->SetHideRenderer(true);
    ObjectPoolMgr::Instance()->RemoveInstance(object);
    EXPECT_FALSE(first);

    const Ref<FXEffect> second =
        FXEffectMgr::Instance()->CreateFXEffect_BGEffect("slash_01", {4, 0, 0}, {1, 0, 0});
    ASSERT_EQ(second->GetObject(), object);
    EXPECT_AT(object->GetTransform().GetPosition(), {4, 0, 0});
    EXPECT_AT(object->GetTransform().GetLocalScale(), Vector3::one);
    EXPECT_TRUE(object->GetComponentInChildren<Renderer>()->IsEnabled());
    RunSteps(150);
    EXPECT_FALSE(object->IsActive());
}

TEST_F(EffectTest, MaterialsDissolveAfterTheirDelayUntilTheRelease) {
    const Ref<FXEffect> effect =
        Start("Mist MeshRenderer FXEffect(_DelayRunDissolve=0.9 _dissolveRenders=[.])");
    const Ref<Material> material = effect->GetComponent<Renderer>()->GetMaterial();
    Testing::RunFrames(3, 0.25f);
    EXPECT_FALSE(material->IsKeywordEnabled("_DISSOLVE_ON"));
    Testing::RunFrames(2, 0.25f);
    EXPECT_TRUE(material->IsKeywordEnabled("_DISSOLVE_ON"));
    EXPECT_FLOAT_EQ(material->GetFloat("_Dissolve"), 1);
    effect->Release();
    EXPECT_FALSE(material->IsKeywordEnabled("_DISSOLVE_ON"));
}

TEST_F(EffectTest, ElementsFollowScalePauseAndRealTime) {
    const Ref<SceneObject> object = Build("Comet [0 0 0 0 0 0 1 1 0.5]\n"
                                          "  Sparks ParticleSystem(startSize=3 playbackSpeed=4)\n"
                                          "  Tail TrailRenderer(time=0.25 startWidth=1 endWidth=0.5)");
    const auto sparks = object->GetComponentInChildren<ParticleSystem>();
    const auto tail = object->GetComponentInChildren<TrailRenderer>();
    FXElement element;
    element.Listup(object);
    element.Init(3, true, false);
    EXPECT_EQ(sparks->startSize, 3);
    element.Init(2, false, true);
    EXPECT_EQ(object->GetTransform().GetLocalScale(), Vector3(2, 2, 1));
    EXPECT_TRUE(sparks->startSize == 6 && tail->startWidth == 2 && tail->endWidth == 1);

    const struct {
        bool pause, unscaled;
        float timeScale, speed, trailTime;
    } cases[] = {{true, false, 1, 0.001f, 0.5f},
                 {false, false, 0.5f, 4, 0.25f},
                 {true, true, 0.5f, 2, 2},
                 {false, true, 0, 4, 0.25f}};
    for (const auto& expected : cases) {
        element.SetPause(expected.pause);
        element.SetUnscaledUpdate(expected.unscaled);
        Time::SetScale(expected.timeScale);
        element.Update(0.04f);
        EXPECT_EQ(sparks->playbackSpeed, expected.speed);
        EXPECT_EQ(tail->time, expected.trailTime);
    }
}

TEST_F(EffectTest, TexturesMoveByThemselvesOrByTheirEffectsClock) {
    const auto material = [](const Ref<SceneObject>& object) {
        return object->GetComponent<Renderer>()->GetMaterial();
    };
    const Ref<SceneObject> river = Build("River MeshRenderer AnimationScrollTexture");
    const Ref<SceneObject> flame = Build("Flame MeshRenderer AnimationSpriteSheet");
    FXElement element;
    element.Listup(flame);
    element.Update(0.2f);
    element.Update(0.2f);
    RunSteps(50);
    EXPECT_NEAR(material(river)->GetTextureOffset().y, -0.5f, 0.001f);
    EXPECT_EQ(material(flame)->GetTextureOffset(), Vector2(0, 0));
    EXPECT_EQ(material(flame)->GetTextureScale(), Vector2(0.25f, 0.5f));
    flame->GetComponent<AnimationSpriteSheet>()->Update_Impl(0.1f);
    EXPECT_EQ(material(flame)->GetTextureOffset(), Vector2(0.5f, 0.5f));
}

TEST_F(EffectTest, BillboardsTurnToTheCamera) {
    const Transform& view = AddCamera()->GetTransform();
    const Transform& parallel = Build("A billboard")->GetTransform();
    const Transform& against = Build("B BillboardLookAt")->GetTransform();
    const Transform& upright = Build("C [0 0 0 0 70 0] BillboardLookAt(fixedAxisY=false)")->GetTransform();
    const Ref<SceneObject> bone = Build("Bone [1 2 3]\n  D [1 0 0] BillboardLookAt(_InboneEffect=true)");
    const Ref<SceneObject> onBone = bone->GetChild(0);
    RunSteps(2);
    EXPECT_AT(parallel.GetForward(), view.GetForward());
    EXPECT_AT(against.GetForward(), -view.GetForward());
    EXPECT_NEAR(upright.GetLocalAngles().y, 70, 0.01f);
    EXPECT_AT(onBone->GetTransform().GetPosition(), {1, 2, 3});
    DestroyNow(bone);
    RunSteps(1);
    EXPECT_FALSE(onBone);
}

TEST_F(EffectTest, APlayerSwitchesItsPieces) {
    const auto player = Build("Show FX_Player(FX_List=[A B])\n  A\n  B")->GetComponent<FX_Player>();
    RunSteps(1);
    player->ShowFX(1);
    player->ShowFX(2);
    EXPECT_TRUE(!player->FX_List[0]->IsActive() && player->FX_List[1]->IsActive());
    EXPECT_TRUE(log.Contains("FX_List is out of index :2."));
    player->HideFX(1);
    EXPECT_FALSE(player->FX_List[1]->IsActive());
}

TEST_F(EffectTest, DistortionLastsAsLongAsThisScenesEffectsUseIt) {
    const char* const bending = "Heat FXEffect(_useDistortion=true)";
    const Ref<DistortionMgr> old = AddDistortion();
    const Ref<SceneObject> ofOldScene = Build(bending);
    DestroyNow(old->GetObject());

    const Ref<DistortionMgr> distortion = AddDistortion();
    EXPECT_FALSE(distortion->IsEnabled());
    const Ref<SceneObject> first = Build(bending), second = Build(bending);
    ofOldScene->SetActive(false);
    first->SetActive(false);
    RunSteps(1);
    EXPECT_TRUE(distortion->IsEnabled() && distortion->_distortionCam->GetObject()->IsActive());
    second->SetActive(false);
    RunSteps(1);
    EXPECT_FALSE(distortion->IsEnabled() || distortion->_distortionCam->GetObject()->IsActive());
}

TEST_F(EffectTest, TenShockWavesAreDrawnInTurnAndEachRunsAtEveryUse) {
    const Ref<DistortionMgr> distortion = AddDistortion();
    const auto drawn = [&] {
        std::vector<PictureStep> steps;
        const Ref<Texture> source = Texture::CreateTarget(8, 8), screen = Texture::CreateTarget(8, 8);
        Pictures::RunPasses(*distortion->_mainCam, source, screen, [&](const PictureStep& step) {
            EXPECT_EQ(step.source, steps.empty() ? source : steps.back().destination);
            EXPECT_LE(Pictures::GetBorrowedCount(), 2);
            if (step.material) steps.push_back(step);
        });
        EXPECT_TRUE(steps.empty() || steps.back().destination == screen);
        EXPECT_EQ(Pictures::GetBorrowedCount(), 0);
        return steps;
    };
    std::vector<Ref<SceneObject>> waves;
    while (waves.size() < 11) waves.push_back(Build("Wave VFXElementShockWave(_speed=2)"));
    const Ref<SceneObject> heat = Build("Heat FXEffect(_useDistortion=true)");
    RunSteps(12);
    ASSERT_EQ(drawn().size(), 11u);
    EXPECT_EQ(drawn().front().material, distortion->_distortionMaterial);
    heat->SetActive(false);
    RunSteps(3);
    EXPECT_FALSE(distortion->IsEnabled());

    waves[0]->SetActive(false);
    waves[0]->SetActive(true);
    RunSteps(1);
    EXPECT_EQ(drawn().size(), 1u);
}

TEST_F(EffectTest, ASkillPausesAllButItsOwnerAndOtherCasters) {
    const Ref<Actor> first = AddHero(1, {}), second = AddHero(2, {2, 0, 0}),
                     monster = AddMonster(5010, {9, 0, 0});
    first->curState = second->curState = ActorStateType::SpecialSkill;
    Helper_FSMSkill_Effect::Pause_Start(first);
    Helper_FSMSkill_Effect::Pause_Start(second);
    EXPECT_FALSE(first->isPause() || second->isPause());
    Helper_FSMSkill_Effect::Pause_Stop(first);
    EXPECT_TRUE(monster->isPause());
    Helper_FSMSkill_Effect::Pause_Stop(second);
    EXPECT_FALSE(monster->isPause());
}

TEST_F(EffectTest, ACutInHoldsTheBattleUntilItsTimelineStops) {
    const Ref<Camera> camera = AddCamera();
    const Ref<Camera> interface = UIMgr::Instance()->uiCamera = Build("Ui Camera")->GetComponent<Camera>();
    const Ref<UltimateSkillActionMgr> cutIns = UltimateSkillActionMgr::Instance();
    for (int32_t fight = 0; fight < 2; ++fight) {
        NewFight(1);
        const Ref<Actor> hero = AddHero(1, {});
        EXPECT_FALSE(cutIns->CreateUltimateSkillAction(hero, "None"));
        EXPECT_TRUE(hero->IsPlaying());

        ASSERT_TRUE(cutIns->CreateUltimateSkillAction(hero, "cutin_mark"));
        const Ref<SceneObject> cutIn = Scenes::FindComponent<UltimateSkillAction>()->GetObject();
        EXPECT_EQ(cutIn->GetTransform().GetPosition().y, 300);
        EXPECT_EQ(cutIn->GetComponentsInChildren<ActorItemModel>().size(), 4u);
        camera->fieldOfView = 20;
        RunSteps(20);
        EXPECT_EQ(Time::GetScale(), 0);
        EXPECT_FALSE(interface->GetObject()->IsActive());

        RunSteps(5);
        EXPECT_EQ(Time::GetScale(), 1);
        EXPECT_TRUE(interface->GetObject()->IsActive() && !cutIn->IsActive());
        EXPECT_EQ(camera->fieldOfView, 60);
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(EffectTest, AHeroHasOneCutInInEachBattle) {
    const Ref<UltimateSkillActionMgr> cutIns = UltimateSkillActionMgr::Instance();
    const Ref<Actor> hero = AddHero(1, {});
    for (const uint64_t seed : {1, 2}) {
        stage->BeginFight(seed);  // the same stage again
        for (const bool isFirst : {true, false}) {
            cutIns->OnFireSkill(hero, hero->actorSkill().GetCurUltimateSkill());
            RunSteps(1);
            EXPECT_EQ(Time::GetScale() == 0, isFirst);
            cutIns->ReleaseCurUltimateSkillAction();
        }
    }
}

TEST_F(EffectTest, ACutInThatIsTakenAwayOrHasNoTimelineEndsAtOnce) {
    const Ref<Actor> hero = AddHero(1, {});
    const Ref<UltimateSkillActionMgr> cutIns = UltimateSkillActionMgr::Instance();
    ASSERT_TRUE(cutIns->CreateUltimateSkillAction(hero, "cutin_mark"));
    const Ref<SceneObject> cutIn = Scenes::FindComponent<UltimateSkillAction>()->GetObject();
    ObjectPoolMgr::Instance()->RemoveInstance(cutIn);
    EXPECT_TRUE(hero->IsPlaying());

    DestroyNow(cutIn->GetComponent<AnimationPlayer>());
    EXPECT_TRUE(cutIns->CreateUltimateSkillAction(hero, "cutin_mark"));
    EXPECT_TRUE(hero->IsPlaying());
    EXPECT_FALSE(cutIn->IsActive());
}

}  // namespace
