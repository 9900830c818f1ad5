#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

class ActorData;
class EquipItem;
class UIEquipItem;

// One place on a hero's body with the piece that he wears there. After a battle it also shows the piece's
// expertise growing.
class UIEquipSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void SetItem(const Shared<EquipItem>& item, uint64_t actorId, GDE_ItemSlotType slotType, bool IsExp);
    const Shared<EquipItem>& GetItemData() const { return _item; }
    bool isOpenSoket() const;
    bool isMaxLevel() const;

    // Runs the gauge from where it stood before `addExp` to `curExp`.
    void SetExp(int32_t addExp, int32_t curExp, bool isMax);
    // The gauge's fill at that experience, and the level. isMax shows a full gauge at once, and answers 0.
    float ItemExpertise(int32_t& level, int32_t exp, bool isMax);

    Ref<UIEquipItem> _equipItem;
    Ref<Button> _button;
    GDE_ItemPartsType partsType{};

private:
    Routine OnProcessMotion(float start, float goal, int32_t oldLevel, int32_t newLevel);
    Routine OnLevelUp(float start);
    Routine MoveGauge(float start, float goal);
    void ShowGauge(float fill);
    void ShowBonusLevel(int32_t level);

    std::vector<Ref<SceneObject>> _emptyState;  // shown while it is not empty
    Ref<SceneObject> _emptyIcon;
    Ref<SceneObject> _plusIcon;  // empty, and something would fit
    Ref<SceneObject> equipExpObj;
    Ref<Text> _expValue;
    Ref<Image> _expGauge;
    Ref<SceneObject> maxLvObj;
    Ref<SceneObject> levelUpObj;
    Ref<SceneObject> levelUpEffect;
    float _transSpd = 0.75f;  // runs of the gauge in a second

    RoutineHandle _curProcess;
    GDE_ItemSlotType _slotType{};
    Shared<EquipItem> _item;
    uint64_t _actorId = 0;
    Shared<ActorData> _actor;
};
