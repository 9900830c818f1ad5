/*
 * Shows a loading object while a network wait outlasts a given delay, or for a fixed time. Begin
 * starts a routine that sleeps, waits until no finger touches the screen and then shows the
 * object; End hides it and drops the routine's handle. That handle doubles as the mark of an open
 * wait, so ShowNow does nothing without it.
 */
#include "ui/WaitIndicator.h"

#include "assets/ResourceMgr.h"
#include "engine/platform/Input.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "ui/LoadingUI.h"

DESCRIBE_COMPONENT(WaitIndicator, Component, FIELDS())

void WaitIndicator::Begin(float delay) {
    Create();
    if (_network_delay)
        Show(true);
    else
        StartRoutine(_network_delay, StartNetworkDelay(delay));
}

void WaitIndicator::End() {
    Create();
    Show(false);
    StopRoutine(_network_delay);
    // Clearing the handle lets the next Begin start a fresh delay instead of showing the object at
    // once.
    _network_delay = nullptr;
}

void WaitIndicator::ShowNow() {
    if (_network_delay) Show(true);
}

void WaitIndicator::ShowFor(float seconds) {
    Create();
    StartRoutine(StartLoadingDelay(seconds));
}

void WaitIndicator::Create() {
    if (_loadingUIObj) return;
    const Ref<Template> source =
        ResourceMgr::Instance()->LoadResource<Template>(ResourceType::UI, "LoadingUI");
    if (!source) return Log::DebugError("loadingUIPrefab is null");
    _loadingUIObj = source->MakeCopy();
    if (!_loadingUIObj->GetComponent<LoadingUI>()) Log::DebugError("invalid LoadingUI component");
    Show(false);
}

void WaitIndicator::Show(bool on) {
    if (_loadingUIObj) _loadingUIObj->SetActive(on);
}

Routine WaitIndicator::StartNetworkDelay(float seconds) {
    if (seconds > 0) co_await WaitSeconds(seconds);
    // The game asks the server of its own accord, too. That must not cover the button that a finger is on.
    while (!Input::Touches().empty()) co_await NextFrame();
    ShowNow();
}

Routine WaitIndicator::StartLoadingDelay(float seconds) {
    Show(true);
    co_await WaitSeconds(seconds);
    Show(false);
}
