#pragma once

#include "lobby/heroes/LobbyActor.h"

// The single hero of a stage.
class LobbyActor_Normal : public LobbyActor {
    DESCRIBED_COMPONENT
public:
    Vector3 GetDefaultAngle() const override { return {0, 180, 0}; }
    State* GetDefaultState() const override;
    void OnClickAction() override { Select(); }
};

// A hero that is picked through the main camera, and counts the time for which it has been left alone.
class LobbyActor_Auto_Idle : public LobbyActor {
    DESCRIBED_COMPONENT
public:
    static constexpr float MIN_ACTION_TIME = 10;
    static constexpr float MAX_ACTION_TIME = 30;

    void InitLobbyActor() override;
    Vector3 GetDefaultAngle() const override { return offset; }
    State* GetDefaultState() const override;
    void OnClickAction() override;
    void OnProcessing_Idle(float deltaTime) override;
    void ReflashActionDelayTime();

private:
    float _autoActionDelayTime = MIN_ACTION_TIME;
    float _elapsedTime = 0;
};

// A member of the team that is being prepared.
class LobbyActor_PrepareBattle : public LobbyActor {
    DESCRIBED_COMPONENT
public:
    Vector3 GetDefaultAngle() const override { return {0, 90, 0}; }
    State* GetDefaultState() const override;
};
