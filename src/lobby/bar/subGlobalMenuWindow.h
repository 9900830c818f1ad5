#pragma once

#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
}

// The menu behind the button of the top menu bar. Its entries are buttons of its scene; it marks those behind
// which something waits.
class subGlobalMenuWindow : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void updateHasNotiMark();
    void OnAddNotice(int32_t) { updateHasNotiMark(); }
    void OnRemoveNotice(int32_t) { updateHasNotiMark(); }

    Ref<Image> smithyNotice, missionNotice, guideNotice, mailNotice, heroNotice, exploreNotice;

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::globalMenu; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
};
