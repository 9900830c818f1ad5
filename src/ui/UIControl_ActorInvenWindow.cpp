#include "ui/UIControl_ActorInvenWindow.h"

DESCRIBE_COMPONENT(UIControl_ActorInvenWindow, Component, FIELDS())
