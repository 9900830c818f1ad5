#pragma once

#include "core/Game.h"
#include "core/util/DateTime.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

// The panel of a bonus for all missions of a day. There is no such bonus: it only ever says "under way".
class MissionAllComplete : public Component {
    DESCRIBED_COMPONENT
public:
    void ChangedProgress() { SetActiveMissionClear(); }
    void SetActiveMissionClear();

protected:
    void OnUpdate() override;

private:
    Ref<SceneObject> clearImage;
    Ref<SceneObject> effectObject;
    Ref<SceneObject> blindImage;
    Ref<Text> buttonText;
    DateTime _curDateTime;
};
