#pragma once

#include "core/Game.h"
#include "engine/math/Ray.h"
#include "engine/world/Component.h"
#include "lobby/LobbyTypes.h"

namespace engine {
class Camera;
}

class EnvScroll;
class LobbyScrollEnv;

// Moves the lobby's camera along x: with a finger, gliding on after it, or to the next of three stops when an
// arrow is pressed. The stops are both ends and the start, which must lie at x = 0.
class LobbyScrollCamera : public Component {
    DESCRIBED_COMPONENT
public:
    void InitData();
    void Init(const Ref<LobbyScrollEnv>& env);  // measures how far it may go
    void Clear();
    void ApplyDefaultPos();
    void InitPosX();

    bool isDragging() const { return _isDragging; }
    void SetDragging(bool on);  // a new drag ends the glide; a travel goes on after it
    bool IsRunning() const;     // gliding so fast that a finger means to stop it, not to tap what passes by
    Ray ScreenPointToRay(const Vector3& screen) const;

    void OnEventMoveLobbyView(LobbyViewMoveType direction);
    void OnEventMoveHeroDungeon();                                    // to the right end
    void MoveLobbyView(LobbyViewMoveType direction, float& x) const;  // that end
    float GetSpeed() const;                                           // of the travel, with its sign
    void SetArrowFlag();                                              // ends the travel behind its goal

    Ref<Camera> curCamera;
    float moveDelta = 0.02f;          // world units for a pixel, where the houses stand
    float decelerationRate = 0.135f;  // what is left of the speed after a second
    float arrowSpeed = 15;

protected:
    void OnCreate() override { InitData(); }
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    void MeasureBounds();
    void MeasurePixel();
    void StartTravel(float goal);
    bool IsBeyondGoal() const;
    void Glide(float deltaTime);
    void KeepInsideAndMoveScenery();
    float GetX() const;
    void SetX(float x);

    Vector3 _orgPos;
    Vector3 _lastViewPos;
    bool _isArrowClick = false;
    float _golPosX = 0;
    float _startPosX = 0;
    float _cameraVelocityX = 0;
    bool _isDragging = false;
    float _minX = 0;
    float _maxX = 0;
    Ref<LobbyScrollEnv> _lobbyEnv;
    Ref<EnvScroll> _envScrollTarget;
};
