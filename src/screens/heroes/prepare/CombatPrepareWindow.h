#pragma once

#include <string>
#include <vector>

#include "engine/world/Callback.h"
#include "battle/states/macros/MacroTypes.h"
#include "ui/windows/MainWindow.h"

namespace engine {
class RectTransform;
class Text;
class Toggle;
class WidgetAnimator;
}  // namespace engine

class CombatLeaderSkillBonus;
class CombatPrepareActorList;
class CombatPrepareSubGroup;
class CombatStartGroup;
class EnemyTeamUI;
class EnterBattleButton;
class GrayUI;
class HelpTooltip;
class LobbyExtendArea_CombatPrepare;
class LocalizeString;
class MapAddInfo;
class RewardGroup;
class TeamSelectToggle;
class UIBattleTrophy;
struct ReplyOutcome;

// Between choosing a battle and fighting it: the team on its stage, what waits on the map, how hard that will
// be, and the start button. Select the battle in BattleDataMgr before opening it. It also opens over a battle
// that has ended, and then leaves by way of the lobby.
class CombatPrepareWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    static constexpr float ENTER_BATTLE_EFFECT_FIXED_TIME = 1.3f;  // from the answer until the heroes set off
    static constexpr float ENTER_BATTLE_DELAY_TIME = 2.0f;         // and until the map is loaded

    LobbyViewType GetLobbyViewType() const override { return LobbyViewType::CombatPrepare; }
    static float GetDelayTime() { return ENTER_BATTLE_EFFECT_FIXED_TIME; }

    // ---- The team ----

    void OnRefreshActorData();
    void LevelOfDifficlut();
    void OnClickLeader();  // the next hero is to lead
    void OnClickLeaderSkill() {}
    void OnClickDeployTeam();
    void OnChangedDeployTeam(bool _is_Deploy);
    void MsgboxNotify_SaveDeployTeam(bool /*ok*/) { OnClickDeployTeam(); }
    void SetActiveBtnEffect();  // hides it
    void OnChangedBattleTeamMember(BattleTeamType /*_team_type*/) { SetActiveBtnEffect(); }
    void OnChangedBattleTeamIndex(BattleTeamType /*_team_type*/, int32_t /*_index*/) { SetActiveBtnEffect(); }
    static void OpenWinActorInfo();  // the selected hero's window, which leads back to the preparation

    // ---- The map, or the floor of the tower ----

    void OpenTrophyInfo();
    void CloseTrophyPopup();
    void OnNextTowerLevelClick();
    void OnPrevTowerLevelClick();
    void OnMaxTowerLevelClick();
    void OnSetTowerLevel();
    void SetButtonGray();
    void UpdateNoxInfo();

    // ---- Leaving ----

    void OnClickCloseBtn();
    void OnClickGotoLobby();
    void OnClickActorInfoWindow();
    static void ShowMessageHeroSave(const Callback<void(bool)>& _func);

    Ref<MapAddInfo> mapInfo;
    Ref<CombatStartGroup> combatStart;
    Ref<EnterBattleButton> enterBattleButton;
    Ref<CombatPrepareActorList> actorListUI;
    Ref<TeamSelectToggle> toggleGroup;
    Ref<CombatLeaderSkillBonus> combatLeaderSkillBonus;
    Ref<CombatPrepareSubGroup> subGroupUI;
    Ref<WidgetAnimator> animator;  // these four are the formation button's
    Ref<Toggle> deployToggle;
    Ref<Text> buttonText;
    Ref<SceneObject> btnEffect;
    Ref<SceneObject> normalType;  // for all but the tower
    Ref<EnemyTeamUI> enemyTeamSlotGroup;
    Ref<RewardGroup> rewardSlotGrup;
    Ref<UIBattleTrophy> _trophy, _trophyInfo;
    Ref<SceneObject> noxTowerType;
    Ref<LocalizeString> _txtCurFloor;
    Ref<Text> noxEnemyLevelText, noxRewardLevelText;
    Ref<GrayUI> minusBg, plusBg, maxBg;
    Ref<LocalizeString> difficultyText;
    Ref<RectTransform> difficultRect;  // the gauge
    Ref<RectTransform> checkRect;      // its marker, anchored in the middle
    std::vector<Ref<HelpTooltip>> _adventureHelpList, _adventrueHardHelpList, _noxHelpList, _kingsHelpList;

protected:
    WindowType GetWindowType() const override { return WindowType::combatPrepare; }
    void InitWindow() override;
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override { OnClickCloseBtn(); }
    void OnEnable() override;

private:
    void ShowMap();
    void InitHelp();
    void SelectFloor(int32_t floor);
    void RecvPacket(const ReplyOutcome& reply);
    void OnEscapeProcess_ActorList() { OnClickCloseBtn(); }

    bool IsLoadingHeroes() const;
    bool CanLeave() const;
    void CloseRoot();
    void OnAnswer_HeroSave(bool ok);

    void OnRecvStartBattle() { StartRoutine(OnProcess_EnterBattle()); }
    Routine OnProcess_EnterBattle();
    void OnEnterBattleFailed();

    int32_t _curMapId = 0;
    int32_t _curChapterId = 0;
    bool _isDeploy = false;
    std::string _selectTeam, _completeTeam;  // what the formation button says while it is off and on
    Ref<LobbyExtendArea_CombatPrepare> _extendArea;
};
