#pragma once

#include "ui/windows/SubWindow.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

// For developers: tunes the bloom. Its button in the options is hidden.
class SubWindow_devwindow : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnBloomIntensityChanged(float value);
    void OnBloomThresholdChanged(float value);

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::devwindow; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_return; }

private:
    Ref<Text> _txtBloomIntensity;
    Ref<Text> _txtBloomThreshold;
    Ref<Slider> _sliderBloomIntensity;
    Ref<Slider> _sliderBloomThreshold;
};
