#pragma once

#include "core/Game.h"
#include "engine/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// How tired the team is, in percent of what it can bear.
class LobbyUI_Stamina : public Component {
    DESCRIBED_COMPONENT
public:
    void SetStamina(int32_t value);

    Ref<Image> staminaFillImage;
    Ref<Text> valueText;

protected:
    void OnEnable() override;
};
