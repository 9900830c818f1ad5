#include "screens/items/inventory/InventoryMenuSlot.h"

DESCRIBE_COMPONENT(InventoryMenuSlot, MenuSlot, FIELDS(type))
