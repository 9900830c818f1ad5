#pragma once

#include <vector>

#include "core/SingletonComponent.h"

class HelpTooltip;

// Walks the player through the help bubbles of the open window, one at each press.
class HelpTooltipMgr : public SingletonComponent<HelpTooltipMgr> {
    DESCRIBED_COMPONENT
public:
    void InitHelpList(const std::vector<Ref<HelpTooltip>>& bubbles);  // of the window that opened
    void OnProcessHelpTooltip();
    void Release();  // ends the walk
    void FocusTarget(const Ref<HelpTooltip>& bubble, bool isFocus);
    bool IsEnd() { return !isStart; }

    bool isStart = false;
};
