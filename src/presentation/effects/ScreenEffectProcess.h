#pragma once

#include <unordered_map>

#include "engine/math/Color.h"
#include "engine/math/Quaternion.h"
#include "engine/world/Lasting.h"
#include "engine/world/Routine.h"
#include "presentation/effects/ScreenEffectTypes.h"

namespace engine {
class Camera;
class Transform;
}  // namespace engine
class Actor;
class ScreenPostEffectController;

struct DefaultCameraValue {
    Vector3 pos;
    Quaternion rotation;
    float fieldOfView = 46;
    Ref<Transform> tr;
};

struct DefaultTrackValue {
    Vector3 offset;
    float xDamping = 0, yDamping = 0, zDamping = 0;
};

struct DefaultAmbientValue {
    float ambientIntensity = 1;
    Color ambientLight = Color::gray;
};

// One kind of screen effect at work: it goes in, holds, and is undone. The manager keeps one of each kind and
// runs its routines. What all kinds return to is kept here too.
class ScreenEffectProcess : public SharedSelf<ScreenEffectProcess> {
public:
    explicit ScreenEffectProcess(ScreenEffectType type) : _effectType(type) {}
    virtual ~ScreenEffectProcess() = default;

    void Execute(const Ref<Actor>& owner);  // from wherever the picture is
    void Undo();                            // frees the type at once, although the way back takes its time
    void Clear();                           // at once back to the default; the type stays as usable as it was
    void StopProcess();                     // leaves the picture as it is

    ScreenEffectType effectType() const { return _effectType; }
    bool isProcessing() const { return isProcessing_Execute() || isProcessing_Undo(); }
    bool isProcessing_Execute() const { return _curProcess_Execute.IsRunning(); }  // the hold included
    bool isProcessing_Undo() const { return _curProcess_Undo.IsRunning(); }
    // Raised while it runs.
    virtual ScreenEffectFlag GetCurIgnoreFlag() const { return ScreenEffectFlag::None; }
    virtual bool IsTimeBasedEffect() const { return !(fixedTime < 0); }
    float transTime_Execute() const { return TimeOf(_transSpeed_Execute); }
    float transTime_Undo() const { return TimeOf(_transSpeed_Undo); }
    void set_transTime_Execute(float seconds) { _transSpeed_Execute = SpeedOf(seconds); }
    void set_transTime_Undo(float seconds) { _transSpeed_Undo = SpeedOf(seconds); }

    // ---- The kinds that are silenced just now ----

    static bool IsFlag(ScreenEffectFlag flag) { return HasFlag(*_effectFlag, flag); }
    static void AddFlag(ScreenEffectFlag flag) { *_effectFlag |= flag; }
    static void RemoveFlag(ScreenEffectFlag flag) { *_effectFlag &= ~flag; }
    static void ClearFlag() { *_effectFlag = ScreenEffectFlag::None; }

    // ---- What the effects return to ----

    static void SetDefaultCameraValue(const Ref<Camera>& camera);
    static void SetDefaultCameraValue(const Ref<Transform>& tr, float fov, float x, float y, float z,
                                      const Vector3& offset);
    static void SetDefaultCameraPos(const Vector3& pos) {
        *_movingCameraPos = _defaultCameraValue->pos = pos;
    }
    static void SetDefaultCameraRoation(const Quaternion& rot) { _defaultCameraValue->rotation = rot; }
    static void SetDefaultCameraFov(float fov) { _defaultCameraValue->fieldOfView = fov; }
    static void SetDefaultCameraTr(const Ref<Transform>& tr) { _defaultCameraValue->tr = tr; }
    static const Vector3& GetDefaultCameraPos() { return _defaultCameraValue->pos; }
    static const Quaternion& GetDefaultCameraRoation() { return _defaultCameraValue->rotation; }
    static float GetDefaultCameraFov() { return _defaultCameraValue->fieldOfView; }
    static const Ref<Transform>& GetDefaultCameraTr() { return _defaultCameraValue->tr; }
    static void SetDefaultTrackOffset(const Vector3& offset) { _defaultTrackValue->offset = offset; }
    static const DefaultTrackValue& GetDefaultTrackValue() { return *_defaultTrackValue; }
    static void SetDefaultAmbientValue(float intensity, const Color& colour) {
        *_defaultAmbientValue = {intensity, colour};
    }
    static void SetZoomValue(float value) { *_zoomValue += value; }
    static float GetZoomValue() { return *_zoomValue; }

    // One for each camera, made at the first call; empty without a camera.
    static Shared<ScreenPostEffectController> GetPostEffectController(const Ref<Camera>& camera);
    static void ClearPostEffectController();

    Ref<Actor> _owner;    // of the last effect, also after its end
    float fixedTime = 0;  // seconds at full strength; below 0: until Undo

protected:
    // The way of one transition from 0 to 1. Real time stands still too while the game is paused.
    class Transition {
    public:
        enum Pace { GameTime, RealTime };
        Transition(float speed, ScreenEffectFlag ignore, Pace pace)
            : speed(speed), ignore(ignore), pace(pace) {}

        bool Step();  // by this frame's time; false when it had arrived already, or its kind is silenced
        bool IsDone() const { return factor >= 1; }

        float factor = 0;

    private:
        float speed;
        ScreenEffectFlag ignore;
        Pace pace;
    };

    virtual void ApplyDefault() = 0;
    virtual Routine OnProcess_Execute(float _trans_speed) = 0;
    virtual Routine OnProcess_Undo(float _trans_speed) = 0;

    inline static Lasting<DefaultCameraValue> _defaultCameraValue;
    inline static Lasting<DefaultTrackValue> _defaultTrackValue;
    inline static Lasting<DefaultAmbientValue> _defaultAmbientValue;
    inline static Lasting<Vector3> _movingCameraPos;  // where an effect put the camera last

private:
    static float TimeOf(float speed) { return speed > 0 ? 1 / speed : 0.01f; }
    static float SpeedOf(float seconds) { return seconds > 0 ? 1 / seconds : 100; }
    Routine OnBaseProcess_Execute();
    Routine OnBaseProcess_Undo();
    void StopProcess_Execute();
    void StopProcess_Undo();

    inline static Lasting<ScreenEffectFlag> _effectFlag;
    inline static Lasting<std::unordered_map<Ref<Camera>, Shared<ScreenPostEffectController>>> _postEffectDic;
    inline static Lasting<float> _zoomValue{45.0f};

    ScreenEffectType _effectType;
    RoutineHandle _curProcess_Execute, _curSubProcess_Execute;
    RoutineHandle _curProcess_Undo, _curSubProcess_Undo;
    float _transSpeed_Execute = 100;  // per second
    float _transSpeed_Undo = 100;
};
