#pragma once

#include <map>
#include <vector>

#include "assets/bundles/AssetBundleType.h"
#include "battle/flow/BattleActorData.h"
#include "core/FSMState.h"
#include "engine/world/Routine.h"
#include "lobby/heroes/LobbyExtendAreaBase.h"

class LobbyActor;
class LobbyActor_PrepareBattle;

// A camera of the stage below, and where the heroes stand for it.
struct ContentData {
    DESCRIBED_RECORD
    Ref<Camera> camera;
    Ref<Transform> groupPos;
};

// The stage behind the window in which a team is prepared: the heroes of the current team stand in their slots,
// and run off when the battle starts. The lobby has one, and after a battle its stage takes one from the pool.
class LobbyExtendArea_CombatPrepare : public LobbyExtendAreaBase {
    DESCRIBED_COMPONENT
public:
    static constexpr int32_t maxLoadFailures = 3;  // then the window goes on without that hero

    // ---- For the window ----
    // Nothing while the stage is off, or once the start was asked for. It runs by itself when the team changes.
    void LoadBattltTeamActor();
    bool IsAsyncLoading() const { return AsyncLoadRequestCount > 0 || _loadRoutine.IsRunning(); }
    void SetIsDeploy(bool on) { _isDeploy = isTouch = on; }
    void ClearLobbyActor();
    void OnEnterBattle();  // nothing while heroes load

    // ---- Slots ----
    Ref<LobbyActor_PrepareBattle> GetLobbyActor(int32_t index) const;  // empty out of range
    void LoadModel(int32_t index);
    void UnloadModel(int32_t index);
    bool MoveActor(int32_t src, int32_t dest);
    int32_t FindLobbyActor(const BattleActorData& actor) const;  // its slot, or -1
    void TryReloadLoadActor();
    void UnloadAllNameBoard();
    void ChangeLobbyActorState(FSMState<LobbyActor>* state);

    void OnChangedBattleTeamMember(int32_t, uint64_t, int32_t) { LoadBattltTeamActor(); }
    void OnChangedBattleTeamIndex(int32_t) { LoadBattltTeamActor(); }
    void OnReloadDeployTeam() {}

    void ResetContentData();
    const ContentData& GetContentData(AssetBundleType) const { return pveContent; }
    LobbyEnvType GetCurLobbyEnv() const { return LobbyEnvType::Default; }
    LobbyExtendAreaType GetExtendAreaType() const override { return LobbyExtendAreaType::CombatPrepare; }

    int32_t AsyncLoadRequestCount = 0;
    Ref<Transform> orgActorPosGroup;
    ContentData pveContent;
    ContentData pvpContent;
    float nameBoardScale = 0.8f;
    float nameBoardPosY = 2.8f;
    std::vector<Ref<LobbyActor_PrepareBattle>> lobbyActorList;
    std::vector<Ref<Transform>> fieldPosList;
    bool isTouch = false;  // taps reach the heroes

protected:
    void LoadEnvironment(Ref<SceneObject>& env) override;
    void InitInstance() override;
    void ClearInstance() override;

private:
    void InitContent(AssetBundleType bundleType);
    void TakeCurrentTeam();
    Routine ILoadBattltTeamActor();
    void OnActorModelLoadComplete(Ref<LobbyActor> hero);
    Ref<Transform> FieldPosOf(int32_t slot) const;
    void OnClickEvent(int32_t id, float curX, float curY);
    void OnMessageBoxActive(bool active);
    Routine OnProcess_DelayTouch();

    bool _isDeploy = false;
    bool _isClearInstance = false;
    BattleActorDataGroup _actorGroup;
    int32_t Sequencer = 0;
    RoutineHandle _loadRoutine;
    RoutineHandle _processDelayTime;
    bool _isActiveMsgBox = false;
    std::vector<Ref<LobbyActor>> ReLoad_lobbyActorList;
    std::map<int32_t, int32_t> _loadFailures;  // by slot
    Listening _listening;
};
