#include "core/managers/SystemInitializeObject.h"

#include "assets/bundles/BundleMgr.h"
#include "assets/CacheMgr.h"
#include "assets/IconCacheMgr.h"
#include "assets/ShaderCacheMgr.h"
#include "assets/patch/WWWDownloadMgr.h"
#include "assets/patch/WWWDownloader.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/UltimateSkillActionMgr.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/BattleTeamDataMgr.h"
#include "core/ExceptionHandler.h"
#include "core/managers/GameMgr.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "core/managers/SingletonData.h"
#include "core/storage/GameOption.h"
#include "core/storage/Manager.h"
#include "core/util/TypeName.h"
#include "data/DesignDataLife.h"
#include "data/GameDB.h"
#include "engine/platform/Log.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "presentation/MovieMgr.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "store/platform/AndroidMgr.h"
#include "store/platform/CouponMgr.h"
#include "store/platform/IosMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/ShopMgr.h"
#include "story/StoryMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Localized.h"
#include "ui/windows/ActiveWindowMgr.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/TouchEvent.h"
#include "ui/windows/UIMgr.h"
#include "ui/localize/LocalizeKeyMgr.h"
#include "ui/localize/LocalizeMgr.h"

DESCRIBE_COMPONENT(SystemInitializeObject, Component, FIELDS())

namespace {

template <class... Managers> void GetOrMakeAll() { (Managers::Instance(), ...); }

}  // namespace

Routine SystemInitializeObject::Process() {
    co_await NextFrame();

    GameMgr::Instance()->Initialize();
    const std::string description = Localized("ui_load_localize");
    LoadTaskMgr::Instance()->SetDescription(description.empty() ? "load localize" : description);
    co_await NextFrame();

    DataStorage::GameOption::LoadLanguage(true);
    LoadTaskMgr::Instance()->SetDescription({});
    co_await NextFrame();

    LocalizeKeyMgr::Instance()->Initialize();
    co_await NextFrame();

    TouchComponentManagers();
    DesignDataLife::DropOutdated();
    GameDB::Instance()->Initialize();
    SingletonData<>::InitSingletons();
    SingletonComponent<>::InitSingletons();
    std::string name;
    std::string error;
    if (!CheckSingletonData(name, error)) co_await FailInitializeToRestart(name, error);
    co_await NextFrame();

    DataStorage::Manager::Init();
    co_await NextFrame();

    IconCacheMgr::Instance()->InitDefaultCache();
    co_await CacheMgr::Instance()->InitDefaultCache();
    LocalizeMgr::Instance()->LoadFont(false);
}

// Only managers that exist are initialised. Whoever was not needed so far would be left out, and the order
// would depend on how the start went.
void SystemInitializeObject::TouchComponentManagers() {
    GetOrMakeAll<ActiveWindowMgr, AndroidMgr, AssetBundleMgr, BattleMsgMgr, BattleTeamDataMgr, BundleMgr,
                 CouponMgr, FXEffectMgr, GameMgr, HelpTooltipMgr, IconCacheMgr, IosMgr, LoadTaskMgr,
                 LocalizeKeyMgr, LocalizeMgr, MailDataMgr, MessageBoxMgr, MissionMgr, MovieMgr, ObjectPoolMgr,
                 PlatformSDKMgr, ProjectileMgr, QWNetworkMgr, ScreenEffectMgr, ServerTime, ShaderCacheMgr,
                 ShopMgr, SoundMgr, StoryMgr, TouchEvent, TutorialMgr, UIMgr, UltimateSkillActionMgr,
                 WWWDownloadMgr, WWWDownloader>();
}

bool SystemInitializeObject::CheckSingletonData(std::string& singletonName, std::string& initErrorMsg) {
    const auto fail = [&](const std::string& name, const std::string& reason) {
        singletonName = name;
        initErrorMsg = "[" + name + "] " + reason;
        return false;
    };
    for (const Shared<SingletonData<>>& manager : *SingletonData<>::singletonList)
        if (!manager->initInstanceError.empty())
            return fail(TypeName(typeid(*manager)), manager->initInstanceError);
    for (const Ref<SingletonComponent<>>& manager : *SingletonComponent<>::singletonList)
        if (manager && !manager->initInstanceError.empty())
            return fail(manager->GetObject()->name + " (" + TypeName(typeid(*manager)) + ")",
                        manager->initInstanceError);
    return true;
}

Routine SystemInitializeObject::FailInitializeToRestart(std::string errSingletonName, std::string errorMsg) {
    if (errorMsg.empty()) errorMsg = "empty error message";
    GameMgr::RestartGameForce(errSingletonName);
    Log::Error(errorMsg);
    ExceptionHandler::Instance()->SendLog("Failed reset game. " + errorMsg);
    while (true) co_await NextFrame();
}
