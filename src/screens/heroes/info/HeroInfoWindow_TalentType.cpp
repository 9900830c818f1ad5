/*
 * Keeps a list of trees for each of three hero classes and shows the tree of one style. InitList
 * stores the hero, his class and the rows, hides the trees and fills one; Init then swaps which
 * tree is visible, and RefreshSlotList renews the slots of the whole class. InitList has to come
 * first, because the class it stores decides which list the other methods use.
 */
#include "screens/heroes/info/HeroInfoWindow_TalentType.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "roster/heroes/ActorData.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/info/HeroInfoWindow_TalentTree.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(HeroInfoWindow_TalentType, Component,
                   FIELDS(allTreeList, markTalentList, lionTalentList, scaletTalentList))

static int32_t IndexOf(GDE_SkillTalentType style) { return ToInt(style) - ToInt(GDE_SkillTalentType::Basic); }

void HeroInfoWindow_TalentType::InitList(const Shared<ActorData>& hero, GDE_SkillTalentType style,
                                         const DataRows<GDS_Actor_Talent>& rows) {
    _actor_Talent = rows;
    // A null hero means the one from the call before, so the first call must bring a hero: the
    // next line reads him unchecked.
    if (hero) _actorData = hero;
    _classType = _actorData->actorClass();
    for (const Ref<HeroInfoWindow_TalentTree>& tree : allTreeList) Helper_UI::SetActive(tree, false);
    // The null background leaves the picture of the tree as it is.
    if (const auto tree = TreeAt(IndexOf(style))) tree->InitTalentTree(_actorData, style, rows, nullptr);
}

void HeroInfoWindow_TalentType::Init(GDE_SkillTalentType style) {
    // Hides the old tree while _talentType still names it; after the assignment it could no longer
    // be found.
    SelectActiveType(false);
    _talentType = style;
    SelectActiveType(true);
}

void HeroInfoWindow_TalentType::SelectActiveType(bool show) { ActiveTalentList(show, IndexOf(_talentType)); }

void HeroInfoWindow_TalentType::ActiveTalentList(bool show, int32_t index) {
    Helper_UI::SetActive(TreeAt(index), show);
}

void HeroInfoWindow_TalentType::RefreshSlotList() {
    for (const Ref<HeroInfoWindow_TalentTree>& tree : TreesOfClass()) RefreshSlot(tree->_talentSlot);
}

void HeroInfoWindow_TalentType::RefreshSlot(const std::vector<Ref<HeroInfoWindow_SkillSlot>>& slots) {
    for (const Ref<HeroInfoWindow_SkillSlot>& slot : slots) {
        slot->Refresh();
        slot->_RefreshLineData();
    }
    // Kept apart from the loop above, so that no line is updated from a slot that is yet to be
    // refreshed.
    for (const Ref<HeroInfoWindow_SkillSlot>& slot : slots) slot->_UpdateLineData();
}

// Looks up the skill of each stored row and stops at the first one that is in the hero's deck.
// Auto and Attack skills do not count, and without rows the answer is false.
bool HeroInfoWindow_TalentType::CheckSelectSkill() const {
    return std::ranges::any_of(_actor_Talent, [this](const DataRef<GDS_Actor_Talent>& row) {
        const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(row->SkillID);
        return skill && skill->SkillType != GDE_SkillType::Auto &&
               skill->SkillType != GDE_SkillType::Attack &&
               std::ranges::count(_actorData->skill_deck_array(), skill) > 0;
    });
}

HeroInfoWindow_TalentType::Trees HeroInfoWindow_TalentType::TreesOfClass() const {
    switch (_classType) {
        case GDE_ActorClassType::Warrior: return markTalentList;
        case GDE_ActorClassType::Cleric: return lionTalentList;
        case GDE_ActorClassType::Ranger: return scaletTalentList;
        default: return {};
    }
}

Ref<HeroInfoWindow_TalentTree> HeroInfoWindow_TalentType::TreeAt(int32_t index) const {
    const Trees trees = TreesOfClass();
    // The cast turns a negative index into a huge one, so one comparison guards both ends: with
    // four trees, -1 and 4 both give null.
    return static_cast<size_t>(index) < trees.size() ? trees[static_cast<size_t>(index)] : nullptr;
}
