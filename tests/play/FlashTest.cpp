#include <array>
#include <cmath>

#include "BattleRun.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "engine/Window.h"
#include "engine/assets/Archive.h"
#include "engine/platform/Device.h"

namespace {

// Light that goes up and down more than three times a second can bring on an epileptic fit, if it does so on a
// quarter of what the eye takes in at once: 341 x 256 of 1024 x 768 pixels. One pixel here stands for 4 x 4.
class FlashMeter {
public:
    static constexpr int32_t width = 256, height = 192;

    void Look(const Picture& picture, float time) {
        for (size_t i = 0; i < places.size(); ++i) {
            const uint8_t* const pixel = &picture.pixels[i * 4];
            const float red = linear[pixel[0]], green = linear[pixel[1]], blue = linear[pixel[2]];
            places[i].light.Follow(0.2126f * red + 0.7152f * green + 0.0722f * blue, 0.1f, time);
            places[i].red.Follow(std::max(red - green - blue, 0.0f), 0.0625f, time);
        }
    }

    // The part of any such field that flashed too fast.
    float WorstPart() const {
        constexpr int32_t fieldWidth = 85, fieldHeight = 64, step = 8;
        int32_t most = 0;
        for (int32_t top = 0; top + fieldHeight <= height; top += step)
            for (int32_t left = 0; left + fieldWidth <= width; left += step) {
                int32_t count = 0;
                for (int32_t y = top; y < top + fieldHeight; ++y)
                    for (int32_t x = left; x < left + fieldWidth; ++x) {
                        const Place& place = places[static_cast<size_t>(y * width + x)];
                        count += place.light.isTooFast || place.red.isTooFast;
                    }
                most = std::max(most, count);
            }
        return static_cast<float>(most) / (fieldWidth * fieldHeight);
    }

private:
    struct Track {
        float lowest = 1, highest = 0;  // since the last change
        int32_t way = 0;                // of that change, up or down
        std::array<float, 6> changes{-1, -1, -1, -1, -1, -1};
        size_t next = 0;
        bool isTooFast = false;

        void Follow(float value, float step, float time) {
            lowest = std::min(lowest, value);
            highest = std::max(highest, value);
            const bool isUp = way <= 0 && value >= lowest + step && lowest < 0.8f;
            const bool isDown = way >= 0 && value <= highest - step && value < 0.8f;
            if (!isUp && !isDown) return;
            way = isUp ? 1 : -1;
            lowest = highest = value;
            float& sixth = changes[next++ % changes.size()];
            isTooFast |= sixth >= 0 && time - sixth < 1;
            sixth = time;
        }
    };
    struct Place {
        Track light, red;
    };

    static std::array<float, 256> Linear() {
        std::array<float, 256> values;
        for (size_t i = 0; i < values.size(); ++i) values[i] = std::pow(static_cast<float>(i) / 255, 2.2f);
        return values;
    }

    inline static const std::array<float, 256> linear = Linear();
    std::vector<Place> places = std::vector<Place>(width * height);
};

using FlashTest = BattleRun;

TEST_F(FlashTest, NoEffectFlashesMoreThanThreeTimesASecond) {
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    Enter();
    Begin(5);
    stage()->PauseBattle(true);
    stage()->mapObjectInstance->SetActive(false);  // light shows most in the dark
    Play("run 2");
    Device::Get().screenWidth = FlashMeter::width;
    Device::Get().screenHeight = FlashMeter::height;
    const Ref<Actor> hero = stage()->FindPlayerBySerialID(1);
    int32_t played = 0;
    for (const Archive* bundle : Archive::AllOpen()) {
        if (bundle->GetName() != "effects") continue;
        for (const std::string& file : bundle->GetNames()) {
            if (!file.ends_with(".object")) continue;
            const Ref<FXEffect> effect = FXEffectMgr::Instance()->CreateFXEffect_NonSync(
                hero->GetObject(), hero->actorModel().modelController(), false,
                file.substr(0, file.find('.')), 1, 1);
            ASSERT_TRUE(effect) << file;
            FlashMeter meter;
            // Some last until they are called off.
            for (float time = 0; time < 2.4f && effect && effect->GetObject()->IsActive(); time += 0.04f) {
                Testing::RunFrame(0.04f);
                meter.Look(Window::TakePicture(), time);
            }
            EXPECT_LT(meter.WorstPart(), 0.25f) << file;
            ++played;
        }
    }
    EXPECT_GT(played, 40);
}

}  // namespace
