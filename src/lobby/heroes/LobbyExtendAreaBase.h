#pragma once

#include "core/Game.h"
#include "engine/math/Vector2.h"
#include "engine/world/Component.h"
#include "lobby/LobbyTypes.h"

namespace engine {
class Camera;
}

// A stage: a small set with an orthographic camera that stands behind one kind of window in place of the lobby.
// It registers with LobbyMgr, which shows it with its view. It must be no child of the lobby, which is off then.
class LobbyExtendAreaBase : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();  // environment, content, camera; nothing when it is set up already
    void Clear();

    void OnEnvLoadComplete(const Ref<SceneObject>& instance);
    void UnloadEnvironment();
    const Ref<SceneObject>& envInstance() const { return _envInstance; }
    void SetOrthographicSize();  // fits it to the screen and makes it the main camera
    void ClearOrthographicSize();

    virtual LobbyExtendAreaType GetExtendAreaType() const = 0;

    Ref<Camera> cameraTarget;

protected:
    virtual void LoadEnvironment(Ref<SceneObject>& /*env*/) {}
    virtual void InitInstance() {}
    virtual void ClearInstance() = 0;

    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;  // a window may change its size

private:
    Ref<SceneObject> _envInstance;
    float _defaultOrthographicSize = 0;
    Vector2 _fittedScreen;
    bool _isSetUp = false;
};
