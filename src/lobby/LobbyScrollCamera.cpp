#include "lobby/LobbyScrollCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Transform.h"
#include "lobby/LobbyMgr.h"
#include "lobby/LobbyScrollEnv.h"
#include "presentation/scenery/EnvScroll.h"

DESCRIBE_COMPONENT(LobbyScrollCamera, Component, FIELDS(decelerationRate, arrowSpeed))

void LobbyScrollCamera::InitData() {
    _lastViewPos = _orgPos = GetTransform().GetPosition();
    curCamera = GetComponent<Camera>();
    _isDragging = false;
}

void LobbyScrollCamera::OnEnable() {
    Listen(LobbyMgr::eventMoveDefaultLobbyView, Bind<&LobbyScrollCamera::OnEventMoveLobbyView>(this));
    Listen(LobbyMgr::eventMoveHeroDungeon, Bind<&LobbyScrollCamera::OnEventMoveHeroDungeon>(this));
}

void LobbyScrollCamera::Init(const Ref<LobbyScrollEnv>& env) {
    Clear();
    _lobbyEnv = env;
    if (!env) return;
    _envScrollTarget = env->envScroll;
    if (_envScrollTarget) _envScrollTarget->InitOrgPos();
    MeasureBounds();
    LobbyMgr::Instance()->lobbyMinX = _minX;
    LobbyMgr::Instance()->lobbyMaxX = _maxX;
}

void LobbyScrollCamera::MeasureBounds() {
    _minX = _maxX = _orgPos.x;
    if (!_lobbyEnv->leftTopTransform || !_lobbyEnv->rightBottomTransform)
        return Log::DebugError("not found lobbyArea");
    const float half = std::abs(curCamera->ViewportToWorldPoint({0.5f, 0.5f, 0}).x -
                                curCamera->ViewportToWorldPoint({0, 1, 1}).x);
    _minX = _lobbyEnv->leftTopTransform->GetPosition().x + half;
    _maxX = _lobbyEnv->rightBottomTransform->GetPosition().x - half;
}

// At the depth of the area's ends.
void LobbyScrollCamera::MeasurePixel() {
    if (!_lobbyEnv || !_lobbyEnv->leftTopTransform) return;
    const float depth = curCamera->WorldToScreenPoint(_lobbyEnv->leftTopTransform->GetPosition()).z;
    const float width =
        curCamera->ScreenToWorldPoint({1, 0, depth}).x - curCamera->ScreenToWorldPoint({0, 0, depth}).x;
    if (width > 0) moveDelta = width;
}

void LobbyScrollCamera::Clear() {
    GetTransform().SetPosition(_orgPos);
    KeepInsideAndMoveScenery();  // or the layers would begin the next time from where they are now
    _lobbyEnv = nullptr;
    _envScrollTarget = nullptr;
}

void LobbyScrollCamera::ApplyDefaultPos() {
    GetTransform().SetPosition(_orgPos);
    _cameraVelocityX = 0;
    _isArrowClick = false;
}

void LobbyScrollCamera::InitPosX() { SetX(0); }

void LobbyScrollCamera::SetDragging(bool on) {
    if (on && !_isDragging) {
        _cameraVelocityX = 0;
        MeasurePixel();
    }
    _isDragging = on;
    if (on || !_isArrowClick) return;
    _isArrowClick = !IsBeyondGoal();  // or the yard would leap back to it
    if (_isArrowClick) _cameraVelocityX = 0;
}

bool LobbyScrollCamera::IsRunning() const { return !_isDragging && std::abs(_cameraVelocityX) > 3; }

Ray LobbyScrollCamera::ScreenPointToRay(const Vector3& screen) const {
    return curCamera ? curCamera->ScreenPointToRay(screen) : Ray();
}

// ---- Travelling to a stop ----

void LobbyScrollCamera::OnEventMoveLobbyView(LobbyViewMoveType direction) {
    if (!_envScrollTarget) return;
    const float side = Vector3::Dot(GetTransform().GetRight(), GetTransform().GetPosition() - _orgPos);
    float goal = _orgPos.x;
    if (direction == LobbyViewMoveType::Right ? side >= 0 : side <= 0) MoveLobbyView(direction, goal);
    StartTravel(goal);
}

void LobbyScrollCamera::OnEventMoveHeroDungeon() {
    if (_envScrollTarget) StartTravel(_maxX);
}

void LobbyScrollCamera::MoveLobbyView(LobbyViewMoveType direction, float& x) const {
    x = direction == LobbyViewMoveType::Right ? _maxX : _minX;
}

void LobbyScrollCamera::StartTravel(float goal) {
    _isArrowClick = true;
    _cameraVelocityX = 0;
    _startPosX = GetX();
    _golPosX = goal;
}

float LobbyScrollCamera::GetSpeed() const {
    const bool goesLeft = _golPosX < 0 || (_golPosX == 0 && _startPosX > 0);
    return goesLeft ? -arrowSpeed : arrowSpeed;
}

bool LobbyScrollCamera::IsBeyondGoal() const {
    return GetSpeed() < 0 ? GetX() < _golPosX : GetX() > _golPosX;
}

void LobbyScrollCamera::SetArrowFlag() {
    if (!IsBeyondGoal()) return;
    _isArrowClick = false;
    if (_golPosX == 0) InitPosX();
}

// ---- Every frame ----

void LobbyScrollCamera::OnLateUpdate() {
    const float deltaTime = Time::UnscaledDeltaTime();
    if (_isDragging) {
        const float instant = deltaTime > 0 ? (GetX() - _lastViewPos.x) / deltaTime : 0;
        // Beyond 1, in slow frames, the blend would swing ever wider.
        const float blend = deltaTime > 0 ? std::min(10 * deltaTime, 1.0f) : 1;
        _cameraVelocityX += (instant - _cameraVelocityX) * blend;
    } else if (_isArrowClick) {
        SetX(GetX() + GetSpeed() * deltaTime);
        SetArrowFlag();
        LobbyMgr::Instance()->SetEventMoveLobbyView();
    } else if (_cameraVelocityX != 0) {
        Glide(deltaTime);
        LobbyMgr::Instance()->SetEventMoveLobbyView();
    }
    if (GetTransform().GetPosition() != _lastViewPos) KeepInsideAndMoveScenery();
}

void LobbyScrollCamera::Glide(float deltaTime) {
    _cameraVelocityX *= std::pow(decelerationRate, deltaTime);
    if (std::abs(_cameraVelocityX) < 1) _cameraVelocityX = 0;
    const float x = GetX() + deltaTime * _cameraVelocityX;
    if (x < _minX || x > _maxX) _cameraVelocityX = 0;
    SetX(x);
}

void LobbyScrollCamera::KeepInsideAndMoveScenery() {
    SetX(std::max(std::min(GetX(), _maxX), _minX));
    _lastViewPos = GetTransform().GetPosition();
    if (_envScrollTarget)
        EnvScroll::MoveEnvScrollGroup(_lastViewPos - _orgPos, _envScrollTarget->scrollLayerList);
}

float LobbyScrollCamera::GetX() const { return GetTransform().GetPosition().x; }

void LobbyScrollCamera::SetX(float x) {
    const Vector3 position = GetTransform().GetPosition();
    GetTransform().SetPosition({x, position.y, position.z});
}
