#include "BattleRun.h"

#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleData_Control.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/PlayInfo.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "game/Holdings.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "story/StoryMgr.h"
#include "story/Story_Dialog.h"
#include "story/tutorial/TutorialMgr.h"

void BattleRun::Enter() {
    PlayToLobby();
    rules.SetSeed(1);
    DataStorage::PlayInfo::SaveReview(true);  // or each victory would ask for one
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
    Listen();
    Errors();
}

void BattleRun::ComeBack() {
    EXPECT_EQ(Errors(), "");
    Start();
    EnterAgain();
    Listen();
    Errors();
}

Player& BattleRun::player() {
    return *rules.FindAccount(AccountMgr::Instance()->AccountID, AccountMgr::Instance()->userkey);
}

void BattleRun::Listen() {
    listener->showsResults = showsResults;
    BattleHandle::eventFinishMap.Add(Bind<&Listener::OnFinishMap>(listener.Get()));
    BattleHandle::eventFinishBattle.Add(Bind<&Listener::OnFinishSector>(listener.Get()));
    BattleStage::eventFinishMap.Add(Bind<&Listener::OnDecided>(listener.Get()));
}

void BattleRun::LeaveOutLessons() {
    account().tutoriallist = nullptr;
    for (const uint16_t id : NewAccount::allTutorials) {
        Add(account().tutoriallist).id = id;
        TutorialMgr::Instance()->AddCompleteTutorialID(id, false);
    }
}

void BattleRun::ClaimLevelAnd(const Mailbox::Gift& gift) {
    const int32_t exp = tables.FindAccountExpScript(account().level + 1)->ReqExp - account().exp;
    const ServerDefMail& mail =
        Mailbox(player(), rules)
            .Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::TeamExp, 0, exp}, gift});
    QWNetworkMgr::Instance()->SendMailRecv(mail.mailidx);
    Play(R"(
        wait window SubWindow_Reward
        run 3
        back
        wait window SubWindow_TeamLevelUP
        run 3
        back
        run 1
    )");
}

void BattleRun::OpenAllMaps() {
    Holdings holdings(player(), rules);
    const auto clear = [&](GDE_MapType type, int32_t id) {
        if (!holdings.FindClearedMap(type, id))
            Add(account().maplist) = {.mapType = ToInt(type), .mapID = id, .clearCount = 1, .clearLevel = 1};
    };
    for (const auto& [id, map] : tables.DB_BattleMapMgr.DataList)
        if (map->MapType != GDE_MapType::Tower) clear(map->MapType, id);
    for (const auto& [id, floor] : tables.DB_BattleTowerMgr.DataList) {
        clear(GDE_MapType::Tower, id);
        while (account().level < floor->ReqTeamLevel) holdings.GiveExp(50);
    }
    ComeBack();
}

void BattleRun::Begin(int32_t mapID) {
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapID);
    BattleDataMgr::Instance()->SetBattleHandle(map, map->ParentID);
    BeginSelected();
}

void BattleRun::BeginFloor(int32_t floor) {
    BattleDataMgr::Instance()->SetBattleTowerHandle(floor, 602, {6021}, 0);
    BeginSelected();
}

void BattleRun::BeginSelected(bool resume) {
    Log::SetDebugBuild(true);
    listener->result = BattleFinishType::None;
    handle().TryStartBattle(resume, false);
    Until([] { return LoadTaskMgr::Instance()->IsLoading; }, 10);
    Until([] { return !LoadTaskMgr::Instance()->IsLoading && stage() && stage()->IsPlaying(); }, 30);
}

void BattleRun::Until(const std::function<bool()>& isDone, float seconds) {
    const auto step = [&] {
        const Ref<Story_Dialog> dialog = StoryMgr::Instance()->_curDialog;
        if (isImpatient && dialog) dialog->OnSkipButton();
        return isDone();
    };
    if (pilot.RunUntil(step, seconds)) return;
    std::string state = "It does not come.";
    if (stage()) {
        state += " Sector " + std::to_string(handle().curSectorIndex) + ", trigger " +
                 std::to_string(stage()->GetWaveIndex()) +
                 (stage()->IsPlaying() ? ", playing" : ", not playing");
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : stage()->GetActorList(side))
                state += "\n" + unit->GetName() + ": " + EnumText(unit->curState) + " at " +
                         std::to_string(unit->position().x) + ", " + std::to_string(unit->position().z);
    }
    pilot.Run("print");
    throw std::runtime_error(state);
}

void BattleRun::UntilSectorPlays(int32_t index) {
    Until([&] { return handle().curSectorIndex == index && stage()->IsPlaying(); });
}

BattleFinishType BattleRun::UntilMapIsOver() {
    Until([&] { return listener->result != BattleFinishType::None; });
    Play("run 3 frames");
    return std::exchange(listener->result, BattleFinishType::None);
}

void BattleRun::UntilAnswered() {
    Until([] { return QWNetworkMgr::Instance()->m_RequestQueue.empty(); }, 10);
}

void BattleRun::Kill(ActorType side) {
    for (const Ref<Actor>& unit : BattleStage::Actors(stage()->GetActorList(side)))
        for (int32_t lives = 3; lives > 0 && !unit->isDie(); --lives)
            unit->actorStatus().SetCurHP(0, true, nullptr);
}

std::string BattleRun::Errors() {
    std::string errors;
    for (const LogRecorder::Line& line : std::exchange(log.lines, {}))
        if (line.level == LogLevel::Error) errors += line.text + "\n";
    return errors;
}
