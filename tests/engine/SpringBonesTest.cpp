#include "engine/space/SpringBones.h"

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Transform.h"

using namespace engine;

TEST(SpringBones, AChainTrailsAlikeAtAnyFrameRateAndComesToRest) {
    std::vector<float> trailing;
    for (const int32_t rate : {15, 60, 240}) {
        SCOPED_TRACE(rate);
        TestWorld world;
        const Ref<SceneObject> body = SceneObject::Create("Body"), upper = SceneObject::Create("Upper", body),
                               lower = SceneObject::Create("Lower", upper);
        body->SetActive(false);
        lower->GetTransform().SetLocalPosition({0, -0.5f, 0});
        const Ref<SpringBones> springs = body->AddComponent<SpringBones>();
        springs->bones = {{&upper->GetTransform(), {0, -0.5f, 0}}, {&lower->GetTransform(), {0, -0.5f, 0}}};
        body->SetActive(true);
        const auto run = [&](float speed, int32_t frames) {
            const float frame = 1.0f / static_cast<float>(rate);
            for (int32_t i = 0; i < frames; ++i) {
                body->GetTransform().SetPosition(body->GetTransform().GetPosition() +
                                                 Vector3::right * speed * frame);
                Testing::RunFrame(frame);
            }
            return lower->GetTransform().TransformPoint({0, -0.5f, 0}).x -
                   body->GetTransform().GetPosition().x;
        };

        trailing.push_back(run(4, 2 * rate));
        EXPECT_LT(trailing.back(), -0.15f);
        EXPECT_NEAR(trailing.back(), trailing.front(), 0.03f);
        EXPECT_NEAR(run(0, 3 * rate), 0, 0.005f);
        EXPECT_NEAR(run(5000, 1), 0, 0.005f);  // a jump

        run(25, rate);
        EXPECT_LE(Quaternion::Angle(upper->GetTransform().GetRotation(), Quaternion::identity), 40.1f);
        springs->SetEnabled(false);
        EXPECT_NEAR(run(4, 1), 0, 0.001f);
    }
}
