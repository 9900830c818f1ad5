#pragma once

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

class CanvasFadeEffect;

// The logo scene: fades the logo in and out and then starts the game. Once the logo is fully there, the back
// key skips the rest.
class Logo : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    bool useGoogleSplash = false;  // the fade starts a frame later
    Ref<CanvasFadeEffect> fadeProcess;

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine StartAfterSplash();
    void StartLogo();
    void OnCompleteFadeIn();
    void OnEndLogo();
    void Clear();
    Routine GotoGameInitialize();

    bool _isCompleteFadeIn = false;
};
