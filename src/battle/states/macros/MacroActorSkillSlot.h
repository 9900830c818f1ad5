#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine
class GrayUI;

// One hero on a macro panel, with its number in the order.
class MacroActorSkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    bool InitSlot(uint64_t serial, GDE_ActorClassType classType, const std::string& iconPath);
    void Clear();  // and hides it
    void InitSlotImage(const std::string& path);
    void UnloadSlotImage();
    void SetClassImage() {}
    void SetGray(bool isGray);

    // Below 1: none. A defence panel only shows it; else it is stored and given to the hero's unit.
    void SetNumber(int32_t number, bool isDefense);
    void SetNumberText(int32_t number);
    void SetSlotIndex(int32_t index) { slotIndex = index; }
    bool IsUsedMacro() const { return skillSlotindex > 0; }
    uint64_t GetactorSerialId() const { return _actor_serial_id; }

    Ref<Image> actorImage;
    Ref<Text> NumberText;
    Ref<SceneObject> actorClassUI;
    Ref<GrayUI> GrayUi;
    int32_t slotIndex = 0;       // its position on the panel
    int32_t skillSlotindex = 0;  // its number

private:
    uint64_t _actor_serial_id = 0;
    std::string _actor_icon_name;
    GDE_ActorClassType _actor_class_type{};
};
