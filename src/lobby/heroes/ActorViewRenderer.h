#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Camera;
class RawImage;
}  // namespace engine

class LobbyActor;
struct GDS_Actor;

// Shows a hero inside the interface, through a camera that draws into an image.
class ActorViewRenderer : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActor(const DataRef<GDS_Actor>& row);
    void Clear();

    // Touches of the image, for the hero.
    void OnClickAction();
    void BeginInteractive();
    void MoveInteractive(float distX, float distY);
    void EndInteractive();

    Ref<Camera> renderTargetCamera;
    Ref<RawImage> rImage;
    Ref<LobbyActor> lobbyActor;

protected:
    void OnCreate() override;
    void OnDestroy() override;
};
