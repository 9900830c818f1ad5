#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "presentation/effects/ScreenEffectTypes.h"

namespace engine {
class Camera;
struct Curve;
}  // namespace engine

class Actor;
class ScreenEffect_BackgroundEffect;
class ScreenEffect_ColorChange;
class ScreenEffect_DarkChange;
class ScreenEffect_FadeOutIn;
class ScreenEffect_LookAtTarget;
class ScreenEffect_Move;
class ScreenEffect_ObjectShake;
class ScreenEffect_Shake;
class ScreenEffect_SpeedChange;
class ScreenEffect_Zoom;
class ScreenEffect_ZoomForward;
class ScreenEffectProcess;
class VirtualCamera;

// Shakes, zooms, darkens and slows the picture: one process for each kind. Times are in seconds. After the
// execute time an effect holds for `fixedTime` (below 0: until it is stopped) and is undone in the undo time.
class ScreenEffectMgr : public SingletonComponent<ScreenEffectMgr> {
    DESCRIBED_COMPONENT
public:
    inline static bool useScreenEffect = true;
    inline static bool _runOnlyForMainActor = true;
    inline static bool _runForBoss = true;
    inline static bool _runCamBoneForPlayers = true;
    inline static bool _runDarkenOnPlayerCamEvent = false;

    static bool IsUsableEffect(ScreenEffectType type);
    static void UseBeginEffect(ScreenEffectType type);
    static void UseEndEffect(ScreenEffectType type);
    Shared<ScreenEffectProcess> GetEffectProcess(ScreenEffectType type) const;  // empty for kinds without one
    Shared<ScreenEffect_Move> GetEffectProcess_Move();
    Shared<ScreenEffect_Zoom> GetEffectProcess_Zoom();
    Shared<ScreenEffect_ZoomForward> GetEffectProcess_ZoomForward();
    Shared<ScreenEffect_Shake> GetEffectProcess_Shake();
    Shared<ScreenEffect_DarkChange> GetEffectProcess_DarkChange();
    Shared<ScreenEffect_FadeOutIn> GetEffectProcess_FadeOutIn();
    Shared<ScreenEffect_ColorChange> GetEffectProcess_ColorChange();
    Shared<ScreenEffect_SpeedChange> GetEffectProcess_SpeedChange();
    Shared<ScreenEffect_BackgroundEffect> GetEffectProcess_BackgroundEffect();
    Shared<ScreenEffect_LookAtTarget> GetEffectProcess_LookAtTarget();
    Shared<ScreenEffect_ObjectShake> GetEffectProcess_ObjectShake();
    bool IsProcessing(ScreenEffectType type) const;
    bool IsProcessing_CameraEffect() const;

    // ---- Starting ----

    void ApplyEffect_Move(const Vector3& goalPos, float executeTime, float undoTime, float fixedTime,
                          const Ref<Actor>& owner);
    void ApplyEffect_Zoom(float zoomSize, float executeTime, float undoTime, float fixedTime,
                          const Ref<VirtualCamera>& vcam, bool allowBeOverride, const Ref<Actor>& owner);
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
    bool StopEffect_DarkChange(const Ref<Actor>& owner, bool forceStop);
    bool StopEffect_FadeOutIn(const Ref<Actor>& owner, bool forceStop);
    void StopEffect_SpeedChange(const Ref<Actor>& owner, bool forceStop);
    Ref<Actor> GetDarkenOwner() const;
    Ref<Actor> GetFadeOutInOwner() const;
    Ref<Actor> GetSpeedChangeOwner() const;
    bool IsWorkingScreenEffect_SpeedChange() const;
    bool UndoInfiniteScreenEffect(const Ref<Actor>& owner, ScreenEffectType type);
    void UndoInfiniteScreenEffect(const Ref<Actor>& owner);
    void StopEffect();       // all, each in its undo time
    void ForceStopEffect();  // all, at once; those that ran stay unusable until they are stopped
    void ForceStopEffect(ScreenEffectType type);
    void FreeIgnoreFlag(ScreenEffectType type);

    // ---- Defaults, scene change, ramps ----

    void SetDefaultCameraValue(const Ref<Camera>& camera);
    void SetDefaultAmbientValue(float intensity, const Color& colour);
    void OnChangeScene();  // the next scene inherits nothing: no effect, no refusal, no speed of the heroes
    void Clear();
    void ClearCamPostProcess();  // ends both changes below, and takes them back
    // A curve with keys gives the value itself, over the time from 0 to 1.
    void ChangeVignette(float intensity, float duration, const Curve& curve);
    void ChangeChromaticAberration(float intensity, float duration, const Curve& curve);
    void ChangePlayerMoveSpeed(float speedFactor, float transitTime, const Curve& curve);
    void SetPlayerMoveSpeedFactor(float speedFactor);

    bool bZoomUse = true;

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    static constexpr size_t typeCount = static_cast<size_t>(ScreenEffectType::End);

    bool StopOwned(ScreenEffectType type, const Ref<Actor>& owner, bool forceStop);
    void Restart(RoutineHandle& ramp, Routine routine);
    Routine RampPlayerMoveSpeed(float speedFactor, float transitTime, Curve curve);

    inline static Lasting<std::array<bool, typeCount>> _effectState;  // usable

    std::array<Shared<ScreenEffectProcess>, typeCount> _effectList;
    RoutineHandle _changeVignette;
    RoutineHandle _changeChromaticAberration;
    RoutineHandle _changePlayerMoveSpeed;
};

// Keeps the screen dark as long as any hero wants it so.
class ScreenEffectObserver {
public:
    static ScreenEffectObserver& Instance();

    void IncDarkChange(const Ref<Actor>& occurActor, float intensive, float executeTime);
    void DecDarkChange(const Ref<Actor>& occurActor);

private:
    std::vector<Ref<Actor>> pause_occur_list;
};
