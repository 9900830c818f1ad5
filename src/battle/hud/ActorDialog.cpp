#include "battle/hud/ActorDialog.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(ActorDialog, Component, FIELDS(canvasTransform, dialogBG, dialogText))

void ActorDialog::Init(const Ref<Actor>& owner, const std::string& dialog_key, float show_time) {
    GetObject()->SetActive(true);
    if (owner != _ownerActor) {
        if (_ownerActor) Log::DebugError("already using dialog");
        _ownerActor = owner;
        if (owner) HangOver(*owner);
    }
    if (dialog_key != _dialogKey) {
        _dialogKey = dialog_key;
        dialogText->SetText(Localized(dialog_key));
        const float margin = std::abs(dialogText->GetRect().GetOffsetMin().y);
        RectTransform& back = dialogBG->GetRect();
        back.SetSizeDelta({back.GetSizeDelta().x, dialogText->GetPreferredHeight() + margin * 2.5f});
    }
    _showTime = show_time;
    if (!_dialogProcess.IsRunning()) StartRoutine(_dialogProcess, OnProcess_Dialog());
}

void ActorDialog::HangOver(const Actor& owner) {
    GetObject()->SetParent(owner.GetObject());
    GetTransform().SetLocalScale(Vector3::one);
    GetTransform().SetLocalRotation(Quaternion::identity);
    if (const Ref<SceneObject> head = owner.actorModel().GetBone(BONE_TYPE::Bip001_HeadTop))
        GetTransform().SetPosition(head->GetTransform().GetPosition() + Vector3::up * 0.5f);
    else
        GetTransform().SetLocalPosition({0, owner.actorModel().actorHeight() + 0.5f, 0});
}

Routine ActorDialog::OnProcess_Dialog() {
    while (_showTime > 0) {
        _showTime -= Time::DeltaTime();
        co_await NextFrame();
    }
    if (_ownerActor) _ownerActor->ReleaseDialog();
}

float ActorDialog::GetCanvasScale() {
    const Ref<Camera> camera = Camera::GetMain();
    const float size = camera ? camera->orthographicSize : DEFAULT_CAMERA_SIZE;
    return (size - DEFAULT_CAMERA_SIZE) * ADD_CANVAS_SCALE + DEFAULT_CANVAS_SCALE;
}

void ActorDialog::OnEnable() { canvasTransform->SetLocalScale({GetCanvasScale(), GetCanvasScale(), 1}); }

void ActorDialog::OnLateUpdate() {
    if (const Ref<Camera> camera = Camera::GetMain())
        GetTransform().SetForward(-camera->GetTransform().GetForward());
}

void ActorDialog::OnDisable() {
    _ownerActor = nullptr;
    _dialogKey.clear();
}
