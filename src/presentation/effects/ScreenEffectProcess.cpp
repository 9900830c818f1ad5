#include "presentation/effects/ScreenEffectProcess.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/effects/ScreenPostEffectController.h"

static void Start(RoutineHandle& handle, Routine routine) {
    ScreenEffectMgr::Instance()->StartRoutine(handle, std::move(routine));
}

static void Stop(RoutineHandle& handle) { std::exchange(handle, nullptr).Stop(); }

bool ScreenEffectProcess::Transition::Step() {
    if (IsDone() || IsFlag(ignore)) return false;
    if (Time::GetScale() > 0)
        factor = Math::Clamp01(factor +
                               (pace == RealTime ? Time::UnscaledDeltaTime() : Time::DeltaTime()) * speed);
    return true;
}

// ---- The life of one effect ----

void ScreenEffectProcess::Execute(const Ref<Actor>& owner) {
    _owner = owner;
    ScreenEffectMgr::UseBeginEffect(_effectType);
    StopProcess();
    Start(_curProcess_Execute, OnBaseProcess_Execute());
}

Routine ScreenEffectProcess::OnBaseProcess_Execute() {
    AddFlag(GetCurIgnoreFlag());
    Start(_curSubProcess_Execute, OnProcess_Execute(_transSpeed_Execute));
    while (_curSubProcess_Execute.IsRunning()) co_await NextFrame();
    _curSubProcess_Execute = nullptr;

    if (fixedTime > 0 && _effectType == ScreenEffectType::SpeedChange) {
        for (float held = 0; held < fixedTime;) {
            co_await NextFrame();
            if (Time::GetScale() > 0) held += Time::UnscaledDeltaTime();
        }
    } else if (fixedTime > 0) {
        co_await WaitSeconds(fixedTime);
    }
    while (fixedTime < 0) co_await NextFrame();

    _curProcess_Execute = nullptr;
    if (!isProcessing_Undo()) Start(_curProcess_Undo, OnBaseProcess_Undo());
}

void ScreenEffectProcess::Undo() {
    if (isProcessing_Execute()) {
        StopProcess_Execute();
        Start(_curProcess_Undo, OnBaseProcess_Undo());
    }
    ScreenEffectMgr::UseEndEffect(_effectType);
}

Routine ScreenEffectProcess::OnBaseProcess_Undo() {
    Start(_curSubProcess_Undo, OnProcess_Undo(_transSpeed_Undo));
    while (_curSubProcess_Undo.IsRunning()) co_await NextFrame();
    _curSubProcess_Undo = nullptr;
    RemoveFlag(GetCurIgnoreFlag());
    _curProcess_Undo = nullptr;
    Undo();
}

void ScreenEffectProcess::Clear() {
    if (!isProcessing()) return;
    StopProcess();
    ApplyDefault();
}

void ScreenEffectProcess::StopProcess() {
    if (!isProcessing()) return;
    StopProcess_Execute();
    StopProcess_Undo();
    RemoveFlag(GetCurIgnoreFlag());
}

void ScreenEffectProcess::StopProcess_Execute() {
    Stop(_curSubProcess_Execute);
    Stop(_curProcess_Execute);
}

void ScreenEffectProcess::StopProcess_Undo() {
    Stop(_curSubProcess_Undo);
    Stop(_curProcess_Undo);
}

// ---- What all share ----

void ScreenEffectProcess::SetDefaultCameraValue(const Ref<Camera>& camera) {
    if (!camera) return;
    const DefaultTrackValue track = *_defaultTrackValue;
    SetDefaultCameraValue(&camera->GetTransform(), camera->fieldOfView, track.xDamping, track.yDamping,
                          track.zDamping, track.offset);
}

void ScreenEffectProcess::SetDefaultCameraValue(const Ref<Transform>& tr, float fov, float x, float y,
                                                float z, const Vector3& offset) {
    if (!tr) return;
    *_defaultCameraValue = {tr->GetLocalPosition(), tr->GetRotation(), fov, tr};
    *_defaultTrackValue = {offset, x, y, z};
    *_movingCameraPos = _defaultCameraValue->pos;
}

Shared<ScreenPostEffectController> ScreenEffectProcess::GetPostEffectController(const Ref<Camera>& camera) {
    if (!camera) return nullptr;
    Shared<ScreenPostEffectController>& controller = (*_postEffectDic)[camera];
    if (!controller) {
        controller = MakeShared<ScreenPostEffectController>();
        controller->Init(camera);
    }
    return controller;
}

void ScreenEffectProcess::ClearPostEffectController() {
    for (const auto& [camera, controller] : *_postEffectDic) controller->Clear();
    _postEffectDic->clear();
}
