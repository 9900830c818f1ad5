#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine
class Actor;

// A speech bubble over a unit, in the scene itself. It keeps its size on the screen when the camera zooms out.
class ActorDialog : public Component {
    DESCRIBED_COMPONENT
public:
    // When the time is over, counted from the last call, the unit gives the bubble back.
    void Init(const Ref<Actor>& owner, const std::string& dialog_key, float show_time);
    static float GetCanvasScale();

    Ref<RectTransform> canvasTransform;
    Ref<Image> dialogBG;
    Ref<Text> dialogText;

protected:
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    void HangOver(const Actor& owner);
    Routine OnProcess_Dialog();

    static constexpr float DEFAULT_CAMERA_SIZE = 4.5f;
    static constexpr float DEFAULT_CANVAS_SCALE = 0.015f;
    static constexpr float ADD_CANVAS_SCALE = 0.002f;

    Ref<Actor> _ownerActor;
    std::string _dialogKey;
    float _showTime = 0;
    RoutineHandle _dialogProcess;
};
