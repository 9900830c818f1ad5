#pragma once

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"
#include "presentation/sound/UISoundType.h"

namespace engine {
class Image;
class Sprite;
class Toggle;
}  // namespace engine

// One tab or switch. A ToggleGroupUI numbers it and hears of its clicks; the tutorial hears of the others.
class ToggleUI : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<> eventTutorialToggle;

    void Init(int32_t index) { _toggleIndex = index; }
    void SetToggleClickEvent(const Callback<void(int32_t)>& callback) { _notifyToggle = callback; }
    void OnPointerClick(const PointerEvent& event) override;

    void SetLockImage(bool isLocked);  // it cannot be used while it is locked
    bool IsInteractive() const;
    void SetInteractive(bool on);
    void SetToggleOn(bool on);
    bool IsOn() const;
    void SetActiveToggleText(bool isSelected);
    virtual void SetActiveToggleImage(bool /*isSelected*/) {}

    Ref<Toggle> toggle;
    UISoundType soundType = UISoundType::None;

private:
    Ref<Image> LockImage;
    Ref<SceneObject> selectTextObj;
    Ref<SceneObject> disableTextObj;
    Callback<void(int32_t)> _notifyToggle;
    int32_t _toggleIndex = -1;
};

// With another picture while it is selected.
class ToggleImageUI : public ToggleUI {
    DESCRIBED_COMPONENT
public:
    void SetActiveToggleImage(bool isSelected) override;

private:
    Ref<Image> ChangeImage;
    Ref<Sprite> selectImage;
    Ref<Sprite> disselectImage;
};
