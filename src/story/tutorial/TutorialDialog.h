#pragma once

#include <string>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

// The widgets of the TutorialWindow.

// Large pictures of the speakers. The narrator's box has a portrait of its own, so nothing shows these.
class TutorialDialogHero : public Component {
    DESCRIBED_COMPONENT
public:
    void UnloadImage();  // ends the task that asks for it

private:
    Ref<Image> L_HeroImage;
    Ref<Image> R_HeroImage;
};

// The picture that goes with an explanation.
class TutorialDialog : public Component {
    DESCRIBED_COMPONENT
public:
    void LoadHelpImage(const std::string& path);  // of the tutorial's icons
    void UnloadHelpImage();
    void UnloadHeroImage();
    void Close();

private:
    Ref<Image> HelpImage;
    Ref<TutorialDialogHero> HeroImage;
    Ref<Button> NextButton;
};

// A finger that shows how to drag, once a second.
class TutorialDragEffect : public Component {
    DESCRIBED_COMPONENT
public:
    void ApplyDragEffect(const Vector3& start, const Vector3& goal);  // in its parent; shows it
    void StopDragEffect();                                            // hides it

    Vector3 startPos;
    Vector3 goalPos;

private:
    Routine OnProcess_Move();
};
