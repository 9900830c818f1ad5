#include "engine/world/Transform.h"

#include <gtest/gtest.h>

#include "engine/Testing.h"

using namespace engine;

namespace {

struct TransformTest : ::testing::Test {
    TestWorld world;

    static void ExpectNear(const Vector3& actual, const Vector3& expected) {
        EXPECT_LT(Vector3::Distance(actual, expected), 1e-3f)
            << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", "
            << expected.y << ", " << expected.z;
    }
};

}  // namespace

TEST_F(TransformTest, WorldValuesFollowEveryAncestor) {
    const Ref<SceneObject> root = SceneObject::Create("root");
    const Ref<SceneObject> arm = SceneObject::Create("arm", root);
    const Ref<SceneObject> hand = SceneObject::Create("hand", arm);
    arm->GetTransform().SetLocalPosition({0, 0, 2});
    hand->GetTransform().SetLocalPosition({0, 0, 1});
    ExpectNear(hand->GetTransform().GetPosition(), {0, 0, 3});

    root->GetTransform().SetLocalAngles({0, 90, 0});
    ExpectNear(hand->GetTransform().GetPosition(), {3, 0, 0});
    arm->GetTransform().SetLocalScale({1, 1, 5});
    ExpectNear(hand->GetTransform().GetPosition(), {7, 0, 0});
    root->GetTransform().SetPosition({0, 10, 0});
    ExpectNear(hand->GetTransform().GetPosition(), {7, 10, 0});
    ExpectNear(hand->GetTransform().GetForward(), Vector3::right);
    ExpectNear(hand->GetTransform().GetWorldScale(), {1, 1, 5});
    ExpectNear(hand->GetTransform().InverseTransformPoint({12, 10, 0}), {0, 0, 1});
}

TEST_F(TransformTest, WorldValuesCanBeSetBelowAnyParent) {
    const Ref<SceneObject> root = SceneObject::Create("root");
    const Ref<SceneObject> child = SceneObject::Create("child", root);
    root->GetTransform().SetPosition({1, 2, 3});
    root->GetTransform().SetLocalAngles({20, 50, 70});
    root->GetTransform().SetLocalScale({2, 2, 2});

    Transform& transform = child->GetTransform();
    transform.SetPosition({4, 5, 6});
    transform.SetAngles({10, 20, 30});
    ExpectNear(transform.GetPosition(), {4, 5, 6});
    ExpectNear(transform.GetAngles(), {10, 20, 30});

    transform.LookAt({4, 5, 0});
    ExpectNear(transform.GetForward(), Vector3::back);
}

TEST_F(TransformTest, AMoveToAnotherParentKeepsTheWorldPlacementOrTheLocalValues) {
    const Ref<SceneObject> from = SceneObject::Create("from");
    const Ref<SceneObject> to = SceneObject::Create("to");
    from->GetTransform().SetPosition({10, 0, 0});
    to->GetTransform().SetPosition({0, 5, 0});
    to->GetTransform().SetLocalAngles({0, 90, 0});
    to->GetTransform().SetLocalScale({4, 4, 4});
    const Ref<SceneObject> child = SceneObject::Create("child", from);
    child->GetTransform().SetLocalPosition({1, 0, 0});

    child->SetParent(to, true);
    ExpectNear(child->GetTransform().GetPosition(), {11, 0, 0});
    ExpectNear(child->GetTransform().GetAngles(), Vector3::zero);
    ExpectNear(child->GetTransform().GetWorldScale(), Vector3::one);

    child->SetParent(from, true);
    ExpectNear(child->GetTransform().GetLocalPosition(), {1, 0, 0});
    child->SetParent(to, false);
    ExpectNear(child->GetTransform().GetLocalPosition(), {1, 0, 0});
    ExpectNear(child->GetTransform().GetPosition(), {0, 5, -4});
}
