#include "core/Logo.h"

#include "core/GameMgr.h"
#include "core/LoadScene.h"
#include "core/LoadTaskMgr.h"
#include "engine/Log.h"
#include "ui/CanvasFadeEffect.h"
#include "ui/UIMgr.h"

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
    Clear();
    StartRoutine(GotoGameInitialize());
}

void Logo::Clear() {
    _isCompleteFadeIn = false;
    if (fadeProcess) fadeProcess->SetCallback({}, {});
    GameMgr::PopEscapeFunc(Bind<&Logo::OnEndLogo>(this));
}

Routine Logo::GotoGameInitialize() {
    while (LoadTaskMgr::Instance()->IsLoading) co_await NextFrame();
    LoadScene::GotoGameInitialize();
}

void Logo::OnPointerClick(const PointerEvent&) { Log::Info("on click !"); }
