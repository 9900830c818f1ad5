#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "battle/states/macros/MacroTypes.h"

namespace engine {
class Text;
}

class LobbyLederSkillSlot;
class LocalizeString;
class SpriteList;
class ToggleGroupUI;

// The smaller parts of the window in which a team is prepared.

// A tab for each team; those beyond what the battle allows are locked. They show the current team, and do not
// change it.
class TeamSelectToggle : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClickToggle(int32_t _prev_index, int32_t _cur_index, Ref<ToggleGroupUI> _groupUI);
    void OnClickNonToggle(int32_t index) { SetToggleList(index); }
    void SetToggleList(int32_t _cur_index);
    void OnChangedBattleTeamIndex(BattleTeamType /*_team_type*/, int32_t _team_index) {
        SetToggleList(_team_index);
    }
    void OnChangedDeployTeam(bool _is_Deploy) { isDeploy = _is_Deploy; }
    void MsgboxNotify_SaveDeployTeam(bool /*ok*/) { _toggleIndex = _tempIndex; }
    void SetTeamIndex() {}

    Ref<ToggleGroupUI> toggleGroup;
    bool isDeploy = false;
    int32_t _toggleIndex = 0;
    int32_t _tempIndex = -1;

protected:
    void OnEnable() override;
};

// What stands around the start button: the notice of daily dungeons, and the repeat switch or none.
class CombatStartGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();  // for the selected battle
    void SetBlindText(GDE_MapType mapType);
    void SetRepeatBattle(GDE_MapType mapType);

    Ref<SceneObject> blindImage;
    Ref<Text> blindText;
    Ref<SceneObject> normalBattleGroup;
    Ref<SceneObject> repeatBattleGroup;
};

// Positions give no bonus: both texts say 0.
class CombatPositionBonus : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActive(bool _active);
    void Init() {}
    void ChangedBonus() {}
    void OnChangedBattleTeamMember(BattleTeamType) {}
    void OnChangedBattleTeamIndex(BattleTeamType, int32_t) {}
    void OnReloadDeployTeam() {}

    Ref<LocalizeString> attackText;
    Ref<LocalizeString> defenceText;

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> _parentObj;
};

// Its slots stay as the scene has them; what the leader gives is told by ActorSlotScroll.
class CombatLeaderSkillBonus : public Component {
    DESCRIBED_COMPONENT
public:
    void Init() {}
    void OnChangedBattleTeamMember(BattleTeamType) { Init(); }
    void OnChangedBattleTeamIndex(BattleTeamType, int32_t) { Init(); }
    void OnReloadDeployTeam() { Init(); }

    Ref<LobbyLederSkillSlot> melleLeaderSkillSlot;
    Ref<LobbyLederSkillSlot> rangeLeaderSkillSlot;
    Ref<SpriteList> LeaderSkillAreaSpriteList;
};

class CombatPrepareSubGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init() {}
    void CloseSubGroup() {}
};
