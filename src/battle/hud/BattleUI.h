#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "core/Game.h"
#include "data/sync/AnimationTypes.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Image;
class Text;
class WidgetAnimator;
}  // namespace engine
class Actor;
class BattleStage;
class BattleStageActorSlotScroll;
class BossBreakBar;
class LocalizeString;

// What somebody says during a battle.
struct BattleMsg {
    std::string key;
    std::string portrait;
};

// The interface of a battle, as far as it belongs to no single unit: clocks, alarms, spoken lines, the board that
// names a boss, and the four panels that slide away while something covers the battle. The stage loads its scene,
// and it enters itself there. It is switched off when the map is over, and on again when the battle goes on.
class BattleUI : public Component {
    DESCRIBED_COMPONENT
public:
    const Ref<BattleStage>& battleStage() const { return _battleStage; }
    void ReStart();  // the same map begins again
    virtual void ReInit() {}

    // ---- Clocks and places ----

    void BattleTime(int32_t time);           // seconds played
    void SetBattleLimitTime(int32_t limit);  // seconds left
    static void SetFieldStep(const Ref<Text>& text, int32_t curIndex, int32_t maxCount);
    static std::string GetFieldStepText(int32_t curIndex, int32_t maxCount);
    static std::string GetRegionName();  // of the selected battle: its floor, dungeon or map

    // ---- Bosses and spoken lines ----

    // False shows the board in place of the panels, true brings them back. The name is `Name "Title"`.
    void ActiveBossNameBorad(const Ref<Actor>& boss, const std::string& nameKey, bool active);
    void HideBossNameBoard(ANIM_STATE state);
    void OnSkipBossCameraAction();
    void SetAlarmMsg(const std::string& key);  // what a boss is about to do
    void OnBattleMsg(std::string key, std::string portrait);

    // ---- The panels. True brings them INTO view; they jump while the clock stands. ----

    void SetHideObject(bool isHide);
    Routine HideBattleUI(bool isHide);
    void SetKeyboardUI(bool isOn);
    void SetActiveOptionHideList(bool isOn);

    // These two do not ask the player.
    void OnGotoLobby();
    void OnTryCancelBattle();

    Ref<SceneObject> _battleLimitTimeArea;
    Ref<Text> battleLimitTimeText;
    std::vector<Ref<SceneObject>> optionHideList;
    Ref<SceneObject> bossNameBoard;
    std::vector<Ref<SceneObject>> keyboardList;
    Ref<LocalizeString> BossName, BossTitleName;
    Ref<BattleStageActorSlotScroll> battleStageActorGroup;
    Ref<BossBreakBar> bossBreak;
    std::vector<Ref<BossBreakBar>> kingTreasureBoss;  // one for each boss of a treasure map
    Ref<Text> battleTimeTxt;
    std::vector<Ref<SceneObject>> bossAlarmList;
    std::vector<Ref<LocalizeString>> bossAlarmKey;
    float hideSpd = 3;
    Ref<RectTransform> topRect, leftTopRect, rightTopRect, actorSlotRect;  // at home at (0, 0)
    Ref<WidgetAnimator> _battleMsgAnim;
    Ref<SceneObject> battleMsgObj;
    Ref<Text> helpText, helpName;
    Ref<Image> helpNarrtor;

protected:
    // True: it shows again by itself when the battle is continued.
    virtual bool IsHideAfterBattle() const { return true; }
    virtual void Init() = 0;  // each time it is switched on
    virtual void Release() = 0;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { Release(); }
    void OnDestroy() override;

private:
    void OnContinueBattle();
    void NotifyBattleFinishMap(BattleFinishType finishType);
    void OnOpenSubWindow(SubWindowType type);
    void OnCloseSubWindow(SubWindowType type);
    static bool IsActiveBattleUI(SubWindowType type);
    void DropWhatWasRunning();
    void PlacePanels(float away);

    Routine StartAlarm(size_t line);
    void ClearAlarm(size_t line);

    void StartBattleMsg(const BattleMsg& msg);
    Routine OnProcessBattleMsg();
    Routine OnTimer(float delay);

    Ref<BattleStage> _battleStage;
    Listening _whileLoaded;
    static constexpr size_t alarmLines = 5;
    size_t alarmidx = 0;
    std::array<RoutineHandle, alarmLines> _alarms;  // each takes its own line away again
    Ref<Actor> _boss;
    std::vector<BattleMsg> _msgList;  // those that wait
    RoutineHandle _msgProcess;        // of the one that shows
    RoutineHandle _timer;             // runs from one line until the next may begin
    float _away = 0;                  // of the panels: 0 at home, 1 out of view
    int32_t _slide = 0;               // counts what moves them
    int32_t _shownTime = -1;
};
