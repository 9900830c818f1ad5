#pragma once

#include <string>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"
#include "story/tutorial/TutorialTypes.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

// The widgets of the TutorialWindow.

// Large pictures of the speakers. The narrator's box has a portrait of its own, so nothing shows these.
class TutorialDialogHero : public Component {
    DESCRIBED_COMPONENT
public:
    void LoadHeroImage(TutorialTaskType type, const std::string& path);  // on the side that the kind names
    void ShowImage();                                                    // the one loaded last slides in
    void UnloadImage();                                                  // ends the task that asks for it

private:
    Ref<Image> LoadedImage() const;

    Ref<Image> L_HeroImage;
    Ref<Image> R_HeroImage;
    Ref<Text> ActorName;
    TutorialTaskType _taskType = TutorialTaskType::None;
};

// The picture that goes with an explanation. It can also speak, but the lessons leave that to the narrator's box.
class TutorialDialog : public Component {
    DESCRIBED_COMPONENT
public:
    void LoadHelpImage(const std::string& path);  // of the tutorial's icons
    void UnloadHelpImage();
    void LoadHeroImage(TutorialTaskType type, const std::string& path);
    void UnloadHeroImage();
    void SetDialog(const std::string& speaker, const std::string& words);
    void Open();  // the words slide in
    void Close();

private:
    Ref<Image> HelpImage;
    Ref<TutorialDialogHero> HeroImage;
    Ref<Button> NextButton;
    Ref<SceneObject> DialogGroup;
    Ref<engine::Text> ActorName;
    Ref<engine::Text> Text;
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
