#include "screens/items/inventory/DisassembleChoice.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/GrayUI.h"

DisassembleChoice::Change DisassembleChoice::Toggle(const EquipItem& item, bool canBeWorn) {
    const auto refuse = [](const char* reason, const std::vector<std::string>& args = {}) {
        Tell(reason, args);
        return Change::None;
    };
    if (item.IsLock()) return refuse("ui_msg_disassemble_locked");
    if (item.IsOwner() && item._script->ItemPartsType == GDE_ItemPartsType::Weapon)
        return refuse("ui_msg_disassemble_equiped_weapon");
    if (std::erase(serials, item._serialID) > 0) return Change::TakenBack;
    if (item.IsOwner() && !canBeWorn) return refuse("err_cannot_disassemble_in_equip");
    if (std::ssize(serials) >= GameDB::MaxMultiDisassembleCount)
        return refuse("ui_disassemble_maxlimit", {std::to_string(GameDB::MaxMultiDisassembleCount)});
    if (item.IsOwner()) return Change::IsWorn;
    serials.push_back(item._serialID);
    return Change::Taken;
}

void DisassembleChoice::ShowCount(const Ref<LocalizeString>& label, const Ref<GrayUI>& button) const {
    Helper_UI::SetKey(label, "ui_common_selected",
                      {std::to_string(serials.size()), std::to_string(GameDB::MaxMultiDisassembleCount)});
    if (button) button->SetGrayMaterial(serials.empty());
}

void DisassembleChoice::OpenWindow() {
    const Shared<EquipItemMgr> items = EquipItemMgr::Instance();
    items->SetDisassembList(MakeShared<std::vector<uint64_t>>(serials));
    _asked = items->GetDisassembleList();
}

void DisassembleChoice::FollowWindow() {
    if (_asked && _asked == EquipItemMgr::Instance()->GetDisassembleList()) serials = *_asked;
}
