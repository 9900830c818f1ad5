#include "ui/PopupUI.h"

#include "ui/SystemMessage.h"

DESCRIBE_COMPONENT(PopupUI, Component, FIELDS(systemMsg))
