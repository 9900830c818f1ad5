#include "ui/windows/UIControl_ActorInvenWindow.h"

DESCRIBE_COMPONENT(UIControl_ActorInvenWindow, Component, FIELDS())
