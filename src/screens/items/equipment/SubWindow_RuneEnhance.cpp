#include "screens/items/equipment/SubWindow_RuneEnhance.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/Time.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/ItemComparers.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/lists/ScrollContent_Slots.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/GrayUI.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(SubWindow_RuneEnhance, SubWindow,
                   FIELDS(_runeItemScroll, _emptyNote, _toggleGroup, _OnNoSelected, _OnSelected,
                          _OnWaitingResult, _OnSuccess, _OnFail, _OnNoCount, _btnUpgrade, _btnClose,
                          upgradeBtnGray, _curItemUI, _imgTargetSkill, _tooltip, _txtCurItemName,
                          _txtCurItemAbility, _txtAbilityLevel, _txtCurItemAbility_2, _txtCurItemTargetSkill,
                          _txtSuccessProbability, _txtEnhanceButton, _txtNoSelectButton, actorStyleObj,
                          actorStyleImg, actorStyleTxt, actorNameTxt),
                   OPERATIONS(OnClickUpgrade, OnClickCloseResult))

namespace {

using State = RuneEnhanceState;

constexpr float showingTime = 0.5f;
constexpr Color32 controller{39, 190, 85}, breaker{165, 60, 240}, burster{255, 100, 30}, atacker{255, 0, 0},
    defender{0, 120, 255};

int32_t TriesLeft() { return AccountMgr::Instance()->runeUpgradeCount(); }

int32_t ChanceOf(const Shared<RuneItem>& rune) {
    return rune->GetUpgradeProbability(AccountMgr::Instance()->_runeUpgradeMapLevel);
}

bool IsAtMax(const RuneItem& rune) { return rune._level >= rune._script->MaxLevel; }

}  // namespace

Routine SubWindow_RuneEnhance::OnProcess_Open() {
    ListenWhileOpen(RuneItemMgr::eventOnRuneUpgradeResult,
                    Bind<&SubWindow_RuneEnhance::OnRuneUpgradeResult>(this));
    ListenWhileOpen(ToggleGroupUI::eventClickToggle, Bind<&SubWindow_RuneEnhance::OnClickToggle>(this));
    Init();
    if (IsUpgradeZeroRate())
        Helper_MsgBox::LocalizeDefault(Bind<&SubWindow_RuneEnhance::closeRuneEnchant>(this),
                                       "ui_common_notice", "ui_rune_rate_error_all");
    co_await NextFrame();
}

Routine SubWindow_RuneEnhance::OnProcess_Close() { co_await NextFrame(); }

void SubWindow_RuneEnhance::OnEscapeProcess() {
    if (CanBeLeft()) CloseWindow();
}

void SubWindow_RuneEnhance::Init() {
    _runeitemDic.clear();
    _wasRefused = false;
    _runeItemScroll->eventItemUpdate = Bind<&SubWindow_RuneEnhance::OnRuneScrollUpdateItem>(this);
    if (_toggleGroup) _toggleGroup->SetToggleOnIndex(0);
    SetCurTab(RuneEnhanceTab::All, true);
    SetCurState(GetRuneItems(_curTab).empty() || TriesLeft() < 1 ? State::NoUpgradeCount : State::None,
                nullptr, true);
}

// ---- The list ----

void SubWindow_RuneEnhance::OnClickToggle(int32_t, int32_t cur_index, Ref<ToggleGroupUI> groupUI) {
    if (groupUI == _toggleGroup) SetCurTab(static_cast<RuneEnhanceTab>(cur_index), false);
}

void SubWindow_RuneEnhance::SetCurTab(RuneEnhanceTab tab, bool bForceUpdate) {
    if (tab == _curTab && !bForceUpdate) return;
    SelectItem(nullptr);
    _curTab = tab;
    UpdateRuneItemScroll();
}

std::vector<Shared<RuneItem>>& SubWindow_RuneEnhance::GetRuneItems(RuneEnhanceTab tab) {
    if (!_runeitemDic.contains(tab)) _runeitemDic[tab] = RuneItemMgr::Instance()->GetRuneItems(tab);
    return _runeitemDic[tab];
}

void SubWindow_RuneEnhance::UpdateRuneItemScroll() {
    std::vector<Rune>& runes = GetRuneItems(_curTab);
    std::ranges::stable_sort(runes, RuneItemComparer());
    _runeItemScroll->TryListUpdate(static_cast<int32_t>(runes.size()));
    Helper_UI::SetActive(_emptyNote, runes.empty());
}

void SubWindow_RuneEnhance::OnRuneScrollUpdateItem(int32_t item_index, Ref<UI_RuneItem> uiitem) {
    const std::vector<Rune>& runes = GetRuneItems(_curTab);
    const Rune rune =
        item_index >= 0 && item_index < std::ssize(runes) ? runes[static_cast<size_t>(item_index)] : nullptr;
    uiitem->SetItem(rune, true);
    uiitem->SelectMark(rune && rune == _curitem);
    uiitem->_btn->clicked.Clear();
    uiitem->_btn->clicked.Add(Bind<&SubWindow_RuneEnhance::SelectItem>(this, uiitem));
}

void SubWindow_RuneEnhance::SelectItem(Ref<UI_RuneItem> uiitem) {
    if (IsTrying()) return;
    _runeItemScroll->SetAllInstanceDeselect(false);
    if (TriesLeft() < 1) return SetCurState(State::NoUpgradeCount, nullptr, false);
    if (!uiitem) return SetCurState(State::None, nullptr, false);
    uiitem->SelectMark(true);
    SetCurState(State::Selected, uiitem->_data, false);
}

// ---- States ----

bool SubWindow_RuneEnhance::IsTrying() const {
    return _curState == State::WaitingResult || _curState == State::ShowingSuccess ||
           _curState == State::ShowingFail;
}

bool SubWindow_RuneEnhance::CanBeLeft() const {
    return !IsTrying() && (TriesLeft() < 1 || IsUpgradeZeroRate() || _wasRefused);
}

bool SubWindow_RuneEnhance::IsUpgradeZeroRate() {
    return std::ranges::none_of(RuneItemMgr::Instance()->GetRuneItems(RuneEnhanceTab::All), ChanceOf);
}

void SubWindow_RuneEnhance::SetCurState(State state, Rune data, bool bForce) {
    if (std::exchange(_curitem, data) == data && state == _curState && !bForce) return;
    _curState = state;
    if (state == State::ShowingSuccess || state == State::ShowingFail)
        _endShowingTime = Time::SinceStart() + showingTime;
    if (data || state == State::None || state == State::NoUpgradeCount) ShowState();
}

void SubWindow_RuneEnhance::ShowState() {
    using enum RuneEnhanceState;
    const State state = _curState;
    Helper_UI::SetActive(_OnNoCount, state == NoUpgradeCount);
    Helper_UI::SetActive(_OnNoSelected, state == None);
    Helper_UI::SetActive(_OnSelected, state != None && state != NoUpgradeCount);
    Helper_UI::SetActive(_OnWaitingResult, state == WaitingResult);
    Helper_UI::SetActive(_OnSuccess, state == ShowingSuccess || state == Success);
    Helper_UI::SetActive(_OnFail, state == ShowingFail || state == Fail);
    Helper_UI::SetActive(_btnUpgrade, state == Selected && TriesLeft() >= 1 && !IsAtMax(*_curitem));
    Helper_UI::SetActive(_btnClose, CanBeLeft());
    OnChangeUpgradeCount(TriesLeft());
    if (state == Selected || state == ShowingSuccess || state == ShowingFail) ShowRune();
}

void SubWindow_RuneEnhance::OnUpdate() {
    if (Time::SinceStart() < _endShowingTime) return;
    if (_curState == State::ShowingSuccess) SetCurState(State::Success, _curitem, true);
    if (_curState == State::ShowingFail) SetCurState(State::Fail, _curitem, false);
}

// ---- Trying ----

void SubWindow_RuneEnhance::OnClickUpgrade() {
    if (!_curitem) return Tell("ui_rune_upgrade_error");
    if (ChanceOf(_curitem) == 0) return Tell("ui_rune_rate_error");
    if (_curState == State::None || _curState == State::WaitingResult || QWNetworkMgr::IsClientMode()) return;
    if (RefuseWhileWaiting()) return;
    const auto send = [&] { QWNetworkMgr::Instance()->SendRuneUpgrade(_curitem->_serialID); };
    if (!AwaitReply(*this, send, Bind<&SubWindow_RuneEnhance::RecvPacket>(this))) return;
    _wasRefused = false;
    SetCurState(State::WaitingResult, _curitem, false);
    SoundMgr::Instance()->PlayUISound(UISoundType::Rune_Enchant_Process);
}

void SubWindow_RuneEnhance::OnRuneUpgradeResult(bool bSuccess, Rune item, int32_t) {
    SetCurState(bSuccess ? State::ShowingSuccess : State::ShowingFail, item, bSuccess);
}

void SubWindow_RuneEnhance::RecvPacket(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) UpdateRuneItemScroll();
    _wasRefused = _curState == State::WaitingResult;  // no result came
    if (_wasRefused) SetCurState(State::Selected, _curitem, false);
}

void SubWindow_RuneEnhance::OnClickCloseResult() {
    const bool hasTries = TriesLeft() >= 1;
    SetCurState(hasTries ? State::Selected : State::NoUpgradeCount, _curitem, false);
    if (hasTries && (!_curitem || IsAtMax(*_curitem))) SelectItem(nullptr);
}

void SubWindow_RuneEnhance::closeRuneEnchant(bool isok) {
    if (!isok) return;
    AwaitReply(
        *this, [] { QWNetworkMgr::Instance()->SendRuneUpgrade(0); },
        Bind<&SubWindow_RuneEnhance::RecvClosePacket>(this));
}

void SubWindow_RuneEnhance::RecvClosePacket(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) CloseWindow();
}

// ---- The picked rune ----

void SubWindow_RuneEnhance::ShowRune() {
    _curItemUI->SetItem(_curitem, false);
    Helper_UI::Write(_txtCurItemName,
                     Localized("ui_rune_level_name",
                               {std::to_string(_curitem->_level), Localized(_curitem->_script->InName)}));
    Helper_UI::SetKey(_txtAbilityLevel, IsAtMax(*_curitem) ? "ui_rune_upgrade_max" : "ui_rune_upgrade_next");
    Helper_UI::Write(_txtCurItemAbility, GetUpgradeDesc(_curitem));
    Helper_UI::Write(_txtCurItemAbility_2, GetUpgradeDesc2(_curitem));
    if (const DataRef<ProgramSkillScript> skill =
            GameDB::Instance()->FindSkill(_curitem->_script->EquipSkillID))
        ShowTargetSkill(*skill);
    if (upgradeBtnGray) upgradeBtnGray->SetGrayMaterial(ChanceOf(_curitem) == 0);
    OnChangeUpgradeProbability(ChanceOf(_curitem));
}

void SubWindow_RuneEnhance::ShowTargetSkill(const ProgramSkillScript& skill) {
    Helper_UI::Write(_txtCurItemTargetSkill, Localized("ui_rune_upgrade_skill", {Localized(skill.InName)}));
    Helper_UI::Load_UIAssetIcon(_imgTargetSkill, skill.IconPath);
    if (_tooltip) _tooltip->SetData(skill.ID);
    const std::string hero = GetActorName(skill.ActorClassType);
    Helper_UI::SetKey(actorNameTxt, hero);
    Helper_UI::SetActive(actorStyleObj, skill.SkillType != GDE_SkillType::Ultimate);
    if (skill.SkillType == GDE_SkillType::Ultimate) return;
    const GDE_SkillTalentType style = GameDB::Instance()->FindSkillTalentType(skill.ID);
    if (actorStyleImg) actorStyleImg->SetClassImage(skill.ActorClassType, style, true);
    Helper_UI::SetKey(actorStyleTxt, hero + "_" + EnumText(style));
    Helper_UI::SetColor(actorStyleTxt, GetStyle_Color(skill.ActorClassType, style));
}

std::string SubWindow_RuneEnhance::GetUpgradeDesc(const Rune& rune) {
    if (!rune || !rune->_script) return "";
    const Shared<GameDB> db = GameDB::Instance();
    const int32_t level = std::min(rune->_level + 1, rune->_script->MaxLevel);
    const auto effect = MakeShared<ActorSkillData>(db->FindSkill(rune->_script->PassiveSkillID), 1);
    effect->AddUpgradeSkill(MakeShared<ActorSkillData>(db->FindSkill(rune->_script->UpgradeSkillID), level));
    return ActorSkillData::GetSkillDesc(effect, true);
}

std::string SubWindow_RuneEnhance::GetUpgradeDesc2(const Rune& rune) {
    if (!rune || !rune->_script) return "";
    return ActorSkillData::GetUpgradeSkillDesc(GameDB::Instance()->FindSkill(rune->_script->PassiveSkillID));
}

std::string SubWindow_RuneEnhance::GetActorName(GDE_ActorClassType classType) {
    switch (classType) {
        case GDE_ActorClassType::Warrior: return "act_mark";
        case GDE_ActorClassType::Cleric: return "act_lion";
        case GDE_ActorClassType::Ranger: return "act_scarlet";
        default: return "";
    }
}

Color32 SubWindow_RuneEnhance::GetStyle_Color(GDE_ActorClassType classType, GDE_SkillTalentType style) {
    constexpr Color32 colors[3][3] = {
        {breaker, atacker, defender}, {defender, controller, atacker}, {atacker, breaker, burster}};
    const int32_t row = ToInt(classType) - ToInt(GDE_ActorClassType::Warrior);
    const int32_t column = ToInt(style) - ToInt(GDE_SkillTalentType::Spec1);
    return row >= 0 && row < 3 && column >= 0 && column < 3 ? colors[row][column] : Color32{255, 255, 255};
}

std::string SubWindow_RuneEnhance::GetRateColor(int32_t rate) {
    if (rate < 0 || rate > 100) return "";
    return rate == 0 ? "#D70005" : rate <= 30 ? "#FF9600" : rate <= 60 ? "#E1FF00" : "#6CFF00";
}

void SubWindow_RuneEnhance::OnChangeUpgradeProbability(int32_t rate) {
    Helper_UI::Write(_txtSuccessProbability,
                     FormatText("{0}<color={1}> {2}%</color>", Localized("ui_rune_upgrade_percentage"),
                                GetRateColor(rate), rate));
}

void SubWindow_RuneEnhance::OnChangeUpgradeCount(int32_t count) {
    for (const Ref<Text>& label : {_txtEnhanceButton, _txtNoSelectButton})
        Helper_UI::Write(label, Localized("ui_btn_upgrade", {std::to_string(count)}));
}
