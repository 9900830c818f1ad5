#pragma once

#include <vector>

#include "core/loading/LoadPageType.h"
#include "core/loading/LoadTask_Scene.h"
#include "engine/world/Component.h"

class BattleHandle;

// The ways from one scene to the next, in the order of a run: logo, start-up, login, lobby, battle, restart.
// Each loads through LoadTaskMgr and does nothing while something else loads; only the restart goes past it.
// As a component it loads the scenes of its own list.
class LoadScene : public Component {
    DESCRIBED_COMPONENT
public:
    // The neighbours in the list of scenes that ship with the program.
    static void NextScene(LoadPageType load_page_type);
    static void PreviousScene(LoadPageType load_page_type);

    static void GotoGameInitialize();
    static void PushLoginScene();  // into an open batch
    static void GotoRelogin();
    static void PushLobbyScene();  // into an open batch
    static void GotoLobby();
    // Loads the map of the selected battle handle, or begins the loaded one anew. False when nothing is
    // loaded: no handle, something else loads, or the map is unknown, which the player is told.
    static bool OnLoadBattleStage(const Shared<BattleHandle>& _handle, bool restartStage);
    static void GotoRestart();

    // Bound in scenes. The list serves one load.
    void OnLoadSceneList();
    LoadPageType loadPageType = LoadPageType::LoadPage_Normal;
    std::vector<SLoadSceneData> loadSceneList;

private:
    static void LoadNeighbour(int32_t step, LoadPageType load_page_type);
    static void RestartBattleStage(BattleHandle& handle);
};
