#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/assets/Asset.h"
#include "engine/platform/Log.h"
#include "engine/world/Event.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

class Picture final : public Asset {
    DESCRIBED_OBJECT
};
DESCRIBE_OBJECT(Picture, Asset)

struct Range {
    DESCRIBED_RECORD
    int32_t from = 0;
    int32_t to = 0;
};
DESCRIBE(Range, from, to)

struct Node {
    DESCRIBED_RECORD
    std::string text;
    Ref<SceneObject> object;
    Shared<Node> next;
};
DESCRIBE(Node, text, object, next)

class Holder : public Component {
    DESCRIBED_COMPONENT
public:
    void OnPress(int32_t amount) { pressed += amount; }

    uint8_t small = 0;
    int64_t large = 0;
    float number = 0;
    std::string text;
    Range range;
    std::vector<int32_t> numbers;
    std::array<Ref<Holder>, 2> pair;
    std::vector<Ref<SceneObject>> objects;
    std::vector<Node> nodes;
    Shared<Node> node;
    Shared<Node> sameNode;
    Ref<Picture> picture;
    SceneEvent<int32_t> event;
    int32_t pressed = 0;
};
DESCRIBE_COMPONENT(Holder, Component,
                   FIELDS(small, large, number, text, range, numbers, pair, objects, nodes, node, sameNode,
                          picture, event),
                   OPERATIONS(OnPress))

struct CopyTest : ::testing::Test {
    TestWorld world;
};

TEST_F(CopyTest, CarriesOverWhatIsDescribedAndPointsIntoTheCopy) {
    const Ref<SceneObject> outside = SceneObject::Create("outside");
    const Ref<SceneObject> source = SceneObject::Create("source");
    const Ref<SceneObject> child = SceneObject::Create("child", source);
    child->layer = 3;
    child->tag = "Target";
    const Ref<Holder> holder = source->AddComponent<Holder>();
    const Ref<Holder> inner = child->AddComponent<Holder>();
    const Ref<Picture> picture(new Picture);
    inner->SetEnabled(false);

    holder->small = 200;
    holder->large = int64_t{1} << 60;
    holder->number = 0.5f;
    holder->text = "text";
    holder->range = {1, 2};
    holder->numbers = {1, 2, 3};
    holder->pair = {inner, holder};
    holder->objects = {child, outside, nullptr};
    holder->nodes.resize(1);
    holder->nodes[0].object = child;
    holder->node = holder->sameNode = MakeShared<Node>();
    holder->node->object = source;
    holder->node->next = holder->node;  // a ring
    holder->picture = picture;
    holder->pressed = 9;
    const int32_t amount = 5;
    holder->event.bindings.push_back({inner, Holder::StaticType().FindOperation("OnPress"),
                                      SceneBinding::Argument::Fixed, std::make_shared<int32_t>(amount)});
    int heard = 0;
    holder->event.Add(Bind(holder, [&](int32_t) { ++heard; }));

    const Ref<SceneObject> copy = SceneObject::Copy(source, outside);
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->name, "source(Clone)");
    EXPECT_EQ(copy->GetParent(), outside);
    const Ref<SceneObject> childCopy = copy->FindChild("child");
    EXPECT_EQ(childCopy->layer, 3);
    EXPECT_EQ(childCopy->tag, "Target");
    const Ref<Holder> made = copy->GetComponent<Holder>();
    const Ref<Holder> madeInner = childCopy->GetComponent<Holder>();
    EXPECT_FALSE(madeInner->IsEnabled());

    EXPECT_EQ(made->small, 200);
    EXPECT_EQ(made->large, int64_t{1} << 60);
    EXPECT_EQ(made->number, 0.5f);
    EXPECT_EQ(made->text, "text");
    EXPECT_EQ(made->range.from * 10 + made->range.to, 12);
    EXPECT_EQ(made->numbers, holder->numbers);
    EXPECT_EQ(made->pair[0], madeInner);
    EXPECT_EQ(made->pair[1], made);
    EXPECT_EQ(made->objects, (std::vector<Ref<SceneObject>>{childCopy, outside, nullptr}));
    EXPECT_EQ(made->nodes.at(0).object, childCopy);
    EXPECT_NE(made->node, holder->node);
    EXPECT_EQ(made->node, made->sameNode);
    EXPECT_EQ(made->node, made->node->next);
    EXPECT_EQ(made->node->object, copy);
    EXPECT_EQ(made->picture, picture);
    EXPECT_EQ(made->pressed, 0);

    made->event.Raise(1);
    EXPECT_EQ(madeInner->pressed, 5);
    EXPECT_EQ(inner->pressed, 0);
    EXPECT_EQ(heard, 0);

    holder->node->next = nullptr;
    made->node->next = nullptr;
    DestroyNow(picture);
    EXPECT_FALSE(made->picture);
}

TEST_F(CopyTest, ACopyOfAnInactiveTemplateSleeps) {
    const Ref<SceneObject> source = SceneObject::CreateIn(Scenes::Shelf(), "template");
    SceneObject::Create("child", source);
    EXPECT_FALSE(source->IsActive());
    EXPECT_TRUE(SceneObject::Copy(source)->GetChild(0)->IsActive());
    source->SetActive(false);
    EXPECT_FALSE(SceneObject::Copy(source)->IsActive());
    EXPECT_FALSE(Scenes::FindObject("template"));
}

TEST_F(CopyTest, AnObjectCanBeCopiedIntoItself) {
    const Ref<SceneObject> source = SceneObject::Create("a");
    const Ref<SceneObject> child = SceneObject::Create("b", source);
    const Ref<SceneObject> copy = SceneObject::Copy(source, child);
    EXPECT_EQ(copy->GetParent(), child);
    EXPECT_EQ(copy->GetChild(0)->GetChildCount(), 0u);
}

TEST_F(CopyTest, KeepsItsLocalPlacement) {
    const Ref<SceneObject> parent = SceneObject::Create("parent");
    parent->GetTransform().SetPosition({10, 0, 0});
    const Ref<SceneObject> source = SceneObject::Create("source");
    source->GetTransform().SetPosition({1, 2, 3});
    EXPECT_EQ(SceneObject::Copy(source, parent)->GetTransform().GetPosition(), Vector3(11, 2, 3));
}

}  // namespace
