#pragma once

#include <vector>

#include "screens/heroes/info/HeroInfoWindow_Skill.h"

class HeroInfoWindow_RuneInfo;

// The veil on which the popups about skills and talents lie, one kind at a time. The hero's window has one for runes
// and the choice of the ultimate; the talents have one for learning and resetting. Each lacks the other's popups.
class TalentPopUI : public Component {
    DESCRIBED_COMPONENT
public:
    using PopUpType = HeroInfoWindow_Skill::PopUpType;
    using Slot = Ref<HeroInfoWindow_SkillSlot>;

    // The talent of a tree's slot, or the choice of an ultimate among `list`.
    void OpenPopUp(int32_t slotNum, PopUpType type, const std::vector<Slot>& list, const Slot& learnSlot,
                   const Shared<ActorData>& owner);
    // A skill of the deck with its runes.
    void OpenPopUp(PopUpType type, const Shared<ActorData>& hero, int32_t skillId, GDE_SkillType skillType,
                   const std::vector<Slot>& list, int32_t slotNum, bool isDefault);
    void OpenPopUp(PopUpType type);  // only the veil; the caller shows what lies on it
    bool isOpened() const;
    void LearnRefresh();  // the talent points have changed

    void CloseUI();
    void AllClosePopUp();
    void CloseSkillSelect();

    PopUpType curPopType = PopUpType::None;
    Ref<SceneObject> unLockObj;  // holds the four popups for talents

private:
    void OpenLearnPopUp(const Slot& learnSlot, const Shared<ActorData>& owner);

    Ref<SceneObject> activeSkillPopUp, ultimateSkillPopUp, skillRuneinfoPopup, skillResetPopup;
    Ref<SceneObject> learnSkillPopUp, noneLearnedPopup, learnBounusSkillPopUp, noneLearnedBonusTypePopup;
    Slot learnSkillSlot, noneLearnedSlot, learnBonusTypeSkillSlot, noneLearnedBonusTypeSlot;
    std::vector<Slot> ultimateSlot;
    Ref<HeroInfoWindow_RuneInfo> _skillRuneInfo;
    Ref<HeroInfoWindow_SkillReset> _skillReset;
    Ref<LocalizeString> _txtTitle;
};
