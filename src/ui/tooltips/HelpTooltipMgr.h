#pragma once

#include <vector>

#include "core/managers/SingletonComponent.h"

class HelpTooltip;

// Walks the player through the help bubbles of the open window, one at each press.
class HelpTooltipMgr : public SingletonComponent<HelpTooltipMgr> {
    DESCRIBED_COMPONENT
public:
    void InitHelpList(const std::vector<Ref<HelpTooltip>>& bubbles);     // of the window that opened
    void PrepareHelpList(const std::vector<Ref<HelpTooltip>>& bubbles);  // fills and hides them first
    void OnProcessHelpTooltip();
    void Release();  // ends the walk
    void FocusTarget(const Ref<HelpTooltip>& bubble, bool isFocus);
    bool IsEnd() const { return !isStart; }

    bool isStart = false;

private:
    void ShowBubble(const Ref<HelpTooltip>& bubble, bool on);

    std::vector<Ref<HelpTooltip>> _helpTooltipList;  // those that have something to say
    Ref<SceneObject> _eventObj;                      // the top bar's; covers the screen meanwhile
    size_t idx = 0;                                  // the next bubble
};
