/*
 * Declares one place to start, stop and query effects on the picture, told apart by
 * ScreenEffectType. A caller starts an effect with its own times; it then runs out by itself or,
 * with a hold time below 0, waits for a stop or undo call. Darkening, fades and speed changes can
 * be tied to an actor, so that an unforced stop for another actor leaves them alone. The static
 * switches belong to the whole program, while the effects are reached through the singleton
 * instance.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/SingletonComponent.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "presentation/ScreenEffectTypes.h"

namespace engine {
// Camera and Curve appear below only as references or Ref arguments, so a declaration is enough
// and includers are spared their headers.
class Camera;
class Curve;
}  // namespace engine

class Actor;
class ScreenEffectProcess;

// Shakes, zooms, darkens and slows the picture: one process for each kind. Times are in seconds. After the
// execute time an effect holds for `fixedTime` (below 0: until it is stopped) and is undone in the undo time.
class ScreenEffectMgr : public SingletonComponent<ScreenEffectMgr> {
    DESCRIBED_COMPONENT
public:
    // Static, so these switches keep their values when the instance is released and made again;
    // whoever changes one must set it back.
    inline static bool useScreenEffect = true;
    inline static bool _runOnlyForMainActor = true;
    inline static bool _runForBoss = true;
    inline static bool _runCamBoneForPlayers = true;
    inline static bool _runDarkenOnPlayerCamEvent = false;

    static bool IsUsableEffect(ScreenEffectType type);
    static void UseBeginEffect(ScreenEffectType type);
    static void UseEndEffect(ScreenEffectType type);
    // Test the result before use, since a valid type can still give an empty reference.
    Shared<ScreenEffectProcess> GetEffectProcess(ScreenEffectType type);  // empty for kinds without one
    bool IsProcessing(ScreenEffectType type);
    bool IsProcessing_CameraEffect();

    // ---- Starting ----

    void ApplyEffect_Move(const Vector3& goalPos, float executeTime, float undoTime, float fixedTime,
                          const Ref<Actor>& owner);
    // With an execute time of 0.5, a fixed time of 2 and an undo time of 0.5 the whole effect
    // lasts 3 seconds. With a fixed time of -1 it stays zoomed after the first 0.5 until it is
    // stopped.
    void ApplyEffect_Zoom(float zoomSize, float executeTime, float undoTime, float fixedTime,
                          const Ref<Camera>& vcam, bool allowBeOverride, const Ref<Actor>& owner);
    // Takes neither a hold time nor an owner, so a shake cannot be made endless here or be stopped
    // on behalf of one actor.
    void ApplyEffect_Shake(float shakePower, float roughness, float executeTime, float undoTime);
    void ApplyEffect_DarkChange(float ambientIntensity, float executeTime, float undoTime, float fixedTime,
                                const Ref<Actor>& owner);
    void ApplyEffect_FadeOutIn(const Color& colour, float speed, float executeTime, float undoTime,
                               float fixedTime, const Ref<Actor>& owner);
    void ApplyEffect_ColorChange(const Color& ambientLight, float executeTime, float undoTime,
                                 float fixedTime);
    void ApplyEffect_SpeedChange(float timeScale, float executeTime, float undoTime, float fixedTime,
                                 const Ref<Actor>& owner);
    void ApplyEffect_BackgroundEffect(const std::string& effectName,
                                      const std::vector<Ref<SceneObject>>& backgroundGroup, float executeTime,
                                      float undoTime, float fixedTime);
    void ApplyEffect_LookAtTarget(const Vector3& cameraPos, const Ref<SceneObject>& target, float executeTime,
                                  float undoTime, float fixedTime);
    void ApplyEffect_ObjectShake(const Ref<SceneObject>& rectangle, float shakePower, float executeTime,
                                 float undoTime);

    // ---- Stopping. With an owner: only an effect of that owner, unless forced. ----

    void StopEffect_Move();
    void StopEffect_Zoom();
    void StopEffect_Shake();
    void StopEffect_ColorChange();
    void StopEffect_BackgroundEffect();
    void StopEffect_LookAtTarget();
    void StopEffect_ObjectShake();
    // If actor A began the darkening, a call with actor B and forceStop false leaves it running;
    // forceStop true ends it whoever began it.
    bool StopEffect_DarkChange(const Ref<Actor>& owner, bool forceStop);
    bool StopEffect_FadeOutIn(const Ref<Actor>& owner, bool forceStop);
    void StopEffect_SpeedChange(const Ref<Actor>& owner, bool forceStop);
    Ref<Actor> GetDarkenOwner();
    Ref<Actor> GetFadeOutInOwner();
    Ref<Actor> GetSpeedChangeOwner();
    bool IsWorkingScreenEffect_SpeedChange();
    // Meant for effects begun with a fixed time below 0, which do not end by themselves. This
    // overload narrows the undo to one type; the next takes only the owner.
    bool UndoInfiniteScreenEffect(const Ref<Actor>& owner, ScreenEffectType type);
    void UndoInfiniteScreenEffect(const Ref<Actor>& owner);
    void StopEffect();       // all, each in its undo time
    // MasterCamera calls this before it reads the main camera's pose, so it relies on the effects
    // being gone on return and not fading out later.
    void ForceStopEffect();  // all, at once
    void ForceStopEffect(ScreenEffectType type);
    void FreeIgnoreFlag(ScreenEffectType type);

    // ---- Defaults, scene change, ramps ----

    void SetDefaultCameraValue(const Ref<Camera>& camera);
    void SetDefaultAmbientValue(float intensity, const Color& colour);
    void OnChangeScene();
    void Clear();
    void ClearCamPostProcess();
    void ChangeVignette(float intensity, float duration, const Curve& curve);
    void ChangeChromaticAberration(float intensity, float duration, const Curve& curve);
    void ChangePlayerMoveSpeed(float speedFactor, float transitTime, const Curve& curve);
    void SetPlayerMoveSpeedFactor(float speedFactor);

    // Held by the instance, unlike the static switches above, so a new instance starts with it on.
    bool bZoomUse = true;

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
