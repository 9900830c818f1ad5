#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/lists/ScrollContent.h"

// A list of cells without a class of their own.
class ScrollContent_RectTransform : public ScrollContent<RectTransform> {
    DESCRIBED_COMPONENT
};
