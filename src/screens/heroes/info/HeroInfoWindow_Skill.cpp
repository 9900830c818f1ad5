#include "screens/heroes/info/HeroInfoWindow_Skill.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/heroes/info/HeroInfoWindow_SkillReset.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/info/HeroInfoWindow_Tab.h"
#include "screens/heroes/info/HeroInfoWindow_TalentType.h"
#include "screens/heroes/info/TalentPopUI.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"

DESCRIBE_COMPONENT(HeroInfoWindow_Skill, SubWindow,
                   FIELDS(talentPointText, skillBookCountText, talentLevelText, talentTypeText, talentImage,
                          _talentTabList, _talentTree, _treeScroll, classBG, spriteList, _talentPopUp,
                          _skillReset, skillResetButton, _helpList, markSpec1, markSpec2, markSpec3,
                          lionSpec1, lionSpec2, lionSpec3, scarletSpec1, scarletSpec2, scarletSpec3),
                   OPERATIONS(OnChangeTalentType, OpenReSetSkill, ResetTalent, OnUseSkillBook,
                              OnUseCurrentSkillBook))

namespace {

using enum GDE_SkillTalentType;

void SetCamera(Lobby::LobbyCameraType camera) {
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->SetCurActorCamera(camera);
}

}  // namespace

// ---- Opening and closing ----

void HeroInfoWindow_Skill::OnEnable() {
    Listen(HeroInfoWindow_SkillSlot::eventSlot, Bind<&HeroInfoWindow_Skill::OnClickSlot>(this));
    Listen(HeroInfoWindow_SkillSlot::eventLearn, Bind<&HeroInfoWindow_Skill::LearnTalent>(this));
}

Routine HeroInfoWindow_Skill::OnProcess_Open() {
    ListenWhileOpen(ActorData::eventChangedTalentPoint,
                    Bind<&HeroInfoWindow_Skill::OnChangedTalentPoint>(this));
    ListenWhileOpen(ActorData::eventChangedUnlockTalent,
                    Bind<&HeroInfoWindow_Skill::OnChangedUnlockTalent>(this));
    ListenWhileOpen(HeroInfoWindow::eventChagneTalentType, Bind<&HeroInfoWindow_Skill::Refresh>(this));
    Init(ActorDataMgr::Instance()->SelectedActorData());
    curActorInfo = ActorDataMgr::Instance()->actorInfoWindow;
    if (curActorInfo) {
        curActorInfo->ShowMenu(false);
        curActorInfo->ForceHideStatus();
    }
    SetCamera(Lobby::LobbyCameraType::Left);
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    co_await NextFrame();
}

Routine HeroInfoWindow_Skill::OnProcess_Close() {
    if (_talentPopUp) _talentPopUp->CloseUI();
    if (const Ref<HeroInfoWindow> window = ActorDataMgr::Instance()->actorInfoWindow;
        window && window->isVisible()) {
        window->ShowMenu(true);
        SetCamera(Lobby::LobbyCameraType::Zoom);
    }
    if (_actorData) _actorData->ChangePresetSlot(_actorData->presetSlot);
    ScrollTree({});
    co_await NextFrame();
}

void HeroInfoWindow_Skill::OnEscapeProcess() {
    if (_talentPopUp && _talentPopUp->isOpened()) return _talentPopUp->CloseUI();
    SubWindow::OnEscapeProcess();
}

// ---- Drawing ----

void HeroInfoWindow_Skill::Refresh() {
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    Init(heroes->SelectedActorData());
    if (_actorData) ScrollTree(GetScrollPosition(_actorData->actorClass(), _curSelectTalentType));
    if (heroes->actorInfoWindow) curActorInfo = heroes->actorInfoWindow;
}

void HeroInfoWindow_Skill::Init(const Shared<ActorData>& hero) {
    if (!hero || !hero->actorScript()) return;
    if (hero != _actorData && _talentPopUp) _talentPopUp->CloseUI();
    _actorData = hero;
    _curSelectTalentType = hero->talent_type;
    InitTalentList();
    InitTalentTab();
    SetTalentTree();
    _UpdateTalentData();
    SetResetButton(_curSelectTalentType, hero->GetTalentLevel(_curSelectTalentType));
    if (const Ref<HeroInfoWindow> window = ActorDataMgr::Instance()->actorInfoWindow)
        window->CheckAutoStyleChange();
}

void HeroInfoWindow_Skill::InitTalentList() {
    _talentTree->_allTalentList = GameDB::Instance()->GetActorClassTalents(_actorData->actorClass());
}

void HeroInfoWindow_Skill::InitTalentTab() {
    for (const GDE_SkillTalentType style : {Basic, Spec1, Spec2, Spec3}) {
        const auto rows = GameDB::Instance()->GetActorClassTalentsByType(_actorData->actorClass(), style);
        _talentTree->InitList(_actorData, style, rows ? *rows : DataRows<GDS_Actor_Talent>());
    }
}

void HeroInfoWindow_Skill::SetTalentTree() { _talentTree->Init(_curSelectTalentType); }

void HeroInfoWindow_Skill::_UpdateTalentData() {
    HeroInfoWindow_Tab::ShowActiveStyle(*_actorData, talentImage, talentTypeText, talentLevelText);
    SetTalentPoint();
    SetTalentStyleBtn();
}

void HeroInfoWindow_Skill::SetTalentPoint() {
    const auto books = MaterialItemMgr::Instance()->GetMaterialItemByType(GDE_ItemMaterialType::TalentPoint);
    Helper_UI::Write(talentPointText, std::to_string(_actorData->talent_point()));
    Helper_UI::Write(skillBookCountText, std::to_string(books ? books->_count : 0));
}

void HeroInfoWindow_Skill::SetTalentStyleBtn() {
    UpdateTalentTab();
    if (spriteList)
        Helper_UI::SetSprite(classBG,
                             spriteList->GetStyle_Material(_actorData->actorClass(), _curSelectTalentType));
}

void HeroInfoWindow_Skill::UpdateTalentTab() {
    for (int32_t number = ToInt(Basic); const Ref<HeroInfoWindow_Tab>& tab : _talentTabList) {
        const auto style = static_cast<GDE_SkillTalentType>(number++);
        tab->Show(*_actorData, style, true, style == _curSelectTalentType);
        Helper_UI::SetActive(tab, true);
    }
}

void HeroInfoWindow_Skill::SetResetButton(GDE_SkillTalentType type, int32_t level) {
    Helper_UI::SetActive(skillResetButton, type != Basic && level != 0);
}

void HeroInfoWindow_Skill::RefreshLearnSlot() { _talentTree->RefreshSlotList(); }

void HeroInfoWindow_Skill::OnChangedTalentPoint(Shared<ActorData>, int32_t, int32_t) {
    if (!_actorData) return;
    SetTalentPoint();
    if (_talentPopUp) _talentPopUp->LearnRefresh();
    RefreshLearnSlot();
}

void HeroInfoWindow_Skill::SetAlpha(const Ref<Image>& image, bool active) {
    constexpr Color alphaOne{1, 1, 1, 1}, alphaHalf{1, 1, 1, 0.5f};
    if (image) image->SetColor(active ? alphaOne : alphaHalf);
}

void HeroInfoWindow_Skill::isLearnSkill(const Ref<HeroInfoWindow_SkillSlot>& slot,
                                        const DataRef<ProgramSkillScript>& skill) const {
    if (!_actorData || !skill) return;
    if (std::ranges::any_of(_actorData->actor_talent_list(),
                            [&](const auto& talent) { return talent->_script->SkillID == skill->ID; }))
        slot->UpdateSkillLearn(false);
    if (std::ranges::count(_actorData->skill_deck_array(), skill) > 0) slot->CheckSelectSkill(false);
}

// ---- Tabs and scrolling ----

void HeroInfoWindow_Skill::OnChangeTalentType(int32_t typeId) {
    if (!_actorData) return;
    const auto style = static_cast<GDE_SkillTalentType>(typeId);
    if (_actorData->IsUnlockTalent(style))
        curTalentTypeInt(typeId);
    else
        ExplainLockedStyle(style);
}

void HeroInfoWindow_Skill::ExplainLockedStyle(GDE_SkillTalentType style) const {
    std::string text = Localized("ui_skill_msg_style_locked");
    if (const auto row = GameDB::Instance()->FindTalentUnLock(_actorData->actorID(), style))
        text += "\n\n" + Localized(style == Spec1 ? "ui_skill_talent_unlock_spec1" : "ui_skill_talent_unlock",
                                   {_actorData->GetTalnentypeName(row->ReqTalentType),
                                    std::to_string(row->ReqTalentLevel)});
    MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized("ui_common_notice"), text);
}

void HeroInfoWindow_Skill::curTalentTypeInt(int32_t type) {
    _curSelectTalentType = static_cast<GDE_SkillTalentType>(type);
    SetTalentTree();
    SetResetButton(_curSelectTalentType, _actorData->GetTalentLevel(_curSelectTalentType));
    _UpdateTalentData();
    if (!_actorData->IsUnlockTalent(_curSelectTalentType)) Tell("ui_skill_msg_style_locked");
}

Vector2* HeroInfoWindow_Skill::ScrollPositionOf(GDE_ActorClassType heroClass, GDE_SkillTalentType style) {
    const auto pick = [style](Vector2& first, Vector2& second, Vector2& third) {
        return style == Spec1 ? &first : style == Spec2 ? &second : style == Spec3 ? &third : nullptr;
    };
    switch (heroClass) {
        case GDE_ActorClassType::Warrior: return pick(markSpec1, markSpec2, markSpec3);
        case GDE_ActorClassType::Cleric: return pick(lionSpec1, lionSpec2, lionSpec3);
        case GDE_ActorClassType::Ranger: return pick(scarletSpec1, scarletSpec2, scarletSpec3);
        default: return nullptr;
    }
}

Vector2 HeroInfoWindow_Skill::GetScrollPosition(GDE_ActorClassType heroClass, GDE_SkillTalentType style) {
    const Vector2* const position = ScrollPositionOf(heroClass, style);
    return position != nullptr ? *position : Vector2{};
}

void HeroInfoWindow_Skill::SetScrollPosition(GDE_ActorClassType heroClass, GDE_SkillTalentType style) {
    Vector2* const position = ScrollPositionOf(heroClass, style);
    if (position != nullptr && _treeScroll) *position = _treeScroll->GetContent()->GetAnchoredPosition();
}

void HeroInfoWindow_Skill::ScrollTree(Vector2 position) {
    if (_treeScroll) _treeScroll->GetContent()->SetAnchoredPosition(position);
}

// ---- Learning ----

int32_t HeroInfoWindow_Skill::HeroIndex() const { return IndexOf(_actorData->actorSerialID()); }

void HeroInfoWindow_Skill::OnClickSlot(Ref<HeroInfoWindow_SkillSlot> slot) {
    if (!_actorData) return;
    if (slot->_skillSlotType == SlotType::LearnSkill) {
        Helper_UI::SetActive(_talentPopUp->unLockObj, true);
        _talentPopUp->OpenPopUp(slot->skillslot, PopUpType::TalentLearn, {}, slot, _actorData);
    } else if (slot->_skillSlotType == SlotType::skillInfo &&
               !_actorData->IsUnlockTalent(_curSelectTalentType)) {
        Tell("ui_skill_msg_style_locked");
    }
}

void HeroInfoWindow_Skill::LearnTalent(Shared<ActorTalentData> talent) {
    if (!talent || !_actorData) return;
    if (!_actorData->IsUnlockTalent(_curSelectTalentType)) return Tell("ui_skill_msg_style_locked");
    const int32_t nextLevel = _actorData->GetTalentLevel(_curSelectTalentType) + 1;
    if (_actorData->talent_point() <
        HeroInfoWindow_SkillSlot::GetReqSkillPoint(_curSelectTalentType, nextLevel))
        return Tell("ui_msg_lack_skill_point");
    if (talent->_level < talent->_script->MaxTalentLevel)
        LearnSkillPacket(talent->_script->ID, talent->_script->SkillTalentType);
    else
        MessageBoxMgr::Instance()->ShowPopup_SystemMsg("already maxLevel : " +
                                                       std::to_string(talent->_level));
}

// The hero's window waits for the replies: its deck must follow even when this one is closed meanwhile.
Component& HeroInfoWindow_Skill::Waiter() {
    if (curActorInfo && curActorInfo->IsActiveAndEnabled()) return *curActorInfo;
    return *this;
}

void HeroInfoWindow_Skill::LearnSkillPacket(int32_t id, GDE_SkillTalentType type) {
    if (RefuseWhileWaiting()) return;
    AwaitReply(
        Waiter(), [&] { QWNetworkMgr::Instance()->SendHeroTalentLearn(HeroIndex(), id, ToInt(type)); },
        Bind<&HeroInfoWindow_Skill::RecvPacket>(this));
}

// The hero's window refreshes this one too, which would leave the tree that the player is working on.
void HeroInfoWindow_Skill::RecvPacket(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    const GDE_SkillTalentType viewed = _curSelectTalentType;
    SetScrollPosition(_actorData->actorClass(), viewed);
    if (curActorInfo) curActorInfo->Refresh();
    if (!IsActiveAndEnabled()) return;
    curTalentTypeInt(ToInt(viewed));
    RefreshLearnSlot();
    _talentPopUp->CloseUI();
    ScrollTree(GetScrollPosition(_actorData->actorClass(), viewed));
}

// ---- Resetting ----

void HeroInfoWindow_Skill::OpenReSetSkill() {
    if (_curSelectTalentType == Basic)
        return MessageBoxMgr::Instance()->ShowPopup_SystemMsg("Can't Reset this style");
    if (!_skillReset) return;
    _talentPopUp->OpenPopUp(PopUpType::SkillReset);
    _skillReset->InitResetWindow(_actorData->actorName(), _actorData->actorClass(), _curSelectTalentType,
                                 _actorData->GetTalentLevel(_curSelectTalentType) + 1, this);
}

void HeroInfoWindow_Skill::ResetTalent() {
    if (!_skillReset->Confirm()) return ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gem);
    if (RefuseWhileWaiting()) return;
    AwaitReply(
        Waiter(),
        [&] { QWNetworkMgr::Instance()->SendHeroTalentReset(HeroIndex(), ToInt(_curSelectTalentType)); },
        Bind<&HeroInfoWindow_Skill::RecvPacketReset>(this));
}

// The style that was reset is now the one he follows.
void HeroInfoWindow_Skill::RecvPacketReset(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    Init(_actorData);
    if (curActorInfo) curActorInfo->Refresh();
    _talentPopUp->CloseUI();
}

// ---- Books ----

void HeroInfoWindow_Skill::OnUseSkillBook() {
    MaterialItemMgr::Instance()->SetUseCount(1);
    OnUseCurrentSkillBook();
}

void HeroInfoWindow_Skill::OnUseCurrentSkillBook() {
    if (!_actorData) return;
    MaterialItemMgr::Instance()->UseMaterialitem(GDE_ItemMaterialType::TalentPoint, HeroIndex(),
                                                 _actorData->actorLocalizedName());
}
