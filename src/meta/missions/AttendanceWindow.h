#pragma once

#include "engine/world/Lasting.h"
#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Sprite;
}

class AttendanceListItem;
struct Rewards;

// The board of daily gifts, which the lobby shows once after a login or a midnight that stamped a day. It gives
// nothing: the server has sent the gift by mail.
class AttendanceWindow : public SubWindow {
    DESCRIBED_COMPONENT
public:
    inline static Lasting<bool> isClearAin;  // the next board plays today's stamp and shows its gift

    void InitListItem();
    void OnClickClose();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::attendance; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void ShowBackground(AttendanceListItem& item, int32_t day, bool isPast);
    Routine OnProcess_Touch();

    Ref<SceneObject> temprewardItem;  // the first day; the others stand in rows beside and below it
    Ref<SceneObject> parentTr;
    Ref<Sprite> tabDay;
    Ref<Sprite> tabWeek;
    Ref<Sprite> tabMonth;
    Ref<Sprite> tabComplete;
    bool _isTouch = false;  // the close button works
    Shared<Rewards> rewardInfos;
};
