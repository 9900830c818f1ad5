#include "ui/UIMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(UIMgr, SingletonComponent<UIMgr>, FIELDS())

void UIMgr::OpenWindow(WindowType) { NotBuilt(); }

void UIMgr::iOpenWindow(WindowType, bool) { NotBuilt(); }

void UIMgr::OpenMainWindowOnly(WindowType) { NotBuilt(); }

void UIMgr::OpenSubWindow(SubWindowType) { NotBuilt(); }

void UIMgr::OpenSubWindowAsync(SubWindowType) { NotBuilt(); }

void UIMgr::iOpenSubWindow(SubWindowType, bool) { NotBuilt(); }

void UIMgr::LoadMainWindowScene(WindowType, bool) { NotBuilt(); }

void UIMgr::AddWindow(const Ref<MainWindow>&, bool) { NotBuilt(); }

void UIMgr::AddSubWindow(const Ref<SubWindow>&) { NotBuilt(); }

void UIMgr::CloseRemoveMainWindow(const Ref<MainWindow>&, bool) { NotBuilt(); }

void UIMgr::iCloseRemoveMainWindow(const Ref<MainWindow>&, bool) { NotBuilt(); }

void UIMgr::CloseWindow(WindowType) { NotBuilt(); }

void UIMgr::CloseRemoveSubWindow(const Ref<SubWindow>&) { NotBuilt(); }

void UIMgr::CloseRemoveSubWindow(SubWindowType) { NotBuilt(); }

void UIMgr::CloseRemoveAllSubWindow() { NotBuilt(); }

void UIMgr::CloseOpenWindow(const Ref<MainWindow>&, bool, bool) { NotBuilt(); }

void UIMgr::CloseOpenSubWindow(const Ref<SubWindow>&, bool) { NotBuilt(); }

void UIMgr::ClearMainWindow() { NotBuilt(); }

void UIMgr::ClearSubWindow() { NotBuilt(); }

void UIMgr::CloseAllUI(bool) { NotBuilt(); }

void UIMgr::CloseAllLobbyWindow() { NotBuilt(); }

Ref<MainWindow> UIMgr::GetWindowUI(WindowType) {
    NotBuilt();
    return {};
}

Ref<SubWindow> UIMgr::GetSubWindowUI(SubWindowType) {
    NotBuilt();
    return {};
}

bool UIMgr::IsOpenWindowList(WindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsOpenSubWindowList(SubWindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsOpenWindowList() {
    NotBuilt();
    return false;
}

bool UIMgr::IsOpenSubWindowList() {
    NotBuilt();
    return false;
}

bool UIMgr::IsActiveWindow(WindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsActiveSubWindow(SubWindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsActiveWindow() {
    NotBuilt();
    return false;
}

bool UIMgr::IsActiveSubWindow() {
    NotBuilt();
    return false;
}

bool UIMgr::IsTopActiveSubWindow(SubWindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsSubWindowAsAutoPopup() {
    NotBuilt();
    return false;
}

bool UIMgr::IsFirstOpenWindow() {
    NotBuilt();
    return false;
}

int32_t UIMgr::GetCountOpenSubWindow() {
    NotBuilt();
    return {};
}

bool UIMgr::IsLoadingWindowType(WindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsLoadingSubWindowType(SubWindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsPreloadingUI(WindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsFirstLoadWindowType(WindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::IsUnloadSubWindowType(SubWindowType) {
    NotBuilt();
    return false;
}

bool UIMgr::NonoLobbyState(WindowType) {
    NotBuilt();
    return false;
}

WindowType UIMgr::GetPrepareWindowType(GDE_MapType) {
    NotBuilt();
    return {};
}

bool UIMgr::IsReserveList() {
    NotBuilt();
    return false;
}

void UIMgr::AddReservedWindowStack(WindowType) { NotBuilt(); }

void UIMgr::ClearAllReserveList() { NotBuilt(); }

void UIMgr::LoadReserveWindow() { NotBuilt(); }

void UIMgr::ReserveUIOnLobbyStart(const Shared<ReservedUI>&) { NotBuilt(); }

void UIMgr::PopReservedUIOnLobbyStart() { NotBuilt(); }

void UIMgr::ClearReservedUIOnLobbyStart() { NotBuilt(); }

bool UIMgr::IsThereReservedUIOnLobbyStart() {
    NotBuilt();
    return false;
}

void UIMgr::ChangedScene() { NotBuilt(); }

Ref<Canvas> UIMgr::uiCanvas() {
    NotBuilt();
    return {};
}

Ref<CanvasGroup> UIMgr::uiCanvasGroup() {
    NotBuilt();
    return {};
}

Ref<SceneObject> UIMgr::canvasTransform() {
    NotBuilt();
    return {};
}

Ref<SceneObject> UIMgr::hpBarTransform() {
    NotBuilt();
    return {};
}

Ref<SceneObject> UIMgr::actorInfluence() {
    NotBuilt();
    return {};
}

void UIMgr::SetActiveUIView() { NotBuilt(); }

void UIMgr::SetCanvasGroup(bool) { NotBuilt(); }

void UIMgr::HideUI(bool) { NotBuilt(); }

void UIMgr::OpenLoadingUI(bool, float) { NotBuilt(); }

void UIMgr::OpenLoadingUI(float) { NotBuilt(); }

void UIMgr::OnWaitingNetRecv() { NotBuilt(); }

void UIMgr::ShowNetLoadingUINow() { NotBuilt(); }

Ref<LoadIntroImage> UIMgr::RootIntroImage(LoadIntroType) {
    NotBuilt();
    return {};
}

Ref<LoadIntroImage> UIMgr::IntroImage(const Ref<SceneObject>&, LoadIntroType) {
    NotBuilt();
    return {};
}

void UIMgr::RemoveRootIntroImage() { NotBuilt(); }

bool UIMgr::FadeInOut(float, float, float, const Callback<void()>&) {
    NotBuilt();
    return false;
}

void UIMgr::ForceOutCurFade() { NotBuilt(); }

Ref<SceneObject> UIMgr::CreateUIEffect(const std::string&) {
    NotBuilt();
    return {};
}

Shared<UIEffectLifeTime> UIMgr::CreateUIEffect(const std::string&, const Ref<SceneObject>&, const Vector3&,
                                               float, float) {
    NotBuilt();
    return {};
}

Shared<UIEffectLifeTime> UIMgr::RegistEffectTimer(const Ref<SceneObject>&, float) {
    NotBuilt();
    return {};
}

void UIMgr::DeleteUIEffectLifeTime(const Shared<UIEffectLifeTime>&) { NotBuilt(); }

void UIMgr::DeleteUIEffect(const Ref<SceneObject>&) { NotBuilt(); }

void UIMgr::InitDefaultUI(const Ref<SceneObject>&, const Ref<SceneObject>&) { NotBuilt(); }

void UIMgr::SetActiveDefaultUI(bool) { NotBuilt(); }

void UIMgr::SetActiveDefaultUI() { NotBuilt(); }

void UIMgr::LoadTopMenu() { NotBuilt(); }

void UIMgr::OpenTutorialWindow() { NotBuilt(); }

void UIMgr::CloseTutorialWindow() { NotBuilt(); }

void UIMgr::AddTutorialWindow(const Ref<TutorialWindow>&) { NotBuilt(); }

Ref<TutorialWindow> UIMgr::tutorialWindow() {
    NotBuilt();
    return {};
}

void UIMgr::ActivePostProcessing(bool) { NotBuilt(); }

void UIMgr::SetDefaultUIVignette() { NotBuilt(); }

void UIMgr::SetLatestActorInHeroWindow(int32_t) { NotBuilt(); }

int32_t UIMgr::GetLatestActorInHeroWindow() {
    NotBuilt();
    return {};
}

void UIMgr::ClearLatestActorInHeroWindow() { NotBuilt(); }

void UIMgr::Log(const std::string&) { NotBuilt(); }

void UIMgr::LogWarning(const std::string&) { NotBuilt(); }

void UIMgr::LogError(const std::string&) { NotBuilt(); }

void UIMgr::AwakeInstance() {}

bool UIMgr::InitInstance() { return true; }

void UIMgr::ReleaseInstance() {}
