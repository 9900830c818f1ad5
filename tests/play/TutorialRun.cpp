#include "TutorialRun.h"

#include <cstdlib>

#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleData_Control.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/MissionTables.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/world/Scene.h"
#include "game/Holdings.h"
#include "lobby/LobbyMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "story/tutorial/TutorialWindow.h"
#include "story/tutorial/tasks/BaseTutorialTask.h"
#include "support/Asked.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

namespace {

constexpr int32_t noonOfATuesday = 1798545600;  // no new day begins on the way

bool IsOpen(const char* type) { return !ScreenReader::FindComponents(type).empty(); }

}  // namespace

TutorialRun::TutorialRun() {
    SetSeed(1);
    rules.SetNow(noonOfATuesday);
    showsResults = true;
    isImpatient = false;
    secondsBeforeLook = 0.5f;
    if (getenv("SCREEN") != nullptr) Play(std::string("screen ") + getenv("SCREEN"));
}

void TutorialRun::SetSeed(uint32_t usual) {
    seed = static_cast<uint32_t>(Setting("SEED", static_cast<int32_t>(usual)));
    rules.SetSeed(seed);
    Random::Seed(seed);
}

Ref<TutorialWindow> TutorialRun::overlay() { return UIMgr::Instance()->tutorialWindow(); }
bool TutorialRun::IsShown(const std::string& path) { return !ScreenReader::FindObjects(path).empty(); }

bool TutorialRun::IsLobbyBare() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    return LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading && !windows->IsOpenWindowList() &&
           !windows->IsOpenSubWindowList() && !windows->IsOpeningWindow() &&
           !tutorials()->IsPlayingTutorial() && !AutoPopupMgr::Instance()->HasAutoPopupList(false) &&
           !QWNetworkMgr::IsWaitingRecv() && !IsShown("goBlindImage");
}

int32_t TutorialRun::GuideStep() {
    const Shared<MissionData> step = MissionMgr::Instance()->_curGuideMission;
    return !step || step->_state == MissionState::End ? 0 : step->GetID();
}

// ---- Beginnings ----

void TutorialRun::Install() {
    rules.newAccounts = NewAccount::Fresh;
    SignInAsGuest();
    Errors();  // of the start-up
    Play("wait object _skipButton");
    Act();
}

void TutorialRun::Restart() {
    EXPECT_EQ(Errors(), "");
    Start();
    Random::Seed(seed);
    Until([] { return LobbyMgr::IsInLobby() || IsShown("_skipButton") || IsOpen("CreateNickNameWindow"); },
          60);
    Errors();
}

void TutorialRun::BeginAtStep(int32_t step, const std::set<int32_t>& lessons) {
    rules.newAccounts = NewAccount::Taught;
    Enter();
    for (DataRef<GDS_GuideMission> row = tables.FindGuideMissionToID(1); row->ID != step;
         row = tables.FindGuideMissionToID(row->NextMission)) {
        if (row->MissionType == GDE_MissionType::CompleteMap)
            Add(account().maplist) = {.mapType = ToInt(GDE_MapType::Adventure),
                                      .mapID = row->MissionParam,
                                      .clearCount = 1,
                                      .clearLevel = 3};
        account().guidemissionlist->back()->count = 1;
        QWNetworkMgr::Instance()->SendGuideMissionReward(row->ID);
        UntilAnswered();
    }
    std::erase_if(*account().tutoriallist, [&](const auto& done) { return lessons.contains(done->id); });
    Restart();
}

// ---- Playing ----

void TutorialRun::PlayUntil(const std::function<bool()>& isThere) {
    constexpr int32_t mostActs = 6000;
    lastReach = Time::UnscaledSinceStart();
    for (int32_t acts = 0; !isThere(); ++acts) {
        if (acts == mostActs || StandsStill() || (IsOpen("MessageBox") && !AnswerBox())) {
            Look("stuck");
            Play("print");
            throw std::runtime_error(FormatText("He is stuck at guide {0}, entry {1}, task {2}.", GuideStep(),
                                                tutorials()->curTutorialID(),
                                                overlay() ? overlay()->GetCurTaskStep() : -1));
        }
        Act();
    }
}

void TutorialRun::PlayUntilTask(int32_t entry, TutorialTaskType kind) {
    PlayUntil([=] {
        return tutorials()->curTutorialID() == entry && overlay() &&
               overlay()->GetCurTaskType() == ToInt(kind);
    });
}

void TutorialRun::PlayUntilStep(int32_t step) {
    const auto hasCome = [&] {
        const Shared<MissionData> wanted = MissionMgr::Instance()->GetGuideMissionData(step);
        return GuideStep() == 0 || (wanted && wanted->_state != MissionState::None);
    };
    PlayUntil([&] {
        if (!IsLobbyBare() || !hasCome()) return false;
        Play("run 0.5");  // a lesson may begin
        return IsLobbyBare();
    });
}

// The game's time runs as fast as it can be played, and a craft must take as long on both sides.
void TutorialRun::SetServersClock() {
    if (!QWNetworkMgr::IsWaitingRecv())
        rules.SetNow(static_cast<int32_t>(ServerTime::Instance()->Now().ToUnixSeconds()));
}

bool TutorialRun::TapAny(const std::vector<Ref<SceneObject>>& objects) {
    for (const Ref<SceneObject>& object : objects) {
        const Ref<Selectable> control = object->GetComponent<Selectable>();
        const std::optional<Vector2> point = ScreenReader::FindTouchPoint(object).position;
        if (!point || (control && !control->CanInteract())) continue;
        SetServersClock();
        Play(FormatText("tap {0:F0} {1:F0}\nrun 0.3", point->x, point->y));
        return true;
    }
    return false;
}

bool TutorialRun::TapFirst(std::initializer_list<const char*> names) {
    return std::ranges::any_of(names,
                               [&](const char* name) { return TapAny(ScreenReader::FindObjects(name)); });
}

bool TutorialRun::TapLast(const char* name) {
    auto objects = ScreenReader::FindObjects(name);
    std::ranges::reverse(objects);
    return TapAny(objects);
}

// A lesson's blockers are buttons that do nothing but while a task listens to them.
static bool CanPressAnything() {
    const Ref<TutorialWindow> lessons = UIMgr::Instance()->tutorialWindow();
    return std::ranges::any_of(Scenes::FindComponents<Selectable>(), [&](const Ref<Selectable>& control) {
        const bool isBlocker = lessons && (control->GetObject() == lessons->BlockBackGround ||
                                           control->GetObject() == lessons->TouchBackGround);
        return control->CanInteract() && ScreenReader::FindTouchPoint(control->GetObject()).position &&
               (!isBlocker || lessons->eventWaitInputTouch.HasListeners());
    });
}

// Battles, entrances and loading aside, he must always find something to press.
bool TutorialRun::StandsStill() {
    constexpr float longest = 3;
    const bool isBattle = stage() && !tutorials()->IsPlayingTutorial();
    const float now = Time::UnscaledSinceStart();
    if (LoadTaskMgr::Instance()->IsLoading || isBattle || IsShown("IntroChapterObj") || CanPressAnything())
        lastReach = now;
    return now - lastReach > longest;
}

// One thing that the screen asks for, or a moment of waiting.
void TutorialRun::Act() {
    WatchFight();
    if (tutorials()->IsPlayingTutorial()) return FollowLesson();
    if (IsShown("_skipButton"))
        return Play(R"(
            tap Skip
            tap Yes
            wait no object _skipButton
        )");
    if (IsOpen("CreateNickNameWindow"))
        return Play(R"(
            run 1
            tap Name
            type Brynhild
            tap Create
            wait scene scLobby
        )");
    if (LoadTaskMgr::Instance()->IsLoading || QWNetworkMgr::IsWaitingRecv()) return Play("run 3 frames");
    if (TapFirst({"skipBtn"}) || AnswerPopup()) return;
    if (UIMgr::Instance()->IsOpenWindowList())
        DoInWindow();
    else if (stage())
        Fight();
    else if (IsLobbyBare())
        FollowGuide();
    if (!tutorials()->IsPlayingTutorial()) Play("run 0.2");
}

void TutorialRun::FollowLesson() {
    using Kind = TutorialTaskType;
    const Shared<BaseTutorialTask> task = overlay() ? overlay()->GetCurTask() : nullptr;
    const int32_t entry = tutorials()->curTutorialID();
    const auto picture = [&] {
        const char* const wanted = getenv("ENTRIES");
        if (wanted != nullptr && strstr(wanted, FormatText(" {0} ", entry).c_str()) == nullptr) return;
        const std::string name =
            FormatText("{0:D3}-{1:D2}", entry, task ? overlay()->GetCurTaskStep() + 1 : 0);
        if (std::exchange(lastPicture, name) != name) Look(name);
    };
    if (LoadTaskMgr::Instance()->IsLoading || (!task && !IsShown("SkipBox"))) return Play("run 1 frames");
    if (!task) {
        picture();
        return Play(skipsLessons ? "tap SkipBox/Panel/Buttons/OkCancel/No"
                                 : "tap SkipBox/Panel/Buttons/OkCancel/Yes");
    }
    played.insert(entry);
    const auto look = [&](const char* before, const std::string& after) {
        Play(before);
        picture();
        if (overlay() && overlay()->GetCurTask() == task) Play(after);
    };
    switch (task->taskType) {
        case Kind::TouchButton:
            if (const Ref<SceneObject> layer = overlay()->GetObject()->FindChild("TouchObject");
                layer->IsActive()) {
                picture();
                if (const Ref<Button> clone = layer->GetComponentInChildren<Button>())
                    TapFirst({clone->GetName().c_str()});
            }
            return Play("run 1 frames");
        case Kind::TouchObject: return look("run 0.3", "tap AdventureButton");
        case Kind::EnemyTarget:
            return look(
                "run 0.3",
                "tap " +
                    stage()->GetActorList(ActorType::Enemy).at(std::stoul(task->value))->GetObject()->name);
        case Kind::Drag: return look("run 0.3", "drag 400 360 700 360");
        case Kind::ShowDialog: return look("run 4", "tap skipBtn\nrun 0.6");
        case Kind::WaitInputTouch: return look("run 0.2", task->value == "0" ? "tap 300 600" : "");
        case Kind::HighlightObject:
            EXPECT_FALSE(IsOpen("SubWindow_Reward")) << "it hides what is meant";
            [[fallthrough]];
        case Kind::ShowHelp:
        case Kind::L_OpendDialog:
        case Kind::R_OpendDialog: return look("run 0.3", "tap 300 600");
        case Kind::WaitEndSector: Fight(); [[fallthrough]];
        default: return Play("run 0.2");
    }
}

int32_t TutorialRun::CountWins(const FightNote& fight) {
    const ServerDefMap* const map = Holdings(player(), rules).FindClearedMap(fight.kind, fight.place);
    return map != nullptr ? map->clearCount : 0;
}

void TutorialRun::WatchFight() {
    if (QWNetworkMgr::IsWaitingRecv()) return;
    const Shared<ServerDefCurrentBattle> battle = account().currentbattle;
    if (battle != watchedBattle) {
        if (watchedBattle) fights.back().isWon = CountWins(fights.back()) > fights.back().winsBefore;
        watchedBattle = battle;
        if (!battle) return;
        fights.push_back({.kind = GDE_MapType{battle->mapType},
                          .place = battle->mapID,
                          .level = account().level,
                          .minutes = static_cast<float>(rules.Now() - noonOfATuesday) / 60});
        fights.back().winsBefore = CountWins(fights.back());
    }
    if (!battle || !stage()) return;
    FightNote& fight = fights.back();
    float health = 0, most = 0;
    for (const Ref<Actor>& hero : stage()->GetActorList(ActorType::Player)) {
        if (hero == stage()->GetAlly()) continue;
        const ActorStatus& status = hero->actorStatus();
        fight.lowestHealth = std::min(fight.lowestHealth, status.GetCurHPRatio());
        health += static_cast<float>(status.GetCurHP());
        most += static_cast<float>(status.GetMaxHP());
    }
    if (most > 0) fight.lowestTeam = std::min(fight.lowestTeam, health / most);
}

void TutorialRun::Fight() {
    if (!stage()->IsPlaying()) return;
    if (!BattleDataMgr::Instance()->control->isAutoBattle()) TapFirst({"Auto"});
    const bool isLastOfPrologue =
        stage()->IsIntroBattle() && stage()->IsLastSector() && stage()->GetWaveIndex() == 4;
    if (winsAtOnce && !isLastOfPrologue) Kill(ActorType::Enemy);
    Play("run 0.3");
}

bool TutorialRun::AnswerPopup() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    if (!windows->IsActiveSubWindow() || windows->IsActiveSubWindow(SubWindowType::SectorResult))
        return false;
    if (TapFirst({"Never", "_confirmButton", "btnAttendanceClose", "btnGuideReward", "btnGuideClaim",
                  "btnResult"}))
        return true;
    if (windows->IsTopActiveSubWindow(SubWindowType::runeEnhance)) {
        if (TapFirst({"RuneEnhance/Panel/Close"})) return true;
        TapFirst({"Rune(Clone)"});
        TapFirst({"_btnUpgrade"});
        Play("run 0.3");
    } else {
        Play("run 0.5");
        if (!tutorials()->IsPlayingTutorial() && !IsOpen("SubWindow_MissionAlarm") &&
            !IsShown("btnGuideReward"))
            Play("back\nrun 0.3");
    }
    return true;
}

// Into the battle that is prepared, else back towards the lobby.
void TutorialRun::DoInWindow() {
    if (!TapFirst({"enterBattleButton", "GiveUp", "btnLobby", "_backBtn/Back"})) Play("run 0.3");
}

void TutorialRun::Tap(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        Play("run 0.3");
        while (tutorials()->IsPlayingTutorial()) FollowLesson();
        SetServersClock();
        Play("tap \"" + name + "\" 10");
        Until([] { return !QWNetworkMgr::IsWaitingRecv(); }, 10);
    }
    Play("run 0.5");
}

void TutorialRun::FollowGuide() {
    Play("run 0.2");
    if (!IsLobbyBare() || TapFirst({"_onCompleted"}) || GuideStep() == 0) return;
    const GDS_GuideMission& step = *tables.FindGuideMissionToID(GuideStep());
    if (!DoAsHeLikes(step) && GoToPlace(step)) DoStep(step);
}

void TutorialRun::DoStep(const GDS_GuideMission& step) {
    using enum GDE_MissionType;
    Play("run 0.5");
    if (tutorials()->IsPlayingTutorial() ||
        !MissionMgr::Instance()->GetGuideMissionData(step.ID)->IsInProgress())
        return;
    const bool isInEquipment = step.MissionType == Disassemble || step.MissionType == EquipJewel;
    if (isInEquipment && !IsShown("equipSlots")) Tap({"Btn_Tab_Equip"});
    if (tutorials()->IsPlayingTutorial()) return;
    switch (step.MissionType) {
        case CompleteMap:
        case Map_Aventure: return ChooseMap(step.MissionParam);
        case Map_Treasure: return Tap({Localized(tables.FindBattleMap(1501)->InName)});
        case Map_Daily: return Tap({"Level1"});
        case Map_Tower:
        case RuneLevelOver: return Play("run 1");
        case EquipItem: return Tap({"Btn_Tab_Equip", "cheastMenuBtn", "UIInvenEquipItem_0", "btnEquip"});
        case LearnSkill: return Tap({"Btn_Tab_Skill", "Talent_11", "popup_learn_btnOk"});
        case CraftComplete:
            if (account().craftlist->empty()) Tap({"SmithyCraftStatusSlot_1", "craftButton"});
            return Tap({"SmithyCraftStatusSlot_1", "btnOk_InstantSlot"});
        case Disassemble:
            return Tap({"weaponMenuBtn", "Notched Sword", "btnForge", "btnDisassemble", "btnOk_disassemble"});
        case Enchant:
            Tap({"PartWeapon"});
            TapLast("Choose");  // the least piece, for the best one may cost more than he has
            return Tap({"Random1", "enchantBtn", "Offer1", "enchantBtn"});
        case EquipJewel:
            return Tap({"equipSlots/Weapon", "btnForge", "btnSocket", "btnOk_socket", "SocketLine",
                        "Dragon Ruby", "btnOk_jewel"});
        case ExploreBegin: return Tap({"Card1/buttonImg", "btnImg"});
        default: return RaiseStyle(step.ID < 19 ? GDE_SkillTalentType::Spec1 : GDE_SkillTalentType::Spec2);
    }
}

// The next on the way to that map; with 0 the last that he has won.
void TutorialRun::ChooseMap(int32_t goal) {
    int32_t id = goal > 100 ? goal : 1;
    while (MapDataMgr::Instance()->IsClearedMap(goal != 0 ? id : id + 1)) ++id;
    const DataRef<GDS_BattleMap> map = tables.FindBattleMap(id);
    if (map->MapType == GDE_MapType::Adventure) Tap({FormatText("Chapter{0}", map->ParentID)});
    Tap({Localized(map->InName)});
}

// Of the hero on show, by the first three talents of its tree.
void TutorialRun::RaiseStyle(GDE_SkillTalentType style) {
    Tap({"Btn_Tab_Skill", "Tab" + EnumText(style)});
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    for (const DataRef<GDS_Actor_Talent>& talent : *tables.GetActorClassTalents(hero->actorClass()))
        if (talent->SkillTalentType == style && hero->GetTalentLevel(style) < 3 &&
            !hero->GetTalentData(talent->ID))
            Tap({FormatText("Talent_{0}", talent->ID), "popup_learn_btnOk"});
}
