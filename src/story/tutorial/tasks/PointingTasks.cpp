#include "story/tutorial/tasks/PointingTasks.h"

#include <cmath>

#include "battle/hud/results/RewardWindow.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputSystem.h"
#include "engine/world/Transform.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialDialog.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialObjectFinder.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/Helper_UI.h"
#include "ui/TouchEvent.h"
#include "ui/widgets/Tweens.h"
#include "ui/windows/UIMgr.h"

namespace {

void Blink(const Ref<SceneObject>& frame, bool on) {
    const Ref<Image> image = frame ? frame->GetComponentInChildren<Image>(true) : nullptr;
    if (!image) return;
    image->SetEnabled(on);
    Helper_UI::SetEnabled(image->GetComponent<TweenColorCustom>(), on);
}

}  // namespace

// ---- A place of the lobby ----

void TutorialTask_TouchObject::Process() {
    if (value.empty()) return Drop();
    _go = TutorialObjectFinder::FindTutorialObject(value);
    if (!_go) return TutorialMgr::Instance()->PrintMsgBox_NotFoundObject(value);
    _window->AdventureButton->SetActive(true);
    Listen(_window->AdventureButton->GetComponentInChildren<Button>()->clicked,
           Bind<&TutorialTask_TouchObject::OnTouch>(this));
    _window->RunTaskProcess();
}

// The view may still glide.
Routine TutorialTask_TouchObject::OnProcess() {
    while (_go) {
        const Ref<BoxCollider> box = _go->GetComponent<BoxCollider>();
        _window->PlaceOver(_window->AdventureButton,
                           _go->GetTransform().TransformPoint(box ? box->center : Vector3()));
        co_await NextFrame();
    }
    Drop();
}

void TutorialTask_TouchObject::OnTouch() {
    Finish();
    if (value == "Menu_adventuregate") UIMgr::Instance()->OpenWindow(WindowType::adventure);
}

void TutorialTask_TouchObject::End() { _window->AdventureButton->SetActive(false); }

// ---- Dragging ----

Routine TutorialTask_Drag::OnProcess() {
    constexpr float farEnough = 1;
    const auto viewX = [] {
        return Camera::GetMain() ? Camera::GetMain()->GetTransform().GetPosition().x : 0;
    };
    const Ref<TutorialDragEffect> finger = _window->DragEffect;
    finger->ApplyDragEffect(finger->startPos, finger->goalPos);
    UIMgr::Instance()->uiCanvas()->SetTakesHits(false);
    Block(false);
    const float start = viewX();
    while (std::abs(viewX() - start) < farEnough || TouchEvent::IsTouch(0)) co_await NextFrame();
    Finish();
}

void TutorialTask_Drag::End() {
    UIMgr::Instance()->uiCanvas()->SetTakesHits(true);
    _window->DragEffect->StopDragEffect();
}

// ---- Highlights ----

bool TutorialTask_HighlightObject::IsOfRewardWindow() const {
    return value.find("Tutorial_HighLight") != std::string::npos;
}

Ref<SceneObject> TutorialTask_HighlightObject::GetHighlightObject(const std::string& name) {
    const Ref<RewardWindow> reward =
        RefCast<RewardWindow>(UIMgr::Instance()->GetWindowUI(WindowType::winReward));
    if (!reward) return nullptr;
    if (name == "Tutorial_HighLight_11") return reward->TutorialObject_1;
    return name == "Tutorial_HighLight_12" ? reward->TutorialObject_2 : nullptr;
}

void TutorialTask_HighlightObject::Process() {
    if (value.empty()) {
        _window->HighlightObject->SetActive(true);
        return FinishAtTouch();
    }
    _go = IsOfRewardWindow() ? GetHighlightObject(value) : TutorialObjectFinder::FindTutorialObject(value);
    if (!_go) return TutorialMgr::Instance()->PrintMsgBox_NotFoundObject(value);
    Blink(_go, true);
    if (!IsOfRewardWindow() && value.find("_touch") == std::string::npos) return Finish();
    SetAnchor_OriginToCopy();
    Listen(_window->eventWaitInputTouch, Bind<&TutorialTask_HighlightObject::OnTouch>(this));
}

void TutorialTask_HighlightObject::SetAnchor_OriginToCopy() {
    _go->SetActive(true);
    _window->FindCanvas(_go, true);
    _copy = Helper_Tutorial::Instantiate(_go);
    _window->SetButtonObject(_copy);
}

void TutorialTask_HighlightObject::OnTouch() {
    if (_go) {
        if (IsOfRewardWindow()) _go->SetActive(false);
        if (const Ref<Button> button = _go->GetComponentInChildren<Button>())
            InputSystem::Click(button->GetObject());
        Blink(_go, false);
    }
    Finish(_copy);
}

void TutorialTask_OffHighlightObject::Process() {
    Blink(TutorialObjectFinder::FindTutorialObject(value), false);
    Finish();
}
