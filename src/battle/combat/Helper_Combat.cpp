/*
 * Creates a named effect at a unit's object, with the pause state, radius and scale read from that
 * unit, after checking that the unit is still on the field.
 */
#include "battle/combat/Helper_Combat.h"

#include "battle/actor/ActorModel.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "data/tables/ActorTables.h"

Ref<FXEffect> Helper_Combat::ShowEffect(const Ref<Actor>& unit, const std::string& name) {
    if (name.empty() || !IsOnField(unit)) return nullptr;
    const GDS_Actor& row = *unit->actorScript();
    return FXEffectMgr::Instance()->CreateFXEffect_NonSync(
        unit->GetObject(), unit->actorModel().modelController(), unit->isPause(), name, row.ActorRadius,
        row.ModelScale);
}
