#include "ui/lists/ScrollContent_RectTransform.h"

DESCRIBE_COMPONENT(ScrollContent_RectTransform, ScrollContent<>, FIELDS())
