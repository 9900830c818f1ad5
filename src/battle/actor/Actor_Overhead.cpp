// What stands over a unit's head: its health bar, speech bubble and floating texts.

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/hud/ActorDialog.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "data/GameDB.h"
#include "engine/space/Camera.h"
#include "engine/ui/RectTransform.h"
#include "ui/windows/UIMgr.h"

void Actor::PlaceOverHead(Transform& widget, float raise) const {
    const Ref<Camera> world = Camera::GetMain(), interface = UIMgr::Instance()->uiCamera;
    if (!world || !interface) return;
    Vector3 onScreen;
    if (const Ref<SceneObject> head = actorModel().GetBone(BONE_TYPE::Bip001_HeadTop)) {
        onScreen = world->WorldToScreenPoint(head->GetTransform().GetPosition() + Vector3::up * raise);
    } else {
        const float height = actorModel().actorHeight() + GameDB::HPBarOffset;
        onScreen = world->WorldToScreenPoint(position() + Vector3::up * height);
        onScreen.z = interface->nearClip;
    }
    widget.SetPosition(interface->ScreenToWorldPoint(onScreen));
}

// ---- The health bar ----

void Actor::InitHUD_HPBar() {
    if (!hpBarUI) {
        hpBarUI = ResourceMgr::Instance()->LoadActorHPBar();
        if (hpBarUI) hpBarUI->Init(this);
    }
    if (hpBarUI) hpBarUI->Reset();
}

void Actor::ReleaseHUD_HPBar() {
    if (hpBarUI) ResourceMgr::Instance()->UnloadActorHPBar(std::exchange(hpBarUI, nullptr));
}

void Actor::ShowHUD(bool bReleaseForceHide) {
    if (!hpBarUI) return;
    if (bReleaseForceHide) hpBarUI->SetForceHide(false);
    hpBarUI->SetVisible(true, false);
}

void Actor::HideHUD(bool bForceHide) {
    if (!hpBarUI) return;
    if (bForceHide)
        hpBarUI->SetForceHide(true);
    else
        hpBarUI->SetVisible(false, false);
}

void Actor::HideCastingBar() {
    if (hpBarUI) hpBarUI->casting().DeactiveCastingBar();
}

// ---- The speech bubble ----

void Actor::ShowDialog(const std::string& _dialog_key, float _show_time) {
    if (!dialogUI) dialogUI = ResourceMgr::Instance()->LoadActorDialog();
    if (dialogUI) dialogUI->Init(this, _dialog_key, _show_time);
}

void Actor::ReleaseDialog() {
    if (dialogUI) ResourceMgr::Instance()->UnloadActorDialog(std::exchange(dialogUI, nullptr));
}

// ---- Floating texts ----

void Actor::AwakeInfluenceContainer() {
    _actorInfluenceContainer =
        SceneObject::Create("actorInfluence", GetObject())->AddComponent<ActorinfluanceContainer>();
}

void Actor::InitHUD_InflunceGrid() {
    influnceObject =
        &SceneObject::CreateRectangle("ActorInflunceGrid", UIMgr::Instance()->actorInfluence())->GetRect();
    UpdateInfluencePosition();
}

// The texts hang below the grid: they must be back in their pool before it goes.
void Actor::ReleaseHUD_InflunceGrid() {
    RemoveInfluences();
    if (influnceObject) DestroyNow(influnceObject->GetObject());
}

void Actor::RemoveInfluences() {
    if (_actorInfluenceContainer) _actorInfluenceContainer->RemoveAllToPool();
}

// The head of a boss is often at the upper edge: from there his numbers would rise behind his bar and out of sight.
void Actor::UpdateInfluencePosition() {
    constexpr float roomAbove = 200;
    if (!influnceObject) return;
    PlaceOverHead(*influnceObject, isPlayerType() ? GameDB::PlayerInfluence : GameDB::EnemyInfluence);
    if (!isBossActor()) return;
    const Vector2 place = influnceObject->GetAnchoredPosition();
    const float highest = UIMgr::Instance()->canvasTransform()->GetRect().GetHeight() / 2 - roomAbove;
    influnceObject->SetAnchoredPosition({place.x, std::min(place.y, highest)});
}
