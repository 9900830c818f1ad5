#include "battle/states/macros/MacroActorSkillSlot.h"

#include "assets/IconCacheMgr.h"
#include "battle/states/macros/MacroMgr.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/world/SceneObject.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(MacroActorSkillSlot, Component, FIELDS(actorImage, NumberText, actorClassUI, GrayUi))

bool MacroActorSkillSlot::InitSlot(uint64_t serial, GDE_ActorClassType classType,
                                   const std::string& iconPath) {
    Clear();
    GetObject()->SetActive(true);
    _actor_serial_id = serial;
    _actor_class_type = classType;
    _actor_icon_name = iconPath;
    InitSlotImage(iconPath);
    return true;
}

void MacroActorSkillSlot::Clear() {
    _actor_serial_id = 0;
    _actor_icon_name.clear();
    skillSlotindex = 0;  // else a slot that stays empty would come back into the order
    GetObject()->SetActive(false);
}

void MacroActorSkillSlot::InitSlotImage(const std::string& path) {
    UnloadSlotImage();
    if (path.empty() || !actorImage) return;
    actorImage->GetObject()->SetActive(true);
    actorImage->SetSprite(IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Actor, path));
}

void MacroActorSkillSlot::UnloadSlotImage() {
    if (!actorImage) return;
    actorImage->SetSprite(nullptr);
    actorImage->GetObject()->SetActive(false);
}

void MacroActorSkillSlot::SetGray(bool isGray) {
    if (GrayUi) GrayUi->SetGrayMaterial(isGray);
}

void MacroActorSkillSlot::SetNumber(int32_t number, bool isDefense) {
    number = std::max(number, 0);
    if (!isDefense) {
        skillSlotindex = number;
        MacroMgr::Instance()->SaveMacroIndex(slotIndex, number, _actor_serial_id);
    }
    SetNumberText(number);
}

void MacroActorSkillSlot::SetNumberText(int32_t number) {
    if (!NumberText) return;
    NumberText->SetText(number > 0 ? std::to_string(number) : "");
    NumberText->GetObject()->SetActive(number > 0);
}
