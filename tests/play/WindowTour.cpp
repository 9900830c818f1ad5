#include "WindowTour.h"

#include "core/storage/PlayInfo.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ShopTables.h"
#include "game/Mailbox.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/Rewards.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/account/AccountMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/windows/UIMgr.h"

using Main = WindowType;
using Sub = SubWindowType;

std::string WindowTour::Stop::Name() const {
    return std::visit([](auto each) { return EnumText(each); }, type);
}

bool WindowTour::Stop::IsOpen() const {
    const Main* const main = std::get_if<Main>(&type);
    return main ? UIMgr::Instance()->IsActiveWindow(*main)
                : UIMgr::Instance()->IsActiveSubWindow(std::get<Sub>(type));
}

void WindowTour::Open(const Stop& stop) {
    if (stop.prepare) stop.prepare();
    Play("open " + stop.Name());
}

void WindowTour::Close(const Stop& stop) {
    UntilAnswered();
    if (const Main* const main = std::get_if<Main>(&stop.type))
        UIMgr::Instance()->CloseWindow(*main);
    else
        UIMgr::Instance()->CloseRemoveSubWindow(std::get<Sub>(stop.type));
    Play("run 3 frames");
}

void WindowTour::At(const Stop& stop) {
    SCOPED_TRACE(stop.Name());
    visit(stop);
}

void WindowTour::AtOpened(const Stop& stop) {
    Until([&] { return stop.IsOpen(); });
    Close(stop);
    At(stop);
    Open(stop);
}

void WindowTour::Within(const Stop& parent, std::initializer_list<Stop> stops) {
    At(parent);
    Open(parent);
    Play("run 2");
    UntilAnswered();
    for (const Stop& stop : stops) At(stop);
    Close(parent);
}

void WindowTour::Walk(const Visit& each) {
    visit = each;
    showsResults = true;
    SkipTo(DayOfWeek::Wednesday);  // when only one daily dungeon is open
    WalkLogin();
    WalkLobby();
    WalkItems();
    WalkHero();
    WalkMissions();
    ComeBack();  // the windows were handed things that the server knows nothing of
    WalkVictory();
    ComeBack();
    WalkDefeat();
}

void WindowTour::WalkLogin() {
    Play(R"(
        wait text "must be downloaded"
        tap OK
        wait object Guest
        run 0.5
    )");
    Errors();  // of the start-up
    AtOpened({Main::loginWindow});
    Play(R"(
        wait object Guest
        run 0.5
        tap Guest
        tap OK
        wait object _BtnAccount/Other
    )");
    AtOpened({Main::createNickName});
    Play("run 0.5\ntype Brynhild\nenter");
    EnterAgain();
    rules.SetSeed(1);
    DataStorage::PlayInfo::SaveReview(true);
}

void WindowTour::WalkLobby() {
    const auto selectMap = [] { BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::Adventure, 1, 1); };
    const auto selectOffer = [] {
        ShopMgr::Instance()->SetProductInfo(GameDB::Instance()->DB_ShopMgr.Find(11), 0, 0, false);
    };
    const auto selectGamble = [] {
        ShopMgr::Instance()->TryBuyShopGambleItem(GameDB::Instance()->FindShopGambleItem(1));
    };
    const auto gainMails = [] {
        MailDataMgr::Instance()->gainDataList = MailDataMgr::Instance()->curMailList();
    };
    const auto gainRewards = [] {
        const Shared<Rewards> rewards = Rewards::GetRewards(RewardPopupType::Default, 0);
        rewards->AddRewardInfo(GDE_RewardType::Gold, 500);
        rewards->AddRewardInfo(GDE_RewardType::FreeGem, 5);
        SubWindow_Reward::SetParamReward(rewards);
    };

    for (const Main type : {Main::selectBattle, Main::adventure, Main::kingsTreasure, Main::dailyDungeon})
        At({type});
    At({Main::combatPrepare, selectMap});
    At({Sub::continueBattleOnLogin, selectMap});
    Within({Main::Explore}, {{Sub::exploreStart, [] { AccountMgr::Instance()->selectExplore = 1; }}});
    Within({Main::shop}, {{Sub::buyShopItem, selectOffer}});
    Within({Main::randomShop}, {{Sub::buyShopGambleItem, selectGamble}});
    Mailbox(player(), rules).Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::FreeGem, 0, 100}});
    Within({Main::mailbox}, {{Sub::mailGain, gainMails}});
    At({Sub::reward, gainRewards});
    for (const Sub type :
         {Sub::globalMenu, Sub::option, Sub::pushoption, Sub::changeNickName, Sub::devwindow,
          Sub::noticeWindow, Sub::attendance, Sub::teamLevelUP, Sub::gamereview, Sub::gamequit})
        At({type});
}

void WindowTour::WalkItems() {
    const Shared<EquipItemMgr> items = EquipItemMgr::Instance();
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Mark);
    const Shared<EquipItem> worn = items->GetEquipItem(hero, GDE_ItemSlotType::Weapon);
    const auto pieces = items->GetPartsTypeEquipList({}, false, {}, 0, true, false);
    const auto selectBatch = [&] {
        const auto serials = MakeShared<std::vector<uint64_t>>();
        for (const Shared<EquipItem>& piece : pieces)
            if (std::ssize(*serials) < GameDB::MaxMultiDisassembleCount)
                serials->push_back(piece->_info->itemidx);
        items->SetDisassembList(serials);
    };
    const auto selectPair = [&] {
        items->_rewarditem = items
                                 ->GetPartsTypeEquipList(worn->_script->ItemPartsType, false,
                                                         GDE_ActorClassType::Warrior, 0, true, false)
                                 .back();
        items->_compareItem = worn;
        items->_compareActor = hero;
        items->_isCompare = true;
    };

    At({Main::smithyWindow});
    Within({Main::inventory}, {{Sub::increaseInven, [] { AccountMgr::Instance()->SetMaxInventorySlot(100); }},
                               {Sub::dissassemble, selectBatch},
                               {Sub::Reinforce, [&] { items->_reinForceItem = worn; }},
                               {Sub::socketing, [&] { items->_socketItem = worn; }},
                               {Sub::compareItem, selectPair}});
    At({Sub::runeEnhance, [] { AccountMgr::Instance()->_runeUpgradeCount = 1; }});
    AccountMgr::Instance()->_runeUpgradeCount = 0;
}

void WindowTour::WalkHero() {
    Within({Main::actorInfo, [] { LobbyMgr::Instance()->curLobby()->FocusToActor(GameDB::ActorID_Mark); }},
           {{Sub::HeroStatus}, {Sub::SkillTalent}, {Sub::ItemEquipInven}, {Sub::personalMission}});
}

void WindowTour::WalkMissions() {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    const auto daily = [=] { return missions->_dailyMissions.at(0); };  // each day has others
    Within({Main::mission}, {{Sub::missionChange, [&] { missions->SetChangeMissionData(daily()); }}});
    At({Sub::guideWindow});
    At({Sub::missionAlarm, [&] { missions->_missionAlarmDatas = {daily()}; }});
    At({Sub::missionClear, [&] { daily()->_state = MissionState::CompletePopup; }});
    At({Sub::guideMissionClear, [&] { missions->_curGuideMission->_state = MissionState::CompletePopup; }});
}

void WindowTour::WalkVictory() {
    const auto winUntil = [&](const Stop& stop) {
        Until([&] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return stop.IsOpen();
        });
    };

    Begin(1);
    winUntil({Sub::SectorResult});
    AtOpened({Sub::SectorResult});
    winUntil({Main::winReward});
    Play("run 2\nwait no window SubWindow_MissionAlarm");
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    AtOpened({Main::winReward});
    Play(R"(
        run 2
        wait no window SubWindow_MissionAlarm
        tap ScoresTab
        run 1
        tap Hero1
    )");
    AtOpened({Sub::stat});
    Close({Sub::stat});
    At({Sub::combatResult});
    At({Sub::equipmentExp});
}

void WindowTour::WalkDefeat() {
    Begin(1);
    Play("run 1");
    stage()->PauseBattle(true);
    At({Sub::hideUI});
    stage()->ResumeBattle();

    Kill(ActorType::Player);
    AtOpened({Main::lose});
    At({Sub::inGameShop});
}
