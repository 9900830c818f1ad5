/*
 * Shows one skill or talent and works out whether its hero can learn it. Init stores the data,
 * takes over the icon widgets, fills the texts and prices, and ends in Refresh, which derives the
 * state from the owner's learned talents. The connecting lines and the marks of a choice slot read
 * that state, so they have to be updated after Refresh. The rules compare link ids, levels and
 * points of the owner with the talent tables. Nothing is learned here: a press raises an event
 * with the talent, and the number of books to use is left with MaterialItemMgr.
 */
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"

#include <algorithm>

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow_Line.h"
#include "screens/heroes/info/HeroInfoWindow_TalentSkillSlot.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/GrayUI.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(HeroInfoWindow_SkillSlot, Component,
                   FIELDS(TreeIndex, skillImg, skillName, skillCostInfoObj, upgradeSkillNum, _talentSkillSlot,
                          _linkLine, _grayUI, tooltip, romeNumber, selectImage, skillNameBg, skillState,
                          swapSkillSprite, selectSkillSprite, lockSkillSprite, TitleText, skillTypeText,
                          skillCost, skillCoolTime, skillUnlock, masterSkillUnlockDesc, skillDescText,
                          skillDescText_2, skillLevel, CanLearnObj, buttonObj, bonusAbility, needSkillPoint,
                          haveSkillPoint, notEnoughtSkillPoint, buttonStr, LearnButton, _learnBtnGray,
                          _useItemBtnGray),
                   OPERATIONS(OnProcessingSlotEvent, OnLearnTalent, OnGotoGym))

static Ref<Sprite> SkillIcon(const std::string& name) {
    return IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Skill, name);
}

// The order matters. InitIconPart swaps in widgets that the later steps write to, and a talent
// slot needs _talentType before SetLearnSkillInfo prices the next level and ShowDescriptions tests
// the master rule. SetSkillSlot leaves the slot gray, so Refresh comes last to lift that where the
// state allows it. An empty script gives skillid 0 and the type Auto.
void HeroInfoWindow_SkillSlot::Init(int32_t skillslotNum, const DataRef<ProgramSkillScript>& script,
                                    SlotType slotType, const Shared<ActorTalentData>& actorTalent, bool,
                                    const Shared<ActorData>& owner, const Shared<ActorSkillData>& skilldata) {
    GetObject()->SetActive(true);
    _owner = owner;
    _skilldata = skilldata;
    _actorTalent = actorTalent;
    _skillSlotType = slotType;
    _skillscript = script;
    skillslot = skillslotNum;
    skillid = script ? script->ID : 0;
    _skilltype = script ? script->SkillType : GDE_SkillType::Auto;
    if (_talentSkillSlot) InitIconPart();

    if (slotType == SlotType::skillInfo && skillDescText) {
        // An ultimate leaves room for the button that changes it.
        if (_skilltype == GDE_SkillType::Active) skillDescText->GetRect().SetWidth(680);
        if (_skilltype == GDE_SkillType::Ultimate) skillDescText->GetRect().SetWidth(550);
    } else if (slotType == SlotType::LearnSkill && actorTalent) {
        _talentType = actorTalent->_script->SkillTalentType;
        SetTalentLevel();
        SetLinkID();
        SetLearnSkillInfo();
        _InitLineData();
    } else if (slotType == SlotType::SelectSkill) {
        skillLevel = nullptr;
    }
    SetSkillSlot();
    Refresh();
}

void HeroInfoWindow_SkillSlot::InitIconPart() {
    if (_actorTalent) {
        talentid = _actorTalent->_script->ID;
        bonusType = _actorTalent->_script->BonusAbilityType;
    }
    // At level 0 the description is built for level 1, so the player reads what the first point
    // would bring; level 3 stays 3. This replaces the skill data handed to Init.
    if (IsMaster() && _skillscript) _skilldata = MasterSkillAt(std::max(_actorTalent->_level, 1));
    _talentSkillSlot->Init(skillid, _skilltype, IsMaster(), isEnoughPoint(), bonusType);
    // From here on the icon, level text and gray effect are those of the talent slot, so
    // SetSkillSlot, SetTalentLevel and SetGray work on its widgets.
    skillImg = _talentSkillSlot->GetCurSkillIcon();
    skillLevel = _talentSkillSlot->GetTextLevel();
    _grayUI = _talentSkillSlot->GetComponent<GrayUI>();
}

// A master talent's levels go into a skill that upgrades the first.
Shared<ActorSkillData> HeroInfoWindow_SkillSlot::MasterSkillAt(int32_t level) const {
    const Shared<ActorSkillData> skill = MakeShared<ActorSkillData>(_skillscript, 1);
    // Without a skill row for MasterTalentUpID the result is the base skill alone, at level 1
    // whatever level was asked for.
    if (const auto upgrade = GameDB::Instance()->FindProgramSkill(_actorTalent->_script->MasterTalentUpID))
        skill->AddUpgradeSkill(MakeShared<ActorSkillData>(upgrade, level));
    return skill;
}

void HeroInfoWindow_SkillSlot::Release() {
    Helper_UI::SetSprite(skillImg, SkillIcon("sk_none"));
    Helper_UI::SetKey(skillName, "");
    Helper_UI::SetKey(skillTypeText, "");
    // CheckSelectSkill looks for this script in the owner's deck, so an emptied slot no longer
    // counts as placed there.
    _skillscript = nullptr;
}

void HeroInfoWindow_SkillSlot::Refresh() {
    state = SlotState::None;
    Helper_UI::SetActive(skillUnlock, false);
    // A choice slot ends up as Learned or None here, since it offers nothing to learn. A talent
    // slot without an owner matches no branch and keeps None and the gray set by SetSkillSlot.
    if (IsChoice()) {
        UpdateSlotStatus(false, false, false);
        if (IsLearnedSkill()) state = SlotState::Learned;
        SetGray(state == SlotState::None);
        if (state == SlotState::None && skillState) skillState->SetSprite(lockSkillSprite);
    } else if (_skillSlotType == SlotType::skillInfo) {
        UpdateSlotStatus(false, false, false);
        SetGray(false);
    } else if (_owner) {
        RefreshTalent();
    }
}

void HeroInfoWindow_SkillSlot::RefreshTalent() {
    UpdateSlotStatus(true, false, false);
    if (_skilltype == GDE_SkillType::Attack) return;

    const Shared<ActorTalentData> learned = _owner->GetTalentData(talentid);
    if (learned) {
        // The owner's entry carries the current level, so it replaces the talent given to Init
        // before SetTalentLevel writes the figure.
        _actorTalent = learned;
        state = SlotState::Learned;
        UpdateSlotStatus(false, false, false);
        SetGray(false);
        SetTalentLevel();
    }
    // CanLearn may replace the Learned state set above, as long as the talent is below its maximum
    // and its rule still holds. A master at level 2 of 5 becomes CanLearn, but keeps its colour
    // and uses the separate flag for a rising master; at 5 of 5 it stays Learned.
    if ((!learned || learned->_level < learned->_script->MaxTalentLevel) && CanBeLearned()) {
        state = SlotState::CanLearn;
        const bool isRisingMaster = IsMaster() && learned;
        UpdateSlotStatus(false, !isRisingMaster, isRisingMaster);
        SetGray(!isRisingMaster);
    }

    Helper_UI::SetKey(TitleText, state == SlotState::CanLearn ? "ui_skill_get" : "ui_skill_info");
    // Masters are left out because ShowDescriptions gives them a hint of their own in
    // masterSkillUnlockDesc.
    if (state == SlotState::None && _actorTalent && !IsMaster()) {
        Helper_UI::SetActive(skillUnlock, true);
        Helper_UI::SetKey(skillUnlock, "ui_skill_link_open");
    }
}

// ---- Rules ----

bool HeroInfoWindow_SkillSlot::IsChoice() const {
    return _skillSlotType == SlotType::SelectSkill || _skillSlotType == SlotType::Active ||
           _skillSlotType == SlotType::Ultimate;
}

bool HeroInfoWindow_SkillSlot::IsMaster() const {
    return _actorTalent && _actorTalent->_script->IsMasterTalent;
}

bool HeroInfoWindow_SkillSlot::CanBeLearned() const {
    // A root talent needs no learned neighbour; for other plain talents a single learned one that
    // links here is enough. The search reads _owner without a check, so Refresh tests it before
    // calling RefreshTalent.
    if (IsMaster()) return IsAbleLearnMaster();
    return (_actorTalent && _actorTalent->_script->IsRootSkill) ||
           std::ranges::any_of(_owner->actor_talent_list(),
                               [this](const auto& learned) { return isAbleLearnSkill(learned); });
}

bool HeroInfoWindow_SkillSlot::IsLearnedSkill() const {
    return _owner && std::ranges::any_of(_owner->actor_talent_list(), [this](const auto& learned) {
               return learned->_script->SkillID == skillid;
           });
}

bool HeroInfoWindow_SkillSlot::isAbleLearnSkill(const Shared<ActorTalentData>& data) const {
    // Links are followed from the learned talent to this one, not back: if learned talent 10 has
    // LinkTalentID2 = 12, it opens slot 12, whatever links 12 itself has. An id of 0 is refused,
    // as it would match any link field holding 0.
    if (!_owner || !_actorTalent || talentid == 0 || !_owner->IsUnlockTalent(_talentType)) return false;
    const GDS_Actor_Talent& row = *data->_script;
    return talentid == row.LinkTalentID1 || talentid == row.LinkTalentID2 || talentid == row.LinkTalentID3 ||
           talentid == row.LinkTalentID4;
}

bool HeroInfoWindow_SkillSlot::IsAbleLearnMaster() const {
    if (!_owner || !IsMaster()) return false;
    const auto rows = GameDB::Instance()->GetActorClassTalentsByType(_owner->actorClass(), _talentType);
    // Each plain talent of the class and style must have reached level 1; four learned out of five
    // is not enough. Master rows are passed over, since an unlearned master would otherwise block
    // itself. A missing table list gives false.
    return rows && std::ranges::all_of(*rows, [this](const DataRef<GDS_Actor_Talent>& row) {
               const Shared<ActorTalentData> learned = _owner->GetTalentData(row->ID);
               return row->IsMasterTalent || (learned && learned->_level >= 1);
           });
}

bool HeroInfoWindow_SkillSlot::isEnoughPoint() const {
    // Without a talent or an owner there is no price to compare, and the slot counts as having
    // enough. The test also shields NextLevelCost, which reads _owner unchecked.
    if (!_actorTalent || !_owner) return true;
    return _owner->talent_point() >= NextLevelCost(_actorTalent->_script->SkillTalentType);
}

int32_t HeroInfoWindow_SkillSlot::NextLevelCost(GDE_SkillTalentType style) const {
    // The price follows the level of the whole style, not of this talent: with the style at level
    // 3, the row for level 4 sets the cost of whichever talent is taken next.
    return GetReqSkillPoint(style, _owner->GetTalentLevel(style) + 1);
}

int32_t HeroInfoWindow_SkillSlot::GetReqSkillPoint(GDE_SkillTalentType style, int32_t talentLv) {
    const DataRef<GDS_Actor_Talent_Point> row = GameDB::Instance()->GetActorTalentPoint(style, talentLv);
    // A level without a row costs 0, so it adds nothing to the refund that
    // HeroInfoWindow_SkillReset sums with this method.
    return row ? row->ReqTalentPoint : 0;
}

bool HeroInfoWindow_SkillSlot::HasCostInfo() const {
    return _skillscript && (_skilltype == GDE_SkillType::Active || _skilltype == GDE_SkillType::Ultimate ||
                            _skillscript->Cooltime != 0);
}

// ---- Looks ----

void HeroInfoWindow_SkillSlot::SetSkillSlot() {
    // A talent without a skill raises an ability and shows that ability's icon; with neither skill
    // nor talent the empty icon is used.
    if (skillImg)
        Helper_UI::SetSprite(
            skillImg, _skillscript   ? SkillIcon(_skillscript->IconPath)
                      : _actorTalent ? Helper_UI::GetAbilityIcon(_actorTalent->_script->BonusAbilityType)
                                     : SkillIcon("sk_none"));
    if (tooltip) tooltip->SetData(skillid);
    ShowName();
    ShowDescriptions();
    Helper_UI::SetKey(skillTypeText, _skillscript ? EnumText(_skillscript->UISkillType) : "ui_attribute");
    ShowCosts();
    SetGray(true);
}

void HeroInfoWindow_SkillSlot::ShowName() {
    Helper_UI::SetKey(skillName, _skillscript ? _skillscript->InName : "");
    const Ref<Text> name = LocalizeString::TextOf(skillName);
    if (!skillNameBg || !name) return;
    skillNameBg->SetEnabled(static_cast<bool>(_skillscript));
    // Measured after SetKey, so that it fits the new name. Background and label share the height:
    // a preferred 32 gives 42 for both.
    const float height = name->GetPreferredHeight() + 10;
    skillNameBg->GetRect().SetHeight(height);
    name->GetRect().SetHeight(height);
}

void HeroInfoWindow_SkillSlot::ShowDescriptions() {
    // The most specific source wins: skill data described for the owner, then the bare script,
    // then the ability bonus of a talent without a skill. A bonus of 15 is appended to the
    // ability's name as a green +15. With none of them the text is cleared, so a reused slot keeps
    // no old description.
    if (skillDescText)
        skillDescText->SetText(_skilldata     ? ActorSkillData::GetHasSkillDesc(_owner, _skilldata)
                               : _skillscript ? ActorSkillData::GetSkillDesc(_skillscript)
                               : _actorTalent
                                   ? FormatText("{0} <color=#86E57F>+{1}</color>",
                                                Localized(EnumText(_actorTalent->_script->BonusAbilityType)),
                                                _actorTalent->_script->BonusAbility)
                                   : std::string());

    // At level 2 of 5 this second text describes level 3. Level 0 is left out because InitIconPart
    // already describes level 1 in the first text, and at the maximum there is no next level.
    const bool canRise = IsMaster() && _skillscript && _actorTalent->_level > 0 &&
                         _actorTalent->_level < _actorTalent->_script->MaxTalentLevel;
    Helper_UI::SetActive(skillDescText_2, canRise);
    if (canRise && skillDescText_2)
        skillDescText_2->SetText(
            ActorSkillData::GetHasUpgradeSkillDesc(_owner, MasterSkillAt(_actorTalent->_level + 1)));

    const bool isClosedMaster = _owner && IsMaster() && !IsAbleLearnMaster();
    Helper_UI::SetActive(masterSkillUnlockDesc, isClosedMaster);
    if (isClosedMaster)
        Helper_UI::SetKey(masterSkillUnlockDesc, "ui_skill_master_open",
                          {_owner->GetTalnentypeName(_talentType)});
}

void HeroInfoWindow_SkillSlot::ShowCosts() {
    const auto heroClass = _owner ? GameDB::Instance()->GetActorClassDefine(_owner->actorClass()) : nullptr;
    // Stays 0 when the class row is missing, so the text below reads heroClass only when it was
    // found.
    const int32_t cost = _skillscript && heroClass ? _skillscript->EnergyCost : 0;
    if (skillCost)
        Helper_UI::Write(skillCost, cost == 0 ? std::string()
                                              : Localized(EnumText(heroClass->SkillResourceType)) + " : " +
                                                    std::to_string(cost));

    Helper_UI::SetActive(skillCoolTime, HasCostInfo());
    if (!HasCostInfo()) return;
    // Active and Ultimate skills pass HasCostInfo even with no cool-down, hence a separate text
    // for zero.
    if (_skillscript->Cooltime == 0) return Helper_UI::SetKey(skillCoolTime, "ui_skill_info_cooltime_0");
    Helper_UI::SetKey(skillCoolTime, "ui_skill_info_cooltime", {FormatNumber(_skillscript->Cooltime, "G")});
}

void HeroInfoWindow_SkillSlot::SetLearnSkillInfo() {
    if (!_owner) return;
    Helper_UI::SetActive(bonusAbility, false);
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    const Shared<MaterialItem> stack = materials->GetMaterialItemByType(GDE_ItemMaterialType::TalentPoint);
    const int32_t books = stack ? stack->_count : 0;
    // Without a needSkillPoint label the need is taken as 0, and _usePoint keeps its earlier
    // value.
    const int32_t need = needSkillPoint ? NextLevelCost(_talentType) : 0;
    const int32_t have = _owner->talent_point();
    Helper_UI::Write(haveSkillPoint, std::to_string(have));
    if (needSkillPoint) {
        const bool isShort = have < need;
        Helper_UI::Write(needSkillPoint, std::to_string(need));
        Helper_UI::SetColor(needSkillPoint, isShort ? Color32{217, 83, 83, 255} : Color32{61, 201, 214, 255});
        Helper_UI::SetActive(notEnoughtSkillPoint, isShort);
        // Books are offered for the exact gap only if they can close it: need 5, have 2 and 4
        // books gives 3. With 2 books, or with no gap, the count falls back to 1.
        _usePoint = isShort && books >= need - have ? need - have : 1;
        materials->SetUseCount(_usePoint);
    }
    SetTalentButtonEvent(need, have, books);
}

void HeroInfoWindow_SkillSlot::SetTalentButtonEvent(int32_t needPoint, int32_t havePoint,
                                                    int32_t talentItemCount) {
    if (!LearnButton || !buttonStr) return;
    const auto learn = Bind<&HeroInfoWindow_SkillSlot::OnLearnTalent>(this);
    // Init may run again on the same slot, and a handler left from before would raise eventLearn
    // twice for one press. Clearing also drops bindings that others added to this button.
    LearnButton->clicked.bindings.clear();
    LearnButton->clicked.Remove(learn);
    LearnButton->clicked.Add(learn);
    Helper_UI::SetKey(buttonStr, "ui_skill_btn_get");
    if (_learnBtnGray) _learnBtnGray->SetGrayMaterial(havePoint < needPoint);
    if (_useItemBtnGray) _useItemBtnGray->SetGrayMaterial(talentItemCount == 0);
}

void HeroInfoWindow_SkillSlot::SetTalentLevel() {
    if (!_actorTalent) return;
    const int32_t highest = _actorTalent->_script->MaxTalentLevel;
    // The maximum is left out when it is 1: such a talent reads "1", while level 2 of 5 reads
    // "2/5".
    Helper_UI::Write(skillLevel, std::to_string(_actorTalent->_level) +
                                     (highest == 1 ? "" : "/" + std::to_string(highest)));
}

void HeroInfoWindow_SkillSlot::SetLinkID() {
    if (!_actorTalent) return;
    const GDS_Actor_Talent& row = *_actorTalent->_script;
    link_id1 = row.LinkTalentID1;
    link_id2 = row.LinkTalentID2;
    link_id3 = row.LinkTalentID3;
    link_id4 = row.LinkTalentID4;
}

void HeroInfoWindow_SkillSlot::SetRomeNumImage(int32_t idx) {
    if (romeNumber) Helper_UI::SetSprite(upgradeSkillNum, romeNumber->GetSprite(idx));
}

void HeroInfoWindow_SkillSlot::SetGray(bool isOn) {
    if (_grayUI) _grayUI->SetGrayMaterial(isOn);
}

void HeroInfoWindow_SkillSlot::SlotStateObj(bool value) {
    Helper_UI::SetActive(CanLearnObj, value);
    Helper_UI::SetActive(buttonObj, value);
}

void HeroInfoWindow_SkillSlot::SelectTalentType(bool value) { Helper_UI::SetEnabled(selectImage, value); }

void HeroInfoWindow_SkillSlot::UpdateSkillLearn(bool isNotLearn) {
    UpdateSlotStatus(isNotLearn, false, false);
    SetGray(isNotLearn);
}

void HeroInfoWindow_SkillSlot::UpdateSlotStatus(bool isLock, bool isUp, bool isMasterUp) {
    if (_talentSkillSlot) _talentSkillSlot->UpdateStatus(isLock, isUp, false, isEnoughPoint(), isMasterUp);
}

void HeroInfoWindow_SkillSlot::CheckSelectSkill(bool isSelect) {
    if (!IsChoice()) return;
    SelectTalentType(isSelect);
    if (!skillState) return;
    // Reads the state that Refresh left: an unselected slot gets the swap sprite if its skill is
    // learned, the lock otherwise.
    skillState->SetSprite(isSelect                   ? selectSkillSprite
                          : state != SlotState::None ? swapSkillSprite
                                                     : lockSkillSprite);
    // An unselected mark shows only while the skill is in the owner's deck. Without an owner there
    // is no deck to search, and the mark stays as it was.
    if (isSelect || _owner)
        skillState->SetEnabled(
            isSelect || (_skillscript && std::ranges::count(_owner->skill_deck_array(), _skillscript) > 0));
}

// ---- Lines ----

void HeroInfoWindow_SkillSlot::_InitLineData() {
    for (const Ref<HeroInfoWindow_Line>& line : _linkLine) line->AddID(this);
}

void HeroInfoWindow_SkillSlot::_RefreshLineData() {
    // _UpdateLineData leaves an Active line alone when the slot is learned, so without this reset
    // a highlight from an earlier pass would remain.
    for (const Ref<HeroInfoWindow_Line>& line : _linkLine) line->SetLine(TreeLine::Off);
}

void HeroInfoWindow_SkillSlot::_UpdateLineData() {
    for (const Ref<HeroInfoWindow_Line>& line : _linkLine) {
        // A line can be visited from both of its ends. If the learnable end has made it Active,
        // the learned end must not lower it to On, whichever slot comes first.
        if (state != SlotState::Learned)
            line->SetLine(state == SlotState::CanLearn && line->IsLearnedSlot(this) ? TreeLine::Active
                                                                                    : TreeLine::Off);
        else if (line->GetState() != TreeLine::Active)
            line->SetLine(TreeLine::On);
    }
}

// ---- Buttons ----

void HeroInfoWindow_SkillSlot::OnLearnTalent() {
    // The manager is shared, and SetLearnSkillInfo of another slot may have stored its own count
    // since. It is set again before the event, so listeners find the count of this slot.
    MaterialItemMgr::Instance()->SetUseCount(_usePoint);
    eventLearn.Raise(_actorTalent);
}

void HeroInfoWindow_SkillSlot::OnGotoGym() {
    if (ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::DailyDungeon))
        UIMgr::Instance()->iOpenWindow(WindowType::dailyDungeon, true);
    else
        Helper_Account::ShowContentsLockMsg(GDE_ContentsType::DailyDungeon);
}
