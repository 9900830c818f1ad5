#include "screens/heroes/info/HeroInfoWindow.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/LobbyUI.h"
#include "lobby/bar/TopMenuBar.h"
#include "lobby/heroes/LobbyActor.h"
#include "lobby/heroes/LobbyActorFSM.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/heroes/info/AbilityPreviewUI.h"
#include "screens/heroes/info/HeroInfoWindow_RuneSlot.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/info/HeroInfoWindow_Tab.h"
#include "screens/heroes/info/TalentPopUI.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(HeroInfoWindow, MainWindow,
                   FIELDS(talentTypeText, talentLevelText, talentImage, _basciTab, _talentTabList, talentBg,
                          _talentPopUp, activeSkillList, ultimateSkillList, selectActorskillList,
                          runeSlotList, animStatus, statusImg, leftFrame, mainFrame, rightFrame,
                          _abilityPrevieGroup, statImageList, selectSprite, unselectSprite, spd, _menuBar,
                          hideList, hideListEtc, skillAlram, equipAlram, storyAlram, leftAlarm, rightAlarm,
                          activeRune1Alarm, activeRune2Alarm, ultimateRuneAlarm, _helpList),
                   OPERATIONS(OnMoveLeftActor, OnMoveRightActor, OnHideStatus, OnSlideStatus,
                              OnLeftSlideStatus, OnRightSlideStatus, OnChangedTalentType))

namespace {

using CameraType = Lobby::LobbyCameraType;
using PopUpType = HeroInfoWindow_Skill::PopUpType;

constexpr int32_t ultimatePlace = 3;  // in the deck
constexpr int32_t statusPages = 3;
constexpr GDE_ActorClassType heroRing[] = {GDE_ActorClassType::Warrior, GDE_ActorClassType::Ranger,
                                           GDE_ActorClassType::Cleric};
using SubWindowCamera = std::pair<SubWindowType, CameraType>;
constexpr SubWindowCamera subWindowCameras[] = {{SubWindowType::SkillTalent, CameraType::Left},
                                                {SubWindowType::ItemEquipInven, CameraType::Default},
                                                {SubWindowType::personalMission, CameraType::Left}};

Ref<Lobby> CurLobby() { return LobbyMgr::Instance()->curLobby(); }

std::vector<Ref<LobbyActor>> LobbyHeroes() {
    std::vector<Ref<LobbyActor>> heroes;
    if (CurLobby()) heroes = CurLobby()->GetLobbyActorList();
    std::erase_if(heroes, [](const Ref<LobbyActor>& actor) { return !actor || !actor->actorScript; });
    return heroes;
}

Shared<ActorData> OwnedHero(const Ref<LobbyActor>& actor) {
    return ActorDataMgr::Instance()->FindActor(actor->actorSerial);
}

void ShowLobbyMenus(bool show) {
    if (const Ref<LobbyUI>& menus = LobbyMgr::Instance()->curLobbyUI) menus->ShowMenu(show, true);
}

}  // namespace

// ---- Opening and closing ----

void HeroInfoWindow::OnEnable() {
    Listen(HeroInfoWindow_SkillSlot::eventSlot, Bind<&HeroInfoWindow::OnClickSlot>(this));
    Listen(ActorData::eventChangeEquipItem, Bind<&HeroInfoWindow::OnChangedEquipItem>(this));
    Listen(ActorData::eventChangeTalentSkill, Bind<&HeroInfoWindow::OnChangeTalentSkill>(this));
    Listen(EquipItemMgr::eventChangeItemData, Bind(this, [this](uint64_t) { _UpdateHeroStatus(); }));
    Listen(SubWindow_Reward::eventClosed, Bind<&HeroInfoWindow::_UpdateHeroStatus>(this));
}

Routine HeroInfoWindow::OnProcess_Open() {
    ListenWhileOpen(UIMgr::eventOpenSubWindow, Bind<&HeroInfoWindow::OnOpenSubWindow>(this));
    ListenWhileOpen(UIMgr::eventClosedSubWindow, Bind<&HeroInfoWindow::OnClosedSubWindow>(this));
    ListenWhileOpen(ActorDataMgr::eventSelectedActorData, Bind<&HeroInfoWindow::OnSelectedActor>(this));
    ShowLobbyMenus(false);
    if (_talentPopUp) _talentPopUp->CloseUI();
    if (!_menuBar) _menuBar = UIMgr::Instance()->topMenu;

    // Coming from a battle, the window may be there before the lobby has its heroes.
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    while (CurLobby() && !heroes->SelectedActorData() && LobbyHeroes().empty()) co_await NextFrame();
    const Ref<Lobby> lobby = CurLobby();
    if (!lobby) co_return;
    if (!heroes->SelectedActorData()) heroes->SetSelectedActorData(OwnedHero(LobbyHeroes().front()));
    if (!heroes->SelectedActorData()) co_return;

    LobbyMgr::Instance()->SetLobbyView(LobbyViewType::Default, 1);
    ShowHero(heroes->SelectedActorData());
    StartRoutine(ShowMainPage());
    const auto standing = [&] {
        const Ref<LobbyActor> actor = lobby->FindLobbyActor(heroes->SelectedActorData());
        return actor && actor->IsLoaded() ? actor : nullptr;
    };
    const bool isLate = !standing();
    while (!standing()) co_await NextFrame();
    if (isLate) ShowLobbyMenus(false);
    if (isLate || lobby->curSelectActor != standing()) FocusActor(standing());
    _lobbyActor = lobby->curSelectActor;
    _UpdateHeroStatus();
    if (slideOrder == 1)
        Slide(2, false);
    else
        PlacePage(mainFrame->GetAnchoredPosition());  // closing may have cut a slide short
    ChangePage(slideOrder);
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    if (*IsActiveEquipWindow) {
        UIMgr::Instance()->OpenSubWindow(SubWindowType::ItemEquipInven);
        *IsActiveEquipWindow = false;
    }
    co_await NextFrame();
}

// Whoever leads on to a sub-window asks for it after this window, whose menus would only flash up.
Routine HeroInfoWindow::ShowMainPage() {
    ShowMenu(false);
    co_await NextFrame();
    if (std::ranges::none_of(subWindowCameras, [](const SubWindowCamera& each) {
            return UIMgr::Instance()->IsDueSubWindow(each.first);
        }))
        ShowMenu(true);
}

Routine HeroInfoWindow::OnProcess_Close() {
    if (_talentPopUp) _talentPopUp->CloseUI();
    if (_lobbyActor) _lobbyActor->ResetRot();
    if (const Shared<ActorData>& hero = ActorDataMgr::Instance()->SelectedActorData())
        EquipItemMgr::Instance()->SetIsNew(hero->actorClass());
    ResetLobbCamOnClose();
    co_await NextFrame();
}

void HeroInfoWindow::OnEscapeProcess() {
    if (_talentPopUp && _talentPopUp->isOpened()) return _talentPopUp->CloseUI();
    ResetLobbCamOnClose();
    MainWindow::OnEscapeProcess();
}

void HeroInfoWindow::ResetLobbCamOnClose() {
    const Ref<Lobby> lobby = CurLobby();
    if (!lobby || !lobby->lobbyShopActor() || lobby->curSelectActor == lobby->lobbyShopActor()) return;
    ShowLobbyMenus(true);
    lobby->SetLobbyCamera(nullptr, CameraType::Zoom);
    lobby->SetCurActor(nullptr);
}

// ---- Which hero ----

void HeroInfoWindow::ShowHero(const Shared<ActorData>& hero) {
    _actorData = hero;
    SetActorOrder(hero->actorClass());
    ActorDataMgr::Instance()->actorInfoWindow = this;
    UpdateTalentTab();
    SelectSkillList();
    SelectSkillRuneInfo();
}

void HeroInfoWindow::Refresh() {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    if (!hero) return;
    ShowHero(hero);
    const Ref<LobbyActor> focused = CurLobby() ? CurLobby()->curSelectActor : nullptr;
    if (!focused || focused->actorSerial != hero->actorSerialID()) return;
    if (_lobbyActor) _lobbyActor->ResetRot();
    _lobbyActor = focused;
    _UpdateHeroStatus();
    eventChagneTalentType.Raise();
}

void HeroInfoWindow::OnSelectedActor(Shared<ActorData> hero) {
    if (hero && hero != _actorData && CurLobby()) TurnTo(hero, CurLobby()->FindLobbyActor(hero));
}

void HeroInfoWindow::FocusActor(const Ref<LobbyActor>& actor) {
    const Shared<ActorData> hero = actor ? OwnedHero(actor) : nullptr;
    if (hero && CurLobby()) TurnTo(hero, actor);
}

// Who is not in the team does not stand in the yard. Nobody else stands there for him.
void HeroInfoWindow::TurnTo(const Shared<ActorData>& hero, const Ref<LobbyActor>& actor) {
    const Ref<Lobby> lobby = CurLobby();
    if (_talentPopUp) _talentPopUp->CloseUI();
    lobby->SetCurActor(actor);
    _actorData = hero;
    ActorDataMgr::Instance()->SetSelectedActorData(hero);
    if (actor) {
        actor->ChangeState(LobbyActorFSM_Idle2::Instance());
        actor->curState = LobbyActorStateType::Click;
    } else {
        ForceHideStatus();
    }

    const Ref<UIMgr> windows = UIMgr::Instance();
    CameraType camera = CameraType::Zoom;
    for (const auto& [subWindow, itsCamera] : subWindowCameras) {
        if (!windows->IsOpenSubWindowList(subWindow)) continue;
        camera = itsCamera;
        windows->OpenSubWindow(subWindow);
        break;
    }
    lobby->SetLobbyCamera(actor, camera);
    Refresh();
    if (!_menuBar) _menuBar = windows->topMenu;
    if (_menuBar) _menuBar->updateModeMainWindowUI();
}

void HeroInfoWindow::SetActorOrder(GDE_ActorClassType heroClass) {
    const auto* const place = std::ranges::find(heroRing, heroClass);
    if (place != std::end(heroRing)) actorOrder = static_cast<int32_t>(place - heroRing) + 1;
}

GDE_ActorClassType HeroInfoWindow::NeighbourClass(int32_t step) const {
    constexpr auto size = static_cast<int32_t>(std::size(heroRing));
    return actorOrder == 0 ? GDE_ActorClassType::None : heroRing[(actorOrder - 1 + step + size) % size];
}

void HeroInfoWindow::MoveActor(int32_t step) {
    for (const Ref<LobbyActor>& actor : LobbyHeroes())
        if (actor->actorScript->ActorClassType == NeighbourClass(step)) return FocusActor(actor);
}

// ---- For the sub-windows ----

void HeroInfoWindow::ShowMenu(bool show) {
    for (const Ref<SceneObject>& part : hideList) Helper_UI::SetActive(part, show);
    if (!show) return;
    // The window that takes its place has set its own.
    if (isVisible()) HelpTooltipMgr::Instance()->InitHelpList(_helpList);
    // While it was hidden, the animator has missed its triggers.
    if (animStatus) animStatus->Play(isHideStatus ? "active" : "hide", 1);
}

void HeroInfoWindow::ShowFullMenu(bool show) {
    ShowMenu(show);
    for (const Ref<SceneObject>& part : hideListEtc) Helper_UI::SetActive(part, show);
}

void HeroInfoWindow::ForceHideStatus() {
    if (isHideStatus) TurnStatus(false);
}

void HeroInfoWindow::OnOpenSubWindow(SubWindowType type) {
    const bool isOwn = std::ranges::count(subWindowCameras, type, &SubWindowCamera::first) > 0;
    if (isOwn && _talentPopUp) _talentPopUp->CloseUI();
    if (IsActiveAndEnabled()) UpdateArrowNotice();
}

void HeroInfoWindow::OnClosedSubWindow(SubWindowType) {
    if (!IsActiveAndEnabled()) return;
    CheckSubAlram();
    UpdateArrowNotice();
}

// ---- Status ----

void HeroInfoWindow::_UpdateHeroStatus() {
    if (!_lobbyActor) return;
    _lobbyActor->InitStatus();
    for (const Ref<AbilityPreviewGroup>& page : _abilityPrevieGroup) page->InitAbility(_lobbyActor);
    CheckSubAlram();
    UpdateArrowNotice();
}

void HeroInfoWindow::OnChangedEquipItem(Shared<ActorData> hero, int32_t, uint64_t, uint64_t) {
    if (_lobbyActor && _lobbyActor->actorSerial == hero->actorSerialID()) _UpdateHeroStatus();
}

void HeroInfoWindow::OnHideStatus() { TurnStatus(!isHideStatus); }

void HeroInfoWindow::TurnStatus(bool show) {
    if (!animStatus) return;
    animStatus->SetTrigger(show ? "active" : "hide");
    if (statusImg) statusImg->SetLocalAngles({0, 0, show ? 180.0f : 0.0f});
    isHideStatus = show;
}

void HeroInfoWindow::OnSlideStatus(int32_t page) {
    struct Way {
        int32_t from, to, order;
        bool isRight;
    };
    constexpr Way ways[] = {{1, 2, 3, false}, {1, 3, 2, true}, {2, 1, 2, false},
                            {2, 3, 1, false}, {3, 1, 3, true}, {3, 2, 1, true}};
    for (const Way& way : ways)
        if (way.from == slideOrder && way.to == page) return Slide(way.order, way.isRight);
}

void HeroInfoWindow::OnLeftSlideStatus() {
    Slide(slideOrder, false);
    ChangePage(slideOrder);
}

void HeroInfoWindow::OnRightSlideStatus() {
    Slide(slideOrder, true);
    ChangePage(slideOrder);
}

void HeroInfoWindow::Slide(int32_t order, bool isRight) {
    StartRoutine(_slide, OnProcessSlider(order, isRight));
}

// To the page after `order`, or to the one before it.
Routine HeroInfoWindow::OnProcessSlider(int32_t order, bool isRight) {
    co_await NextFrame();
    slideOrder = (order - 1 + (isRight ? 1 : statusPages - 1)) % statusPages + 1;
    const Vector2 start = (isRight ? leftFrame : rightFrame)->GetAnchoredPosition();
    const Vector2 end = mainFrame->GetAnchoredPosition();
    for (float factor = 0; factor < 1;) {
        factor += Time::DeltaTime() * spd;
        PlacePage(start + (end - start) * std::min(factor, 1.0f));
        co_await NextFrame();
    }
    ChangePage(slideOrder);
    co_await NextFrame();
}

void HeroInfoWindow::PlacePage(Vector2 position) {
    for (int32_t page = 1; const Ref<AbilityPreviewGroup>& group : _abilityPrevieGroup) {
        Helper_UI::SetActive(group, page == slideOrder);
        if (page++ == slideOrder) group->GetObject()->GetRect().SetAnchoredPosition(position);
    }
}

void HeroInfoWindow::ChangePage(int32_t page) {
    for (int32_t each = 1; const Ref<Image>& indicator : statImageList)
        indicator->SetSprite(each++ == page ? selectSprite : unselectSprite);
}

// ---- Style ----

void HeroInfoWindow::UpdateTalentTab() {
    if (!_actorData) return;
    HeroInfoWindow_Tab::ShowActiveStyle(*_actorData, talentImage, talentTypeText, talentLevelText);
    Helper_UI::SetActive(talentBg, false);
    Helper_UI::SetActive(_basciTab, false);
    for (int32_t number = ToInt(GDE_SkillTalentType::Spec1); const auto& tab : _talentTabList) {
        const auto style = static_cast<GDE_SkillTalentType>(number++);
        const bool isUnlocked = _actorData->IsUnlockTalent(style);
        tab->Show(*_actorData, style, false, style == _actorData->talent_type);
        Helper_UI::SetActive(tab, isUnlocked);
        if (isUnlocked) Helper_UI::SetActive(talentBg, true);
    }
}

void HeroInfoWindow::CheckAutoStyleChange() {
    if (_actorData && TutorialMgr::Instance()->CheckAutoStyleChange(_actorData))
        SendStyle(_actorData->talent_unlock_type());
}

void HeroInfoWindow::OnChangedTalentType(GDE_SkillTalentType style) {
    if (_actorData && style != _actorData->talent_type && !RefuseWhileWaiting()) SendStyle(style);
}

void HeroInfoWindow::SendStyle(GDE_SkillTalentType style) {
    const auto heroidx = IndexOf(_actorData->actorSerialID());
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendHeroTalentChange(heroidx, ToInt(style)); },
        Bind<&HeroInfoWindow::RecvPacketChange>(this));
}

void HeroInfoWindow::RecvPacketChange(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) {
        Log::DebugError(reply.reason);
        UpdateTalentTab();
        MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized("TalentLearn"), Localized(reply.reason));
        return;
    }
    eventChagneTalentType.Raise();
    _UpdateHeroStatus();
    ShowHero(_actorData);
}

// ---- Deck and runes ----

void HeroInfoWindow::SelectSkillList() {
    if (!_actorData) return;
    const auto& deck = _actorData->skill_deck_array();
    for (size_t i = 0; i < selectActorskillList.size() && i < deck.size(); ++i) {
        // An empty place is a deck slot too, and answers a tap.
        selectActorskillList[i]->Init(static_cast<int32_t>(i), deck[i], SlotType::skillInfo, nullptr, false,
                                      nullptr, nullptr);
        if (!deck[i]) selectActorskillList[i]->Release();
    }
}

void HeroInfoWindow::SelectSkillRuneInfo() {
    if (!_actorData) return;
    const auto& runes = _actorData->rune_item_list();
    for (size_t i = 0; i < runeSlotList.size(); ++i) {
        runeSlotList[i]->EmptyRuneSlot();
        if (i < runes.size() && runes[i]) runeSlotList[i]->init(runes[i], nullptr);
    }
    UpdateArrowNotice();
}

void HeroInfoWindow::SetSelectSkill(GDE_SkillTalentType style) {
    const auto rowsOf = [&](GDE_SkillTalentType type) {
        return GameDB::Instance()->GetActorClassTalentsByType(_actorData->actorClass(), type);
    };
    setList(rowsOf(GDE_SkillTalentType::Basic),
            style == GDE_SkillTalentType::Basic ? nullptr : rowsOf(style));
}

void HeroInfoWindow::setList(const TalentRows& basic, const TalentRows& style) {
    const auto fill = [&](const Slots& slots, GDE_SkillType type, SlotType kind) {
        size_t used = 0;
        for (const TalentRows& rows : {basic, style}) {
            if (!rows) continue;
            for (const DataRef<GDS_Actor_Talent>& row : *rows) {
                const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(row->SkillID);
                if (!skill || skill->SkillType != type || used == slots.size()) continue;
                slots[used]->Init(static_cast<int32_t>(used), skill, kind, nullptr, false, _actorData,
                                  nullptr);
                ++used;
            }
        }
        for (; used < slots.size(); ++used) Helper_UI::SetActive(slots[used], false);
    };
    fill(activeSkillList, GDE_SkillType::Active, SlotType::Active);
    fill(ultimateSkillList, GDE_SkillType::Ultimate, SlotType::Ultimate);
}

void HeroInfoWindow::OnClickSlot(Ref<HeroInfoWindow_SkillSlot> slot) {
    const SlotType kind = slot->_skillSlotType;
    if (kind != SlotType::Active && kind != SlotType::Ultimate && kind != SlotType::skillInfo) return;
    if (!_actorData->IsUnlockTalent(_actorData->talent_type)) return Tell("ui_skill_msg_style_locked");
    if (kind == SlotType::skillInfo && slot->_skillscript) return OpenDeckSlot(slot);
    if (slot->state != SlotState::Learned) return Tell("ui_msg_no_learned_skill");
    OnSelectSkill(_curSelectSlotNum, slot->skillid);
}

void HeroInfoWindow::OpenDeckSlot(const Ref<HeroInfoWindow_SkillSlot>& slot) {
    SetSelectSkill(_actorData->talent_type);
    const bool isUltimate = slot->_skilltype == GDE_SkillType::Ultimate;
    if (!_talentPopUp || (!isUltimate && slot->_skilltype != GDE_SkillType::Active)) return;
    _curSelectSlot = slot;
    _curSelectSlotNum = isUltimate ? ultimatePlace : slot->skillslot;
    _talentPopUp->OpenPopUp(PopUpType::SkillInfo, _actorData, slot->skillid, slot->_skilltype,
                            isUltimate ? ultimateSkillList : activeSkillList, _curSelectSlotNum, true);
}

void HeroInfoWindow::OnSelectSkill(int32_t slot, int32_t skillid) {
    if (RefuseWhileWaiting()) return;
    _curSkillid = skillid;
    const auto heroidx = IndexOf(_actorData->actorSerialID());
    const int32_t style = ToInt(_actorData->talent_type);
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendHeroSkillDeck(heroidx, style, slot + 1, skillid); },
        Bind<&HeroInfoWindow::RecvPacketSkillDeck>(this));
}

void HeroInfoWindow::RecvPacketSkillDeck(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    SelectSkillList();
    if (!_talentPopUp) return;
    _talentPopUp->CloseSkillSelect();
    CheckEmptyRune();
}

// A skill that has just come into the deck is offered its runes.
void HeroInfoWindow::CheckEmptyRune() {
    if (!_curSelectSlot || _actorData->rune_item_list().at(static_cast<size_t>(_curSelectSlotNum)) ||
        !RuneItemMgr::Instance()->ableEquipRune(_curSkillid))
        return;
    _talentPopUp->OpenPopUp(PopUpType::SkillInfo, _actorData, _curSelectSlot->skillid,
                            _curSelectSlot->_skilltype, activeSkillList, _curSelectSlot->skillslot, false);
    _curSkillid = 0;
}

// ---- Badges ----

void HeroInfoWindow::CheckSubAlram() {
    if (!_actorData) return;
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    Helper_UI::SetActive(skillAlram, heroes->isHeroNotice(_actorData, true, false, false, false));
    Helper_UI::SetActive(equipAlram, heroes->isHeroNotice(_actorData, false, true, false, false));
    Helper_UI::SetActive(storyAlram, heroes->isHeroNotice(_actorData, false, false, true, false));
}

void HeroInfoWindow::UpdateArrowNotice() {
    if (!_actorData) return;
    const Ref<UIMgr> windows = UIMgr::Instance();
    const auto hasNotice = [&](const Shared<ActorData>& hero) {
        return ActorDataMgr::Instance()->isHeroNotice(
            hero, windows->IsOpenSubWindowList(SubWindowType::SkillTalent),
            windows->IsOpenSubWindowList(SubWindowType::ItemEquipInven),
            windows->IsOpenSubWindowList(SubWindowType::personalMission),
            windows->IsOpenWindowList(WindowType::actorInfo));
    };
    for (const Ref<LobbyActor>& actor : LobbyHeroes()) {
        const Shared<ActorData> hero = OwnedHero(actor);
        if (!hero) continue;
        if (hero->actorClass() == NeighbourClass(-1)) Helper_UI::SetActive(leftAlarm, hasNotice(hero));
        if (hero->actorClass() == NeighbourClass(1)) Helper_UI::SetActive(rightAlarm, hasNotice(hero));
        if (hero->actorClass() == _actorData->actorClass()) SetRuneNotice(hero);
    }
}

void HeroInfoWindow::SetRuneNotice(const Shared<ActorData>& hero) {
    const auto show = [&](const Ref<Image>& badge, size_t place) {
        const DataRef<ProgramSkillScript>& skill = hero->skill_deck_array()[place];
        Helper_UI::SetActive(badge, skill && RuneItemMgr::Instance()->IsAbleNewEquipRune(skill->ID));
    };
    show(activeRune1Alarm, 0);
    show(activeRune2Alarm, 1);
    show(ultimateRuneAlarm, ultimatePlace);
}
