#include "ui/TouchEvent.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(TouchEvent, SingletonComponent<TouchEvent>, FIELDS())

bool TouchEvent::IsPointerOverUI() {
    NotBuilt();
    return false;
}

bool TouchEvent::IsTouch(int32_t) {
    NotBuilt();
    return false;
}

int32_t TouchEvent::GetCurTouchCount() {
    NotBuilt();
    return {};
}

void TouchEvent::ResetTouchFlag() { NotBuilt(); }

void TouchEvent::Active_TouchEvent() { NotBuilt(); }

void TouchEvent::Deactive_TouchEvent() { NotBuilt(); }

void TouchEvent::AwakeInstance() {}

bool TouchEvent::InitInstance() { return true; }

void TouchEvent::ReleaseInstance() {}
