#include "screens/items/smithy/SmithyCraftEnchantInfo.h"

#include "battle/combat/GameCalculation.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Format.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/items/EquipItem.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SmithyCraftEnchantInfo, Component, FIELDS(parentTr, _abilitySlot))

void SmithyCraftEnchantInfo::OpenInfo(const EquipItem& item) {
    Release();
    Helper_UI::SetActive(_abilitySlot, false);
    AddLines(item._script->PrimaryAbilityGroupID, item.CurLevel());
    AddLines(item._script->RandomAbilityGroupID, item.CurLevel());
    GetObject()->SetActive(true);
    GameMgr::PushEscapeFunc(Bind<&SmithyCraftEnchantInfo::CloseInfo>(this));
}

void SmithyCraftEnchantInfo::AddLines(int32_t group, int32_t level) {
    if (group == 0) return;
    for (const DataRef<GDS_AbilityGroup>& row : *GameDB::Instance()->FindAbilitysGroup(group)) {
        const auto valueAt = [&](int32_t range) {
            return ItemAbilitySlotUI::GetAbliValue(
                GameCalculation::GetBaseLevelAbility(group, row->AbilityType, level, range),
                row->AbilityType);
        };
        const Ref<ItemAbilitySlotUI> line =
            Helper_UI::ShowCopy<ItemAbilitySlotUI>(_abilitySlot->GetObject(), parentTr);
        line->SetEnchantAbilityInfo(
            row->AbilityType,
            FormatText("{0:0.###} ~ {1:0.###}", valueAt(-row->RandomRange), valueAt(row->RandomRange)),
            false);
        objList.push_back(line->GetObject());
    }
}

void SmithyCraftEnchantInfo::CloseInfo() {
    Release();
    GetObject()->SetActive(false);
    GameMgr::PopEscapeFunc(Bind<&SmithyCraftEnchantInfo::CloseInfo>(this));
}

void SmithyCraftEnchantInfo::Release() {
    for (const Ref<SceneObject>& line : std::exchange(objList, {})) DestroyNow(line);
}
