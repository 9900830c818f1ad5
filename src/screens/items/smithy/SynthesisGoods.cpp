#include "screens/items/smithy/SynthesisGoods.h"

#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "screens/items/smithy/Helper_Smithy.h"

std::optional<SynthesisGoods> SynthesisGoods::Find(GDE_ItemCraftType kind, int32_t id) {
    const auto of = [id](GDE_RewardType type, const auto& row) -> std::optional<SynthesisGoods> {
        if (!row) return std::nullopt;
        return SynthesisGoods{type, row->InName, row->IconPath, Helper_Smithy::Held(type, id)};
    };
    if (kind == GDE_ItemCraftType::Jewel)
        return of(GDE_RewardType::Jewel, GameDB::Instance()->FindJewelItem(id));
    if (kind != GDE_ItemCraftType::Material) return std::nullopt;
    return of(GDE_RewardType::Material, GameDB::Instance()->FindMaterialItem(id));
}
