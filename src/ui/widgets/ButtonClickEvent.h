#pragma once

#include "core/managers/SingletonData.h"
#include "engine/world/Object.h"
#include "engine/world/Routine.h"
#include "engine/world/StaticEvent.h"

namespace engine {
class SceneObject;
}

// Lets one click through at a time.
class ButtonClickEvent : public SingletonData<ButtonClickEvent> {
public:
    inline static StaticEvent<Ref<SceneObject>> eventButtonClick;

    void SetButtonClick(const Ref<SceneObject>& button);
    void Clear() { *_isTouch = true; }  // lets the next one through
    Routine OnProcess_Delay();          // the same after a moment

protected:
    void ReleaseInstance() override;

private:
    inline static Lasting<bool> _isTouch{true};
};
