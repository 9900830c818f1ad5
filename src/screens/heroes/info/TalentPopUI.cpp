/*
 * Shows one kind of popup at a time on a shared veil. The OpenPopUp variants with further
 * arguments first call the plain one, which closes everything, notes the kind and turns the veil
 * on. After that they show the popup that fits, or leave the bare veil when their conditions fail.
 * The veil's own active flag is what isOpened reads, while curPopType keeps its last value after
 * closing.
 */
#include "screens/heroes/info/TalentPopUI.h"

#include "roster/heroes/ActorTalentData.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow_RuneInfo.h"
#include "screens/heroes/info/HeroInfoWindow_SkillReset.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(TalentPopUI, Component,
                   FIELDS(unLockObj, activeSkillPopUp, ultimateSkillPopUp, skillRuneinfoPopup,
                          skillResetPopup, learnSkillPopUp, noneLearnedPopup, learnBounusSkillPopUp,
                          noneLearnedBonusTypePopup, learnSkillSlot, noneLearnedSlot, learnBonusTypeSkillSlot,
                          noneLearnedBonusTypeSlot, _skillRuneInfo, _skillReset, _txtTitle),
                   OPERATIONS(CloseUI))

void TalentPopUI::OpenPopUp(PopUpType type) {
    // Has to come first: closing also turns this object off and sets the use count to 1, so a
    // count chosen earlier does not survive the opening.
    AllClosePopUp();
    curPopType = type;
    GetObject()->SetActive(true);
}

void TalentPopUI::OpenPopUp(int32_t, PopUpType type, const std::vector<Slot>& list, const Slot& learnSlot,
                            const Shared<ActorData>& owner) {
    OpenPopUp(type);
    if (type == PopUpType::TalentLearn && learnSlot && learnSlot->_actorTalent)
        OpenLearnPopUp(learnSlot, owner);
    if (type != PopUpType::UltimateSkill || list.empty()) return;
    ultimateSlot = list;
    Helper_UI::SetActive(ultimateSkillPopUp, true);
    Helper_UI::SetKey(_txtTitle, "ui_skillselect_ultimate");
}

// The caller has checked that the slot holds a talent. A master talent goes to the plain popup
// even if it is of the bonus type.
void TalentPopUI::OpenLearnPopUp(const Slot& learnSlot, const Shared<ActorData>& owner) {
    const Shared<ActorTalentData> talent = learnSlot->_actorTalent;
    const bool isBonus = !talent->_script->IsMasterTalent && talent->isBonusType();
    const Slot& offer = isBonus ? learnBonusTypeSkillSlot : learnSkillSlot;
    // Both slots are filled, since the offered slot's state, read after Init, decides which of the
    // two popups shows.
    for (const Slot& slot : {offer, isBonus ? noneLearnedBonusTypeSlot : noneLearnedSlot}) {
        slot->Init(0, learnSlot->_skillscript, SlotType::LearnSkill, talent, false, owner, nullptr);
        Helper_UI::SetActive(slot->skillCostInfoObj, slot->HasCostInfo());
    }
    const bool canLearn = offer->state == SlotState::CanLearn;
    Helper_UI::SetActive(isBonus ? learnBounusSkillPopUp : learnSkillPopUp, canLearn);
    Helper_UI::SetActive(isBonus ? noneLearnedBonusTypePopup : noneLearnedPopup, !canLearn);
    if (canLearn) offer->SlotStateObj(true);
    offer->SetGray(false);
}

void TalentPopUI::OpenPopUp(PopUpType type, const Shared<ActorData>& hero, int32_t skillId,
                            GDE_SkillType skillType, const std::vector<Slot>& list, int32_t slotNum,
                            bool isDefault) {
    OpenPopUp(type);
    if (type != PopUpType::SkillInfo || !hero || !_skillRuneInfo) return;
    Helper_UI::SetActive(skillRuneinfoPopup, true);
    _skillRuneInfo->init(hero, skillId, list, skillType, slotNum, isDefault);
    // Slot numbers count from 0 and the keys from 1: slotNum 0 gives "ui_skillselect_slot1". Other
    // skill types leave the title unchanged.
    if (skillType == GDE_SkillType::Active)
        Helper_UI::SetKey(_txtTitle, "ui_skillselect_slot" + std::to_string(slotNum + 1));
}

bool TalentPopUI::isOpened() const { return GetObject()->IsActiveSelf(); }

void TalentPopUI::LearnRefresh() {
    for (const Slot& slot : {learnSkillSlot, learnBonusTypeSkillSlot})
        if (slot) slot->SetLearnSkillInfo();
    // Last, so that the number of books to offer is that of the popup that shows.
    if (learnSkillSlot && Helper_UI::IsActive(learnSkillPopUp)) learnSkillSlot->SetLearnSkillInfo();
}

// The rune and reset popups are closed here through their own components; AllClosePopUp hides
// their objects as well.
void TalentPopUI::CloseUI() {
    for (const Ref<SceneObject>& popup : {activeSkillPopUp, ultimateSkillPopUp, learnSkillPopUp,
                                          learnBounusSkillPopUp, noneLearnedPopup, noneLearnedBonusTypePopup})
        Helper_UI::SetActive(popup, false);
    if (_skillRuneInfo) {
        _skillRuneInfo->CloseInfo();
        _skillRuneInfo->closeWindow();
    }
    if (_skillReset) _skillReset->closeResetWindow();
    GetObject()->SetActive(false);
    MaterialItemMgr::Instance()->SetUseCount(1);
}

void TalentPopUI::AllClosePopUp() {
    CloseUI();
    Helper_UI::SetActive(skillRuneinfoPopup, false);
    Helper_UI::SetActive(skillResetPopup, false);
}

void TalentPopUI::CloseSkillSelect() {
    // Comes before CloseUI, which closes the rune info and turns off this veil.
    if (_skillRuneInfo) _skillRuneInfo->CloseSkillChange();
    CloseUI();
}
