#include "meta/options/SubWindow_devwindow.h"

#include "core/storage/GameOption.h"
#include "engine/text/Format.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

DESCRIBE_COMPONENT(SubWindow_devwindow, SubWindow,
                   FIELDS(_txtBloomIntensity, _txtBloomThreshold, _sliderBloomIntensity,
                          _sliderBloomThreshold),
                   OPERATIONS(OnBloomIntensityChanged, OnBloomThresholdChanged))

using DataStorage::GameOption;

Routine SubWindow_devwindow::OnProcess_Open() {
    _sliderBloomIntensity->SetValueSilently(*GameOption::_androidBloomIntensity);
    _sliderBloomThreshold->SetValueSilently(*GameOption::_androidBloomThreshold);
    OnBloomIntensityChanged(*GameOption::_androidBloomIntensity);
    OnBloomThresholdChanged(*GameOption::_androidBloomThreshold);
    co_return;
}

void SubWindow_devwindow::OnBloomIntensityChanged(float value) {
    GameOption::SaveBloomIntensity(value);
    _txtBloomIntensity->SetText(FormatText("{0}", value));
}

void SubWindow_devwindow::OnBloomThresholdChanged(float value) {
    GameOption::SaveBloomThreshold(value);
    _txtBloomThreshold->SetText(FormatText("{0}", value));
}
