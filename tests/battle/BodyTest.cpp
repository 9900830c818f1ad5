#include <gtest/gtest.h>

#include "assets/CacheMgr.h"
#include "assets/ResourceMgr.h"
#include "assets/ShaderCacheMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEquipItem.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorItemModel.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorPositionColor.h"
#include "battle/actor/ActorShadow.h"
#include "battle/actor/AnimatorControl.h"
#include "battle/actor/Helper_Animation.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "core/storage/GameOption.h"
#include "data/GameDB.h"
#include "data/sync/ActorAnimSync.h"
#include "data/tables/ActorTables.h"
#include "data/tables/SkillTables.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"
#include "engine/space/SkinnedMeshRenderer.h"
#include "engine/ui/WidgetAnimator.h"
#include "engine/world/Transform.h"
#include "net/packets/ServerRecords.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "support/BattleField.h"

namespace {

constexpr int32_t raider = 5010, brute = 5050;

struct BodyTest : ::testing::Test, BattleField {
    static ActorModelController& Model(const Ref<Actor>& unit) {
        return *unit->actorModel().modelController();
    }

    static Ref<Material> Skin(const Ref<Actor>& unit) {
        return Model(unit).GetBone("Body")->GetComponent<Renderer>()->GetSharedMaterials().front();
    }

    // The files of the item models on a hero, in the order of the alphabet.
    static std::string Worn(const Ref<Actor>& hero) {
        std::set<std::string> names;
        for (const auto& item : hero->GetObject()->GetComponentsInChildren<ActorItemModel>())
            names.insert(item->GetName().substr(0, item->GetName().find('(')));
        std::string all;
        for (const std::string& name : names) all += (all.empty() ? "" : " ") + name;
        return all;
    }

    // Tells the unit's handles that an affect of that row has come or gone.
    static void Announce(const Ref<Actor>& unit, const GDS_SkillAffect& row, bool isAdd, int32_t stack = 1) {
        const auto affect = MakeShared<AttackInfoAffect>();
        affect->JustInitUpgradeAffect(DataRef(&row), {}, 1);
        affect->_stack = stack;
        unit->eventHandle().OnChangedSkillAffect(affect, 1, isAdd);
    }

    static GDS_SkillAffect Condition(GDE_ConditionType type, float first, float second = 0) {
        GDS_SkillAffect row;
        row.AffectConditionType = type;
        row.AffectConditionParam = first;
        row.AffectConditionParam2 = second;
        return row;
    }

    static void Play(const Ref<Actor>& unit, ANIM_STATE state, float speed = 1, float start = 0,
                     float end = 1) {
        unit->actorAnimation().PlayAnimation(state, speed, ActorAnimSync::GetAnimSyncID(state, 0), start,
                                             end);
    }

    // Steps the clip alone until the condition holds; -1 when it never does.
    static int32_t StepsUntil(const Ref<Actor>& unit, const std::function<bool()>& holds) {
        for (int32_t steps = 0; steps < 200; ++steps) {
            if (holds()) return steps;
            unit->actorAnimation().Update(0.04f);
        }
        return -1;
    }

    static bool PopHit(const Ref<Actor>& unit) {
        bool isFirst = false, isLast = false;
        return static_cast<bool>(unit->actorAnimation().PopEvent(ANIMEVENT_TYPE::HIT, isFirst, isLast));
    }
};

// ---- Content ----

TEST_F(BodyTest, EveryModelHasItsBonesItsBoxAndTheClipsOfItsAnimations) {
    const Ref<SceneObject> parent = SceneObject::Create("Parent");
    int32_t count = 0;
    for (int32_t id = 1000; id < 10000; ++id) {
        const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(id);
        if (!row) continue;
        ++count;
        SCOPED_TRACE(row->InName);
        const Ref<ActorModelController> model = ResourceMgr::Instance()->LoadActorModel(parent, row);
        ASSERT_TRUE(model);
        for (const EnumMember& bone : TypeOf<BONE_TYPE>().members) {
            const auto type = static_cast<BONE_TYPE>(bone.value);
            EXPECT_EQ(model->GetBone(type)->name, BoneType::TypeToString_ForFindBone(type));
        }
        EXPECT_TRUE(model->GetBone("CAM"));
        EXPECT_TRUE(model->IsExistAnimation(ANIM_STATE::SPAWN));
        EXPECT_GT(model->modelHeight(), 0.5f);
        for (int32_t i = 0; i < ToInt(ANIM_STATE::END); ++i) {
            const auto state = static_cast<ANIM_STATE>(i);
            const int32_t sync = ActorAnimSync::GetAnimSyncID(state, 0);
            if (state > ANIM_STATE::READY && !model->GetSync(state, sync)) continue;
            EXPECT_TRUE(model->PlayAnimation(state, sync, 1, 0, 1, 0)) << EnumText(state);
            if (state != ANIM_STATE::READY || row->ActorGradeType != GDE_ActorGradeType::Boss) continue;
            EXPECT_TRUE(model->IsHaveBoneCamSync());
        }
        ResourceMgr::Instance()->UnloadActorModel(model);
    }
    EXPECT_GE(count, 13);
    EXPECT_EQ(Errors(), "");
}

TEST_F(BodyTest, TheStartPinsWhatEveryBattleShows) {
    for (Routine work = CacheMgr::Instance()->InitDefaultCache(); work.Step();) {
    }
    const Ref<ObjectPoolMgr> pools = ObjectPoolMgr::Instance();
    pools->Clear();
    const auto count = [&](const std::string& file, PoolObjType pool = PoolObjType::ActorComponent) {
        return pools->GetTotalInstanceCount(pool, file);
    };
    for (const auto& [file, pinned] : {std::pair("ActorBase", 15),
                                       {"ActorShadow", 10},
                                       {"ActorPositionColor", 3},
                                       {"ActorHPBar", 15},
                                       {"Influence_Normal", 30},
                                       {"Influence_Normal_Enemy", 25},
                                       {"Influence_Break", 5}})
        EXPECT_EQ(count(file), pinned) << file;
    for (const std::string kind : {"Miss", "Dodge", "Critical", "Block", "Absorb", "Immune",
                                   "ImmuneForceMove", "ImmuneCC", "Heal", "Immortal", "Affect", "FireSkill"})
        EXPECT_EQ(count("Influence_" + kind), 15) << kind;
    EXPECT_EQ(count("K2SoundComponent", PoolObjType::SoundComponent), 10);
    EXPECT_EQ(count("ActorAbilityIcon", PoolObjType::BattleUI), 10);
    EXPECT_EQ(count("SctorStartPopUp", PoolObjType::BattleUI), 1);
    EXPECT_EQ(count("LearnSkillMessage", PoolObjType::MsgBox), 1);
    EXPECT_EQ(count("StoryDialog", PoolObjType::StroyDialog), 1);
    EXPECT_EQ(Errors(), "");
}

TEST_F(BodyTest, TheShapeOfAPolymorphIsLetGoWithItsCaster) {
    const Shared<CacheMgr> cache = CacheMgr::Instance();
    const auto toads = [] {
        ObjectPoolMgr::Instance()->ApplyDontDestoryCache();
        ObjectPoolMgr::Instance()->ClearUnusedInstance();
        return ObjectPoolMgr::Instance()->GetTotalInstanceCount(PoolObjType::ActorModel, "m_toad");
    };
    cache->OnCache_SkillResources(GameDB::Instance()->FindSkill(51102), 2, true, false);
    EXPECT_EQ(toads(), 2);
    cache->ClearActorSyncCache();
    EXPECT_EQ(toads(), 0);
}

TEST_F(BodyTest, AModelThatIsLoadedInTheBackgroundComesWithItsToken) {
    std::string answers;
    const auto note = [&](Ref<ActorModelController> model, int32_t token) {
        answers += std::to_string(token) + (model ? model->_BundleName : "none") + " ";
    };
    const Shared<ResourceMgr> resources = ResourceMgr::Instance();
    resources->LoadAsync_ActorModelWithToken(1, stage, Bind(stage, note),
                                             GameDB::Instance()->FindActor(raider));
    resources->LoadAsync_ActorModelWithToken(2, stage, Bind(stage, note), nullptr);
    RunSteps(10);
    EXPECT_EQ(answers, "2none 1m_raider ");
}

TEST_F(BodyTest, AModelsBundleClosesWithItsLastCopy) {
    Play(AddMonster(raider, {}), ANIM_STATE::ATTACK_1);
    EXPECT_TRUE(BundleMgr::GetLoadedAssetBundle("actormodel/m_raider"));
    NewFight(1);
    ObjectPoolMgr::Instance()->Clear();
    RunSteps(1);
    BundleMgr::UnloadUnusedAssetBundles();
    EXPECT_FALSE(BundleMgr::GetLoadedAssetBundle("actormodel/m_raider"));
}

// ---- Size ----

TEST_F(BodyTest, TheBoxGivesRadiusHeightAndHits) {
    const Ref<Actor> unit = AddMonster(raider, {10, 0, 0});
    const Ref<BoxCollider> box = Model(unit).GetComponent<BoxCollider>();
    box->size = {3, 2, 4};
    box->center = {0, 1, 0};
    unit->actorModel().SetMultipleScale(2);
    EXPECT_FLOAT_EQ(unit->actorModel().actorModelRadius(), 5);
    EXPECT_FLOAT_EQ(unit->actorModel().actorHeight(), 4);

    Vector3 hit;
    EXPECT_FALSE(Model(unit).IsHit({10, 5, 0}, {10, 9, 0}, hit));
    EXPECT_TRUE(Model(unit).IsHit({10, 3, 0}, {10, 9, 0}, hit));
    EXPECT_NEAR(hit.y, unit->position().y + 4, 0.001f);
}

TEST_F(BodyTest, BerserkGrowsTheModelStepByStep) {
    const Ref<Actor> unit = AddMonster(raider, {});
    const GDS_SkillAffect berserk = Condition(GDE_ConditionType::Buff_Berserk, 1.2f, 2);
    const float height = unit->actorModel().actorHeight();
    Announce(unit, berserk, true, 5);
    RunSteps(7);
    EXPECT_NEAR(Model(unit).modelscale(), 1.56f, 0.0001f);
    RunSteps(1);
    EXPECT_FLOAT_EQ(Model(unit).modelscale(), 1.6f);
    EXPECT_FLOAT_EQ(unit->actorModel().actorHeight(), height * 1.6f);

    Announce(unit, berserk, false);
    RunSteps(8);
    EXPECT_EQ(Model(unit).modelscale(), 1);
}

TEST_F(BodyTest, PolymorphExchangesTheModelAndKeepsTheClipsGoing) {
    const Ref<Actor> unit = AddMonster(raider, {});
    const GDS_SkillAffect polymorph = Condition(GDE_ConditionType::CC_Polymorph, brute - 0.4f);
    Announce(unit, polymorph, true);
    EXPECT_EQ(Model(unit)._BundleName, "m_brute");
    unit->actorAnimation().PlayAnimation(ANIM_STATE::STUN);

    Announce(unit, polymorph, false);
    EXPECT_EQ(Model(unit)._BundleName, "m_raider");
    EXPECT_EQ(unit->actorAnimation().GetCurAnimState(), ANIM_STATE::STUN);
    EXPECT_FALSE(unit->actorModel().LoadModel(unit->actorScript()));
    Play(unit, ANIM_STATE::ATTACK_1);
    EXPECT_GT(StepsUntil(unit, [&] { return PopHit(unit); }), 0);
}

TEST_F(BodyTest, AHeroGetsHisEquipmentBackWithHisShape) {
    const Ref<Actor> hero = AddHero(3, {});
    const size_t dressed = Model(hero).GetModelMaterials().size();
    const GDS_SkillAffect polymorph = Condition(GDE_ConditionType::CC_Polymorph, brute);
    Announce(hero, polymorph, true);
    Announce(hero, polymorph, false);
    EXPECT_EQ(Model(hero).GetModelMaterials().size(), dressed);
}

TEST_F(BodyTest, AUnitWithoutItsModelAnswersDefaultsAndCanTakeItsOwnAgain) {
    const Ref<Actor> unit = AddMonster(raider, {});
    GDS_Actor lost = *unit->actorScript();
    lost.Model = "nobody";
    ActorModel& model = unit->actorModel();
    EXPECT_TRUE(model.LoadModel(DataRef(&lost)));
    unit->actorAnimation().RefreshModelController(ANIM_STATE::IDLE);
    EXPECT_TRUE(log.Contains("not found model. bundlem_raider model='nobody'"));
    model.ApplyMaterial_Struck(0.3f);
    model.ApplyMaterial_Die();
    EXPECT_EQ(model.actorHeight(), 1);
    EXPECT_FALSE(model.GetBone(BONE_TYPE::Bip001_Head));
    EXPECT_TRUE(unit->actorAnimation().IsAlmostEnd());

    EXPECT_TRUE(model.LoadModel(unit->actorScript()));
    EXPECT_TRUE(model.modelController());
}

// ---- Clips ----

TEST_F(BodyTest, HitsAndEndsGoByTheClockOfThePlayCall) {
    // Mark's first attack lasts 0.9 s and hits at 0.35 s.
    const struct {
        float speed, start, end;
        int32_t hitStep, endStep;
    } cases[] = {{1, 0, 1, 9, 23}, {1.5f, 0, 1, 6, 15}, {1, 0, 0.5f, 9, 12}, {1, 0.5f, 1, 9, 12}};
    const Ref<Actor> hero = AddHero(1, {});
    for (const auto& [speed, start, end, hitStep, endStep] : cases) {
        Play(hero, ANIM_STATE::ATTACK_1, speed, start, end);
        EXPECT_EQ(StepsUntil(hero, [&] { return PopHit(hero); }), hitStep);
        EXPECT_NEAR(StepsUntil(hero, [&] { return hero->actorAnimation().IsAlmostEnd(); }), endStep - hitStep,
                    speed == 1 ? 0 : 1);
    }
    hero->actorAnimation().PlayAnimation(ANIM_STATE::ATTACK_1);
    EXPECT_EQ(StepsUntil(hero, [&] { return PopHit(hero); }), -1) << "without a sync id";
}

TEST_F(BodyTest, QueuedHitsKnowTheFirstAndTheLast) {
    const Ref<Actor> hero = AddHero(1, {});
    ActorAnimation& animation = hero->actorAnimation();
    Play(hero, ANIM_STATE::ATTACK_3);
    EXPECT_EQ(animation.GetTotalEventCount(ANIMEVENT_TYPE::HIT), 2);
    EXPECT_GT(StepsUntil(hero, [&] { return !animation.IsHaveRemainedAttackSync(); }), 0);
    EXPECT_FALSE(animation.IsAleadyPop_AttackSync());

    bool isFirst = false, isLast = false;
    EXPECT_EQ(animation.PopEvent(ANIMEVENT_TYPE::HIT, isFirst, isLast)->info.timeHit, 0.4f);
    EXPECT_TRUE(isFirst && !isLast);
    EXPECT_EQ(animation.PopEvent(ANIMEVENT_TYPE::HIT, isFirst, isLast)->info.timeHit, 0.7f);
    EXPECT_TRUE(!isFirst && isLast);
    EXPECT_TRUE(animation.IsAleadyPop_AttackSync());
    Play(hero, ANIM_STATE::IDLE);
    EXPECT_FALSE(animation.IsAleadyPop_AttackSync());
}

TEST_F(BodyTest, EveryEventFiresOnceAtAnySpeed) {
    const Ref<Actor> hero = AddHero(1, {});
    for (float speed = 0.5f; speed <= 3; speed += 0.125f) {
        Play(hero, ANIM_STATE::SKILL_3, speed);
        StepsUntil(hero, [&] { return hero->actorAnimation().IsAlmostEnd(); });
        int32_t hits = 0;
        while (PopHit(hero)) ++hits;
        EXPECT_EQ(hits, 3) << speed;
    }
}

TEST_F(BodyTest, ALoopNeverEndsButAMissingClipIsOverAtOnce) {
    const Ref<Actor> unit = AddMonster(raider, {});
    ActorAnimation& animation = unit->actorAnimation();
    Play(unit, ANIM_STATE::RUN);
    EXPECT_EQ(StepsUntil(unit, [&] { return animation.IsAlmostEnd(); }), -1);
    EXPECT_EQ(animation.GetCurLoopIndexWithTime(), 11);

    EXPECT_FALSE(animation.PlayAnimation(ANIM_STATE::SKILL_10));
    EXPECT_TRUE(animation.IsAlmostEnd());
    Play(unit, ANIM_STATE::RUN);
    EXPECT_FALSE(animation.IsAlmostEnd());
}

TEST_F(BodyTest, PauseAndStoneEachHoldTheClipAndFramesDoNotMoveIt) {
    const Ref<Actor> hero = AddHero(1, {});
    ActorAnimation& animation = hero->actorAnimation();
    Play(hero, ANIM_STATE::ATTACK_1);
    Testing::RunFrames(3, 0.001f);
    EXPECT_EQ(Model(hero).GetCurAniNormalizedTime(), 0);

    hero->eventHandle().OnChangedPause(true);
    animation.SetPauseForStone(true);
    hero->eventHandle().OnChangedPause(false);
    EXPECT_EQ(animation.CurrentAniSpeed(), 0.001f);
    EXPECT_EQ(StepsUntil(hero, [&] { return PopHit(hero); }), -1);
    animation.SetPauseForStone(false);
    EXPECT_EQ(StepsUntil(hero, [&] { return PopHit(hero); }), 9);
}

TEST_F(BodyTest, ASkillThatIsCutShortEndsItsDarkening) {
    const Ref<Actor> hero = AddHero(1, {});
    const GDS_SkillAffect polymorph = Condition(GDE_ConditionType::CC_Polymorph, brute);
    const std::function<void()> cuts[] = {[&] { Play(hero, ANIM_STATE::IDLE); },
                                          [&] { Announce(hero, polymorph, true); }};
    for (const auto& cut : cuts) {
        ScreenEffectMgr::Instance()->ApplyEffect_DarkChange(0.5f, 0, 0, -1, hero);
        Play(hero, ANIM_STATE::ATTACK_1);
        Play(hero, ANIM_STATE::SKILL_3);
        Testing::RunFrames(3, 0.001f);
        EXPECT_TRUE(ScreenEffectMgr::Instance()->IsProcessing(ScreenEffectType::DarkChange));
        cut();
        RunSteps(25);
        EXPECT_FALSE(ScreenEffectMgr::Instance()->IsProcessing(ScreenEffectType::DarkChange));
    }
}

TEST_F(BodyTest, AnimatorsAreDrivenByEnumsAndByTime) {
    const Ref<SceneObject> object = SceneObject::Create("Banner");
    const Ref<WidgetAnimator> animator = object->AddComponent<WidgetAnimator>();
    animator->clips = {{.name = "Outline", .trigger = "none"}, {.name = "later", .trigger = "PlayAni"}};
    AnimatorControl control;
    control.Init(animator, &TypeOf<ModelHighlightType>(), nullptr);
    control.Play(ToInt(ModelHighlightType::Outline));
    EXPECT_EQ(animator->GetPlaying()->name, "Outline");
    EXPECT_TRUE(control.GetAniStateHash(-1) == 0 && control.GetAniStateHash(4) == 0 &&
                !control.IsValidParam(0));

    object->SetActive(false);
    object->AddComponent<AnimatorStart>()->delayTime = 0.5f;
    object->SetActive(true);
    RunSteps(11);
    EXPECT_FALSE(animator->GetPlaying());
    RunSteps(3);
    EXPECT_EQ(animator->GetPlaying()->name, "later");

    EXPECT_EQ(Helper_Animation::ConvertAnimState("Attack_2"), ANIM_STATE::ATTACK_2);
    EXPECT_EQ(Helper_Animation::ConvertAnimState("attack"), ANIM_STATE::END);
    EXPECT_EQ(Helper_Animation::ConvertAnimState(ANIM_STATE::ATTACK_2), "");
}

// ---- Shadow and marker ----

TEST_F(BodyTest, BlobShadowsGoByTheOptionsAndKeepTheirFade) {
    *DataStorage::GameOption::_monsterRealTimeShadow = false;
    const Ref<Actor> hero = AddHero(1, {});
    EXPECT_FALSE(hero->GetObject()->GetComponentInChildren<ActorShadow>());
    for (const auto& renderer : hero->GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>())
        EXPECT_TRUE(renderer->castsShadows);

    const Ref<Actor> unit = AddMonster(raider, {90, 0, 0});
    const auto shadow = [&] { return unit->GetObject()->GetComponentInChildren<ActorShadow>(); };
    EXPECT_FALSE(Model(unit).GetBone("Body")->GetComponent<Renderer>()->castsShadows);
    EXPECT_EQ(shadow()->shadowTransform->GetTransform().GetLocalScale().x, Model(unit).modelRadius() + 1.5f);
    EXPECT_NEAR(shadow()->GetCurShadowAlpha(), 0.6f, 0.01f);
    unit->actorModel().OnChangeAlpha(0.99f);
    unit->actorModel().SetMultipleScale(2);
    EXPECT_EQ(shadow()->GetCurShadowAlpha(), 0);
}

TEST_F(BodyTest, TheMarkerShowsOneMarkUnlessItIsHiddenOrFading) {
    const Ref<Actor> unit = AddMonster(raider, {});
    const auto shown = [&] { return unit->GetObject()->GetComponentInChildren<ActorPositionColor>(); };
    Model(unit).SetActorPositionColorHide(true);
    Model(unit).InitActorPosColor(unit->GetObject(), TargetMark::MainPlayer);
    EXPECT_FALSE(shown());
    Model(unit).SetActorPositionColorHide(false);
    EXPECT_TRUE(shown()->_curMainMark->IsActive());

    unit->actorModel().SetMultipleScale(20);
    Model(unit).InitActorPosColor(unit->GetObject(), TargetMark::MainTarget);
    EXPECT_FALSE(shown()->_curMainMark->IsActive());
    EXPECT_EQ(shown()->_curMainTargetMark->GetTransform().GetLocalScale(), Vector3(6, 1, 6));
    unit->actorModel().ApplyMaterial_Die();
    EXPECT_FALSE(shown());
}

// ---- Equipment ----

TEST_F(BodyTest, AHeroWearsHisEquipmentOnHisOwnBonesAndFollowsChanges) {
    const Shared<ActorData> mark = ActorDataMgr::Instance()->FindActor(1);
    const auto worn = [](GDE_ItemSlotType slot) {
        return EquipItemMgr::Instance()->GetEquipItem(uint64_t{1}, slot);
    };
    worn(GDE_ItemSlotType::Weapon)->_info->randomColorR = 255;
    const Ref<Actor> hero = AddHero(1, {});
    const Ref<Actor> other = AddHero(2, {3, 0, 0});
    EXPECT_EQ(Worn(hero), "back_mark_2 chest_mark_2 helmet_mark_2 sword_2");
    for (const auto& item : hero->GetObject()->GetComponentsInChildren<ActorItemModel>()) {
        for (const Ref<Transform>& bone : item->_skinRenders.front()->GetBones())
            EXPECT_TRUE(bone->GetObject()->IsChildOf(Model(hero).GetBone(BONE_TYPE::Bip001_Pelvis)));
        if (!item->GetName().starts_with("sword")) continue;
        EXPECT_TRUE(item->materialList().front()->IsKeywordEnabled("_COLOR_VARIATION"));
        EXPECT_EQ(item->materialList().front()->GetColor("_VarColor").r, 1);
    }

    for (const auto slot : {GDE_ItemSlotType::Helmet, GDE_ItemSlotType::Chest, GDE_ItemSlotType::Back})
        ActorData::eventChangeEquipItem.Raise(mark, 0, 0, worn(slot)->_serialID);
    EXPECT_EQ(Worn(hero), "body_mark head_mark sword_2");
    EXPECT_EQ(Worn(other), "back_lion_2 chest_lion_2 helmet_lion_2 staff_2");
    ActorData::eventChangeEquipItem.Raise(mark, 0, worn(GDE_ItemSlotType::Helmet)->_serialID, 0);
    EXPECT_EQ(Worn(hero), "body_mark helmet_mark_2 sword_2");

    NewFight(1);
    mark->SetShowHelmet(mark->presetSlot, false);
    EXPECT_EQ(Worn(AddHero(1, {})), "back_mark_2 chest_mark_2 head_mark sword_2");
    EXPECT_EQ(Errors(), "");
}

TEST_F(BodyTest, AnItemsEffectLastsUntilTheItemIsTakenOff) {
    const Ref<Actor> hero = AddHero(1, {});
    const Ref<SceneObject> model = hero->actorModel().modelTransform();
    const Ref<SceneObject> sword =
        ResourceMgr::Instance()->LoadEquipItemModel(model, "item_weapon", "sword_5");
    sword->GetComponent<ActorItemModel>()->_attachedEffectName = "slash_01";
    ResourceMgr::Instance()->UnloadEquipItemModel(sword);

    const Shared<ActorEquipItem> equipment = ActorEquipItem::Create(hero);
    ASSERT_TRUE(
        equipment->EquipItemModel(model, GDE_ItemPartsType::Weapon, "item_weapon", "sword_5", 0, 0, 0));
    const Ref<FXEffect> effect = FXEffectMgr::EffectContainerTR()->GetComponentInChildren<FXEffect>();
    effect->SetLifeTime(0);
    RunSteps(25 * 125);
    EXPECT_TRUE(effect);
    equipment->ReleaseItemModels();
    EXPECT_FALSE(effect);
}

TEST_F(BodyTest, AnItemObjectWithoutItsComponentGoesBackToThePool) {
    const Ref<Actor> hero = AddHero(1, {});
    const Ref<SceneObject> model = hero->actorModel().modelTransform();
    const Ref<SceneObject> broken =
        ResourceMgr::Instance()->LoadEquipItemModel(model, "item_weapon", "sword_5");
    DestroyNow(broken->GetComponent<ActorItemModel>());
    ResourceMgr::Instance()->UnloadEquipItemModel(broken);

    const Shared<ActorEquipItem> equipment = ActorEquipItem::Create(hero);
    EXPECT_FALSE(
        equipment->EquipItemModel(model, GDE_ItemPartsType::Weapon, "item_weapon", "sword_5", 0, 0, 0));
    EXPECT_FALSE(broken->IsActive() || broken->IsChildOf(model));
}

// ---- Looks ----

TEST_F(BodyTest, AFlashRisesHoldsAndFallsOnBodyAndEquipment) {
    const Ref<Actor> hero = AddHero(1, {});
    const Ref<Material> sword = Model(hero).GetModelMaterials().back();
    ASSERT_NE(sword, Skin(hero));
    hero->actorModel().ApplyMaterial_Struck(1.2f);
    RunSteps(2);
    EXPECT_TRUE(sword->IsKeywordEnabled("_IS_ACTOR_STRUCK"));
    EXPECT_TRUE(sword->GetFloat("_StruckAmount") > 0 && sword->GetFloat("_StruckAmount") < 1);
    hero->actorModel().ApplyMaterial_Struck(0.3f);
    EXPECT_GT(hero->actorModel().GetStruckEffectTime(), 1) << "a shorter flash changes nothing";
    RunSteps(14);
    EXPECT_EQ(sword->GetFloat("_StruckAmount"), 1);
    RunSteps(16);
    EXPECT_EQ(sword->GetFloat("_StruckAmount"), 0);
    EXPECT_FALSE(sword->IsKeywordEnabled("_IS_ACTOR_STRUCK"));
}

TEST_F(BodyTest, TintsAlwaysGoBackToTheFirstColour) {
    const Ref<Actor> unit = AddMonster(raider, {});
    GDS_SkillAffect red, blue, garbled;
    red.ApplyColor = "FF0000";
    blue.ApplyColor = "0000FF";
    garbled.ApplyColor = "nonsense";
    const Color own = Skin(unit)->GetColor();
    for (const GDS_SkillAffect* row : {&red, &blue, &garbled}) Announce(unit, *row, true);
    EXPECT_EQ(Skin(unit)->GetColor(), Color::blue);
    Announce(unit, blue, false);
    EXPECT_EQ(Skin(unit)->GetColor(), own);
}

TEST_F(BodyTest, BreakOverridesRageAndBothRefuseHighlights) {
    const Ref<Actor> unit = AddMonster(raider, {});
    const Ref<Material> own = Skin(unit);
    EXPECT_TRUE(Model(unit).ApplyAngryMats());
    EXPECT_EQ(Skin(unit)->name, "Actor_angry");
    Model(unit).OnBreakStart();
    EXPECT_FALSE(Model(unit).ApplyAngryMats());
    EXPECT_EQ(Skin(unit)->name, "Actor_break");
    Model(unit).SetModelHighlight(ModelHighlightType::Light);
    EXPECT_FALSE(Model(unit).IsModelHighlight());
    Model(unit).OnBreakEnd();
    EXPECT_FALSE(Model(unit).ReleaseAngryMats());
    EXPECT_EQ(Skin(unit), own);
}

TEST_F(BodyTest, AHighlightKeepsTheShaderForWhichThereIsNoOther) {
    const Ref<Actor> unit = AddMonster(raider, {});
    const Ref<Shader> own = Skin(unit)->shader;
    const Ref<Shader> outline = ShaderCacheMgr::Instance()->_ActorColorOutline = Shader::Create("outline");
    ShaderCacheMgr::Instance()->_ActorColorRimOutline = nullptr;
    using enum ModelHighlightType;
    for (const auto& [type, shader] :
         {std::pair(RimOutline, own), {None, own}, {Outline, outline}, {Light, outline}, {None, own}}) {
        Model(unit).SetModelHighlight(type);
        EXPECT_EQ(Skin(unit)->shader, shader) << EnumText(type);
    }
}

TEST_F(BodyTest, ModelAndEquipmentComeBackFromThePoolAsNew) {
    const Ref<Actor> first = AddHero(1, {});
    const Ref<ActorModelController> model = first->actorModel().modelController();
    const ActorModelController::Materials materials = model->GetModelMaterials();
    const auto pelvisHeight = [&] {
        return model->GetBone(BONE_TYPE::Bip001_Pelvis)->GetTransform().GetPosition().y;
    };
    const float standing = pelvisHeight();
    Play(first, ANIM_STATE::DEATH);
    StepsUntil(first, [&] { return first->actorAnimation().IsAlmostEnd(); });
    EXPECT_LT(pelvisHeight(), standing / 2);
    first->actorAnimation().SetPauseForStone(true);
    first->actorModel().SetMultipleScale(3);
    first->actorModel().ApplyMaterial_Struck(5);
    first->actorModel().ApplyMaterial_Die();
    model->SetMaterial_Color(Color::red);
    model->OnBreakStart();
    model->SetHideRenderer(true);

    NewFight(1);
    const Ref<Actor> second = AddHero(1, {});
    ASSERT_EQ(second->actorModel().modelController(), model);
    EXPECT_EQ(model->GetModelMaterials(), materials);
    EXPECT_NEAR(pelvisHeight(), standing, 0.001f);
    EXPECT_EQ(second->actorAnimation().CurrentAniSpeed(), 1);
    EXPECT_EQ(second->actorModel().GetStruckEffectTime(), 0);
    for (const auto& renderer : model->GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>()) {
        const Ref<Material> drawn = renderer->GetSharedMaterials().front();
        EXPECT_TRUE(renderer->IsEnabled()) << renderer->GetName();
        EXPECT_EQ(drawn->name, "Actor") << renderer->GetName();
        EXPECT_EQ(drawn->GetColor(), Color::white) << renderer->GetName();
        EXPECT_EQ(drawn->keywords, std::vector<std::string>{"_IS_ACTOR_AMBIENT"}) << renderer->GetName();
    }
    EXPECT_EQ(Errors(), "");
}

}  // namespace
