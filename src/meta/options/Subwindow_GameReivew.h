#pragma once

#include "ui/windows/SubWindow.h"

// Asks for a review in the store, after a battle whose result waits until this has closed.
class Subwindow_GameReivew : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void Onclick_GameReview();
    void OnClick_NextGameReview() { CloseWindow(); }  // it may ask again
    void OnClick_DontReivew();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::gamereview; }
    void InitWindow() override {}
    Routine OnProcess_Open() override { co_return; }
    Routine OnProcess_Close() override;
};
