/*
 * Gives buttons small actions that need no code of their own screen: each hands its work to a
 * manager, to the device or to a slider.
 */
#include "ui/widgets/ButtonActions.h"

#include "engine/math/Math.h"
#include "engine/platform/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "lobby/LobbyMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ClickSound, Component, FIELDS(soundType), OPERATIONS(Play))
DESCRIBE_COMPONENT(CloseAllWindowButton, Component, FIELDS(_lobbyBtn), OPERATIONS(CloseAllWindow))
DESCRIBE_COMPONENT(OpenURLButton, Component, FIELDS(URL), OPERATIONS(OnPress))
DESCRIBE_COMPONENT(SliderToggle, Component, FIELDS(targetSlider, actionType))

void ClickSound::Play() { SoundMgr::Instance()->PlayUISound(soundType); }

void CloseAllWindowButton::OnEnable() {
    if (!_lobbyBtn) _lobbyBtn = GetComponent<Button>();
    Helper_UI::SetInteractive(_lobbyBtn, LobbyMgr::Instance()->IsLoadedLobby());
}

void CloseAllWindowButton::CloseAllWindow() {
    // Asked again at the click, because the button was set only when it was enabled and the lobby
    // may have changed since.
    if (LobbyMgr::Instance()->IsLoadedLobby()) UIMgr::Instance()->CloseAllLobbyWindow();
}

void OpenURLButton::OnPress() { Device::OpenPage(URL); }

void SliderToggle::OnPointerDown(const PointerEvent&) {
    if (!targetSlider) return;
    // The share of the way from minimum to maximum: on a slider from 2 to 10, Center gives 6.
    const float part = actionType == ToggleAction::Min ? 0 : actionType == ToggleAction::Max ? 1 : 0.5f;
    targetSlider->SetValue(Math::LerpUnclamped(targetSlider->GetMinimum(), targetSlider->GetMaximum(), part));
}
