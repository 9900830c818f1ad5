#include "lobby/bar/TopMenuBar.h"

#include <algorithm>
#include <array>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/LobbyUI_Tooltip.h"
#include "meta/missions/MissionMgr.h"
#include "meta/mail/NoticeMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "story/StoryMgr.h"
#include "story/Story_Dialog.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/windows/UIMgr.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(TopMenuBar, Component,
                   FIELDS(tooltipList, _playerInfo, _goldArea, _gemArea, _staminaArea, _corruptionArea,
                          _dailyDungeonArea, _towerArea, _missionArea, _skillBook, _craft, _backBtn, _helpBtn,
                          _closeToolip, _title, notice, noticeDuration, _noticeSpriteList, _mainLineNotice,
                          _noticeImage, _mainLineObj, _noticeEvent, _eventObj),
                   OPERATIONS(OnClickHelp))

namespace {

using Area = Ref<SceneObject> TopMenuBar::*;

// What a window shows beside gold and gems, and which buttons it does without.
struct Mode {
    WindowType window;
    const char* title;  // nullptr: it stays
    bool hasMapAreas = false;
    std::array<Area, 2> shown{};
    std::array<Area, 2> hidden{};
};

constexpr Area help = &TopMenuBar::_helpBtn;
constexpr Mode modes[] = {
    {WindowType::adventure, "ui_bartitle_chapter", true},
    {WindowType::kingsTreasure, "ui_bartitle_kingstreasure", true},
    {WindowType::combatPrepare, "ui_battleready", true},
    {WindowType::Explore, "explore_title"},
    {WindowType::actorInfo, nullptr},
    {WindowType::dailyDungeon, "ui_bartitle_weekly_dungeon", true},
    {WindowType::shop, "ui_shop", false, {}, {help}},
    {WindowType::winReward, nullptr, true, {}, {help, &TopMenuBar::_backBtn}},
    {WindowType::mission, "ui_content_mission", false, {&TopMenuBar::_missionArea}},
    {WindowType::mailbox, "ui_mailbox", false, {}, {help}},
    {WindowType::randomShop, "ui_bartitle_gamble", false, {&TopMenuBar::_missionArea}},
    {WindowType::smithyWindow, "ui_smithy", false, {&TopMenuBar::_craft}},
    {WindowType::selectBattle, "ui_bartitle_content_select", false, {&TopMenuBar::_staminaArea}},
    {WindowType::inventory,
     "ui_inventory",
     false,
     {&TopMenuBar::_staminaArea, &TopMenuBar::_corruptionArea},
     {help}},
};

// The pages of the hero's window, in the order in which they count.
struct HeroPage {
    SubWindowType window;
    const char* title;
    bool hasBooks;
};

constexpr HeroPage heroPages[] = {{SubWindowType::SkillTalent, "ui_bartitle_skilltree", true},
                                  {SubWindowType::ItemEquipInven, "ui_equipment", false},
                                  {SubWindowType::personalMission, "ui_story", true}};

// These come and go without changing the screen beneath.
constexpr std::array passingTypes{SubWindowType::missionAlarm, SubWindowType::missionClear,
                                  SubWindowType::reward, SubWindowType::noticeWindow};

constexpr std::array markedNotices{NoticeType::AchieveClear,       NoticeType::MissionClear,
                                   NoticeType::WeeklyMissionClear, NoticeType::CompleteCraft,
                                   NoticeType::HaveMail,           NoticeType::GuideClear,
                                   NoticeType::ExploreComplete};

void SetActive(std::initializer_list<Ref<SceneObject>> objects, bool on) {
    for (const Ref<SceneObject>& object : objects) Helper_UI::SetActive(object, on);
}

// A bar that comes late, or back from the pool, has missed the event.
WindowType VisibleWindow() {
    for (const Mode& mode : modes)
        if (UIMgr::Instance()->IsActiveWindow(mode.window)) return mode.window;
    return WindowType::none;
}

}  // namespace

void TopMenuBar::OnEnable() {
    Listen(UIMgr::eventOpenWindow, Bind<&TopMenuBar::OnOpenWindow>(this));
    Listen(UIMgr::eventCloseWindow, Bind<&TopMenuBar::OnCloseWindow>(this));
    Listen(UIMgr::eventOpenSubWindow, Bind<&TopMenuBar::OnOpenSubWindow>(this));
    Listen(UIMgr::eventClosedSubWindow, Bind<&TopMenuBar::OnCloseSubWindow>(this));
    Listen(UIMgr::eventClosedLastWindow, Bind<&TopMenuBar::OnClosedLastWindow>(this));
    Listen(LobbyUI_Tooltip::eventCloseToolltip, Bind<&TopMenuBar::CloseTooltip>(this));
    // After the back key the catcher would swallow the next tap.
    Listen(LobbyUI_Tooltip::eventTooltipClosed, Bind(this, [this] { SetActive({_closeToolip}, false); }));
    Listen(NoticeMgr::eventOnAddNotice, Bind<&TopMenuBar::OnAddNotice>(this));
    Listen(NoticeMgr::eventOnRemoveNotice, Bind<&TopMenuBar::OnRemoveNotice>(this));
    winType = VisibleWindow();
    subType = SubWindowType::none;
    Helper_UI::SetActive(_closeToolip, false);
    updateHasNotiMark();
    UpdateNotice();
}

// ---- Title and areas ----

void TopMenuBar::OnOpenWindow(WindowType _type) {
    EndTooltip();
    winType = _type;
    updateModeMainWindowUI();
    updateHasNotiMark();
}

void TopMenuBar::OnCloseWindow(WindowType _type) {
    if (_type == WindowType::combatPrepare) return;
    LobbyMenu();
    updateHasNotiMark();
    winType = WindowType::none;
}

// The preparation of a team may have been the only window.
void TopMenuBar::OnClosedLastWindow() {
    if (LobbyMgr::IsInLobby()) OnCloseWindow(WindowType::none);
}

void TopMenuBar::OnOpenSubWindow(SubWindowType _type) {
    EndTooltip();
    subType = _type;
    updateHasNotiMark();
    updateModeSubWindowUI();
}

void TopMenuBar::OnCloseSubWindow(SubWindowType _type) {
    if (std::ranges::count(passingTypes, _type) > 0) return;
    subType = SubWindowType::none;
    const size_t place = GetObject()->GetSiblingIndex();
    LobbyMenu();
    updateHasNotiMark();
    updateModeMainWindowUI();
    GetObject()->SetSiblingIndex(place);  // beneath what is still open over it
}

void TopMenuBar::Release() {
    SetActive({_staminaArea, _corruptionArea, _dailyDungeonArea, _towerArea, _skillBook, _missionArea,
               _playerInfo, _craft},
              false);
    SetActive({_backBtn, _helpBtn}, true);
}

void TopMenuBar::LobbyMenu() {
    Release();
    SetActive({_playerInfo, _goldArea, _gemArea, _staminaArea}, true);
    SetActive({_backBtn, _helpBtn}, false);
}

void TopMenuBar::updateModeMainWindowUI() {
    Release();
    if (const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle())
        curMapType = handle->fixedMapType();
    const Mode* const mode = std::ranges::find(modes, winType, &Mode::window);
    if (mode == std::end(modes)) return LobbyMenu();

    SetActive({_goldArea, _gemArea}, true);
    if (mode->title != nullptr) SetMenuTitle(mode->title);
    if (mode->hasMapAreas) MaptypeUI(curMapType);
    for (const Area area : mode->shown)
        if (area != nullptr) Helper_UI::SetActive(this->*area, true);
    for (const Area area : mode->hidden)
        if (area != nullptr) Helper_UI::SetActive(this->*area, false);
    if (winType == WindowType::actorInfo) ShowHeroMode();
    if (winType == WindowType::mission)
        Helper_UI::SetActive(
            _helpBtn, MissionMgr::Instance()->selectMissionCategoryType == MissionCategoryType::dailyMission);
}

void TopMenuBar::ShowHeroMode() {
    if (const Shared<ActorData>& hero = ActorDataMgr::Instance()->SelectedActorData())
        SetMenuTitle(hero->actorName());
    for (const HeroPage& page : heroPages) {
        if (!UIMgr::Instance()->IsOpenSubWindowList(page.window)) continue;
        Helper_UI::SetActive(_skillBook, page.hasBooks);
        return SetMenuTitle(page.title);
    }
}

void TopMenuBar::updateModeSubWindowUI() {
    const HeroPage* const page = std::ranges::find(heroPages, subType, &HeroPage::window);
    if (page == std::end(heroPages)) return;
    Release();
    SetActive({_goldArea, _gemArea}, true);
    Helper_UI::SetActive(_skillBook, subType == SubWindowType::SkillTalent);
    SetMenuTitle(page->title);
}

void TopMenuBar::MaptypeUI(GDE_MapType type) {
    SetActive({_goldArea, _gemArea}, true);
    switch (type) {
        case GDE_MapType::Adventure:
        case GDE_MapType::KingsTreasure: return SetActive({_staminaArea}, true);
        case GDE_MapType::AdventureHard: return SetActive({_staminaArea, _corruptionArea}, true);
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold:
        case GDE_MapType::Daily: return SetActive({_dailyDungeonArea}, true);
        case GDE_MapType::Raid:
        case GDE_MapType::Arena:
        case GDE_MapType::Tower: SetActive({_towerArea}, true); return SetMenuTitle("ui_content_tower");
        default: return;
    }
}

void TopMenuBar::SetMenuTitle(const std::string& key) {
    if (_title) _title->SetLocaleKey(key);
    if (_title && _title->localizeTarget && _helpBtn) {
        const Text& label = *_title->localizeTarget;
        const float x = label.GetRect().GetAnchoredPosition().x + label.GetPreferredWidth() - 25;
        RectTransform& button = _helpBtn->GetRect();
        button.SetAnchoredPosition({std::min(x, MaxOffset), button.GetAnchoredPosition().y});
    }
    GetObject()->SetAsLastSibling();
    if (const Ref<Story_Dialog> dialog = StoryMgr::Instance()->_curDialog)
        dialog->GetObject()->SetAsLastSibling();
}

// ---- Notices ----

void TopMenuBar::updateHasNotiMark() {
    const auto exists = [](NoticeType type) { return NoticeMgr::Instance()->isCompleteMissionType(type); };
    if (notice)
        notice->SetEnabled(std::ranges::any_of(markedNotices, exists) ||
                           ActorDataMgr::Instance()->isHeroNotice(nullptr, false, false, false, false));
}

void TopMenuBar::OnAddNotice(int32_t) { ReStartNotice(); }

void TopMenuBar::OnRemoveNotice(int32_t id) {
    if (!UIMgr::Instance()->IsActiveSubWindow(SubWindowType::noticeWindow)) OnAddNotice(id);
}

void TopMenuBar::StopNotice() {
    _noticeRoutine.Stop();
    Helper_UI::SetActive(_mainLineObj, false);
}

void TopMenuBar::ReStartNotice() {
    updateHasNotiMark();
    UpdateNotice();
}

bool TopMenuBar::UpdateNotice() {
    _noticeDataList.clear();
    for (const Shared<NoticeItemData>& item : NoticeMgr::Instance()->_items) {
        const auto isSameKind = [&](const Shared<NoticeItemData>& other) {
            return other->_type == item->_type;
        };
        if (std::ranges::none_of(_noticeDataList, isSameKind)) _noticeDataList.push_back(item);
    }
    if (_noticeDataList.empty())
        StopNotice();
    else
        StartNotices();
    return true;
}

void TopMenuBar::StartNotices() {
    _noticeRoutine.Stop();
    if (!_mainLineObj || !GetObject()->IsActive()) return;
    _mainLineObj->SetActive(true);
    SetLineAlpha(false, 1);
    SetLineAlpha(true, 0);
    StartRoutine(_noticeRoutine, OnProcessNotice());
}

Routine TopMenuBar::OnProcessNotice() {
    co_await NextFrame();
    while (!_noticeDataList.empty()) {
        const Shared<NoticeItemData> data = _noticeDataList.front();
        if (_mainLineNotice)
            _mainLineNotice->SetLocaleKey(NoticeMgr::Instance()->getNoticeLocalizeKey(data->_type) + "_desc");
        if (_noticeSpriteList) Helper_UI::SetSprite(_noticeImage, _noticeSpriteList->GetSprite(data->_type));
        SetNoticeShortCut(data);
        co_await Fade(true, 0, 1);
        co_await WaitSeconds(noticeDuration);
        co_await Fade(true, 1, 0);
        std::erase(_noticeDataList, data);
    }
    if (_noticeEvent) _noticeEvent->clicked.Clear();
    co_await Fade(false, 1, 0);
    _mainLineObj->SetActive(false);
}

// In a second.
Routine TopMenuBar::Fade(bool isContent, float from, float to) {
    for (float factor = 0; factor < 1;) {
        factor += Time::DeltaTime();
        SetLineAlpha(isContent, Math::Lerp(from, to, std::min(factor, 1.0f)));
        co_await NextFrame();
    }
}

void TopMenuBar::SetLineAlpha(bool isContent, float alpha) {
    const Ref<SceneObject> text = _mainLineNotice ? _mainLineNotice->GetObject() : nullptr;
    for (const Ref<Graphic>& graphic : _mainLineObj->GetComponentsInChildren<Graphic>(true))
        if (isContent == (graphic == _noticeImage || graphic->GetObject() == text))
            graphic->SetRendererAlpha(alpha);
}

void TopMenuBar::SetNoticeShortCut(const Shared<NoticeItemData>& data) {
    if (!_noticeEvent) return;
    _noticeEvent->clicked.Clear();
    _noticeEvent->clicked.Add(Bind<&TopMenuBar::OnClickNotice>(this, data));
}

void TopMenuBar::OnClickNotice(Shared<NoticeItemData> data) {
    std::erase(_noticeDataList, data);
    StartNotices();
    NoticeMgr::Instance()->DoShortCut(data);
}

// ---- Tooltips and help ----

void TopMenuBar::CloseTooltip() {
    for (const Ref<LobbyUI_Tooltip>& widget : tooltipList)
        if (widget) widget->OnCloseTooltip();
    Helper_UI::SetActive(_closeToolip, true);
}

void TopMenuBar::OnPointerClick(const PointerEvent&) { EndTooltip(); }

void TopMenuBar::EndTooltip() {
    CloseTooltip();
    Helper_UI::SetActive(_closeToolip, false);
}

void TopMenuBar::OnClickHelp() { HelpTooltipMgr::Instance()->OnProcessHelpTooltip(); }
