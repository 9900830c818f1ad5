#include "lobby/heroes/ActorViewRenderer.h"

#include <utility>

#include "engine/space/Camera.h"
#include "engine/space/Texture.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "lobby/heroes/LobbyActor.h"

DESCRIBE_COMPONENT(ActorViewRenderer, Component, FIELDS(renderTargetCamera, rImage, lobbyActor),
                   OPERATIONS(Clear, OnClickAction, BeginInteractive, EndInteractive))

void ActorViewRenderer::OnCreate() {
    constexpr int32_t width = 512;
    if (!renderTargetCamera || !rImage) return;
    const Vector2 size = rImage->GetRect().GetSizeDelta();
    if (size.x <= 0 || size.y <= 0) return;
    renderTargetCamera->target = Texture::CreateTarget(width, static_cast<int32_t>(size.y * width / size.x));
    rImage->SetTexture(renderTargetCamera->target);
}

void ActorViewRenderer::OnDestroy() {
    if (renderTargetCamera) Destroy(std::exchange(renderTargetCamera->target, nullptr));
}

void ActorViewRenderer::SetActor(const DataRef<GDS_Actor>& row) {
    lobbyActor->Init(row, 1, 0, nullptr, false, false, 1);
}

void ActorViewRenderer::Clear() { lobbyActor->Clear(); }
void ActorViewRenderer::OnClickAction() { lobbyActor->TryClickAction(); }
void ActorViewRenderer::BeginInteractive() { lobbyActor->BeginInteractive(); }
void ActorViewRenderer::MoveInteractive(float distX, float distY) {
    lobbyActor->MoveInteractive(distX, distY);
}
void ActorViewRenderer::EndInteractive() { lobbyActor->EndInteractive(); }
