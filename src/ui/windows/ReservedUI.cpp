#include "ui/windows/ReservedUI.h"

#include <algorithm>
#include <iterator>

#include "data/GameDB.h"
#include "engine/platform/Log.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "ui/windows/UIMgr.h"

namespace {

void ChooseNormal() { AdventureDataMgr::Instance()->SetCurDifficultyType(GDE_DifficultyType::Normal); }
void ChooseHard() { AdventureDataMgr::Instance()->SetCurDifficultyType(GDE_DifficultyType::Hard); }
template <MissionCategoryType category> void Choose() {
    MissionMgr::Instance()->selectMissionCategoryType = category;
}

enum class Start : uint8_t {
    Anywhere,
    DefaultView,
    Hero,  // the default view, and the main hero's window
};

struct Shortcut {
    GDE_ContentsType contents;
    Start start;
    WindowType window = WindowType::none;
    SubWindowType subWindow = SubWindowType::none;
    void (*choose)() = nullptr;  // what the window opens on
};

constexpr Shortcut shortcuts[] = {
    {GDE_ContentsType::Adventure, Start::Anywhere, WindowType::adventure, SubWindowType::none, &ChooseNormal},
    {GDE_ContentsType::AdventureHard, Start::DefaultView, WindowType::adventure, SubWindowType::none,
     &ChooseHard},
    {GDE_ContentsType::PersonalStory, Start::Hero},
    {GDE_ContentsType::DailyDungeon, Start::Anywhere, WindowType::selectBattle},
    {GDE_ContentsType::Tower, Start::Anywhere, WindowType::selectBattle},
    {GDE_ContentsType::Disassemble, Start::Hero, WindowType::none, SubWindowType::ItemEquipInven},
    {GDE_ContentsType::Craft, Start::DefaultView, WindowType::smithyWindow},
    {GDE_ContentsType::CraftSuperior, Start::DefaultView, WindowType::smithyWindow},
    {GDE_ContentsType::Jewel, Start::Hero},
    {GDE_ContentsType::CraftMaterial, Start::DefaultView, WindowType::smithyWindow},
    {GDE_ContentsType::StyleChange, Start::Hero},
    {GDE_ContentsType::PartyPreset, Start::Hero},
    {GDE_ContentsType::Enchant, Start::DefaultView, WindowType::smithyWindow},
    {GDE_ContentsType::DailyMission, Start::DefaultView, WindowType::mission, SubWindowType::none,
     &Choose<MissionCategoryType::dailyMission>},
    {GDE_ContentsType::AchieveMission, Start::DefaultView, WindowType::mission, SubWindowType::none,
     &Choose<MissionCategoryType::achieve>},
    {GDE_ContentsType::GuideQuest, Start::Anywhere, WindowType::none, SubWindowType::guideWindow},
    {GDE_ContentsType::Rune, Start::Hero},
    {GDE_ContentsType::Skill, Start::Hero},
    {GDE_ContentsType::Mail, Start::DefaultView, WindowType::mailbox},
    {GDE_ContentsType::WeeklyMission, Start::DefaultView, WindowType::mission, SubWindowType::none,
     &Choose<MissionCategoryType::week>},
    {GDE_ContentsType::ItemUpgrade, Start::DefaultView, WindowType::inventory},
    {GDE_ContentsType::ShopGamble, Start::DefaultView, WindowType::randomShop},
    {GDE_ContentsType::CraftJewel, Start::DefaultView, WindowType::smithyWindow},
    {GDE_ContentsType::KingsTreasure, Start::Anywhere, WindowType::selectBattle},
    {GDE_ContentsType::Explore, Start::Anywhere, WindowType::Explore},
};

}  // namespace

bool ReservedUI::RunReservedUI() {
    if (_contents != GDE_ContentsType::None) return OpenContents(_contents);
    if (_missionType != GDE_MissionType::None)
        MissionMgr::Instance()->GoToRunMission(_missionType, _missionParam);
    else if (_wintype != WindowType::none)
        UIMgr::Instance()->OpenWindow(_wintype);
    else if (_subwintype != SubWindowType::none)
        UIMgr::Instance()->OpenSubWindow(_subwintype);
    return false;
}

bool ReservedUI::OpenContents(GDE_ContentsType contents) {
    const Shared<LobbyMgr> lobby = LobbyMgr::Instance();
    if (!lobby->IsLoadedLobby()) return false;
    if (contents <= GDE_ContentsType::None || contents >= GDE_ContentsType::End) return true;

    const auto* const shortcut = std::ranges::find(shortcuts, contents, &Shortcut::contents);
    if (shortcut == std::end(shortcuts)) {
        Log::Error("how handle contents shortcut : " + EnumText(contents));
        return true;
    }
    if (contents == GDE_ContentsType::Explore &&
        !ContentsUnlockChecker::Instance()->IsContentUnlock(contents, 0)) {
        Helper_Account::ShowContentsLockMsg(contents);
        return true;
    }
    if (shortcut->choose != nullptr) shortcut->choose();
    if (shortcut->start != Start::Anywhere) lobby->SetLobbyView(LobbyViewType::Default, 0);
    if (shortcut->start == Start::Hero) lobby->curLobby()->FocusToActor(GameDB::ActorID_Mark);
    if (shortcut->window != WindowType::none) UIMgr::Instance()->OpenWindow(shortcut->window);
    if (shortcut->subWindow != SubWindowType::none) UIMgr::Instance()->OpenSubWindow(shortcut->subWindow);
    return true;
}
