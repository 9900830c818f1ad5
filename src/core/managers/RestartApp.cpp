#include "core/managers/RestartApp.h"

#include "battle/hud/BattleUI.h"
#include "core/managers/GameMgr.h"
#include "core/managers/SingletonData.h"
#include "core/pools/SelfPoolMgr.h"
#include "data/DesignDataLife.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/windows/UIMgr.h"
#include "ui/windows/WindowUI.h"

DESCRIBE_COMPONENT(RestartApp, Component, FIELDS())

void RestartApp::OnStart() { StartRoutine(Restart()); }

Routine RestartApp::Restart() {
    Time::SetScale(1);
    co_await NextFrame();

    // What must go, but has something to do until the end.
    const Ref<SceneObject> remove = SceneObject::Create("remove");
    GameMgr::Instance()->GetObject()->SetParent(remove);
    if (const auto tutorial = UIMgr::Instance()->tutorialWindow<WindowUI>()) {
        tutorial->GetObject()->SetActive(false);  // a tap in its last frame would find the managers gone
        tutorial->GetObject()->SetParent(remove);
    }

    PlatformSDKMgr::Instance()->ClearPlatformInfo();
    *AbleInstance::isAble = false;
    if (const Ref<BattleUI> battle = Scenes::FindComponent<BattleUI>()) battle->GetObject()->SetActive(false);
    DesignDataLife::StayThroughRestart();
    SingletonData<>::ReleaseSingletons();
    SingletonComponent<>::ReleaseSingletons();
    co_await NextFrame();

    SelfPoolMgr::Release();
    Destroy(remove);
    if (Log::IsDebugBuild()) Log::Info("--restart.");
    Scenes::Load(0);
}
