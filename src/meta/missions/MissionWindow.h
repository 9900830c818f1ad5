#pragma once

#include "core/NotBuilt.h"
#include "ui/windows/MainWindow.h"

// The lists of missions, a tab for each category.
class MissionWindow : public MainWindow {
public:
    void UpdateCategoryTab(bool /*closeNoticeWindow*/) { NotBuilt(); }  // to the one that MissionMgr names
};
