#pragma once

#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Text;
}

class MissionData;

// Asks before a daily mission is given up for another. The reply closes it.
class SubWindow_MissionChange : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClickMissionChange();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::missionChange; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    Ref<Text> _title;
    Ref<Text> _desc;
    Shared<MissionData> _data;
};
