#pragma once

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/SceneObject.h"

// A canvas of 1280 × 720 units on a screen of as many pixels, and what puts widgets on it and fingers over
// it.
struct Interface : ::testing::Test {
    engine::TestWorld world;
    engine::Ref<engine::SceneObject> sheet;

    Interface() {
        SetScreen(1280, 720);
        sheet = engine::SceneObject::CreateRectangle("Sheet");
        sheet->AddComponent<engine::Canvas>();
        engine::SceneObject::Create("Input")->AddComponent<engine::InputSystem>();
    }

    static void SetScreen(int32_t width, int32_t height) {
        engine::Device::Get().screenWidth = width;
        engine::Device::Get().screenHeight = height;
    }

    // Around a point counted from the middle of its parent.
    engine::Ref<engine::SceneObject> Add(const char* name, engine::Ref<engine::SceneObject> parent,
                                         engine::Vector2 position = {}, engine::Vector2 size = {100, 100}) {
        const engine::Ref<engine::SceneObject> object =
            engine::SceneObject::CreateRectangle(name, parent ? parent : sheet);
        object->GetRect().SetAnchoredPosition(position);
        object->GetRect().SetSizeDelta(size);
        return object;
    }

    engine::Ref<engine::SceneObject> AddImage(const char* name, engine::Ref<engine::SceneObject> parent,
                                              engine::Vector2 position = {},
                                              engine::Vector2 size = {100, 100}) {
        const engine::Ref<engine::SceneObject> object = Add(name, parent, position, size);
        object->AddComponent<engine::Image>();
        return object;
    }

    // Fingers and points count from the middle of the screen.
    static constexpr engine::Vector2 middle{640, 360};

    static void Touch(engine::Vector2 from, engine::Vector2 to) {
        engine::Input::PutDown(0, middle + from);
        engine::Testing::RunFrame();
        if (from != to) {
            engine::Input::PutMove(0, middle + to);
            engine::Testing::RunFrame();
        }
        engine::Input::PutUp(0, middle + to);
        engine::Testing::RunFrame();
    }
    static void Tap(engine::Vector2 at) { Touch(at, at); }

    static std::string NamesAt(engine::Vector2 point) {
        std::string names;
        for (const engine::Ref<engine::SceneObject>& hit :
             engine::InputSystem::Current()->HitAll(middle + point))
            names += hit->name + " ";
        return names;
    }
};
