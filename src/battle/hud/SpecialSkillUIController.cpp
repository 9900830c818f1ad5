/*
 * Creates the controller on an object of its own at the first request, and again once it is gone.
 */
#include "battle/hud/SpecialSkillUIController.h"

DESCRIBE_COMPONENT(SpecialSkillUIController, Component, FIELDS())

Ref<SpecialSkillUIController> SpecialSkillUIController::Instance() {
    if (!*_instance)
        *_instance =
            SceneObject::Create("SpecialSkillUIController")->AddComponent<SpecialSkillUIController>();
    return *_instance;
}
