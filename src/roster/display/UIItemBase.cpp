/*
 * Describes two component types that list no fields of their own.
 */
#include "roster/display/UIItemBase.h"

DESCRIBE_COMPONENT(UIItemBase, Component, FIELDS())
DESCRIBE_COMPONENT(ConsumeItemSlot, Component, FIELDS())
