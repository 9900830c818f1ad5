#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

// A small number of things that wait.
class UIBadge : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t num);  // hidden for none

private:
    Ref<SceneObject> _badgeMark;
    Ref<Text> _txtNum;
};
