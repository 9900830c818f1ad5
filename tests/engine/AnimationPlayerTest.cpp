#include "engine/space/AnimationPlayer.h"

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/world/Transform.h"

using namespace engine;

class ClipListener : public Component {
    DESCRIBED_COMPONENT
public:
    void OnStep() { heard += "step "; }
    void OnEnd() {
        heard += "end ";
        if (next.empty()) return;
        GetComponent<AnimationPlayer>()->Play(next);
    }
    void OnRemove() { DestroyNow(GetObject()); }
    void OnShow(int32_t index) { heard += "show" + std::to_string(index) + " "; }
    std::string heard;
    std::string next;
};
DESCRIBE_COMPONENT(ClipListener, Component, FIELDS(next), OPERATIONS(OnStep, OnEnd, OnRemove, OnShow))

namespace {

struct AnimationPlayerTest : ::testing::Test {
    AnimationPlayerTest() {
        hero = SceneObject::Create("hero");
        hips = SceneObject::Create("hips", hero);
        hand = SceneObject::Create("hand", hips);
        listener = hero->AddComponent<ClipListener>();
        player = hero->AddComponent<AnimationPlayer>();
    }

    // Moves the hand along x from `from` to `to` in one second.
    Ref<AnimationClip> AddClip(const char* name, float from, float to, bool loops = false) {
        const Ref<AnimationClip> clip = AnimationClip::Create(name, 1, loops);
        clip->tracks = {{"hand", AnimatedValue::Position, {{0, {from, 0, 0}}, {1, {to, 0, 0}}}, false}};
        player->AddClip(clip, name);
        return clip;
    }
    float HandX() const { return hand->GetTransform().GetLocalPosition().x; }

    TestWorld world;
    Ref<SceneObject> hero, hips, hand;
    Ref<ClipListener> listener;
    Ref<AnimationPlayer> player;
};

}  // namespace

TEST_F(AnimationPlayerTest, AClipEndsInItsLastPoseAndALoopGoesOn) {
    AddClip("run", 0, 10, true);
    AddClip("die", 0, 4);
    EXPECT_FALSE(player->Play("missing"));
    ASSERT_TRUE(player->Play("run"));
    player->Advance(0.25f);
    EXPECT_FLOAT_EQ(HandX(), 2.5f);
    player->GetState("run")->speed = 2;
    player->Advance(0.5f);
    EXPECT_FLOAT_EQ(HandX(), 2.5f);
    EXPECT_FLOAT_EQ(player->GetState("run")->GetNormalizedTime(), 1.25f);

    player->Play("die");
    EXPECT_FALSE(player->IsPlaying("run"));
    player->GetState("die")->SetNormalizedTime(0.5f);
    player->Advance(0.25f);
    EXPECT_FLOAT_EQ(HandX(), 3);
    player->Advance(10);
    EXPECT_FLOAT_EQ(HandX(), 4);
    EXPECT_FALSE(player->IsPlaying());
    player->Play("die");
    player->Advance(0);
    EXPECT_FLOAT_EQ(HandX(), 0);
}

TEST_F(AnimationPlayerTest, ALoopKeepsItsPaceForDays) {
    AddClip("run", 0, 10, true);
    player->Play("run");
    player->Advance(1e6f);
    for (int i = 0; i < 30; ++i) player->Advance(1.0f / 60);
    EXPECT_NEAR(HandX(), 5, 0.01f);
}

TEST_F(AnimationPlayerTest, ACrossFadeBlendsFromOneClipToTheOther) {
    AddClip("idle", 2, 2, true);
    AddClip("ready", 10, 10, true);
    AddClip("bow", 0, 6);
    player->Play("idle");
    player->Advance(0);
    player->CrossFade("ready", 0.4f);
    player->Advance(0.1f);
    EXPECT_NEAR(HandX(), 4, 1e-4);
    player->Advance(0.2f);
    EXPECT_NEAR(HandX(), 8, 1e-4);
    player->Advance(0.1f);
    EXPECT_NEAR(HandX(), 10, 1e-4);
    EXPECT_FALSE(player->IsPlaying("idle"));
    EXPECT_TRUE(player->IsPlaying("ready"));

    player->Play("bow");
    player->Advance(2);
    EXPECT_FALSE(player->IsPlaying());
    player->CrossFade("idle", 0.4f);  // from the pose that the ended one left
    player->Advance(0.1f);
    EXPECT_NEAR(HandX(), 5, 1e-4);
}

TEST_F(AnimationPlayerTest, EventsAreCalledOnceEach) {
    const Ref<AnimationClip> walk = AddClip("walk", 0, 1, true);
    walk->events = {{0.5f, "OnStep"}, {0, "OnEnd"}, {0.7f, "Unknown"}};
    player->Play("walk");
    for (int i = 0; i < 8; ++i) player->Advance(0.25f);
    EXPECT_EQ(listener->heard, "end step end step ");

    listener->heard.clear();
    const Ref<AnimationClip> jump = AddClip("jump", 0, 1);
    jump->events = {{1, "OnEnd"}, {0.9f, "OnStep"}};
    listener->next = "walk";  // the event starts another clip
    player->Play("jump");
    player->Advance(3);
    EXPECT_EQ(listener->heard, "step end ");
    EXPECT_TRUE(player->IsPlaying("walk"));
}

TEST_F(AnimationPlayerTest, AnEventMayDestroyThePlayer) {
    AddClip("vanish", 0, 1)->events = {{0.1f, "OnRemove"}, {0.2f, "OnStep"}};
    player->Play("vanish");
    Testing::RunFrames(15);
    EXPECT_FALSE(player);
}

TEST_F(AnimationPlayerTest, TheSceneNamesItsClips) {
    const Ref<AnimationClip> clip = AnimationClip::Create("open", 1);
    clip->tracks = {{"hips/hand", AnimatedValue::Angles, {{0, {}}, {1, {0, 90, 0}}}, false},
                    {"", AnimatedValue::Scale, {{0, Vector3::one}, {1, {3, 3, 3}}}, false}};
    const Ref<SceneObject> door = SceneObject::Create("door");
    door->SetActive(false);
    const Ref<AnimationPlayer> doorPlayer = door->AddComponent<AnimationPlayer>();
    doorPlayer->clip = clip;
    hips->SetParent(door, false);
    EXPECT_EQ(doorPlayer->GetState("open")->GetLength(), 1);  // known while hidden
    EXPECT_FALSE(doorPlayer->IsPlaying());

    door->SetActive(true);
    doorPlayer->Advance(0.5f);
    EXPECT_EQ(hand->GetTransform().GetLocalRotation(), Quaternion::Euler(0, 45, 0));
    EXPECT_FLOAT_EQ(door->GetTransform().GetLocalScale().x, 2);
}

TEST_F(AnimationPlayerTest, APlayerThatItsOwnerStepsIgnoresTheFrame) {
    AddClip("run", 0, 10)->events = {{0.1f, "OnShow", 3}};
    player->SetSteppedByOwner(true);
    player->Play("run");
    Testing::RunSeconds(0.5f);
    EXPECT_EQ(HandX(), 0);
    player->Advance(0.2f);
    EXPECT_FLOAT_EQ(HandX(), 2);
    EXPECT_EQ(listener->heard, "show3 ");
}
