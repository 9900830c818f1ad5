#pragma once

#include <string>

#include "ui/windows/SubWindow.h"

namespace engine {
class Text;
}

// Takes the whole interface away, so that the player can look at the field. It only names the place.
class subWindowHideUI : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void HideUI();                            // back to what was there
    void PlayBattle();                        // back to the battle: every window closes
    static void TargetEffectHide(bool isOn);  // false hides the marks under the units
    void SetRegionName(const std::string& name);
    void InitRegionName();
    void InitStageDifficult();

    Ref<Text> _stageDifficult, regionNameText;

protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    SubWindowType GetWindowType() const override { return SubWindowType::hideUI; }
};
