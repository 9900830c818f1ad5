/*
 * Plays the logo as a chain of callbacks: the end of the fade, the back key or a missing fade
 * leads to OnEndLogo, which cleans up and starts the game's initialisation.
 */
#include "core/loading/Logo.h"

#include "core/loading/LoadScene.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/platform/Log.h"
#include "ui/widgets/CanvasFadeEffect.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(Logo, Component, FIELDS(useGoogleSplash, fadeProcess))

void Logo::OnEnable() {
    UIMgr::Instance()->RootIntroImage(LoadIntroType::None);
    if (useGoogleSplash)
        StartRoutine(StartAfterSplash());
    else
        StartLogo();
}

void Logo::OnDisable() { Clear(); }

Routine Logo::StartAfterSplash() {
    co_await NextFrame();
    StartLogo();
}

void Logo::StartLogo() {
    if (!fadeProcess) return OnEndLogo();
    fadeProcess->SetCallback(Bind<&Logo::OnCompleteFadeIn>(this), Bind<&Logo::OnEndLogo>(this));
    fadeProcess->StartFadeProcess();
}

void Logo::OnCompleteFadeIn() {
    GameMgr::PushEscapeFunc(Bind<&Logo::OnEndLogo>(this));
    _isCompleteFadeIn = true;
}

void Logo::OnEndLogo() {
    // Comes before ForceOut: with its callbacks taken off, the fade cannot call OnEndLogo a second
    // time.
    Clear();
    if (fadeProcess) fadeProcess->ForceOut();  // or a skipped logo would stand behind the start
    StartRoutine(GotoGameInitialize());
}

void Logo::Clear() {
    _isCompleteFadeIn = false;
    if (fadeProcess) fadeProcess->SetCallback({}, {});
    // Also runs when nothing was pushed, for example if the logo is disabled during the fade in.
    GameMgr::PopEscapeFunc(Bind<&Logo::OnEndLogo>(this));
}

// LoadTaskMgr refuses a new batch while a load runs, so the change waits for its end.
Routine Logo::GotoGameInitialize() {
    while (LoadTaskMgr::Instance()->IsLoading) co_await NextFrame();
    LoadScene::GotoGameInitialize();
}

void Logo::OnPointerClick(const PointerEvent&) { Log::Info("on click !"); }
