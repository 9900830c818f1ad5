#pragma once

#include <vector>

#include "ui/windows/SubWindow.h"

namespace engine {
class Text;
}

class HeroInfoEquipSlots;

// What the team wears, with the experience that it gained in the last battle.
class SubWindow_EquipmentExp : public SubWindow {
    DESCRIBED_COMPONENT
protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    SubWindowType GetWindowType() const override { return SubWindowType::equipmentExp; }

private:
    std::vector<Ref<HeroInfoEquipSlots>> equipslotList;  // by place in the team
    Ref<Text> addExp;
};
