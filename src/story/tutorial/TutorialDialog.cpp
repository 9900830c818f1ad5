/*
 * Shows and hides the pictures, the words and the drag hint of the tutorial's window.
 * TutorialDialog passes hero pictures on to TutorialDialogHero, which remembers the kind of the
 * last load; LoadedImage derives from it the side to load, show or unload. TutorialDragEffect
 * moves its own object between two points in an endless routine.
 */
#include "story/tutorial/TutorialDialog.h"

#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/world/Transform.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(TutorialDialogHero, Component, FIELDS(L_HeroImage, R_HeroImage, ActorName))
DESCRIBE_COMPONENT(TutorialDialog, Component,
                   FIELDS(HelpImage, HeroImage, NextButton, DialogGroup, ActorName, Text))
DESCRIBE_COMPONENT(TutorialDragEffect, Component, FIELDS(startPos, goalPos))

Ref<Image> TutorialDialogHero::LoadedImage() const {
    // Null before the first load, as the kind is still None then.
    if (_taskType == TutorialTaskType::L_LoadHeroImage) return L_HeroImage;
    return _taskType == TutorialTaskType::R_LoadHeroImage ? R_HeroImage : nullptr;
}

void TutorialDialogHero::LoadHeroImage(TutorialTaskType type, const std::string& path) {
    // Has to be set first, because ShowImage and the loading below both find their side through
    // it.
    _taskType = type;
    ShowImage();
    Helper_UI::Load_UIAssetIcon(LoadedImage(), path);
    Helper_UI::Write(ActorName, Helper_UI::GetNarrtorNameByPortraitName(path));
}

void TutorialDialogHero::ShowImage() {
    for (const Ref<Image>& image : {L_HeroImage, R_HeroImage})
        Helper_UI::SetActive(image, image == LoadedImage());
}

void TutorialDialogHero::UnloadImage() {
    Helper_UI::Unload_UIAssetIcon(LoadedImage());
    for (const Ref<Image>& image : {L_HeroImage, R_HeroImage}) Helper_UI::SetActive(image, false);
    // Sent even if no picture had been loaded, since the task that asked for the unloading waits
    // for this.
    Helper_Tutorial::TutorialWindow_Task(TutorialTaskType::UnloadHeroImage);
}

void TutorialDialog::LoadHelpImage(const std::string& path) {
    if (!HelpImage || path.empty()) return;
    Helper_UI::SetActive(HelpImage, true);
    Helper_UI::Load_UIAssetIcon(HelpImage, path);
}

void TutorialDialog::UnloadHelpImage() { Helper_UI::Unload_UIAssetIcon(HelpImage); }

void TutorialDialog::LoadHeroImage(TutorialTaskType type, const std::string& path) {
    if (HeroImage) HeroImage->LoadHeroImage(type, path);
}

void TutorialDialog::UnloadHeroImage() {
    if (HeroImage) HeroImage->UnloadImage();
}

void TutorialDialog::SetDialog(const std::string& speaker, const std::string& words) {
    Helper_UI::Write(ActorName, speaker);
    Helper_UI::Write(Text, words);
}

void TutorialDialog::Open() {
    GetObject()->SetActive(true);
    Helper_UI::SetActive(DialogGroup, true);
    Helper_UI::SetInteractive(NextButton, true);
}

void TutorialDialog::Close() {
    if (!GetObject()->IsActiveSelf()) return;
    Helper_UI::SetInteractive(NextButton, false);
    // Only hidden here: the icon is given back by UnloadHelpImage, and LoadHelpImage turns the
    // picture on again.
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
    // The factor grows by 1 a second and is capped at 1, so the goal itself is shown for a frame
    // before the jump back. At 0.3 seconds a frame it runs 0, 0.3, 0.6, 0.9, 1, 0. Unscaled time
    // keeps the finger moving while the game's own time is stopped.
    for (float factor = 0;; factor = factor < 1 ? std::min(factor + Time::UnscaledDeltaTime(), 1.0f) : 0) {
        GetTransform().SetLocalPosition(Vector3::Lerp(startPos, goalPos, factor));
        co_await NextFrame();
    }
}
