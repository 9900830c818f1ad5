#pragma once

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

// Signs of the lobby that carry a mark while something waits.

class LobbyUI_Mail : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    bool IsVipReward();  // true once on each server day of a subscription
    void OnPointerClick(const PointerEvent& event) override;

    Ref<SceneObject> newMailImage;

protected:
    void OnEnable() override;
};

// These two only hold their marks for the scene.
class LobbyUI_HeroIcon : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActiveNewImage(bool) {}

    Ref<SceneObject> newImage;
};

class LobbyUI_Mission : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<SceneObject> completeImage;
};
