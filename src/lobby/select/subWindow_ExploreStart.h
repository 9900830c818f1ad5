#pragma once

#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class LocalizeString;
struct ReplyOutcome;

// Asks whether the expedition `AccountMgr::selectExplore` is to start, and says what it costs.
class subWindow_ExploreStart : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void UpdateCost(int32_t accountGold);
    void OnConfirm();  // leads to the shop when the gold is short

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::exploreStart; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void ShowQuestion();
    void RecvExploreStart(const ReplyOutcome& reply);
    Routine OnProcessExploreStart();

    Ref<LocalizeString> _desc;
    Ref<LocalizeString> _cost;
    Ref<LocalizeString> _txtButton;
    Ref<Image> btnImg;
    Ref<Sprite> enableSprite;
    Ref<Sprite> disableSprite;

    int32_t _curSelecExploreId = 0;  // 0 once it has started
    int32_t _costValue = 0;
};
