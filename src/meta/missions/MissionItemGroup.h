/*
 * Presents mission categories as tabs, each with its own scrolling list whose items are filled by
 * index through a callback for that category. Mission events of different kinds lead to one
 * private handler, so the reaction to a changed list stands in a single place. The lists on show,
 * the reset countdown and the button that claims everything are reached through references to
 * other scene components.
 */
#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"
#include "meta/missions/MissionTypes.h"

namespace engine {
// Declarations are enough for these types, because the header names them just inside Ref or Shared
// and doesn't look into them.
class Image;
class Sprite;
class Text;
}  // namespace engine

class LocalizeString;
class MissionData;
class MissionItem;
class ScrollContent_MissionItem;
class ToggleGroupUI;
class UIRemainedTime;

// The list of one category of missions, with what stands around it. The mission window's follows the category
// that MissionMgr has selected; that of a hero's story is fixed, and has only the personal list.
class MissionItemGroup : public Component {
    DESCRIBED_COMPONENT
public:
    using Mission = Shared<MissionData>;

    void Init();
    void SetToggle(int32_t _prev_index, int32_t _cur_index, Ref<ToggleGroupUI> _groupUI, bool clearNewMark);
    void OnClickToggle(int32_t _prev_index, int32_t _cur_index, Ref<ToggleGroupUI> _groupUI);
    void SetActiveScroll();
    void InitCurProgressingCount();
    void UpdateScrollMissionData();
    void SetAllRecvbtn(bool isAble);
    void ClearNewMarks(MissionCategoryType category);
    void OnClickRecvAllReward();

protected:
    void OnEnable() override;

private:
    MissionCategoryType ShownCategory() const;
    void ShowDailyList();
    void ShowWeeklyList();
    void ShowAchieveList();
    void ShowPersonalList();
    void ShowNextReset(int32_t seconds, const std::string& key);

    void OnScrollUpdateDailyMissionListItem(int32_t _item_index, Ref<MissionItem> _instance);
    void OnScrollUpdateWeeklyMissionListItem(int32_t _item_index, Ref<MissionItem> _instance);
    void OnScrollUpdateAchieveMissionListItem(int32_t _item_index, Ref<MissionItem> _instance);
    void OnScrollUpdatePersonalMissionListItem(int32_t _item_index, Ref<MissionItem> _instance);
    void OnReceiveReward(Mission);
    // These handlers differ in the event they are bound to, not in what they do. OnReceiveReward
    // gets the mission alone, so it can't tell an added one from a deleted one.
    void OnAddDailyMission(Mission mission) { OnReceiveReward(mission); }
    void OnDeleteDailyMission(Mission mission) { OnReceiveReward(mission); }
    void OnAddWeeklyMission(Mission mission) { OnReceiveReward(mission); }
    void OnAddAchieveMission(Mission mission) { OnReceiveReward(mission); }
    void OnDeleteAchieveMission(Mission mission) { OnReceiveReward(mission); }
    void OnAddPersonalMission(Mission mission) { OnReceiveReward(mission); }
    // No event reaches these two: a claimed step stays in its chain.
    void OnDeleteWeeklyMission(Mission mission) { OnReceiveReward(mission); }
    void OnDeletePersonalMission(Mission mission) { OnReceiveReward(mission); }

    std::vector<Ref<SceneObject>> ItemGroup;  // the panel of each tab
    Ref<ScrollContent_MissionItem> _dailyScrollContent;
    Ref<ScrollContent_MissionItem> _weeklyScrollContent;
    Ref<ScrollContent_MissionItem> _achieveScrollContent;
    Ref<ScrollContent_MissionItem> _personalScrollContent;
    Ref<LocalizeString> _txtCurProgressing;
    Ref<SceneObject> _nextMissionInfo;
    Ref<UIRemainedTime> _missionResetRemainedTime;
    Ref<Text> _nextMissionText;
    Ref<Text> _dailyMissionMaxText;
    Ref<Image> allRecvImage;
    Ref<Sprite> ableSprite;
    Ref<Sprite> disableSprite;
    // Stays None until a category is assigned, so None has to be expected when this is read.
    MissionCategoryType defaultCategory = MissionCategoryType::None;

    // Shared pointers keep these missions alive here even after MissionMgr has dropped them from
    // its own lists.
    std::vector<Mission> _registeredAchieves;  // in the order shown
    std::vector<Mission> _personalActorMission;
    bool _bDisableRecvAllReward = false;
};
