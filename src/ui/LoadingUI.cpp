#include "ui/LoadingUI.h"

DESCRIBE_COMPONENT(LoadingUI, Component, FIELDS())
