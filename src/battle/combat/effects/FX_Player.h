#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

// The pieces of an effect that the events of its clip switch on and off. All begin switched off.
class FX_Player : public Component {
    DESCRIBED_COMPONENT
public:
    void ShowFX(int32_t index);  // from its beginning
    void HideFX(int32_t index);

    std::vector<Ref<SceneObject>> FX_List;

protected:
    void OnStart() override;

private:
    Ref<SceneObject> Find(int32_t index, bool logsIndex) const;
};

// Spins its object about its own axes.
class FXRotator : public Component {
    DESCRIBED_COMPONENT
public:
    Vector3 _rot;  // degrees, sixty times a second

protected:
    void OnUpdate() override;
};
