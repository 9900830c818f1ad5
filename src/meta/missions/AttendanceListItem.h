#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color32.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
class WidgetAnimator;
}  // namespace engine

class RewardItem;
struct GDS_Check_Attendance;

// One day on the board of daily gifts.
class AttendanceListItem : public Component {
    DESCRIBED_COMPONENT
public:
    enum class AttendanceDayType : int32_t { DAY = 0, WEEK, MONTH, COMPLETE };

    static constexpr Color32 colorAttendanceComplete{168, 168, 168, 255};
    static constexpr Color32 colorAttendanceDay{38, 29, 13, 255};
    static constexpr Color32 colorAttendanceWeek{255, 255, 255, 255};
    static constexpr Color32 colorAttendanceMonth{255, 255, 255, 255};

    void Init(const DataRef<GDS_Check_Attendance>& attendance_script, bool isReceive);
    void SetTabImage(const Ref<Sprite>& tab, AttendanceDayType dayType);
    // With `is_clear_ani` the last stamped day gets its stamp before the player's eyes.
    void SetActiveClearImage(int32_t index, bool active, bool is_clear_ani);

private:
    Routine OnProcess_Stamp();

    Ref<WidgetAnimator> clearAni;  // the stamp; switched off until it is to play
    Ref<SceneObject> todayEffectImage;
    Ref<RewardItem> rewardItem;
    Ref<Text> dayText;
    Ref<Image> _imgTab;
    DataRef<GDS_Check_Attendance> _attendanceScript;
};
