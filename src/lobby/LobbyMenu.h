#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

// What stands around the lobby's menu objects.

// A group of them that a visitor does not see.
class LobbyMenu : public Component {
    DESCRIBED_COMPONENT
public:
    void SetOtherPlayerMode(bool on);

    std::vector<Ref<SceneObject>> objArray;

protected:
    void OnEnable() override { SetOtherPlayerMode(false); }
};

// A name plate that shows whether its part of the game is open.
class LobbyMenuName : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();

    GDE_ContentsType _contentType{};
    Ref<SceneObject> unlockImage;
    Ref<SceneObject> lockImage;
    Ref<SceneObject> clearImage;

protected:
    void OnEnable() override;
};

// A mark that shows while the player owns something that summons a hero.
class LobbyTempleNew : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();

    Ref<SceneObject> newCkeck;

protected:
    void OnEnable() override { Init(); }
    void OnDisable() override;
};
