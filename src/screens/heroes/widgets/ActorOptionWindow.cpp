#include "screens/heroes/widgets/ActorOptionWindow.h"

#include "core/managers/GameMgr.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/widgets/ActorMarks.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"

DESCRIBE_COMPONENT(ActorProfileChange, Component, FIELDS(btnLcok))
DESCRIBE_COMPONENT(ActorOptionWindow, Component,
                   FIELDS(actorLock, actorProfile, profileText, defaultColor, disableColor),
                   OPERATIONS(OpenWindow, CloseWindow, OnClick_Comfirm))

bool ActorProfileChange::IsToggleOn() const { return Helper_UI::IsToggleOn(btnLcok, false); }

void ActorProfileChange::SetLeader(bool on) { Helper_UI::SetToggleOn(btnLcok, on); }

void ActorOptionWindow::OnEnable() { GameMgr::PushEscapeFunc(Bind<&ActorOptionWindow::CloseWindow>(this)); }

void ActorOptionWindow::OnDisable() { GameMgr::PopEscapeFunc(Bind<&ActorOptionWindow::CloseWindow>(this)); }

void ActorOptionWindow::OpenWindow() {
    GetObject()->SetActive(true);
    Init();
}

void ActorOptionWindow::Init() {
    _actorData = ActorDataMgr::Instance()->SelectedActorData();
    if (!_actorData) return;
    if (actorLock) actorLock->SetLock(_actorData->IsLockActor);
    if (actorProfile) {
        actorProfile->SetLeader(_actorData->IsTeamLeader());
        actorProfile->SetInteractable(true);
    }
    if (profileText) profileText->SetColor(defaultColor);
}

void ActorOptionWindow::OnClick_Comfirm() {
    if (_actorData && actorLock && actorLock->IsToggleOn() != _actorData->IsLockActor)
        actorLock->TryActorLock(_actorData->actorSerialID());
    if (CheckTeamLeader()) CloseWindow();
}

bool ActorOptionWindow::CheckTeamLeader() {
    if (!_actorData || !_actorData->IsTeamLeader() || (actorProfile && actorProfile->IsToggleOn()))
        return true;
    Helper_MsgBox::LocalizeDefault(nullptr, "ui_actor_option_represent", "ui_actor_option_represent_error");
    return false;
}
