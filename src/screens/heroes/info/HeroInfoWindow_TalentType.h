#pragma once

#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

class ActorData;
class HeroInfoWindow_SkillSlot;
class HeroInfoWindow_TalentTree;
struct GDS_Actor_Talent;

// Holds the talent trees of all classes, and shows one at a time.
class HeroInfoWindow_TalentType : public Component {
    DESCRIBED_COMPONENT
public:
    // Fills the hero's tree of that style, and hides all trees.
    void InitList(const Shared<ActorData>& hero, GDE_SkillTalentType style,
                  const DataRows<GDS_Actor_Talent>& rows);
    void Init(GDE_SkillTalentType style);  // shows that tree instead
    void SelectActiveType(bool show);
    void ActiveTalentList(bool show, int32_t index);
    void RefreshSlotList();  // what is learned, in all of the hero's trees
    static void RefreshSlot(const std::vector<Ref<HeroInfoWindow_SkillSlot>>& slots);
    bool CheckSelectSkill() const;  // the deck holds a skill of the style that was filled last

    DataRef<DataRows<GDS_Actor_Talent>> _allTalentList;  // of the hero's class

private:
    using Trees = std::vector<Ref<HeroInfoWindow_TalentTree>>;

    Trees TreesOfClass() const;
    Ref<HeroInfoWindow_TalentTree> TreeAt(int32_t index) const;

    Trees allTreeList;
    Trees markTalentList, lionTalentList, scaletTalentList;  // Basic to Spec3
    GDE_SkillTalentType _talentType{};
    GDE_ActorClassType _classType{};
    Shared<ActorData> _actorData;
    DataRows<GDS_Actor_Talent> _actor_Talent;
};
