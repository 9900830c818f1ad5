/*
 * Holds a static event that hands its listeners a scene object, so they can subscribe without an
 * instance. The touch flag is shared too and starts as true.
 */
#pragma once

#include "core/SingletonData.h"
#include "engine/StaticEvent.h"
#include "engine/Object.h"
#include "engine/Routine.h"

namespace engine {
class SceneObject;
}

// Announces clicks on any button.
class ButtonClickEvent : public SingletonData<ButtonClickEvent> {
public:
    inline static StaticEvent<Ref<SceneObject>> eventButtonClick;

    void SetButtonClick(const Ref<SceneObject>& button);
    void Clear();
    Routine OnProcess_Delay();

private:
    inline static Lasting<bool> _isTouch{true};
};
