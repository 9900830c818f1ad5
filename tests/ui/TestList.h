#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "ui/lists/ScrollContent.h"

class TestCell : public engine::Component {
    DESCRIBED_COMPONENT
public:
    int32_t shown = -1;
};

// Cells of 100 x 40 in a view of 300 x 200; they say which item they were last filled with.
class TestList : public ScrollContent<TestCell> {
    DESCRIBED_COMPONENT
public:
    static Ref<TestList> Create(int32_t items, int32_t lineCount = 1, ScrollType type = ScrollType::Vertical);

    int32_t updates = 0;  // since the last look at it
    int32_t TakeUpdates() { return std::exchange(updates, 0); }

private:
    void OnFill(int32_t index, Ref<TestCell> cell);
};
