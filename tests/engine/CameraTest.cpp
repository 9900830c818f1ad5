#include "engine/space/Camera.h"

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/math/Math.h"
#include "engine/platform/Device.h"
#include "engine/space/Texture.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

struct CameraTest : ::testing::Test {
    CameraTest() {
        Device::Get().screenWidth = 1280;
        Device::Get().screenHeight = 720;
    }

    static Ref<Camera> Make(const char* tag = "") {
        const Ref<SceneObject> object = SceneObject::Create("camera");
        object->tag = tag;
        return object->AddComponent<Camera>();
    }
    static void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-2f) {
        EXPECT_LT(Vector3::Distance(actual, expected), tolerance)
            << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", "
            << expected.y << ", " << expected.z;
    }

    TestWorld world;
};

}  // namespace

TEST_F(CameraTest, PointsGoToTheScreenAndBack) {
    const Ref<Camera> camera = Make();
    camera->fieldOfView = 90;
    camera->orthographicSize = 4;
    struct Case {
        bool orthographic;
        Vector3 world, screen;
    };
    for (const Case& c : {Case{false, {0, 0, 10}, {640, 360, 10}}, Case{false, {0, 10, 10}, {640, 720, 10}},
                          Case{false, {-5, -10, 10}, {460, 0, 10}}, Case{true, {0, 0, 10}, {640, 360, 10}},
                          Case{true, {0, 4, 3}, {640, 720, 3}}, Case{true, {4, -4, 30}, {1000, 0, 30}}}) {
        camera->orthographic = c.orthographic;
        ExpectNear(camera->WorldToScreenPoint(c.world), c.screen);
        ExpectNear(camera->ScreenToWorldPoint(c.screen), c.world);
        const Vector3 viewport = camera->WorldToViewportPoint(c.world);
        ExpectNear(viewport, {c.screen.x / 1280, c.screen.y / 720, c.screen.z});
        // What is drawn agrees: the projection maps the viewport to -1..1.
        const Vector3 drawn =
            (camera->GetProjection() * camera->GetWorldToCamera()).MultiplyPointProjected(c.world);
        ExpectNear(drawn, {viewport.x * 2 - 1, viewport.y * 2 - 1, drawn.z});
        EXPECT_LT(std::abs(drawn.z), 1);
    }
}

TEST_F(CameraTest, PointsFollowWhereTheCameraStandsAndLooks) {
    const Ref<Camera> camera = Make();
    Transform& place = camera->GetTransform();
    place.SetPosition({5, 1, 5});
    place.SetAngles({30, 200, 10});
    place.SetLocalScale({3, 3, 3});  // does not count
    for (const Vector3& screen : {Vector3(0, 0, 1), Vector3(1280, 720, 20), Vector3(300, 500, 7)}) {
        const Vector3 point = camera->ScreenToWorldPoint(screen);
        ExpectNear(camera->WorldToScreenPoint(point), screen, 0.1f);
        const Ray ray = camera->ScreenPointToRay(screen);
        ExpectNear(ray.GetPoint(Vector3::Distance(ray.origin, point)), point);
        EXPECT_NEAR(place.InverseTransformDirection(ray.origin - place.GetPosition()).z, camera->nearClip,
                    1e-3);
    }
    ExpectNear(camera->WorldToViewportPoint(place.GetPosition() - place.GetForward() * 5), {0.5f, 0.5f, -5});
}

TEST_F(CameraTest, ATargetAndAViewportDecideTheSize) {
    const Ref<Camera> camera = Make();
    camera->target = Texture::CreateTarget(512, 256);
    EXPECT_FLOAT_EQ(camera->GetAspect(), 2);
    camera->viewport = {0.5f, 0, 0.5f, 1};
    EXPECT_EQ(camera->GetPixelRect(), (Rect{256, 0, 256, 256}));
    ExpectNear(camera->WorldToScreenPoint({0, 0, 1}), {384, 128, 1});
    DestroyNow(camera->target);  // back to the screen
    EXPECT_EQ(camera->GetPixelRect(), (Rect{640, 0, 640, 720}));
}

TEST_F(CameraTest, ANarrowScreenShowsAsMuchAtTheSidesIfItKeepsTheWidth) {
    const Ref<Camera> camera = Make();
    camera->keepsWidth = true;
    const float side = std::tan(camera->fieldOfView / 2 * Math::degreesToRadians) * 16 / 9;
    for (const int32_t height : {720, 960, 2400}) {
        camera->target = Texture::CreateTarget(1280, height);
        ExpectNear(camera->WorldToScreenPoint({side, 0, 1}), {1280, static_cast<float>(height) / 2, 1});
    }
    camera->target = Texture::CreateTarget(2560, 720);  // a wide one shows more
    ExpectNear(camera->WorldToScreenPoint({side, 0, 1}), {1920, 360, 1});
}

TEST_F(CameraTest, TheMainOneIsFoundByItsTagWhileItIsActive) {
    EXPECT_FALSE(Camera::GetMain());
    const Ref<Camera> other = Make();
    const Ref<Camera> main = Make("MainCamera");
    other->depth = 1;
    EXPECT_EQ(Camera::GetMain(), main);
    EXPECT_EQ(Camera::AllActive(), (std::vector{main, other}));
    main->SetEnabled(false);
    EXPECT_FALSE(Camera::GetMain());
    main->SetEnabled(true);
    main->GetObject()->SetActive(false);
    EXPECT_EQ(Camera::AllActive(), std::vector{other});
}
