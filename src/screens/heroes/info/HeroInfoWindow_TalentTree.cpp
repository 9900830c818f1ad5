/*
 * Fills the slots of one tree with a hero's talents. InitTalentTree collects the slots below its
 * object, stores the hero and the rows, and picks the first talent id by class and style. SetTree
 * then gives each slot its id and looks for the row with that id. It reads the hero and the rows
 * from the members, so they must be stored before it runs.
 */
#include "screens/heroes/info/HeroInfoWindow_TalentTree.h"

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/world/SceneObject.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorTalentData.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"

DESCRIBE_COMPONENT(HeroInfoWindow_TalentTree, Component,
                   FIELDS(TreeBG, _markBasic, _markSpec1, _markSpec2, _markSpec3, _lionBasic, _lionSpec1,
                          _lionSoec2, _lionSpec3, _scaletBasic, _scaletSpec1, _scaletSpec2, _scaletSpec3))

void HeroInfoWindow_TalentTree::InitTalentTree(const Shared<ActorData>& hero, GDE_SkillTalentType style,
                                               const DataRows<GDS_Actor_Talent>& rows,
                                               const Ref<Sprite>& background) {
    // The tree itself is hidden while it is filled.
    _talentSlot = GetObject()->GetComponentsInChildren<HeroInfoWindow_SkillSlot>(true);
    if (!hero) return;
    _actorData = hero;
    _talentList = rows;
    if (TreeBG && background) {
        TreeBG->SetSprite(background);
        TreeBG->SetEnabled(false);
    }

    // The style becomes an index into four ids below, so anything outside Basic to Spec3 has to
    // stop here.
    if (style < GDE_SkillTalentType::Basic || style > GDE_SkillTalentType::Spec3) return;
    const struct {
        GDE_ActorClassType heroClass;
        int32_t firstIDs[4];
    } classes[] = {{GDE_ActorClassType::Warrior, {_markBasic, _markSpec1, _markSpec2, _markSpec3}},
                   {GDE_ActorClassType::Cleric, {_lionBasic, _lionSpec1, _lionSoec2, _lionSpec3}},
                   {GDE_ActorClassType::Ranger, {_scaletBasic, _scaletSpec1, _scaletSpec2, _scaletSpec3}}};
    // A class without an entry never reaches SetTree, so its slots stay as they were.
    for (const auto& [heroClass, firstIDs] : classes)
        if (heroClass == hero->actorClass())
            SetTree(firstIDs[ToInt(style) - ToInt(GDE_SkillTalentType::Basic)]);
}

void HeroInfoWindow_TalentTree::SetTree(int32_t talentIdx) {
    for (const Ref<HeroInfoWindow_SkillSlot>& slot : _talentSlot) {
        // With talentIdx 20, the slot whose TreeIndex is 3 stands for talent 23.
        slot->talentid = talentIdx + slot->TreeIndex;
        slot->GetObject()->name = "Talent_" + std::to_string(slot->talentid);  // the tutorial looks for it
        slot->GetObject()->SetActive(false);  // until it gets a talent, or it would show that of another hero
        for (const DataRef<GDS_Actor_Talent>& row : _talentList) {
            if (row->ID != slot->talentid) continue;
            const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(row->SkillID);
            // Attack skills get no slot. A row whose skill is not found is still passed on, with a
            // null skill.
            if (skill && skill->SkillType == GDE_SkillType::Attack) continue;
            slot->Init(0, skill, SlotType::LearnSkill, MakeShared<ActorTalentData>(row, 0), false, _actorData,
                       nullptr);
        }
        slot->_RefreshLineData();
    }
    // A second loop, so that every slot has refreshed its line data before the first one updates
    // its lines.
    for (const Ref<HeroInfoWindow_SkillSlot>& slot : _talentSlot) slot->_UpdateLineData();
}
