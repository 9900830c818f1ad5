#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class RectTransform;
class Text;
}  // namespace engine

// Lets a notice that is too long run through its window, behind it a second copy of it, and so on for ever. One that
// fits stands still, and another one begins anew.
class AutoScrollText : public Component {
    DESCRIBED_COMPONENT
public:
    void InitSize();
    static float GetScreenRatio(float _value);  // the distance on this screen for one on 16:9

protected:
    void OnEnable() override { StartRoutine(OnProcess_Scroll()); }
    void OnDisable() override { StopAllRoutines(); }
    void OnUpdate() override;

private:
    Routine OnProcess_Scroll();
    Routine Scroll(Ref<RectTransform> strip, float limit);

    Ref<RectTransform> iconTransform;  // may be missing
    Ref<Text> notice1Text;
    Ref<Text> notice2Text;  // gets what the first one says
    float speed = 1;        // in a frame
    float interval = 0;
    // What moves: the parents of the texts unless the scene names them.
    Ref<RectTransform> _notice1RectTransform;
    Ref<RectTransform> _notice2RectTransform;
    float _maskWidth = 0;  // of the window; 0 until it has been measured
    std::string _notice;
};
