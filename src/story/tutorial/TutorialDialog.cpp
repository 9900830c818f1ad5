#include "story/tutorial/TutorialDialog.h"

#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/world/Transform.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(TutorialDialogHero, Component, FIELDS(L_HeroImage, R_HeroImage))
DESCRIBE_COMPONENT(TutorialDialog, Component, FIELDS(HelpImage, HeroImage, NextButton))
DESCRIBE_COMPONENT(TutorialDragEffect, Component, FIELDS(startPos, goalPos))

void TutorialDialogHero::UnloadImage() {
    for (const Ref<Image>& image : {L_HeroImage, R_HeroImage}) {
        Helper_UI::Unload_UIAssetIcon(image);
        Helper_UI::SetActive(image, false);
    }
    Helper_Tutorial::TutorialWindow_Task(TutorialTaskType::UnloadHeroImage);
}

void TutorialDialog::LoadHelpImage(const std::string& path) {
    if (!HelpImage || path.empty()) return;
    Helper_UI::SetActive(HelpImage, true);
    Helper_UI::Load_UIAssetIcon(HelpImage, path);
}

void TutorialDialog::UnloadHelpImage() { Helper_UI::Unload_UIAssetIcon(HelpImage); }

void TutorialDialog::UnloadHeroImage() {
    if (HeroImage) HeroImage->UnloadImage();
}

void TutorialDialog::Close() {
    if (!GetObject()->IsActiveSelf()) return;
    Helper_UI::SetInteractive(NextButton, false);
    Helper_UI::SetActive(HelpImage, false);
    GetObject()->SetActive(false);
}

void TutorialDragEffect::ApplyDragEffect(const Vector3& start, const Vector3& goal) {
    StopDragEffect();
    startPos = start;
    goalPos = goal;
    GetObject()->SetActive(true);
    StartRoutine(OnProcess_Move());
}

void TutorialDragEffect::StopDragEffect() { GetObject()->SetActive(false); }

Routine TutorialDragEffect::OnProcess_Move() {
    for (float factor = 0;; factor = factor < 1 ? std::min(factor + Time::UnscaledDeltaTime(), 1.0f) : 0) {
        GetTransform().SetLocalPosition(Vector3::Lerp(startPos, goalPos, factor));
        co_await NextFrame();
    }
}
