#include "engine/math/Math.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/math/Bounds.h"
#include "engine/math/Color32.h"
#include "engine/math/Curve.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Plane.h"
#include "engine/math/Quaternion.h"

using namespace engine;

namespace {

constexpr float infinity = std::numeric_limits<float>::infinity();

void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-4f) {
    EXPECT_LT(Vector3::Distance(actual, expected), tolerance)
        << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", "
        << expected.y << ", " << expected.z;
}

}  // namespace

TEST(Math, WholeNumbersAreRoundedToEvenAndNeverOverflow) {
    struct Case {
        double value;
        int32_t dropped, rounded, floored;
    };
    for (const Case& c : {Case{0.5, 0, 0, 0}, Case{1.5, 1, 2, 1}, Case{2.5, 2, 2, 2}, Case{-1.5, -1, -2, -2},
                          Case{-0.5, 0, 0, -1}, Case{3e9, INT32_MAX, INT32_MAX, INT32_MAX},
                          Case{-infinity, INT32_MIN, INT32_MIN, INT32_MIN}, Case{std::nan(""), 0, 0, 0}}) {
        EXPECT_EQ(Math::ToInt(c.value), c.dropped) << c.value;
        EXPECT_EQ(Math::RoundToInt(c.value), c.rounded) << c.value;
        EXPECT_EQ(Math::FloorToInt(c.value), c.floored) << c.value;
    }
    EXPECT_EQ(Math::ToLong(1e19), INT64_MAX);
    EXPECT_EQ(Math::ToLong(-1e19), INT64_MIN);
}

TEST(Math, AnglesTakeTheShortWay) {
    EXPECT_FLOAT_EQ(Math::DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(Math::DeltaAngle(10, 350), -20);
    EXPECT_FLOAT_EQ(Math::LerpAngle(350, 20, 0.5f), 365);
    EXPECT_FLOAT_EQ(Math::MoveTowardsAngle(10, 300, 30), -20);
    EXPECT_FLOAT_EQ(Math::Repeat(-1, 3), 2);
    EXPECT_FLOAT_EQ(Math::PingPong(4, 3), 2);
}

TEST(Math, ADampedValueArrivesWithoutSwingingOver) {
    float value = 0, velocity = 0;
    for (int i = 0; i < 200; ++i) {
        const float next = Math::SmoothDamp(value, 10, velocity, 0.3f, 0.02f);
        EXPECT_GE(next, value);
        EXPECT_LE(next, 10);
        value = next;
    }
    EXPECT_NEAR(value, 10, 1e-3);
}

TEST(Math, VectorsWithoutADirectionStayZero) {
    EXPECT_EQ(Vector3::zero.Normalized(), Vector3::zero);
    EXPECT_EQ(Vector2::zero.Normalized(), Vector2::zero);
    EXPECT_EQ(Vector3::Angle(Vector3::zero, Vector3::up), 0);
    EXPECT_EQ(Vector3::MoveTowards(Vector3::one, Vector3::one, 0), Vector3::one);
    EXPECT_EQ(Quaternion::LookRotation(Vector3::zero), Quaternion::identity);
    EXPECT_EQ(Quaternion::FromToRotation(Vector3::zero, Vector3::up), Quaternion::identity);
}

// Left-handed: seen from the tip of its axis a positive angle turns clockwise.
TEST(Rotation, EachAngleTurnsTheRightWay) {
    struct Case {
        Vector3 angles, point, turned;
    };
    for (const Case& c :
         {Case{{0, 90, 0}, Vector3::forward, Vector3::right},
          Case{{90, 0, 0}, Vector3::forward, Vector3::down}, Case{{0, 0, 90}, Vector3::right, Vector3::up},
          // Roll first, then pitch, then yaw.
          Case{{90, 90, 0}, Vector3::up, Vector3::right}, Case{{0, 90, 90}, Vector3::right, Vector3::up},
          Case{{90, 0, 90}, Vector3::right, Vector3::forward}})
        ExpectNear(Quaternion::Euler(c.angles) * c.point, c.turned);
    ExpectNear(Quaternion::AngleAxis(90, Vector3::up) * Vector3::forward, Vector3::right);
}

TEST(Rotation, AnglesReadBackAsTheyWereSet) {
    for (const Vector3& angles :
         {Vector3(0, 0, 0), Vector3(10, 20, 30), Vector3(0, 180, 0), Vector3(0, 270, 0), Vector3(45, 359, 1),
          Vector3(315, 90, 200), Vector3(89, 45, 90), Vector3(271, 10, 350), Vector3(90, 30, 0),
          Vector3(270, 200, 0)})
        ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles, 0.02f);
}

TEST(Rotation, AnyAnglesReadBackAsTheSameRotation) {
    for (int x = -180; x <= 180; x += 30)
        for (int y = -180; y <= 360; y += 45)
            for (int z = -90; z <= 270; z += 30) {
                const Quaternion rotation =
                    Quaternion::Euler(static_cast<float>(x), static_cast<float>(y), static_cast<float>(z));
                const Quaternion again = Quaternion::Euler(rotation.EulerAngles());
                EXPECT_LT(Quaternion::Angle(rotation, again), 0.1f) << x << " " << y << " " << z;
            }
}

TEST(Rotation, LooksWhereItIsTold) {
    for (const Vector3& way : {Vector3::forward, Vector3::back, Vector3::left, Vector3::up, Vector3::down,
                               Vector3(1, 2, 3), Vector3(-4, 0.1f, -1)}) {
        const Quaternion rotation = Quaternion::LookRotation(way);
        ExpectNear(rotation * Vector3::forward, way.Normalized());
        EXPECT_GE((rotation * Vector3::up).y, -1e-4f);
        ExpectNear(Quaternion::FromToRotation(Vector3::right, way) * Vector3::right, way.Normalized());
    }
}

TEST(Rotation, EqualityForgivesRoundingAndSign) {
    const Quaternion rotation = Quaternion::Euler(10, 20, 30);
    EXPECT_EQ(rotation, (Quaternion{-rotation.x, -rotation.y, -rotation.z, -rotation.w}));
    EXPECT_EQ(rotation, Quaternion::Euler(10, 20.01f, 30));
    EXPECT_FALSE(rotation == Quaternion::Euler(10, 21, 30));
}

TEST(Rotation, BlendsTheShortWayAndStopsAtTheGoal) {
    const Quaternion from = Quaternion::Euler(0, 350, 0);
    const Quaternion to = Quaternion::Euler(0, 30, 0);
    EXPECT_EQ(Quaternion::Slerp(from, to, 0.25f), Quaternion::identity);
    EXPECT_EQ(Quaternion::RotateTowards(from, to, 10), Quaternion::identity);
    EXPECT_EQ(Quaternion::RotateTowards(from, to, 1000), to);
    EXPECT_NEAR(Quaternion::Angle(from, to), 40, 1e-3);
}

TEST(Curve, FollowsItsTangents) {
    const Curve ease{{{0, 0, 0, 1}, {1, 1, 1, 0}}};  // straight
    const Curve flat{{{0, 0, 0, 0}, {1, 1, 0, 0}}};
    const Curve step{{{0, 2, 0, infinity}, {1, 5, 0, 0}}};
    struct Case {
        const Curve& curve;
        float time, value;
    };
    for (const Case& c :
         {Case{ease, 0.25f, 0.25f}, Case{ease, -1, 0}, Case{ease, 2, 1}, Case{flat, 0.25f, 0.15625f},
          Case{flat, 0.5f, 0.5f}, Case{step, 0.99f, 2}, Case{step, 1, 5}, Case{Curve(), 1, 0}})
        EXPECT_NEAR(c.curve.Evaluate(c.time), c.value, 1e-6) << c.time;
}

TEST(Curve, GoesOnBeyondItsEndsAsItWraps) {
    Curve curve = Curve::Linear(1, 10, 3, 30);
    curve.after = CurveWrap::Loop;
    curve.before = CurveWrap::PingPong;
    EXPECT_FLOAT_EQ(curve.Evaluate(3.5f), 15);
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 15);
}

TEST(Shapes, RaysMeetPlanesAndBoxes) {
    const Plane ground = Plane::Through(Vector3(0, 1, 0), Vector3::up);
    EXPECT_FLOAT_EQ(*ground.Hit(Ray({0, 5, 0}, Vector3::down)), 4);
    EXPECT_FALSE(ground.Hit(Ray({0, 5, 0}, Vector3::up)));
    EXPECT_FALSE(ground.Hit(Ray({0, 5, 0}, Vector3::right)));
    ExpectNear(Plane::Through(Vector3::zero, Vector3::forward, Vector3::right).normal, Vector3::up);

    const Bounds box = Bounds::FromSize({0, 0, 10}, {2, 2, 2});
    EXPECT_FLOAT_EQ(*box.Hit(Ray(Vector3::zero, Vector3::forward)), 9);
    EXPECT_FLOAT_EQ(*box.Hit(Ray({0, 0, 10}, Vector3::forward)), 0);
    EXPECT_FALSE(box.Hit(Ray(Vector3::zero, Vector3::back)));
    EXPECT_FALSE(box.Hit(Ray({5, 0, 0}, Vector3::forward)));
    EXPECT_EQ(box.ClosestPoint(Vector3::zero), Vector3(0, 0, 9));
}

TEST(Shapes, AMatrixAndItsInverseCancel) {
    const Matrix4 matrix = Matrix4::Placement({1, 2, 3}, Quaternion::Euler(30, 40, 50), {2, 3, 0.5f});
    ExpectNear(matrix.Inverse().MultiplyPoint(matrix.MultiplyPoint({4, 5, 6})), {4, 5, 6});
    ExpectNear(matrix.MultiplyVector(Vector3::right), Quaternion::Euler(30, 40, 50) * Vector3::right * 2);
    EXPECT_EQ(Matrix4::Placement({1, 2, 3}, {}, Vector3::zero).Inverse().MultiplyPoint(Vector3::one),
              Vector3::zero);
}

TEST(Shapes, ColorsSurviveEightBits) {
    for (int i = 0; i < 256; ++i) {
        const uint8_t part = static_cast<uint8_t>(i);
        const Color32 color(part, 0, 255, part);
        EXPECT_EQ(Color32(static_cast<Color>(color)), color);
    }
    EXPECT_EQ(Color32(Color{2, -1, 0.5f, 1}), Color32(255, 0, 128));
}
