#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"

class ToggleUI;

// Tabs, of which one is selected.
class ToggleGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    // The index before, the new one, and whose: a click, or a selection that counts as one.
    inline static StaticEvent<int32_t, int32_t, Ref<ToggleGroupUI>> eventClickToggle;

    int32_t selectedIndex() const { return _selectIndex; }  // -1: none yet
    void SetToggleOnIndex(int32_t i);                       // without an event
    void SetDefaultToggleIndex(int32_t i) { OnClickToggle(i); }
    void OnClickToggle(int32_t i);

    void ToggleAllOff(int32_t i);  // but this one
    void SetToggleOn(int32_t i);
    void SetToogleOff(int32_t i);
    void UpdateToggleText(int32_t i);
    void SetInteractiveToggle(int32_t i, bool on);
    void SetActive(int32_t i, bool on);

    std::vector<Ref<ToggleUI>> toggleList;

protected:
    void OnCreate() override;

private:
    Ref<ToggleUI> Find(int32_t i) const;

    int32_t _selectIndex = -1;
};
