#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
}

class LocalizeString;
class StandardItemSlot;

// One material that a craft or an enchantment takes: how much there is and how much is needed. In the craft panel
// it has a gauge for its share.
class SmithyCraftEquipMaterial : public Component {
    DESCRIBED_COMPONENT
public:
    void SetMaterialItem(int32_t itemid, int32_t needCount);  // shows the cell, if there is such a material
    void UpdateNeedCount(int32_t _count);
    void SetFillGauge(int32_t value);  // a percentage; the gauge glides there
    void Release();

    bool isEnoughMaterial(int32_t count) const { return _userCount >= count; }

private:
    Routine MoveGauge(float goal);

    Ref<StandardItemSlot> itemSlot;
    Ref<LocalizeString> _itemCount;  // needed
    Ref<LocalizeString> userCount;
    Ref<Image> _fillImg;

    int32_t _materialID = 0;
    int32_t _userCount = 0;
    RoutineHandle _motion;
};
