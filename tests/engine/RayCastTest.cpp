#include "engine/space/RayCast.h"

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/space/BoxCollider.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

struct RayCastTest : ::testing::Test {
    static Ref<BoxCollider> Make(const char* name, const Vector3& position, int32_t layer = 0) {
        const Ref<SceneObject> object = SceneObject::Create(name);
        object->layer = layer;
        object->GetTransform().SetPosition(position);
        return object->AddComponent<BoxCollider>();
    }
    static std::string Hits(int32_t layerMask = RayCast::defaultLayers,
                            float maxDistance = RayCast::unlimited) {
        std::string names;
        for (const RayHit& hit : RayCast::All(Ray(Vector3::zero, Vector3::forward), maxDistance, layerMask))
            names += hit.GetObject()->name + " ";
        return names;
    }

    TestWorld world;
};

}  // namespace

TEST_F(RayCastTest, HitsComeInOrderAndByLayer) {
    Make("far", {0, 0, 20});
    const Ref<BoxCollider> near = Make("near", {0, 0, 10}, 5);
    Make("aside", {3, 0, 10});
    Make("behind", {0, 0, -10});
    Make("around", {0, 0, 0});
    Make("passed", {0, 0, 5}, 2);

    EXPECT_EQ(Hits(), "near far ");
    EXPECT_EQ(Hits(-1), "passed near far ");
    EXPECT_EQ(Hits(1), "far ");
    EXPECT_EQ(Hits(-1, 9.4f), "passed ");

    const RayHit hit = RayCast::Nearest(Ray(Vector3::zero, Vector3::forward));
    EXPECT_EQ(hit.collider, near);
    EXPECT_EQ(hit.point, Vector3(0, 0, 9.5f));
    EXPECT_EQ(hit.normal, Vector3::back);
    EXPECT_FALSE(RayCast::Nearest(Ray(Vector3::zero, Vector3::up)));

    near->GetObject()->SetActive(false);
    EXPECT_EQ(Hits(), "far ");
    DestroyNow(near->GetObject());
    EXPECT_EQ(Hits(-1), "passed far ");
}

TEST_F(RayCastTest, BoxesTurnAndScaleWithTheirObjects) {
    const Ref<BoxCollider> box = Make("box", {0, 0, 10});
    box->size = {2, 4, 1};
    box->center = {0, 1, 0};
    Transform& place = box->GetTransform();
    place.SetLocalAngles({0, 90, 0});
    place.SetLocalScale({3, 1, 1});

    const RayHit hit = RayCast::Nearest(Ray({0, 2.9f, 0}, Vector3::forward));
    EXPECT_NEAR(hit.distance, 7, 1e-4);
    EXPECT_LT(Vector3::Distance(hit.normal, Vector3::back), 1e-4f);
    EXPECT_FALSE(RayCast::Nearest(Ray({0, 3.1f, 0}, Vector3::forward)));
    const Bounds bounds = box->GetWorldBounds();
    EXPECT_LT(Vector3::Distance(bounds.Size(), {1, 4, 6}), 1e-4f);
    EXPECT_LT(Vector3::Distance(bounds.center, {0, 1, 10}), 1e-4f);

    place.SetLocalScale(Vector3::zero);
    EXPECT_FALSE(RayCast::Nearest(Ray({0, 0, 0}, Vector3::forward)));
}
