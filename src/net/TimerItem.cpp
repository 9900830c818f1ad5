#include "net/TimerItem.h"

#include "core/NotBuilt.h"

bool TimerItem::Update(int32_t) {
    NotBuilt();
    return false;
}
