#include "Look.h"

#include <stdlib.h>

#include <gtest/gtest.h>

#include "core/Game.h"
#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "support/Asked.h"

static void ExpectRoom(const Text& text, const std::string& picture) {
    if (!ScreenReader::IsVisible(text) || text.IsBestFit()) return;
    const Vector2 room = text.GetRect().GetSize();
    EXPECT_LE(text.GetPreferredHeight(room.x), room.y + 1) << picture << ": " << text.GetText();
    if (!text.Wraps()) {
        EXPECT_LE(text.GetPreferredWidth(), room.x + 1) << picture << ": " << text.GetText();
    }
}

void OpenScreen() {
    EXPECT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    const Ref<Camera> eye = SceneObject::Create("Eye")->AddComponent<Camera>();
    eye->background = {0.30f, 0.27f, 0.25f, 1};
    eye->layerMask = 0;
}

void Look(const std::string& name) {
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(2340, 1080), std::pair(1024, 768)}) {
        Device::Get().screenWidth = width;
        Device::Get().screenHeight = height;
        Testing::RunFrames(3);
        const std::string picture = name + "-" + std::to_string(width);
        for (const Ref<Text>& text : Scenes::FindComponents<Text>()) ExpectRoom(*text, picture);
        if (getenv("PICTURES") != nullptr) TakePicture(picture);
    }
}
