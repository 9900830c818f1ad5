#pragma once

#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class ActorData;
class HeroInfoWindow_SkillSlot;
struct GDS_Actor_Talent;

// The talents of one style, as slots joined by lines. A slot stands for the talent whose id is the first id of
// the hero's class and style plus the slot's TreeIndex, so classes with trees of one shape can share them.
class HeroInfoWindow_TalentTree : public Component {
    DESCRIBED_COMPONENT
public:
    void InitTalentTree(const Shared<ActorData>& hero, GDE_SkillTalentType style,
                        const DataRows<GDS_Actor_Talent>& rows, const Ref<Sprite>& background);
    void SetTree(int32_t talentIdx);

    std::vector<Ref<HeroInfoWindow_SkillSlot>> _talentSlot;

private:
    Shared<ActorData> _actorData;
    DataRows<GDS_Actor_Talent> _talentList;
    Ref<Image> TreeBG;
    int32_t _markBasic = 4, _markSpec1 = 20, _markSpec2 = 200, _markSpec3 = 100;
    int32_t _lionBasic = 403, _lionSpec1 = 320, _lionSoec2 = 400, _lionSpec3 = 500;
    int32_t _scaletBasic = 804, _scaletSpec1 = 620, _scaletSpec2 = 700, _scaletSpec3 = 800;
};
