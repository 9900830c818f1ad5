/*
 * Registers the component without fields; its routine calls NotBuilt and returns empty.
 */
#include "ui/ActiveWindowMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(ActiveWindowMgr, SingletonComponent<ActiveWindowMgr>, FIELDS())

Routine ActiveWindowMgr::IE_UpdateCheckMouse(Ref<Object>) {
    NotBuilt();
    return {};
}
