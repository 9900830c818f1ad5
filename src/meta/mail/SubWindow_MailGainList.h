#pragma once

#include "ui/windows/SubWindow.h"

namespace engine {
class ScrollView;
}

class GainListItem;
class ScrollContent_GainListItem;

// Lists the mails that the last claim took. No button opens it: the reward window tells the same.
class SubWindow_MailGainList : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClickClose();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::mailGain; }
    WindowType GetParentType() const override { return WindowType::mailbox; }
    void InitWindow() override;
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_return; }

private:
    void OnScrollUpdateGainListItem(int32_t index, Ref<GainListItem> row);

    Ref<SceneObject> noticeText;
    Ref<ScrollView> gainScrollRect;
    Ref<ScrollContent_GainListItem> gainScrollContent;
};
