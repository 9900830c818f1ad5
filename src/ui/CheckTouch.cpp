#include "ui/CheckTouch.h"

DESCRIBE_COMPONENT(CheckTouch, Component, FIELDS())
