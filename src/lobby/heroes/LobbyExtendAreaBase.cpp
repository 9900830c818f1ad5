/*
 * Sets a stage up and takes it down along with its view. Enabling registers the stage and, if its
 * view is already shown, runs Init, which loads the environment, then the content, then fits the
 * camera. While it is set up, each update compares the screen size with the last one fitted and
 * fits the camera again after a change. Clear undoes all this and lets Init run again.
 */
#include "lobby/heroes/LobbyExtendAreaBase.h"

#include <utility>

#include "assets/ResourceMgr.h"
#include "battle/flow/stages/Helper_BattleStage.h"
#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Transform.h"
#include "lobby/LobbyMgr.h"

DESCRIBE_COMPONENT(LobbyExtendAreaBase, Component, FIELDS(cameraTarget))

// After a battle a stage comes from the pool, and its view may still be on from the battle before. Its place
// in the registry empties by itself when it is destroyed.
void LobbyExtendAreaBase::OnEnable() {
    const Shared<LobbyMgr> lobby = LobbyMgr::Instance();
    lobby->SetExtendArea(GetExtendAreaType(), this);
    if (lobby->IsExtendAreaShown(GetExtendAreaType())) Init();
}

void LobbyExtendAreaBase::OnStart() {
    if (!LobbyMgr::Instance()->IsExtendAreaShown(GetExtendAreaType())) GetObject()->SetActive(false);
}

void LobbyExtendAreaBase::OnUpdate() {
    const Vector2 screen(static_cast<float>(Device::Get().screenWidth),
                         static_cast<float>(Device::Get().screenHeight));
    if (!_isSetUp || std::exchange(_fittedScreen, screen) == screen) return;
    // Back to the default size first, so that the new fit does not build on the previous one.
    ClearOrthographicSize();
    SetOrthographicSize();
}

void LobbyExtendAreaBase::Init() {
    if (std::exchange(_isSetUp, true)) return;
    // Comes before the camera is fitted, because an override may choose cameraTarget here. It may
    // also leave the instance empty, and then OnEnvLoadComplete does nothing.
    LoadEnvironment(_envInstance);
    OnEnvLoadComplete(_envInstance);
    InitInstance();
    SetOrthographicSize();
}

void LobbyExtendAreaBase::Clear() {
    // There is no guard as in Init, so ClearInstance must cope with a stage that was never set up.
    _isSetUp = false;
    ClearOrthographicSize();
    ClearInstance();
    UnloadEnvironment();
}

void LobbyExtendAreaBase::OnEnvLoadComplete(const Ref<SceneObject>& instance) {
    if (!instance) return;
    _envInstance = instance;
    instance->SetActive(true);
    instance->SetParent(GetObject());
    Transform& place = instance->GetTransform();
    place.SetLocalPosition(Vector3::zero);
    place.SetLocalScale(Vector3::one);
    // Only the turn about the vertical axis is taken over: a camera at (30, 45, 0) gives the set
    // (0, 45, 0), so it stays level.
    if (cameraTarget) place.SetAngles({0, cameraTarget->GetTransform().GetAngles().y, 0});
}

void LobbyExtendAreaBase::UnloadEnvironment() {
    if (const auto instance = std::exchange(_envInstance, nullptr))
        ResourceMgr::Instance()->UnloadEnvironment(instance);
}

void LobbyExtendAreaBase::SetOrthographicSize() {
    if (!cameraTarget) return;
    cameraTarget->orthographicSize =
        Helper_BattleStage::GetScreenToOrthographicSize(cameraTarget, _defaultOrthographicSize);
    cameraTarget->GetObject()->tag = "MainCamera";
}

void LobbyExtendAreaBase::ClearOrthographicSize() {
    if (!cameraTarget) return;
    if (_defaultOrthographicSize > 0) cameraTarget->orthographicSize = _defaultOrthographicSize;
    cameraTarget->GetObject()->tag = "Untagged";
}
