#include "ui/windows/ActiveWindowMgr.h"

#include "engine/platform/Input.h"

DESCRIBE_COMPONENT(ActiveWindowMgr, SingletonComponent<ActiveWindowMgr>, FIELDS())

Routine ActiveWindowMgr::IE_UpdateCheckMouse(Ref<SceneObject> obj) {
    while (obj && obj->IsActive()) {
        if (Input::AnyWentDown()) obj->SetActive(false);
        co_await NextFixedStep();
    }
}
