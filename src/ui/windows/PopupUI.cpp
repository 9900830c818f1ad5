#include "ui/windows/PopupUI.h"

#include "ui/boxes/SystemMessage.h"

DESCRIBE_COMPONENT(PopupUI, Component, FIELDS(systemMsg))
