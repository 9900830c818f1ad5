#include "Interface.h"

#include "engine/scenefile/SceneBuilder.h"
#include "engine/ui/Slider.h"
#include "engine/ui/WidgetAnimator.h"
#include "engine/world/Scene.h"

using namespace engine;

namespace {

struct WidgetAnimatorTest : Interface {
    Ref<SceneObject> object = AddImage("object", nullptr);
    Ref<SceneObject> part = AddImage("part", object);
    Ref<WidgetAnimator> animator;
    std::string heard;

    WidgetAnimatorTest() {
        object->SetActive(false);
        animator = object->AddComponent<WidgetAnimator>();
        AddClip("show", 0.5f, 100);
        AddClip("pulse", 1, 200).trigger = "PlayAni";
        AddClip("on", 0.1f, 300).boolean = "on";
        WidgetClip& off = AddClip("off", 0.1f, 400);
        off.boolean = "on";
        off.whenTrue = false;
    }

    // Moves the part from 0 to `goal` and tells start, middle and end.
    WidgetClip& AddClip(const char* name, float length, float goal) {
        WidgetClip& clip = animator->clips.emplace_back();
        clip.name = name;
        clip.length = length;
        clip.tracks.push_back({"part", WidgetProperty::PositionX, Curve::Linear(0, 0, length, goal)});
        for (const float at : {0.0f, length / 2, length}) {
            clip.events.push_back({at, {}});
            clip.events.back().reached.Add(
                Bind(sheet, [this, name, at] { heard += name + std::to_string(at).substr(0, 4) + " "; }));
        }
        return clip;
    }

    float PartX() const { return part->GetRect().GetAnchoredPosition().x; }
    std::string Heard() { return std::exchange(heard, {}); }
};

}  // namespace

TEST_F(WidgetAnimatorTest, PlaysItsClipsAndTellsWhereTheyAre) {
    EXPECT_EQ(animator->GetFirstClipLength(), 0.5f);
    Testing::RunSeconds(1);
    EXPECT_EQ(Heard(), "");
    object->SetActive(true);
    Testing::RunSeconds(0.3f);
    EXPECT_EQ(Heard(), "show0.00 show0.25 ");
    EXPECT_NEAR(PartX(), 60, 0.01f);
    Testing::RunSeconds(1);
    EXPECT_EQ(Heard(), "show0.50 ");
    EXPECT_EQ(PartX(), 100);
    EXPECT_EQ(animator->GetNormalizedTime(), 1);

    part->GetRect().SetAnchoredPosition({7, 0});  // a clip that is over leaves things alone
    Testing::RunFrame();
    EXPECT_EQ(PartX(), 7);

    animator->SetTrigger("PlayAni");
    Testing::RunSeconds(0.5f);
    EXPECT_NEAR(PartX(), 100, 0.01f);
    animator->SetBool("on", true);
    animator->SetBool("on", true);
    Testing::RunSeconds(1);
    EXPECT_EQ(PartX(), 300);
    animator->SetBool("on", false);
    Testing::RunSeconds(1);
    EXPECT_EQ(PartX(), 400);
    animator->Play("pulse", 0.75f);
    EXPECT_EQ(PartX(), 150);
    Heard();
    Testing::RunSeconds(1);
    EXPECT_EQ(Heard(), "pulse1.00 ");
}

TEST_F(WidgetAnimatorTest, ALoopKeepsItsPaceForDays) {
    animator->clips[0].loops = true;
    object->SetActive(true);
    animator->SetSpeed(1e6f);
    Testing::RunFrame(1);
    animator->SetSpeed(1);
    Testing::RunFrame(1.0f / 60);
    const float before = PartX();
    Testing::RunFrames(3, 1.0f / 60);
    EXPECT_NEAR(std::remainder(PartX() - before, 100), 10, 0.1f);
}

TEST_F(WidgetAnimatorTest, DeactivationResetsIt) {
    object->SetActive(true);
    animator->SetBool("on", true);
    Testing::RunSeconds(1);
    object->SetActive(false);
    EXPECT_FALSE(animator->GetBool("on"));
    animator->SetTrigger("PlayAni");  // not heard while hidden
    Heard();
    object->SetActive(true);
    EXPECT_EQ(PartX(), 0);
    Testing::RunSeconds(1);
    EXPECT_EQ(Heard(), "show0.00 show0.25 show0.50 ");
}

TEST_F(WidgetAnimatorTest, AnEventMayEndOrRestartIt) {
    animator->clips[0].loops = true;
    int rounds = 0;
    animator->clips[0].events[2].reached.Add(Bind(sheet, [&] {
        if (++rounds == 3) DestroyNow(object);
    }));
    animator->clips[0].events[1].reached.Add(Bind(sheet, [&] {
        if (rounds == 1) animator->Play("show", 0.9f);
    }));
    object->SetActive(true);
    Testing::RunSeconds(5);
    EXPECT_EQ(rounds, 3);
    EXPECT_FALSE(animator);
}

// Scenes write clips and what their events call; copies of a template have their own.
TEST_F(WidgetAnimatorTest, ClipsComeFromSceneFiles) {
    const Ref<SceneObject> source = SceneBuilder("test.scene", nullptr)
                                        .Build(R"(
Panel [center 0 0 100 100] Slider(maximum=10) WidgetAnimator(clips=[
    (name=show length=1 tracks=[(target=Part property=PositionY curve=(keys=[(0 0) (1 50)]))]
     events=[(time=0.5 reached=Slider.SetValue(3)) (time=1 reached=Part:SceneObject.SetActive(false))])])
  Part [center 0 0 10 10]
)",
                                               Scenes::Shelf())
                                        .at(0);
    const Ref<SceneObject> copy = SceneObject::Copy(source, sheet);
    Testing::RunSeconds(0.75f);
    EXPECT_EQ(copy->GetComponent<Slider>()->GetValue(), 3);
    EXPECT_EQ(source->GetComponent<Slider>()->GetValue(), 0);
    EXPECT_GT(copy->GetChild(0)->GetRect().GetAnchoredPosition().y, 25);
    Testing::RunSeconds(1);
    EXPECT_FALSE(copy->GetChild(0)->IsActive());
    EXPECT_TRUE(source->GetChild(0)->IsActiveSelf());
}
