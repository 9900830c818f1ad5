#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// A bar that shows how far a value changed: one of its two images jumps to the new value, the other follows.
class FillBarUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t cur, int32_t max);
    void SetCurValue(int32_t _new_value, bool _IsBest);
    void Clear();        // empty
    void StopProcess();  // leaves the bars where they are

    float transTime = 0.5f;

private:
    void SetBarValue(const Ref<Image>& image, float cur, float max);
    void UpdateCurValueText(float ratio);
    Routine OnProcessMotion(Ref<Image> image);

    Ref<Image> backBarImage;
    Ref<Image> frontBarImage;
    Ref<Text> curValueText;
    Ref<Text> curValueBestText;  // in its place for a record
    int32_t _goalValue = 0;
    float _motionTransSpeed = 0;
    int32_t _maxValue = 0;
    RoutineHandle _curProcess;
    bool IsBest = false;
};

// A bar with its value.
class ProcessBarUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t min, int32_t max);  // from 0 to `max`, whatever `min` is
    void SetCurValue(float value);
    void SetTextValue(int32_t value);
    void Clear();

private:
    Ref<Image> TargetImage;
    Ref<Text> TargeText;
    int32_t _Min = 0;
    int32_t _Max = 0;
};
