#include <algorithm>

#include "assets/ResourceMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "core/loading/LoadIntroImage.h"
#include "core/managers/GameMgr.h"
#include "core/util/TaviUtil.h"
#include "data/DesignConstants.h"
#include "data/GameDB.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Scene.h"
#include "lobby/bar/TopMenuBar.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "ui/CheckTouch.h"
#include "ui/ScreenFade.h"
#include "ui/WaitIndicator.h"
#include "ui/widgets/TimedEffects.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindow.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIMgr, SingletonComponent<UIMgr>, FIELDS())

namespace {

constexpr const char* tutorialScene = "tutorialWindow";

int32_t LayerOf(const char* name) { return std::max(Layers::Find(name), 0); }

// Fills its parent.
void Stretch(const Ref<SceneObject>& object) {
    object->GetTransform().SetLocalPosition({});
    object->GetTransform().SetLocalScale(Vector3::one);
    if (object->HasRect()) object->GetRect().SetSizeDelta({});
}

Vector2 ScreenSize() {
    return {static_cast<float>(Device::Get().screenWidth), static_cast<float>(Device::Get().screenHeight)};
}

void SetAlphaBelow(const Ref<SceneObject>& object, float alpha) {
    for (const Ref<Graphic>& graphic : object->GetComponentsInChildren<Graphic>(true))
        graphic->SetRendererAlpha(alpha);
}

}  // namespace

// ---- Life ----

void UIMgr::AwakeInstance() {
    ClearLatestActorInHeroWindow();
    _wait = GetObject()->AddComponent<WaitIndicator>();
    _fade = GetObject()->AddComponent<ScreenFade>();
    _effects = GetObject()->AddComponent<TimedEffects>();
    AddComponentCanvas();
    AddComponent_Load(true);
}

bool UIMgr::InitInstance() {
    GameMgr::eventChangeSceneBegin.Add(Bind<&UIMgr::OnChangeSceneBegin>(this));
    GameMgr::eventChangeSceneEnd.Add(Bind<&UIMgr::OnChangeSceneEnd>(this));
    return true;
}

void UIMgr::ReleaseInstance() {
    GameMgr::eventChangeSceneBegin.Remove(Bind<&UIMgr::OnChangeSceneBegin>(this));
    GameMgr::eventChangeSceneEnd.Remove(Bind<&UIMgr::OnChangeSceneEnd>(this));
}

void UIMgr::OnUpdate() {
    ForgetOverdueWindows();
    if (ScreenSize() != _screenSize) AddComponent_Load(true);
}

void UIMgr::OnDisable() {
    _strBuilder.clear();
    ClearListAllWindow();
}

// ---- The canvas and its camera ----

void UIMgr::AddComponentCanvas() {
    const int32_t layer = LayerOf("UI");
    *TaviUtil::_LayerUI = layer;

    const Ref<SceneObject> eye = SceneObject::Create("UICamera", GetObject());
    eye->GetTransform().SetPosition({0, 500, 0});  // far from everything in the world
    uiCamera = eye->AddComponent<Camera>();
    uiCamera->background = Color::black;
    uiCamera->clear = CameraClear::Depth;
    uiCamera->orthographic = true;
    uiCamera->orthographicSize = 4;
    uiCamera->nearClip = 0.3f;
    uiCamera->farClip = 50;
    uiCamera->depth = 10;
    uiCamera->layerMask = 1 << LayerOf("HUD") | 1 << layer | 1 << LayerOf("UIEffect");
    eye->AddComponent<PostProcessing>()->SetEnabled(false);
    eye->AddComponent<Custom_PostProcessingProfile>()->SetEnabled(false);

    const Ref<SceneObject> canvas = SceneObject::CreateRectangle("UICanvas", GetObject());
    canvas->layer = layer;
    _uiCanvas = canvas->AddComponent<Canvas>();
    _uiCanvas->SetMode(CanvasMode::Camera);
    _uiCanvas->SetCamera(uiCamera);
    _uiCanvas->SetPlaneDistance(5);
    _uiCanvas->SetReferenceSize({1280, 720});
    canvas->AddComponent<CanvasGroup>();
    canvas->AddComponent<CheckTouch>();
    SetCanvasGroup(true);

    _hpBarTransform = SceneObject::CreateRectangle("UIHpBar", canvas);
    _hpBarTransform->SetAsFirstSibling();
    _hpBarTransform->GetTransform().SetLocalScale({-1, 1, 1});
    _actorInfluence = SceneObject::CreateRectangle("UIActorInfluence", canvas);
    _actorInfluence->GetRect().SetAnchoredPosition({});
    // These two change in every frame of a battle, and lie under everything else.
    _hpBarTransform->layer = _actorInfluence->layer = layer;  // or the camera does not show them
    _hpBarTransform->AddComponent<Canvas>()->SetOrder(-2);
    _actorInfluence->AddComponent<Canvas>()->SetOrder(-1);
}

void UIMgr::AddComponent_Load(bool resetCanvasScaler) {
    if (!Scenes::FindComponent<InputSystem>()) {
        const Ref<SceneObject> input = SceneObject::Create("EventSystem");
        input->SurviveSceneLoads();  // loading pages can be touched too
        input->AddComponent<InputSystem>();
    }
    if (!resetCanvasScaler) return;
    _screenSize = ScreenSize();
    constexpr float pixels = 7;
    const Vector2 reference = _uiCanvas->GetReferenceSize();
    const float scale = (_screenSize.x / reference.x + _screenSize.y / reference.y) * 0.5f;
    if (const Ref<InputSystem> input = InputSystem::Current())
        input->SetDragThreshold(static_cast<int32_t>(scale * pixels));
}

Ref<SceneObject> UIMgr::canvasTransform() { return _uiCanvas ? _uiCanvas->GetObject() : nullptr; }

Ref<CanvasGroup> UIMgr::uiCanvasGroup() {
    return _uiCanvas ? _uiCanvas->GetComponent<CanvasGroup>() : nullptr;
}

void UIMgr::SetActiveUIView() {
    if (_uiCanvas) _uiCanvas->SetEnabled(true);
    if (uiCamera) uiCamera->SetEnabled(true);
    SetCanvasGroup(true);
}

void UIMgr::SetCanvasGroup(bool _isOn) {
    const Ref<CanvasGroup> group = uiCanvasGroup();
    if (!group) return;
    group->SetInteractive(_isOn);
    group->SetTakesHits(_isOn);
    group->SetIgnoresParentGroups(false);
}

void UIMgr::HideUI(bool isOn) {
    _isHide = isOn;
    const float alpha = isOn ? 0 : 1;
    for (const Ref<MainWindow>& window : _windows.listed)
        if (window) SetAlphaBelow(window->GetObject(), alpha);
    for (const Ref<SubWindow>& window : _subWindows.listed) {
        if (!window || window->winType() == SubWindowType::hideUI) continue;
        SetAlphaBelow(window->GetObject(), alpha);
        if (window->winType() == SubWindowType::option) window->GetObject()->SetActive(!isOn);
    }
    for (const Ref<SceneObject>& object : _defaultUIList)
        if (object) SetAlphaBelow(object, alpha);
}

// ---- Waiting for the network ----

void UIMgr::OpenLoadingUI(bool _open, float delayshowtime) {
    _open ? _wait->Begin(delayshowtime) : _wait->End();
}
void UIMgr::OpenLoadingUI(float _fWaitTime) { _wait->ShowFor(_fWaitTime); }
void UIMgr::OnWaitingNetRecv() { _wait->Begin(0); }
void UIMgr::ShowNetLoadingUINow() { _wait->ShowNow(); }

// ---- Title art ----

Ref<LoadIntroImage> UIMgr::RootIntroImage(LoadIntroType introType) {
    if (!_introImage) _introImage = IntroImage(canvasTransform(), introType);
    return _introImage;
}

Ref<LoadIntroImage> UIMgr::IntroImage(const Ref<SceneObject>& parent, LoadIntroType introType) {
    const Ref<Template> source =
        ResourceMgr::Instance()->LoadResource<Template>(ResourceType::Logo, "IntroPrefab");
    if (!source) {
        Log::DebugError("IntroImagePrefab is null");
        return nullptr;
    }
    const Ref<SceneObject> object = source->MakeCopy(parent);
    Stretch(object);
    object->SetSiblingIndex(introType == LoadIntroType::Intro ? 1 : 0);
    const Ref<LoadIntroImage> image = object->GetComponent<LoadIntroImage>();
    if (image) image->SettingIntroImageType(introType);
    return image;
}

// At once: a battle lies beneath it, whose first frame may take long.
void UIMgr::RemoveRootIntroImage() {
    if (_introImage) DestroyNow(_introImage->GetObject());
    _introImage = nullptr;
}

// ---- Fades and effects ----

bool UIMgr::FadeInOut(float fadeInTime, float duration, float fadeOutTime,
                      const Callback<void()>& on_fade_in) {
    return _fade->Fade({fadeInTime, duration, fadeOutTime}, on_fade_in);
}
Routine UIMgr::RunFadeEffect(Ref<CanvasFadeEffect> effect, float fadeInTime, float duration,
                             float fadeOutTime, Callback<void()> on_fade_in) {
    return ScreenFade::FadeWhenFree(effect, {fadeInTime, duration, fadeOutTime}, std::move(on_fade_in));
}
void UIMgr::ForceOutCurFade() { _fade->ForceOut(); }

Ref<SceneObject> UIMgr::CreateUIEffect(const std::string& name) { return TimedEffects::Take(name); }
Shared<UIEffectLifeTime> UIMgr::CreateUIEffect(const std::string& name, const Ref<SceneObject>& target,
                                               const Vector3& pos, float lifetime, float zorder) {
    const Vector3 position = uiCamera->ScreenToWorldPoint({pos.x, pos.y, 0});
    return _effects->Show(name, target ? target : canvasTransform(), position, lifetime, zorder);
}
Shared<UIEffectLifeTime> UIMgr::RegistEffectTimer(const Ref<SceneObject>& effect, float lifetime) {
    return _effects->Add(effect, lifetime);
}
void UIMgr::DeleteUIEffectLifeTime(const Shared<UIEffectLifeTime>& effecttime) {
    _effects->Remove(effecttime);
}
void UIMgr::DeleteUIEffect(const Ref<SceneObject>& obj) { TimedEffects::GiveBack(obj); }

// ---- What shows while no window is open ----

// A bar that went back to its pool is still there, but not under the canvas.
void UIMgr::LoadTopMenu() {
    if (!topMenu || topMenu->GetObject()->GetParent() != canvasTransform())
        topMenu = ResourceMgr::Instance()->LoadTopMenu();
    if (!topMenu) return;
    const Ref<SceneObject> bar = topMenu->GetObject();
    bar->SetParent(canvasTransform(), false);
    menuRect = &bar->GetRect();
    menuRect->SetLocalScale(Vector3::one);
    menuRect->SetAnchorMin({0, 0});
    menuRect->SetAnchorMax({1, 1});
    menuRect->SetAnchoredPosition3D(Vector3::zero);
    menuRect->SetSizeDelta({});
    bar->SetAsLastSibling();
    bar->SetActive(true);
}

void UIMgr::InitDefaultUI(const Ref<SceneObject>& _parent, const Ref<SceneObject>& _transform) {
    constexpr size_t aboveTheBars = 1;
    if (_transform->HasRect()) {
        RectTransform& rect = _transform->GetRect();
        const Vector3 position = rect.GetAnchoredPosition3D();
        const Vector3 scale = rect.GetLocalScale();
        const Vector2 size = rect.GetSizeDelta();
        _transform->SetParent(canvasTransform());
        rect.SetAnchoredPosition3D(position);
        rect.SetLocalScale(scale);
        rect.SetSizeDelta(size);
    } else {
        _transform->SetParent(canvasTransform());
    }
    _transform->SetSiblingIndex(aboveTheBars);
    if (_parent) Destroy(_parent);
    _defaultUIList.push_back(_transform);
    SetActiveDefaultUI(true);
}

void UIMgr::SetActiveDefaultUI(bool _active) {
    for (const Ref<SceneObject>& object : std::vector<Ref<SceneObject>>(_defaultUIList))
        if (object) object->SetActive(_active);
}

void UIMgr::SetActiveDefaultUI() { SetActiveDefaultUI(!IsActiveWindow()); }

// ---- Tutorial ----

void UIMgr::OpenTutorialWindow() {
    if (_tutorialWindow) return _tutorialWindow->OpenWindow();
    if (_loadingTutorialWindow) return;
    _loadingTutorialWindow = true;
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::Tutorial, "", tutorialScene, true);
}

void UIMgr::AddTutorialWindow(const Ref<WindowUI>& _tutorialUi) {
    _loadingTutorialWindow = false;
    if (!_tutorialUi || _tutorialWindow) return;
    _tutorialWindow = _tutorialUi;
    _tutorialWindow->OpenWindow();
}

void UIMgr::CloseTutorialWindow() {
    const Ref<WindowUI> window = std::exchange(_tutorialWindow, nullptr);
    if (!window) return;
    window->CloseWindowUI();
    Destroy(window->GetObject());
    BundleMgr::UnloadScene(tutorialScene);
}

// ---- Post-processing of the interface camera ----

Ref<PostProcessing> UIMgr::uiPostprocessing() {
    return uiCamera ? uiCamera->GetComponent<PostProcessing>() : nullptr;
}

Ref<Custom_PostProcessingProfile> UIMgr::uiCustomPostprocessing() {
    return uiCamera ? uiCamera->GetComponent<Custom_PostProcessingProfile>() : nullptr;
}

void UIMgr::ActivePostProcessing(bool isOn) {
    const Ref<PostProcessing> processing = uiPostprocessing();
    const Ref<Custom_PostProcessingProfile> profile = uiCustomPostprocessing();
    if (!processing || !profile) return;
    processing->SetEnabled(isOn);
    profile->SetEnabled(isOn);
}

void UIMgr::SetDefaultUIVignette() {
    const Ref<Custom_PostProcessingProfile> profile = uiCustomPostprocessing();
    if (!profile) return;
    profile->enableVignette = false;
    profile->_vignette.center = {0.5f, 0.5f};
    profile->_vignette.intensity = 0;
    profile->_vignette.smoothness = 1;
    profile->_vignette.roundness = 1;
}

// ---- Small things ----

std::string& UIMgr::GetStringBuilder() {
    _strBuilder.clear();
    return _strBuilder;
}

void UIMgr::ClearLatestActorInHeroWindow() { _latestActorInHeroWindow = GameDB::ActorID_Mark; }

void UIMgr::Log(const std::string& msg) { Log::DebugInfo(msg); }
void UIMgr::LogWarning(const std::string& msg) { Log::DebugWarning(msg); }
void UIMgr::LogError(const std::string& msg) { Log::DebugError(msg); }
