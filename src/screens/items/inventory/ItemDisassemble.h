#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Toggle;
}

class EquipItem;
class GrayUI;
class LocalizeString;

// The batch bar: picks equipment to take apart by part and grade, never what is worn or locked. It comes from the
// pool (ResourceMgr::LoadItemBatchDisassemble) and gives itself back.
class ItemDisassemble : public Component {
    DESCRIBED_COMPONENT
public:
    void InitBatchDisassemble(GDE_ItemPartsType partsType);
    // Switches that part on, for None all of them, and everything else off.
    void FilterAllRelease(GDE_ItemPartsType partsType);
    void OnToggleChageValue() { SetDisassembleList(); }
    void OnUnSelectAll() { FilterAllRelease(GDE_ItemPartsType::End); }
    void SetDisassembleList();
    void OnClickDisassemble();
    void CloseBatchDisassemble();  // nothing when it is closed already

protected:
    void OnDisable() override;

private:
    std::vector<std::pair<GDE_ItemPartsType, Ref<Toggle>>> PartToggles() const;
    std::vector<std::pair<GDE_ItemGradeType, Ref<Toggle>>> GradeToggles() const;
    void SetFilterItemGrade(const EquipItem& item);
    void OnCloseSubWindow(SubWindowType type);
    void ShowCount();

    Ref<Toggle> _weponTooggle;
    Ref<Toggle> _armorTooggle;
    Ref<Toggle> _helmetTooggle;
    Ref<Toggle> _capeTooggle;
    Ref<Toggle> _ringTooggle;
    Ref<Toggle> _neckTooggle;
    Ref<Toggle> _commonTooggle;
    Ref<Toggle> _uncomonTooggle;
    Ref<Toggle> _rareTooggle;
    Ref<Toggle> _epicToggle;
    Ref<Toggle> _legendaryTooggle;
    Ref<Toggle> _setTooggle;
    Ref<LocalizeString> _batchDisassembleDesc;
    Ref<GrayUI> _grayUI;

    std::vector<uint64_t> itemidxlist;
};
