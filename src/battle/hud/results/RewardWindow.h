#pragma once

#include <optional>
#include <vector>

#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine

class ActorData;
class ActorScoreSlotGroupUI;
class BattleResultUI;
class CombatTimeUI;
class ExpBarUI;
class LocalizeString;
class MapAddInfo;
class RewardButtonGroup;
class RewardListUI;
class TooltipData_TitleDesc;
class UIBattleTrophy;

// The last screen of a battle, won or not: grade, experience, rewards, scores, and the ways on. It lets the popups
// that a battle causes take their turns, and starts an automatic repeat. Each battle gets a new one.
class RewardWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    // ---- The two views, and the trophies ----

    void OnClickCombatResult();
    void OnClickItemResult();
    void InitPlayerResult();
    void OpenTrophyInfo();
    void CloseTrophyPopup();
    static void ActiveObject(const std::vector<Ref<SceneObject>>& list, bool active);

    static int32_t GetNextExp(int32_t exp);  // what the account lacks to get past it
    static bool IsLevelUp();                 // a piece that the team wears has gained a level

    // ---- After a defeat: how to grow stronger. Each explains itself, and offers a shortcut. ----

    void CheckGrownUp();
    void OnClickGrownUpSkill() { OpenGrowUpTooltip(grownUpSkillTooltip); }
    void OnClickGrownUpItem() { OpenGrowUpTooltip(grownUpItemTooltip); }
    void OnClickGCraft() { OpenGrowUpTooltip(craftTooltip); }
    void CloseGrowUpTooltip();
    void OnClickGrownUpSkillShorCut();
    void OnClickGrownUpItemShorCut();
    void OnClickGCraftShorCut();

    // ---- Popups and tutorials ----

    void InitMissionAlarm();
    void OnEndExpMotion();  // the scene's clip calls it; the buttons of a victory wait for that
    void OnOpenSubWindow(SubWindowType type);
    void OnCloseSubWindow(SubWindowType type);
    bool TutorialTrigger();  // false while popups or the server are waited for

    Ref<RewardListUI> rewardListUI;
    Ref<SceneObject> TutorialObject_1, TutorialObject_2;

protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;
    WindowType GetWindowType() const override { return WindowType::winReward; }

private:
    void ShowResult();
    void ShowTeamExp();
    void ShowGradeConditions();
    void ShowCombatView(bool show);
    void OpenPopups();
    void OpenGrowUpTooltip(const Ref<SceneObject>& tooltip);
    void GotoHero(Shared<ActorData> hero, SubWindowType tab);
    void GotoLobby(WindowType window, SubWindowType subWindow);
    Routine OnProcess_BeginTutorial();
    Routine OnProcess_RepeatBattle();

    Ref<BattleResultUI> resultUI;
    Ref<ActorScoreSlotGroupUI> playerSlotGroup;
    Ref<Text> stageNameText, teamLevelText, GetExpText, cleartimeText;
    Ref<LocalizeString> teamNextExpText;
    Ref<ExpBarUI> teamExpBar;
    Ref<MapAddInfo> _mapInfo, mapInfo;
    Ref<TooltipData_TitleDesc> gradeTooltip;
    Ref<CombatTimeUI> combatTimeUI;
    Ref<UIBattleTrophy> _trophy, _trophyInfo;
    Ref<RewardButtonGroup> rewardBtnGroup;
    Ref<SceneObject> itemLevelUpNotice;
    Ref<SceneObject> blockObj;  // takes the touches while a sub-window is open

    Ref<Toggle> RewardsTab;
    Ref<SceneObject> objectRewardUI;   // despite the names: the view of the scores,
    Ref<SceneObject> objectStaticsUI;  // and that of the rewards
    std::vector<Ref<SceneObject>> itemResultHideList, combatResultHideList;

    Ref<SceneObject> grownUpSkillNotice, grownUpItemNotice, craftNotice;
    Ref<SceneObject> tooltipParent, grownUpSkillTooltip, grownUpItemTooltip, craftTooltip;

    float repeatBattleWaitValue = 3;
    std::optional<int32_t> _gainedExp;  // as of the first opening: other windows may bring more
    bool _tryRepeatBattle = false;
    RoutineHandle _RepeatBattleProcess;  // never cleared: one repeat at most
    RoutineHandle _process;
};
