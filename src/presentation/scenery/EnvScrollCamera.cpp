#include "presentation/scenery/EnvScrollCamera.h"

#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(EnvScrollCamera, Component, FIELDS(maxHeight, minHeight))

void EnvScrollCamera::set_envScrollTarget(const Ref<EnvScroll>& scenery) {
    if (_envScrollTarget == scenery) return;
    _envScrollTarget = scenery;
    if (!scenery) return;
    scenery->InitOrgPos();
    scenery->GetLayerData(EnvScrollLayer::Front_Top, _scrollLayer_FrontTop);
    scenery->GetLayerData(EnvScrollLayer::Front_Bottom, _scrollLayer_FrontBottom);
    scenery->GetLayerData(EnvScrollLayer::HideGroup, _scrollLayer_HideGroup);
    scenery->GetLayerData(EnvScrollLayer::BG2, _scrollLayer_BG2);
}

void EnvScrollCamera::InitDefaultCameraPos(const Vector3& position) {
    _hasDefaultPos = true;
    _orgPos = _lastViewPos = position;
    _curMaxHeight = position.y + maxHeight;
    _curMinHeight = position.y + minHeight;
    GetTransform().SetPosition(position);
}

Vector3 EnvScrollCamera::GetViewPos(const Vector3& goal) {
    if (!Camera::GetMain()) return goal;
    const Transform& camera = Camera::GetMain()->GetTransform();
    const Vector3 at = camera.GetPosition(), forward = camera.GetForward();
    const Vector3 abreast = goal + forward * Vector3::Dot(at - goal, forward);
    return at + Quaternion::FromToRotation(camera.GetUp(), Vector3::up) * (abreast - at);
}

void EnvScrollCamera::OnLateUpdate() {
    Vector3 at = GetTransform().GetPosition();
    if (*isPause || !_hasDefaultPos || at == _lastViewPos) return;
    if (at.y > _curMaxHeight || at.y < _curMinHeight) {
        at.y = at.y > _curMaxHeight ? _curMaxHeight : _curMinHeight;
        GetTransform().SetPosition(at);
    }
    if (_envScrollTarget) MoveScenery(at - _orgPos);
    _lastViewPos = at;
}

void EnvScrollCamera::MoveScenery(const Vector3& displacement) {
    EnvScroll::MoveEnvScrollGroup(displacement, _envScrollTarget->scrollLayerList);
    // A layer that does not scroll is not put back first, and would climb with every frame.
    const auto lift = [&](const ScrollLayerData& layer) {
        if (layer.scrollSpeed != 0) EnvScroll::MoveEnvScroll_AddPos(Vector3::up * displacement.y, layer);
    };
    lift(_scrollLayer_BG2);
    if (displacement.y > 0) return lift(_scrollLayer_FrontTop);
    lift(_scrollLayer_FrontBottom);
    lift(_scrollLayer_HideGroup);
}
